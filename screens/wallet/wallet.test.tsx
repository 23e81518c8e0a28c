/*
 * Renders the wallet pages and drives them as a member would, while spies stand in for the backend
 * calls and decide what each reply contains. The spies, the list of alerts and the store of
 * unfinished work are shared by all tests, so they are set up again before each one. Time is
 * faked: a page loads, polls or looks up a lost request when a test moves the clock with `settle`.
 * Most payment tests follow one path, from a typed amount through the request to the transaction
 * list, and then check the alert, the page that opens or the idempotency key.
 */
import { act, fireEvent, render, screen, userEvent } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { currentIdempotencyKey } from '@/api/request';
import { passesFilter, toTransaction } from '@/member-frame/data/cash';
import { HistoryStep } from '@/member-frame/kit/historyStep';
import { onAlert } from '@/services/alert';
import { unfinishedWork } from '@/services/unfinishedWork';
import { amountWithCents } from '@/utils/amounts';
import { initCurrency } from '@/utils/currency';
import { Unconfirmed } from '@/utils/failure';
import { Deposit } from './deposit/Deposit';
import { Redeem } from './page/Side';
import Topup, { formatPhone } from './Topup';
import TopupStatus from './TopupStatus';
import Wallet from './Wallet';
import Withdraw from './Withdraw';
import WithdrawSuccess from './WithdrawSuccess';

/**
 * A member without restrictions. Tests spread this and add single fields, such as `can_withdraw:
 * false` or `phone_locked: true`, so a change here reaches almost every withdrawal test.
 */
const INFO = { success: true, balance: 50, deposit_wallet: 50, default_phone: '0712 345 678' };

const info = jest.spyOn(api, 'getWalletInfo');
const list = jest.spyOn(api, 'getTransactions');
const withdraw = jest.spyOn(api, 'withdraw');
// Unlike the three spies above, this one isn't reset before each test. Tests that need other costs
// queue one reply with the `Once` variants, after which this default answers again. Its numbers
// fit a withdrawal of 10: 10 - 0.1 = 9.9.
jest.spyOn(api, 'withdrawEstimate').mockResolvedValue({ success: true, fee: 0.1, net_amount: 9.9 });

/**
 * Holds the messages of the current test in the order in which they were shown. The listener below
 * keeps a reference to this array, so it must be emptied in place and not replaced.
 */
const alerts: string[] = [];
/** Presses the last button of the latest alert. */
let choose: (() => void) | undefined;
// This listener stays registered for the whole run and doesn't press anything by itself. A test
// answers a dialog by calling `choose`, or by adding a listener of its own that it stops at the
// end.
onAlert(({ message, buttons }) => {
  alerts.push(message);
  choose = buttons.at(-1)?.onPress;
});

// Fake timers must be on before a page is rendered, or its polling would run on the real clock and
// `settle` couldn't move it.
beforeEach(() => {
  jest.useFakeTimers();
  alerts.length = 0;
  // A request whose reply was lost outlives its page. Without this, the next test would start with
  // a payout or top-up that is still being looked up.
  unfinishedWork.store.set({});
  // `mockReset` also drops replies that were queued with `Once` but not used, which `mockClear`
  // would keep.
  info.mockReset().mockResolvedValue(INFO);
  list.mockReset().mockResolvedValue({ success: true, transactions: [] });
  withdraw.mockReset().mockResolvedValue({ success: true, amount: 10 });
});
/**
 * Even with 0 ms this is useful: the async variant lets pending promises finish, so replies that
 * have already resolved reach the page. `act` makes React apply the resulting state before the
 * test goes on.
 */
const settle = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));

afterEach(async () => {
  // If a reply was lost, the next payout waits until the first has been looked up.
  await settle(5_000);
  // Comes after the wait above, because `settle` can only move the clock while the timers are
  // fake.
  jest.useRealTimers();
});

/**
 * Opens the withdrawal form for a deposit wallet of 50 and chooses mobile money if the page asks
 * for a method. Pass the same `step` again to come back to the same place in the history. `leave`
 * unmounts the page but keeps whatever is stored outside it.
 */
async function openWithdraw(step?: object) {
  const go = jest.fn();
  const params = { wallet_source: 'deposit', walletInfo: { deposit_wallet: 50 } };
  const page = render(
    <HistoryStep value={step}>
      <Withdraw params={params} onNavigate={go} onBack={jest.fn()} />
    </HistoryStep>,
  );
  // User events wait between key presses. With fake timers these waits would not end unless the
  // library can move the clock itself.
  const user = userEvent.setup({ advanceTimers: jest.advanceTimersByTime });
  // `queryByRole` gives null where `getByRole` would throw, so this also works if the page opens
  // without asking for a method.
  const mobile = screen.queryByRole('button', { name: /^Mobile Money/ });
  if (mobile) await user.press(mobile);
  // Fills in the amount, presses the button and lets the reply arrive without moving the clock.
  // Lookups that run on a timer need another `settle` afterwards. The button must be called
  // “Withdraw $…” at this point, so this fails while a payout is still shown as “Processing...”.
  const pay = async (amount: string) => {
    // Typing appends to what is there. After an earlier payment of 10, typing 10 again without
    // clearing could give 1010.
    await user.clear(screen.getByLabelText('Amount to withdraw (USD)'));
    await user.type(screen.getByLabelText('Amount to withdraw (USD)'), amount);
    await user.press(screen.getByRole('button', { name: /^Withdraw \$/ }));
    await settle();
  };
  return { go, user, pay, leave: page.unmount };
}

test('keeps the typed phone number when the stored one loads later', async () => {
  // The promise runs its callback at once, so `arrive` is the real resolver before the page asks
  // for the wallet. The initial function only satisfies the type checker.
  let arrive: (reply: typeof INFO) => void = () => undefined;
  info.mockReturnValue(new Promise((done) => (arrive = done)));
  const { user, pay } = await openWithdraw();
  await user.type(screen.getByLabelText('Phone Number'), '0799000111');
  // The stored number, 0712 345 678, comes after the member has typed another one. If the page
  // filled it in now, the money would go to the wrong phone.
  await act(async () => arrive(INFO));
  await pay('10');
  expect(withdraw).toHaveBeenCalledWith(10, '0799000111', 'deposit', { method: 'mobile' });
});

