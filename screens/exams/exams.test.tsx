/*
 * Checks the exam screens together with the attempt store, the stored sittings and the submission,
 * with spies in place of the server's calls. `begin` puts a running attempt straight into the
 * store, while `open` renders the question page, which may start one itself. Attempts, spies and
 * the known server time live at module level, so `beforeEach` clears the first two and tests that
 * shift the clock put it back. Replies must be set before the step that asks for them. The tables
 * near the end check pure functions and the payment form.
 */
import { act, fireEvent, render, screen, userEvent, waitFor } from '@testing-library/react-native';
import { account } from '@/api/account';
import { api } from '@/api/backend';
import { readRunningSitting, storeSitting } from '@/member-frame/data/sittings';
import { balance } from '@/services/balance';
import {
  beginExamAttempt,
  clearExamAttempt,
  examAttempt,
  examCounts,
  examSecondsLeft,
  examSubmission,
  markSubmission,
  setExamAnswer,
  toggleExamFlag,
} from '@/services/examAttempt';
import { collectAlerts } from '@/services/testing/alerts';
import { comeBack } from '@/services/testing/comeBack';
import { unfinishedWork } from '@/services/unfinishedWork';
import { ReadFailed, Unconfirmed } from '@/utils/failure';
import { pause } from '@/utils/pause';
import type { Reply } from '@/utils/reply';
import { setServerTime } from '@/utils/time';
import Certificate from './Certificate';
import Certification from './Certification';
import ExamIntro from './ExamIntro';
import ExamQuestion from './ExamQuestion';
import ExamRetake from './ExamRetake';
import { timeUntil } from './intro/timeUntil';
import { figuresOf } from './result/figures';
import { submitExam } from './sitting/calls';

/**
 * Jest moves `jest.mock` above the imports and lets its factory use outside variables only if
 * their names start with "mock". The set is touched when the functions are called, by which time
 * it exists.
 */
const mockAwake = new Set<string>();
jest.mock('expo-keep-awake', () => ({
  activateKeepAwakeAsync: async (name: string) => mockAwake.add(name),
  deactivateKeepAwake: async (name: string) => mockAwake.delete(name),
}));

/**
 * The ids 7 to 9 differ from the positions 0 to 2, so code that confuses an id with an index can't
 * pass by luck.
 */
const question = (id: number) => ({ id, text: `Question text ${id}`, options: ['Yes', 'No'] });
const QUESTIONS = [question(7), question(8), question(9)];

const start = jest.spyOn(api, 'certStart');
const status = jest.spyOn(api, 'certStatus');
const RUNNING = { success: true, in_progress: true, in_progress_seconds_left: 600 };
const alerts = collectAlerts();

beforeEach(() => {
  start.mockReset();
  // The default is an exam that isn't running and has a known fee. `mockReset` also drops one-time
  // replies that an earlier test didn't use up.
  status.mockReset().mockResolvedValue({ success: true, next_fee_local: 4_290 });
  unfinishedWork.store.set({});
  clearExamAttempt();
});

/**
 * The attempt's id is ten times the exam's, which is where the 60 and 70 in later tests come from.
 */
const begin = (certificationId: number, timeLimitSeconds = 600) =>
  beginExamAttempt({
    attemptId: certificationId * 10,
    certificationId,
    certificationName: `Exam ${certificationId}`,
    questions: QUESTIONS,
    passingScore: 80,
    timeLimitSeconds,
  });

/**
 * One mock serves as both `onNavigate` and `onForward`, so a test sees a navigation whichever way
 * it went. The empty `act` lets effects and replies that are already resolved settle first.
 */
async function open(params: object, isRestored = false) {
  const go = jest.fn();
  const frame = { onNavigate: go, onForward: go, onBack: jest.fn() };
  const props = { ...frame, onBalanceChange: jest.fn(), isRestored };
  render(<ExamQuestion params={{ ...params }} {...props} />);
  await act(async () => undefined);
  return go;
}

