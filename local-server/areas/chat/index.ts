import { area } from '../../kernel/area';
import { chatRoutes, tokenRoutes } from './routes';
import { seedChat } from './seeds';

export default area({
  seed: (now) => ({ chat: seedChat(now) }),
  routes: tokenRoutes,
  pages: chatRoutes,
});
