import type { ReactNode } from 'react';
import { currentIdempotencyKey, withIdempotencyKey } from '../../../api/request';
import { NOTHING_DONE } from '../../../member-frame/kit/once';
import { useAction } from '../../../member-frame/kit/useAction';
import { bvAlert } from '../../../services/alert';
import { ksh } from '../../../utils/currency';
import { messageOf } from '../../../utils/failure';
import { AdminError, type AdminOrderRecord, adminApi } from '../calls';
import { useRecord } from '../queues/useRecord';
import { ActionSheet } from './ActionSheet';
import { orderAction, sentToo } from './actions';

interface OrderActions {
  /** Asks for what the action needs, or for confirmation, and then does it. */
  start: (action: string) => void;
  busy: boolean;
  sheet: ReactNode;
}

/** Whether the order is cancelled after this action. */
const isOfCancelled = (action: string) => action === 'cancel' || action === 'refunded';

/** Lets staff act on an order. Calls `done` with the changed order. */
export function useOrderAction(
  shown: Pick<AdminOrderRecord, 'id' | 'number' | 'state' | 'reviewReason'>,
  done: (order: AdminOrderRecord) => void,
): OrderActions {
  const { id, number, state } = shown;
  const { record: asked, open, close } = useRecord<{ order: AdminOrderRecord; action: string }>();
  const acting = useAction(take, {
    alert: 'Not done',
    typed: { now: [], forget: close },
    once: {
      name: `step of order ${id}`,
      describe: (action) => [`order ${number}`, orderAction(action).done],
      async check(action: string, answer?: string) {
        const now = await adminApi.order(id);
        // The server doesn't offer an action again once it was done.
        if (now.actions.includes(action)) return NOTHING_DONE;
        if (isOfCancelled(action) !== (now.state === 'cancelled')) return undefined;
        const twice = action === 'refunded' && sentToo(now, answer);
        if (twice) bvAlert('Sent twice?', twice);
        return now;
      },
      adds: ({ refund }) =>
        refund?.state === 'due' ? `A refund of ${ksh(refund.amount)} is due.` : '',
    },
    done,
  });

  async function take(action: string, answer?: string): Promise<AdminOrderRecord> {
    const { question } = orderAction(action);
    const key = currentIdempotencyKey();
    // The server would also cancel an order that has changed while staff wrote their reason.
    if (action === 'cancel') await asSeen(action).catch(notAsSeen);
    try {
      return await withIdempotencyKey(key, () =>
        adminApi.orderAction(id, action, question && { [question.field]: answer }),
      );
    } catch (error) {
      if (action !== 'refunded' || !(error instanceof AdminError)) throw error;
      const now = await adminApi.order(id).catch(() => undefined);
      const twice = now && sentToo(now, answer);
      if (!twice) throw error;
      close();
      // Prefer the server's message if it also names the reference, because it may say more.
      const isTold = messageOf(error).includes(now.refundReference);
      throw isTold ? error : new AdminError(error.code, twice);
    }
  }

  function notAsSeen(error: unknown): never {
    if (error instanceof AdminError) close();
    throw error;
  }

  function start(action: string): void {
    const { label, message, question } = orderAction(action);
    if (question) {
      void open(() => asSeen(action));
      return;
    }
    bvAlert(`${label}: ${number}?`, message?.(shown), [
      { text: 'Back', style: 'cancel' },
      { text: label, onPress: () => acting.run(action) },
    ]);
  }

  /**
   * Throws if the order has changed since it was shown, so that nobody sends a refund twice or
   * cancels an order that a colleague has approved.
   */
  async function asSeen(action: string) {
    const order = await adminApi.order(id);
    if (order.state === state && order.actions.includes(action)) return { order, action };
    const twice = action === 'refunded' && sentToo(order);
    throw new AdminError(
      'moved_on',
      twice || 'This order has changed since you opened it. Check it again.',
    );
  }

  const sheet = (
    <ActionSheet asked={asked} busy={acting.busy} onClose={close} onConfirm={acting.run} />
  );
  return { start, busy: acting.busy, sheet };
}
