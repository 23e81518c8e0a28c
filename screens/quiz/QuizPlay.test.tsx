/*
 * Tests the question screen on its own, with a mocked verdict for each answer and a faked clock.
 * Each test opens a round, taps answers and lets time pass, then checks what onComplete receives:
 * the number of right answers, the number of questions, the answers, the seconds played and a last
 * number that is 1 only where an answer got no verdict. Unmounting and opening the same attempt
 * again stands for a player who leaves and comes back, with the store of unfinished work carrying
 * the round across.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { unfinishedWork } from '@/services/unfinishedWork';
import { setServerTime } from '@/utils/time';
import QuizPlayScreen from './QuizPlay';

const check = jest.spyOn(api, 'checkAnswer');
const onComplete = jest.fn();

const questions = [1, 2, 3].map((id) => ({
  id,
  text: `Question ${id}`,
  answers: [
    { id: 1, text: 'Yes' },
    { id: 2, text: 'No' },
  ],
}));

beforeEach(() => {
  jest.useFakeTimers();
  unfinishedWork.store.set({});
  onComplete.mockClear();
  // A reset also drops prepared verdicts, so that one left unused can't reach the next test.
  check.mockReset();
});

const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
const tap = (name: RegExp) => fireEvent.press(screen.getByRole('radio', { name }));

function open(data: unknown = questions, attemptId = 7, entryFee = 0.5) {
  const round = { attemptId, configId: 3, categoryName: 'Sports', entryFee, questions: data };
  render(<QuizPlayScreen {...round} onExit={() => {}} onComplete={onComplete} />);
}

test('asks for one verdict per question, and goes on after an answer or when the time is up', async () => {
  open();
  check.mockResolvedValueOnce({ correct: true, correct_id: 1 });
  tap(/Yes/);
  // The second tap comes before the verdict and must not ask for another one.
  tap(/No/);
  await pass(0);
  expect(check).toHaveBeenCalledTimes(1);
  screen.getByText('+1 💎', { includeHiddenElements: true });
  await pass(1800);
  screen.getByText('Q2/3');
  await pass(60_000);
  // The time for this question is up, so the tap no longer counts, and question 2 is missing from
  // the answers below.
  tap(/Yes/);
  await pass(1500);
  screen.getByText('Q3/3');
  // An answer without a verdict counts, but the time spent waiting for the verdict doesn't.
  check.mockImplementationOnce(
    () => new Promise((_, fail) => setTimeout(() => fail(new Error('offline')), 9_000)),
  );
  tap(/No/);
  await pass(9_000 + 1800);
  await pass(60_000);
  const answers = [
    { question_id: 1, answer_id: 1 },
    { question_id: 3, answer_id: 2 },
  ];
  // The 65 seconds are 1.8 + 60 + 1.5 + 1.8, rounded. The 9 seconds of waiting for the verdict are
  // left out.
  expect(onComplete.mock.calls).toEqual([[1, 3, answers, 65, 1]]);
});

const MINUTE = 60_000;

test.each([
  ['free', 0, 9 * MINUTE, 10 * MINUTE],
  ['paid', 0.5, 23 * 60 * MINUTE, 24 * 60 * MINUTE],
])('a %s round can be continued for a while after its last answer', async (_, fee, soon, late) => {
  setServerTime(new Date().toUTCString(), 0);
  open(questions, 7, fee);
  check.mockResolvedValueOnce({ correct: true, correct_id: 1 });
  tap(/Yes/);
  await pass(0);
  screen.unmount();
  await pass(soon);
  open(questions, 7, fee);
  // The earlier answer counts, and its question isn't asked again.
  screen.getByText('Q2/3');
  await pass(20_000);
  screen.unmount();
  // Only an answer gives more time, not a visit.
  await pass(late - soon - 20_000);
  open(questions, 7, fee);
  const answers = [{ question_id: 1, answer_id: 1 }];
  // Time away from an open question counts, because the player could look up the answer.
  expect(onComplete.mock.calls).toEqual([[1, 3, answers, soon / 1000 + 20, 0]]);
});

test('keeps the right answers when the player comes back, and asks nothing after the last one', async () => {
  const answers = [1, 2, 3].map((id) => ({ question_id: id, answer_id: 1 }));
  check.mockResolvedValue({ correct: true });
  open(questions, 8);
  tap(/Yes/);
  await pass(1800);
  screen.unmount();
  open(questions, 8);
  tap(/Yes/);
  await pass(1800);
  tap(/Yes/);
  // Shorter than the pause after an answer, so the player leaves before the result is handed over.
  // Opening the round again then completes it at once.
  await pass(1000);
  screen.unmount();
  expect(onComplete).not.toHaveBeenCalled();
  open(questions, 8);
  expect(onComplete.mock.calls).toEqual([[3, 3, answers, expect.any(Number), 0]]);
});

test('counts the time away from an open question, however often the app was closed', async () => {
  check.mockResolvedValue({ correct: true });
  open(questions, 9);
  tap(/Yes/);
  await pass(0);
  // The first two turns restore the store as it was before leaving, like an app that was closed
  // without warning. The last turn keeps what leaving itself has stored.
  for (const isLeftBefore of [false, false, true]) {
    let stored = unfinishedWork.store.get();
    screen.unmount();
    if (isLeftBefore) stored = unfinishedWork.store.get();
    // After a restart, the app knows only what was stored.
    unfinishedWork.store.set(stored);
    await pass(10_000);
    open(questions, 9);
    screen.getByText('Q2/3');
  }
  for (const _ of [2, 3]) {
    tap(/Yes/);
    await pass(0);
    await pass(1800);
  }
  // Three absences of 10 seconds and two pauses of 1.8 make 33.6, rounded to 34.
  expect(onComplete.mock.calls).toEqual([[3, 3, expect.anything(), 34, 0]]);
});

test('shows the right answer after a wrong one', async () => {
  open();
  check.mockResolvedValueOnce({ correct: false, correct_id: 2 });
  tap(/Yes/);
  await pass(0);
  screen.getByRole('radio', { name: /Yes, your answer, wrong/ });
  screen.getByRole('radio', { name: /No, the right answer/ });
});

// A real attempt or an empty list means that questions were expected but got lost. Only with
// neither does the screen say that the test has none yet.
test.each([
  [{ attemptId: 7, configId: 3 }, 'The questions didn’t arrive'],
  [{ attemptId: 0, configId: 0, questions: [] }, 'The questions didn’t arrive'],
  [{ attemptId: 0, configId: 0 }, 'This test has no questions yet'],
])('if there are no questions, says why and leads back: %j', (props, title) => {
  // The undefined questions come first, so that a row with its own list replaces them.
  const round = { questions: undefined, ...props, categoryName: 'Quiz', entryFee: 0 };
  render(<QuizPlayScreen {...round} onExit={() => {}} onComplete={onComplete} />);
  screen.getByText(title);
  screen.getByRole('button', { name: 'Back' });
});
