import type { CoinWallet } from '../wire';
import { type Id, ifNotGiven, or, post } from './row';

/** Coin wallet, coin shop, power-ups and boosts. */
export const coins = {
  getCoinWallet: post<[], CoinWallet>('/api/coin/wallet'),
  getCoinTransactions: post<[limit?: number]>('/api/coin/transactions', or('limit', 30)),
  getCoinShopItems: post<[category?: string]>('/api/coin-shop/items', 'category'),
  getMyShopItems: post('/api/coin-shop/my-items'),
  redeemItem: post<[rewardId: Id]>('/coin-shop/redeem', 'reward_id'),
  getShopPowerups: post('/api/powerups/shop'),
  getPowerupInventory: post('/api/powerups/inventory'),
  buyPowerup: post<[powerupId: Id, quantity?: number]>(
    '/powerup/buy',
    'powerup_id',
    ifNotGiven('quantity', 1),
  ),
  usePowerup: post<[powerupCode: string, attemptId: Id, questionIndex: number]>(
    '/api/powerups/use',
    'powerup_code',
    'attempt_id',
    'question_index',
  ),
  checkProfileBoost: post('/boost/check-profile'),
  buyProfileBoost: post('/boost/profile-ajax'),
  getMyBoosts: post('/boost/my-boosts'),
  cancelBoost: post<[boostId: Id]>('/boost/cancel-ajax', 'boost_id'),
};
