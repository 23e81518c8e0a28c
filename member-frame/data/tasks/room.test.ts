import { taskRoomOf } from './room';

test.each([
  ['12 hours', { due_in: '12 hours' }, { due_in: '24 hours' }],
  ['24 hours', {}, { due_in: '24 hours' }],
  ['48 hours', {}, {}],
])('the work is due in %s', (words, room, row) => {
  expect(taskRoomOf({ turnaround: '48 hours', ...room }, {}, row).dueIn).toBe(words);
});

test('only the last step pays for the work', () => {
  const isPaid = (...done: boolean[]) =>
    taskRoomOf({ steps: done.map((one) => ({ done: one })) }, {}, {}).isPaid;
  expect([isPaid(true, true), isPaid(true, false), isPaid()]).toEqual([true, false, false]);
});

test.each([
  [true, {}, {}],
  [true, {}, { can_submit: true }],
  [false, {}, { can_submit: false }],
  [false, { steps: [{ done: true }] }, {}],
])('the room takes work: %s for %j and %j', (takesWork, room, task) => {
  expect(taskRoomOf(room, task, {})).toMatchObject({ takesWork });
});
