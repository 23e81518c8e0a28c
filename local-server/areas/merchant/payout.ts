/*
 * Shows the owner the shop's earnings and payouts, withdraws money and changes the payout number.
 * A withdrawal replies with the totals read after it, so the page needs no second request. The
 * number changes in two steps: one request starts the change, and another confirms it with a code.
 * Phone numbers go through phoneEnding before they are sent.
 */
import {
  confirmNumber,
  earningsOf,
  heldUntil,
  MIN_PAYOUT,
  type Payout,
  payoutsOf,
  receiptFor,
  requestNumberChange,
  withdrawEarnings,
} from '@/local-server/areas/payouts';
import type { Merchant } from '@/local-server/areas/shops/state';
import { numberParam, requiredText } from '@/local-server/kernel/params';
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { toServerTime } from '@/utils/time';
import { ownerOnly, type ShopRoutes } from './access';

/**
 * Keeps the last three digits: 0700000012 becomes •••• 012. Without a number the result is empty,
 * not a row of dots.
 */
const phoneEnding = (phone?: string): string => (phone ? `•••• ${phone.slice(-3)}` : '');

/** The payout number as all merchant pages show it. */
export function payoutNumberReply(world: World, merchant: Merchant) {
  const hold = heldUntil(world, merchant);
  return { phone: phoneEnding(merchant.payoutPhone), hold: hold ? toServerTime(hold) : null };
}

function payoutReply(world: World, merchant: Merchant) {
  const payouts = payoutsOf(world, merchant.id);
  // Adds up the payouts in one state. Failed payouts are in neither sum, but they still appear in
  // the list of withdrawals.
  const sum = (status: Payout['state']) =>
    payouts
      .filter(({ state }) => state === status)
      .reduce((total, { amount }) => total + amount, 0);
  const { phone, hold } = payoutNumberReply(world, merchant);
  return {
    available_kes: earningsOf(world, merchant.id),
    pending_kes: sum('pending'),
    withdrawn_kes: sum('paid'),
    payout_phone_masked: phone,
    has_payout_phone: Boolean(merchant.payoutPhone),
    min_kes: MIN_PAYOUT,
    can_withdraw: merchant.state === 'approved',
    hold_until: hold,
    pending_phone_masked: phoneEnding(merchant.nextPayoutPhone),
    withdrawals: payouts.map((payout) => ({
      id: payout.id,
      amount_kes: payout.amount,
      state: payout.state,
      at: toServerTime(payout.at),
      receipt: receiptFor(payout),
    })),
  };
}

export const payoutRoutes: ShopRoutes = {
  '/payout': ownerOnly(({ world, merchant }) => ({
    success: true,
    payout: payoutReply(world, merchant),
  })),

  '/payout/withdraw': ownerOnly(({ world, merchant }, params) => {
    // A missing amount is passed on as 0.
    const { state } = withdrawEarnings(world, merchant, numberParam(params, 'amount_kes') ?? 0);
    // A payout that is still pending is not a failure: the reply is a success with sent set to
    // false, and the amount shows under pending_kes.
    if (state === 'failed') {
      const message = 'M-Pesa refused the payout. The money is back in your balance.';
      throw new Refusal('payout_failed', message);
    }
    return { success: true, sent: state === 'paid', payout: payoutReply(world, merchant) };
  }),

  '/payout/number/start': ownerOnly(({ world, merchant }, params) => ({
    success: true,
    sent_to: phoneEnding(requestNumberChange(world, merchant, requiredText(params, 'phone', 40))),
  })),

  '/payout/number/confirm': ownerOnly(({ world, merchant }, params) => {
    confirmNumber(world, merchant, requiredText(params, 'code', 20));
    // Read after confirmNumber, so the reply has the number and the hold as the confirmation left
    // them.
    const { phone, hold } = payoutNumberReply(world, merchant);
    return { success: true, payout_phone_masked: phone, hold_until: hold };
  }),
};
