import type { CoinWallet } from '../wire';
import { type Id, ifNotGiven, or, post, read, soon } from './row';

/** Coin wallet, coin shop, power-ups and boosts. */
export const coins = {
  getCoinWallet: read<[], CoinWallet>('/api/coin/wallet'),

  getCoinTransactions: read<[limit?: number]>('/api/coin/transactions', or('limit', 30)),

  getCoinShopItems: read<[category?: string]>('/api/coin-shop/items', 'category'),

  getMyShopItems: read('/api/coin-shop/my-items'),

  redeemItem: post<[rewardId: Id]>('/coin-shop/redeem', 'reward_id'),
  getShopPowerups: read('/api/powerups/shop'),

  getPowerupInventory: read('/api/powerups/inventory'),

  buyPowerup: post<[powerupId: Id, quantity?: number]>(
    '/powerup/buy',
    'powerup_id',
    ifNotGiven('quantity', 1),
  ),

  spendPowerup: soon<[powerupCode: string, attemptId: Id, questionIndex: number]>(
    '/api/powerups/use',
    'powerup_code',
    'attempt_id',
    'question_index',
  ),

  checkProfileBoost: read('/boost/check-profile'),
  buyProfileBoost: post('/boost/profile-ajax'),
  getMyBoosts: read('/boost/my-boosts'),
  cancelBoost: post<[boostId: Id]>('/boost/cancel-ajax', 'boost_id'),
};
