import { area, type Past } from '@/local-server/kernel/area';
import { DAY } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { sendCode, sendText, spendCode } from './codes';
import { balance, moveMoney, shillings } from './money';
import { payingPhone, receiptOf } from './payments';
import { merchantById } from './shops';
import { notifyOwner } from './shops/merchants';
import type { Merchant } from './shops/state';

/** A payment of a shop's earnings to the phone of its owner. */
export interface Payout {
  id: number;
  merchantId: number;
  phone: string;
  /** Whole shillings. */
  amount: number;
  state: 'pending' | 'paid' | 'failed';
  at: number;
}

declare module '@/local-server/kernel/world' {
  interface State {
    payouts: Payout[];
  }
}

export const MIN_PAYOUT = 100;
const CENTS = 100;
const HOLD_MS = DAY;

/**
 * How a payout ends, by the last digits of the phone number. All other numbers get the money at
 * once.
 */
const ENDINGS: Record<string, { state: 'paid' | 'failed'; afterMs: number }> = {
  '001': { state: 'failed', afterMs: 0 },
  '002': { state: 'failed', afterMs: 5 * 60_000 },
  '003': { state: 'failed', afterMs: 0 },
  '005': { state: 'paid', afterMs: 60_000 },
};

const AT_ONCE = { state: 'paid', afterMs: 0 } as const;

/** Ends the pending payouts that M-Pesa has sent or refused by now. */
function finishPayouts(world: World): void {
  for (const payout of world.state.payouts) {
    const { state, afterMs } = ENDINGS[payout.phone.slice(-3)] ?? AT_ONCE;
    if (payout.state !== 'pending' || world.now() < payout.at + afterMs) continue;
    const { id, merchantId, amount } = payout;
    payout.state = state;
    const targetPurse = state === 'paid' ? 'outside kes' : (`shop ${merchantId}` as const);
    moveMoney(world, `payout ${id}`, targetPurse, amount * CENTS, `Payout ${id}`);
    const merchant = merchantById(world, merchantId);
    if (state === 'paid' || afterMs === 0 || !merchant) continue;
    const body = `M-Pesa could not send ${shillings(amount)}. The money is back in your balance.`;
    notifyOwner(world, merchant, 'merchant-earnings', 'Payout not sent', body);
  }
}

/** Returns the payouts of a shop, latest first. */
export const payoutsOf = ({ state }: World, merchantId: number): Payout[] =>
  state.payouts.filter((payout) => payout.merchantId === merchantId).reverse();

/** Returns what a shop can spend or withdraw, in shillings. Can include cents. */
export const earningsOf = (world: World, merchantId: number): number =>
  balance(world, `shop ${merchantId}`) / CENTS;

export const heldUntil = (world: World, { payoutHeldUntil = 0 }: Merchant): number | undefined =>
  payoutHeldUntil > world.now() ? payoutHeldUntil : undefined;

export function withdrawEarnings(world: World, merchant: Merchant, amount: number): Payout {
  const max = Math.floor(earningsOf(world, merchant.id));
  if (heldUntil(world, merchant)) {
    throw new Refusal('hold', 'Payouts are paused for 24 hours after you change the number.');
  }
  if (merchant.state !== 'approved') {
    throw new Refusal('paused', 'Your shop is paused by Brivano. Contact support to withdraw.');
  }
  if (!merchant.payoutPhone) throw new Refusal('no_number', 'Add a payout number first.');
  if (!Number.isInteger(amount) || amount < MIN_PAYOUT) {
    throw new Refusal('invalid_amount', `The smallest M-Pesa payout is ${shillings(MIN_PAYOUT)}.`);
  }
  if (amount > max) {
    throw new Refusal('balance', `You can withdraw up to ${shillings(max)}.`);
  }
  const payout: Payout = {
    id: newId(world),
    merchantId: merchant.id,
    phone: merchant.payoutPhone,
    amount,
    state: 'pending',
    at: world.now(),
  };
  moveMoney(
    world,
    `shop ${merchant.id}`,
    `payout ${payout.id}`,
    amount * CENTS,
    `Payout ${payout.id}`,
  );
  world.state.payouts.push(payout);
  finishPayouts(world);
  return payout;
}

export const receiptFor = ({ id, state }: Payout): string =>
  state === 'paid' ? receiptOf(id) : '';

const codePurpose = ({ id }: Merchant) => `payout of ${id}` as const;

/**
 * Sends a code to the new payout number. The number only changes once `confirmNumber` gets this
 * code.
 */
export function requestNumberChange(world: World, merchant: Merchant, input: string): string {
  const phone = payingPhone(input);
  if (phone === merchant.payoutPhone) {
    throw new Refusal('same_number', 'Your earnings already go to this number.');
  }
  sendCode(world, codePurpose(merchant), phone);
  merchant.nextPayoutPhone = phone;
  return phone;
}

/**
 * Changes the payout number. Payouts then wait for a day, and the old number gets a text message,
 * so that a thief with an unlocked phone can't empty the shop.
 */
export function confirmNumber(world: World, merchant: Merchant, code: string): void {
  const { payoutPhone, nextPayoutPhone } = merchant;
  spendCode(world, codePurpose(merchant), nextPayoutPhone ?? '', code);
  Object.assign(merchant, {
    payoutPhone: nextPayoutPhone,
    nextPayoutPhone: undefined,
    payoutHeldUntil: world.now() + HOLD_MS,
  });
  const words = `The payout number of ${merchant.name} has changed. Payouts start again in 24 hours. If you didn’t change it, contact Brivano support.`;
  for (const phone of [payoutPhone, nextPayoutPhone]) if (phone) sendText(world, phone, words);
  const body = 'Payouts start again in 24 hours.';
  notifyOwner(world, merchant, 'merchant-earnings', 'Payout number changed', body);
}

/** A past payout of the shop that a seeded member runs. */
const pastPayout = (daysAgo: number, amount: number): Past => [
  daysAgo,
  (world) => void withdrawEarnings(world, merchantById(world, 1) as Merchant, amount),
];

export default area({
  seed: () => ({ payouts: [] }),
  past: [pastPayout(27, 1_500), pastPayout(6, 2_000)],
  catchUp: finishPayouts,
});
