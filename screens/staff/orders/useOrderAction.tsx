import type { ReactNode } from 'react';
import { currentIdempotencyKey, withIdempotencyKey } from '@/api/request';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import { AdminError, type AdminOrderRecord, adminApi } from '@/screens/staff/calls';
import { cancelOpening, useRecord } from '@/screens/staff/queues/useRecord';
import { bvAlert } from '@/services/alert';
import { ksh } from '@/utils/currency';
import { messageOf } from '@/utils/failure';
import { ActionSheet } from './ActionSheet';
import { doubleRefundText, orderActionOf } from './actions';

interface OrderActions {
  /** Asks for what the action needs, or for confirmation, and then does it. */
  startAction: (action: string) => void;
  busy: boolean;
  sheet: ReactNode;
}

/** Whether the order is cancelled after this action. */
const isCancelledAfter = (action: string) => action === 'cancel' || action === 'refunded';

/** Lets staff act on an order. Calls `onDone` with the changed order. */
export function useOrderAction(
  order: Pick<AdminOrderRecord, 'id' | 'number' | 'state' | 'reviewReason'>,
  onDone: (order: AdminOrderRecord) => void,
): OrderActions {
  const { id, number, state } = order;
  const { record: pending, open, close } = useRecord<{ order: AdminOrderRecord; action: string }>();
  const acting = useAction(runAction, {
    alert: 'Not done',
    draft: { args: [], forget: close },
    once: {
      name: `step of order ${id}`,
      describe: (action) => [`order ${number}`, orderActionOf(action).doneText],
      async check(action: string, answer?: string) {
        const latest = await adminApi.order(id);
        // The server doesn't offer an action again once it was done.
        if (latest.actions.includes(action)) return NOTHING_DONE;
        if (isCancelledAfter(action) !== (latest.state === 'cancelled')) return undefined;
        const warning = action === 'refunded' && doubleRefundText(latest, answer);
        if (warning) bvAlert('Sent twice?', warning);
        return latest;
      },
      extraText: ({ refund }) =>
        refund?.state === 'due' ? `A refund of ${ksh(refund.amount)} is due.` : '',
    },
    onDone,
  });

  async function runAction(action: string, answer?: string): Promise<AdminOrderRecord> {
    const { question } = orderActionOf(action);
    const key = currentIdempotencyKey();
    // The server would also cancel an order that has changed while staff wrote their reason.
    if (action === 'cancel') await readUnchanged(action).catch(closeIfRefused);
    try {
      return await withIdempotencyKey(key, () =>
        adminApi.updateOrder(id, action, question && { [question.field]: answer }),
      );
    } catch (error) {
      if (action !== 'refunded' || !(error instanceof AdminError)) throw error;
      const latest = await adminApi.order(id).catch(() => undefined);
      const warning = latest && doubleRefundText(latest, answer);
      if (!warning) throw error;
      close();
      // Prefer the server's message if it also names the reference, because it may say more.
      const hasReference = messageOf(error).includes(latest.refundReference);
      throw hasReference ? error : new AdminError(error.code, warning);
    }
  }

  function closeIfRefused(error: unknown): never {
    if (error instanceof AdminError) close();
    throw error;
  }

  function startAction(action: string): void {
    const { label, message, question } = orderActionOf(action);
    if (question) {
      void open(() => readUnchanged(action));
      return;
    }
    cancelOpening();
    bvAlert(`${label}: ${number}?`, message?.(order), [
      { text: 'Back', style: 'cancel' },
      { text: label, onPress: () => acting.run(action) },
    ]);
  }

  /**
   * Throws if the order has changed since it was shown, so that nobody sends a refund twice or
   * cancels an order that a colleague has approved.
   */
  async function readUnchanged(action: string) {
    const latest = await adminApi.order(id);
    if (latest.state === state && latest.actions.includes(action)) return { order: latest, action };
    const warning = action === 'refunded' && doubleRefundText(latest);
    throw new AdminError(
      'moved_on',
      warning || 'This order has changed since you opened it. Check it again.',
    );
  }

  const sheet = (
    <ActionSheet pending={pending} busy={acting.busy} onClose={close} onConfirm={acting.run} />
  );
  return { startAction, busy: acting.busy, sheet };
}
