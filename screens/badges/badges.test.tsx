/*
 * Tests the badge pages against a mocked server, from buying an assessment to sharing the badge.
 * Most of the cases are about lost replies: a payment must not happen twice, and answers must
 * survive until the server has marked them. Time is simulated, so each test moves the clock itself
 * to let requests, countdowns and pauses finish. The spies on the server's methods are shared
 * between tests, which is why their replies and calls are reset before they are counted.
 */
import { act, render, screen, userEvent } from '@testing-library/react-native';
import { api } from '@/api/backend';
import * as sharing from '@/member-frame/kit/share';
import { collectAlerts } from '@/services/testing/alerts';
import { comeBack } from '@/services/testing/comeBack';
import { unfinishedWork } from '@/services/unfinishedWork';
import { Unconfirmed } from '@/utils/failure';
import type { Wire } from '@/utils/json';
import { setServerTime } from '@/utils/time';
import BadgeDetail from './BadgeDetail';
import BadgeEarned from './BadgeEarned';
import BadgePurchase from './BadgePurchase';
import BadgeTest from './BadgeTest';

const alerts = collectAlerts();

const detail = jest.spyOn(api, 'getBadgeDetail');
/**
 * Without a state, `user_badge` is undefined and the badge counts as not bought. The badge has no
 * `passing_score`, so the pages use their default of 70%. Calling this again in the middle of a
 * test changes what the server says from then on.
 */
const mockBadge = (state?: string) =>
  detail.mockResolvedValue({
    success: true,
    badge: { id: 5, name: 'Tech Wizard', price_credits: 80 },
    user_badge: state && { state },
  });

beforeEach(() => {
  jest.useFakeTimers();
  // Sets the server's time from the simulated clock, as the countdown of a question ends at a
  // moment in server time.
  setServerTime(new Date().toUTCString(), 0);
  // Work left over from one test would otherwise open the next one with unsent answers or an open
  // payment.
  unfinishedWork.store.set({});
  detail.mockReset();
  // The balance equals the price of 80, so one payment leaves exactly 0 and a second deduction
  // would be noticed.
  jest.spyOn(api, 'getCoinWallet').mockResolvedValue({ balance: 80 });
});

/**
 * User events wait between their steps. With simulated timers they would hang unless they advance
 * the clock themselves.
 */
const user = userEvent.setup({ advanceTimers: jest.advanceTimersByTime });
const press = (name: string) => user.press(screen.getByRole('button', { name }));
/**
 * The async `act` also lets pending promises and the state updates after them finish, so even
 * `pass(0)` is useful.
 */
const pass = (ms: number) => act(async () => jest.advanceTimersByTime(ms));

async function open(Page: typeof BadgePurchase | typeof BadgeTest | typeof BadgeDetail) {
  const go = jest.fn();
  const props = { onNavigate: go, onBack: jest.fn(), onBalanceChange: jest.fn() };
  render(<Page params={{ badgeId: 5, badgeName: 'Tech Wizard' }} {...props} />);
  // Lets the first request finish, so that a test starts with the loaded page.
  await pass(0);
  return go;
}

// The columns are the server's state, the button on the detail page and the button on the purchase
// page. "failed" costs the full price again, while "paid" and "testing" lead to the test without a
// payment.
test.each([
  [undefined, 'Purchase · 80 credits', 'Pay 80 Coins & Start Assessment'],
  ['failed', 'Retake', 'Pay 80 Coins & Start Assessment'],
  ['paid', 'Take the test', 'Start Assessment'],
  ['testing', 'Take the test', 'Start Assessment'],
  ['passed', '✓ Earned', '✓ Earned'],
])('a badge in state %p offers one step', async (state, onDetail, onPurchase) => {
  mockBadge(state);
  await open(BadgeDetail);
  expect(screen.getByRole('button', { name: onDetail })).toBeOnTheScreen();
  screen.unmount();
  await open(BadgePurchase);
  expect(screen.getByRole('button', { name: onPurchase })).toBeOnTheScreen();
});

