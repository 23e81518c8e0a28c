/*
 * Sets out the wallet's routes: balance and history, topping up, and withdrawing. `CashBalance`
 * only types the balance reply; `methodsOf` returns results unchanged, so nothing checks their
 * shape at run time.
 */
import type { CashBalance } from '@/api/replies';
import { type Id, mapped, orDefault, post, readRoute } from './route';

/**
 * `method` may be missing only for a mobile payout, which matches the `'mobile'` fallback in
 * `withdraw`. Leaving out the whole object works too: `mapped` passes `{}`, and `method: 'mobile'`
 * is sent. The other keys are spread beside `amount` and `phone`, not nested, so a new variant
 * must not reuse those names.
 */
export type WithdrawalDetails =
  | { method?: 'mobile' }
  | { method: 'bank'; bank_name: string; bank_account: string; bank_holder: string }
  | { method: 'paypal'; paypal_email: string };

/** Cash wallet, top-up and withdrawal by M-Pesa, cash flow. */
export const wallet = {
  getWalletBalance: readRoute<[], CashBalance>('/api/wallet/balance'),
  getWalletInfo: readRoute('/api/wallet/info'),
  getTransactions: readRoute<[limit?: number, offset?: number, filter?: string]>(
    '/api/wallet/transactions',
    orDefault('limit', 20),
    orDefault('offset', 0),
    orDefault('filter_type', 'all'),
  ),

  getTransactionDetail: readRoute<[transactionId: Id]>('/wallet/transaction/<id>'),

  topUp: post<[amount: number, phone: string]>('/wallet/topup', 'amount', 'phone'),

  topUpStatus: readRoute<[paymentId: Id]>('/wallet/topup/status', 'payment_id'),

  retryPayment: post<[paymentId: Id]>('/api/payment/retry', 'payment_id'),

  withdrawEstimate: readRoute<[amount: number, walletSource: string]>(
    '/api/wallet/withdraw/estimate',
    'amount',
    'wallet_source',
  ),

  withdraw: post<
    [amount: number, phone: string, walletSource?: string, payout?: WithdrawalDetails]
  >(
    '/api/wallet/withdraw',
    'amount',
    'phone',
    orDefault('wallet_source', ''),
    mapped<WithdrawalDetails>(({ method, ...details }) => ({
      method: method || 'mobile',
      ...details,
    })),
  ),

  redeemDiamonds: post('/api/wallet/redeem-diamonds'),

  getCashFlowPeriod: readRoute<[period: string]>('/api/cash-flow/period', 'period'),
};
