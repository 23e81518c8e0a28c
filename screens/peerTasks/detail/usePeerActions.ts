/*
 * Turns the choices a member has on a peer task into requests, and reports how they went. Applying
 * and disputing go out with the text given, while approving and cancelling first ask in an alert.
 * All four then pass through one `useAction`, which takes the request, the words and the test for
 * "already done" from a shared table. A success shows an alert, closes the form and refreshes both
 * the task and the diamond balance.
 */
import { useState } from 'react';
import { api } from '@/api/backend';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import type { AsyncState } from '@/member-frame/kit/useAsync';
import { type PeerTask, readPeerTask } from '@/screens/peerTasks/peerTask';
import { bvAlert } from '@/services/alert';
import { refreshDiamonds } from '@/services/balance';
import { requireSuccess } from '@/utils/reply';

/**
 * `isTaken` tells from a freshly read task whether the action has already taken effect. The hook
 * finds the parts of an entry by its key, so a new action needs all of them.
 */
const ACTIONS = {
  apply: {
    description: ['your application', 'sent'],
    words: 'Application submitted!',
    send: (id: number, message: string) => api.applyCommunityTask(id, message),
    isTaken: ({ hasApplied }: PeerTask) => hasApplied,
  },
  dispute: {
    description: ['your dispute', 'opened'],
    words: 'Dispute opened. An admin will review.',
    send: (id: number, reason: string) => api.disputeTask(id, reason),
    isTaken: ({ state }: PeerTask) => state === 'disputed',
  },
  approve: {
    description: ['the payment to your helper', 'released'],
    words: 'Task completed! Coins released to helper.',
    send: (id: number) => api.approveCommunityTask(id),
    isTaken: ({ state }: PeerTask) => state === 'completed',
  },
  cancel: {
    description: ['your task', 'cancelled'],
    words: 'Task cancelled. Coins refunded.',
    send: (id: number) => api.cancelCommunityTask(id),
    isTaken: ({ state }: PeerTask) => state === 'cancelled',
  },
} as const;

type Action = keyof typeof ACTIONS;

export type PeerActions = ReturnType<typeof usePeerActions>;

/** Runs the member's actions on a task, and loads the task again after each. */
export function usePeerActions(
  taskId: number,
  load: AsyncState<Awaited<ReturnType<typeof readPeerTask>> | null>,
) {
  // One value for both forms, so they can't be open together; `undefined` means that neither is.
  const [form, setForm] = useState<'apply' | 'dispute'>();
  const closeForm = () => setForm(undefined);
  const acting = useAction(
    async (id: number, action: Action, message: string) => {
      // A reply that reports a failure has to throw here, or the action would be announced as
      // done.
      await ACTIONS[action].send(id, message).then(requireSuccess);
      return action;
    },
    {
      alert: 'Error',
      failure: 'Action failed',
      once: {
        name: `peer task ${taskId}`,
        describe: (_, action) => ACTIONS[action].description,
        // Reads the task again to settle whether an action took effect. After a lost reply to
        // `cancel`, the state `cancelled` gives back `cancel`, the same value a successful send
        // returns, while `open` gives `NOTHING_DONE`. `undefined` leaves the question open,
        // because the task couldn't be read.
        async check(id, action) {
          const latest = await readPeerTask(id);
          if (!latest) return undefined;
          return ACTIONS[action].isTaken(latest.task) ? action : NOTHING_DONE;
        },
      },
      onDone(action) {
        bvAlert('Done', ACTIONS[action].words);
        closeForm();
        load.refresh();
        void refreshDiamonds();
      },
    },
  );
  // Approving and cancelling leave the message empty; their `send` doesn't take one.
  const run = (action: Action, message = '') => void acting.run(taskId, action, message);
  return {
    form,
    openForm: setForm,
    closeForm,
    busy: acting.busy || load.refreshing,

    apply: (message: string) => run('apply', message),

    // An empty reason stops here, before any request. `apply` has no such check, so an application
    // can go out without a message.
    dispute(reason: string): void {
      if (reason) run('dispute', reason);
      else bvAlert('Required', 'Please enter a reason for the dispute.');
    },

    approve: () =>
      bvAlert('Approve & Pay', 'Release escrowed coins to the helper?', [
        { text: 'Not yet', style: 'cancel' },
        { text: 'Approve', onPress: () => run('approve') },
      ]),

    cancel: () =>
      bvAlert('Cancel Task', 'Are you sure? Escrowed coins will be refunded.', [
        { text: 'No', style: 'cancel' },
        { text: 'Yes, Cancel', style: 'destructive', onPress: () => run('cancel') },
      ]),
  };
}
