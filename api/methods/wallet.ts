import type { CashBalance } from '../wire';
import { type Id, or, post, read, shaped } from './row';

export type WithdrawalDetails =
  | { method?: 'mobile' }
  | { method: 'bank'; bank_name: string; bank_account: string; bank_holder: string }
  | { method: 'paypal'; paypal_email: string };

/** Cash wallet, top-up and withdrawal by M-Pesa, cash flow. */
export const wallet = {
  getWalletBalance: read<[], CashBalance>('/api/wallet/balance'),
  getWalletInfo: read('/api/wallet/info'),
  getTransactions: read<[limit?: number, offset?: number, filter?: string]>(
    '/api/wallet/transactions',
    or('limit', 20),
    or('offset', 0),
    or('filter_type', 'all'),
  ),

  getTransactionDetail: read<[transactionId: Id]>('/wallet/transaction/<id>'),

  topUp: post<[amount: number, phone: string]>('/wallet/topup', 'amount', 'phone'),

  topUpStatus: read<[paymentId: Id]>('/wallet/topup/status', 'payment_id'),

  retryPayment: post<[paymentId: Id]>('/api/payment/retry', 'payment_id'),

  withdrawEstimate: read<[amount: number, walletSource: string]>(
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
    or('wallet_source', ''),
    shaped<WithdrawalDetails>(({ method, ...details }) => ({
      method: method || 'mobile',
      ...details,
    })),
  ),

  redeemDiamonds: post('/api/wallet/redeem-diamonds'),

  getCashFlowPeriod: read<[period: string]>('/api/cash-flow/period', 'period'),
};
