import { taskRoomOf } from './room';

test.each([
  ['24 hours', { due_in: '24 hours' }],
  ['48 hours', {}],
])('the work is due in %s', (words, row) => {
  expect(taskRoomOf({ turnaround: '48 hours' }, {}, row).dueIn).toBe(words);
});

test('only the last step pays for the work', () => {
  const isPaid = (...done: boolean[]) =>
    taskRoomOf({ steps: done.map((one) => ({ done: one })) }, {}, {}).isPaid;
  expect([isPaid(true, true), isPaid(true, false), isPaid()]).toEqual([true, false, false]);
});
