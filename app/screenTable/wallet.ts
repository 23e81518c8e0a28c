/*
 * Maps the wallet route keys to their screens. Several keys are other names for one page, so they
 * share a loader constant, and their rows must keep the same options. The two result pages need an
 * amount, and each names the key to use when there is none.
 */
import type { WalletParams } from '@/utils/routes/wallet';
import { type Screens, screen } from './row';

const wallet = () => import('@/screens/wallet/Wallet');

const topup = () => import('@/screens/wallet/Topup');

/**
 * Hands out the named export TopupStatus as the default one, from the module that also holds the
 * top-up form.
 */
const topupStatus = async () => ({ default: (await topup()).TopupStatus });

const transactions = () => import('@/screens/wallet/Transactions');

/**
 * Works like topupStatus: one module holds the list and the detail page.
 */
const transactionDetail = async () => ({
  default: (await transactions()).TransactionDetail,
});

const withdraw = () => import('@/screens/wallet/Withdraw');

export const walletScreens: Screens<WalletParams> = {
  wallet: screen(wallet, { isWide: true }),
  credits: screen(wallet, { isWide: true }),
  'credit-packages': screen(wallet, { isWide: true }),
  'buy-credits': screen(wallet, { isWide: true }),
  topup: screen(topup),
  'wallet-topup': screen(topup),
  'topup-status': screen(topupStatus, {
    needs: { param: 'amount', otherwise: 'wallet-topup' },
  }),
  withdraw: screen(withdraw),
  'wallet-withdraw': screen(withdraw),
  'withdraw-success': screen(() => import('@/screens/wallet/WithdrawSuccess'), {
    needs: { param: 'amount', otherwise: 'wallet' },
  }),
  transactions: screen(transactions),
  'wallet-history': screen(transactions),
  'transaction-detail': screen(transactionDetail),
  ewallet: screen(() => import('@/screens/wallet/EWallet')),
  'earned-paywall': screen(() => import('@/screens/wallet/EarnedPaywall')),
  'what-is-promo': screen(() => import('@/screens/wallet/WhatIsPromo')),
  'coin-history': screen(() => import('@/screens/wallet/CoinHistory')),
  membership: screen(() => import('@/screens/wallet/Membership')),
};
