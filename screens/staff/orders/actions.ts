import type { KeyboardTypeOptions } from 'react-native';
import { ksh } from '../../../utils/currency';
import { localPhone } from '../../../utils/phone';
import type { AdminOrderRecord } from '../calls';

/** What staff have to write before the action can be taken. */
export interface Question {
  /** The name under which the answer goes to the server. */
  field: 'code' | 'reason' | 'reference';
  title: string;
  hint: (order: AdminOrderRecord) => string;
  longest: number;
  keyboardType?: KeyboardTypeOptions;
}

interface OrderAction {
  label: string;
  /** What was done, in a sentence. */
  done: string;
  /** What follows from it, said before it is confirmed. */
  message?: string;
  question?: Question;
}

const ACTIONS: Readonly<Record<string, OrderAction | undefined>> = {
  preparing: { label: 'Start preparing', done: 'marked as being prepared' },
  ready: {
    label: 'Mark ready',
    done: 'marked as ready',
    message: 'The member is told the order is ready and sees their pickup code.',
  },
  collected: {
    label: 'Collected',
    done: 'handed over',
    question: {
      field: 'code',
      title: 'Pickup code',
      hint: () => 'The 6-digit code the member shows at the counter.',
      longest: 6,
      keyboardType: 'number-pad',
    },
  },
  resolve: { label: 'Checked: proceed', done: 'approved' },
  cancel: {
    label: 'Cancel order',
    done: 'cancelled',
    question: {
      field: 'reason',
      title: 'Why is it cancelled?',
      hint: ({ payment, amounts }) =>
        `${payment.paidAt ? `A refund of ${ksh(amounts.total)} becomes due.` : 'Nothing was paid.'} The member reads your reason.`,
      longest: 200,
    },
  },
  refunded: {
    label: 'Record refund',
    done: 'refunded',
    question: {
      field: 'reference',
      title: 'M-Pesa refund reference',
      // The collector of an order is not always who paid for it.
      hint: ({ refund, payment: { phone } }) =>
        `Send ${ksh(refund?.amount ?? 0)} from M-Pesa first, then enter its reference.` +
        (phone && ` It was paid from ${localPhone(phone)}.`),
      longest: 200,
    },
  },
};

/** The server may offer more than this version knows: such an action stands under its own name. */
export const orderAction = (name: string): OrderAction =>
  (Object.hasOwn(ACTIONS, name) && ACTIONS[name]) || { label: name, done: 'changed' };

/** Two of the staff may have sent the same refund, each from M-Pesa: `own` is what this one did. */
export function sentToo(
  { refund, refundReference }: AdminOrderRecord,
  own?: string,
): string | undefined {
  if (!refund || refund.state === 'due' || refundReference === own) return undefined;
  return `This refund is recorded already, with the M-Pesa reference ${refundReference}. Did you send it too? Ask M-Pesa to reverse yours.`;
}
