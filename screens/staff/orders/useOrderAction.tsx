import type { ReactNode } from 'react';
import { useAction } from '../../../member-frame/kit/useAction';
import { bvAlert } from '../../../services/alert';
import { AdminError, type AdminOrderRecord, adminApi } from '../calls';
import { useRecord } from '../queues/useRecord';
import { ActionSheet } from './ActionSheet';
import { orderAction } from './actions';

interface OrderActions {
  /** Asks for what the action needs, or for a yes, and takes it. */
  start: (order: AdminOrderRecord, action: string) => void;
  busy: boolean;
  sheet: ReactNode;
}

/** What staff do with an order; `done` is given the order as it is afterwards. */
export function useOrderAction(done: (order: AdminOrderRecord) => void): OrderActions {
  const { record: asked, open, close } = useRecord<{ order: AdminOrderRecord; action: string }>();
  const acting = useAction(take, {
    alert: 'Not done',
    // What is done isn't offered any more.
    async find({ id }, action) {
      const now = await adminApi.order(id);
      return now.actions.includes(action) ? undefined : now;
    },
    done: (order) => {
      close();
      done(order);
    },
  });

  function start(order: AdminOrderRecord, action: string): void {
    const { label, message, question } = orderAction(action);
    if (question) {
      void open(() => asSeen(order, action));
      return;
    }
    bvAlert(`${label}: ${order.number}?`, message, [
      { text: 'Back', style: 'cancel' },
      { text: label, onPress: () => acting.run(order, action) },
    ]);
  }

  /** Nobody sends a refund that a colleague has sent, or cancels what another has let through. */
  async function asSeen({ id, state }: AdminOrderRecord, action: string) {
    const order = await adminApi.order(id);
    if (order.state === state && order.actions.includes(action)) return { order, action };
    throw new AdminError('moved_on', 'This order has moved on. Look at it again.');
  }

  const sheet = (
    <ActionSheet asked={asked} busy={acting.busy} onClose={close} onConfirm={acting.run} />
  );
  return { start, busy: acting.busy, sheet };
}

function take(order: AdminOrderRecord, action: string, answer?: string) {
  const { question } = orderAction(action);
  return adminApi.orderAction(order.id, action, question && { [question.field]: answer });
}
