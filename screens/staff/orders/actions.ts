import type { KeyboardTypeOptions } from 'react-native';
import type { AdminOrderRecord } from '@/screens/staff/calls';
import { ksh } from '@/utils/currency';
import { lookUp } from '@/utils/lookUp';
import { localPhone } from '@/utils/phone';

/** What staff have to enter before they can do the action. */
export interface Question {
  /** The server's name for this text. */
  field: 'code' | 'reason' | 'reference';
  title: string;
  hint: (order: AdminOrderRecord) => string;
  maxLength: number;
  keyboardType?: KeyboardTypeOptions;
}

interface OrderAction {
  label: string;
  /** What was done, as part of a sentence. */
  doneText: string;
  /** Shown before staff confirm the action. */
  message?: (order: Pick<AdminOrderRecord, 'reviewReason'>) => string;
  question?: Question;
}

const ACTIONS: Readonly<Record<string, OrderAction | undefined>> = {
  preparing: { label: 'Start preparing', doneText: 'marked as being prepared' },
  ready: {
    label: 'Mark ready',
    doneText: 'marked as ready',
    message: () => 'The member is told the order is ready and sees their pickup code.',
  },
  collected: {
    label: 'Collected',
    doneText: 'handed over',
    question: {
      field: 'code',
      title: 'Pickup code',
      hint: () => 'The 6-digit code the member shows at the counter.',
      maxLength: 6,
      keyboardType: 'number-pad',
    },
  },
  resolve: {
    label: 'Checked: proceed',
    doneText: 'approved',
    message: ({ reviewReason }) => reviewReason,
  },
  cancel: {
    label: 'Cancel order',
    doneText: 'cancelled',
    question: {
      field: 'reason',
      title: 'Why is it cancelled?',
      hint: ({ payment, amounts }) =>
        `${payment.paidAt ? `A refund of ${ksh(amounts.total)} becomes due.` : 'Nothing was paid.'} The member reads your reason.`,
      maxLength: 200,
    },
  },
  refunded: {
    label: 'Record refund',
    doneText: 'refunded',
    question: {
      field: 'reference',
      title: 'M-Pesa refund reference',
      // The person who collects an order may not be the one who paid.
      hint: ({ refund, payment: { phone } }) =>
        `Send ${ksh(refund?.amount ?? 0)} from M-Pesa first, then enter its reference.` +
        (phone && ` It was paid from ${localPhone(phone)}.`),
      maxLength: 200,
    },
  },
};

/**
 * Returns what to show for an action. One that this version doesn't know is shown by its own name.
 */
export const orderActionOf = (name: string): OrderAction =>
  lookUp(ACTIONS, name) ?? { label: name, doneText: 'changed' };

/**
 * Returns a warning if a colleague has recorded this refund too, as both may have sent it from
 * M-Pesa. `ownReference` is the reference that this member of staff entered.
 */
export function doubleRefundText(
  { refund, refundReference }: AdminOrderRecord,
  ownReference?: string,
): string | undefined {
  if (!refund || refund.state === 'due' || refundReference === ownReference) return undefined;
  return `This refund was already recorded with the M-Pesa reference ${refundReference}. If you sent it too, ask M-Pesa to reverse yours.`;
}
