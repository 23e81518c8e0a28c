/** @jest-environment node */
import { AppState } from 'react-native';
import { type LocalServer, startLocalServer } from '@/local-server/start';
import { addChat } from '@/local-server/testChat';
import { post } from '@/local-server/testClient';
import { type Phone, startPhone, until } from '@/services/testing/phone';
import { pause } from '@/utils/pause';

/**
 * A string, because `OpenConversation` compares it with the ids of events after turning those into
 * strings.
 */
const CHAT = '4001';
const HISTORY = '/api/v1/chat/conversations/4001/messages';
const WANJIKU = 11;

/**
 * Jest moves `jest.mock` to the top of the file and lets its factory use only outside variables
 * whose names start with “mock”. The map outlives a phone, so a second `startPhone` within a test
 * acts as the next run of the app.
 */
const mockStored = new Map<string, string>();
jest.mock('@/platform/storage', () => ({
  storage: {
    get: async (key: string) => mockStored.get(key) ?? null,
    set: async (key: string, value: string) => void mockStored.set(key, value),
  },
}));

let server: LocalServer;
/**
 * Some tests replace this phone to imitate a restart. They disconnect the old one first, as
 * `afterEach` only reaches the current one.
 */
let wanjiku: Phone;
let brian: Phone;

beforeEach(async () => {
  // Otherwise, texts that one test left unsent could turn up in the next.
  mockStored.clear();
  server = await startLocalServer({ port: 0, print() {} });
  await control({ plain: true });
  wanjiku = await startPhone(server.url, 'member');
  brian = await startPhone(server.url, 'friend');
});
afterEach(async () => {
  for (const { chatSocket } of [wanjiku, brian]) chatSocket.disconnect();
  await server.stop();
});

/**
 * Changes how the local server behaves during a test. The tests send an empty `chat` to let a
 * phone connect again, and an empty `faults` to end failing requests.
 */
const control = (orders: object) => post(server, '/_local', JSON.stringify(orders));

/**
 * `texts` and `last` read the state at each call, so they can be used inside `until`. `leave` is
 * what a screen calls when it closes.
 */
function open({ conversation: { OpenConversation, THREAD } }: Phone) {
  const talk = new OpenConversation(CHAT, THREAD);
  const leave = talk.open();
  const texts = () => talk.get().messages.map(({ text }) => text);
  return { talk, leave, texts, last: () => talk.get().messages.at(-1) };
}

/** Sends a message from Brian, who doesn't have the chat open. */
const sendFromBrian = (body: string) =>
  brian.chatSocket.send({ conversationId: CHAT, clientMessageId: body, type: 'text', body });

/**
 * Pending messages get the negated time as their id, until the server's positive id replaces it.
 */
const isUnsent = ({ id }: { id: number }) => id < 0;

const isConnected = ({ chatSocket }: Phone) => chatSocket.getState() === 'ready';

test('shows a text as pending, then as read, shows typing, and removes a deleted message', async () => {
  const [sender, reader] = [open(wanjiku), open(brian)];
  // While the history is loading, a text would wait instead of being sent at once.
  await until(() => !sender.talk.get().loading && !reader.talk.get().loading);
  await until(() => isConnected(wanjiku) && isConnected(brian));
  sender.talk.reportTyping();
  await until(() => reader.talk.get().isTyping);
  sender.talk.setReplyTo({ id: '6009', preview: 'Did you get the room?' });
  // The message is on the list before `send` first waits for anything, so the next lines see it
  // without any reply from the server.
  void sender.talk.send('Niko njiani');
  expect(sender.last()).toMatchObject({ mine: true, read: false, replyTo: { id: '6009' } });
  expect(sender.last()?.id).toBeLessThan(0);
  await until(() => reader.last()?.text === 'Niko njiani');
  expect(reader.last()).toMatchObject({ mine: false, replyTo: { body: 'Did you get the room?' } });
  expect(reader.talk.get().isTyping).toBe(false);
  // The reader has the chat open in front, so the arrival itself marks the message as read and the
  // tick comes back to the sender.
  await until(() => sender.last()?.read);
  // By now, the server's id has replaced the negative one, and both phones must agree on it before
  // it is used for the deletion.
  const id = sender.last()?.id ?? 0;
  expect(id).toBe(reader.last()?.id);
  await wanjiku.chat.deleteMessageForEveryone(id);
  await until(() => sender.last()?.id !== id && reader.last()?.id !== id);
});

