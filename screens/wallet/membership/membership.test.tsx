/*
 * Runs the membership page through buying a plan, with three API calls replaced by mocks and the
 * clock replaced by fake timers. A test usually opens the page, chooses Standard, sends the M-Pesa
 * prompt, and then moves the clock so that the page asks for the payment's status. The mocks, the
 * clock and the store of unfinished work are shared, so they are set up again before each test.
 * Replies have to be set before the clock passes the moment when the page asks for them. The cases
 * cover full and partial payment from earnings, a cancelled prompt, silence from M-Pesa, lost
 * replies, and leaving in the middle of a payment.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { api } from '@/api/backend';
import { toPlans } from '@/member-frame/data/memberships';
import Membership from '@/screens/wallet/Membership';
import { unfinishedWork } from '@/services/unfinishedWork';
import { Unconfirmed } from '@/utils/failure';
import type { Reply } from '@/utils/reply';
import { featuresOf, shillingsFor } from './plans';

/**
 * Both paid plans cost 130 shillings per dollar (650 / 5 and 1040 / 8), which the shilling amounts
 * expected below depend on.
 */
const TIERS = [
  { code: 'free', name: 'Free', is_free: true },
  { code: 'standard', name: 'Standard', price_usd: 5, price_kes: 650, features: ['Tasks'] },
  { code: 'premium', name: 'Premium', price_usd: 8, price_kes: 1040, feature_rows: [] },
];
/**
 * Stands for a request whose outcome is unknown: the server may have taken it although no reply
 * arrived.
 */
const LOST = new Unconfirmed('Connection lost.');

const tiers = jest.spyOn(api, 'membershipTiers');
const purchase = jest.spyOn(api, 'membershipPurchase');
const status = jest.spyOn(api, 'membershipPurchaseStatus');
// The store of unfinished work is a module that outlives a single test, so a payment left pending
// by one test could otherwise show up in the next. The mocks are reset because several tests count
// calls.
beforeEach(async () => {
  jest.useFakeTimers();
  await unfinishedWork.forgetMember();
  tiers.mockReset();
  purchase.mockReset().mockResolvedValue({ membership_id: 9 });
  // A payment stays pending by default, so a test that needs an outcome has to set it.
  status.mockReset().mockResolvedValue({ state: 'pending', payment_state: 'pending' });
});

/**
 * Moves the fake clock inside `act`, so React applies the updates that follow. With 0 ms it still
 * lets promises that are already resolved run on, which is how a mocked reply reaches the screen.
 */
const pass = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));
const expectText = (text: string | RegExp) => expect(screen.getByText(text)).toBeOnTheScreen();
const button = (name: string | RegExp) => screen.getByRole('button', { name });
const press = async (name: string | RegExp) => {
  fireEvent.press(button(name));
  await pass();
};

/**
 * `cash_usd` is what the earnings can contribute, and `current` is the plan the member already
 * has. The reply must be set before the render, because the page loads the plans when it appears.
 */
async function open(cash_usd = 0, current?: object) {
  tiers.mockResolvedValue({ ok: true, tiers: TIERS, current, earnings: { cash_usd } });
  render(<Membership onNavigate={jest.fn()} onBack={jest.fn()} />);
  await pass();
}
async function choose(cash_usd = 0) {
  await open(cash_usd);
  await press(/^Choose Standard/);
}
const type = (phone: string) => fireEvent.changeText(screen.getByLabelText('M-Pesa number'), phone);
/**
 * The spaces around the number are deliberate: the request must carry it trimmed, while the field
 * keeps what was typed.
 */
async function prompt() {
  type(' 0712 345 678 ');
  await press('Send M-Pesa prompt');
}

async function closeSheet() {
  // More than one button can be called “Close”, and the last one is pressed. The cast is there
  // because `at` may return undefined by its type.
  fireEvent.press(screen.getAllByRole('button', { name: 'Close' }).at(-1) as never);
  await pass();
}

test.each([
  [5, 650],
  [3, 390],
  [0.001, 1],
  [0, 0],
])('with $%d left to pay, M-Pesa asks for KSh %d', (due, shillings) => {
  // Skips the free plan and takes Standard. At 130 shillings per dollar, $3 gives 390, while
  // $0.001 gives 0.13, which rounds to 0 and is raised to 1.
  const [, tier] = toPlans({ tiers: TIERS }).tiers;
  expect(tier && shillingsFor(tier, due)).toBe(shillings);
  expect(tier && featuresOf(tier)).toEqual([{ text: 'Tasks', included: true }]);
});

test('marks the member’s plan, and doesn’t sell it again', async () => {
  await open(0, { code: 'standard', name: 'Standard' });
  expectText('Current: Standard');
  expectText('CURRENT');
  expect(screen.queryByRole('button', { name: /^Choose Standard/ })).toBeNull();
  expect(button(/^Choose Premium/)).toBeOnTheScreen();
});

test('pays from the earnings if they cover the plan, without a phone number', async () => {
  await choose(42);
  expectText(/^Nothing to pay/);
  // $42 less the $5 price leaves $37, which is below the $40 floor, so the rest is locked again.
  expectText('The other $37.00 will be locked until Task Earnings reaches $40.00 again.');
  purchase.mockResolvedValue({ covered_by_earnings: true, membership_id: 9 });
  await press('Activate Standard');
  expect(purchase).toHaveBeenCalledWith('standard', '');
  expectText('Your earnings covered Standard in full — nothing to pay.');
  // One call loaded the page, and the second fetched the plans again after the activation.
  expect(tiers).toHaveBeenCalledTimes(2);
  // A plan paid from earnings has no M-Pesa payment to wait for, so even a minute later no status
  // may have been requested.
  await pass(60_000);
  expect(status).not.toHaveBeenCalled();
});

