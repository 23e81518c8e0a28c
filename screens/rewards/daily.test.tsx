/*
 * Runs the rewards, streak and daily challenge screens against mocked server calls and a fake
 * clock. A test sets the server's replies, opens a screen with `open`, presses buttons, and lets
 * time go by with `pass`, without which no timer fires. Most cases are about lost replies: a
 * claim, a round or a freeze that may have gone through mustn't be done twice, and a failed load
 * mustn't look like a real state. The mocks are shared by all tests, so each sets the replies it
 * needs.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { currentIdempotencyKey } from '@/api/request';
import { answerAlert, collectAlerts } from '@/services/testing/alerts';
import { Unconfirmed } from '@/utils/failure';
import type { Reply } from '@/utils/reply';
import { setServerTime } from '@/utils/time';
import DailyChallengeScreen from './DailyChallenge';
import RewardsScreen from './Rewards';
import StreakScreen from './Streak';

const status = jest.spyOn(api, 'getDailyRewards');
const claim = jest.spyOn(api, 'claimDailyReward');
const call = jest.spyOn(api, 'call');
/**
 * This mock isn't among those reset before each test, so a freeze count set by one test stays for
 * those after it.
 */
const read = jest.spyOn(api, 'read').mockResolvedValue({ freeze_count: 0 });
jest.spyOn(api, 'getCoinWallet').mockResolvedValue({});
const go = jest.fn();
const alerts = collectAlerts();

beforeEach(() => {
  jest.useFakeTimers();
  // Has to follow `useFakeTimers`, so that the server's time is taken from the fake clock and both
  // move on from the same moment.
  setServerTime(new Date().toUTCString(), 0);
  for (const mock of [status, claim, call, go]) mock.mockReset();
});

/**
 * The async variant also lets promise callbacks run between timers, and `act` applies the
 * resulting updates. `pass(0)` is enough to render replies that are already there.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
/**
 * Fails unless exactly one button has this name, so each press also checks that the button is
 * offered.
 */
const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));

async function open(Screen: typeof StreakScreen | typeof DailyChallengeScreen) {
  render(<Screen onNavigate={go} onBack={() => undefined} />);
  await pass(0);
}

test('doesn’t send a claim again from another page while the first one has no reply', async () => {
  status.mockResolvedValue({ can_claim: true, next_day: 3, next_reward: 150 });
  // The promise below swaps this stub for its own resolver as soon as it is created. The test can
  // then hold the reply back until both pages have been used.
  let deliverReply = (_: Reply) => {};
  claim.mockReturnValueOnce(new Promise((done) => (deliverReply = done)));
  await open(RewardsScreen);
  press(/Claim Reward/);
  await pass(0);
  // The first page is gone while its claim is still pending. The second page must wait for that
  // same claim instead of sending its own.
  screen.unmount();
  await open(StreakScreen);
  press(/Claim/);
  await pass(1000);
  expect(claim).toHaveBeenCalledTimes(1);
  await act(async () => deliverReply({ success: true, day: 3, coins: 150 }));
  expect(alerts).toMatchObject([{ message: 'Your daily reward was claimed.' }]);
});

test.each([RewardsScreen, StreakScreen])(
  'doesn’t show a reward as claimed after a lost connection',
  async (Screen) => {
    status.mockRejectedValue(new Error('Connection lost'));
    await open(Screen);
    // A failed load says nothing about the claim, so it mustn't be treated like `can_claim:
    // false`.
    expect(screen.queryByText(/Claimed Today/)).toBeNull();
    status.mockResolvedValue({ can_claim: true });
    press('Try again');
    await pass(0);
    // The pattern covers the wording of both screens.
    screen.getByRole('button', { name: /Claim (Reward|Today)/ });
  },
);

test('doesn’t show a streak as lost if it can’t be loaded', async () => {
  status.mockRejectedValue(new Error('Connection lost'));
  await open(DailyChallengeScreen);
  // Both figures show a dash, since a 0 would tell the member that the streak is over.
  expect(screen.getAllByText('—')).toHaveLength(2);
  expect(screen.queryByText('0')).toBeNull();
});

test('finds a claim whose reply was lost, and doesn’t send it again', async () => {
  status.mockResolvedValue({ can_claim: true, next_day: 3, next_reward: 150 });
  await open(RewardsScreen);
  claim.mockRejectedValue(new Unconfirmed('Connection lost'));
  press(/Claim Reward/);
  // Set after the press, so that the lookup following the lost reply sees the claim as done. This
  // status names no reward: the 150 in the message can only stem from the status loaded before the
  // claim.
  status.mockResolvedValue({ can_claim: false, streak: 3 });
  await pass(5000);
  expect(alerts).toMatchObject([{ message: 'Day 3 reward: 150 Gold' }]);
  expect(claim).toHaveBeenCalledTimes(1);
  screen.getByText('Day 3 complete. Come back tomorrow for Day 4!');
});

