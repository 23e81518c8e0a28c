/*
 * Puts the routes of the merchant portal under one path and wraps each in `shopRoute`, which
 * checks the caller's shop and role first. The invite routes are added as they are, with neither
 * the path nor that check.
 */
import { area } from '@/local-server/kernel/area';
import { type ShopRoutes, shopRoute } from './access';
import { offerBalanceRoutes } from './balance';
import { dashboardRoutes } from './dashboard';
import { insightRoutes } from './insights';
import { listingRoutes } from './listings';
import { offerRoutes } from './offers';
import { orderRoutes } from './orders';
import { payoutRoutes } from './payout';
import { storeRoutes } from './store';
import { inviteRoutes, teamRoutes } from './team';

const SHOP_PATH = '/api/v1/community/merchant/me';

/** The routes of the caller's own shop. Each one says who may call it. */
const routeGroups: ShopRoutes[] = [
  dashboardRoutes,
  listingRoutes,
  offerRoutes,
  offerBalanceRoutes,
  orderRoutes,
  payoutRoutes,
  insightRoutes,
  storeRoutes,
  teamRoutes,
];

/**
 * The dashboard's empty path becomes `SHOP_PATH` itself. Path ends must differ between groups: on
 * a duplicate, `Object.fromEntries` silently keeps the later route.
 */
const rpcRoutes = routeGroups
  .flatMap((group) => Object.entries(group))
  .map(([path, route]) => [SHOP_PATH + path, shopRoute(route)] as const);

export default area({ rpcRoutes: { ...Object.fromEntries(rpcRoutes), ...inviteRoutes } });
