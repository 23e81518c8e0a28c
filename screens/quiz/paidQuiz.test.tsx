/*
 * Tests what a member pays for a quiz, from its page to the opened round. The screens are the real
 * ones, while the API methods are spied on and mostly given fixed replies, and fake timers replace
 * the waiting. The first group covers price, category and top-ups on the quiz page, and the second
 * covers the entry fee, above all when the reply to a start gets lost. Payments and rounds outlive
 * a screen here, so several tests unmount one screen and render another to see what is picked up
 * again.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { storeRound } from '@/member-frame/data/rounds';
import { storePendingPayment } from '@/member-frame/kit/payment/pendingPayment';
import { balance, refreshBalance } from '@/services/balance';
import { collectAlerts } from '@/services/testing/alerts';
import { comeBack } from '@/services/testing/comeBack';
import { unfinishedWork } from '@/services/unfinishedWork';
import { initCurrency } from '@/utils/currency';
import { Unconfirmed } from '@/utils/failure';
import { pause } from '@/utils/pause';
import PayEntryScreen from './PayEntry';
import QuizDetailScreen from './QuizDetail';

const start = jest.spyOn(api, 'startQuiz');
const topUp = jest.spyOn(api, 'topUp');
const status = jest.spyOn(api, 'topUpStatus');
const wallet = jest.spyOn(api, 'getWalletBalance');
const readTransactions = jest.spyOn(api, 'getTransactions');
const detail = jest.spyOn(api, 'getChallengeDetail');
const onPlay = jest.fn();
const onBack = jest.fn();
const onNavigate = jest.fn();
/**
 * Wraps the real refresh, so that a test can count the calls while the balance is still read again
 * through the `wallet` spy.
 */
const onBalanceChange = jest.fn(refreshBalance);
const alerts = collectAlerts();
const frame = { onBack, onNavigate, onBalanceChange };

beforeEach(() => {
  jest.useFakeTimers();
  // This forgets the recorded calls but keeps the mocked replies. `start` is therefore reset
  // separately, or a reply from one test could start a round in the next.
  jest.clearAllMocks();
  start.mockReset();
  // Nothing is left from another test.
  unfinishedWork.store.set({});
  // The usual replies: a fee of $0.50 and no transactions. Tests that need something else replace
  // them before they open a screen.
  detail.mockResolvedValue({ entry_fee: 0.5 });
  readTransactions.mockResolvedValue({ transactions: [] });
  jest.spyOn(api, 'getCategories').mockResolvedValue([
    { code: 'general', name: 'General Knowledge' },
    { code: 'kenya', name: 'Kenyan History' },
  ] as never);
});

/**
 * Moves the fake clock and lets promises settle in between, all inside `act`, so that the screen
 * is up to date afterwards. With 0 it just settles what is already due.
 */
const pass = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));
/**
 * `getByRole` throws unless exactly one button matches, so each press also checks that the button
 * is there. The press takes one second of fake time, which counts towards the replies and polls
 * that a test waits for.
 */
async function press(name: string | RegExp) {
  fireEvent.press(screen.getByRole('button', { name }));
  await pass(1000);
}

/**
 * Sets the stored balance before the page renders. Without `deposits` it is undefined, like a
 * balance that hasn't been loaded yet.
 */
async function open(config: object, deposits?: number, isAwaited = false) {
  balance.set({ ...balance.get(), deposits });
  render(<QuizDetailScreen {...frame} onPlay={onPlay} config={config} isAwaited={isAwaited} />);
  await pass();
}

