/*
 * Bundles the starting state of chats and stickers with both route tables into one area.
 */
import { area } from '@/local-server/kernel/area';
import { backendRoutes, chatRoutes } from './routes';
import { seedChat } from './seeds';
import { seedStickers } from './stickers';

export default area({
  seed: (now) => ({ chat: seedChat(now), stickers: seedStickers() }),
  rpcRoutes: backendRoutes,
  httpRoutes: chatRoutes,
});
