/*
 * Plays a pool against a mocked server on a fake clock, mainly to check what members see when
 * replies are late, lost or refused. `readState` is what the screen polls, `send` takes the
 * answers and `results` supplies the final ranking. Each test sets the state, opens the screen and
 * lets time pass, often changing the state between two polls. One test renders the results page
 * directly.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { Unconfirmed } from '@/utils/failure';
import { pause } from '@/utils/pause';
import PoolPlayScreen from './PoolPlay';
import PoolResultsScreen from './PoolResults';

const readState = jest.spyOn(api, 'getPoolSyncState');
const send = jest.spyOn(api, 'submitPoolSyncAnswer');
const results = jest.spyOn(api, 'getPoolResults');
const onBalanceChange = jest.fn();
/**
 * Stands for a request that gets no reply at all, which is different from one that fails.
 */
const never = () => new Promise<never>(() => undefined);

beforeEach(() => {
  jest.useFakeTimers();
  for (const mock of [readState, send, results, onBalanceChange]) mock.mockReset();
});

const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
const answer = (name: RegExp) => screen.getByRole('radio', { name });

/**
 * Ids start at 70, and the text counts from one: `question(2)` has the id 72 and the text
 * "Question 3". One option has a number as its id and the other a string, because both have to
 * reach the server unchanged.
 */
const question = (questionIndex: number, more = {}) => ({
  success: true,
  state: 'question',
  current_question_index: questionIndex,
  total_questions: 10,
  seconds_remaining: 8,
  question: {
    id: 70 + questionIndex,
    text: `Question ${questionIndex + 1}`,
    options: [
      { id: 1, text: 'Yes' },
      { id: 'no', text: 'No' },
    ],
  },
  user_answered: false,
  ...more,
});

/**
 * The fee of 50 comes from the page that opened the pool. The last test relies on it.
 */
async function open() {
  const frame = { onNavigate: jest.fn(), onBack: jest.fn(), onBalanceChange };
  render(<PoolPlayScreen {...frame} params={{ poolId: 5, entryFee: 50 }} />);
  await pass(0);
}

test('sends an answer once, and lets the member repeat a lost one', async () => {
  readState.mockResolvedValue(question(0));
  send.mockImplementation(never);
  await open();
  fireEvent.press(answer(/Yes/));
  // Must be ignored, because the first answer is still on its way.
  fireEvent.press(answer(/No/));
  expect(send.mock.calls).toEqual([[5, 70, 1]]);
  await pass(2900);
  expect(answer(/Yes, your answer/)).toBeDisabled();
  // The answer is still locked after 2.9 seconds and counts as lost by 3.1, so the limit lies
  // between the two.
  await pass(200);
  screen.getByText(/didn’t get through/);
  fireEvent.press(answer(/No/));
  expect(send).toHaveBeenLastCalledWith(5, 70, 'no');
  // The first answer had arrived after all.
  readState.mockResolvedValue(question(0, { user_answered: true, user_answer_id: 1 }));
  // The member pressed No last, but the server holds Yes. The server's answer has to win, and the
  // message about the lost one has to go.
  await pass(4000);
  expect(answer(/Yes, your answer/)).toBeDisabled();
  expect(screen.queryByText(/didn’t get through/)).toBeNull();
});

test('keeps trying to open the pool while there is no connection', async () => {
  readState.mockRejectedValueOnce(new Unconfirmed('Check your connection and try again.'));
  await open();
  screen.getByText('We can’t reach this pool. We will keep trying automatically.');
  readState.mockResolvedValue(question(0));
  // The next attempt comes by itself within 1.5 seconds, without a press.
  await pass(1500);
  screen.getByText('Question 1');
});

test('shows the next question even if a request gets no reply', async () => {
  readState.mockResolvedValueOnce(question(0)).mockImplementationOnce(never);
  await open();
  readState.mockResolvedValue(question(2));
  // 1500 ms until the second request, 3000 until it is given up and 1500 until the third, 6000 in
  // all. By then the server is two questions further, and the screen must go straight there.
  await pass(1500 + 3000 + 1500);
  screen.getByText('Question 3');
  expect(answer(/Yes/)).toBeEnabled();
});