test('removes the quote of a deleted message from all replies, even unsent ones', async () => {
  const [sender, reader] = [open(wanjiku), open(brian)];
  await until(() => !sender.talk.get().loading && isConnected(wanjiku) && isConnected(brian));
  // Leaves Wanjiku with Brian's message as the target of her next reply, but doesn't send that
  // reply yet.
  const sendSecret = async () => {
    const { messageId = 0 } = await sendFromBrian('My PIN is 1234');
    await until(() => sender.last()?.id === messageId);
    sender.talk.setReplyTo({ id: `${messageId}`, preview: 'My PIN is 1234' });
    return messageId;
  };
  // Searches the whole state, so it finds the words in a message, in the quote of a reply and in
  // the target of an unsent reply.
  const isQuoted = () =>
    [sender, reader].some(({ talk }) => JSON.stringify(talk.get()).includes('PIN'));

  const id = await sendSecret();
  await sender.talk.send('Never write that');
  await until(() => reader.last()?.replyTo?.body === 'My PIN is 1234');
  // Sending cleared the target. It is set again, so that the deletion has to clean up both a sent
  // reply and an unsent one.
  sender.talk.setReplyTo({ id: `${id}`, preview: 'My PIN is 1234' });
  await brian.chat.deleteMessageForEveryone(id);
  await until(() => !isQuoted());

  const missedId = await sendSecret();
  // This time, the phone misses the deletion event. It can only notice after reconnecting, when
  // the message is absent from the page that it loads.
  await control({ chat: { cut: [WANJIKU] } });
  await brian.chat.deleteMessageForEveryone(missedId);
  // Shows that the quote was still there during the cut, so the last wait really tests the reload.
  expect(isQuoted()).toBe(true);
  await control({ chat: {} });
  await until(() => !isQuoted());
});

test('keeps a text that was written while the history was loading, and shows it once', async () => {
  // Connected beforehand, so that live events arrive while the first page is held back.
  await Promise.all([wanjiku.connect(), brian.connect()]);
  const faults = [{ path: HISTORY, times: 1, delayMs: 400 }];
  await control({ faults });
  const { talk, texts } = open(wanjiku);
  // The list isn't complete yet, so this text only waits. Brian's message therefore reaches the
  // server first, although it was written later.
  void talk.send('Too fast for you');
  await sendFromBrian('Not for me');
  expect(talk.get().loading).toBe(true);
  await until(() => !talk.get().messages.some(isUnsent));
  // Ten earlier messages and the two new ones. A text shown twice would make 13.
  expect(texts()).toHaveLength(12);
  expect(texts().slice(-2)).toEqual(['Not for me', 'Too fast for you']);
});

test('accepts the copy and the ticks of a message before the reply to its sender', async () => {
  const [sender, reader] = [open(wanjiku), open(brian)];
  await until(() => isConnected(wanjiku) && isConnected(brian) && !reader.talk.get().loading);
  // Delays the reply to the sender, while the copy and the ticks still arrive at once.
  await control({ chat: { answersAfterMs: 500 } });
  const sending = sender.talk.send('Once only');
  await until(() => sender.last()?.read);
  // The id came with the copy, which was matched to the pending text by its `clientMessageId`.
  expect(sender.last()?.id).toBeGreaterThan(0);
  await sending;
  expect(sender.texts().filter((text) => text === 'Once only')).toHaveLength(1);
  // The late reply must not add a second message or take the tick back.
  expect(sender.last()).toMatchObject({ read: true });
});

