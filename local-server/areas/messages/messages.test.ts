/** @jest-environment node */

import { accountById } from '@/local-server/areas/accounts';
import { quietWorld } from '@/local-server/testWorld';
import { records } from '@/utils/json';
import { conversationsOf } from './channels';

/**
 * Wanjiku, Brian and Mercy write through the paths themselves. Kevin is the seeded member without
 * a login, whose answers come from the catch-up step.
 */
const [WANJIKU, BRIAN, MERCY, KEVIN] = [11, 12, 17, 103];
/**
 * Wanjiku has a seat in the first two conversations but not in 4504, which makes it the foreign
 * one in the refusal tests.
 */
const [BRIANS_WITH_WANJIKU, GROUP, BRIANS_WITH_ABDI] = [4501, 4502, 4504];

const texts = (reply: { messages?: unknown }) => records(reply.messages).map(({ body }) => body);

test('two members write to each other, each gets what is new, and a block ends it', () => {
  const { ask, world } = quietWorld();
  // Finds the row about Wanjiku in another member's list. It is undefined once the list no longer
  // shows her, which the check after the block relies on.
  const rowOf = (userId: number) =>
    conversationsOf(world, userId).find((row) => row.partner_id === WANJIKU);
  // Nothing has been written yet, and the thread still answers with an empty list instead of a
  // refusal.
  expect(ask(WANJIKU, '/api/dm/thread/:id', {}, { id: `${MERCY}` })).toMatchObject({
    messages: [],
  });

  const { channel_id } = ask(WANJIKU, '/api/dm/send', { partner_id: MERCY, message: 'Habari' });
  expect(rowOf(MERCY)).toMatchObject({ channel_id, unread_count: 1, last_message: 'Habari' });
  // Opening the thread is what marks the message as read, so Mercy's unread count drops from 1 to
  // 0 below.
  const thread = ask(MERCY, '/api/dm/thread/:id', {}, { id: `${WANJIKU}` });
  expect(thread.messages).toMatchObject([{ body: 'Habari', is_mine: false }]);
  expect(rowOf(MERCY)).toMatchObject({ unread_count: 0 });
  // Mercy already has everything up to this id, so her next poll must return no messages and only
  // show who is typing.
  const last_message_id = records(thread.messages).at(-1)?.id;

  const chat = { conversation_id: channel_id };
  ask(WANJIKU, '/chat/typing', chat);
  expect(ask(MERCY, '/chat/poll', { ...chat, last_message_id })).toMatchObject({
    messages: [],
    typing_users: ['Wanjiku Kamau'],
  });
  ask(MERCY, '/chat/send', { ...chat, message: 'Nzuri' });
  // This is the conversation as Wanjiku sees it. Her own message counts as read because Mercy
  // opened the thread before.
  const bothMessages = [
    { body: 'Habari', is_mine: true, is_read: true },
    { body: 'Nzuri', is_mine: false },
  ];
  expect(ask(WANJIKU, '/chat/poll', chat).messages).toMatchObject(bothMessages);

  expect(ask(MERCY, '/user/block', { user_id: WANJIKU })).toEqual({ success: true });
  const refused = { error: expect.any(String) };
  expect(ask(WANJIKU, '/chat/send', { ...chat, message: 'Hello?' })).toEqual(refused);
  expect(ask(WANJIKU, '/api/dm/send', { partner_id: MERCY, message: 'Hello?' })).toEqual(refused);
  expect(ask(WANJIKU, '/chat/start', { partner_id: MERCY })).toEqual(refused);
  expect(rowOf(MERCY)).toBeUndefined();
  // The block stops new messages in both ways of sending, but the old ones stay readable, and the
  // refused “Hello?” was not stored.
  expect(texts(ask(WANJIKU, '/chat/poll', chat))).toEqual(['Habari', 'Nzuri']);
});

test.each([
  ['/chat/poll', 'conversation_id'],
  ['/chat/send', 'conversation_id'],
  ['/chat/typing', 'conversation_id'],
  ['/chat/group/leave', 'channel_id'],
])("%s is refused in somebody else's conversation", (path, name) => {
  const { ask, world } = quietWorld();
  // Comparing the whole state as text shows that a refused call changed nothing, not even a
  // reading position or a typing time.
  const before = JSON.stringify(world.state.directMessages);
  // Leaving names its parameter differently from the other paths, so the key is computed. The
  // message is only needed by /chat/send, which reads the text before it checks the seat.
  const theirs = { [name]: BRIANS_WITH_ABDI, message: 'Hi' };
  expect(ask(WANJIKU, path, theirs)).toEqual({ error: 'not_found' });
  expect(JSON.stringify(world.state.directMessages)).toBe(before);
});

