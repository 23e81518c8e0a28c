/*
 * Tests the result page against a mocked API: which score and rewards it shows, and what it says
 * when a submission is lost, refused or late. Each test sets the replies, opens the page with the
 * phone's own count and lets fake time pass. The round, the API spies and the callbacks are shared
 * between tests, so the order of the mocked replies and the calls counted earlier matter. Some
 * tests close the page and render the card for unfinished rounds, to check that the submission
 * goes on without it.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { currentIdempotencyKey, SOMETHING_WRONG } from '@/api/request';
import { UnfinishedRounds } from '@/member-frame/cards/UnfinishedRounds';
import { storeRound } from '@/member-frame/data/rounds';
import { type AlertRequest, onAlert } from '@/services/alert';
import { unfinishedWork } from '@/services/unfinishedWork';
import { ReadFailed } from '@/utils/failure';
import { pause } from '@/utils/pause';
import { toServerTime } from '@/utils/time';
import QuizResultScreen from './QuizResult';

const submit = jest.spyOn(api, 'submitQuiz');
const learningPath = jest.spyOn(api, 'getLearningPath');
const onNavigate = jest.fn();
const onBalanceChange = jest.fn();
/**
 * Tests change this object in place before opening the page, and the page gets the same object.
 */
let round = { attemptId: 7, answers: [{ question_id: 1, answer_id: 2 }], seconds: 95 };

beforeEach(() => {
  // A new id per test keeps results remembered for an earlier attempt out of this one. The spread
  // also carries over fields that a test has added, such as entryFee.
  round = { ...round, attemptId: round.attemptId + 1 };
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockReturnValue(undefined);
  // By default the learning path knows nothing of the round, so a score or reward can come only
  // from the submission.
  learningPath.mockResolvedValue({ success: false });
});

/**
 * Even 0 ms is useful: the async version also lets pending promises settle, and act applies the
 * resulting state updates.
 */
const pass = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));

/**
 * The defaults describe a round with 8 of 10 right, no open answers and no extra life, because
 * rightCount follows score.
 */
async function open(score = 8, openCount = 0, rightCount = score) {
  const frame = { onNavigate, onBalanceChange, onPlayAgain: jest.fn(), onHome: jest.fn() };
  const phoneCount = { score, rightCount, openCount, total: 10, categoryName: 'Sports' };
  render(<QuizResultScreen {...frame} {...phoneCount} round={round} />);
  await pass();
}

test('shows the server’s score, as often as the round has to be submitted', async () => {
  // Two failures are needed, because the first is repeated automatically. Only after the second
  // does the member get the button.
  submit.mockRejectedValueOnce(new ReadFailed()).mockRejectedValueOnce(new ReadFailed());
  await open();
  // Until the server replies, the page shows the phone's count.
  screen.getByLabelText('8 of 10 right, 80%');
  expect(onBalanceChange).not.toHaveBeenCalled();
  submit.mockResolvedValue({
    success: true,
    // Numbers can come as text.
    score: '9',
    coins_earned: '2',
    event_bonus: 3,
    kes_won: 40,
  });
  fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
  await pass();
  expect(submit).toHaveBeenLastCalledWith(round.attemptId, round.answers, 95);
  screen.getByLabelText('9 of 10 right, 90%');
  // The diamonds are the sum of both rewards: 2 from the text and 3 from the number.
  screen.getByLabelText('Diamonds: 5');
  expect(onBalanceChange).toHaveBeenCalledTimes(1);
});

test('repeats the idempotency key if the member tries again', async () => {
  const keys: string[] = [];
  submit.mockImplementation(async () => {
    keys.push(currentIdempotencyKey());
    // The app repeats it once automatically.
    if (keys.length < 3) throw new ReadFailed();
    return { success: true };
  });
  await open();
  fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
  await pass();
  // keys[0] is the first request, keys[1] the automatic repeat and keys[2] the press of the
  // button. A new key for the press would make it look like a different submission.
  expect(keys[2]).toBe(keys[0]);
});