test('after a lost connection, shows missed messages as read and sends the unsent one', async () => {
  const { talk, texts, last } = open(wanjiku);
  await Promise.all([until(() => !talk.get().loading), brian.connect()]);
  await until(() => isConnected(wanjiku));
  const { messageId: goneId = 0 } = await sendFromBrian('Oops');
  await until(() => last()?.id === goneId);

  // The server has this message, but its reply never arrives.
  await control({ chat: { answersAfterMs: 60_000 } });
  // Not awaited here, as the reply would take a minute. The cut below ends the wait.
  const sending = talk.send('Did it arrive?');
  await until(() => (last()?.id ?? 0) > goneId);
  await control({ chat: { cut: [WANJIKU] } });
  await sending;
  await until(() => !isConnected(wanjiku));
  // Without a connection, `send` doesn't wait for the network: it marks the text as failed and
  // returns.
  await talk.send('Into the void');
  expect(last()).toMatchObject({ text: 'Into the void', failed: true });
  expect(talk.get().banner).toBe('Not connected — message not sent.');
  await brian.chat.deleteMessageForEveryone(goneId);
  // 40 messages are more than the 30 that a page of a thread holds, so one page can't fill the
  // gap.
  const missed = Array.from({ length: 40 }, (_, nth) => `Missed ${nth}`);
  for (const body of missed) await sendFromBrian(body);

  await control({ chat: {} });
  await until(() => texts().includes('Missed 39'));
  await until(() => !talk.get().messages.some(isUnsent));
  // 1 + 40 + 1 = 42 texts. “Into the void” comes last although it was written before the missed
  // ones, because the server got it only after the reconnection.
  expect(texts().slice(-42)).toEqual(['Did it arrive?', ...missed, 'Into the void']);
  expect(talk.get().banner).toBeUndefined();
  expect(texts()).not.toContain('Oops');
  // Asks the server and not the phone, so it shows that the read mark got there as well.
  const unread = async () =>
    (await wanjiku.chat.listConversations()).find(({ id }) => String(id) === CHAT)?.unread;
  while (await unread()) await pause(20);
});

test('delivers texts automatically, once and in order, if the connection keeps dropping', async () => {
  const { talk, texts } = open(wanjiku);
  await until(() => !talk.get().loading && isConnected(wanjiku));
  // Numbers 3, 7, 11, 15 and 19 are all “Ok”. Copies that were matched by their words alone would
  // be mixed up.
  const written = Array.from({ length: 20 }, (_, nth) => (nth % 4 === 3 ? 'Ok' : `Text ${nth}`));
  // The orders repeat every five texts: number 1 holds back the replies, number 2 cuts the
  // connection and number 4 restores it. Texts 2 and 3 are thus written while the phone is cut
  // off.
  for (const [nth, text] of written.entries()) {
    // Some messages are stored without a reply, and some never leave the phone.
    if (nth % 5 === 1) await control({ chat: { answersAfterMs: 60_000 } });
    if (nth % 5 === 2) await control({ chat: { cut: [WANJIKU] } });
    if (nth % 5 === 4) await control({ chat: {} });
    // Not awaited, so that the next texts are written while earlier ones are still open.
    void talk.send(text);
    await pause(100);
  }
  await control({ chat: {} });
  await until(() => !talk.get().messages.some(isUnsent));
  // Compares with the server's own list: the screen could look right while the server has a text
  // twice.
  const stored = server.world.state.chat.messages.filter((one) => `${one.conversationId}` === CHAT);
  expect(stored.slice(-20).map(({ body }) => body)).toEqual(written);
  expect(texts()).toEqual(stored.map(({ body }) => body));
});

test.each([
  ['before the connection is ready', 'connect'],
  ['while the history is loading', 'connection:ready'],
] as const)(
  'does not send a new text before older ones when the connection comes back, %s',
  async (_, event) => {
    const { talk, texts } = open(wanjiku);
    await until(() => !talk.get().loading && isConnected(wanjiku));
    await control({ chat: { cut: [WANJIKU] } });
    await until(() => !isConnected(wanjiku));
    await talk.send('First');
    // Runs once, as it removes itself. If the phone isn't ready yet, “Second” is marked as failed
    // and is retried together with “First” after the load. If the history is loading, it waits for
    // that. Either way, the texts go out in the order of the list.
    const stop = wanjiku.chatSocket.on(event as 'connection:ready', () => {
      stop();
      void talk.send('Second');
    });
    await control({ chat: {} });
    await until(() => texts().includes('Second') && !talk.get().messages.some(isUnsent));
    expect(server.world.state.chat.messages.slice(-2)).toMatchObject([
      { body: 'First' },
      { body: 'Second' },
    ]);
  },
);

test('does not treat another “Ok” as the copy of one that was never sent', async () => {
  const { talk, texts, last } = open(wanjiku);
  await until(() => !talk.get().loading && isConnected(wanjiku));
  // This one arrives, so the history will hold an “Ok” by the same member when the lost one is
  // checked.
  await talk.send('Ok');
  await until(() => (last()?.id ?? 0) > 0);
  await control({ chat: { cut: [WANJIKU] } });
  await until(() => !isConnected(wanjiku));
  await talk.send('Ok');
  await control({ chat: {} });
  await until(() => isConnected(wanjiku) && !talk.get().messages.some(isUnsent));
  // Two at the end show that the second was sent and not taken for the first. The different text
  // before them shows that it wasn't sent twice.
  expect(texts().slice(-3)).toEqual([expect.not.stringMatching('Ok'), 'Ok', 'Ok']);
});

