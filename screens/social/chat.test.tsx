/*
 * Runs the chat screen against a small imitation of the server: `thread` holds what the server
 * has, sending adds to it, and polling returns what is newer than the given id. A lost reply is
 * imitated by rejecting one send, and a later `add` decides that the message had arrived after
 * all. Timers are fake, so nothing is polled until a test lets time pass. Most checks compare the
 * field with the number of bubbles, because a text should be in one place and not in both.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { AccountChanged, account } from '@/api/account';
import { api } from '@/api/backend';
import { answerAlert, collectAlerts } from '@/services/testing/alerts';
import { unfinishedWork } from '@/services/unfinishedWork';
import { ReadFailed, Unconfirmed } from '@/utils/failure';
import ChatScreen from './Chat';

const BRIAN = 12;
const CHANNEL = 4501;

const load = jest.spyOn(api, 'getDMThread');
const poll = jest.spyOn(api, 'pollChat');
const send = jest.spyOn(api, 'sendChatMessage');
const sendFirst = jest.spyOn(api, 'sendDM');
const sendTyping = jest.spyOn(api, 'sendTyping');

/** The messages on the server. */
let thread: { id: number; body: string; is_mine: boolean }[];
/**
 * Ids count up from 1 in the order of adding. Polling relies on this, so messages may only be
 * appended.
 */
const add = (body: string, is_mine = true) => thread.push({ id: thread.length + 1, body, is_mine });
const reply = (fields: object) => ({ success: true, ...fields });

const alerts = collectAlerts();
/**
 * In the order in which the alerts were shown. The options menu is an alert too, with the name of
 * the chat as its title.
 */
const titles = () => alerts.map(({ title }) => title);
/** Each test uses another member, so that no unsent text is left from the previous test. */
let uid = 100;

// The fake timers have to be in place before a test renders the screen, or its polling would run
// on real time.
beforeEach(() => {
  jest.useFakeTimers();
  uid += 1;
  account.setMember(uid);
  thread = [];
  // Gives a channel id, so the chat goes on with `pollChat` and `sendChatMessage`. Tests for a
  // chat without a channel replace this reply.
  load.mockReset().mockImplementation(async () => reply({ messages: thread, channel_id: CHANNEL }));
  poll
    .mockReset()
    .mockImplementation(async (_, last) =>
      reply({ messages: thread.filter(({ id }) => id > last) }),
    );
  // The reply doesn't contain the message. Its bubble first comes from the outbox, and from the
  // thread once a poll has returned it.
  send.mockReset().mockImplementation(async (_, body) => {
    add(body);
    return reply({});
  });
  sendFirst.mockReset();
  sendTyping.mockReset().mockResolvedValue({});
});
afterEach(() => jest.useRealTimers());

/**
 * Moves the fake clock and lets promises settle and renders finish. Tests count on a poll within
 * the default time.
 */
const pass = (ms = 3_100) => act(() => jest.advanceTimersByTimeAsync(ms));
const field = () => screen.getByLabelText('Message');
/**
 * Counts exact matches and gives 0 if there are none, where a `getBy` query would throw.
 */
const bubbles = (text: string) => screen.queryAllByText(text).length;

/**
 * Gives the first load time to finish, but stops well before the time that `pass` allows for a
 * poll.
 */
async function open(ids: { partnerId?: number; conversationId?: number; isGroup?: true }) {
  const go = jest.fn();
  const onBack = jest.fn();
  const props = { partnerId: undefined, conversationId: undefined, isGroup: undefined, ...ids };
  render(<ChatScreen {...props} name="Brian" onNavigate={go} onBack={onBack} />);
  await pass(100);
  return { go, onBack };
}

async function write(text: string) {
  fireEvent.changeText(field(), text);
  fireEvent.press(screen.getByRole('button', { name: 'Send' }));
  await pass(500);
}

/** Opens the options of the chat and presses these buttons, one after another. */
async function choose(...choices: string[]) {
  fireEvent.press(screen.getByRole('button', { name: 'Options' }));
  for (const choice of choices) await answerAlert(alerts, choice);
}

// The old "Sawa" has id 1, which the first load has already covered, so it can't be taken for the
// copy of the new one. The new one gets id 2 and replaces its bubble from the outbox, which keeps
// the count at 2.
test('shows each message once, even if its text was sent before', async () => {
  add('Sawa');
  await open({ partnerId: BRIAN });
  await write('Sawa');
  expect(bubbles('Sawa')).toBe(2);
  await write('Sawa');
  add('Poa', false);
  await pass();
  await pass();
  expect([bubbles('Sawa'), bubbles('Poa')]).toEqual([3, 1]);
});