// Each row is a reply and the texts it must lead to. Without `can_claim` the day counts as
// claimed. The multiplier is 2.0 on day 30 and still 2.0 on day 45. An amount sent as
// `next_reward` goes onto the button, as the 500 in the last row shows.
test.each<[Reply, ...string[]]>([
  [{ current_day: 0, can_claim: true }, 'Start today', 'Claim Today +5 🌟', '1.0x coins'],
  [{ current_day: 1 }, '1 day strong', '✅ Claimed Today', '1.0x coins'],
  [{ current_day: 30, can_claim: true }, '30 days strong', 'Claim Today +5 🌟', '2.0x coins'],
  [{ current_day: 45, can_claim: true }, '45 days strong', 'Claim Today +50 🌟', '2.0x coins'],
  [{ current_day: 6, can_claim: true, next_reward: 500 }, '6 days strong', 'Claim Today +500 🌟'],
])('the streak for %j', async (reply, ...texts) => {
  status.mockResolvedValue(reply);
  await open(StreakScreen);
  for (const text of texts) screen.getByText(text);
});

test('starts the daily challenge only once, and without a fee', async () => {
  // One second before midnight in Kenya.
  jest.setSystemTime(Date.UTC(2026, 0, 5, 20, 59, 59));
  // Needed again, because the server time set before the test belongs to the clock as it was then.
  setServerTime(new Date().toUTCString(), 0);
  status.mockResolvedValue({});
  await open(DailyChallengeScreen);
  screen.getByText('+30');
  screen.getByText('Resets in 0h 0m 1s');
  await pass(1000);
  screen.getByText('Resets in 24h 0m 0s');

  // A success without questions can't be played, so it must end in an alert and leave the button
  // usable.
  call.mockResolvedValue({ success: true, attempt_id: 8 });
  press('Play Free');
  await pass(1000);
  expect(alerts).toMatchObject([{ message: 'Could not start daily challenge' }]);

  const questions = [{ id: 1 }];
  call.mockResolvedValue({ success: true, attempt_id: 8, questions });
  press('Play Free');
  press('Play Free');
  await pass(1000);
  // One call for the failed start and one for the two quick presses together.
  expect(call).toHaveBeenCalledTimes(2);
  expect(go).toHaveBeenCalledWith('quiz-play', {
    configId: 0,
    categoryName: 'Daily Challenge',
    quizData: { questions },
    entryFee: 0,
    attemptId: 8,
  });
});

test('starts the daily challenge with the same key again after a lost reply', async () => {
  status.mockResolvedValue({});
  await open(DailyChallengeScreen);
  const keys: string[] = [];
  // Only the first call loses its reply. The key is read during the call, so the list shows what
  // each request was sent with.
  call.mockImplementation(async () => {
    keys.push(currentIdempotencyKey());
    if (keys.length === 1) throw new Unconfirmed('Connection lost');
    return { success: true, attempt_id: 8, questions: [{ id: 1 }] };
  });
  press('Play Free');
  await pass(5_000);
  press('Play Free');
  await answerAlert(alerts, 'Go on anyway');
  await pass(5_000);
  // Proves two things at once: there were exactly two requests, and the second reused the key of
  // the first. A server can thus recognise the repeat.
  expect(keys).toEqual([keys[0], keys[0]]);
  expect(go).toHaveBeenCalledTimes(1);
});

test('offers today’s free round even after the reward was claimed', async () => {
  status.mockResolvedValue({ can_claim: false, next_reward: 150, played_today: false });
  await open(DailyChallengeScreen);
  screen.getByRole('button', { name: 'Play Free' });
  screen.getByText('Gold claimed');
  // The claim and the round are independent: the reward is no longer on offer, but the round still
  // is.
  expect(screen.queryByText('+150')).toBeNull();
});

test('if the server doesn’t mention today’s round, a claimed reward means that it was played', async () => {
  status.mockResolvedValue({ can_claim: false });
  await open(DailyChallengeScreen);
  screen.getByText(/already played/);
  expect(screen.queryByRole('button', { name: 'Play Free' })).toBeNull();
});

test('finds a freeze whose reply was lost by the number that is left', async () => {
  status.mockResolvedValue({ current_day: 8, can_claim: true });
  read.mockResolvedValue({ freeze_count: 2 });
  await open(StreakScreen);
  call.mockImplementation(async () => {
    // The count drops although the call fails, as if the server had used the freeze and only the
    // reply was lost. Going from 2 to 1 is the sign that the screen has to pick up.
    read.mockResolvedValue({ freeze_count: 1 });
    throw new Unconfirmed('Connection lost');
  });
  press('Use a streak freeze, 2 left');
  await pass(4_000);
  expect(alerts.at(-1)?.message).toBe('Streak protected for today.');
  screen.getByRole('button', { name: 'Use a streak freeze, 1 left' });
  expect(call).toHaveBeenCalledTimes(1);
});

test('the free round never costs Silver, even if the day could not be loaded at first', async () => {
  // The first load fails, so the page offers the round without knowing the day. The press must
  // find out that it was already played before any start request is sent.
  status
    .mockRejectedValueOnce(new Error('Connection lost'))
    .mockResolvedValue({ can_claim: false, played_today: true });
  await open(DailyChallengeScreen);
  press('Play Free');
  await pass(1000);
  expect(call).not.toHaveBeenCalled();
  expect(alerts).toMatchObject([{ message: expect.stringContaining('already played') }]);
  expect(screen.queryByRole('button', { name: 'Play Free' })).toBeNull();
});
