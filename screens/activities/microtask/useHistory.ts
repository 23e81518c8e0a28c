import { api } from '../../../api/backend';
import { toTaskActivity } from '../../../member-frame/data/tasks/activities';
import { rowsIn } from '../../../member-frame/data/tasks/replies';
import { useAsync } from '../../../member-frame/kit/useAsync';

/** What the member handed in for one task; of a microtask today's. */
export const useHistory = (taskId: number) =>
  useAsync(
    async () => rowsIn(await api.getMyActivities('', taskId), 'activities').map(toTaskActivity),
    [taskId],
  );
