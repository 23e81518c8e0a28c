import type { CoinWallet } from '@/api/replies';
import { type Id, ifNotGiven, orDefault, post, quickPost, readRoute } from './route';

/** Coin wallet, coin shop, power-ups and boosts. */
export const coins = {
  getCoinWallet: readRoute<[], CoinWallet>('/api/coin/wallet'),

  getCoinTransactions: readRoute<[limit?: number]>(
    '/api/coin/transactions',
    orDefault('limit', 30),
  ),

  getCoinShopItems: readRoute<[category?: string]>('/api/coin-shop/items', 'category'),

  getMyShopItems: readRoute('/api/coin-shop/my-items'),

  redeemItem: post<[rewardId: Id]>('/coin-shop/redeem', 'reward_id'),
  getShopPowerups: readRoute('/api/powerups/shop'),

  getPowerupInventory: readRoute('/api/powerups/inventory'),

  buyPowerup: post<[powerupId: Id, quantity?: number]>(
    '/powerup/buy',
    'powerup_id',
    ifNotGiven('quantity', 1),
  ),

  spendPowerup: quickPost<[powerupCode: string, attemptId: Id, questionIndex: number]>(
    '/api/powerups/use',
    'powerup_code',
    'attempt_id',
    'question_index',
  ),

  checkProfileBoost: readRoute('/boost/check-profile'),
  buyProfileBoost: post('/boost/profile-ajax'),
  getMyBoosts: readRoute('/boost/my-boosts'),
  cancelBoost: post<[boostId: Id]>('/boost/cancel-ajax', 'boost_id'),
};
