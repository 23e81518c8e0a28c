import { useState } from 'react';
import { api } from '../../../api/backend';
import { refreshDiamonds } from '../../../member-frame/data/useV1Diamonds';
import type { AsyncState } from '../../../member-frame/kit/useAsync';
import { useToldAction } from '../../../member-frame/kit/useToldAction';
import { bvAlert } from '../../../services/alert';

const DISPUTED = 'Dispute opened. After three days half of the coins goes to each of you.';

export type PeerActions = ReturnType<typeof usePeerActions>;

/** What a member does with a task; afterwards the page reads it again. */
export function usePeerActions(taskId: number, load: AsyncState<unknown>) {
  const [form, setForm] = useState<'apply' | 'dispute'>();
  const close = () => setForm(undefined);
  const acting = useToldAction(() => {
    close();
    load.refresh();
    void refreshDiamonds();
  });
  const { run } = acting;
  return {
    form,
    open: setForm,
    close,
    busy: acting.busy || load.refreshing,

    apply: (message: string) =>
      void run(() => api.applyCommunityTask(taskId, message), 'Application submitted!'),

    dispute(reason: string): void {
      if (!reason) {
        bvAlert('Required', 'Please enter a reason for the dispute.');
        return;
      }
      void run(() => api.disputeTask(taskId, reason), DISPUTED);
    },

    approve(): void {
      const done = 'Task completed! Coins released to helper.';
      bvAlert('Approve & Pay', 'Release escrowed coins to the helper?', [
        { text: 'Not yet', style: 'cancel' },
        { text: 'Approve', onPress: () => run(() => api.approveCommunityTask(taskId), done) },
      ]);
    },

    cancel(): void {
      const done = 'Task cancelled. Coins refunded.';
      bvAlert('Cancel Task', 'Are you sure? Escrowed coins will be refunded.', [
        { text: 'No', style: 'cancel' },
        {
          text: 'Yes, Cancel',
          style: 'destructive',
          onPress: () => run(() => api.cancelCommunityTask(taskId), done),
        },
      ]);
    },
  };
}
