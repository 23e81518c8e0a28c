/*
 * Checks a study room from opening to leaving: loading, polling for messages, sending, joining and
 * closing. `open` sets the reply for the room and renders it, `write` types a text and sends it,
 * and `pass` moves the faked clock so that polls run. Many tests turn on one question, whether a
 * text whose reply is late or lost has arrived, because it must be neither lost nor sent twice.
 * Drafts outlive the screen, so tests that leave one have to empty the field.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { pendingReply } from '@/api/fakeFetch';
import * as alerts from '@/services/alert';
import { Unconfirmed } from '@/utils/failure';
import type { Reply } from '@/utils/reply';
import StudyRoomScreen from './StudyRoom';

const detail = jest.spyOn(api, 'getStudyRoomDetail');
const poll = jest.spyOn(api, 'pollStudyRoom');
const send = jest.spyOn(api, 'sendStudyRoomMessage');
const alert = jest.spyOn(alerts, 'bvAlert').mockImplementation(() => undefined);
const warn = jest.spyOn(console, 'warn').mockReturnValue(undefined);
const onBack = jest.fn();

const message = (id: number, content: string, isOwn = false) => ({
  id,
  content,
  user_name: 'Faith',
  is_me: isOwn,
  message_type: 'text',
});
const FIRST = message(1, 'Karibu');

const pass = (ms = 5_000) => act(async () => jest.advanceTimersByTimeAsync(ms));

/**
 * A given room replaces the default as a whole, so a test has to name each field that it needs.
 */
async function open(room: Reply = { name: 'Maths', messages: [FIRST], is_member: true }) {
  detail.mockResolvedValue(room);
  render(<StudyRoomScreen params={{ room_id: 7 }} onBack={onBack} />);
  await pass(0);
}

async function write(words: string) {
  fireEvent.changeText(screen.getByLabelText('Message'), words);
  await act(async () => fireEvent.press(screen.getByLabelText('Send')));
}

beforeEach(() => {
  // Forgets the calls but keeps the replies that were set, so `poll` gets its quiet default again
  // below.
  jest.clearAllMocks();
  jest.useFakeTimers();
  poll.mockResolvedValue({ state: 'active', messages: [] });
});

test('shows the member’s own message once, and doesn’t skip earlier ones from others', async () => {
  await open();
  send.mockResolvedValue({ success: true, message: message(3, 'Asante', true) });
  await write('Asante');
  screen.getByText('Asante');
  poll.mockResolvedValue({
    messages: [message(2, 'Page 9'), message(3, 'Asante', true)],
    state: 'active',
  });
  await pass();
  // The member's own message has id 3, but the poll still asks from 1, the last id received
  // without a gap. Asking from 3 would skip message 2.
  expect(poll).toHaveBeenLastCalledWith(7, 1);
  screen.getByText('Page 9');
  // The poll brings message 3 a second time, and its id keeps it from being shown twice.
  expect(screen.getAllByText('Asante')).toHaveLength(1);
  await pass();
  // The poll has now delivered 2 and 3, so the next one goes on from 3.
  expect(poll).toHaveBeenLastCalledWith(7, 3);
});

test('keeps a text that was refused', async () => {
  await open();
  // The refusal gives no reason, so the alert falls back to a general text.
  send.mockResolvedValue({ success: false });
  await write('Half a page of notes');
  expect(alert).toHaveBeenCalledWith('Error', 'Failed to send');
  expect(screen.getByLabelText('Message')).toHaveProp('value', 'Half a page of notes');
});

test('checks whether a text has arrived before it sends it again', async () => {
  await open();
  send.mockRejectedValue(new Unconfirmed('Connection lost.'));
  // The same word as in `FIRST`, which is someone else's: an equal text proves an arrival only if
  // the message is the member's own.
  await write('Karibu');
  await pass();
  expect(screen.getByLabelText('Message')).toHaveProp('value', 'Karibu');
  // Now the room has the member's copy. The next press finds it and empties the field instead of
  // sending again.
  detail.mockResolvedValue({ messages: [FIRST, message(2, 'Karibu', true)], is_member: true });
  await act(async () => fireEvent.press(screen.getByLabelText('Send')));
  await pass();
  expect(send).toHaveBeenCalledTimes(1);
  expect(screen.getByLabelText('Message')).toHaveProp('value', '');
  // One is from Faith and one from the member.
  expect(screen.getAllByText('Karibu')).toHaveLength(2);
});

