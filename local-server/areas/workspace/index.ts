/*
 * Joins the route groups of the workspace into one area, under a common prefix.
 */
import { area } from '../../kernel/area';
import { type ShopRoutes, shopRoute } from './access';
import { offerBalance } from './balance';
import { dashboard } from './dashboard';
import { insights } from './insights';
import { listings } from './listings';
import { offers } from './offers';
import { orders } from './orders';
import { payout } from './payout';
import { store } from './store';
import { invites, team } from './team';

const SHOP = '/api/v1/community/merchant/me';

/** The routes of the caller's own shop. Each one says who may call it. */
const routeGroups: ShopRoutes[] = [
  dashboard,
  listings,
  offers,
  offerBalance,
  orders,
  payout,
  insights,
  store,
  team,
];

/**
 * The groups share one namespace: if two use the same path, `Object.fromEntries` keeps the later
 * one.
 */
const routes = routeGroups
  .flatMap((group) => Object.entries(group))
  .map(([path, route]) => [SHOP + path, shopRoute(route)] as const);

/**
 * `invites` keep their own full paths: they get neither the prefix nor the wrapper.
 */
export default area({ routes: { ...Object.fromEntries(routes), ...invites } });