test('marks a message as read when the other member reads it later', async () => {
  add('Habari');
  await open({ partnerId: BRIAN });
  screen.getByText(/✓$/);
  expect(screen.queryByText(/✓✓/)).toBeNull();
  // No new message comes with this reply. The mark alone has to change message 1 from one tick to
  // two.
  poll.mockResolvedValue(reply({ messages: [], read_up_to: 1 }));
  await pass();
  screen.getByText(/✓✓/);
});

test('puts a text back in the field if the reply was lost, until the text arrives', async () => {
  await open({ partnerId: BRIAN });
  // Replaces the mock that would have added the message, so the server really doesn't have it
  // until `add` is called below.
  send.mockRejectedValueOnce(new Unconfirmed());
  await write('Habari');
  // Typed while the first text is still being looked for. The returned text must go in front of
  // it, and later be removed without it.
  fireEvent.changeText(field(), 'Uko?');
  await pass();
  await pass();
  expect(titles()).toEqual(['Not confirmed yet']);
  expect([field().props.value, bubbles('Habari')]).toEqual(['Habari\nUko?', 0]);
  add('Habari');
  await pass();
  expect([field().props.value, bubbles('Habari')]).toEqual(['Uko?', 1]);
});

// Both errors leave the result open. The message therefore has to stay in the outbox as lost,
// where the next attempt finds its name by its text.
test.each([
  ['was lost', new Unconfirmed()],
  ['came after the session had ended', new AccountChanged()],
])('doesn’t send a text twice that arrived although its reply %s', async (_, error) => {
  await open({ partnerId: BRIAN });
  send.mockRejectedValueOnce(error);
  await write('Niko hapa');
  await pass();
  expect(field().props.value).toBe('Niko hapa');
  // No time passes between this and the press, so the new attempt itself has to discover that the
  // message arrived.
  add('Niko hapa');
  fireEvent.press(screen.getByRole('button', { name: 'Send' }));
  await pass();
  expect([field().props.value, bubbles('Niko hapa')]).toEqual(['', 1]);
  expect(send).toHaveBeenCalledTimes(1);
});

test('keeps a text on the phone until there is a reply, also if the app is closed before', async () => {
  await open({ partnerId: BRIAN });
  let answer = () => {};
  // Holds the reply back until `answer` is called, so that the stored copy can be seen during
  // sending.
  send.mockImplementationOnce(() => new Promise((done) => (answer = () => done(reply({})))));
  await write('Habari');
  const [lent] = unfinishedWork.listOwn<object>('lent ');
  expect([field().props.value, lent]).toEqual(['', expect.objectContaining({ text: 'Habari' })]);
  await act(async () => answer());
  expect(unfinishedWork.listOwn('lent ')).toEqual([]);

  // Imitates a restart by storing the text under names that the outbox doesn't know. The text is
  // then compared with the member's last message: the first round finds none and restores it, the
  // second finds "Habari" and leaves the field empty.
  const lentKey = unfinishedWork.nameOf(`lent member ${BRIAN}`);
  for (const [name, text] of [
    ['dm of before', 'Habari'],
    ['dm that arrived', ''],
  ]) {
    screen.unmount();
    await unfinishedWork.keep(lentKey, { ...lent, name });
    await open({ partnerId: BRIAN });
    expect(field().props.value).toBe(text);
    expect(unfinishedWork.listOwn('lent ')).toEqual([]);
    // Empties the field so that no draft reaches the next round, for which the message is then
    // added.
    fireEvent.changeText(field(), '');
    add('Habari');
  }
});

test('removes a text from the field if it arrived after all, and can send the same text again', async () => {
  await open({ partnerId: BRIAN });
  send.mockRejectedValueOnce(new Unconfirmed());
  await write('Haya');
  await pass();
  expect(field().props.value).toBe('Haya');
  add('Haya');
  await pass();
  expect([field().props.value, bubbles('Haya')]).toEqual(['', 1]);
  // The first "Haya" has left the outbox, so this one gets a new name and is really sent.
  await write('Haya');
  await pass();
  expect([send.mock.calls.length, bubbles('Haya')]).toEqual([2, 2]);
});

test('clears the field if the text arrived while the chat was closed', async () => {
  add('Haya');
  await open({ partnerId: BRIAN });
  send.mockRejectedValueOnce(new Unconfirmed());
  // Polling stays broken for the rest of the test, so only opening the chat again can show what
  // has arrived.
  poll.mockRejectedValue(new ReadFailed());
  await write('Haya');
  await pass();
  expect(titles()).toEqual(['Not confirmed yet']);
  expect(field().props.value).toBe('Haya');
  screen.unmount();
  await open({ partnerId: BRIAN });
  // The thread does contain a "Haya", but with id 1, from before the sending. Only the one with id
  // 2, added below, may clear the field.
  expect(field().props.value).toBe('Haya');
  screen.unmount();
  add('Haya');
  await open({ partnerId: BRIAN });
  expect([field().props.value, bubbles('Haya')]).toEqual(['', 2]);
});