test('an attempt counts its answers and sends every question', () => {
  begin(5);
  // The same question is answered twice, so it must count once, with the later option. The flag is
  // set and removed again, which leaves none.
  setExamAnswer(1, 0);
  setExamAnswer(1, 1);
  toggleExamFlag(2);
  toggleExamFlag(2);
  const attempt = examAttempt.get();
  if (!attempt) throw new Error('no attempt');
  expect(examCounts(attempt)).toEqual({
    total: 3,
    answered: 1,
    unanswered: 2,
    flagged: 0,
    firstUnanswered: 0,
  });
  // Unanswered questions are sent too, as -1, in the order of the questions.
  expect(examSubmission(attempt).map(({ answer_index }) => answer_index)).toEqual([-1, 1, -1]);
  // With 400 ms left, no full second remains, so the result is 0 rather than 1.
  expect(examSecondsLeft({ ...attempt, deadline: Date.now() + 400 })).toBe(0);
});

test('only another member ends the attempt of the last one', () => {
  account.setMember(11);
  begin(5);
  // Signing out, and back in as the same member, must not cost them their answers. The attempt
  // goes when member 12 signs in.
  account.setMember(undefined);
  account.setMember(11);
  expect(examAttempt.get()).toBeDefined();
  account.setMember(undefined);
  account.setMember(12);
  expect(examAttempt.get()).toBeUndefined();
});

test('never replaces an open exam, or takes it for another one', async () => {
  begin(5);
  const go = await open({ certId: 6 });
  // Exam 5 is running, so opening exam 6 must not send a start, and the button has to lead to exam
  // 5.
  expect(start).not.toHaveBeenCalled();
  await userEvent.press(screen.getByRole('button', { name: 'Go to the open exam' }));
  expect(go).toHaveBeenCalledWith('exam-quiz', { certId: 5 });
});

test('starts another exam once the time of the last one is over', async () => {
  // A limit of 0 seconds means the attempt is over at once and no longer blocks another exam.
  begin(5, 0);
  start.mockResolvedValue({
    success: true,
    attempt_id: 1,
    questions: QUESTIONS,
    time_limit_seconds: 60,
  });
  await open({ certId: 6 });
  expect(screen.getByText('Question 1 of 3 · 33%')).toBeOnTheScreen();
  // The start's reply has no passing score, so the 80 must come from elsewhere than that reply.
  expect(examAttempt.get()).toMatchObject({ certificationId: 6, passingScore: 80 });
});

const OPENED = { success: true, attempt_id: 1, questions: QUESTIONS, time_limit_seconds: 60 };

// Once forwards, which could end the exam too early, and once backwards, which could give extra
// time.
test.each([30, -60])(
  'keeps an exam’s time when the phone’s clock is changed by %i minutes',
  async (minutes) => {
    jest.useFakeTimers();
    const shift = minutes * 60_000;
    // Tells the app that the server's clock is `ahead` milliseconds behind the phone's. Without an
    // argument, both agree.
    const syncClock = (ahead = 0) => setServerTime(new Date(Date.now() - ahead).toUTCString(), 0);
    syncClock();
    begin(6, 1_200);
    await open({ certId: 6 });
    await act(() => jest.advanceTimersByTimeAsync(60_000));
    expect(status).not.toHaveBeenCalled();
    // Moves the clock without firing timers, as when a member changes the time in the settings.
    jest.setSystemTime(Date.now() + shift);
    // Without a connection, the right time isn't known, so the answers are kept.
    status.mockRejectedValueOnce(new ReadFailed()).mockImplementation(async () => {
      syncClock(shift);
      return RUNNING;
    });
    await act(() => jest.advanceTimersByTimeAsync(1_000));
    expect(screen.queryByText(/finish now/)).toBeNull();
    await act(() => jest.advanceTimersByTimeAsync(2_000));
    expect(screen.queryByText('Time is up')).toBeNull();
    await act(() => jest.advanceTimersByTimeAsync(10_000));
    // By now 60 + 1 + 2 + 10 = 73 of the 1,200 seconds have passed, which leaves 1,127, or 18:47.
    // The pattern allows some leeway. It also shows that the 600 seconds in the status reply don't
    // replace the time the attempt had.
    expect(screen.getByText(/^18:[45]\d$/)).toBeOnTheScreen();
    await act(() => jest.advanceTimersByTimeAsync(1_200_000));
    expect(screen.getByText('Time is up')).toBeOnTheScreen();
    // The server time is shared by all tests, so the shift has to be undone here.
    syncClock();
    jest.useRealTimers();
  },
);

