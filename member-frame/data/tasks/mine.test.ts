import { api } from '../../../api/backend';
import { readOwnTasks } from './mine';

const OLD = '2026-01-04 09:00:00';
const NEW = '2026-01-05 09:00:00';

test.each([
  ['submitted', [['revision', NEW]], true],
  [
    'active',
    [
      ['paid', OLD],
      ['revision', NEW],
    ],
    true,
  ],
  [
    'submitted',
    [
      ['revision', OLD],
      ['submitted', NEW],
    ],
    false,
  ],
  ['paid', [['revision', NEW]], false],
  ['submitted', undefined, false],
])('a task that is "%s" after %j is back from its client: %s', async (state, work, isBack) => {
  const tasks = [{ id: 3, task_id: 7, state }];
  jest.spyOn(api, 'getMyTasks').mockResolvedValue({ tasks });
  const activities = work?.map(([is, submitted_at]) => ({ task_id: 7, state: is, submitted_at }));
  const other = { task_id: 8, state: 'revision', submitted_at: '2026-01-06 09:00:00' };
  const read = jest.spyOn(api, 'getMyActivities');
  if (activities) read.mockResolvedValue({ activities: [other, ...activities] });
  else read.mockRejectedValue(new Error('offline'));
  expect((await readOwnTasks()).rows).toMatchObject([{ taskId: 7, isBack }]);
});
