import { api } from '../../api/backend';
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
