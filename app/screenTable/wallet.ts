import type { WalletParams } from '../../utils/routes/wallet';
import { type Screens, screen, standard, withBalance, withForward, withParams } from './row';

const wallet = () => import('../../screens/wallet/Wallet');

const topup = () => import('../../screens/wallet/Topup');

const transactions = () => import('../../screens/wallet/Transactions');

const withdraw = () => import('../../screens/wallet/Withdraw');

export const walletScreens: Screens<WalletParams> = {
  wallet: screen(wallet, withBalance),
  credits: screen(wallet, withBalance),
  'credit-packages': screen(wallet, withBalance),
  'buy-credits': screen(wallet, withBalance),

  topup: screen(topup, withForward),
  'wallet-topup': screen(topup, withForward),
  'topup-status': screen(() => import('../../screens/wallet/TopupStatus'), withForward, {
    tells: { of: 'amount', otherwise: 'wallet-topup' },
  }),

  withdraw: screen(withdraw, withParams),
  'wallet-withdraw': screen(withdraw, withParams),

  'withdraw-success': screen(() => import('../../screens/wallet/WithdrawSuccess'), withParams, {
    tells: { of: 'amount', otherwise: 'wallet' },
  }),

  transactions: screen(transactions, standard),
  'wallet-history': screen(transactions, standard),

  'transaction-detail': screen(() => import('../../screens/wallet/TransactionDetail'), withParams),

  ewallet: screen(() => import('../../screens/wallet/EWallet'), standard),

  'earned-paywall': screen(() => import('../../screens/wallet/EarnedPaywall'), withParams),

  'what-is-promo': screen(() => import('../../screens/wallet/WhatIsPromo'), standard),

  'coin-history': screen(() => import('../../screens/wallet/CoinHistory'), standard),

  membership: screen(() => import('../../screens/wallet/Membership'), standard),
};
