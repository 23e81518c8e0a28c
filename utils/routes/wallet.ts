import type { Id, NoParams, RouteParams } from './params';

/** All amounts are in US dollars. */
type WithdrawParams = {
  balance?: number;
  /** The sub-wallets as the server sent them. */
  walletInfo?: RouteParams;
  wallet_source?: string;
  amount?: number;
};

export type WithdrawalParams = {
  /** US dollars. */
  amount: number;
  /** What the member receives after the fee. */
  net?: number;
  maskedPhone?: string;
  method?: string;
  /** Staff send the money. */
  manual?: boolean;
  businessDays?: number;
  destination?: string;
  reference?: string;
  /**
   * The payouts that the wallet already listed. Without a reference, they tell which one is new.
   */
  earlierIds?: string[];
};

export interface WalletParams {
  wallet: NoParams;
  credits: NoParams;
  'credit-packages': NoParams;
  'buy-credits': NoParams;

  topup: NoParams;
  'wallet-topup': NoParams;
  /** Whole shillings. */
  'topup-status': { paymentId?: Id; amount?: number; phone?: string };

  withdraw: WithdrawParams;
  'wallet-withdraw': WithdrawParams;

  'withdraw-success': WithdrawalParams;

  transactions: NoParams;
  'wallet-history': NoParams;

  /** The transaction as the server sent it, or its id. */
  'transaction-detail': { tx?: RouteParams; txId?: Id; tx_id?: Id };

  ewallet: NoParams;

  /** Why the server refused. */
  'earned-paywall': { reason?: string };

  'what-is-promo': NoParams;

  'coin-history': NoParams;

  membership: NoParams;
}
