/*
 * Tests the boss level, the learning path, the category page and the reward line, using a mocked
 * API and fake timers. The screens get the same set of navigation mocks, and the assertions check
 * which callback was called, with what, and when. Several cases turn on timing: a delayed result,
 * a screen that is left early, and a press that comes before its data.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { pageCache } from '@/services/pageCache';
import BossLevel from './BossLevel';
import CategoryDetail from './CategoryDetail';
import { describeReward } from './category/CategoryCard';
import LearningPath from './LearningPath';

const go = jest.fn();
const onForward = jest.fn();
/**
 * Spread into the screens. `go` and `onForward` are separate mocks, so a test can tell a plain
 * navigation from a forward one.
 */
const frame = { onNavigate: go, onBack: jest.fn(), onForward };
/**
 * Advances the fake clock inside `act` and lets resolved promises settle, even at 0 ms.
 */
const pass = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));
/**
 * Finds the button by its exact name, failing if there isn't precisely one, and then lets the
 * resulting updates settle.
 */
const press = async (name: string) => {
  fireEvent.press(screen.getByRole('button', { name }));
  await pass();
};

// Clearing forgets earlier calls but keeps mocked replies. The categories are therefore set again
// here, or the rejection that one test installs would carry over into the next.
beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  jest.spyOn(api, 'getCategories').mockResolvedValue({
    categories: [{ id: 6, code: 'kenya', name: 'Kenyan History' }],
  });
});

// The columns are the chosen option, whether it wins, and the coins shown: a right answer, a wrong
// one, and none at all.
test.each([
  ['1977', true, 240],
  ['1991', false, 0],
  [undefined, false, 0],
])(
  'the boss question answered with %s is practice, and nothing is sent',
  async (option, hasWon, coins) => {
    const submit = jest.spyOn(api, 'submitBossLevel');
    render(<BossLevel {...frame} />);
    // The page says that it is practice before the member hopes for coins.
    screen.getByText(/can’t win or lose coins/);
    // Without an option nothing is pressed, and 15 seconds pass so that the time runs out.
    if (option) fireEvent.press(screen.getByRole('radio', { name: option }));
    else await pass(15_000);
    // The result is held back for a moment: nothing has happened after 1.7 seconds, and by 1.9 the
    // page has moved on.
    await pass(1_700);
    expect(onForward).not.toHaveBeenCalled();
    await pass(200);
    // Comparing the whole list of calls also proves that the page moved on just once.
    expect(onForward.mock.calls).toEqual([
      [
        'quiz-result',
        expect.objectContaining({ bossWon: hasWon, coinsEarned: coins, practice: true }),
      ],
    ]);
    expect(submit).not.toHaveBeenCalled();
  },
);

test('shows no result to a member who has left the boss level', async () => {
  const page = render(<BossLevel {...frame} />);
  fireEvent.press(screen.getByRole('radio', { name: '1977' }));
  page.unmount();
  // Longer than the 1.9 seconds within which a mounted page moves on, so a timer left running
  // would be noticed.
  await pass(3_000);
  expect(onForward).not.toHaveBeenCalled();
});

test('“Play Again” starts a free round in the same category', async () => {
  // The score is null here, so the 6/10 expected below has to come from the params.
  const path = { success: true, score: null, category_name: 'Kenyan History' };
  jest.spyOn(api, 'getLearningPath').mockResolvedValue(path);
  const start = jest
    .spyOn(api, 'startQuiz')
    .mockResolvedValue({ success: true, attempt_id: 8, config_id: 26, questions: [{}] });
  render(<LearningPath params={{ attemptId: 5, score: 6, total: 10 }} {...frame} />);
  await pass();
  screen.getByLabelText('score: 6/10');
  // The member comes back to the app without a connection.
  jest.mocked(api.getCategories).mockRejectedValue(new Error('Connection lost.'));
  act(() => pageCache.invalidate());
  await pass();
  await press('Play Again');
  // The categories now fail to load, so the code "kenya" must come from the earlier reply. The 0
  // is the entry fee of a free round.
  expect(start).toHaveBeenCalledWith('kenya', 0);
  expect(go).toHaveBeenCalledWith('ready-room', {
    configId: 26,
    categoryName: 'Kenyan History',
    entryFee: 0,
    quizData: expect.objectContaining({ attempt_id: 8 }),
  });
});

