import { count, flag, listOf, maybeWords, recordOf, words } from '../../../api/fields';

export type OfferBalance = ReturnType<typeof toBalance>;
export type OfferTopUp = ReturnType<typeof toTopUp>;
export type MerchantPayout = ReturnType<typeof toPayout>;

const toMovement = recordOf({
  id: count('id'),
  /** "gift", "topup", "redemption", "reversal" or "adjustment" */
  kind: words('kind'),
  /** Negative if diamonds were taken. */
  diamonds: count('diamonds'),
  /** "done" or "pending". Any other word means that it wasn't paid. */
  state: words('state'),
  /** "mpesa" or "earnings" */
  method: words('method'),
  amountKes: count('amount_kes'),
  at: words('at'),
  /** The offer's name. */
  offer: words('offer'),
});

/** The diamonds that pay for a shop's offers. */
export const toBalance = recordOf({
  diamonds: count('diamonds'),
  /** The price of one diamond. */
  diamondKes: count('diamond_kes'),
  minTopupKes: count('min_topup_kes'),
  earningsKes: count('earnings_kes'),
  history: listOf('history', toMovement),
  /** While the shop is paused, nobody can use its offers. */
  shopPaused: flag('shop_paused'),
});

export const toTopUp = recordOf({
  id: count('id'),
  /** "pending", "done" or "failed" */
  state: words('state'),
  diamonds: count('diamonds'),
});

const toWithdrawal = recordOf({
  id: count('id'),
  amountKes: count('amount_kes'),
  /** "pending", "paid" or "failed" */
  state: words('state'),
  at: words('at'),
  receipt: words('receipt'),
});

export const toPayout = recordOf({
  availableKes: count('available_kes'),
  pendingKes: count('pending_kes'),
  withdrawnKes: count('withdrawn_kes'),
  payoutPhoneMasked: words('payout_phone_masked'),
  hasPayoutPhone: flag('has_payout_phone'),
  minKes: count('min_kes'),
  canWithdraw: flag('can_withdraw'),
  /** Payouts are paused until then, because the payout number has changed. */
  holdUntil: maybeWords('hold_until'),
  pendingPhoneMasked: maybeWords('pending_phone_masked'),
  withdrawals: listOf('withdrawals', toWithdrawal),
});