test('sends a text once if the member leaves and opens the chat while it is on its way', async () => {
  const first = open(wanjiku);
  await until(() => !first.talk.get().loading && isConnected(wanjiku));
  await first.talk.send('Habari');
  await until(() => (first.last()?.id ?? 0) > 0);
  // Long enough for the second visit to load the history before the first visit gets its reply.
  await control({ chat: { answersAfterMs: 1_500 } });
  const sending = first.talk.send('Niko njiani');
  first.leave();
  // A new object that shares nothing with the first but the stored unsent messages and the record
  // of what is being sent. It must show the text without sending it again.
  const second = open(wanjiku);
  await until(() => !second.talk.get().loading);
  await sending;
  await until(() => !second.talk.get().messages.some(isUnsent));
  expect(second.texts().slice(-2)).toEqual(['Habari', 'Niko njiani']);
  // Counts on the server, as a second copy there might not show on this screen.
  const bodies = server.world.state.chat.messages.map(({ body }) => body);
  expect(bodies.filter((body) => body === 'Niko njiani')).toHaveLength(1);
});

// The number is an index into the member's own messages: 0 is the oldest one, and -1 is the “Sawa”
// that the test has just sent.
test.each([
  ['long ago', 0],
  ['a moment ago', -1],
])(
  'does not treat a text from %s as the copy of a lost one with the same words',
  async (_, index) => {
    const ownMessages = () =>
      server.world.state.chat.messages.filter(
        (one) => `${one.conversationId}` === CHAT && one.senderId === WANJIKU,
      );
    const earlier = open(wanjiku);
    await until(() => !earlier.talk.get().loading && isConnected(wanjiku));
    await earlier.talk.send('Sawa');
    await until(() => !earlier.talk.get().messages.some(isUnsent));
    earlier.leave();
    const earlierCount = ownMessages().length;
    const body = ownMessages().at(index)?.body ?? '';

    // The member leaves the chat before the history has loaded.
    await control({ faults: [{ path: HISTORY, delayMs: 500 }] });
    const first = open(wanjiku);
    // A timeout leaves open whether the text has arrived. Here, it never reached the server, so it
    // has to be sent again.
    jest.spyOn(wanjiku.chatSocket, 'send').mockResolvedValueOnce({ error: { code: 'TIMEOUT' } });
    void first.talk.send(body);
    // The text was waiting for the history. Leaving sends it at once, which uses up the simulated
    // timeout.
    first.leave();
    const second = open(wanjiku);
    await until(() => !second.talk.get().loading && !second.talk.get().messages.some(isUnsent));
    // Exactly one new message. If the earlier one with the same words had counted as its copy,
    // there would be none.
    expect(ownMessages().slice(earlierCount)).toMatchObject([{ body }]);
  },
);

test('keeps unsent messages in their chat, even if the next run opens that chat first', async () => {
  const visit = async () => {
    const { talk, leave } = open(wanjiku);
    await until(() => !talk.get().loading);
    // Only failed texts, so the messages from the history don't matter here.
    const failedTexts = () => talk.get().messages.flatMap((one) => (one.failed ? one.text : []));
    return { talk, leave, failed: failedTexts };
  };
  // Stays in force for the phones that are started below, so none of the texts can leave. The
  // history still loads, as it doesn't need this connection.
  await control({ chat: { cut: [WANJIKU] } });
  // Each row has the text to write and the texts that must still be there from earlier runs.
  for (const [text, earlier] of [
    ['In the tunnel', []],
    ['Still in it', ['In the tunnel']],
  ] as const) {
    const { talk, leave, failed } = await visit();
    expect(failed()).toEqual(earlier);
    await talk.send(text);
    expect(failed()).toEqual([...earlier, text]);
    leave();
    // Ends one run and starts the next. Only the stored data carries over.
    wanjiku.chatSocket.disconnect();
    wanjiku = await startPhone(server.url, 'member');
  }
  expect((await visit()).failed()).toEqual(['In the tunnel', 'Still in it']);
});

