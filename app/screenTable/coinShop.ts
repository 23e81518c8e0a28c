/*
 * Ties the coin shop route keys to lazily imported screens, or forwards them to 'coin-shop'.
 */
import type { CoinShopParams } from '@/utils/routes/coinShop';
import { type Screens, screen } from './row';

/**
 * Shared by 'powerups' and 'cosmetics'.
 */
const powerups = () => import('@/screens/coinShop/Powerups');

/**
 * 'coin-shop' must keep a screen, because three keys forward to it.
 */
export const coinShopScreens: Screens<CoinShopParams> = {
  'coin-shop': screen(() => import('@/screens/coinShop/CoinShop'), { isWide: true }),
  powerups: screen(powerups),
  cosmetics: screen(powerups),
  boost: screen(() => import('@/screens/coinShop/Boost')),
  'gift-shop': screen(() => import('@/screens/coinShop/GiftShop')),
  prizes: { forward: 'coin-shop' },
  raffle: { forward: 'coin-shop' },
  'economy-raffle': { forward: 'coin-shop' },
};
