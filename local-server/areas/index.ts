import type { HttpRoutes, RpcRoutes } from '../kernel/routes';
import { accountRoutes } from './accounts';
import { appRoutes } from './app';

/** Every area hands in its routes here. */
export const rpcRoutes: RpcRoutes = { ...accountRoutes, ...appRoutes };

export const httpRoutes: HttpRoutes = {};
