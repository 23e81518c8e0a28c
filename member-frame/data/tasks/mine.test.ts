import { api } from '../../../api/backend';
import { readOwnTasks } from './mine';

const OLD = '2026-01-04 09:00:00';
const NEW = '2026-01-05 09:00:00';

const BACK = 'Changes asked for';

test.each([
  ['submitted', [['revision', NEW]], BACK],
  [
    'active',
    [
      ['paid', OLD],
      ['revision', NEW],
    ],
    BACK,
  ],
  [
    'submitted',
    [
      ['revision', OLD],
      ['submitted', NEW],
    ],
    undefined,
  ],
  ['paid', [['revision', NEW]], undefined],
  ['active', [['rejected', NEW]], 'Rejected: one more try'],
  ['submitted', [['rejected', NEW]], undefined],
  [
    'active',
    [
      ['rejected', OLD],
      ['rejected', NEW],
    ],
    undefined,
  ],
  ['in_progress', [['rejected', NEW, 'microtask']], undefined],
  ['submitted', undefined, undefined],
])('a task that is "%s" after %j has the verdict %j', async (state, work, verdict) => {
  const tasks = [{ id: 3, task_id: 7, state }];
  jest.spyOn(api, 'getMyTasks').mockResolvedValue({ tasks });
  const activities = work?.map(([is, submitted_at, kind]) => ({
    task_id: 7,
    state: is,
    submitted_at,
    is_microtask: kind !== undefined,
  }));
  const other = { task_id: 8, state: 'revision', submitted_at: '2026-01-06 09:00:00' };
  const read = jest.spyOn(api, 'getMyActivities');
  if (activities) read.mockResolvedValue({ activities: [other, ...activities] });
  else read.mockRejectedValue(new Error('offline'));
  expect((await readOwnTasks()).rows).toMatchObject([{ taskId: 7, verdict }]);
});