test('messages show the time in Kenya, and the date once the day is over', () => {
  // 20:05 UTC is 23:05 in Kenya, 55 minutes before midnight. One hour later it is 00:05 on 6
  // January there, so the message belongs to a past day and its date appears.
  const { ask, pass } = quietWorld(Date.UTC(2026, 0, 5, 20, 5));
  ask(BRIAN, '/api/dm/send', { partner_id: MERCY, message: 'Habari' });
  const time = () =>
    records(ask(MERCY, '/api/dm/thread/:id', {}, { id: `${BRIAN}` }).messages).at(-1)?.time;
  expect(time()).toBe('23:05');
  pass(3600_000);
  expect(time()).toBe('5 Jan, 23:05');
});

test.each([
  ['Brian Otieno', BRIANS_WITH_WANJIKU],
  ['Friday pool squad', GROUP],
])(
  'a member is told about new messages from %s once, until they have read them',
  (name, conversation_id) => {
    const { ask } = quietWorld();
    const write = () => ask(BRIAN, '/chat/send', { conversation_id, message: 'Habari' });
    const notices = () =>
      records(ask(WANJIKU, '/api/v1/community/notifications').notifications).filter(
        ({ url }) => url === '/messages',
      );
    write();
    // The second message adds no second notice, because the first one is still unread.
    write();
    expect(notices()).toMatchObject([{ title: `New messages from ${name}`, read: false }]);
    ask(WANJIKU, '/chat/poll', { conversation_id });
    expect(notices()).toMatchObject([{ read: true }]);
    write();
    // Once the old notice is read, the next message creates a new one, listed before it.
    expect(notices()).toMatchObject([{ read: false }, { read: true }]);
  },
);

test('a member who does not accept new messages still gets them from people they know', () => {
  const { ask } = quietWorld();
  // Both members turn new messages off. The difference is that Brian already has a seeded direct
  // conversation with Wanjiku, and Mercy has none.
  for (const id of [BRIAN, MERCY]) {
    ask(id, '/api/v1/community/settings/update', { whoCanMessage: 'nobody' });
  }
  const write = (partner_id: number) =>
    ask(WANJIKU, '/api/dm/send', { partner_id, message: 'Habari' });
  expect(write(MERCY)).toEqual({ error: 'forbidden' });
  expect(write(BRIAN)).toMatchObject({ success: true });
});

test('a member who has deleted the account gets no messages and sends no answers', () => {
  const { ask, world, pass } = quietWorld();
  const { channel_id } = ask(WANJIKU, '/api/dm/send', { partner_id: MERCY, message: 'Habari' });
  // Marks the account as deleted directly in the state, after the channel was opened, so the
  // refusal below concerns an existing conversation.
  Object.assign(accountById(world, MERCY) ?? {}, { password: '', deletedAt: world.now() });
  const chat = { conversation_id: channel_id };
  expect(ask(WANJIKU, '/chat/send', { ...chat, message: 'Uko?' })).toEqual({ error: 'blocked' });
  // In the next test Kevin answers within six seconds, so after a minute an answer from Mercy
  // would have shown up.
  pass(60_000);
  expect(texts(ask(WANJIKU, '/chat/poll', chat))).toEqual(['Habari']);
});

test('a seeded member without a login answers after a few seconds', () => {
  const { ask, pass } = quietWorld();
  const { channel_id } = ask(WANJIKU, '/api/dm/send', { partner_id: KEVIN, message: 'Habari' });
  const poll = () => ask(WANJIKU, '/chat/poll', { conversation_id: channel_id });
  expect(poll()).toMatchObject({ messages: [{ is_read: false }], typing_users: [] });
  // The answer comes in two steps: after three seconds Kevin is typing and hasn't read the message
  // yet, and after six he has read it and answered.
  pass(3_000);
  expect(poll()).toMatchObject({ messages: [{}], typing_users: ['Kevin Mutua'] });
  pass(3_000);
  expect(poll()).toMatchObject({
    messages: [{ is_read: true }, { is_mine: false }],
    typing_users: [],
  });
  // One message gets one answer: a minute later there are still two texts.
  pass(60_000);
  expect(texts(poll())).toHaveLength(2);
});