test('shows a text as unsent if the member leaves and opens the chat without a connection', async () => {
  const first = open(wanjiku);
  await until(() => !first.talk.get().loading && isConnected(wanjiku));
  await control({ chat: { cut: [WANJIKU] } });
  await until(() => !isConnected(wanjiku));
  // Leaves before `send` has finished, so the second visit depends on what was stored by then.
  void first.talk.send('In the tunnel');
  first.leave();
  const second = open(wanjiku);
  await until(() => !second.talk.get().loading);
  // Without the failed mark, the text would look as if it were being sent.
  expect(second.last()).toMatchObject({ text: 'In the tunnel', failed: true });
});

test('sends a text once if the phone ends the app while it is being sent', async () => {
  const { talk } = open(wanjiku);
  await until(() => !talk.get().loading && isConnected(wanjiku));
  let stored = new Map<string, string>();
  // Taken before the spy replaces it, and bound so that it keeps its own object.
  const send = wanjiku.chatSocket.send.bind(wanjiku.chatSocket);
  jest.spyOn(wanjiku.chatSocket, 'send').mockImplementationOnce((message) => {
    // Copies the storage at the moment of sending, when the text is already marked as one that may
    // have arrived.
    stored = new Map(mockStored);
    return send(message);
  });
  await talk.send('Am I late?');
  await until(() => !talk.get().messages.some(isUnsent));
  wanjiku.chatSocket.disconnect();
  // The next run only finds what was stored when the text was sent.
  for (const [key, record] of stored) mockStored.set(key, record);
  wanjiku = await startPhone(server.url, 'member');
  const next = open(wanjiku);
  await until(() => !next.talk.get().loading && isConnected(wanjiku));
  await until(() => !next.talk.get().messages.some(isUnsent));
  // The text before it must be another one. Two equal ones would mean that the next run sent it
  // again.
  expect(next.texts().slice(-2)).toEqual([expect.not.stringMatching('late'), 'Am I late?']);
});

test('loads all missed messages, not only the newest page', async () => {
  const allMessages = () =>
    server.world.state.chat.messages.filter((one) => `${one.conversationId}` === CHAT);
  addChat(server.world, WANJIKU, 12, 30);
  const { talk } = open(wanjiku);
  const ids = () => talk.get().messages.map(({ id }) => id);
  await until(() => !talk.get().loading);
  // One page of a thread, which is `THREAD.limit`.
  expect(ids()).toHaveLength(30);
  await control({ faults: [{ path: HISTORY, status: 500 }] });
  await talk.loadEarlier();
  // A failed load puts its cursor back, so the same page can be asked for again.
  expect(talk.get()).toMatchObject({ lacksEarlier: true });
  await control({ faults: [] });
  // Fast scrolling loads each page only once.
  await Promise.all([talk.loadEarlier(), talk.loadEarlier()]);
  // 30 + 30 = 60. The first call takes the cursor away while it loads, so the second one finds
  // none and returns.
  expect(ids()).toHaveLength(60);
  expect(talk.get()).toMatchObject({ lacksEarlier: false });
  await talk.loadEarlier();
  await talk.loadEarlier();
  // Repeated calls must neither skip a page nor add one twice, even once the start of the chat is
  // reached.
  expect(ids()).toEqual(allMessages().map(({ id }) => id));
});

test('leaves out no messages if the connection drops before the history has loaded', async () => {
  await Promise.all([wanjiku.connect(), brian.connect()]);
  // Fails every history request until the faults are cleared, so at first the list has only what
  // arrives live.
  await control({ faults: [{ path: HISTORY, status: 500 }] });
  const { talk, texts } = open(wanjiku);
  await sendFromBrian('Heard');
  await until(() => texts().includes('Heard'));
  await control({ chat: { cut: [WANJIKU] } });
  // 35 messages are more than a page of 30, so a gap could open between “Heard” and the page that
  // loads later.
  for (let nth = 1; nth <= 35; nth += 1) await sendFromBrian(`Missed ${nth}`);
  await control({ chat: {}, faults: [] });
  await until(() => texts().includes('Missed 35'));
  const stored = server.world.state.chat.messages.filter((one) => `${one.conversationId}` === CHAT);
  const last = (count: number) => stored.slice(-count).map(({ body }) => body);
  // The list may start late but must have no hole: “Heard” directly before “Missed 6” would fail
  // here.
  expect(texts()).toEqual(last(texts().length));
  await talk.loadEarlier();
  expect(texts()).toEqual(last(stored.length));
});

