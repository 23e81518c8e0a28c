import { api } from '../../api/backend';
import { inShillings } from '../../utils/currency';
import { number, text } from '../../utils/json';
import { answered, type Reply, succeeded } from '../../utils/reply';
import { byWord } from '../kit/payment/wait';

/** Money that a member adds to the cash wallet by M-Pesa. */
export interface Topup {
  paymentId: number;
  /** Whole shillings: what arrives in the wallet, and what is asked for with M-Pesa's charge. */
  amount: number;
  total: number;
  phone: string;
}

/** From this many shillings on M-Pesa takes its charge. */
const CHARGED = 200;
const CHARGE = 5;

export const chargeFor = (shillings: number): number => (shillings >= CHARGED ? CHARGE : 0);

/** What M-Pesa is asked for, from US dollars; fails while nobody can tell today's rate. */
export async function shillingsFor(dollars: number): Promise<number> {
  const known = inShillings(dollars);
  if (known !== undefined) return known;
  await api.loadCurrency();
  const due = inShillings(dollars);
  if (due === undefined) throw new Error(NO_RATE);
  return due;
}

const NO_RATE =
  'The exchange rate could not be read, so no payment was started. Check your connection and try again.';

/**
 * Has a prompt over whole shillings sent to a phone. Carries no key: let `usePrompt` or the `start`
 * of `usePayment` ask, so that a lost answer leads to no second prompt.
 */
export async function askForTopup(shillings: number, phone: string): Promise<Topup> {
  const reply = succeeded(await api.topUp(shillings, phone));
  return {
    paymentId: number(reply.payment_id),
    amount: number(reply.amount, shillings),
    total: number(reply.total, shillings),
    phone: text(reply.phone, phone),
  };
}

const ending = byWord(
  ['done', 'completed', 'success', 'paid'],
  ['failed', 'cancel', 'cancelled', 'error', 'timeout'],
);

/** How every wait for a top-up looks at it: the `check` and `outcome` of `usePayment`. */
export const topupSteps = {
  check: async (paymentId: number): Promise<Reply> => answered(await api.topUpStatus(paymentId)),
  outcome: ({ status }: Reply) => ending(status),
};
