/*
 * Renders the leaderboard, league, weekly and practice screens against a mocked api, and checks
 * what a member can read on them. Each test prepares the replies, renders one screen, lets the
 * promises settle and then looks at the text. The code between the screens and the api runs for
 * real, so fallbacks and the merging of replies are tested along with the layout.
 */
import { act, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { ReadFailed } from '@/utils/failure';
import type { Wire } from '@/utils/json';
import CategoryLeaderboardScreen from './CategoryLeaderboard';
import LeaguesScreen from './Leagues';
import PracticeScreen from './Practice';
import WeeklyChallengeScreen from './WeeklyChallenge';

const board = jest.spyOn(api, 'getLeaderboard');
const week = jest.spyOn(api, 'getWeeklyLeague');
const coinWallet = jest.spyOn(api, 'getCoinWallet');
const call = jest.spyOn(api, 'call');
/**
 * Keeps the expected warning out of the test output, but still records it for the check.
 */
const warn = jest.spyOn(console, 'warn').mockReturnValue(undefined);
const frame = { onNavigate: jest.fn(), onBack: jest.fn() };

/**
 * Everyone has rank 9, so a screen that marked players by the rank they were sent couldn't tell
 * the first three from the rest.
 */
const players = (count: number) =>
  Array.from({ length: count }, (_, index) => ({
    user_id: index + 1,
    name: `Player ${index + 1}`,
    rank: 9,
  }));
/**
 * The empty async act lets waiting promise callbacks run and their state updates reach the screen.
 */
const settle = () => act(async () => {});

// The last two go down only once the league is big enough: none of 5 players, but 2 of 6. In a
// league of 2, both go up.
test.each([
  [5, 3, 0],
  [6, 3, 2],
  [2, 2, 0],
])('in a league of %i players, %i go up and %i go down', async (count, up, down) => {
  board.mockResolvedValue({ players: players(count) });
  render(<LeaguesScreen {...frame} />);
  await settle();
  expect(screen.queryAllByText('▲')).toHaveLength(up);
  expect(screen.queryAllByText('▼')).toHaveLength(down);
});

// All 14 players count in the figure, but only ten of them get a row.
test('shows the general leaderboard if the weekly one can’t be loaded', async () => {
  week.mockRejectedValue(new ReadFailed('Connection lost.'));
  board.mockResolvedValue({ players: players(14), your_rank: 4, your_score: 37 });
  render(<WeeklyChallengeScreen {...frame} />);
  await settle();
  for (const figure of ['14', '#4', '37']) screen.getByText(figure);
  expect(screen.getAllByText(/^Player/)).toHaveLength(10);
});

// This refusal is a reply that resolves, not a rejected promise. It must still count as a failed
// load, with a retry and a logged error.
test('shows no figures if the week could not be loaded', async () => {
  week.mockResolvedValue({ success: false, error: 'Not now.' });
  render(<WeeklyChallengeScreen {...frame} />);
  await settle();
  screen.getByRole('button', { name: 'Try again' });
  expect(screen.queryByText('YOUR RANK')).toBeNull();
  expect(warn).toHaveBeenCalledWith('Weekly load error:', expect.any(Error));
});

// Both parts name the season, and "Rains" wins over "Week 3", while days_left still comes from
// meta. The 0 must not turn into "?".
test('shows the season’s details instead of the week’s, and 0 days left on the last day', async () => {
  const meta = { season_name: 'Week 3', days_left: 0 };
  week.mockResolvedValue({ leaderboard: [], meta, season: { season_name: 'Rains' } });
  render(<WeeklyChallengeScreen {...frame} />);
  await settle();
  for (const words of ['Rains', '0d left', '#-']) screen.getByText(words);
});

test('shows no podium for a category with only two players', async () => {
  call.mockResolvedValue({ leaders: [{ name: 'Anne' }, { name: 'Ben' }] });
  render(<CategoryLeaderboardScreen {...frame} params={{}} />);
  await settle();
  const query = { category_name: 'All', limit: 20 };
  // Compares only the path and the query, whatever else the call was given.
  expect(call.mock.lastCall?.slice(0, 2)).toEqual(['/api/leaderboard/category', query]);
  // Two matches in total mean that each name appears once. A podium above the list would show them
  // again.
  expect(screen.getAllByText(/^(Anne|Ben)$/)).toHaveLength(2);
});

// A practice play costs 1,000 Silver and only whole plays count: 1,999 gives 1, and 999 gives
// none. A failed read must not look like an empty wallet, so it offers no top-up.
test.each<[Wire | Error, RegExp, boolean]>([
  [{ balance_silver: 3_000 }, /^3 practice plays remaining/, false],
  [{ balance_silver: 1_999 }, /^1 practice play remaining/, false],
  [{ balance_silver: 999 }, /No Silver Left/, true],
  [new ReadFailed('Connection lost.'), /Try again/, false],
])('shows the practice rounds that are left, with %p', async (wallet, words, hasTopUp) => {
  if (wallet instanceof Error) coinWallet.mockRejectedValue(wallet);
  else coinWallet.mockResolvedValue(wallet);
  render(<PracticeScreen {...frame} />);
  await settle();
  screen.getByText(words);
  expect(screen.queryByText('Top Up Cash') !== null).toBe(hasTopUp);
});
