/*
 * Shows a repeatable task with its summary, the proof form and the past submissions. One
 * useSubmitting state is shared by the form in the list's header, the button in the footer and the
 * resend buttons in the rows, so they work on the same link, picture and busy flag. Calling it
 * separately for one of them would break that link.
 */
import { readMicrotasksToday, readWorkHistory } from '@/member-frame/data/tasks/activities';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useAsync } from '@/member-frame/kit/useAsync';
import type { Wire } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { HistoryRow, HistoryTitle } from './HistoryRow';
import { ProofForm, SubmitProof } from './ProofForm';
import type { RepeatTask } from './repeatTask';
import { Summary } from './Summary';
import { useSubmitting } from './useSubmitting';

export interface MyTaskProps extends Pick<ScreenProps, 'onNavigate' | 'onBack'> {
  taskId: number;
  /** The task's details from the member's list. May be empty. */
  row: Wire;
  /** Loads the task again. */
  onRefresh: () => void;
}

/** Shows a task that accepts several proofs: today's earnings, and the form for the next proof. */
export function Microtask({ task, taskId, onBack, onRefresh }: MyTaskProps & { task: RepeatTask }) {
  const history = useAsync(() => readWorkHistory(taskId), [taskId]);
  // Doesn't depend on taskId, because the daily allowance counts the work on all microtasks.
  const todaysWork = useAsync(() => readMicrotasksToday(), []);
  // Used by both the list and useSubmitting. Today's work has to reload along with the history, or
  // the amount paid and the cap left would be outdated beside a new submission.
  const refresh = () => {
    onRefresh();
    history.refresh();
    todaysWork.refresh();
  };
  const submitting = useSubmitting(taskId, refresh);
  return (
    <MintPage
      title="Microtask"
      onBack={onBack}
      right={task.isAutomatic && <StatusPill tone="good" label="AUTO-VERIFY" dot={false} />}
      scroll={false}
      footer={<SubmitProof {...submitting} />}
    >
      <List
        load={{ ...history, refresh }}
        rows={history.data}
        keyOf={({ id }) => id}
        header={
          <>
            <Summary task={task} history={history.data} todaysWork={todaysWork.data} />
            <ProofForm {...submitting} />
            <HistoryTitle />
          </>
        }
        empty={{ icon: 'receipt-outline', title: 'No activities yet' }}
      >
        {(activity) => (
          <HistoryRow
            activity={activity}
            busy={submitting.busy}
            uploading={submitting.proof.isUploading}
            onResend={submitting.resend}
          />
        )}
      </List>
    </MintPage>
  );
}
