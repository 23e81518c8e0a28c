import type { Unnamed } from './params';

export interface WalletParams {
  wallet: Unnamed;
  credits: Unnamed;
  'credit-packages': Unnamed;
  'buy-credits': Unnamed;

  topup: Unnamed;
  'wallet-topup': Unnamed;
  'topup-status': Unnamed;

  withdraw: Unnamed;
  'wallet-withdraw': Unnamed;

  'withdraw-success': Unnamed;

  transactions: Unnamed;
  'wallet-history': Unnamed;

  'transaction-detail': Unnamed;

  ewallet: Unnamed;

  'earned-paywall': Unnamed;

  'coin-shop': Unnamed;

  'what-is-promo': Unnamed;

  'coin-history': Unnamed;

  powerups: Unnamed;
  cosmetics: Unnamed;

  boost: Unnamed;

  membership: Unnamed;

  'gift-shop': Unnamed;

  prizes: Unnamed;
  raffle: Unnamed;
  'economy-raffle': Unnamed;
}

export type WalletKey = keyof WalletParams;