test('keeps the screen on until the time of an exam is over', async () => {
  jest.useFakeTimers();
  setServerTime(new Date().toUTCString(), 0);
  begin(6, 60);
  await open({ certId: 6 });
  expect(mockAwake.size).toBe(1);
  // Two seconds past the limit of 60, so that the end has surely been noticed. The set must then
  // be empty, or the phone would stay awake after the exam.
  await act(() => jest.advanceTimersByTimeAsync(62_000));
  expect(mockAwake.size).toBe(0);
  jest.useRealTimers();
});

test('an exam without a time limit shows no clock and never ends', async () => {
  jest.useFakeTimers();
  setServerTime(new Date().toUTCString(), 0);
  // The override drops the limit of 60 seconds from `OPENED`.
  start.mockResolvedValue({ ...OPENED, time_limit_seconds: undefined });
  await open({ certId: 6 });
  // Two hours, far longer than the limits in the other tests.
  await act(() => jest.advanceTimersByTimeAsync(7_200_000));
  expect(screen.getByText('Question 1 of 3 · 33%')).toBeOnTheScreen();
  expect(screen.queryByRole('timer')).toBeNull();
  expect(mockAwake.size).toBe(0);
  jest.useRealTimers();
  screen.unmount();
  // Running, but without the seconds left. The details must not turn that gap into "0 minutes".
  status.mockResolvedValue({ success: true, in_progress: true, next_fee_local: 4_290 });
  render(<ExamIntro params={{ certId: 6 }} onNavigate={jest.fn()} onBack={jest.fn()} />);
  expect(await screen.findByRole('button', { name: 'Return to the exam' })).toBeOnTheScreen();
  expect(screen.queryByText(/0 minutes|0-minute/)).toBeNull();
});

/**
 * `PASSED` doesn't say whether an exam is running, while `MARKED` says that none is. Only the
 * second proves that the attempt is closed.
 */
const PASSED = { success: true, attempt_count: 1, last_state: 'passed', last_score: 90 };
const MARKED = { ...PASSED, in_progress: false };

test('ends the exam when the member comes back after submitting it on another phone', async () => {
  // Pages from earlier tests react to `comeBack` too, but they have other attempts.
  begin(7);
  const go = await open({ certId: 7 });
  // A reply that the exam still runs must leave the member where they are.
  status.mockResolvedValue(RUNNING);
  await comeBack();
  expect(go).not.toHaveBeenCalled();
  status.mockResolvedValue(MARKED);
  // While the answers are being sent, the submission itself opens the result.
  act(() => markSubmission(70, 'sending'));
  await comeBack();
  expect(go).not.toHaveBeenCalled();
  // Takes the mark off again, so that nothing else is going to open the result and the next return
  // has to do it.
  act(() => markSubmission(70, undefined));
  await comeBack();
  const result = { passed: true, scorePct: 90, total: 3, elsewhere: true };
  await waitFor(() => expect(go).toHaveBeenCalled());
  // Comparing the whole list of calls also proves that the result opened just once. The 90 comes
  // from the status reply and the total from the attempt's three questions.
  expect(go.mock.calls).toEqual([['exam-results', expect.objectContaining(result)]]);
  expect(examAttempt.get()).toBeUndefined();
});