test('“Play Again” waits for the categories', async () => {
  const reply = { categories: [{ id: 6, code: 'kenya', name: 'Kenyan History' }] };
  // The reply takes 6 seconds. `setTimeout` hands its third argument to `done`, which resolves the
  // promise with it.
  jest
    .mocked(api.getCategories)
    .mockImplementation(() => new Promise((done) => setTimeout(done, 6_000, reply)));
  const start = jest
    .spyOn(api, 'startQuiz')
    .mockResolvedValue({ success: true, attempt_id: 8, questions: [{}] });
  render(<LearningPath params={{ categoryName: 'Kenyan History' }} {...frame} />);
  await pass();
  await press('Play Again');
  // The press is neither lost nor acted on too early: the round starts once the code is known,
  // without a second press.
  expect(start).not.toHaveBeenCalled();
  await pass(6_000);
  expect(start).toHaveBeenCalledWith('kenya', 0);
  expect(go).toHaveBeenCalledWith(
    'ready-room',
    expect.objectContaining({ categoryName: 'Kenyan History' }),
  );
});

test('filters a category by entry fee, and shows only a fee of 0 as free', async () => {
  // The fees cover three cases: 0, missing, and 0.75. A missing fee is passed on as 0 when the
  // quiz is opened, yet isn't counted under "Free", which leaves just Tana there.
  const read = jest.spyOn(api, 'getCategoryDetail').mockResolvedValue({
    name: 'Rivers',
    page: 1,
    total_pages: 2,
    quizzes: [
      { id: 1, name: 'Tana', entry_fee: 0 },
      { id: 2, name: 'Athi' },
      { id: 3, name: 'Mara', entry_fee: 0.75, difficulty: 'very_hard' },
    ],
  });
  render(<CategoryDetail categoryCode="rivers" {...frame} />);
  await pass();
  screen.getByText('3 challenges');
  screen.getByRole('button', { name: /Mara, .*, Very hard, / });
  fireEvent.press(screen.getByRole('button', { name: /Athi/ }));
  expect(go).toHaveBeenCalledWith('quiz-detail', {
    config: expect.objectContaining({ id: 2, name: 'Athi', entry_fee: 0 }),
  });
  fireEvent.press(screen.getByRole('tab', { name: 'Free' }));
  screen.getByText('1 challenge');
  // A fee of 0.75 isn't counted under $0.50, so the list is empty.
  fireEvent.press(screen.getByRole('tab', { name: '$0.50' }));
  screen.getByText('0 challenges');
  await press('Next →');
  // The second page is requested, but the mock answers with page 1 again, and the page then offers
  // Explore.
  expect(read).toHaveBeenLastCalledWith('rivers', 2);
  // This server sends its first page whatever the app requests.
  await press('Find the others in Explore');
  expect(go).toHaveBeenLastCalledWith('explore');
});

test('opens the catalogue instead of a category that is gone', async () => {
  // The redirect flag in the reply sends the member on through `onForward` without a press.
  jest.spyOn(api, 'getCategoryDetail').mockResolvedValue({ error: 'Gone.', redirect: true });
  render(<CategoryDetail categoryCode="rivers" {...frame} />);
  await pass();
  expect(onForward).toHaveBeenCalledWith('explore');
});

// Rows on both sides of the change from practice to diamonds: 0.49 offers silver, and 0.75 already
// offers diamonds and a jackpot.
test.each([
  [0.49, '🥈 Win 10,000 Silver (practice)'],
  [0.75, '💎 Win 10 Diamonds · Jackpot $50.00'],
  [3, '💎 Win 40 Diamonds · Jackpot $200.00'],
])('an entry of $%d reads "%s"', (fee, line) => expect(describeReward(fee)).toBe(line));
