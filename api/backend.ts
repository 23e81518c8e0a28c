import { BackendClient } from './client';
import { account } from './routes/account';
import { app } from './routes/app';
import { coins } from './routes/coins';
import { community } from './routes/community';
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
import { type Methods, methodsOf } from './routes/row';
import { signIn } from './routes/signIn';
import { social } from './routes/social';
import { staff } from './routes/staff';
import { tasks } from './routes/tasks';
import { wallet } from './routes/wallet';

const rows = {
  ...signIn,
  ...app,
  ...account,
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
  ...community,
  ...orders,
  ...diamonds,
};

/** The backend client with a method for every named route. */
export type BrivanoAPI = BackendClient & Methods<typeof rows>;

const client = new BackendClient();

export const api: BrivanoAPI = Object.assign(client, methodsOf(rows, client));

export default api;