test('doesn’t show an exam that was submitted elsewhere as failed when its time runs out', async () => {
  jest.useFakeTimers();
  setServerTime(new Date().toUTCString(), 0);
  begin(6, 2);
  const go = await open({ certId: 6 });
  // The exam ends after 2 seconds, but this reply takes 5. At 4 seconds the page must not yet say
  // that time is up, and by 8 the reply has led to the result.
  status.mockImplementation(() => pause(5_000).then(() => MARKED));
  await act(() => jest.advanceTimersByTimeAsync(4_000));
  expect(screen.queryByText('Time is up')).toBeNull();
  await act(() => jest.advanceTimersByTimeAsync(4_000));
  expect(go).toHaveBeenCalledWith('exam-results', expect.objectContaining({ passed: true }));
  jest.useRealTimers();
});

// Each row holds a name, the seconds left, the status reply and the expected outcome. `PASSED`
// leaves open whether the exam runs, and then the answers are sent.
test.each([
  ['marked on another phone', 600, MARKED, { scorePct: 90, elsewhere: true }],
  ['still open', 600, RUNNING, { scorePct: 33.3, score: 1, total: 3, passingScore: 80 }],
  ['perhaps still open', 600, PASSED, { scorePct: 33.3 }],
  // Checking the state first would take time that the answers need.
  ['in its last minute', 50, MARKED, { scorePct: 33.3 }],
])('submits an exam that is %s only if it counts', async (_, seconds, reply, outcome) => {
  begin(6, seconds);
  status.mockResolvedValue(reply);
  // Some servers send only the percentage.
  const submit = jest
    .spyOn(api, 'certSubmit')
    .mockResolvedValue({ success: true, score_pct: 33.3 });
  // 60 is the id that `begin(6)` gave the attempt. From 33.3% and three questions the score must
  // be worked out as 1.
  expect(await submitExam(60)).toMatchObject(outcome);
  // Just the first row expects `elsewhere`, and there the submission must be skipped, because the
  // exam already has its result.
  expect(submit).toHaveBeenCalledTimes('elsewhere' in outcome ? 0 : 1);
  submit.mockRestore();
});

test('shows the result of answers that the server accepted without confirming it', async () => {
  begin(6);
  // The first check says the exam runs, so the answers are sent. The empty reply confirms nothing,
  // and the next check supplies the score. `elsewhere` is false because the answers went out from
  // this phone.
  status.mockResolvedValueOnce(RUNNING).mockResolvedValue(MARKED);
  const submit = jest.spyOn(api, 'certSubmit').mockResolvedValue({});
  expect(await submitExam(60)).toMatchObject({ scorePct: 90, elsewhere: false });
  submit.mockRestore();
});

test('tells members who leave while an exam starts that their time is running, and leads them back', async () => {
  let answer = (_: Reply) => {};
  // A promise runs its function at once, so `answer` already holds the real resolver before the
  // page is rendered. The test can then decide when the reply comes.
  start.mockReturnValueOnce(new Promise((done) => (answer = done)));
  const go = await open({ certId: 6, certificationName: 'Shops' });
  screen.unmount();
  render(<ExamIntro params={{ certId: 6 }} onNavigate={go} onBack={jest.fn()} />);
  await act(async () => undefined);
  // The first page is gone, but its request isn't. The new page must show the start as busy, or
  // the member could start twice.
  expect(screen.getByRole('button', { name: /^Start exam/, busy: true })).toBeOnTheScreen();
  status.mockResolvedValue(RUNNING);
  await act(async () => answer(OPENED));
  const [alert] = alerts;
  expect(alert?.message).toBe('Your exam “Shops” was started. Your time is running.');
  // The late reply must not pull the member off the page they are on. They go to the exam when
  // they press the alert's last button.
  expect(go).not.toHaveBeenCalled();
  alert?.buttons.at(-1)?.onPress?.();
  expect(go).toHaveBeenCalledWith('exam-quiz', { certId: 6 });
  await act(async () => undefined);
  expect(screen.getByRole('button', { name: 'Return to the exam' })).toBeOnTheScreen();
  // The 600 seconds of `RUNNING` give the 10 minutes.
  expect(await readRunningSitting()).toMatchObject({
    certificationId: 6,
    timeLeft: 'About 10 minutes left. ',
  });
});

