import { area } from '../../kernel/area';
import { backendRoutes, chatRoutes } from './routes';
import { seedChat } from './seeds';

export default area({
  seed: (now) => ({ chat: seedChat(now) }),
  routes: backendRoutes,
  pages: chatRoutes,
});