test('pays once for an assessment after a lost reply, and takes its fee off the balance once', async () => {
  mockBadge();
  // The payment works, but its reply is lost: the badge is "paid" before the error is thrown. The
  // page can learn of the success only by reading the badge again.
  const buy = jest.spyOn(api, 'purchaseBadge').mockImplementation(async () => {
    mockBadge('paid');
    throw new Unconfirmed('Connection lost.');
  });
  await open(BadgePurchase);
  await press('Pay 80 Coins & Start Assessment');
  await pass(5_000);
  expect(alerts.map(({ title }) => title)).toEqual(['Assessment Unlocked']);
  expect(screen.getByText('0 coins')).toBeOnTheScreen();
  // From here on, the wallet has the fee taken off as well. The page must still show 0 and not
  // subtract the 80 a second time.
  jest.spyOn(api, 'getCoinWallet').mockResolvedValue({ balance: 0 });
  await comeBack();
  await pass(0);
  expect(screen.getByText('0 coins')).toBeOnTheScreen();
  await press('Start Assessment');
  expect(buy).toHaveBeenCalledTimes(1);
});

test('doesn’t pay again while nobody knows whether the first payment worked', async () => {
  mockBadge();
  // The reset drops the calls counted in the test before; otherwise the final count would include
  // them.
  const buy = jest
    .spyOn(api, 'purchaseBadge')
    .mockReset()
    .mockImplementation(async () => {
      // Reading the badge fails too, so nothing can tell whether the payment went through. The
      // second press must not send another one.
      detail.mockResolvedValue({ success: false, error: 'Not now.' });
      throw new Unconfirmed('Connection lost.');
    });
  await open(BadgePurchase);
  for (const _ of [1, 2]) {
    await press('Pay 80 Coins & Start Assessment');
    await pass(5_000);
  }
  expect(buy).toHaveBeenCalledTimes(1);
});

/** Answers the first of two questions, lets the time for the second one run out, and submits. */
async function answerAll() {
  mockBadge('paid');
  const options = [{ id: 'yes', text: 'Yes' }];
  jest.spyOn(api, 'startAssessment').mockResolvedValue({
    success: true,
    attempt_id: 't-9',
    questions: [
      { id: 1, text: 'First', answers: options },
      { id: 2, text: 'Second', answers: options },
    ],
  });
  await open(BadgeTest);
  await press('Begin Assessment');
  // Only the first question gets an answer. The second one is left alone so that its time runs
  // out.
  await user.press(screen.getByRole('radio', { name: /Yes$/ }));
  // These waits match the constants in `Questions`: 800 ms after an answer, 8 seconds for a
  // question and 1,200 ms after the time has run out. The last wait ends the test and submits the
  // answers.
  await pass(800);
  expect(screen.getByText('Second')).toBeOnTheScreen();
  await pass(8_000);
  expect(screen.getByText("Time's up — moving on")).toBeOnTheScreen();
  await pass(1_200);
}

const submit = jest.spyOn(api, 'submitAssessment');

test('keeps unsent answers until the server has marked them, even after a restart', async () => {
  submit.mockReset().mockRejectedValueOnce(new Unconfirmed('Connection lost.'));
  submit.mockResolvedValue({ success: true, correct: 2, total: 2, passed: true });
  await answerAll();
  expect(screen.getByText('We don’t have your result yet')).toBeOnTheScreen();
  screen.unmount();
  // With the page unmounted and this store emptied, the answers have to come back from somewhere
  // else when the page opens again.
  unfinishedWork.store.set({});
  await open(BadgeTest);
  expect(screen.queryByText('Begin Assessment')).toBeNull();
  await press('Send again');
  expect(screen.getByText('Assessment Passed!')).toBeOnTheScreen();
  // The 0 stands for the question whose time ran out. It is sent as well, so there is one entry
  // for each question.
  const answers = [
    { question_id: 1, answer_id: 'yes' },
    { question_id: 2, answer_id: 0 },
  ];
  // Both requests must carry the same attempt and the same answers: sending again repeats the
  // submission and doesn't start a new one.
  expect(submit.mock.calls).toEqual([
    ['t-9', answers],
    ['t-9', answers],
  ]);
});