test('only pays to a complete PayPal address', async () => {
  const { user, pay } = await openWithdraw();
  await user.press(screen.getByRole('button', { name: '← Change method' }));
  await user.press(screen.getByRole('button', { name: /^PayPal/ }));
  const address = screen.getByLabelText('PayPal Email');
  await user.type(address, 'wanjiku@gmail');
  await pay('10');
  // The address still lacks the dot and the ending after “gmail”. The check of all calls at the
  // end also proves that this first attempt sent nothing.
  expect(alerts).toEqual(['Enter valid PayPal email']);
  // Keyboards add a space after a word that they complete.
  await user.type(address, '.com ');
  await pay('10');
  const details = { method: 'paypal', paypal_email: 'wanjiku@gmail.com' };
  // Compares the whole list of calls, so a second payout would fail the test too. The phone number
  // doesn't matter for PayPal, but it must not be null or undefined.
  expect(withdraw.mock.calls).toEqual([[10, expect.anything(), 'deposit', details]]);
});

test('pays to the bank account that the member typed', async () => {
  const { user, pay } = await openWithdraw();
  await user.press(screen.getByRole('button', { name: '← Change method' }));
  await user.press(screen.getByRole('button', { name: /^Bank Account/ }));
  await user.type(screen.getByLabelText('Bank Name'), 'Equity');
  await user.type(screen.getByLabelText('Account Number'), '0123456789');
  await user.type(screen.getByLabelText('Account Holder Name'), 'Wanjiku Kamau');
  await pay('10');
  // The three typed fields under the names that the backend call expects. The leading zero of the
  // account number must survive, so it has to stay a string.
  const bank = { bank_name: 'Equity', bank_account: '0123456789', bank_holder: 'Wanjiku Kamau' };
  expect(withdraw.mock.calls).toEqual([
    [10, expect.anything(), 'deposit', { method: 'bank', ...bank }],
  ]);
});

// In the first row, 20 + 4.2 = 24.20 is offered, and the 12.5 of task earnings is left out
// although it is part of the balance. Without separate wallets, the whole balance counts. In the
// last row, no paid quiz has been played, so the prizes of 4.2 drop out and 20 remains.
test.each([
  [{ balance: 36.7, deposit_wallet: 20, pool_wallet: 4.2, task_wallet: 12.5 }, '$24.20'],
  [{ balance: 36.7 }, '$36.70'],
  // To withdraw prizes, play a paid quiz first.
  [{ balance: 24.2, deposit_wallet: 20, pool_wallet: 4.2, paid_plays: 0 }, '$20.00'],
])(
  'without a chosen wallet, shows the amount that can be withdrawn from %j',
  async (walletInfo, offered) => {
    info.mockResolvedValue({ success: true, ...walletInfo });
    const params = { balance: walletInfo.balance, walletInfo };
    render(<Withdraw params={params} onNavigate={jest.fn()} onBack={jest.fn()} />);
    await settle();
    // `getByText` throws if the text is missing, so a line like this is a check even without
    // `expect`.
    screen.getByText(offered);
  },
);

// The first row stands for an estimate that failed: `readEstimate` turns the error into null, and
// the page can't name a fee. The other sums are 9 - 0.09 = 8.91 and 8.91 - 0.45 = 8.46. Costs that
// the reply leaves out must not be mentioned.
test.each([
  [undefined, '$9.00 minus the fee'],
  [{ net_amount: 9 }, '$9.00'],
  [{ fee: 0.09, net_amount: 8.91 }, '$8.91, after a fee of $0.09'],
  [
    { fee: 0.09, tax_amount: 0.45, net_amount: 8.46 },
    '$8.46, after a fee of $0.09 and $0.45 of withholding tax',
  ],
])('says what the member receives of $9 with the costs %j: %s', async (costs, arrives) => {
  // Spying on a method that is already a spy returns the same spy, so the default estimate stays
  // in place behind the queued reply.
  const estimate = jest.spyOn(api, 'withdrawEstimate');
  if (costs) estimate.mockResolvedValueOnce({ success: true, ...costs });
  else estimate.mockRejectedValueOnce(new Error('Connection lost.'));
  const { user } = await openWithdraw();
  // A single digit, so that no shorter amount is typed first. An estimate for that could use up
  // the one queued reply.
  await user.type(screen.getByLabelText('Amount to withdraw (USD)'), '9');
  await settle(1_000);
  screen.getByText(`You will receive ${arrives}`);
});

test.each([
  [
    {},
    'Check this number carefully. After this payout, you may not be able to change it yourself.',
  ],
  [
    { phone_locked: true },
    'We can only send your payouts to this number. To change it, contact Brivano support.',
  ],
])('says how the payout number can be changed with %j: %s', async (more, notice) => {
  // `more` comes last in the spread, so the row can override the defaults.
  info.mockResolvedValue({ ...INFO, ...more });
  await openWithdraw();
  await settle();
  screen.getByText(notice);
});

test('opens a support ticket for a member who has lost their payout number', async () => {
  info.mockResolvedValue({ ...INFO, phone_locked: true, masked_phone: '0712 ••• 678' });
  const { go, user } = await openWithdraw();
  await settle();
  await user.press(screen.getByRole('button', { name: 'Contact support' }));
  // The ticket quotes the masked number from the reply. The full number, which `INFO` still
  // contains as `default_phone`, isn't what the description has to show.
  const ticket = { category: 'payment', description: expect.stringContaining('0712 ••• 678') };
  expect(go).toHaveBeenCalledWith('support-tickets', expect.objectContaining(ticket));
});

