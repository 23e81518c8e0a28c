import { version } from '../../package.json';
import { anyone, type RpcRoutes } from '../kernel/routes';

/** What the app asks about itself. */
export const appRoutes: RpcRoutes = {
  '/app/version': anyone(() => ({ success: true, latest_version: version })),
  '/api/currency/config': anyone(() => ({
    success: true,
    base_symbol: '$',
    local_currency: 'KES',
    local_symbol: 'KES',
    exchange_rate: 130,
    show_local: true,
    diamond_value_usd: 0.01,
  })),
};
