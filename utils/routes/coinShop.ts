import type { None } from './params';

export interface CoinShopParams {
  'coin-shop': None;

  powerups: None;
  cosmetics: None;

  boost: None;

  'gift-shop': None;

  prizes: None;
  raffle: None;
  'economy-raffle': None;
}