test('says that the rest of Task Earnings will be locked if they pay for the exam', async () => {
  // The fee of $50 uses the $10 deposit and $40 of the $60 in Task Earnings, which leaves the $20
  // that the text names.
  balance.set({ ...balance.get(), wallets: { deposit_wallet: 10, task_wallet: 60 } });
  const fee = { next_fee_usd: 50, can_afford: true };
  status.mockResolvedValue({ success: true, ...fee });
  render(<ExamIntro params={{ certId: 6 }} onNavigate={jest.fn()} onBack={jest.fn()} />);
  const words = 'The other $20.00 will be locked until Task Earnings reaches $40.00 again.';
  expect(await screen.findByText(words)).toBeOnTheScreen();
});

test('a refused exam doesn’t remove the notice about the running one', async () => {
  await storeSitting({ certificationId: 5, name: 'Shops' });
  start.mockResolvedValue({ success: false, error: 'Finish “Shops” first.' });
  await open({ certId: 6 });
  await screen.findByText('Finish “Shops” first.');
  status.mockResolvedValue(RUNNING);
  // The notice must still be about exam 5: the refused start of exam 6 neither replaced nor
  // removed it.
  expect(await readRunningSitting()).toMatchObject({ certificationId: 5, name: 'Shops' });
});

test('a lost start from an earlier page doesn’t delete new answers', async () => {
  const exam = { certificationId: 6, name: '' };
  const request = { asked: [exam], key: 'k', before: [], at: Date.now() };
  // Leaves a request behind, as if the app had closed during a start. The restored page then sends
  // a start for it.
  await unfinishedWork.keep(unfinishedWork.requestName('exam'), request);
  status.mockResolvedValue(RUNNING);
  let answerLate = (_: Reply) => {};
  start.mockReturnValueOnce(new Promise((done) => (answerLate = done))).mockResolvedValue(OPENED);
  await open({ certId: 6 }, true);
  // The first page must have taken the reply that hangs before it goes. Otherwise the second page
  // would get it and the order of the test would be lost.
  await waitFor(() => expect(start).toHaveBeenCalledTimes(1));
  screen.unmount();
  await open({ certId: 6 });
  await screen.findByText('Question 1 of 3 · 33%');
  act(() => setExamAnswer(0, 1));
  // The old reply comes after the second page has its attempt and an answer. If it were stored as
  // a new attempt, that answer would be gone.
  await act(async () => answerLate(OPENED));
  expect(start).toHaveBeenCalledTimes(2);
  expect(examAttempt.get()?.answers).toEqual({ 0: 1 });
});

test('repeats a start that got no reply, and counts the time from then', async () => {
  jest.useFakeTimers();
  // The comma in `<T,>` keeps TypeScript from reading the type parameter as a JSX tag.
  const resolveAfter = <T,>(ms: number, end: () => T) => pause(ms).then(end);
  // Plays a start that worked on the server while its reply got lost: the status says running from
  // then on.
  const loseReply = () => {
    status.mockResolvedValue(RUNNING);
    throw new ReadFailed();
  };
  start
    .mockImplementationOnce(() => resolveAfter(20_000, loseReply))
    .mockImplementationOnce(() => resolveAfter(5_000, () => OPENED));
  await open({ certId: 6 });
  await act(() => jest.advanceTimersByTimeAsync(25_000));
  const attempt = examAttempt.get();
  // The first request fails after 20 seconds, and the repeat is answered 5 seconds later. 60 − 5 =
  // 55 means the time counts from when the repeat was sent: from the first request it would be 35,
  // and from the reply 60.
  expect(attempt && examSecondsLeft(attempt)).toBe(55);
  jest.useRealTimers();
});

