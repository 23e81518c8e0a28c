import { area } from '@/local-server/kernel/area';
import { member, Refusal } from '@/local-server/kernel/routes';

/** No season runs: nothing is sold and nothing is paid. */
export default area({
  rpcRoutes: {
    '/api/battle-pass/purchase': member(() => {
      throw new Refusal('No season is running, so there is no pass to buy. Nothing was charged.');
    }),
    '/api/battle-pass/tier/claim': member(() => {
      throw new Refusal('No season is running. Rewards can be claimed once the next one begins.');
    }),
  },
});