test('starts to check for new messages after the first one was sent', async () => {
  // Each load lacks a channel id here, so the id can only come from the reply to the first
  // message.
  load.mockResolvedValue(reply({ messages: [] }));
  await open({ partnerId: BRIAN });
  await pass();
  expect(screen.getByText('Send a message to start the conversation')).toBeVisible();
  sendFirst.mockImplementation(async (_, body) => {
    add(body);
    return reply({ channel_id: CHANNEL });
  });
  await write('Habari');
  // Without a channel there is nothing to poll or to signal typing to, and the text goes through
  // `sendDM`.
  expect([poll, sendTyping, send].map((call) => call.mock.calls.length)).toEqual([0, 0, 0]);
  await pass();
  expect(poll).toHaveBeenCalledWith(CHANNEL, 0);
  expect(bubbles('Habari')).toBe(1);
});

test('shows the other member’s first message in an open chat', async () => {
  // Only the first load lacks the channel. A later one brings both the message and the channel id,
  // after which "Uko?" comes by polling.
  load.mockResolvedValueOnce(reply({ messages: [] }));
  await open({ partnerId: BRIAN });
  add('Habari', false);
  await pass(10_000);
  expect(bubbles('Habari')).toBe(1);
  add('Uko?', false);
  await pass();
  expect(bubbles('Uko?')).toBe(1);
});

test('finds out that the member has left a group if the reply was lost', async () => {
  // The group is missing from the list, which proves that leaving worked although its reply was
  // lost.
  const list = jest.spyOn(api, 'getChatConversations').mockResolvedValue([] as never);
  jest.spyOn(api, 'leaveGroup').mockRejectedValue(new Unconfirmed());
  const { onBack } = await open({ conversationId: CHANNEL, isGroup: true });
  await choose('Leave Group');
  await pass();
  expect(list).toHaveBeenCalled();
  expect(titles()).toEqual(['Brian', 'Left']);
  expect(onBack).toHaveBeenCalled();
});

test('doesn’t close another chat if the reply to leaving a group was lost', async () => {
  const list = jest.spyOn(api, 'getChatConversations').mockRejectedValue(new ReadFailed());
  jest.spyOn(api, 'leaveGroup').mockRejectedValue(new Unconfirmed());
  load.mockResolvedValueOnce(reply({ messages: [], channel_id: CHANNEL + 1 }));
  await open({ conversationId: CHANNEL + 1, isGroup: true });
  await choose('Leave Group');
  await pass(5_000);
  expect(titles().at(-1)).toBe('Not confirmed yet');
  screen.unmount();

  // From now on the list would show that the first group was left. Another chat is open by then,
  // so no alert may appear in it.
  list.mockResolvedValue([] as never);
  const alertCount = alerts.length;
  await open({ conversationId: CHANNEL, isGroup: true });
  await pass(20_000);
  expect(alerts).toHaveLength(alertCount);
});

test('treats an empty reply to a block as a success', async () => {
  // Null instead of a reply object still has to lead to the "Blocked" alert and back to the
  // previous page.
  jest.spyOn(api, 'blockUser').mockResolvedValue(null);
  const { onBack } = await open({ partnerId: BRIAN });
  await choose('Block User', 'Block');
  await pass();
  expect(titles()).toEqual(['Brian', 'Block', 'Blocked']);
  expect(onBack).toHaveBeenCalled();
});

test('reports a member with a reason, and a group in a ticket', async () => {
  const report = jest.spyOn(api, 'reportUser').mockResolvedValue(reply({}));
  await open({ partnerId: BRIAN });
  await choose('Report', 'Report');
  expect(report.mock.calls).toEqual([[BRIAN, 'Reported from chat']]);
  expect(titles()).toEqual(['Brian', 'Report', 'Reported']);
  screen.unmount();

  const { go } = await open({ conversationId: CHANNEL, isGroup: true });
  await choose('Report', 'Report');
  const ticket = expect.objectContaining({ title: 'Report Brian' });
  expect(go.mock.calls).toEqual([['support-tickets', ticket]]);
  expect(report).toHaveBeenCalledTimes(1);
  // Skips the three alerts of the first report. There is no "Reported" this time, since the ticket
  // page takes over.
  expect(titles().slice(3)).toEqual(['Brian', 'Report']);
});

test.each([
  ['no reply', () => Promise.reject(new ReadFailed())],
  ['a reply without messages', async () => ({})],
])('doesn’t show an empty chat if the messages could not be loaded: %s', async (_, answer) => {
  // A chat opened by its conversation id loads through `pollChat` from the start, so this is the
  // first load. The retry gets the normal mock again.
  poll.mockImplementationOnce(answer);
  add('Habari', false);
  await open({ conversationId: CHANNEL });
  expect(bubbles('Send a message to start the conversation')).toBe(0);
  fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
  await pass(100);
  expect(bubbles('Habari')).toBe(1);
});
