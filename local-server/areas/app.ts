import { area } from '@/local-server/kernel/area';
import { requiredText } from '@/local-server/kernel/params';
import { anyone, member, type RpcRoutes } from '@/local-server/kernel/routes';
import { version } from '@/package.json';
import { SHILLINGS_A_DOLLAR } from './wallet';

/** The app's own version, currency and push token. */
const rpcRoutes: RpcRoutes = {
  '/app/version': anyone(() => ({ success: true, latest_version: version })),
  '/api/currency/config': anyone(() => ({
    success: true,
    base_symbol: '$',
    local_currency: 'KES',
    local_symbol: 'KES',
    exchange_rate: SHILLINGS_A_DOLLAR,
    show_local: true,
    diamond_value_usd: 0.01,
  })),
  // This server sends no push notifications, so it only checks the token.
  '/api/push/register': member((_, params) => {
    requiredText(params, 'token', 300);
    return { success: true };
  }),
};

export default area({ rpcRoutes });
