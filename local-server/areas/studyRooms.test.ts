/** @jest-environment node */

import { quietWorld } from '@/local-server/testWorld';
import { records } from '@/utils/json';

const HOST = 11;
const FRIEND = 12;
const MINUTE = 60_000;

/**
 * Gives each test a fresh world with a room that has two places, one of them taken by the host. In
 * the paths, '#' stands for ':id', so the route is asked for by its pattern while the id travels
 * separately. `callRoom` does the same for other rooms.
 */
function openRoom() {
  const server = quietWorld();
  const reply = server.ask(HOST, '/study-rooms/create', { name: 'Chemistry', max_participants: 2 });
  const pathParams = { id: String(reply.room_id) };
  const callRoom =
    (id: string) =>
    (userId: number, path: string, params: object = {}) =>
      server.ask(userId, path.replace('#', ':id'), params, { id });
  return { ...server, callRoom, call: callRoom(pathParams.id) };
}

const texts = (reply: { messages?: unknown }) =>
  records(reply.messages).map(({ content }) => content);

it('shows messages only to members of the room', () => {
  const { call } = openRoom();
  expect(call(HOST, '/study-rooms/#/message', { content: 'Karibu' })).toMatchObject({
    message: { content: 'Karibu', is_me: true },
  });
  expect(call(FRIEND, '/api/study-rooms/#/detail')).toMatchObject({
    name: 'Chemistry',
    messages: [],
    is_member: false,
  });
  // Asking from id 0 would return the whole conversation to a member; somebody outside gets
  // nothing.
  expect(call(FRIEND, '/api/study-rooms/#/poll', { last_message_id: 0 }).messages).toEqual([]);
  expect(call(FRIEND, '/study-rooms/#/message', { content: 'Hi' }).error).toMatch(/^Join/);

  call(FRIEND, '/study-rooms/#/join');
  // Joining again must change nothing: the checks below expect one notice and two participants.
  call(FRIEND, '/study-rooms/#/join');
  const detail = call(FRIEND, '/api/study-rooms/#/detail');
  expect(texts(detail)).toEqual(['Karibu', 'Brian Otieno joined the room']);
  expect(detail.participants).toHaveLength(2);
  // The id of the last message seen. A poll with it returns only what came later, so neither
  // 'Karibu' nor the notice is repeated.
  const cursor = records(detail.messages).at(-1)?.id;
  call(HOST, '/study-rooms/#/message', { content: 'Page 12' });
  expect(texts(call(FRIEND, '/api/study-rooms/#/poll', { last_message_id: cursor }))).toEqual([
    'Page 12',
  ]);
});

it('does not let the host leave, or more members join than there are places', () => {
  const { call } = openRoom();
  expect(call(HOST, '/study-rooms/#/leave').error).toMatch(/host/);
  call(FRIEND, '/study-rooms/#/join');
  // Host and friend fill both places. Once the friend has left, the same request succeeds.
  expect(call(13, '/study-rooms/#/join').error).toBe('This study room is full.');
  expect(call(FRIEND, '/study-rooms/#/leave')).toEqual({ success: true });
  expect(call(13, '/study-rooms/#/join')).toEqual({ success: true });
});

it('lets bots answer in their rooms, and closes one of the rooms', () => {
  const { callRoom, pass, ask } = openRoom();
  // This room isn't created by the test, so the world must already contain it.
  const maths = callRoom('9901');
  maths(HOST, '/study-rooms/#/join');
  maths(HOST, '/study-rooms/#/message', { content: 'Where are we?' });
  // Counts everything in the room, notices included, so the test compares with an earlier count
  // and not with a fixed number.
  const count = () => texts(maths(HOST, '/api/study-rooms/#/detail')).length;
  const before = count();
  pass(MINUTE);
  expect(count()).toBe(before + 1);
  // The second minute adds nothing: one question gets one answer, not one every minute.
  pass(MINUTE);
  expect(count()).toBe(before + 1);

  const english = callRoom('9903');
  english(HOST, '/study-rooms/#/join');
  expect(english(HOST, '/api/study-rooms/#/poll')).toMatchObject({ state: 'active' });
  // After this time the room is closed even for a member: a poll returns nothing but the state,
  // and the details are refused.
  pass(31 * MINUTE);
  expect(english(HOST, '/api/study-rooms/#/poll')).toEqual({ state: 'closed' });
  expect(english(HOST, '/api/study-rooms/#/detail').error).toMatch(/closed/);
  // The closed room is gone from the list, which leaves the host's own room and the maths room.
  expect(records(ask(HOST, '/api/study-rooms/list').my_rooms)).toHaveLength(2);
});

it('hides members from each other if one has blocked the other', () => {
  const { call, world, ask } = openRoom();
  // Hosted by a third member, so that the two who will be separated by the block can meet in a
  // room that belongs to neither.
  const sharedRoom = { id: String(ask(13, '/study-rooms/create', { name: 'Physics' }).room_id) };
  for (const id of [HOST, FRIEND]) ask(id, '/study-rooms/:id/join', {}, sharedRoom);
  ask(HOST, '/study-rooms/:id/message', { content: 'Who is there?' }, sharedRoom);
  // Set after both have joined and written, so the test shows that messages are filtered when they
  // are read. The block goes one way, from host to friend, and it is the blocked side that is
  // checked.
  world.state.chat.blocks = [{ by: HOST, who: FRIEND }];
  // Only the friend's own notice is left; the host's message and notice are both hidden.
  expect(texts(ask(FRIEND, '/api/study-rooms/:id/detail', {}, sharedRoom))).toEqual([
    'Brian Otieno joined the room',
  ]);
  // The host's own room looks to the friend as if it didn't exist, so the answers don't mention a
  // block.
  expect(call(FRIEND, '/study-rooms/#/join').error).toMatch(/could not find/);
  expect(call(FRIEND, '/api/study-rooms/#/poll')).toEqual({ state: 'not_found' });
});
