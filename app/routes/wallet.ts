import type { WalletKey } from '../../utils/routes/wallet';
import { notBuilt, type Routes, standard, withBalance, withParams } from './row';

export const walletRoutes: Routes<WalletKey> = {
  wallet: notBuilt('WalletScreen', withBalance),
  credits: notBuilt('WalletScreen', withBalance),
  'credit-packages': notBuilt('WalletScreen', withBalance),
  'buy-credits': notBuilt('WalletScreen', withBalance),

  topup: notBuilt('TopupScreen', standard),
  'wallet-topup': notBuilt('TopupScreen', standard),
  'topup-status': notBuilt('TopupStatusScreen', withParams),

  withdraw: notBuilt('WithdrawScreen', withParams),
  'wallet-withdraw': notBuilt('WithdrawScreen', withParams),

  'withdraw-success': notBuilt('WithdrawSuccessScreen', withParams),

  transactions: notBuilt('TransactionsScreen', standard),
  'wallet-history': notBuilt('TransactionsScreen', standard),

  'transaction-detail': notBuilt('TransactionDetailScreen', withParams),

  ewallet: notBuilt('EWalletScreen', standard),

  'earned-paywall': notBuilt('EarnedPaywallScreen', standard),

  'coin-shop': notBuilt('ShopScreen', withBalance),

  'what-is-promo': notBuilt('WhatIsPromoScreen', standard),

  'coin-history': notBuilt('CoinHistoryScreen', standard),

  powerups: notBuilt('PowerupsScreen', withBalance),
  cosmetics: notBuilt('PowerupsScreen', withBalance),

  boost: notBuilt('BoostScreen', standard),

  membership: notBuilt('MembershipScreen', standard),

  'gift-shop': notBuilt('GiftShopScreen', standard),

  prizes: { forward: 'coin-shop' },
  raffle: { forward: 'coin-shop' },
  'economy-raffle': { forward: 'coin-shop' },
};