/**
 * Opens the wallet page with a total of 90, whatever `wallets` adds up to. The coin wallet is
 * empty, and the withdrawal rules come from `info`, so a test must change that spy before it calls
 * this.
 */
async function openWallet(wallets = {}) {
  jest.spyOn(api, 'getWalletBalance').mockResolvedValue({ balance: 90, wallets });
  jest.spyOn(api, 'getCoinWallet').mockResolvedValue({});
  const go = jest.fn();
  render(<Wallet onNavigate={go} onBalanceChange={jest.fn()} />);
  await settle();
  return { go, user: userEvent.setup({ advanceTimers: jest.advanceTimersByTime }) };
}

// The two rows lie on either side of the limit: with 20 transactions the link appears, with 19 it
// doesn't.
test.each([
  [19, 0],
  [20, 1],
])('with %d transactions, shows %d links to all of them', async (count, links) => {
  const transactions = Array.from({ length: count }, (_, id) => ({ id, amount: 1 }));
  list.mockResolvedValue({ success: true, transactions });
  const { go, user } = await openWallet();
  // This matches none of the transactions. The link matters most here, because the one that the
  // member looks for may be older than those on this page.
  await user.type(screen.getByLabelText('Search transactions'), 'An older one');
  screen.getByText('No transactions match');
  const buttons = screen.queryAllByRole('button', { name: 'See all transactions' });
  expect(buttons).toHaveLength(links);
  for (const button of buttons) await user.press(button);
  if (links) expect(go).toHaveBeenCalledWith('transactions');
});

test('finds a payout after its reply was lost and the page left, and doesn’t send it again', async () => {
  const first = await openWithdraw();
  await settle();
  withdraw.mockRejectedValue(new Unconfirmed('Connection lost.'));
  await first.pay('10');
  first.leave();

  // The store still holds the request that the first page made, so the new page starts out busy
  // and can't send a second payout.
  const next = await openWithdraw();
  expect(screen.getByRole('button', { name: 'Processing...' })).toBeDisabled();
  // Listed payouts have negative amounts, while the request asked for a positive 10. The lookup
  // has to compare them without the sign.
  const payout = { id: 9, type: 'withdrawal', ref: 'W9', amount: -10 };
  list.mockResolvedValue({ success: true, transactions: [payout] });
  await settle(3_000);
  expect(withdraw).toHaveBeenCalledTimes(1);
  expect(alerts).toEqual(['Your payout of $10.00 was requested.']);
  // The member has left the page that asked for this payout, so an alert is enough and the success
  // page must not open by itself.
  expect(next.go).not.toHaveBeenCalled();
});

test('shows the amount received, even if the reply only contains the amount withdrawn', async () => {
  const { go, user } = await openWithdraw();
  await user.type(screen.getByLabelText('Amount to withdraw (USD)'), '10');
  // Gives the estimate time to load. The reply to the payout has no net amount, so the 9.9 can
  // only come from there.
  await settle(1_000);
  await user.press(screen.getByRole('button', { name: /^Withdraw \$/ }));
  await settle();
  const payout = expect.objectContaining({ amount: 10, net: 9.9 });
  expect(go).toHaveBeenCalledWith('withdraw-success', payout);
});

const payoutOf = (id: number, status?: string) => ({ id, type: 'withdrawal', amount: -10, status });
/**
 * Replaces the whole list with these payouts. Tests pass the newest first.
 */
const listPayouts = (...transactions: object[]) =>
  list.mockResolvedValue({ success: true, transactions });
const proofButtons = () => screen.queryAllByRole('button', { name: /^(Share|Post) to/ });

test('says that a payout was sent only once it is, even after another one of the same amount', async () => {
  // A payout of the same amount is already listed before the new one is requested. It must not be
  // taken for the new one later, even when its status changes to done.
  listPayouts(payoutOf(1, 'pending'));
  const { go, pay, leave } = await openWithdraw();
  await pay('10');
  leave();
  // Uses the params that the form really passed on, so this also covers what the success page
  // needs to tell the two payouts apart.
  const [, params] = go.mock.calls[0];
  const page = <WithdrawSuccess params={params} onNavigate={jest.fn()} />;
  // The reference of the earlier payout only comes now.
  const earlierPayout = { ...payoutOf(1, 'done'), ref: 'W1' };
  // The new payout isn't listed yet, and the old one is done with the same amount. If the page
  // matched by amount alone, it would now claim that the money was sent.
  listPayouts(earlierPayout);
  render(page);
  await settle();
  screen.getByText('Being sent to your wallet, minus the fee');
  listPayouts(payoutOf(2, 'pending'), earlierPayout);
  await settle(3_000);
  screen.getByText('WITHDRAWAL REQUESTED');
  screen.getByText('⏳ Processing');
  expect(proofButtons()).toEqual([]);
  // One failed poll must neither change the status that is shown nor stop the polling. The change
  // to done is only seen if a later poll still runs.
  list.mockRejectedValueOnce(new Error('Connection lost.'));
  await settle(6_000);
  screen.getByText('⏳ Processing');
  listPayouts(payoutOf(2, 'done'), earlierPayout);
  await settle(12_000);
  screen.getByText('PROOF OF PAYOUT');
  screen.getByText('✓ Sent');
  expect(proofButtons()).toHaveLength(2);

  screen.unmount();
  // Now a newer payout of the same amount has failed and comes first in the list. The page must
  // stay with payout 2, which is neither the first nor the last entry.
  listPayouts(payoutOf(3, 'failed'), payoutOf(2, 'done'), earlierPayout);
  render(page);
  await settle();
  screen.getByText('✓ Sent');
});

