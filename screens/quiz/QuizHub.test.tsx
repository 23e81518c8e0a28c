/*
 * Plays whole rounds through the quiz hub, with the backend's methods mocked and time under the
 * tests' control. The helpers build on each other: openEntry renders the hub and waits for its
 * data, play pays for a round and dismisses the alerts, and answer picks the first option. Several
 * tests then unmount the hub and render it again, to see what is kept on the phone in between.
 * Others call submitRound and readUnsavedRounds directly, without a screen. The store of
 * unfinished work and the account are shared by all tests, so each must leave them as the next one
 * expects.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { AccountChanged, account } from '@/api/account';
import { api } from '@/api/backend';
import { readUnsavedRounds, storeRound, submitRound } from '@/member-frame/data/rounds';
import { HistoryStep } from '@/member-frame/kit/historyStep';
import { collectAlerts } from '@/services/testing/alerts';
import { unfinishedWork } from '@/services/unfinishedWork';
import { DAY_MS } from '@/utils/dates';
import { Unconfirmed } from '@/utils/failure';
import type { Reply } from '@/utils/reply';
import { setServerTime } from '@/utils/time';
import QuizHubScreen from './QuizHub';

const start = jest.spyOn(api, 'startQuiz');
const check = jest.spyOn(api, 'checkAnswer');
const submit = jest.spyOn(api, 'submitQuiz');
const spendPowerup = jest.spyOn(api, 'spendPowerup');
const onNavigate = jest.fn();
const onBalanceChange = jest.fn();

/**
 * The answer with id 1 is the right one for every question, as the mocked verdict in beforeEach
 * says.
 */
const questions = [1, 2, 3, 4].map((id) => ({
  id,
  text: `Question ${id}`,
  answers: [
    { id: 1, text: 'Yes' },
    { id: 2, text: 'No' },
  ],
}));
/**
 * The free tier and the paid ones lead to different buttons on the entry page. The tests pay the
 * $1.00 one, which is offered first.
 */
const KENYA = {
  code: 'kenya',
  name: 'Kenyan History',
  entry_fee: 0,
  tiers: [0, 1, 2],
  difficulty: 'hard',
};

const alerts = collectAlerts();

beforeEach(() => {
  jest.useFakeTimers();
  // Must come after the fake timers are installed, so that the server's time and the phone's start
  // out equal on the same faked clock.
  setServerTime(new Date().toUTCString(), 0);
  // Clears the recorded calls but keeps the mocked results, so a result set for submit in one test
  // would still be there in the next.
  jest.clearAllMocks();
  // Nothing is left from another test.
  unfinishedWork.store.set({});
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  jest.spyOn(api, 'getTransactions').mockResolvedValue({ transactions: [] });
  jest.spyOn(api, 'getCategories').mockResolvedValue([KENYA] as never);
  jest
    .spyOn(api, 'getPowerupInventory')
    .mockResolvedValue([{ code: 'skip', quantity: 2 }] as never);
  start.mockResolvedValue({
    success: true,
    attempt_id: 7,
    config_id: 3,
    coin_multiplier: 2,
    fee_deducted: 1,
    questions,
  });
  check.mockResolvedValue({ correct: true, correct_id: 1 });
});

/**
 * Runs timers and the promises between them inside act, so that React has rendered the outcome.
 * With 0 ms it only lets replies that are already due arrive.
 */
const pass = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));
const press = (name: RegExp | string) => fireEvent.press(screen.getByRole('button', { name }));
/**
 * Presses a button of the latest alert. If there is no such button, nothing happens here, and the
 * test fails only at a later check.
 */
const choose = async (button: string, ms = 1000) => {
  const chosenButton = alerts.at(-1)?.buttons.find(({ text }) => text === button);
  await act(async () => void chosenButton?.onPress?.());
  await pass(ms);
};

async function openEntry() {
  // The mocked category has the code 'kenya', so 'kenyan' can find it only by its name, once the
  // categories have loaded.
  const props = { initialCategory: 'kenyan', onNavigate, onBalanceChange };
  render(<QuizHubScreen {...props} />);
  await pass();
}

async function play() {
  await openEntry();
  press('Start round · $1.00');
  await choose('Pay & Play');
  // Closes the alert about the payment. No time passes here, so that the question's clock still
  // shows its full 12 seconds afterwards.
  await choose('OK', 0);
}

async function answer() {
  fireEvent.press(screen.getByRole('radio', { name: /Yes/ }));
  await pass();
}

