/** @jest-environment node */

import { startLocalServer } from '@/local-server/start';
import { post, sessionOf } from '@/local-server/testClient';
import { quietWorld } from '@/local-server/testWorld';
import { number, record, records } from '@/utils/json';
import { enterContest, openContest, seatOf } from './pools/contest';
import { playRound } from './rounds';
import { addCash } from './wallet';

/**
 * The member who asks for the boards in these tests.
 */
const ANNE = 11;
const HOUR = 3_600_000;
const DAY = 24 * HOUR;

let server: ReturnType<typeof quietWorld>;
// Each test gets a world of its own, so rounds from one test can't change the ranks in another.
// The deposit covers the fees that the tests charge.
beforeEach(() => {
  server = quietWorld();
  addCash(server.world, ANNE, 'deposit', 1_000, 'Top-up');
});

/**
 * Asks anew on each call, so that results from before and after a step can be compared.
 */
const league = () => server.ask(ANNE, '/api/weekly-league');

test('the weekly league counts only paid rounds, and starts again on Monday', () => {
  const before = league();
  // The seeded members already take part, so the test compares with their number instead of a
  // fixed one.
  const players = number(record(before.meta).participants);
  // The fifth of January 2026 is a Monday.
  expect(before.meta).toMatchObject({ days_left: 7, your_score: 0 });
  // A fee of 0 makes the round free, and the whole reply must stay as it was.
  playRound(server.world, ANNE, 'kenya', 0, 10);
  expect(league()).toEqual(before);
  // Ten right answers beat the best sample round, which has nine. The free round before it must
  // not show up in the plays.
  playRound(server.world, ANNE, 'kenya', 50, 10);
  expect(league().meta).toMatchObject({ participants: players + 1, your_rank: 1, your_score: 10 });
  expect(records(league().leaderboard)[0]).toMatchObject({ user_id: ANNE, rank: 1, plays: 1 });
  // Six days after Monday it is Sunday, the last day of the week, so 7 - 6 = 1 day is left. One
  // more day begins a new week with an empty board.
  server.pass(6 * DAY);
  expect(league().meta).toMatchObject({ days_left: 1, your_rank: 1 });
  server.pass(DAY);
  expect(league()).toMatchObject({ leaderboard: [], meta: { participants: 0, days_left: 7 } });
});

test('a pool that was played for money counts for the weekly league', () => {
  const { world } = server;
  // The pool starts a minute from now, so that the member can still enter before it begins.
  const pool = openContest(world, { name: 'Ours', fee: 100, startsAt: world.now() + 60_000 });
  enterContest(world, pool, ANNE);
  // Writes the answers straight into the member's seat, by question id, instead of playing through
  // the routes. Four right answers give the score of 4 below.
  for (const { id, right } of pool.asked.slice(0, 4)) {
    Object.assign(seatOf(pool, ANNE)?.given ?? {}, { [id]: { answer: right, after: 1_000 } });
  }
  // A pool counts as finished only when it is over, so the clock has to move past its end.
  server.pass(HOUR);
  expect(league().meta).toMatchObject({ your_score: 4 });
});

test('the weekly leaderboard includes its viewer, however low they rank', async () => {
  // Port 0 lets the system choose a free port.
  const local = await startLocalServer({ port: 0, print: () => {} });
  try {
    // Everybody else gets nine answers right and this member one, which puts them at the very end
    // of the ranking.
    const others = local.world.state.accounts.accounts.filter(({ id }) => id !== ANNE);
    for (const { id } of [...others, { id: ANNE }]) {
      addCash(local.world, id, 'deposit', 50, 'Top-up');
      playRound(local.world, id, 'kenya', 50, id === ANNE ? 1 : 9);
    }
    const token = await sessionOf(local, 'member');
    const board = async (params: object) =>
      (await post(local, '/api/leaderboard', JSON.stringify({ params }), token)).result;
    // For the weekly type, the result is the bare list of rows, without an object around it.
    const rows = records(await board({ type: 'weekly' }));
    expect(rows.at(-1)).toMatchObject({ user_id: ANNE, score: 1 });
    // More than 20 rows prove that this list isn't cut to the length of the other boards.
    expect(rows.length).toBeGreaterThan(20);
    expect(record(await board({})).players).toEqual(rows);
  } finally {
    // Stops the server even if an expectation fails, so that it doesn't keep running after the
    // test.
    await local.stop();
  }
});

test('the leaderboard of a category ranks members by the diamonds that they won in it', () => {
  // The route takes the full name of a category, while playRound takes its code.
  const leaders = (category_name: string) =>
    records(server.ask(ANNE, '/api/leaderboard/category', { category_name, limit: 20 }).leaders);
  playRound(server.world, ANNE, 'kenya', 200, 10);
  expect(leaders('Kenyan History')[0]).toMatchObject({ plays: 1, perfect: 1, diamonds: 48 });
  expect(leaders('All').length).toBeGreaterThan(leaders('Kenyan History').length);
  expect(leaders('No such category')).toEqual([]);
});

test.each([
  '/api/leaderboard',
  '/api/weekly-league',
  '/api/leaderboard/category',
  '/api/host-leaderboard',
  '/api/crash/leaderboard',
  '/api/mega-event/leaderboard',
  '/api/event-skin/leaderboard',
  '/api/career-tree',
  '/api/tasks/top-taskers',
  '/api/studio/leaderboard',
])('%s shows usernames instead of real names', (path) => {
  const { accounts } = server.world.state.accounts;
  // Members without a username can't be checked, because there is nothing to look for.
  const named = accounts.filter(({ username }) => username);
  const board = JSON.stringify(server.ask(ANNE, path, { tab: 'all' }));
  // At least one username must appear. Without this line, an empty board would pass the check for
  // real names.
  expect(named.filter(({ username }) => board.includes(username))).not.toEqual([]);
  expect(named.filter(({ name }) => board.includes(name))).toEqual([]);
});