// The check of the status ignores case. Anything that is neither a known success nor a known
// failure counts as still on its way, so the app doesn't promise money that may not have arrived.
test.each([
  ['failed', 'This payout failed'],
  ['Completed', 'Sent to your wallet'],
  // An unknown status, and none at all.
  ['held', 'Being sent to your wallet'],
  [undefined, 'Being sent to your wallet'],
])('a payout with the status %s: “%s”', async (status, words) => {
  // Payout 3 comes first and is done, with the same amount. The page has to go by the reference
  // W2, or each row would show “Sent to your wallet”.
  listPayouts(payoutOf(3, 'done'), { ...payoutOf(2, status), ref: 'W2' });
  const params = { amount: 10, net: 9.9, reference: 'W2' };
  render(<WithdrawSuccess params={params} onNavigate={jest.fn()} />);
  await settle();
  screen.getByText(words);
  expect(proofButtons()).toHaveLength(status === 'Completed' ? 2 : 0);
});

test('posts each payout to the Proof Wall under its own key, and only after a question', async () => {
  const keys: string[] = [];
  // Reads the key while the request is running, since it belongs to the current request. Then the
  // reply gets lost, so the app can't know whether the post was made.
  const post = jest.spyOn(api, 'call').mockImplementation(async () => {
    keys.push(currentIdempotencyKey());
    throw new Unconfirmed('Connection lost.');
  });
  // Payout 5 is posted twice and payout 8 once. The repeated one must reuse its key so that the
  // server can recognise it, while the other one needs its own.
  for (const id of [5, 5, 8]) {
    listPayouts(payoutOf(id, 'done'));
    const params = { amount: 10, earlierIds: [] };
    render(<WithdrawSuccess params={params} onNavigate={jest.fn()} />);
    await settle();
    const postCount = keys.length;
    fireEvent.press(screen.getByRole('button', { name: 'Post to Proof Wall' }));
    await settle(1_000);
    // Pressing the button has only asked the question so far, so the number of posts must not have
    // grown.
    expect(keys).toHaveLength(postCount);
    // The second time, the app also asks because the first reply was lost.
    for (const _ of ['post', 'go on anyway']) {
      // `void` makes the callback return nothing. Otherwise `act` might get a promise that isn't
      // awaited here.
      act(() => void choose?.());
      await settle(1_000);
    }
    screen.unmount();
  }
  // Gives `api.call` its own code back. Otherwise the lost replies would carry over to later tests
  // that use it.
  post.mockRestore();
  expect(keys).toEqual([keys[0], keys[0], expect.not.stringContaining(keys[0] ?? '')]);
});

test('retries a payout with the same key, even if its costs have only loaded since', async () => {
  // The costs are unknown at the first attempt and may be known at the second. If they were part
  // of what identifies a request, the retry would get a new key and could pay twice.
  jest.spyOn(api, 'withdrawEstimate').mockRejectedValueOnce(new Unconfirmed('Connection lost.'));
  const keys: unknown[] = [];
  withdraw.mockImplementation(async () => {
    keys.push(currentIdempotencyKey());
    throw new Unconfirmed('Connection lost.');
  });
  for (const _ of ['first', 'again']) {
    const { user, leave } = await openWithdraw();
    await user.clear(screen.getByLabelText('Amount to withdraw (USD)'));
    await user.type(screen.getByLabelText('Amount to withdraw (USD)'), '10');
    await settle(5_000);
    await user.press(screen.getByRole('button', { name: /^Withdraw \$/ }));
    // The payout isn't in the list, so the lookup has to end without a result before the form can
    // be used again.
    await settle(10_000);
    leave();
  }
  // The first entry must be a string. Comparing the two keys alone would also pass if both were
  // undefined.
  expect(keys).toEqual([expect.any(String), keys[0]]);
});

test('adds up all parts of a payout whose reply was lost', async () => {
  const { go, pay } = await openWithdraw();
  await settle();
  const part = { type: 'withdrawal', ref: 'W9' };
  // One payout can be listed as several transactions with the same reference. Here 6 + 4 = 10 was
  // withdrawn and 5.94 + 3.76 = 9.70 is received.
  const transactions = [
    { ...part, id: 9, amount: -6, net: 5.94 },
    { ...part, id: 10, amount: -4, net: 3.76 },
  ];
  withdraw.mockImplementation(async () => {
    // The parts appear only once the request has been sent. If they were listed before it, they
    // would belong to an earlier payout.
    list.mockResolvedValue({ success: true, transactions });
    throw new Unconfirmed('Connection lost.');
  });
  await pay('10');
  await settle(3_000);
  const payout = expect.objectContaining({ amount: 10, net: 9.7, reference: 'W9' });
  expect(go.mock.calls).toEqual([['withdraw-success', payout]]);
});

test('doesn’t say that a payout was made or failed if it isn’t listed after a lost reply', async () => {
  const { pay } = await openWithdraw();
  await settle();
  withdraw.mockRejectedValue(new Unconfirmed('Connection lost.'));
  await pay('10');
  await settle(3_000);
  // Exactly one alert, and it leaves the result open. A claim of failure could lead the member to
  // withdraw the same money twice.
  expect(alerts).toEqual([expect.stringMatching(/can’t tell yet whether your payout of \$10.00/)]);
});

test('sends a new payout, and not the old one again, if that failed after its reply was lost', async () => {
  const keys: string[] = [];
  withdraw.mockImplementation(async () => {
    keys.push(currentIdempotencyKey());
    // The list shows the failure as soon as the reply is lost, so the result is certain within the
    // first `pay`. The next attempt is then a new payout with a new key, unlike a retry whose
    // result is unknown.
    listPayouts(payoutOf(9, 'failed'));
    throw new Unconfirmed('Connection lost.');
  });
  const { pay } = await openWithdraw();
  await pay('10');
  expect(alerts).toEqual(['Your payout of $10.00 wasn’t requested.']);
  await pay('10');
  expect(keys).toEqual([keys[0], expect.not.stringContaining(keys[0] ?? '')]);
});