test('finds out that an exam that was started offline isn’t running', async () => {
  jest.useFakeTimers();
  start.mockRejectedValue(new Unconfirmed('Connection lost.'));
  // The status can't be read either, so the page can't tell whether the exam runs and has to say
  // so. Once a status arrives, that doubt is settled.
  status.mockRejectedValue(new ReadFailed());
  await open({ certId: 6 });
  await act(() => jest.advanceTimersByTimeAsync(5_000));
  expect(screen.getByText('Not confirmed yet')).toBeOnTheScreen();
  expect(screen.getByText(/exam was started\. If it was, your time is running/)).toBeOnTheScreen();
  status.mockResolvedValue({ success: true, in_progress: false });
  await act(() => jest.advanceTimersByTimeAsync(10_000));
  expect(screen.getByText('Your exam wasn’t started.')).toBeOnTheScreen();
  jest.useRealTimers();
});

test('the exam’s details show a start whose reply came after the member was back', async () => {
  render(<ExamIntro params={{ certId: 6 }} onNavigate={jest.fn()} onBack={jest.fn()} />);
  await act(async () => undefined);
  expect(screen.getByRole('button', { name: /^Start exam/ })).toBeOnTheScreen();
  status.mockResolvedValue(RUNNING);
  // Storing an attempt stands for the late reply. The open page has to notice the change in the
  // store without being loaded again.
  await act(async () => begin(6));
  expect(screen.getByRole('button', { name: 'Return to the exam' })).toBeOnTheScreen();
  expect(screen.queryByRole('button', { name: /^Start exam/ })).toBeNull();
});

describe('before asking to start an exam, the page loads it again', () => {
  const PAYABLE = { success: true, next_fee_local: 1_000, can_afford: true };
  const go = jest.fn();

  // The first load always offers the exam for KSh 1,000. `latest` is put in place after the button
  // has appeared, so it answers the load that the press causes.
  async function pressStart(latest: () => Promise<Reply>) {
    status.mockResolvedValue(PAYABLE);
    render(<ExamIntro params={{ certId: 6 }} onNavigate={go} onBack={jest.fn()} />);
    const button = await screen.findByRole('button', { name: 'Start exam · KSh 1,000' });
    status.mockImplementation(latest);
    await userEvent.press(button);
  }

  test('and names the fee that will be taken', async () => {
    await pressStart(async () => ({ ...PAYABLE, next_fee_local: 4_290 }));
    // Matching against a list of one also proves that there was no second alert. It names the new
    // fee, not the one on the button that was pressed.
    expect(alerts).toMatchObject([{ message: 'KSh 4,290 will be taken from your cash balance.' }]);
    expect(await screen.findByRole('button', { name: 'Start exam · KSh 4,290' })).toBeOnTheScreen();
  });

  test.each([
    ['is running on another phone', { ...PAYABLE, ...RUNNING }, 'Return to the exam'],
    ['has become too expensive', { ...PAYABLE, can_afford: false }, 'Add money with M-Pesa'],
    ['has no known fee', { ...PAYABLE, next_fee_local: null }, 'Try again'],
  ])('and doesn’t ask if it %s', async (_, latest, title) => {
    await pressStart(async () => latest);
    expect(await screen.findByRole('button', { name: title })).toBeOnTheScreen();
    expect(alerts).toEqual([]);
  });

  test('and starts nothing without a reply', async () => {
    await pressStart(() => Promise.reject(new ReadFailed('Connection lost.')));
    expect(alerts).toMatchObject([
      { title: 'The exam did not start', message: 'Connection lost.' },
    ]);
    // A failed load must leave the page as it was, with a button that can be pressed again.
    expect(screen.getByRole('button', { name: 'Start exam · KSh 1,000' })).toBeEnabled();
    expect(go).not.toHaveBeenCalled();
  });
});

test('“Return to the exam” doesn’t pay for another one if its time has run out meanwhile', async () => {
  jest.useFakeTimers();
  status.mockResolvedValue({ ...RUNNING, duration_minutes: 20 });
  const go = jest.fn();
  render(<ExamIntro params={{ certId: 6 }} onNavigate={go} onBack={jest.fn()} />);
  await act(async () => undefined);
  // One second more than the 600 that the page was told, so the exam is over although no timer has
  // run.
  jest.setSystemTime(Date.now() + 601_000);
  status.mockResolvedValue({ success: true, next_fee_local: 6_500, is_retake: true });
  fireEvent.press(screen.getByRole('button', { name: 'Return to the exam' }));
  await act(() => jest.advanceTimersByTimeAsync(0));
  // `getByRole` throws if the button is missing, so this line is a check too.
  screen.getByRole('button', { name: /^Start retake/ });
  expect(go).not.toHaveBeenCalled();
  jest.useRealTimers();
});

