import { api } from '@/api/backend';
import { taskIn } from '@/member-frame/data/tasks/page';
import { ErrorState, LoadingState } from '@/member-frame/kit';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAsync } from '@/member-frame/kit/useAsync';
import { firstFilled, number, record } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { ClientTask } from './microtask/ClientTask';
import { Microtask } from './microtask/Microtask';
import { toRepeatTask } from './microtask/repeatTask';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** Shows one of the member's tasks that has no task room. */
export default function MyTaskDetailScreen({ params, onNavigate, onBack }: Props) {
  const row = record(params.task);
  const taskId = number(firstFilled(params.taskId, row.task_id, row.id));
  const detail = useAsync(async () => {
    const task = taskIn(await api.getTaskDetail(taskId));
    // Otherwise the page would show default work and pay that no employer has offered.
    if (!firstFilled(task.id, task.name, task.title)) throw new Error('request_failed');
    return task;
  }, [taskId]);

  // If the task can't be loaded, use the details from the list.
  const data = detail.data ?? (params.task ? row : undefined);
  if (detail.loading || !data) {
    return (
      <MintPage title="Task" onBack={onBack}>
        {detail.loading ? <LoadingState /> : <ErrorState onRetry={detail.reload} />}
      </MintPage>
    );
  }
  const pageProps = { taskId, row, onNavigate, onBack, onRefresh: detail.refresh };
  const task = toRepeatTask(data);
  return task.isMicrotask && task.takesWork ? (
    <Microtask task={task} {...pageProps} />
  ) : (
    <ClientTask details={{ ...row, ...data }} {...pageProps} />
  );
}