test('says why a payout was refused, and loads the balance again', async () => {
  const { go, pay } = await openWithdraw();
  withdraw.mockResolvedValue({ success: false, error: 'Too much' });
  // The member has withdrawn most of it on another phone.
  info.mockResolvedValue({ ...INFO, balance: 10, deposit_wallet: 10 });
  await pay('10');
  expect(alerts).toEqual(['Too much']);
  screen.getByText('$10.00');
  withdraw.mockResolvedValue({ success: false, error: 'Play first', paywall: true });
  await pay('10');
  // A refusal with `paywall` opens another page and hands over the error as the reason. As this is
  // the only navigation, the plain refusal before it has stayed on the form.
  expect(go.mock.calls).toEqual([['earned-paywall', { reason: 'Play first' }]]);
});

test('asks members to play a paid quiz first, before they type anything', async () => {
  info.mockResolvedValue({ ...INFO, can_withdraw: false });
  const { go, user } = await openWithdraw();
  await settle();
  const buttonName = /Play a paid quiz before your first withdrawal\.$/;
  await user.press(screen.getByRole('button', { name: buttonName }));
  expect(go).toHaveBeenCalledWith('explore');
  await user.type(screen.getByLabelText('Amount to withdraw (USD)'), '10');
  // The amount is well within the balance of 50, so only the missing paid quiz can be what
  // disables the button.
  expect(screen.getByRole('button', { name: /^Withdraw \$10/ })).toBeDisabled();
});

test('doesn’t send members who must play a paid quiz first to another wallet', async () => {
  info.mockResolvedValue({ ...INFO, can_withdraw: false });
  // Task earnings of 30 are below the 40 that unlock them. The page could point to the 50 in the
  // deposit wallet, but this member can't withdraw that either.
  const { user } = await openWallet({ deposit_wallet: 50, task_wallet: 30 });
  await user.press(screen.getByRole('radio', { name: /^Task Earnings/ }));
  expect(screen.queryByText(/instead\.$/)).toBeNull();
});

test('names an amount to withdraw only if it knows whether prizes are locked', async () => {
  // Without this reply, the page knows the wallets but not whether the 4.2 of prizes are locked.
  // Naming 24.20 could promise too much. Below, `paid_plays: 0` settles it, and 20 remains.
  info.mockRejectedValueOnce(new Error('Connection lost.'));
  await openWallet({ deposit_wallet: 20, pool_wallet: 4.2 });
  expect(screen.queryByText(/available to withdraw now/)).toBeNull();
  screen.unmount();
  info.mockResolvedValue({ ...INFO, paid_plays: 0 });
  await openWallet({ deposit_wallet: 20, pool_wallet: 4.2 });
  screen.getByText('$20.00 available to withdraw now');
});

test('doesn’t suggest a paid quiz that would unlock nothing', async () => {
  // All the money is in task earnings, and 12.5 is below the 40 that they need. A paid quiz
  // wouldn't change that.
  info.mockResolvedValue({ balance: 12.5, task_wallet: 12.5, can_withdraw: false });
  await openWithdraw();
  await settle();
  expect(screen.getByText(/^You have no unlocked money yet/)).toBeOnTheScreen();
  expect(screen.queryByRole('button', { name: /paid quiz/ })).toBeNull();
});

test('fills in the amount that was chosen on the wallet page', async () => {
  const params = { amount: 3.35, wallet_source: 'deposit', walletInfo: { deposit_wallet: 50 } };
  render(<Withdraw params={params} onNavigate={jest.fn()} onBack={jest.fn()} />);
  await settle();
  expect(screen.getByLabelText('Amount to withdraw (USD)').props.value).toBe('3.35');
});

// Task earnings are 64.07. Taking 24.07 leaves exactly 40.00, which stays unlocked; one cent more
// leaves 39.99, which is locked. Taking everything leaves nothing to warn about. Without a chosen
// wallet, the deposit of 10 is used first: of 34.08, 24.08 comes from task earnings, so again
// 39.99 is left.
test.each([
  ['24.07', 'task', undefined],
  ['24.08', 'task', '$39.99'],
  ['64.07', 'task', undefined],
  // From all unlocked wallets, in their order.
  ['10.00', undefined, undefined],
  ['34.08', undefined, '$39.99'],
  ['74.07', undefined, undefined],
])(
  'warns that the rest will be locked after a withdrawal of %s from %s: %s',
  async (typed, from, rest) => {
    info.mockResolvedValue({
      balance: 79.07,
      deposit_wallet: 10,
      task_wallet: 64.07,
      plendo_wallet: 5,
    });
    const params = { wallet_source: from, amount: typed };
    render(<Withdraw params={params} onNavigate={jest.fn()} onBack={jest.fn()} />);
    await settle(1_000);
    const warning = screen.queryByText(
      / will be locked until Task Earnings reaches \$40\.00 again\.$/,
    );
    // Without a `rest`, both sides are undefined, so the same line also checks that there is no
    // warning.
    expect(warning?.props.children).toEqual(rest && expect.stringContaining(`The other ${rest} `));
  },
);

test('keeps the typed amount if the member comes back, and clears it after the payout', async () => {
  // All three visits share this one object, which is how the form finds the amount again.
  const step = {};
  const readAmount = () => screen.getByLabelText('Amount to withdraw (USD)').props.value;
  const first = await openWithdraw(step);
  // The payout is refused and the member is sent to another page. Nothing was paid, so the amount
  // must still be there on the way back.
  withdraw.mockResolvedValueOnce({ success: false, error: 'Play first', paywall: true });
  await first.pay('10');
  first.leave();
  const second = await openWithdraw(step);
  expect(readAmount()).toBe('10');
  await second.pay('10');
  expect(second.go).toHaveBeenCalledWith('withdraw-success', expect.anything());
  second.leave();
  await openWithdraw(step);
  expect(readAmount()).toBe('');
});

// 200 is selected when the page opens, and the button shows 200 + 5 = 205. For 100 there is no
// charge.
test('adds M-Pesa’s charge to a top-up of 200 shillings, but not of 100', () => {
  render(<Topup onNavigate={jest.fn()} onForward={jest.fn()} onBack={jest.fn()} />);
  expect(screen.getByRole('button', { name: /KSh 205$/ })).toBeOnTheScreen();
  fireEvent.press(screen.getByText('100'));
  expect(screen.getByRole('button', { name: /KSh 100$/ })).toBeOnTheScreen();
});

