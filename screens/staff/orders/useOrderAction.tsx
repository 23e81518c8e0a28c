import { type ReactNode, useState } from 'react';
import { useAction } from '../../../member-frame/kit/useAction';
import { bvAlert } from '../../../services/alert';
import { type AdminOrderRecord, adminApi } from '../calls';
import { orRead } from '../kit/orRead';
import { ActionSheet } from './ActionSheet';
import { orderAction } from './actions';

interface OrderActions {
  /** Asks for what the action needs, or for a yes, and takes it. */
  start: (order: AdminOrderRecord, action: string) => void;
  busy: boolean;
  sheet: ReactNode;
}

/**
 * What staff do with an order; `done` is given the order as it is afterwards. `read` looks again at
 * what is on show.
 */
export function useOrderAction(
  done: (order: AdminOrderRecord) => void,
  read: () => void,
): OrderActions {
  const [asked, setAsked] = useState<{ order: AdminOrderRecord; action: string }>();
  const acting = useAction((...asked: Parameters<typeof take>) => orRead(take(...asked), read), {
    alert: 'Not done',
    // What is done isn't offered any more.
    async find({ id }, action) {
      const now = await adminApi.order(id);
      return now.actions.includes(action) ? undefined : now;
    },
    done: (order) => {
      setAsked(undefined);
      done(order);
    },
  });

  function start(order: AdminOrderRecord, action: string): void {
    const { label, message, question } = orderAction(action);
    if (question) {
      setAsked({ order, action });
      return;
    }
    bvAlert(`${label}: ${order.number}?`, message, [
      { text: 'Back', style: 'cancel' },
      { text: label, onPress: () => acting.run(order, action) },
    ]);
  }

  const sheet = (
    <ActionSheet
      asked={asked}
      busy={acting.busy}
      onClose={() => setAsked(undefined)}
      onConfirm={acting.run}
    />
  );
  return { start, busy: acting.busy, sheet };
}

function take(order: AdminOrderRecord, action: string, answer?: string) {
  const { question } = orderAction(action);
  return adminApi.orderAction(order.id, action, question && { [question.field]: answer });
}
