import { area } from '@/local-server/kernel/area';
import { pastActivity } from './activity';
import { dashboardRoutes } from './dashboard';
import { listingRoutes } from './listings';
import { memberRoutes } from './members';
import { membershipRoutes } from './membership';
import { merchantRoutes } from './merchants';
import { optionRoutes } from './options';
import { orderRoutes } from './orders';
import { reportRoutes } from './reports';
import { reviewRoutes } from './reviews';
import { storeChangeRoutes } from './storeChanges';

/**
 * What staff see and do in their console. The rules for it are in the other areas, such as
 * `orders/`.
 */
export default area({
  seed: () => ({ console: { activity: [] } }),
  past: pastActivity,
  rpcRoutes: {
    ...dashboardRoutes,
    ...listingRoutes,
    ...memberRoutes,
    ...membershipRoutes,
    ...merchantRoutes,
    ...optionRoutes,
    ...orderRoutes,
    ...reportRoutes,
    ...reviewRoutes,
    ...storeChangeRoutes,
  },
});