test('submits a round again after a server error, and keeps showing its rewards', async () => {
  // One rejection is enough here, unlike with ReadFailed: the button has to appear after this
  // single error.
  submit.mockRejectedValueOnce(new Error(SOMETHING_WRONG));
  await open();
  submit.mockResolvedValueOnce({ success: true, coins_earned: 8 });
  fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
  await pass();
  screen.getByLabelText('Diamonds: 8');
  screen.unmount();
  // The server takes a round only once.
  submit.mockResolvedValue({ success: false, error: 'Handed in already.' });
  // The id is unchanged, so this is the same round opened again. The refusal must not replace the
  // 8 diamonds already confirmed.
  await open();
  screen.getByLabelText('Diamonds: 8');
  expect(screen.queryByText(/No rewards/)).toBeNull();
});

test('shows answers without a verdict as neither right nor wrong until the server marks them', async () => {
  submit.mockRejectedValueOnce(new ReadFailed()).mockRejectedValueOnce(new ReadFailed());
  // 4 right and 6 open make up the 10 questions. A verdict on 40% would be premature, so neither
  // it nor the share button may appear.
  await open(4, 6);
  screen.getByLabelText('Not marked yet: 6');
  expect(screen.queryByText(/Keep Practicing|Not Bad|Share/)).toBeNull();
  // The reply itself may contain no score.
  submit.mockResolvedValue({ success: true, coins_earned: 10 });
  // The score missing from the reply is read from here. All ten are then marked, and the verdict
  // can appear.
  learningPath.mockResolvedValue({ success: true, score: 10, coins_earned: 10 });
  fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
  await pass();
  screen.getByText('🏆 Perfect Score!');
  screen.getByLabelText('Diamonds: 10');
});

test('after a lost reply, a refusal can mean that the first submission counted', async () => {
  // The shared mock still holds calls from earlier tests, and this test expects exactly one.
  onBalanceChange.mockClear();
  // Only the first request gets lost. The automatic repeat then meets the refusal, so it's unclear
  // to the phone whether the first one arrived.
  submit.mockRejectedValueOnce(new ReadFailed());
  submit.mockResolvedValue({ success: false, error: 'Handed in already.' });
  learningPath.mockResolvedValue({ success: true, score: 9, coins_earned: 9 });
  await open();
  screen.getByText('Your round may already be saved');
  expect(screen.queryByText(/No rewards/)).toBeNull();
  screen.getByLabelText('Diamonds: 9');
  expect(onBalanceChange).toHaveBeenCalledTimes(1);
});

test('finds a jackpot in the wallet if the reply was lost', async () => {
  Object.assign(round, { entryFee: 0.5 });
  submit.mockRejectedValueOnce(new ReadFailed()).mockRejectedValueOnce(new ReadFailed());
  await open(10);
  screen.getByText(/you may miss the jackpot/);
  submit.mockResolvedValue({ success: false, error: 'Handed in already.' });
  const transactionOf = (amount: number, at: number) => ({ amount, date: toServerTime(at) });
  const readTransactions = jest.spyOn(api, 'getTransactions');
  // The wallet holds the prize and the fee of the same moment. Only the positive amount may be
  // shown as won.
  readTransactions.mockResolvedValue({
    transactions: [transactionOf(50, Date.now()), transactionOf(-0.5, Date.now())],
  });
  fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
  await pass();
  screen.getByLabelText('Won: $ 50');
  screen.unmount();

  // A jackpot from an earlier round doesn't count.
  round = { ...round, attemptId: round.attemptId + 100 };
  // The payment is an hour old, so it can't belong to a round that has only just been played.
  readTransactions.mockResolvedValue({ transactions: [transactionOf(50, Date.now() - 3_600_000)] });
  submit.mockRejectedValueOnce(new ReadFailed());
  await open(10);
  screen.getByText('Your round may already be saved');
  expect(screen.queryByLabelText(/^Won/)).toBeNull();
});

