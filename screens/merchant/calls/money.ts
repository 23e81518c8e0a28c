import { flag, listOf, maybeTextFrom, numberFrom, recordOf, textFrom } from '@/api/fields';

export type OfferBalance = ReturnType<typeof toBalance>;
export type OfferTopUp = ReturnType<typeof toTopUp>;
export type MerchantPayout = ReturnType<typeof toPayout>;

const toMovement = recordOf({
  id: numberFrom('id'),
  /** "gift", "topup", "redemption", "reversal" or "adjustment" */
  kind: textFrom('kind'),
  /** Negative if diamonds were taken. */
  diamonds: numberFrom('diamonds'),
  /** "done" or "pending". Any other word means that it wasn't paid. */
  state: textFrom('state'),
  /** "mpesa" or "earnings" */
  method: textFrom('method'),
  amountKes: numberFrom('amount_kes'),
  at: textFrom('at'),
  /** The offer's name. */
  offer: textFrom('offer'),
});

/** The diamonds that pay for a shop's offers. */
export const toBalance = recordOf({
  diamonds: numberFrom('diamonds'),
  /** The price of one diamond. */
  diamondKes: numberFrom('diamond_kes'),
  minTopupKes: numberFrom('min_topup_kes'),
  earningsKes: numberFrom('earnings_kes'),
  history: listOf('history', toMovement),
  /** While the shop is paused, nobody can use its offers. */
  shopPaused: flag('shop_paused'),
});

export const toTopUp = recordOf({
  id: numberFrom('id'),
  /** "pending", "done" or "failed" */
  state: textFrom('state'),
  diamonds: numberFrom('diamonds'),
});

const toWithdrawal = recordOf({
  id: numberFrom('id'),
  amountKes: numberFrom('amount_kes'),
  /** "pending", "paid" or "failed" */
  state: textFrom('state'),
  at: textFrom('at'),
  receipt: textFrom('receipt'),
});

export const toPayout = recordOf({
  availableKes: numberFrom('available_kes'),
  pendingKes: numberFrom('pending_kes'),
  withdrawnKes: numberFrom('withdrawn_kes'),
  payoutPhoneMasked: textFrom('payout_phone_masked'),
  hasPayoutPhone: flag('has_payout_phone'),
  minKes: numberFrom('min_kes'),
  canWithdraw: flag('can_withdraw'),
  /** Payouts are paused until then, because the payout number has changed. */
  holdUntil: maybeTextFrom('hold_until'),
  pendingPhoneMasked: maybeTextFrom('pending_phone_masked'),
  withdrawals: listOf('withdrawals', toWithdrawal),
});
