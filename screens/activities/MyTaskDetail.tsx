import { api } from '../../api/backend';
import { toTaskActivity } from '../../member-frame/data/tasks/activities';
import { rowsIn, taskIn } from '../../member-frame/data/tasks/replies';
import { Button, ErrorState, LoadingState } from '../../member-frame/kit';
import { List } from '../../member-frame/kit/List';
import { Page } from '../../member-frame/kit/older/Page';
import { StatusPill } from '../../member-frame/kit/StatusPill';
import { useAsync } from '../../member-frame/kit/useAsync';
import { filled, number, record } from '../../utils/json';
import type { ScreenProps } from '../../utils/routes';
import { HistoryRow } from './microtask/HistoryRow';
import { ProofForm } from './microtask/ProofForm';
import { toRepeatTask } from './microtask/record';
import { Summary } from './microtask/Summary';
import { useSubmitting } from './microtask/useSubmitting';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** A task that takes one proof after the other: what it paid today, and the next proof. */
export default function MyTaskDetailScreen({ params, onNavigate, onBack }: Props) {
  const row = record(params.task);
  const taskId = number(filled(params.taskId, row.id));
  const detail = useAsync(async () => {
    const task = taskIn(await api.getTaskDetail(taskId));
    // Else the page would offer work and pay that nobody named.
    if (!filled(task.id, task.name, task.title)) throw new Error('request_failed');
    return task;
  }, [taskId]);
  const history = useAsync(
    async () => rowsIn(await api.getMyActivities('', taskId), 'activities').map(toTaskActivity),
    [taskId],
  );
  const refresh = () => {
    detail.refresh();
    history.refresh();
  };
  const submitting = useSubmitting(taskId, refresh);

  // What the list knew stands in for a task that can't be read.
  const sent = detail.data ?? (params.task ? row : undefined);
  if (detail.loading || !sent) {
    return (
      <Page title="Task" onBack={onBack}>
        {detail.loading ? <LoadingState /> : <ErrorState onRetry={detail.reload} />}
      </Page>
    );
  }
  const task = toRepeatTask(sent);
  const { busy, proof } = submitting;
  return (
    <Page
      title={task.isMicrotask ? 'Microtask' : 'Task'}
      onBack={onBack}
      right={task.isMicrotask && <StatusPill tone="good" label="AUTO-VERIFY" dot={false} />}
      scroll={false}
      footer={
        <Button
          title={busy ? 'Submitting...' : 'Submit & get paid'}
          busy={busy}
          disabled={proof.uploading}
          onPress={submitting.submit}
        />
      }
    >
      <List
        load={{ ...history, refresh }}
        rows={history.data}
        keyOf={({ id }) => id}
        header={
          <>
            <Summary task={task} activities={history.data ?? []} />
            {row.state === 'queued' && (
              <Button
                title="View queue position"
                variant="secondary"
                onPress={() => onNavigate('task-detail', { taskId })}
              />
            )}
            <ProofForm {...submitting} />
          </>
        }
        empty={{ icon: 'receipt-outline', title: 'No activities yet' }}
      >
        {(activity) => <HistoryRow activity={activity} />}
      </List>
    </Page>
  );
}