test('starts the clock once the member has read what was paid, and asks each question once', async () => {
  await play();
  expect(start.mock.calls).toEqual([['kenya', 1]]);
  expect(onBalanceChange).toHaveBeenCalled();
  // The getBy queries throw if nothing matches, so a bare call is a check in itself.
  screen.getByText('⏱ 12s');
  await answer();
  // The first question is left with the button, the second by waiting.
  press('Next');
  await pass(1200);
  screen.getByText('Q2/4');
  await answer();
  await pass(1200);
  await answer();
  screen.getByText('Correct! 3 streak!');
  // Three right answers times the coin multiplier of 2.
  screen.getByText('◇ 6 earned');
  press('Next');
  // Set before the last question's time runs out, because that sends the round. The server's 7
  // diamonds then replace the 6 counted on the phone.
  submit.mockResolvedValue({ success: true, score: 3, coins_earned: 7, streak_bonus: 1 });
  await pass(12_800);
  screen.getByLabelText('3 of 4 right, correct');
  screen.getByLabelText('Diamonds: 7 ◇');
  screen.getByLabelText('Streak bonus: +1 ◇');
  // The fourth question ran out of time, so it is missing from the answers.
  expect(submit.mock.calls[0]?.slice(0, 2)).toEqual([
    7,
    [1, 2, 3].map((question_id) => ({ question_id, answer_id: 1 })),
  ]);
});

test('promises no diamonds or jackpot for a perfect round that the server refuses', async () => {
  await play();
  // All four answers are right, which is what would otherwise earn the jackpot.
  for (const _ of questions) {
    submit.mockResolvedValue({ success: false, error: 'This round is too old.' });
    await answer();
    await pass(1200);
  }
  screen.getByText('Submit Error');
  screen.getByText('This round is too old.');
  screen.getByLabelText('Diamonds: 0 ◇');
  // The queryBy queries return null where getBy would throw, which makes them fit for checking
  // that something is absent.
  expect(screen.queryByLabelText(/Jackpot/)).toBeNull();
  expect(screen.queryByText(/Diamonds land/)).toBeNull();
});

test('a paid round that was left can be continued for a day, and is then submitted as it is', async () => {
  const visit = () =>
    render(
      <QuizHubScreen
        initialCategory=""
        onNavigate={onNavigate}
        onBalanceChange={onBalanceChange}
      />,
    );
  await play();
  await answer();
  screen.unmount();
  await pass(20_000);
  // Without an initial category the hub opens its list, where the unfinished round is offered.
  visit();
  await pass();
  press(/isn’t over\. 3 questions left\. Continue by .* tomorrow, or .* jackpot doesn’t stop/);
  expect(onNavigate.mock.lastCall).toEqual([
    'quiz-play',
    expect.objectContaining({
      attemptId: 7,
      configId: 3,
      quizData: { questions: expect.anything() },
    }),
  ]);
  // The first attempt to submit gets no clear reply, so the round has to be sent a second time.
  submit.mockRejectedValueOnce(new Unconfirmed());
  // Without a score, as agreed.
  submit.mockResolvedValue({ success: true, coins_earned: 2 });
  // The day runs from the last answer, and 20 seconds of it have already passed. This jump lands
  // at its end, and the next second goes beyond it. Setting the system time moves the clock
  // without running timers.
  jest.setSystemTime(Date.now() + DAY_MS - 20_000);
  setServerTime(new Date().toUTCString(), 0);
  await pass(1_000);
  expect(submit.mock.calls[0]?.slice(0, 2)).toEqual([7, [{ question_id: 1, answer_id: 1 }]]);
  screen.getByText('You didn’t finish it in time. 1 right answer · 2 diamonds');
  expect(screen.queryByText(/isn’t over/)).toBeNull();
  screen.unmount();
  visit();
  await pass();
  // The two calls are the lost one and its repetition. The new visit adds none, as the round is no
  // longer waiting.
  expect(submit).toHaveBeenCalledTimes(2);
});

test('a paid round stays open when the phone’s clock is set ahead', async () => {
  await play();
  await answer();
  screen.unmount();
  const real = Date.now();
  jest.setSystemTime(real + 2 * DAY_MS);
  // The phone is two days ahead, and this reply brings the real time. By that time the round's day
  // isn't over, so it must not be submitted.
  jest.spyOn(api, 'getCoinWallet').mockImplementationOnce(async () => {
    setServerTime(new Date(real).toUTCString(), 0);
    return {};
  });
  render(
    <QuizHubScreen initialCategory="" onNavigate={onNavigate} onBalanceChange={onBalanceChange} />,
  );
  await pass();
  screen.getByText(/isn’t over/);
  expect(submit).not.toHaveBeenCalled();
});