// The first row is the one that proves the server has the answers: there was an attempt and none
// is running. The others leave a doubt, so the answers stay.
test.each([
  [{ attempt_count: 1, in_progress: false }, false],
  [{ attempt_count: 1, in_progress: true, in_progress_seconds_left: 9 }, true],
  // The score may be from an earlier attempt.
  [{ attempt_count: 1, last_score: 60 }, true],
  [{}, true],
])('keeps answers that got no reply until the server has them: %j', async (reply, isKept) => {
  begin(6);
  markSubmission(60, 'unconfirmed');
  status.mockResolvedValue({ success: true, ...reply });
  render(<ExamIntro params={{ certId: 6 }} onNavigate={jest.fn()} onBack={jest.fn()} />);
  await act(async () => undefined);
  expect(examAttempt.get() !== undefined).toBe(isKept);
});

// A success without questions is no exam. A refusal keeps the server's own words, and an empty
// reply gets a general text.
test.each([
  [{ success: true, attempt_id: 1, questions: [] }, /its questions did not arrive/],
  [{ success: false, error: 'Wait a week.' }, 'Wait a week.'],
  [{}, 'Could not start the exam'],
])('starts nothing without questions: %j', async (reply, message) => {
  start.mockResolvedValue(reply);
  await open({ certId: 6 });
  expect(screen.getByText(message)).toBeOnTheScreen();
  expect(examAttempt.get()).toBeUndefined();
});

const NOW = Date.UTC(2026, 2, 5, 12);
/**
 * Cuts off the milliseconds and the Z, which leaves a UTC time without a zone. If `timeUntil` read
 * it as local time, these cases would fail on machines outside UTC.
 */
const timeAfter = (minutes: number) =>
  new Date(NOW + minutes * 60_000).toISOString().slice(0, 19).replace('T', ' ');

// Times are rounded up, and the larger unit takes over after rounding: 59.5 minutes become 60 and
// so 1 hour, 47.5 hours become 2 days, and 49 hours become 3.
test.each([
  [undefined, 'soon'],
  ['no date', 'shortly'],
  [timeAfter(-1), 'shortly'],
  [timeAfter(0.5), 'in 1 minute'],
  [timeAfter(59.5), 'in 1 hour'],
  [timeAfter(47.5 * 60), 'in 2 days'],
  [timeAfter(49 * 60), 'in 3 days'],
])('an exam that opens at %p opens %s', (end, words) => {
  expect(timeUntil(end, NOW)).toBe(words);
});

// 31 of 40 is 77.5%, shown as 78, and 80% of 40 needs 32, so 1 is missing. Numbers may arrive as
// text, and a given percentage wins over the score. 0.55 * 100 is slightly above 55 in floating
// point, so simply rounding it up would give 56. 80% of 41 is 32.8, so 33 are needed, and a
// surplus counts as 0 missing.
test.each([
  [
    { score: 31, total: 40 },
    { pct: 78, passMark: 80, neededCount: 32, missingCount: 1 },
  ],
  [
    { score: '28', total: '40', passingScore: '80' },
    { pct: 70, neededCount: 32, missingCount: 4 },
  ],
  // 57.5%, which `(23 / 40) * 100` would round down.
  [{ score: 23, total: 40 }, { pct: 58 }],
  [
    { score: 1, total: 100, passingScore: 55, scorePct: 79.5 },
    { pct: 80, neededCount: 55 },
  ],
  [
    { score: 40, total: 41 },
    { neededCount: 33, missingCount: 0 },
  ],
])('the result of %j', (outcome, figures) => {
  expect(figuresOf(outcome)).toMatchObject(figures);
});

