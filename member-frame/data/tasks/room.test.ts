import { taskRoomOf } from './room';

test.each([
  ['24 hours', { due_in: '24 hours' }],
  ['48 hours', {}],
])('the work is due in %s', (words, row) => {
  expect(taskRoomOf({ turnaround: '48 hours' }, {}, row).dueIn).toBe(words);
});