test.each(['done', 'completed', 'success', 'paid'])(
  'opens the wallet when a top-up is “%s”',
  async (status) => {
    const topUpStatus = jest.spyOn(api, 'topUpStatus').mockResolvedValue({ status });
    // Serves as both callbacks, so the test doesn't depend on which of them the page uses.
    const go = jest.fn();
    render(
      <TopupStatus
        params={{ paymentId: 'ws_CO_7', amount: 200, phone: '' }}
        onNavigate={go}
        onForward={go}
      />,
    );
    await settle(10);
    expect(topUpStatus).toHaveBeenLastCalledWith('ws_CO_7');
    expect(screen.getByText('Top up successful!')).toBeOnTheScreen();
    // The success message stays for two seconds before the wallet opens.
    await settle(2000);
    expect(go).toHaveBeenCalledWith('wallet');
  },
);

test('still waits for a member who took long to enter the PIN', async () => {
  const status = jest.spyOn(api, 'topUpStatus').mockResolvedValue({ status: 'pending' });
  const params = { paymentId: 7, amount: 200, phone: '' };
  render(<TopupStatus params={params} onNavigate={jest.fn()} onForward={jest.fn()} />);
  await settle(10);
  // Timers don't run while M-Pesa is in front of the app.
  jest.setSystemTime(Date.now() + 45_000);
  await settle(3000);
  expect(screen.getByText('Waiting for Mobile Money...')).toBeOnTheScreen();
  status.mockResolvedValue({ status: 'done' });
  await settle(3000);
  expect(screen.getByText('Top up successful!')).toBeOnTheScreen();
});

test('sends no other prompt if the money has arrived since', async () => {
  const status = jest.spyOn(api, 'topUpStatus').mockResolvedValue({ status: 'pending' });
  const retryPayment = jest.spyOn(api, 'retryPayment');
  const topUp = jest.spyOn(api, 'topUp');
  render(
    <TopupStatus
      params={{ paymentId: 7, amount: 200, phone: '254712345678' }}
      onNavigate={jest.fn()}
      onForward={jest.fn()}
    />,
  );
  // Long enough for the page to stop waiting and offer to resend the prompt.
  await settle(34_000);
  screen.getByText(/^If you have paid, the money will still reach your wallet/);
  // The payment arrives after the last poll. The button therefore has to check the status once
  // more before it asks for money again.
  status.mockResolvedValue({ status: 'paid' });
  const user = userEvent.setup({ advanceTimers: jest.advanceTimersByTime });
  await user.press(screen.getByRole('button', { name: 'Resend' }));
  await settle();
  expect(screen.getByText('Top up successful!')).toBeOnTheScreen();
  expect(retryPayment).not.toHaveBeenCalled();
  expect(topUp).not.toHaveBeenCalled();
});

// A pending prompt can still be paid, so a refusal is only passed on. Once the prompt has failed,
// it is safe to start a new payment instead, and the member hears about that and not about the
// refusal.
test.each([
  ['pending', 0, 'Please wait a minute.'],
  ['failed', 1, 'Check your phone for the new Mobile Money prompt.'],
])(
  'if the server refuses to resend a %s prompt, starts %d new payments',
  async (status, newPayments, words) => {
    jest.spyOn(api, 'topUpStatus').mockResolvedValue({ status });
    const refusal = { success: false, error: 'Please wait a minute.' };
    jest.spyOn(api, 'retryPayment').mockResolvedValue(refusal);
    const topUp = jest.spyOn(api, 'topUp').mockResolvedValue({ success: true, payment_id: 8 });
    // The spy is shared with other tests, and its earlier calls would be counted as well.
    topUp.mockClear();
    const params = { paymentId: 7, amount: 200, phone: '254712345678' };
    render(<TopupStatus params={params} onNavigate={jest.fn()} onForward={jest.fn()} />);
    await settle(34_000);
    const user = userEvent.setup({ advanceTimers: jest.advanceTimersByTime });
    await user.press(screen.getByRole('button', { name: 'Resend' }));
    await settle();
    expect(alerts).toEqual([words]);
    expect(topUp).toHaveBeenCalledTimes(newPayments);
  },
);

test('doesn’t take an earlier top-up for the result of a resent prompt without a reply', async () => {
  await initCurrency(async () => ({ success: true, exchange_rate: 130 }));
  // At 130 shillings to the dollar, 200 shillings are about 1.54 dollars. Both entries have this
  // amount, so only their ids and statuses tell them apart.
  const earlier = { id: 1, type: 'deposit', amount: 200 / 130, status: 'Completed' };
  const open = { ...earlier, id: 2, status: 'pending' };
  list.mockResolvedValue({ success: true, transactions: [open, earlier] });
  jest.spyOn(api, 'topUpStatus').mockResolvedValue({ status: 'pending' });
  jest.spyOn(api, 'retryPayment').mockRejectedValueOnce(new Unconfirmed('Connection lost.'));
  const params = { paymentId: 7, amount: 200, phone: '254712345678' };
  render(<TopupStatus params={params} onNavigate={jest.fn()} onForward={jest.fn()} />);
  await settle(34_000);
  const user = userEvent.setup({ advanceTimers: jest.advanceTimersByTime });
  await user.press(screen.getByRole('button', { name: 'Resend' }));
  await settle(20_000);
  expect(alerts).toEqual([expect.stringMatching(/^We lost the connection/)]);
  // Now the open top-up itself is done. Until then, the completed one with the lower id must not
  // count as the result.
  list.mockResolvedValue({ success: true, transactions: [{ ...open, status: 'done' }, earlier] });
  await settle(10_000);
  expect(alerts.at(-1)).toMatch(/The money has arrived\.$/);
});