describe('a member who goes on writing while a text is being sent', () => {
  const field = () => screen.getByLabelText('Message');
  const type = (words: string) => act(async () => fireEvent.changeText(field(), words));
  const pressSend = () => act(async () => fireEvent.press(screen.getByLabelText('Send')));
  const sentTexts = () => send.mock.calls.map(([, words]) => words);
  const accept = { success: true, message: message(2, 'Asante', true) };
  let answer: (reply: Reply) => void;

  beforeEach(async () => {
    await open();
    const reply = pendingReply<Reply>();
    answer = reply.answer;
    // The first send waits until a test calls `answer`; later ones succeed at once.
    send.mockReset().mockReturnValueOnce(reply.promise).mockResolvedValue({ success: true });
    await write('Asante');
    // The field is emptied as soon as the text is on its way, which leaves room for the next one.
    expect(field()).toHaveProp('value', '');
    await type('Page');
    await type('Page 9?');
    expect(field()).toHaveProp('value', 'Page 9?');
    // This press comes while the first text is still under way and sends nothing, as the lists of
    // sent texts below show.
    await pressSend();
  });
  afterEach(async () => {
    // The draft would otherwise still be there when the next test opens the same room.
    await type('');
    screen.unmount();
  });

  test('sends each text once', async () => {
    await act(async () => answer(accept));
    expect(field()).toHaveProp('value', 'Page 9?');
    await pressSend();
    expect(field()).toHaveProp('value', '');
    expect(sentTexts()).toEqual(['Asante', 'Page 9?']);
  });

  test('gets both texts back if the first is refused', async () => {
    await act(async () => answer({ success: false }));
    // The refused text goes back above the newer one, on its own line, so neither overwrites the
    // other.
    expect(field()).toHaveProp('value', 'Asante\nPage 9?');
  });

  test.each([
    ['arrives', true],
    ['arrives after the member has come back', false],
  ])('finds only the new text there if they leave, and the reply %s', async (_, isEarly) => {
    screen.unmount();
    if (isEarly) await act(async () => answer(accept));
    await open();
    expect(field()).toHaveProp('value', 'Page 9?');
    // Whether this is the first answer or a repeated one, it must not touch the draft.
    await act(async () => answer(accept));
    expect(field()).toHaveProp('value', 'Page 9?');
    await pressSend();
    expect(sentTexts()).toEqual(['Asante', 'Page 9?']);
  });

  test.each([
    ['has arrived', true, ['Asante', 'Page 9?']],
    ['has not arrived', false, ['Asante', 'Asante', 'Page 9?']],
  ])(
    'sends no text twice if the first reply is lost, and the text %s',
    async (_, hasArrived, texts) => {
      // The room can't be read either, so it stays unknown whether the text arrived, and both
      // texts return to the field.
      detail.mockRejectedValue(new Unconfirmed('Connection lost.'));
      // A rejected promise as the answer makes the waiting send fail. The cast is needed because
      // `answer` takes a `Reply`.
      await act(async () => answer(Promise.reject(new Unconfirmed('Connection lost.')) as never));
      await pass();
      expect(field()).toHaveProp('value', 'Asante\nPage 9?');
      expect(warn).toHaveBeenCalledWith('Study room detail error:', expect.any(Error));
      const messages = hasArrived ? [FIRST, message(2, 'Asante', true)] : [FIRST];
      detail.mockResolvedValue({ messages, is_member: true });
      // This press deals with the older text only. If the room has it, it is just removed from the
      // field; if not, it is sent again, which is why 'Asante' is listed twice. The next press
      // sends 'Page 9?'.
      await pressSend();
      await pass();
      expect(field()).toHaveProp('value', 'Page 9?');
      await pressSend();
      expect(sentTexts()).toEqual(texts);
    },
  );
});

test('leaves the page only if the room has closed', async () => {
  await open();
  // A room that isn't found may be a passing state, so only 'closed' ends the visit.
  poll.mockResolvedValue({ state: 'not_found' });
  await pass();
  expect(onBack).not.toHaveBeenCalled();
  poll.mockResolvedValue({ state: 'closed' });
  await pass();
  expect(alert).toHaveBeenCalledWith('Room closed');
  expect(onBack).toHaveBeenCalledTimes(1);
});

test('says why a room can’t be opened, and stops checking it', async () => {
  await open({ error: 'This study room has closed.' });
  screen.getByText('This study room has closed.');
  await pass();
  // Polling must not start for a room that never opened.
  expect(poll).not.toHaveBeenCalled();
  fireEvent.press(screen.getByText('Back'));
  expect(onBack).toHaveBeenCalled();
});

test('has no “Join” button if the reply is empty', async () => {
  // An empty reply has no `is_member` either. Read as a room, it would look like one the member
  // hasn't joined, and offer 'Join'.
  await open({});
  screen.getByRole('button', { name: 'Try again' });
  expect(screen.queryByText('Join')).toBeNull();
  expect(warn).toHaveBeenCalledWith('Study room detail error:', expect.any(Error));
});

test('a member stays in the room if it can’t be loaded again', async () => {
  jest.spyOn(api, 'joinStudyRoom').mockResolvedValue({ success: true });
  await open({ name: 'Maths', messages: [], is_member: false });
  // Joining succeeds, but the load that follows it is refused. The member must still be able to
  // write.
  detail.mockResolvedValue({ success: false, error: 'Please wait a moment.' });
  fireEvent.press(screen.getByText('Join'));
  await pass();
  // One load for opening the room and one after joining.
  expect(detail).toHaveBeenCalledTimes(2);
  await write('Karibu');
  expect(send).toHaveBeenCalledWith(7, 'Karibu');
});

test.each([
  [{ is_member: true, is_host: true }, false, false],
  [{ is_member: true }, true, false],
  [{ is_member: false }, false, true],
])('with %j, the member can leave: %s, and join: %s', async (role, canLeave, canJoin) => {
  await open({ name: 'Maths', messages: [], ...role });
  expect(screen.queryByText('Leave') !== null).toBe(canLeave);
  expect(screen.queryByText('Join') !== null).toBe(canJoin);
  // The message field is missing exactly when 'Join' is shown. A host has the field too, but no
  // 'Leave'.
  expect(screen.queryByLabelText('Message') === null).toBe(canJoin);
});