test('no longer shows a text as failed when it turns out to have arrived', async () => {
  const { talk, last } = open(wanjiku);
  await until(() => !talk.get().loading && isConnected(wanjiku));
  await control({ chat: { cut: [WANJIKU] } });
  await until(() => !isConnected(wanjiku));
  await talk.send('Am I there?');
  expect(last()).toMatchObject({ failed: true });
  const clientMessageId = last()?.clientMessageId;
  // The id is far above the real ones, so the copy is sorted to the end.
  const copy = { id: 9_999_999, clientMessageId, body: 'Am I there?' };
  // Another member's message doesn't count as the copy.
  talk.addServerCopy({ ...copy, senderId: 12 });
  expect(talk.get().messages.filter(({ failed }) => failed)).toHaveLength(1);
  // The id is used again below. A listed message with the same id would be kept in place of the
  // new copy.
  talk.remove(copy.id);
  talk.addServerCopy({ ...copy, senderId: WANJIKU });
  expect(talk.get().banner).toBeUndefined();
  // The text has arrived meanwhile, so sending it again from its menu must do nothing.
  await talk.send('Am I there?', clientMessageId);
  // 6010 is the message before the copy. A text that was sent again would stand after them.
  expect(talk.get().messages.slice(-2)).toMatchObject([{ id: 6010 }, { id: copy.id }]);
});

test('closes a chat to which the member doesn’t belong, but not one that can’t be reached', async () => {
  // The app recognises this by the refusal's code.
  await control({ plain: false });
  const { OpenConversation, THREAD } = wanjiku.conversation;
  const othersChat = new OpenConversation('4004', THREAD);
  const leaveOthers = othersChat.open();
  await until(() => othersChat.get().isClosed);
  expect(othersChat.get().failure).toBe('This conversation is not available.');
  await control({ faults: [{ path: '/api/v1/chat/*', status: 500 }] });
  const { talk, leave } = open(wanjiku);
  // The failed load gives a reason to show, but only a refusal with a matching code closes the
  // chat.
  await until(() => talk.get().failure && isConnected(wanjiku));
  expect(talk.get().isClosed).toBeFalsy();
  leaveOthers();
  leave();
});

test('closes the open chat of a group when the member is removed from it', async () => {
  const { OpenConversation, THREAD } = wanjiku.conversation;
  const talk = new OpenConversation('4002', THREAD);
  const leave = talk.open();
  await until(() => !talk.get().loading && isConnected(wanjiku));
  const group = server.world.state.chat.conversations.find(({ id }) => id === 4002);
  // Edits the server's data directly, so no event tells the phone. It learns of the removal from
  // the refusal of its next text.
  if (group) group.seats = group.seats.filter(({ userId }) => userId !== WANJIKU);
  await talk.send('Am I still here?');
  await until(() => talk.get().messages.at(-1)?.failed);
  expect(talk.get()).toMatchObject({ isClosed: true });
  leave();
});

test('no longer counts posts as unread once they were read in a discussion', async () => {
  const { OpenConversation, DISCUSSION } = wanjiku.conversation;
  await wanjiku.unread.refresh();
  const unreadBefore = wanjiku.unread.get();
  expect(unreadBefore).toBeGreaterThan(0);
  const leave = new OpenConversation(CHAT, DISCUSSION).open();
  // Opening the discussion is enough: the count drops once its history has loaded.
  await until(() => wanjiku.unread.get() < unreadBefore);
  await until(() => isConnected(wanjiku));
  const left = wanjiku.unread.get();
  await sendFromBrian('Who brings the ball?');
  // Nothing is expected to happen, so there is no change to wait for. The pause gives a wrong
  // count or notification time to appear.
  await pause(100);
  expect(wanjiku.unread.get()).toBe(left);
  expect(wanjiku.notifications).toEqual([]);
  leave();
});

test('marks nothing as read while the app is in the background', async () => {
  // Set before the chat opens, or the first load would already mark its messages as read.
  AppState.currentState = 'background';
  const { talk } = open(wanjiku);
  const other = open(brian);
  await until(() => !talk.get().loading && isConnected(wanjiku) && isConnected(brian));
  await other.talk.send('Are you there?');
  await until(() => talk.get().messages.at(-1)?.text === 'Are you there?');
  // Accepts either tick, so a message that was wrongly marked as read fails at the next line
  // instead of waiting here.
  await until(() => other.last()?.read || other.last()?.status === 'delivered');
  expect(other.last()?.read).toBe(false);
  AppState.currentState = 'active';
});