test('names the right amount if a deposit without a reply has arrived', async () => {
  await initCurrency(async () => ({ success: true, exchange_rate: 130 }));
  const deposit = { id: 1, type: 'deposit', amount: 10, status: 'Completed' };
  list.mockResolvedValue({ success: true, transactions: [deposit] });
  // A request as the app keeps it after a lost reply. `before` is empty, so no listed transaction
  // is ruled out as older, and the deposit of 10 dollars matches.
  const request = { asked: [{ dollars: 10 }, '0712345678'], key: 'k', before: [], at: 0 };
  await unfinishedWork.keep(unfinishedWork.requestName('top-up prompt'), request);
  const stop = onAlert(({ buttons }) => buttons.at(-1)?.onPress?.());
  const go = jest.fn();
  render(<Topup onNavigate={go} onForward={go} onBack={go} />);
  await settle();
  expect(go).toHaveBeenCalledWith('wallet');
  expect(alerts.join(' ')).toMatch(/for \$10\.00 was sent\. The money has arrived\./);
  // The request was made in dollars. Converting it would name an amount that the member never
  // entered.
  expect(alerts.join(' ')).not.toMatch(/KSh/);
  stop();
});

test('doesn’t take an earlier top-up for the deposit that the member is about to make', async () => {
  await initCurrency(async () => ({ success: true, exchange_rate: 130 }));
  const none = () => undefined;
  const panel = { onOpen: none, onPaid: none, onNavigate: none };
  render(<Deposit presses={0} {...panel} />);
  // The panel opens when `presses` goes up, so it has to be rendered with 0 first.
  screen.rerender(<Deposit presses={1} {...panel} />);
  const user = userEvent.setup({ advanceTimers: jest.advanceTimersByTime });
  await user.press(screen.getByRole('button', { name: '$10' }));
  await user.press(screen.getByRole('button', { name: /^Mobile money/ }));
  const topup = { id: 1, type: 'deposit', amount: 200 / 130, status: 'Completed' };
  list.mockResolvedValue({ success: true, transactions: [topup] });
  // A top-up of 200 shillings from elsewhere, while this panel is being filled in for 10 dollars.
  // Its arrival is announced with the charge included, as KSh 205, but the panel must stay where
  // it is.
  const request = { asked: [{ shillings: 200 }, '254712345678'], key: 'k', before: [], at: 0 };
  await act(() => unfinishedWork.keep(unfinishedWork.requestName('top-up prompt'), request));
  const stop = onAlert(({ buttons }) => buttons.at(-1)?.onPress?.());
  await settle(10_000);
  expect(alerts).toEqual([expect.stringMatching(/KSh 205 was sent\. The money has arrived\.$/)]);
  expect(screen.getByText('Continue to payment')).toBeOnTheScreen();
  expect(screen.queryByText('Payment received successfully!')).toBeNull();
  stop();
});

test('tells the member that a top-up has arrived before it asks for another amount', async () => {
  await initCurrency(async () => ({ success: true, exchange_rate: 130 }));
  const send = jest.spyOn(api, 'topUp').mockClear().mockRejectedValue(new Unconfirmed('Lost.'));
  render(<Topup onNavigate={jest.fn()} onForward={jest.fn()} onBack={jest.fn()} />);
  const user = userEvent.setup({ advanceTimers: jest.advanceTimersByTime });
  await user.type(screen.getByTestId('topup-phone'), '0712345678');
  await user.press(screen.getByRole('button', { name: /^Send payment request/ }));
  await settle(5_000);
  const titles: string[] = [];
  const stop = onAlert(({ title, buttons }) => {
    titles.push(title);
    // Answers only this question. Any later dialog is recorded but stays open.
    if (title !== 'Not confirmed yet') return;
    const topup = { id: 1, type: 'deposit', amount: 200 / 130 };
    // The money arrives while the question is on the screen. Pressing on must look at the list
    // again before a prompt for 500 goes out.
    list.mockResolvedValue({ success: true, transactions: [topup] });
    buttons.at(-1)?.onPress?.();
  });
  await user.press(screen.getByRole('button', { name: '500' }));
  await user.press(screen.getByRole('button', { name: /^Send payment request/ }));
  await settle(5_000);
  expect(alerts.at(-1)).toMatch(
    /^Your M-Pesa prompt for KSh 205 was sent\. The money has arrived\./,
  );
  expect(titles).toEqual(['Not confirmed yet', 'Already done']);
  // Only the first prompt was sent. The member learns of the 200 shillings first and can then
  // decide about the 500.
  expect(send).toHaveBeenCalledTimes(1);
  stop();
});

test('still opens the deposit panel if the reply to a resent prompt was lost', async () => {
  jest.spyOn(api, 'topUpStatus').mockResolvedValue({ status: 'pending' });
  jest.spyOn(api, 'retryPayment').mockRejectedValueOnce(new Unconfirmed('Connection lost.'));
  const params = { paymentId: 7, amount: 200, phone: '254712345678' };
  const page = render(<TopupStatus params={params} onNavigate={jest.fn()} onForward={jest.fn()} />);
  await settle(34_000);
  const user = userEvent.setup({ advanceTimers: jest.advanceTimersByTime });
  await user.press(screen.getByRole('button', { name: 'Resend' }));
  // Enough for the reply to get lost, but the request stays in the store after the page is gone.
  // The panel must still let the member choose a way to pay.
  await settle(4_000);
  page.unmount();
  const none = () => undefined;
  const panel = { onOpen: none, onPaid: none, onNavigate: none };
  render(<Deposit presses={0} {...panel} />);
  screen.rerender(<Deposit presses={1} {...panel} />);
  expect(screen.getByRole('button', { name: /^Mobile money/ })).toBeOnTheScreen();
});

