import { taskRoomOf } from './room';

test.each([
  [{ state: 'active' }, { isPaid: false, takesWork: true }],
  [{ state: 'completed' }, { isPaid: false, takesWork: false }],
  [{ status: 'paid' }, { isPaid: true, takesWork: false }],
])('the room of a place %j reads %j, whatever its steps', (row, told) => {
  expect(taskRoomOf({ steps: [{ done: true }] }, {}, row)).toMatchObject(told);
});

test('the room takes no work that the server would refuse', () => {
  expect(taskRoomOf({}, { can_submit: false }, {})).toMatchObject({ takesWork: false });
});
