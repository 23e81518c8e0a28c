import { useState } from 'react';
import { api } from '@/api/backend';
import { currentIdempotencyKey, withIdempotencyKey } from '@/api/request';
import {
  isReviewable,
  type TaskActivity,
  toTaskActivity,
} from '@/member-frame/data/tasks/activities';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import { bvAlert } from '@/services/alert';
import { useMoney } from '@/utils/currency';
import { isRecord, number } from '@/utils/json';
import { Refused, requireReply, requireSuccess } from '@/utils/reply';

const DECISIONS = {
  approve: {
    outcome: 'approved',
    states: ['approved', 'auto_approved', 'paid'],
    send: (id: number) => api.approveActivity(id),
  },
  revise: {
    outcome: 'sent back for changes',
    states: ['revision'],
    send: (id: number, note?: string) => api.requestRevision(id, note),
  },
  reject: {
    outcome: 'rejected',
    states: ['rejected'],
    send: (id: number, note?: string) => api.rejectActivity(id, undefined, note),
  },
};

const WORK_CHANGED = 'This work has changed since you opened it. Check it again.';

async function readActivity(id: number): Promise<TaskActivity> {
  const { activity } = await api.getActivity(id).then(requireReply);
  if (!isRecord(activity)) throw new Error();
  return toTaskActivity(activity);
}

export type Decision = keyof typeof DECISIONS;

interface DecisionResult {
  outcome: string;
  /** In US dollars. 0 if nothing was paid or the amount is unknown. */
  paidAmount: number;
}

interface Options {
  alert: string;
  failure: string;
  forget?: () => void;
  onDone: (result: DecisionResult) => void;
}

/**
 * Sends the employer's decision about a piece of work, and only once, so that nobody is paid twice.
 */
export function useDeciding(activity: TaskActivity, options: Options) {
  const { id, workerName, payout } = activity;
  const { forget, ...actionOptions } = options;
  const { fmtWalletUSD } = useMoney();
  const worker = workerName || 'the member';
  // Employers look at the proof in the browser. When they come back, the page may show newer work.
  const [seenCount, setSeenCount] = useState<number | undefined>(activity.revisionCount);
  const revisionCount = seenCount ?? activity.revisionCount;
  const deciding = useAction(
    async (activityId: number, decision: Decision, note: string): Promise<DecisionResult> => {
      const { outcome, send } = DECISIONS[decision];
      const key = currentIdempotencyKey();
      // A colleague may have sent the work back, and the member may have submitted new work since.
      if ((await readActivity(activityId)).revisionCount !== revisionCount) {
        setSeenCount(undefined);
        throw new Refused('', WORK_CHANGED);
      }
      const reply = await withIdempotencyKey(key, () => send(activityId, note || undefined)).then(
        requireSuccess,
      );
      return { outcome, paidAmount: number(reply.amount_paid) };
    },
    {
      ...actionOptions,
      draft: forget && { args: [], forget },
      once: {
        // Work that was sent back keeps its id when it is submitted again, and needs a new
        // decision.
        name: `decision ${id} ${revisionCount}`,
        describe: (_, decision) => [`${worker}’s submission`, DECISIONS[decision].outcome],
        async check(activityId, decision) {
          const latest = await readActivity(activityId);
          const { outcome, states } = DECISIONS[decision];
          // Work that was sent back may have been submitted again since.
          const isSentBack = decision === 'revise' && latest.revisionCount > revisionCount;
          if (isSentBack || states.includes(latest.state)) return { outcome, paidAmount: 0 };
          // Work without a decision is approved automatically after some time, so another state
          // doesn't prove that this decision has arrived.
          return isReviewable(latest.state) ? NOTHING_DONE : undefined;
        },
      },
    },
  );
  const run = (decision: Decision, note = '') => void deciding.run(id, decision, note);
  return {
    busy: deciding.busy,
    run,
    /** Asks first, because employers can't undo the payment, and may press "Approve" by mistake. */
    askToApprove() {
      const amount = payout > 0 ? `${fmtWalletUSD(payout)} to ` : '';
      bvAlert('Approve & pay', `Pay ${amount}${worker}? You can’t undo this payment.`, [
        { text: 'Not yet', style: 'cancel' },
        { text: 'Approve & pay', onPress: () => run('approve') },
      ]);
    },
    /** Asks first, because "Reject" is next to the button that only sends the work back. */
    askToReject(note: string) {
      bvAlert(
        'Reject this work?',
        `If you reject it, ${worker} won’t be paid for it. You can’t undo this.`,
        [
          { text: 'Cancel', style: 'cancel' },
          { text: 'Reject', style: 'destructive', onPress: () => run('reject', note) },
        ],
      );
    },
  };
}