test('works on a slow connection', async () => {
  const delayReply = <T,>(reply: T) => pause(4000).then(() => reply);
  let ownAnswer = {};
  // The state is put together when the request is sent, not when the reply arrives. A poll sent
  // before the answer got there therefore still says that there is none.
  readState.mockImplementation(() => delayReply(question(0, ownAnswer)));
  send.mockImplementation(() => {
    // The answer arrives half-way through.
    setTimeout(() => (ownAnswer = { user_answered: true, user_answer_id: 1 }), 2000);
    return delayReply({ success: true });
  });
  await open();
  await pass(4000);
  fireEvent.press(answer(/Yes/));
  // Requests that were sent before the answer arrived don't return it.
  for (let second = 0; second < 6; second++) {
    // Checks every second, since a lock that opened for a moment would go unnoticed at the end.
    await pass(1000);
    expect(answer(/Yes, your answer/)).toBeDisabled();
  }
  expect(screen.queryByText(/didn’t get through/)).toBeNull();
  readState.mockImplementation(() =>
    delayReply({ success: true, state: 'completed', total_questions: 10 }),
  );
  for (let second = 0; second < 15; second++) await pass(1000);
  // The balance may have changed through a prize, so it is reported when the pool is completed,
  // but just once although more time passes.
  expect(onBalanceChange).toHaveBeenCalledTimes(1);
});

test('shows the right answer only to members who have answered', async () => {
  readState.mockResolvedValue(question(0, { is_reveal: true, correct_answer_id: 'no' }));
  await open();
  // The name has to end in "No". If the option were marked as the right answer, words would follow
  // and the pattern wouldn't match.
  expect(answer(/No$/)).toBeDisabled();
  const ownAnswer = { user_answered: true, user_answer_id: 1 };
  readState.mockResolvedValue(
    question(0, { is_reveal: true, correct_answer_id: 'no', ...ownAnswer }),
  );
  await pass(1500);
  answer(/Yes, your answer, wrong/);
  answer(/No, the right answer/);
});

test('shows the server’s score at the end, with answers from earlier visits', async () => {
  readState.mockResolvedValue({ success: true, state: 'completed', total_questions: 10 });
  results.mockResolvedValue({
    success: true,
    pool: { prize_pool: 1 },
    entries: [{ rank: 2, score: 8, prize_won: 0.4, is_me: true }],
  });
  // Until the result is complete, show none: it could tell a winner that they lost.
  results.mockRejectedValueOnce(new Error('Broken'));
  // The values for one call are used up first, in order: an error, then a list without the member.
  // After them comes the complete result set above.
  results.mockResolvedValueOnce({ success: true, entries: [] });
  await open();
  await pass(10_000);
  // Both incomplete results must look the same to the member, and each press of the button uses up
  // one of them.
  for (const _ of ['broken', 'without the member']) {
    screen.getByText('Your result could not be loaded');
    expect(screen.queryByText(/Keep Going|Your rank|Score/)).toBeNull();
    fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
    await pass(1_000);
  }
  // The 8 comes from the member's entry in the results and the 10 from the completed state. No
  // question was answered during this visit.
  screen.getByLabelText('Score: 8 of 10');
  screen.getByText('$ 0.40');
  expect(onBalanceChange).toHaveBeenCalledTimes(1);
  // A completed pool ends the polling, so ten seconds bring no second request.
  expect(readState).toHaveBeenCalledTimes(1);
});

const soleEntry = [{ rank: 1, name: 'Anne', score: 8, prize_won: 0, is_me: true }];

test.each([
  ['all had their entries back', soleEntry, 'You ranked #1'],
  ['the member missed it', [], 'You missed this round'],
])('shows no prize pool if %s', async (_, entries, words) => {
  readState.mockResolvedValue({ success: true, state: 'completed', total_questions: 10 });
  // The pool still names 16 as its prize, though no entry has won anything. The screen must not go
  // by that amount alone.
  const pool = { prize_pool: 16, entry_count: 1, state: 'settled' };
  results.mockResolvedValue({ success: true, pool, entries });
  await open();
  screen.getByText(words);
  expect(screen.queryByText(/Prize pool|Top 3/)).toBeNull();
});

test('promises no prizes in the results of a pool without any', async () => {
  const pool = { prize_pool: 16, entry_count: 1, state: 'settled', is_host: true };
  // The ranking holds one player with a prize of 0, so even the host must not be shown words about
  // sharing a pot.
  results.mockResolvedValue({ success: true, pool, entries: soleEntry });
  const frame = { onNavigate: jest.fn(), onBack: jest.fn() };
  render(<PoolResultsScreen {...frame} params={{ poolId: 5 }} />);
  await pass(0);
  screen.getByText('1 player · No prizes were paid');
  expect(screen.queryByText(/split the pot|Nudge/)).toBeNull();
});

test('tells a member who hasn’t joined what it costs, and stops polling', async () => {
  // The refusal gives a fee of 0, but the screen must show $50.00, the fee it was opened with.
  readState.mockResolvedValue({ success: false, code: 'not_entered', entry_fee: 0, error: '' });
  await open();
  await pass(10_000);
  screen.getByText(/Entry costs \$50\.00\./);
  expect(readState).toHaveBeenCalledTimes(1);
});
