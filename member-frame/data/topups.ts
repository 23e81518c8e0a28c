import { forThisAccount } from '../../api/account';
import { api } from '../../api/backend';
import type { Id } from '../../api/methods/row';
import { sendKey, underKey } from '../../api/request';
import { inShillings, ksh } from '../../utils/currency';
import { idSent, number, text } from '../../utils/json';
import { answered, type Reply, succeeded } from '../../utils/reply';
import type { Navigate } from '../../utils/routes';
import { keepOpen, useOpenPayment } from '../kit/payment/openPayment';
import { ARRIVED, byWord } from '../kit/payment/wait';
import { passes, readTransactions, stateOf, type WalletTransaction } from './cash';

/** Money that a member adds to the cash wallet by M-Pesa. */
export interface Topup {
  paymentId: Id;
  /** Whole shillings: what arrives in the wallet, and what is asked for with M-Pesa's charge. */
  amount: number;
  total: number;
  phone: string;
}

/** From this many shillings on M-Pesa takes its charge. */
const CHARGED = 200;
export const CHARGE = 5;

export const chargeFor = (shillings: number): number => (shillings >= CHARGED ? CHARGE : 0);

/** What M-Pesa is asked for, from US dollars; fails while nobody can tell today's rate. */
async function shillingsFor(dollars: number): Promise<number> {
  const known = inShillings(dollars);
  if (known !== undefined) return known;
  await forThisAccount(api.loadCurrency());
  const due = inShillings(dollars);
  if (due === undefined) throw new Error(NO_RATE);
  return due;
}

const NO_RATE =
  'The exchange rate could not be read, so no payment was started. Check your connection and try again.';

const TOPUP = 'top-up';

/** The one that a member has still to confirm, whatever page has asked for it. */
export const useOpenTopup = () => useOpenPayment<Topup>(TOPUP);

/** Has a prompt over whole shillings sent to a phone, once with `promptedOnce`. */
export async function askForTopup(shillings: number, phone: string): Promise<Topup> {
  const reply = succeeded(await api.topUp(shillings, phone));
  const topup = {
    paymentId: idSent(reply.payment_id),
    amount: number(reply.amount, shillings),
    total: number(reply.total, shillings),
    phone: text(reply.phone, phone),
  };
  keepOpen(TOPUP, topup);
  return topup;
}

/** Has the same prompt sent again; fails with a refusal where that payment is over. */
export async function remindOfTopup(topup: Topup): Promise<void> {
  succeeded(await api.retryPayment(topup.paymentId));
  keepOpen(TOPUP, topup);
}

/** What is asked for, as `promptedOnce` tells it. */
export type Dollars = [dollars: number, phone: string, inDollars: true];

/** The same over US dollars, at today's rate; gives the payment. */
export async function askForDollars(...[dollars, phone]: Dollars): Promise<Id> {
  const key = sendKey();
  const shillings = await shillingsFor(dollars);
  const { paymentId } = await underKey(key, () => askForTopup(shillings, phone));
  return paymentId;
}

/** What to do while nobody can tell whether a prompt was sent. */
export const IF_PROMPTED =
  'If an M-Pesa prompt reaches your phone, it was: don’t ask for another one.';

/** For the `adds` of a prompt whose answer was lost. */
export const addsOf = (sent: unknown): string => (sent === ARRIVED ? 'The money has arrived.' : '');

/** The most shillings by which a sum in whole cents is off. */
const CENT = 2;

/** More than comes in while one prompt has no answer. */
const LATEST = 10;

/** A top-up without an answer that has come into the wallet by now. */
export const ARRIVED_TOPUP: Topup = { paymentId: ARRIVED, amount: 0, total: 0, phone: '' };

const paymentOf = (sent: Id | Topup) => (typeof sent === 'object' ? sent.paymentId : sent);

/**
 * For the `once` of whatever tops the wallet up, by an amount and a phone: one prompt is asked for
 * at a time, and who has left the page is led to where it is waited for. Its work gives `arrived`
 * where the wallet has the money.
 */
export function promptedOnce<Sent extends Id | Topup>(go: Navigate, arrived: Sent) {
  const told = (amount: number, _?: string, inDollars = false) => {
    const sum = inDollars ? `$${amount.toFixed(2)}` : ksh(amount + chargeFor(amount));
    return [`your M-Pesa prompt for ${sum}`, 'sent', 'Enter your PIN on your phone.'] as const;
  };
  const lead = (sent: Sent, asked: number, phone: string, inDollars = false) => {
    const paymentId = paymentOf(sent);
    if (paymentId === ARRIVED) return go('wallet');
    const amount = inDollars ? inShillings(asked) : asked;
    go('topup-status', { paymentId, amount, phone });
  };
  return {
    name: TOPUP,
    told,
    look: () => readTransactions(LATEST),
    find(fresh: readonly WalletTransaction[], asked: number, _?: string, inDollars = false) {
      const due = inDollars ? inShillings(asked) : asked;
      const isIt = (one: WalletTransaction) =>
        passes(one, 'in') &&
        stateOf(one) === 'completed' &&
        Math.abs(Number(inShillings(one.amount)) - Number(due)) <= CENT;
      return fresh.some(isIt) ? arrived : undefined;
    },
    mayMiss: true,
    adds: (sent: Sent) => addsOf(paymentOf(sent)),
    again: IF_PROMPTED,
    open: { title: 'Follow the payment', lead },
  };
}

const ending = byWord(
  ['done', 'completed', 'success', 'paid'],
  ['failed', 'cancel', 'cancelled', 'error', 'timeout'],
);

/** How every wait for a top-up looks at it: the `check` and `outcome` of `usePayment`. */
export const topupSteps = {
  check: async (paymentId: Id): Promise<Reply> => answered(await api.topUpStatus(paymentId)),
  outcome: ({ status }: Reply) => ending(status),
};
