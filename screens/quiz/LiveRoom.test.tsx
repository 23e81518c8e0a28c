/*
 * Renders the live quiz screen against mocked backend calls and moves a fake clock to check
 * answering, joining, waiting and missing quizzes. `readStatus` supplies what each poll sees and
 * `send` supplies the reply to an answer, so a test changes the server by giving a mock a new
 * value and then letting time pass. The mocks are cleared before each test, so the status has to
 * be set before the screen is opened.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import * as tapRule from '@/platform/tapRule';
import { bvAlert } from '@/services/alert';
import { pause } from '@/utils/pause';
import type { Reply } from '@/utils/reply';
import LiveRoomScreen from './LiveRoom';

jest.mock('@/services/alert');

const readStatus = jest.spyOn(api, 'getLiveQuizStatus');
const send = jest.spyOn(api, 'submitLiveAnswer');

beforeEach(() => {
  jest.useFakeTimers();
  for (const mock of [readStatus, send]) mock.mockReset();
  jest.mocked(bvAlert).mockClear();
});

/**
 * The async form also lets promises settle between timers, so `pass(0)` is enough to deliver
 * replies that are already resolved.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
const answer = (name: RegExp) => screen.getByRole('radio', { name });

/**
 * `index` counts from zero: `momentOf(1)` has the id 71 and the text "Question 2?". The empty
 * third option must not become a button, which is why the first test counts two. `more` is spread
 * last and can replace any field.
 */
const momentOf = (index: number, more = {}) => ({
  state: 'live',
  name: 'Evening Quiz',
  is_joined: true,
  current_question: {
    id: 70 + index,
    index,
    total: 10,
    time_limit: 20,
    text: `Question ${index + 1}?`,
    option_a: 'Yes',
    option_b: 'No',
    option_c: '',
  },
  ...more,
});

async function open(params = {}) {
  render(<LiveRoomScreen params={{ quizId: 5, ...params }} onBack={jest.fn()} />);
  await pass(0);
}

test('sends an answer once and shows its verdict, and shows an earlier answer again', async () => {
  readStatus.mockResolvedValue(momentOf(0));
  send.mockResolvedValue({ success: true, is_correct: true, points_earned: 10, total_score: 30 });
  await open();
  expect(screen.getAllByRole('radio')).toHaveLength(2);
  fireEvent.press(answer(/No/));
  // The first press locks the question before any reply, so this one must send nothing.
  fireEvent.press(answer(/Yes/));
  await pass(0);
  expect(send.mock.calls).toEqual([[5, 70, 'b']]);
  screen.getByText('Correct! +10 pts');
  screen.getByText('30');
  // Here the verdict comes with the polled status and not as the reply to an answer, as when a
  // member returns to the quiz.
  readStatus.mockResolvedValue(momentOf(1, { my_answer: { answer: 'a', is_correct: false } }));
  await pass(5000);
  expect(answer(/Yes, your answer, wrong/)).toBeDisabled();
  screen.getByText('Wrong!');
});

test.each([
  ['right', { success: true, is_correct: true, points_earned: 10, total_score: 10 }, false],
  ['refused', { success: false, error: 'The time is over.' }, true],
])('an answer that is %s late never marks the next question', async (_, reply, isNoticeShown) => {
  readStatus.mockResolvedValue(momentOf(0));
  // Takes over the resolver of the promise below, so that the test decides when the reply to
  // question 1 arrives.
  let deliverReply = (_: Reply) => {};
  send.mockReturnValueOnce(new Promise((done) => (deliverReply = done)));
  await open();
  await pass(4000);
  fireEvent.press(answer(/Yes/));
  readStatus.mockResolvedValue(momentOf(1));
  await pass(1000);
  screen.getByText('Question 2?');
  // This answer stays without a reply, so a verdict on the screen could only come from the late
  // reply to question 1.
  send.mockReturnValue(new Promise(() => undefined));
  fireEvent.press(answer(/No/));
  await act(async () => deliverReply(reply));
  expect(screen.queryByText(/Correct|Wrong/)).toBeNull();
  expect(answer(/No, your answer/)).toBeDisabled();
  expect(bvAlert).not.toHaveBeenCalled();
  const hasNotice = () => screen.queryByText('Your last answer came too late') !== null;
  expect(hasNotice()).toBe(isNoticeShown);
  // The notice belongs to one question and has to go when the next one comes.
  readStatus.mockResolvedValue(momentOf(2));
  await pass(5000);
  expect(hasNotice()).toBe(false);
});

