/*
 * Merges the route tables of all features into one, has `methodsOf` turn it into methods and adds
 * these to the visitors' client. `Object.assign` changes and returns its first argument, so `api`
 * and `visitors` are the same object.
 */
import { coins } from './methods/coins';
import { content } from './methods/content';
import { contests } from './methods/contests';
import { diamonds } from './methods/diamonds';
import { growth } from './methods/growth';
import { learning } from './methods/learning';
import { liveShows } from './methods/liveShows';
import { membership } from './methods/membership';
import { messages } from './methods/messages';
import { orders } from './methods/orders';
import { pools } from './methods/pools';
import { quizzes } from './methods/quizzes';
import { rewards } from './methods/rewards';
import { methodsOf } from './methods/route';
import { social } from './methods/social';
import { staff } from './methods/staff';
import { tasks } from './methods/tasks';
import { wallet } from './methods/wallet';
import { api as visitors } from './visitor';

/**
 * A later table replaces an earlier route of the same name without an error, so names must be
 * unique across the tables.
 */
const routes = {
  ...wallet,
  ...coins,
  ...membership,
  ...rewards,
  ...quizzes,
  ...content,
  ...pools,
  ...contests,
  ...liveShows,
  ...learning,
  ...tasks,
  ...messages,
  ...social,
  ...growth,
  ...staff,
  ...orders,
  ...diamonds,
};

/** The backend client with a method for every named route. */
export const api = Object.assign(visitors, methodsOf(routes, visitors));

/**
 * Derived from the value, so a route added to a table appears here too.
 */
export type BrivanoAPI = typeof api;

export default api;