describe('the page of a quiz', () => {
  // The rows show which source wins. A code in the config beats a category name that would lead to
  // `kenya`, a code from the server beats the one in the config, and a bare name is looked up
  // among the categories of `beforeEach`.
  test.each([
    ['its own code', { category_code: 'food', category: 'Kenyan History' }, {}, 'food'],
    ["the server's", { category_code: 'food' }, { category_code: 'sports' }, 'sports'],
    ["the category's name", {}, { category: 'Kenyan History' }, 'kenya'],
  ])('opens the category that it shows, using %s', async (_, config, reply, code) => {
    detail.mockResolvedValue({ entry_fee: 0.5, ...reply });
    await open({ id: 3, ...config }, 0.5);
    await press('▶ Pay $0.50 & Play Now');
    expect(onPlay.mock.lastCall[0]).toMatchObject({ id: 3, entry_fee: 0.5, category_code: code });
  });

  // With a name, one search has to be enough. Without one, the page goes through the category, and
  // the quiz is on its second page.
  test.each([
    [{ name: 'Kenya at work' }, [{ search: 'Kenya at work' }]],
    [{}, [{ category: 'kenya' }, { category: 'kenya' }]],
  ])('finds the fee in the catalogue if its own reply has none: %j', async (config, queries) => {
    const rows = [
      { id: 8, entry_fee: 2 },
      { id: 3, name: 'Kenya at work', entry_fee: 1.5 },
    ];
    const catalogue = jest.spyOn(api, 'getExploreQuizzes').mockClear();
    // The link contains a different fee.
    detail.mockResolvedValue({ category: 'Kenyan History' });
    // The number of expected queries is also the number of pages. With two, page 1 returns just
    // quiz 8, because 1 < 2, and page 2 returns quiz 3. With one, page 1 already returns quiz 3.
    catalogue.mockImplementation(async ({ page = 1 } = {}) => ({
      success: true,
      total_pages: queries.length,
      quizzes: page < queries.length ? rows.slice(0, 1) : rows.slice(1),
    }));
    await open({ id: 3, entry_fee: 0, ...config }, 5);
    screen.getByText('Kenya at work');
    // Arrays have to match in length too, so this also fails if the page asks more often than
    // expected.
    expect(catalogue.mock.calls).toMatchObject(queries.map((one) => [one]));
    await press('▶ Pay $1.50 & Play Now');
    expect(onPlay.mock.lastCall[0]).toMatchObject({ entry_fee: 1.5, category_code: 'kenya' });
  });

  // The button shows the category's name, but the navigation needs its code, so the name from the
  // reply has to be translated.
  test('opens the category if the catalogue doesn’t have the quiz', async () => {
    detail.mockResolvedValue({ category: 'Kenyan History' });
    jest.spyOn(api, 'getExploreQuizzes').mockResolvedValue({ success: true, quizzes: [] });
    await open({ id: 3, entry_fee: 0 });
    await press('See quizzes in Kenyan History');
    expect(onNavigate).toHaveBeenCalledWith('quiz', { category: 'kenya' });
  });

  test('is free for the round of a battle, even if the catalogue doesn’t have the quiz', async () => {
    detail.mockResolvedValue({ category: 'Kenyan History' });
    jest.spyOn(api, 'getExploreQuizzes').mockResolvedValue({ success: true, quizzes: [] });
    // The last argument marks the round as awaited. The quiz is then free although no reply
    // contains a fee, and a balance of 0 is enough.
    await open({ id: 3 }, 0, true);
    screen.getByText(/counts for a battle or a cup/);
    await press('▶ Play Now — FREE');
    expect(onPlay.mock.lastCall[0]).toMatchObject({ entry_fee: 0, category_code: 'kenya' });
  });

  test.each([
    [{ entry_fee: 0 }, '▶ Play Now — FREE', 0],
    [{ entry_fee: 1 }, '▶ Pay $1.00 & Play Now', 1],
  ])('shows the server’s price, not an earlier one: %j', async (reply, title, entry_fee) => {
    // The first request fails and the second one succeeds. In between, the page may show no play
    // button, since the fee in the config isn't confirmed.
    detail.mockRejectedValueOnce(new Error('Broken')).mockResolvedValue(reply);
    // `1 - entry_fee` makes the config claim the opposite price: $1 if the server says free, and
    // free if the server says $1. If the page used the config, the button title wouldn't match.
    await open({ id: 3, entry_fee: 1 - entry_fee, category_code: 'food' }, 5);
    screen.getByText('We could not load what this quiz costs.');
    expect(screen.queryByRole('button', { name: /Play/ })).toBeNull();
    await press('Try again');
    await press(title);
    expect(onPlay.mock.lastCall[0]).toMatchObject({ entry_fee });
  });

  test('asks for money only after the balance and the exchange rate were loaded', async () => {
    jest.spyOn(api, 'loadCurrency').mockResolvedValue(false);
    // The first read of the wallet fails and later ones return $0.20, which is less than the fee.
    // So the first press must not show the phone field, and the second one must.
    wallet.mockRejectedValueOnce(new Error('Connection lost.')).mockResolvedValue({ balance: 0.2 });
    await open({ id: 3, entry_fee: 0.5, category_code: 'kenya' });
    await press('▶ Pay $0.50 & Play Now');
    expect(screen.queryByPlaceholderText(/^e\.g\./)).toBeNull();
    await press('▶ Pay $0.50 & Play Now');
    fireEvent.changeText(screen.getByPlaceholderText(/^e\.g\./), '0712345678');
    await press('Send payment request');
    // Without an exchange rate the fee can't be turned into shillings, so the request has to stop
    // before `topUp`.
    screen.getByText(/exchange rate could not be read/);
    expect(topUp).not.toHaveBeenCalled();
    expect(onPlay).not.toHaveBeenCalled();
  });

  test('doesn’t ask for money that has arrived since the page was opened', async () => {
    wallet.mockResolvedValue({ balance: 0.5 });
    // The stored balance is still 0, so the button offers a top-up. The press reads the wallet
    // again, finds $0.50 and goes straight on to the quiz.
    await open({ id: 3, entry_fee: 0.5, category_code: 'kenya' }, 0);
    await press('▶ Top Up & Play — $0.50');
    expect(screen.queryByPlaceholderText(/^e\.g\./)).toBeNull();
    expect(onPlay).toHaveBeenCalledTimes(1);
  });

  test('asks for no money from members who can’t play for money', async () => {
    detail.mockResolvedValue({ entry_fee: 0.5, closed: 'You chose not to play for money.' });
    await open({ id: 3, category_code: 'kenya' }, 0);
    screen.getByText('You chose not to play for money.');
    // The button keeps its title but is disabled, and the reason from the server stands on the
    // page.
    expect(screen.getByRole('button', { name: /Top Up & Play/ })).toBeDisabled();
  });

  test('asks M-Pesa for the fee in shillings, and lets members play once it is paid', async () => {
    // One cent is missing, yet the whole fee is requested: $0.50 at a rate of 150 makes the 75
    // shillings expected below.
    wallet.mockResolvedValue({ balance: 0.49 });
    await initCurrency(async () => ({ success: true, exchange_rate: 150 }));
    topUp.mockResolvedValue({ success: true, payment_id: 8 });
    status.mockResolvedValue({ status: 'pending' });
    await open({ id: 3, entry_fee: 0.5, category_code: 'kenya' }, 0.49);
    await press('▶ Top Up & Play — $0.50');
    const phone = screen.getByPlaceholderText(/^e\.g\./);
    // The last nine digits of the second number belong to a stranger.
    for (const wrongNumber of ['0712 345', '0712 345 6789']) {
      fireEvent.changeText(phone, wrongNumber);
      await press('Send payment request');
    }
    expect(topUp).not.toHaveBeenCalled();
    fireEvent.changeText(phone, '+254 712 345 678');
    await press('Send payment request');
    // The spaces are gone from the number, and the amount is in shillings, not in dollars.
    expect(topUp).toHaveBeenCalledWith(75, '+254712345678');
    // For a member who entered the wrong number.
    screen.getByRole('button', { name: 'Start a new payment' });
    // The member reads something else before they enter the PIN.
    await pass(100_000);
    await comeBack();
    // Coming back while the payment is still pending must not announce the request a second time.
    expect(alerts.filter(({ title }) => title === 'STK Sent')).toHaveLength(1);
    status.mockResolvedValue({ status: 'completed' });
    wallet.mockResolvedValue({ balance: 0.99 });
    // Three seconds are enough for the next status check. It finds the payment completed, and the
    // balance is refreshed once, so $0.99 now covers the fee and the button changes from topping
    // up to paying.
    await pass(3000);
    expect(onBalanceChange).toHaveBeenCalledTimes(1);
    await press('▶ Pay $0.50 & Play Now');
    expect(onPlay).toHaveBeenCalledTimes(1);
  });

  test('asks for no more money once a top-up without a reply has arrived', async () => {
    wallet.mockResolvedValue({ balance: 0 });
    await initCurrency(async () => ({ success: true, exchange_rate: 150 }));
    // The request may have reached the server, but without a reply there is no payment id whose
    // status could be checked. The deposit in the transactions and the new balance have to show
    // that the money came.
    topUp.mockRejectedValueOnce(new Unconfirmed());
    await open({ id: 3, entry_fee: 0.5, category_code: 'kenya' }, 0);
    await press('▶ Top Up & Play — $0.50');
    fireEvent.changeText(screen.getByPlaceholderText(/^e\.g\./), '0712345678');
    await press('Send payment request');
    readTransactions.mockResolvedValue({ transactions: [{ id: 1, type: 'deposit', amount: 0.5 }] });
    wallet.mockResolvedValue({ balance: 0.5 });
    await pass(5000);
    expect(screen.queryByRole('button', { name: 'Send payment request' })).toBeNull();
    screen.getByRole('button', { name: '▶ Pay $0.50 & Play Now' });
  });

  test('still asks for money if a smaller top-up from another page has arrived', async () => {
    wallet.mockResolvedValue({ balance: 0.4 });
    status.mockResolvedValue({ status: 'done' });
    // Stored before the page opens, as if the top-up had been started elsewhere. The page has to
    // pick it up and follow payment 8 by itself.
    storePendingPayment('top-up', { paymentId: 8 });
    await open({ id: 3, entry_fee: 0.5, category_code: 'kenya' }, 0);
    await pass(3000);
    expect(onBalanceChange).toHaveBeenCalledTimes(1);
    // The top-up is finished, but $0.40 doesn't cover $0.50. A completed payment alone must not
    // unlock the quiz.
    await press('▶ Top Up & Play — $0.50');
    screen.getByRole('button', { name: 'Send payment request' });
  });
});