test('Back returns to a round or its result that a notification led away from', async () => {
  // Both visits share one step object, because the hub's stage is kept for the step. A new object
  // would start from the categories again.
  const [step, startCount] = [{}, start.mock.calls.length];
  const visit = () =>
    render(
      <HistoryStep value={step}>
        <QuizHubScreen
          initialCategory="kenyan"
          onNavigate={onNavigate}
          onBalanceChange={onBalanceChange}
        />
      </HistoryStep>,
    );
  visit();
  await pass();
  press('Start round · $1.00');
  await choose('Pay & Play');
  await choose('OK', 0);
  await answer();
  await pass(1200);
  spendPowerup.mockResolvedValue({ success: true, description: 'Question skipped.' });
  press('Use skip, 2 left');
  await pass(1000);
  await answer();
  screen.unmount();
  await pass(30_000);
  visit();
  await pass();
  screen.getByText('Q4/4');
  // The stock was 2, yet the power-up stays disabled after coming back, because this round has
  // used it.
  screen.getByRole('button', { name: /Use skip/, disabled: true });
  submit.mockResolvedValue({ success: true, score: 3 });
  await answer();
  await pass(1200);
  screen.getByLabelText('3 of 4 right, correct');
  // Four questions, but the skipped one has no answer to submit.
  expect(submit.mock.lastCall?.[1]).toHaveLength(3);
  screen.unmount();
  visit();
  await pass();
  screen.getByLabelText('3 of 4 right, correct');
  // The hub was mounted three times, but only the first visit started a round.
  expect(start).toHaveBeenCalledTimes(startCount + 1);
});

test('keeps a round for the player whose session has ended, and for nobody else', async () => {
  account.setMember(11);
  await play();
  await answer();
  account.setMember(12);
  screen.unmount();
  // Member 12 is signed in while the round's day runs out. The round must neither show up for them
  // nor be sent in their name.
  await pass(DAY_MS);
  expect(await readUnsavedRounds()).toEqual([]);
  expect(submit).not.toHaveBeenCalled();
  account.setMember(11);
  expect(await readUnsavedRounds()).toMatchObject([
    { attemptId: 7, answers: [{ question_id: 1 }] },
  ]);
  // Signs the member out again, since the account outlives this test.
  account.setMember(undefined);
});

test('a round stays on the phone if the session ends while it is submitted', async () => {
  // The session changes while the request is under way, so its reply can't settle whether the
  // round was saved.
  submit.mockImplementationOnce(async () => {
    account.noteSessionChange();
    throw new AccountChanged();
  });
  const round = { attemptId: 12, answers: [{ question_id: 1, answer_id: 1 }], seconds: 9 };
  await expect(submitRound(round)).rejects.toThrow('Session expired');
  expect(await readUnsavedRounds()).toMatchObject([round]);
});

describe('a round that the player has continued in another tab', () => {
  const round = { attemptId: 13, answers: [{ question_id: 1, answer_id: 1 }], seconds: 9 };
  const answers = [...round.answers, { question_id: 2, answer_id: 1 }];
  beforeEach(() => {
    storeRound(round);
    submit.mockResolvedValue({ success: false, error: 'Handed in already.' });
  });

  test.each([
    ['answered more', { answers, leftAt: 1 }],
    ['only opened it', { leftAt: 1 }],
  ])('isn’t submitted if they have %s there', async (_, changes) => {
    const name = unfinishedWork.nameOf('quiz round 13');
    // The copy on the phone now differs from the round in hand, as after a visit in another tab,
    // and can still be played for a day.
    const stored = { ...round, questions, playedTill: Date.now() + DAY_MS, ...changes };
    unfinishedWork.store.set({ [name]: stored });
    await expect(submitRound(round)).rejects.toThrow(/^You have continued this round in another/);
    expect(submit).not.toHaveBeenCalled();
    // The quiz hub submits it once its time is over.
    await pass(2 * DAY_MS);
    // The server's own refusal shows that the round was sent this time, now that playedTill has
    // passed.
    await expect(submitRound(stored)).rejects.toThrow('Handed in already.');
  });

  test('may be saved if it is no longer on the phone', async () => {
    // With nothing left on the phone, another tab may have submitted the round. The server's
    // refusal is then reported as a possible success instead of an error.
    unfinishedWork.store.set({});
    expect(await submitRound(round)).toMatchObject({ mayBeSaved: true });
  });
});