test('shows waiting members when the quiz starts, even if it is postponed', async () => {
  readStatus.mockResolvedValue({ state: 'scheduled' });
  const list = jest.spyOn(api, 'getLiveQuizzes');
  const setStartTime = (scheduled_time: string) =>
    list.mockResolvedValue({ upcoming: [{ id: 5, scheduled_time }] });
  setStartTime('5 Jan, 20:00 EAT');
  await open();
  // The list is requested only after the status has been shown as scheduled, so its reply needs
  // another turn.
  await pass(0);
  screen.getByText('5 Jan, 20:00 EAT');
  setStartTime('6 Jan, 20:00 EAT');
  await pass(300_000);
  screen.getByText('6 Jan, 20:00 EAT');
});

test('calls no answer lost on a slow connection', async () => {
  const delayReply = <T,>(reply: T) => pause(8000).then(() => reply);
  // Only the first status comes at once. Later ones take 8 seconds, as long as the reply to the
  // answer.
  readStatus.mockResolvedValueOnce(momentOf(0)).mockImplementation(() => delayReply(momentOf(0)));
  send.mockReturnValue(delayReply({ success: true, is_correct: true, points_earned: 10 }));
  await open();
  fireEvent.press(answer(/Yes/));
  for (let second = 0; second < 8; second++) await pass(1000);
  screen.getByText('Correct! +10 pts');
  expect(bvAlert).not.toHaveBeenCalled();
});

test('lets members repeat an answer that was refused or lost', async () => {
  readStatus.mockResolvedValue(momentOf(0));
  send.mockResolvedValueOnce({ success: false, error: 'Join this quiz to answer.' });
  await open();
  fireEvent.press(answer(/Yes/));
  await pass(0);
  expect(bvAlert).toHaveBeenCalledWith('Error', 'Join this quiz to answer.');
  // A request without a reply must be reported within 5 seconds and leave the options open again.
  send.mockReturnValue(new Promise(() => undefined));
  fireEvent.press(answer(/Yes/));
  await pass(5000);
  expect(bvAlert).toHaveBeenLastCalledWith('Error', 'Network error');
  expect(answer(/Yes/)).toBeEnabled();
});

// Each row holds a fee and the titles of the expected alerts. A free quiz is joined without a
// question, while a fee of 5 must be confirmed first.
test.each([
  [0, []],
  [5, ['Play for $5.00?']],
])('joins a quiz for $%d only after the member knows the price', async (fee, titles) => {
  readStatus.mockResolvedValue(momentOf(0, { is_joined: false }));
  jest.spyOn(api, 'getLiveQuizzes').mockResolvedValue({ live_now: [{ id: 5, entry_fee: fee }] });
  // The reset drops the calls of the previous row, because the last expectation compares the whole
  // list of calls.
  const join = jest.spyOn(api, 'joinLiveQuiz').mockReset().mockResolvedValue({ success: true });
  // A second finger may be on the screen when the reply about the price comes.
  jest.spyOn(tapRule, 'isBlindTap').mockReturnValue(true);
  await open();
  fireEvent.press(screen.getByRole('button', { name: 'Join Quiz to Answer' }));
  await pass(0);
  expect(jest.mocked(bvAlert).mock.calls.map(([title]) => title)).toEqual(titles);
  expect(join).toHaveBeenCalledTimes(titles.length === 0 ? 1 : 0);
  // Play is the last button of the alert. Without an alert this is undefined, and the press below
  // does nothing.
  const play = jest.mocked(bvAlert).mock.calls[0]?.[2]?.at(-1);
  await act(async () => void play?.onPress?.());
  expect(join.mock.calls).toEqual([[5]]);
});

test('requests nothing without a quiz, and says so if a quiz is gone', async () => {
  await open({ quizId: 0 });
  screen.getByText('No quiz selected');
  expect(readStatus).not.toHaveBeenCalled();
  readStatus.mockResolvedValue({ state: 'not_found' });
  await open();
  screen.getByText(/no longer available/);
});