describe('the entry', () => {
  const quiz = { id: 3, entry_fee: 1, category_code: 'kenya', category_name: 'Kenyan History' };
  // The ids differ on purpose of the test data: the quiz is 3, the round's config is 28 and the
  // attempt is 7. The ready room gets 28, and 7 ties stored progress to this round.
  const round = { success: true, attempt_id: 7, config_id: 28, questions: [{ id: 1 }] };

  // The entry reads its balance from the wallet, so the amount goes into the spy. The parameter
  // hides the imported `balance` store inside this function.
  async function openEntry(balance: number) {
    wallet.mockResolvedValue({ balance });
    render(<PayEntryScreen {...frame} quiz={quiz} />);
    await pass();
  }

  test('opens the round that was paid for, whatever the member presses meanwhile', async () => {
    await openEntry(2);
    // The reply takes five seconds. Close is pressed one second after the payment and again at
    // seven seconds, when the reply is there but the ready room hasn't been waited for. Neither
    // press may lead back, because the fee is already on its way.
    start.mockImplementation(() => pause(5000).then(() => round as never));
    await press('Pay $1.00');
    await press('Close');
    await pass(5000);
    await press('Close');
    await pass(4000);
    expect(onBack).not.toHaveBeenCalled();
    expect(onBalanceChange).toHaveBeenCalledTimes(1);
    expect(onNavigate).toHaveBeenCalledWith('ready-room', {
      configId: 28,
      quizData: round,
      categoryName: 'Kenyan History',
      entryFee: 1,
    });
  });

  // The rows hold functions because the table is built before `beforeEach` runs, and its reset of
  // `start` would remove a reply that was set up here. A success without questions counts as lost
  // too, as there is nothing to play.
  test.each([
    ['a lost answer', () => start.mockRejectedValueOnce(new Unconfirmed())],
    [
      'one without questions',
      () => start.mockResolvedValueOnce({ success: true, fee_deducted: 1 } as never),
    ],
  ])('after %s, starts no second round, and gives a support reference', async (_, lose) => {
    await openEntry(2);
    lose();
    await press('Pay $1.00');
    await pass(5000);
    screen.getByText(/^We lost the connection .* Your wallet shows whether the fee was taken\.$/);
    const fee = { id: 9, ref: 'T9', type: 'challenge_entry', amount: -1 };
    // Now the fee shows up as a negative amount, and the wallet has dropped from $2 to $1. The
    // next press has to find this instead of starting again.
    readTransactions.mockResolvedValue({ transactions: [fee] });
    wallet.mockResolvedValue({ balance: 1 });
    await press('Pay $1.00');
    await pass();
    screen.getByLabelText('Current balance: $1.00');
    expect(start).toHaveBeenCalledTimes(1);
    expect(alerts.at(-1)?.message).toMatch(
      /\$1\.00 was taken .* T9\.\n\nIf you start again, you pay \$1\.00 again/,
    );
    // The member has been told that another start costs another $1.00, so this press does start a
    // second round.
    start.mockResolvedValue(round as never);
    await press('Pay $1.00');
    await pass(4000);
    expect(start).toHaveBeenCalledTimes(2);
    expect(onNavigate).toHaveBeenCalledTimes(1);
  });

  test('opens a round that was paid for but not played, without another start', async () => {
    start.mockResolvedValue(round as never);
    await openEntry(1);
    await press('Pay $1.00');
    await pass(4000);
    // Kept for comparison: the round must later open with exactly the same route and data,
    // although the screens in between are new.
    const navigation = onNavigate.mock.lastCall;
    screen.unmount();
    // The wallet is empty this time, which shows that playing the paid round doesn't depend on the
    // balance.
    await openEntry(0);
    screen.getByText(/You won’t pay again/);
    await press('Play it');
    expect(onNavigate.mock.lastCall).toEqual(navigation);
    expect(start).toHaveBeenCalledTimes(1);
    screen.unmount();
    // The quiz page offers the round as well, even when it can't load the details of the quiz.
    detail.mockRejectedValueOnce(new Error('Broken'));
    await open(quiz, 0);
    await press('Play it');
    expect(onNavigate.mock.lastCall).toEqual(navigation);
    screen.unmount();
    // After its first answer, the round no longer counts as unplayed.
    storeRound({ attemptId: 7, answers: [], seconds: 1 });
    await openEntry(0);
    // With the round no longer on offer, the normal entry is back, and an empty wallet is short of
    // the full $1.00.
    screen.getByText('Insufficient balance. Top up $1.00 to play.');
  });

  test('is offered to a member who left the page while it was being paid', async () => {
    await openEntry(1);
    start.mockImplementation(() => pause(5000).then(() => round as never));
    await press('Pay $1.00');
    screen.unmount();
    // Another quiz is open by then.
    wallet.mockResolvedValue({ balance: 5 });
    render(<PayEntryScreen {...frame} quiz={{ id: 4, entry_fee: 2, category_code: 'sports' }} />);
    await pass(5000);
    // The reply arrives while another quiz is open, so the round may not take over the screen. An
    // alert offers it, and its last button opens it with the $1 that was paid, not the $2 of the
    // open quiz.
    expect(onNavigate).not.toHaveBeenCalled();
    expect(alerts.at(-1)?.message).toBe('Your $1.00 entry to Kenyan History was paid.');
    alerts.at(-1)?.buttons.at(-1)?.onPress?.();
    expect(onNavigate.mock.lastCall).toMatchObject(['ready-room', { entryFee: 1 }]);
  });

  test('names the right quiz for a lost round, even if another quiz is open by then', async () => {
    await openEntry(1);
    start.mockRejectedValueOnce(new Unconfirmed());
    await press('Pay $1.00');
    await pass(5000);
    screen.unmount();
    const fee = { id: 9, ref: 'T9', type: 'challenge_entry', amount: -1, name: 'Quiz entry' };
    // The member has played another game for the same fee since.
    const laterFee = { ...fee, id: 10, ref: 'T10', name: 'Quiz entry: Crash quiz' };
    // Both rows have the same type and amount, and the later one comes first. Taking the first
    // match would give reference T10, but the lost round belongs to T9.
    readTransactions.mockResolvedValue({ transactions: [laterFee, fee] });
    render(<PayEntryScreen {...frame} quiz={{ id: 4, entry_fee: 2, category_code: 'sports' }} />);
    // Empties the collected alerts in place, because `alerts` is the array that the collector
    // fills. The alerts checked below are then just those of the new screen.
    alerts.length = 0;
    await pass(1000);
    const [alert, ...otherAlerts] = alerts;
    expect(alert?.message).toMatch(
      /^\$1\.00 was taken for “Quiz entry”, but the questions of your round of Kenyan History never reached your phone\. Unless you have played for this fee, give Brivano support this reference: T9\./,
    );
    expect(otherAlerts).toEqual([]);
    expect(onNavigate).not.toHaveBeenCalled();
    // The last button leads to a support ticket that already names the fee, the quiz and the
    // reference.
    alert?.buttons.at(-1)?.onPress?.();
    const ticket = {
      description: expect.stringMatching(/“Quiz entry”.* Kenyan History.* Reference: T9$/),
    };
    expect(onNavigate.mock.lastCall).toMatchObject(['support-tickets', ticket]);
  });

  test('doesn’t take the fee of a squad for that of a round without a reply', async () => {
    await openEntry(2);
    start.mockRejectedValueOnce(new Unconfirmed());
    await press('Pay $1.00');
    await pass(5000);
    // The amount is the same $1, but the type is `pool_entry`. It doesn't prove that the quiz was
    // paid, so the next press starts a round without a warning.
    const fee = { id: 9, ref: 'T9', type: 'pool_entry', amount: -1 };
    readTransactions.mockResolvedValue({ transactions: [fee] });
    start.mockResolvedValue(round as never);
    await press('Pay $1.00');
    await pass(5000);
    expect(start).toHaveBeenCalledTimes(2);
    expect(onNavigate).toHaveBeenCalledWith('ready-room', expect.anything());
  });

  test('reports a lost round even if the member pays for another one before it was found', async () => {
    await openEntry(1);
    start.mockRejectedValueOnce(new Unconfirmed());
    await press('Pay $1.00');
    await pass(5000);
    screen.unmount();
    // The first search for the lost fee fails when the other quiz opens, so the loss is still
    // unexplained when the member pays there.
    readTransactions.mockRejectedValueOnce(new Unconfirmed());
    wallet.mockResolvedValue({ balance: 5 });
    render(<PayEntryScreen {...frame} quiz={{ id: 4, entry_fee: 2, category_code: 'sports' }} />);
    await pass();
    const fee = { id: 9, ref: 'T9', type: 'challenge_entry', amount: -1 };
    readTransactions.mockResolvedValue({ transactions: [fee] });
    await press('Pay $2.00');
    expect(alerts.at(-1)?.message).toMatch(
      /^\$1\.00 was taken for .* your round of Kenyan .* T9\./,
    );
    // The single call is the lost start. The press on "Pay $2.00" brought up the report and took
    // no second fee.
    expect(start).toHaveBeenCalledTimes(1);
  });

  test('takes no fee that the wallet can’t cover', async () => {
    // The wallet has $0.40 of the $1.00, so $0.60 is missing.
    await openEntry(0.4);
    expect(screen.getByText('Insufficient balance. Top up $0.60 to play.')).toBeTruthy();
    await press('Pay $1.00');
    expect(start).not.toHaveBeenCalled();
  });
});
