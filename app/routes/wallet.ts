import type { WalletKey } from '../../utils/routes/wallet';
import {
  notBuilt,
  type Routes,
  screen,
  standard,
  withBalance,
  withDiamonds,
  withForward,
  withParams,
} from './row';

const wallet = () => import('../../screens/wallet/Wallet');
const topup = () => import('../../screens/wallet/Topup');
const withdraw = () => import('../../screens/wallet/Withdraw');
const powerups = () => import('../../screens/coinShop/Powerups');

export const walletRoutes: Routes<WalletKey> = {
  wallet: screen(wallet, withBalance),
  credits: screen(wallet, withBalance),
  'credit-packages': screen(wallet, withBalance),
  'buy-credits': screen(wallet, withBalance),

  topup: screen(topup, standard),
  'wallet-topup': screen(topup, standard),
  'topup-status': screen(() => import('../../screens/wallet/TopupStatus'), withForward),

  withdraw: screen(withdraw, withParams),
  'wallet-withdraw': screen(withdraw, withParams),

  'withdraw-success': screen(() => import('../../screens/wallet/WithdrawSuccess'), withParams),

  transactions: notBuilt('TransactionsScreen', standard),
  'wallet-history': notBuilt('TransactionsScreen', standard),

  'transaction-detail': notBuilt('TransactionDetailScreen', withParams),

  ewallet: notBuilt('EWalletScreen', standard),

  'earned-paywall': notBuilt('EarnedPaywallScreen', standard),

  'coin-shop': screen(() => import('../../screens/coinShop/CoinShop'), withDiamonds),

  'what-is-promo': notBuilt('WhatIsPromoScreen', standard),

  'coin-history': notBuilt('CoinHistoryScreen', standard),

  powerups: screen(powerups, withDiamonds),
  cosmetics: screen(powerups, withDiamonds),

  boost: screen(() => import('../../screens/coinShop/Boost'), withDiamonds),

  membership: notBuilt('MembershipScreen', standard),

  'gift-shop': screen(() => import('../../screens/coinShop/GiftShop'), withDiamonds),

  prizes: { forward: 'coin-shop' },
  raffle: { forward: 'coin-shop' },
  'economy-raffle': { forward: 'coin-shop' },
};