// Each row breaks a different condition. 95 seconds with 10 right meets both the time limit and
// the count, which leaves the late arrival. 151 is one second over 2:30. 9 right with a score of
// 10 means that an extra life made up the difference.
test.each([
  [95, 10, /reached us too late to confirm/],
  [151, 10, /longer than the time limit of 2:30/],
  [95, 9, /without an extra life/],
])(
  'says why a perfect round of %i seconds with %i right answers won no jackpot',
  async (seconds, rightCount, why) => {
    Object.assign(round, { seconds, entryFee: 0.5 });
    submit.mockResolvedValue({ success: true, score: 10, jackpot_won: false });
    await open(10, 0, rightCount);
    screen.getByText(why);
  },
);

test('counts no answer twice if an extra life can replace one without a verdict', async () => {
  submit.mockResolvedValue({ success: true });
  // The score of 10 and the open answer would add up to 11 of 10 questions. The extra life may
  // stand for that very answer, so it isn't listed as open as well.
  await open(10, 1, 9);
  screen.getByText('🏆 Perfect Score!');
  expect(screen.queryByLabelText(/^Not marked yet/)).toBeNull();
});

test('says why a round was refused, and promises no rewards', async () => {
  // The reply names 2 coins in spite of the refusal, and they must not be shown.
  submit.mockResolvedValue({ success: false, error: 'Too late.', coins_earned: 2 });
  await open();
  screen.getByText('Too late.');
  expect(screen.queryByLabelText(/^Diamonds/)).toBeNull();
});

test('tells a member who has left the page only once, and opens the result', async () => {
  const alerts: AlertRequest[] = [];
  const stopListening = onAlert((alert) => alerts.push(alert));
  // The reply takes 5 seconds, so the page is closed while the request is still under way.
  submit.mockImplementation(() => pause(5000).then(() => ({ success: true })));
  await open();
  screen.unmount();
  // Earlier tests have used the same spy, so only the difference shows whether the card submitted
  // the round a second time.
  const callsBefore = submit.mock.calls.length;
  render(<UnfinishedRounds go={onNavigate} />);
  await pass(5000);
  // Listening ends before the checks, so that a failed check leaves no listener behind for the
  // next test.
  stopListening();
  expect(submit).toHaveBeenCalledTimes(callsBefore);
  expect(alerts[0]?.message).toBe('Your round of Sports was submitted.');
  alerts[0]?.buttons.at(-1)?.onPress?.();
  expect(onNavigate).toHaveBeenCalledWith('quiz-result', expect.objectContaining({ round }));
});

test('submits a round from the next page if that failed after its own page was closed', async () => {
  // A function, not a finished promise, so that the 5 seconds start anew with each call.
  const lost = () =>
    new Promise<never>((_, reject) => setTimeout(() => reject(new ReadFailed()), 5000));
  submit.mockImplementationOnce(lost).mockImplementationOnce(lost);
  submit.mockResolvedValue({ success: true, score: 8 });
  await open();
  screen.unmount();
  render(<UnfinishedRounds go={onNavigate} />);
  // The first request fails after 5 seconds, and its repeat can't fail before 10. At 9 seconds the
  // outcome is still open, so nothing may be said yet.
  await pass(9000);
  expect(screen.queryByText(/saved/)).toBeNull();
  await pass(9000);
  screen.getByText('8 right answers');
});

test('doesn’t say that there are no rewards for a round that was continued in another tab', async () => {
  // The stored round has the same id but two answers, while the page was given only one.
  const answers = [...round.answers, { question_id: 2, answer_id: 1 }];
  // This tab only finds the second answer on the phone now.
  jest
    .spyOn(unfinishedWork, 'read')
    .mockImplementationOnce(async () => storeRound({ ...round, answers }));
  await open();
  screen.getByText('You have continued this round in another tab.');
  expect(screen.queryByText(/No rewards/)).toBeNull();
});
