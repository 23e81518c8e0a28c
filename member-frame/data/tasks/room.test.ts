/*
 * Checks how `taskRoomOf` combines its three arguments: the last one, the member's row, decides
 * whether the work is paid, open and due, and the task can still close it.
 */
import { taskRoomOf } from './room';

test.each([
  [{ state: 'active' }, { isPaid: false, takesWork: true }],
  [{ state: 'completed' }, { isPaid: false, takesWork: false }],
  [{ status: 'paid' }, { isPaid: true, takesWork: false }],
])('the task room for %j has %j, no matter which steps are done', (row, expected) => {
  expect(taskRoomOf({ steps: [{ done: true }] }, {}, row)).toMatchObject(expected);
});

test.each([
  [{ due_in: '5 hours', deadline_text: '5 hours left' }, 'Due in 5 hours'],
  [{ due_in: '', deadline_text: 'Overdue' }, 'Overdue'],
  [{}, ''],
])('the task room says when %j is due, not how long it may take', (row, dueText) => {
  expect(taskRoomOf({ turnaround: '48 hours' }, {}, row)).toMatchObject({ dueText });
});

// With an empty row the state is blank, which alone would leave the room open, so only
// `can_submit` can close it here.
test('the task room accepts no work that the server would refuse', () => {
  expect(taskRoomOf({}, { can_submit: false }, {})).toMatchObject({ takesWork: false });
});
