import { coins } from './routes/coins';
import { content } from './routes/content';
import { contests } from './routes/contests';
import { diamonds } from './routes/diamonds';
import { growth } from './routes/growth';
import { learning } from './routes/learning';
import { liveShows } from './routes/liveShows';
import { membership } from './routes/membership';
import { messages } from './routes/messages';
import { orders } from './routes/orders';
import { pools } from './routes/pools';
import { quizzes } from './routes/quizzes';
import { rewards } from './routes/rewards';
import { methodsOf } from './routes/row';
import { social } from './routes/social';
import { staff } from './routes/staff';
import { tasks } from './routes/tasks';
import { wallet } from './routes/wallet';
import { api as visitors } from './visitor';

const rows = {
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
export const api = Object.assign(visitors, methodsOf(rows, visitors));

export type BrivanoAPI = typeof api;

export default api;