test('asks M-Pesa for the rest, and shows the form again after a cancelled prompt', async () => {
  await choose(2);
  expectText(/^KSh 390/);
  expectText(
    '$2.00 of it is covered by your earnings, so M-Pesa will ask for the remaining $3.00.',
  );
  type('0712 345 ');
  expect(button('Send M-Pesa prompt')).toBeDisabled();
  await prompt();
  expect(purchase).toHaveBeenCalledWith('standard', '0712 345 678');
  expectText('Waiting for your approval');
  // Answers just the next status check. Later checks fall back to the pending reply from
  // `beforeEach`, so the second attempt doesn't start out cancelled.
  status.mockResolvedValueOnce({ payment_state: 'cancel' });
  await pass(3_000);
  expectText('Payment not completed');
  await press('Try again');
  // The form returns with the number exactly as typed, so the member needn't enter it again.
  expect(screen.getByLabelText('M-Pesa number')).toHaveDisplayValue(' 0712 345 678 ');
  await press('Send M-Pesa prompt');
  status.mockResolvedValueOnce({ state: 'active', receipt: 'SAB1', earnings_drawn: 2 });
  await pass(3_000);
  expectText('You are on Standard. Receipt SAB1. Your earnings covered $2.00 of $5.00.');
  expect(tiers).toHaveBeenCalledTimes(2);
});

test('“Try again” checks the same payment if M-Pesa has not replied', async () => {
  await choose();
  await prompt();
  // One check every 3 seconds makes 30 checks in 90 seconds, after which the page stops waiting.
  await pass(90_000);
  expect(status).toHaveBeenCalledTimes(30);
  expectText(/^We did not hear back from M-Pesa/);
  expect(screen.queryByText('Payment not completed')).toBeNull();
  await press('Try again');
  status.mockResolvedValue({ state: 'active' });
  await pass(3_000);
  expectText('You are on Standard. Receipt confirmed.');
  expect(status).toHaveBeenLastCalledWith(9);
  // A second purchase here could charge the member twice, so “Try again” may do no more than
  // resume the checks for payment 9.
  expect(purchase).toHaveBeenCalledTimes(1);
});

test('asks the member before it repeats a request whose reply was lost', async () => {
  await choose();
  purchase.mockRejectedValueOnce(LOST);
  await prompt();
  // The plans still show no current plan at this point, so the lost request stays unconfirmed.
  await pass(3_000);
  expectText('Not confirmed yet');
  const alert = jest.spyOn(Alert, 'alert');
  await press('Try again');
  expect(purchase).toHaveBeenCalledTimes(1);
  // The third argument of `Alert.alert` is the list of buttons, and the last one confirms. It is
  // pressed by hand inside `act`, because the press starts the second purchase.
  await act(async () => void alert.mock.calls[0]?.[2]?.at(-1)?.onPress?.());
  await pass(3_000);
  expectText('Waiting for your approval');
  expect(purchase).toHaveBeenCalledTimes(2);
});

test('counts a request with a lost reply as done if the member has the plan', async () => {
  await choose();
  purchase.mockRejectedValueOnce(LOST);
  await prompt();
  const current = { code: 'standard', name: 'Standard' };
  // Set after the request was lost, so the next look at the plans finds Standard as the current
  // one and settles the question.
  tiers.mockResolvedValue({ ok: true, tiers: TIERS, current });
  await pass(3_000);
  expectText('You are on Standard. Receipt confirmed.');
  expect(purchase).toHaveBeenCalledTimes(1);
});

test('shows the running request when the sheet is opened again', async () => {
  await choose();
  // The promise hands its resolver to `answer`, which keeps the request running until the test
  // decides to reply. The empty function is replaced at once, since a promise calls its executor
  // synchronously.
  let answer = (_: Reply) => {};
  purchase.mockReturnValueOnce(new Promise((done) => (answer = done)));
  await prompt();
  expectText('Sending the request…');
  await closeSheet();
  await press(/^Choose Standard/);
  expectText('Sending the request…');
  await act(async () => answer({ membership_id: 9 }));
  expectText('Waiting for your approval');
  status.mockResolvedValue({ state: 'active', receipt: 'SAB1' });
  await pass(3_000);
  expectText('You are on Standard. Receipt SAB1.');
  expect(purchase).toHaveBeenCalledTimes(1);
});

/** Leaves the page and opens it again. */
async function leavePage() {
  // The second `open` renders a new page, so whatever it knows about the payment must have been
  // kept outside the old one.
  screen.unmount();
  await open();
}

test.each([
  ['after the sheet was closed', closeSheet],
  ['after the page was left', leavePage],
])('loads the plans again if a payment is approved %s', async (_, leave) => {
  await choose();
  await prompt();
  await leave();
  // Forgets the calls made so far, including the one from opening the page again, but keeps the
  // mocked reply. The next 3 seconds then show that a pending payment causes no reload.
  tiers.mockClear();
  await pass(3_000);
  expect(tiers).not.toHaveBeenCalled();
  status.mockResolvedValue({ state: 'active' });
  const current = { code: 'standard', name: 'Standard' };
  tiers.mockResolvedValue({ ok: true, tiers: TIERS, current });
  await pass(3_000);
  expectText('Current: Standard');
  // Once the approval has been seen, the checks must end: 10 seconds would leave room for three
  // more.
  status.mockClear();
  await pass(10_000);
  expect(status).not.toHaveBeenCalled();
});
