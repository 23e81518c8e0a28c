import type { CoinShopParams } from '../../utils/routes/coinShop';
import { type Screens, screen, withParamsAndBalance } from './row';

const powerups = () => import('../../screens/coinShop/Powerups');

export const coinShopScreens: Screens<CoinShopParams> = {
  'coin-shop': screen(() => import('../../screens/coinShop/CoinShop'), withParamsAndBalance),

  powerups: screen(powerups, withParamsAndBalance),
  cosmetics: screen(powerups, withParamsAndBalance),

  boost: screen(() => import('../../screens/coinShop/Boost'), withParamsAndBalance),

  'gift-shop': screen(() => import('../../screens/coinShop/GiftShop'), withParamsAndBalance),

  prizes: { forward: 'coin-shop' },
  raffle: { forward: 'coin-shop' },
  'economy-raffle': { forward: 'coin-shop' },
};