test('says why the server can’t mark the answers now, but not if the reply was lost', async () => {
  const why = 'We are marking no assessments until 18:00.';
  submit.mockReset().mockResolvedValue({ success: true, passed: true });
  // The three errors are used up in order, the first by `answerAll` and the others by the first
  // two presses. The third press gets the success set above.
  for (const error of [new Error(why), new Unconfirmed('Connection lost.'), new Error(why)]) {
    submit.mockRejectedValueOnce(error);
  }
  await answerAll();
  // The reason is shown after the first and third error, but a lost connection gives the member no
  // reason to read.
  for (const isShown of [true, false, true]) {
    expect(screen.getByText('We don’t have your result yet')).toBeOnTheScreen();
    expect(screen.queryAllByText(why)).toHaveLength(isShown ? 1 : 0);
    expect(screen.queryByText(/lost/)).toBeNull();
    await press('Send again');
    await pass(5_000);
  }
  expect(screen.getByText('Assessment Passed!')).toBeOnTheScreen();
});

test.each([
  ['passed', 'Assessment Passed!'],
  ['failed', 'We have marked your answers — need 70% to pass. Study and try again.'],
  ['paid', 'Begin Assessment'],
])('after a lost reply, a refusal shows the real state: %s', async (state, text) => {
  submit.mockReset().mockRejectedValueOnce(new Unconfirmed('Connection lost.'));
  // A reply without `success` is a refusal, which makes the page look up the badge's state.
  submit.mockResolvedValue({ error: 'This attempt is closed.' });
  await answerAll();
  // Has to follow `answerAll`, which sets the state to "paid" itself.
  mockBadge(state);
  await press('Send again');
  expect(screen.getByText(text)).toBeOnTheScreen();
  const words = 'This attempt is closed.\n\nYour assessment is still paid for.';
  // Only the paid case raises an alert. In the other two, the state already gives the result, so
  // the refusal isn't mentioned.
  expect(alerts.map(({ message }) => message)).toEqual(state === 'paid' ? [words] : []);
  screen.unmount();
  // In all three cases nothing is left to send, so the page starts with the rules again.
  await open(BadgeTest);
  expect(screen.getByText('Begin Assessment')).toBeOnTheScreen();
});

test('shares the score of a badge only if it is known, and never shares a sample', async () => {
  const share = jest.spyOn(sharing, 'bvShare').mockResolvedValue(undefined);
  const earned = (params: Wire) => <BadgeEarned params={params} onNavigate={jest.fn()} />;
  const { rerender } = render(earned({ badgeName: 'Chef' }));
  await press('Share');
  rerender(earned({ badgeName: 'Chef', score: 85 }));
  await press('Share');
  // The first call was made without a score, the second with 85.
  const [[withoutScore], [withScore]] = share.mock.calls as [[object], [object]];
  expect(withoutScore).toMatchObject({ message: expect.not.stringMatching(/score|%/i) });
  expect(withScore).toMatchObject({ message: expect.stringContaining('Score: 85%') });
  rerender(earned({}));
  expect(screen.queryByRole('button', { name: 'Share' })).toBeNull();
});

test('calls a badge without details a sample', () => {
  const { rerender } = render(<BadgeEarned params={{}} onNavigate={jest.fn()} />);
  expect(screen.getByText('Sample data preview')).toBeOnTheScreen();
  rerender(<BadgeEarned params={{ badgeName: 'Chef' }} onNavigate={jest.fn()} />);
  expect(screen.queryByText('Sample data preview')).toBeNull();
});
