import { taskRoomOf } from './room';

test.each([
  [{ state: 'active' }, { isPaid: false, takesWork: true }],
  [{ state: 'completed' }, { isPaid: false, takesWork: false }],
  [{ status: 'paid' }, { isPaid: true, takesWork: false }],
])('the task room for %j has %j, no matter which steps are done', (row, expected) => {
  expect(taskRoomOf({ steps: [{ done: true }] }, {}, row)).toMatchObject(expected);
});

test('the task room accepts no work that the server would refuse', () => {
  expect(taskRoomOf({}, { can_submit: false }, {})).toMatchObject({ takesWork: false });
});
