import { area } from '../../kernel/area';
import { pastActivity } from './activity';
import { dashboardRoutes } from './dashboard';
import { listingRoutes } from './listings';
import { merchantRoutes } from './merchants';
import { optionRoutes } from './options';
import { orderRoutes } from './orders';

/** What staff see and do in their console; the rules stand with the things themselves. */
export default area({
  seed: () => ({ console: { activity: [] } }),
  past: pastActivity,
  routes: {
    ...dashboardRoutes,
    ...listingRoutes,
    ...merchantRoutes,
    ...optionRoutes,
    ...orderRoutes,
  },
});
