/*
 * Ties the wallet and coin shop route keys to their screens. Many keys are second names for one
 * screen, and these share a loader constant so that they can't drift apart. Some rows hold no
 * screen at all and forward to another key instead, without a step in the history.
 */
import type { WalletKey } from '../../utils/routes/wallet';
import {
  type Routes,
  screen,
  standard,
  withBalance,
  withForward,
  withParams,
  withParamsAndBalance,
} from './row';

/**
 * Opened by four keys, from 'wallet' to 'buy-credits', all with withBalance, so the screen can
 * have the figures refreshed but gets no params.
 */
const wallet = () => import('../../screens/wallet/Wallet');
/**
 * Shared by 'topup' and 'wallet-topup'.
 */
const topup = () => import('../../screens/wallet/Topup');
/**
 * Shared by 'transactions' and 'wallet-history'.
 */
const transactions = () => import('../../screens/wallet/Transactions');
/**
 * Shared by 'withdraw' and 'wallet-withdraw', which both pass the params on.
 */
const withdraw = () => import('../../screens/wallet/Withdraw');
/**
 * Shared by 'powerups' and 'cosmetics'.
 */
const powerups = () => import('../../screens/coinShop/Powerups');

/**
 * The forwarding rows at the end all point to 'coin-shop', which has a screen of its own, so a
 * forward ends after one hop. A target that forwarded back would never reach a screen.
 */
export const walletRoutes: Routes<WalletKey> = {
  wallet: screen(wallet, withBalance),
  credits: screen(wallet, withBalance),
  'credit-packages': screen(wallet, withBalance),
  'buy-credits': screen(wallet, withBalance),

  topup: screen(topup, standard),
  'wallet-topup': screen(topup, standard),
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

  'coin-shop': screen(() => import('../../screens/coinShop/CoinShop'), withParamsAndBalance),

  'what-is-promo': screen(() => import('../../screens/wallet/WhatIsPromo'), standard),

  'coin-history': screen(() => import('../../screens/wallet/CoinHistory'), standard),

  powerups: screen(powerups, withParamsAndBalance),
  cosmetics: screen(powerups, withParamsAndBalance),

  boost: screen(() => import('../../screens/coinShop/Boost'), withParamsAndBalance),

  membership: screen(() => import('../../screens/wallet/Membership'), standard),

  'gift-shop': screen(() => import('../../screens/coinShop/GiftShop'), withParamsAndBalance),

  prizes: { forward: 'coin-shop' },
  raffle: { forward: 'coin-shop' },
  'economy-raffle': { forward: 'coin-shop' },
};
