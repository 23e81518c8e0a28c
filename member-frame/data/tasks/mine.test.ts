/*
 * Checks the verdict that `readOwnTasks` puts on a task, from the task's state and the work
 * submitted for it. Both requests are mocked, so each row sets the state, the submissions and the
 * expected verdict.
 */
import { api } from '@/api/backend';
import { readOwnTasks } from './mine';

const EARLIER = '2026-01-04 09:00:00';
const LATER = '2026-01-05 09:00:00';

const REVISION = 'Changes asked for';

// Only the newest submission decides, so a revision followed by new work gives no verdict. A
// second rejection gives none either, nor does a rejected microtask.
test.each([
  ['submitted', [['revision', LATER]], REVISION],
  [
    'active',
    [
      ['paid', EARLIER],
      ['revision', LATER],
    ],
    REVISION,
  ],
  [
    'submitted',
    [
      ['revision', EARLIER],
      ['submitted', LATER],
    ],
    undefined,
  ],
  ['paid', [['revision', LATER]], undefined],
  ['active', [['rejected', LATER]], 'Rejected: one more try'],
  ['submitted', [['rejected', LATER]], undefined],
  [
    'active',
    [
      ['rejected', EARLIER],
      ['rejected', LATER],
    ],
    undefined,
  ],
  ['in_progress', [['rejected', LATER, 'microtask']], undefined],
  ['submitted', undefined, undefined],
])('a task that is "%s" after %j has the verdict %j', async (state, work, verdict) => {
  const tasks = [{ id: 3, task_id: 7, state }];
  jest.spyOn(api, 'getMyTasks').mockResolvedValue({ tasks });
  const activities = work?.map(([activityState, submitted_at, kind]) => ({
    task_id: 7,
    state: activityState,
    submitted_at,
    is_microtask: kind !== undefined,
  }));
  // Newer than all the others and in revision, so it would change the verdicts if work weren't
  // matched by task id.
  const otherActivity = { task_id: 8, state: 'revision', submitted_at: '2026-01-06 09:00:00' };
  const read = jest.spyOn(api, 'getMyActivities');
  // A row without work stands for a failed request: the tasks must still load, just without a
  // verdict.
  if (activities) read.mockResolvedValue({ activities: [otherActivity, ...activities] });
  else read.mockRejectedValue(new Error('offline'));
  expect((await readOwnTasks()).rows).toMatchObject([{ taskId: 7, verdict }]);
});