test.each([
  [false, 'Pay for the exam', 'Fee for this sitting'],
  [true, 'Pay for a retake', 'Retake fee'],
])(
  'the form to add money for an exam (retake: %s) says what it is for, and asks for enough',
  async (isRetake, title, fee) => {
    const reply = { is_retake: isRetake, next_fee_local: 4_290, cash_balance: 1_234.6 };
    // Spying on a method that is already spied on returns the same mock, so this replaces the
    // default reply from `beforeEach`.
    jest.spyOn(api, 'certStatus').mockResolvedValue({ success: true, ...reply });
    const frame = { onNavigate: jest.fn(), onBack: jest.fn(), onBalanceChange: jest.fn() };
    render(<ExamRetake params={{ certId: 6 }} {...frame} />);
    expect(await screen.findByText(fee)).toBeOnTheScreen();
    expect(screen.getByText(title)).toBeOnTheScreen();
    // 4,290 − 1,234.6 = 3,055.4 is rounded up to 3,056, and the M-Pesa charge adds 5.
    expect(screen.getByText('Send M-Pesa request for KSh 3,061')).toBeOnTheScreen();
  },
);

test('says so if an exam doesn’t exist yet, and requests nothing', () => {
  render(<ExamIntro params={{ certId: 0 }} onNavigate={jest.fn()} onBack={jest.fn()} />);
  expect(screen.getByText('This exam is not open yet.')).toBeOnTheScreen();
  expect(status).not.toHaveBeenCalled();
});

test('doesn’t let members pay for an exam whose fee isn’t known', async () => {
  // `can_afford` alone must not open the way to a payment while the fee is missing.
  status.mockResolvedValue({ success: true, can_afford: true });
  const frame = { onNavigate: jest.fn(), onBack: jest.fn(), onBalanceChange: jest.fn() };
  for (const Page of [ExamIntro, ExamRetake]) {
    render(<Page params={{ certId: 6 }} {...frame} />);
    expect(await screen.findByText('We could not load what this exam costs.')).toBeOnTheScreen();
    expect(screen.queryByRole('button', { name: /^(Start|Send|Go to)/ })).toBeNull();
    await userEvent.press(screen.getByRole('button', { name: 'Try again' }));
    screen.unmount();
  }
  // Two pages with two loads each: the first one and the one after "Try again".
  expect(status).toHaveBeenCalledTimes(4);
});

test.each([
  [{ exams_passed: 3 }, 'Continue the course', 'community-courses'],
  [{ exams_passed: 2, lessons_done: 6 }, 'Continue the course', 'community-courses'],
  [{ exams_passed: 3, lessons_done: 6 }, 'Continue the course', 'community-courses'],
  [
    { exams_passed: 3, lessons_done: 6, signed_merchant_count: 1 },
    'View agent profile',
    'community-agent',
  ],
])('asks an agent with %j to "%s"', async (progress, title, key) => {
  const lessons = { course_available: true, lessons_done: 4, lessons_total: 6 };
  // `progress` is spread last, so a row's `lessons_done` replaces the 4. Only the last row has all
  // exams, all lessons and a signed merchant, and it alone leads to the profile.
  const reply = { success: true, exams_total: 3, ...lessons, ...progress };
  jest.spyOn(api, 'communityAgentCertification').mockResolvedValue(reply);
  const go = jest.fn();
  render(<Certification onNavigate={go} onBack={jest.fn()} />);
  await userEvent.press(await screen.findByRole('button', { name: title }));
  expect(go).toHaveBeenCalledWith(key);
});

test('an expired certificate leads to the exam that renews it', async () => {
  // The exam was passed, but the certificate's end lies in the past, and that has to decide what
  // the page offers.
  const passed = { has_passed: true, certificate_code: 'BRV-1', expires_at: '2020-01-01 08:00:00' };
  status.mockResolvedValue({ success: true, ...passed });
  render(<Certificate params={{ certId: 4 }} onNavigate={jest.fn()} onBack={jest.fn()} />);
  expect(await screen.findByText('EXPIRED')).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: 'See the exam' })).toBeOnTheScreen();
});
