/*
 * Gives ScreenParams the route keys of the shop and prize screens, all typed as NoParams.
 */
import type { NoParams } from './params';

export interface CoinShopParams {
  'coin-shop': NoParams;

  powerups: NoParams;
  cosmetics: NoParams;

  boost: NoParams;

  'gift-shop': NoParams;

  prizes: NoParams;
  raffle: NoParams;
  'economy-raffle': NoParams;
}