test('says that a deposit has worked if the wallet can’t load again', async () => {
  await initCurrency(async () => ({ success: true, exchange_rate: 130 }));
  jest.spyOn(api, 'topUp').mockResolvedValue({ success: true, payment_id: 7 });
  jest.spyOn(api, 'topUpStatus').mockResolvedValue({ status: 'paid' });
  const { user } = await openWallet();
  await user.press(screen.getByRole('button', { name: 'Deposit' }));
  await user.press(screen.getByRole('button', { name: '$10' }));
  await user.press(screen.getByRole('button', { name: /^Mobile money/ }));
  await user.type(screen.getByLabelText('Mobile Number'), '0712345678');
  await user.press(screen.getByRole('button', { name: 'Continue to payment' }));
  // Set only now, because the wallet had to load once before. The deposit itself succeeds, so the
  // failed reload must not look like a failed payment.
  jest.spyOn(api, 'getWalletBalance').mockRejectedValue(new Error('Connection lost.'));
  await settle(3_000);
  // The panel closes two seconds later, and the wallet loads again.
  await settle(2_000);
  await settle();
  screen.getByText(/^That worked/);
});

test('lets members with enough diamonds redeem them on a phone', async () => {
  jest.spyOn(api, 'getWalletBalance').mockResolvedValue({ success: true, balance: 0 });
  // One diamond short of `REDEEMED_DIAMONDS`. The count is still shown, but there is no button to
  // redeem it.
  const coins = jest.spyOn(api, 'getCoinWallet').mockResolvedValue({ balance_earned: 999 });
  jest.spyOn(api, 'getCoinTransactions').mockResolvedValue({ transactions: [] });
  const redeem = jest.spyOn(api, 'redeemDiamonds').mockResolvedValue({ success: true });
  const open = () => render(<Wallet onNavigate={jest.fn()} onBalanceChange={jest.fn()} />);
  const { unmount } = open();
  await settle();
  expect(screen.getByText('999')).toBeOnTheScreen();
  expect(screen.queryByRole('button', { name: 'Redeem' })).toBeNull();
  unmount();

  coins.mockResolvedValue({ balance_earned: 1000 });
  open();
  await settle();
  let confirm: (() => unknown) | undefined;
  const stop = onAlert(({ buttons }) => {
    // Keeps the button of the first dialog, which asks for confirmation. A later message must not
    // replace it.
    confirm ??= buttons.at(-1)?.onPress;
  });
  const user = userEvent.setup({ advanceTimers: jest.advanceTimersByTime });
  await user.press(screen.getByRole('button', { name: 'Redeem' }));
  stop();
  await act(async () => void confirm?.());
  expect(redeem).toHaveBeenCalledTimes(1);
});

test.each([
  ['redeem_cash', /^Your redemption of 1,000 diamonds was completed/],
  // The member has spent as many diamonds in a shop.
  ['spend', undefined],
])('after a lost reply, looks for diamonds that became cash, not for “%s”', async (type, text) => {
  // Put straight into the store, as if the reply had been lost a moment ago. The transaction below
  // has the right amount in both rows, so only its type can decide.
  const request = { asked: [1_000], key: 'a', before: [], at: Date.now() };
  unfinishedWork.store.set({ [unfinishedWork.requestName('diamonds for cash')]: request });
  jest
    .spyOn(api, 'getCoinTransactions')
    .mockResolvedValue({ transactions: [{ id: 1, type, amount: -1_000 }] });
  render(<Redeem diamonds={1_000} onRedeemed={jest.fn()} />);
  await settle(10_000);
  expect(alerts).toEqual(text ? [expect.stringMatching(text)] : []);
});

// In the first row, task earnings are the largest amount, but 39 is below the 40 that unlock them.
// In the second, 61.6 is unlocked and far more than the 0.5 in the deposit wallet. In the third,
// nothing can be withdrawn, and the deposit wallet is the fallback.
test.each([
  [{ deposit_wallet: 30, pool_wallet: 20, task_wallet: 39 }, 'deposit'],
  [{ deposit_wallet: 0.5, task_wallet: 61.6 }, 'task'],
  [{ task_wallet: 39 }, 'deposit'],
])('with %j, withdraws from the %s wallet', async (wallets, wallet_source) => {
  const { go, user } = await openWallet(wallets);
  await user.press(screen.getByRole('button', { name: 'Withdraw' }));
  expect(go).toHaveBeenCalledWith('withdraw', expect.objectContaining({ wallet_source }));
});

// Spaces, signs, brackets and dots are dropped, and a leading 0 or nothing at all becomes 254. The
// last number has both the country code and the 0, which makes it too long, so it is rejected and
// not repaired.
test.each([
  ['0712 345 678', '254712345678'],
  ['+254 712-345-678', '254712345678'],
  ['(0712) 345.678', '254712345678'],
  ['712345678', '254712345678'],
  ['2540712345678', undefined],
])('turns the phone number “%s” into %s', (typed, phone) => {
  expect(formatPhone(typed)).toBe(phone);
});

test('filters transactions by the words in their type, and fills in missing fields', () => {
  // Names the filters that let a transaction of this type through, in the order of this array.
  const filters = (type?: string) =>
    (['all', 'in', 'withdrawals', 'earned', 'fees'] as const).filter((filter) =>
      passesFilter(toTransaction({ type }), filter),
    );
  // One type can pass several filters: “withdraw_fee” is both a withdrawal and a fee. Case doesn't
  // matter, and without a type only “all” applies.
  expect([filters('TOPUP'), filters('withdraw_fee'), filters('pool_win'), filters()]).toEqual([
    ['all', 'in'],
    ['all', 'withdrawals', 'fees'],
    ['all', 'earned'],
    ['all'],
  ]);
  // Without a net amount, the full amount is used. The fee of 0.5 isn't taken off.
  expect(toTransaction({ amount: -10, fee: 0.5 })).toMatchObject({
    title: 'Transaction',
    status: 'Completed',
    net: -10,
  });
  // Rounding carries over into the thousands, so 999.999 becomes 1,000.00. A missing amount counts
  // as zero, but text that isn't a number stays visible as NaN.
  expect([999.999, undefined, -1234567, 'x'].map(amountWithCents)).toEqual([
    '1,000.00',
    '0.00',
    '-1,234,567.00',
    'NaN',
  ]);
});