test('all questions are asked again if the server starts the same attempt again', async () => {
  await play();
  await answer();
  screen.unmount();
  // The mock gives out attempt 7 again, for which an answer is already stored. That answer must
  // not carry over.
  await play();
  screen.getByText('Q1/4');
});

test('starts a free round that counts for a battle only after the player agrees', async () => {
  await openEntry();
  start.mockResolvedValue({ success: true, attempt_id: 8, is_awaited: true, questions });
  press('Play free for Silver');
  await pass(1000);
  expect(alerts.at(-1)?.message).toMatch(/^This isn’t practice/);
  // Declining must leave the entry usable, so the same button is pressed again and brings the
  // question back.
  await choose('Later');
  press('Play free for Silver');
  await pass(1000);
  await choose('Play');
  screen.getByText('Q1/4');
});

test('uses a power-up only once, even if the reply comes after the player has left', async () => {
  const step = {};
  const props = { initialCategory: 'kenyan', onNavigate, onBalanceChange };
  const visit = async () => {
    render(<QuizHubScreen {...props} />, {
      wrapper: ({ children }) => <HistoryStep value={step}>{children}</HistoryStep>,
    });
    await pass();
  };
  await visit();
  press('Start round · $1.00');
  await choose('Pay & Play');
  await choose('OK', 0);
  let deliverReply = (_: Reply) => {};
  // A promise runs its function at once, so deliverReply is the real one before the power-up is
  // pressed. The test can then hold the reply back until the hub is gone.
  spendPowerup.mockReturnValue(new Promise((done) => (deliverReply = done)));
  press('Use skip, 2 left');
  await pass();
  screen.unmount();
  await act(async () => deliverReply({ success: true }));
  await visit();
  screen.getByRole('button', { name: /Use skip/, disabled: true });
});

test('a power-up whose reply was lost stays disabled until the stock shows whether it was used', async () => {
  const stock = jest.mocked(api.getPowerupInventory);
  const stockOf = (quantity: number) => [{ code: 'skip', quantity }] as never;
  const pressSkip = async () => {
    press('Use skip, 2 left');
    await pass();
    await pass(3000);
  };
  await play();
  spendPowerup.mockRejectedValue(new Unconfirmed('Lost'));
  // Set only after play, because opening the hub reads the stock too and would use up the single
  // failure.
  stock.mockRejectedValueOnce(new Error('Offline.')).mockResolvedValue(stockOf(2));
  await pressSkip();
  screen.getByRole('button', { name: 'Use skip, 2 left', disabled: true });
  // The second read succeeds and still finds 2, so nothing was spent and the power-up may be
  // offered again.
  await pass(2000);
  // The request had never arrived.
  screen.getByRole('button', { name: 'Use skip, 2 left', disabled: false });
  // Now the stock has dropped from 2 to 1, which proves that the lost request was carried out. The
  // question is skipped and the power-up counts as used.
  stock.mockResolvedValue(stockOf(1));
  await pressSkip();
  screen.getByText('Q2/4');
  screen.getByRole('button', { name: 'Use skip, 1 left', disabled: true });
  expect(spendPowerup.mock.calls).toEqual(Array(2).fill(['skip', 3, 0]));
});

// Each row brings a function that prepares the failing start, and the title and message of the
// alert it should lead to. The functions run inside the test, since beforeEach would override
// anything set earlier.
test.each([
  [() => start.mockResolvedValue({ success: false, error: 'Closed.' }), 'Cannot Start', 'Closed.'],
  [
    () => start.mockResolvedValue({ success: true, questions: [] }),
    'Cannot Start',
    'No questions available for this category/tier. Try a different one.',
  ],
  [
    () => start.mockRejectedValue(new Error('Insufficient balance in My Deposits')),
    'Insufficient Balance',
    'You need 1 $ to play.\n\nTop up your wallet first.',
  ],
  [() => start.mockRejectedValue(new Error('Busy.')), 'Error', 'Busy.'],
])('a start that fails says why and leaves the entry open: %#', async (fail, title, message) => {
  await openEntry();
  fail();
  press('Start round · $1.00');
  await choose('Pay & Play');
  expect(alerts.at(-1)).toMatchObject({ title, message });
  screen.getByRole('button', { name: 'Start round · $1.00' });
  // Only the alert about the balance offers a way to top up.
  if (title !== 'Insufficient Balance') return;
  await choose('Top Up');
  expect(onNavigate).toHaveBeenCalledWith('wallet-topup');
});
