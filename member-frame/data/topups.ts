import { forThisAccount } from '@/api/account';
import { api } from '@/api/backend';
import type { Id } from '@/api/methods/route';
import { currentIdempotencyKey, withIdempotencyKey } from '@/api/request';
import { ALREADY_PAID, outcomeReader } from '@/member-frame/kit/payment/paymentState';
import { storePendingPayment, usePendingPayment } from '@/member-frame/kit/payment/pendingPayment';
import { inShillings, ksh } from '@/utils/currency';
import { number, text, toSentId } from '@/utils/json';
import { type Reply, requireReply, requireSuccess } from '@/utils/reply';
import type { Navigate } from '@/utils/routes';
import { isMoved, passesFilter, readTransactions, type WalletTransaction } from './cash';

/** Money that a member adds to the cash wallet with M-Pesa. */
export interface Topup {
  paymentId: Id;
  /**
   * `amount` arrives in the wallet. `total` is what the member pays, with M-Pesa's charge. Both are
   * in whole shillings.
   */
  amount: number;
  total: number;
  phone: string;
}

/** M-Pesa charges for payments of this many shillings or more. */
const MIN_CHARGED = 200;
export const CHARGE = 5;

export const chargeFor = (shillings: number): number => (shillings >= MIN_CHARGED ? CHARGE : 0);

/** The amount of a top-up. Some pages add whole shillings, others US dollars. */
export type Sum = { shillings: number } | { dollars: number };

/** Returns the amount in whole shillings, or `undefined` until the exchange rate is loaded. */
const toShillings = (sum: Sum): number | undefined =>
  'dollars' in sum ? inShillings(sum.dollars) : sum.shillings;

/** Loads today's exchange rate if needed. Throws if that fails. */
async function shillingsFor(sum: Sum): Promise<number> {
  if (toShillings(sum) === undefined) await forThisAccount(api.loadCurrency());
  const shillings = toShillings(sum);
  if (shillings === undefined) throw new Error(NO_RATE);
  return shillings;
}

const NO_RATE =
  'The exchange rate could not be read, so no payment was started. Check your connection and try again.';

const TOPUP = 'top-up';

/** Returns the top-up that isn't confirmed yet, no matter which page started it. */
export const usePendingTopup = () => usePendingPayment<Topup>(TOPUP);

/** Sends an M-Pesa prompt to a phone. Use it with `topupOnce`, so that only one is sent. */
export async function askForTopup(sum: Sum, phone: string): Promise<Topup> {
  const key = currentIdempotencyKey();
  const shillings = await shillingsFor(sum);
  const reply = requireSuccess(await withIdempotencyKey(key, () => api.topUp(shillings, phone)));
  const topup = {
    paymentId: toSentId(reply.payment_id),
    amount: number(reply.amount, shillings),
    total: number(reply.total, shillings),
    phone: text(reply.phone, phone),
  };
  storePendingPayment(TOPUP, topup);
  return topup;
}

/** Sends the same prompt again. Throws a refusal if the payment is over. */
export async function remindOfTopup(topup: Topup): Promise<void> {
  requireSuccess(await api.retryPayment(topup.paymentId));
  storePendingPayment(TOPUP, topup);
}

/** Shown if nobody knows whether a prompt was sent. */
export const PROMPT_HINT =
  'If an M-Pesa prompt appears on your phone, enter your PIN. If none comes within two minutes, try again.';

/** For the `extraText` of a prompt whose reply was lost. */
export const arrivalText = (payment: unknown): string =>
  payment === ALREADY_PAID ? 'The money has arrived.' : '';

/** A sum in whole cents may differ from the exact one by this many shillings. */
const ROUNDING = 2;

/** Enough transactions to find a top-up whose reply was lost. */
const LATEST_COUNT = 10;

/** Returned for a top-up whose reply was lost, if the money is in the wallet. */
export const ARRIVED_TOPUP: Topup = { paymentId: ALREADY_PAID, amount: 0, total: 0, phone: '' };

const paymentOf = (payment: Id | Topup) =>
  typeof payment === 'object' ? payment.paymentId : payment;

/**
 * Returns the `once` of every top-up. Only one prompt is sent at a time. An alert lets members who
 * have left the page open the one that waits for the payment. If the money is already in the
 * wallet, the action returns `arrived`.
 */
export function topupOnce<Result extends Id | Topup>(go: Navigate, arrived: Result) {
  const describe = (sum: Sum) => {
    const amount =
      'dollars' in sum
        ? `$${sum.dollars.toFixed(2)}`
        : ksh(sum.shillings + chargeFor(sum.shillings));
    return [`your M-Pesa prompt for ${amount}`, 'sent', 'Enter your PIN on your phone.'] as const;
  };
  const openStatus = (result: Result, sum: Sum, phone: string) => {
    const paymentId = paymentOf(result);
    if (paymentId === ALREADY_PAID) return go('wallet');
    go('topup-status', { paymentId, amount: toShillings(sum), phone });
  };
  return {
    // Earlier versions stored other arguments under "top-up".
    name: 'top-up prompt',
    describe,
    // Only paid top-ups: one that is still open before the request is new once it has been paid.
    list: async () =>
      (await readTransactions(LATEST_COUNT)).filter(
        (one) => passesFilter(one, 'in') && isMoved(one),
      ),
    match(newEntries: readonly WalletTransaction[], sum: Sum) {
      const isTopup = (transaction: WalletTransaction) =>
        Math.abs(Number(inShillings(transaction.amount)) - Number(toShillings(sum))) <= ROUNDING;
      return newEntries.some(isTopup) ? arrived : undefined;
    },
    mayMiss: true,
    extraText: (payment: Result) => arrivalText(paymentOf(payment)),
    retryHint: PROMPT_HINT,
    awayButton: { title: 'Follow the payment', openPage: openStatus },
  };
}

const endingOf = outcomeReader(
  ['done', 'completed', 'success', 'paid'],
  ['failed', 'cancel', 'cancelled', 'error', 'timeout'],
);

/** The `start`, `check` and `outcomeOf` of `usePayment` for every top-up. */
export const topupSteps = {
  start: async (sum: Sum, phone: string): Promise<Id> => (await askForTopup(sum, phone)).paymentId,
  check: async (paymentId: Id): Promise<Reply> => requireReply(await api.topUpStatus(paymentId)),
  outcomeOf: ({ status }: Reply) => endingOf(status),
};
