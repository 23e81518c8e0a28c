/** @jest-environment node */

import { balance } from '@/local-server/areas/money';
import { setSwitches } from '@/local-server/areas/preferences/switches';
import { addCash } from '@/local-server/areas/wallet';
import { quietWorld } from '@/local-server/testWorld';
import { record, records } from '@/utils/json';
import { addBots, type Contest, enterContest, openContest } from './contest';
import { potOf } from './pot';

/**
 * The staff account also acts as a player and as a host in some tests. `LATE` is the member who
 * tries to join when it is too late.
 */
const [ANNE, BEN, STAFF, LATE] = [11, 12, 13, 14];
const MINUTE = 60_000;
/**
 * One question takes 16 seconds: 12 to answer and 4 in which the right answer is shown.
 */
const TURN = 16_000;

let server: ReturnType<typeof quietWorld>;
beforeEach(() => {
  server = quietWorld();
  // 50,000 cents are 500 dollars, enough for every entry below.
  for (const id of [ANNE, BEN, STAFF, LATE]) addCash(server.world, id, 'deposit', 50_000, 'Top-up');
});

/**
 * Entries are paid from `deposit` and refunds go back there, while prizes and a host's share go to
 * `pool`. This reads the ledger directly and makes no request.
 */
const cash = (pot: 'deposit' | 'pool', id: number) => balance(server.world, `cash ${pot} ${id}`);
const list = (id: number, tier?: number) =>
  records(server.ask(id, '/api/pool/list', { tier }).pools);
const syncState = (id: number, pool: Contest) => callPool(id, '/api/pool/sync-state', pool.id);
const results = (id: number, { id: pool_id }: Contest) =>
  server.ask(id, '/api/pool/results', { pool_id });

/** Calls a route that has the pool's id in its path. */
function callPool(userId: number, path: string, poolId: number, params = {}) {
  // The id is passed as text, as it would arrive in a real path. The routes turn it back into a
  // number.
  return server.ask(userId, `${path}/:id`, params, { id: String(poolId) });
}

/** Answers a question, correctly or not. */
function answerQuestion(userId: number, contest: Contest, questionIndex: number, isRight: boolean) {
  const question = contest.asked[questionIndex];
  if (!question) throw new Error(`There is no question ${questionIndex}`);
  // Answer ids count from 1, so this takes the next id and wraps around: with four answers, a
  // right answer of 2 gives 3, and 4 gives 1.
  const wrongId = (question.right % question.answers.length) + 1;
  const answer_id = isRight ? question.right : wrongId;
  const params = { question_id: question.id, answer_id };
  return callPool(userId, '/api/pool/sync-answer', contest.id, params);
}

/** Opens a pool that starts in a minute, with two members and some bots. */
function openTwoPlayerPool(botCount = 2): Contest {
  const { world } = server;
  const startsAt = world.now() + MINUTE;
  const contest = openContest(world, { name: 'Test Pool', fee: 1_000, startsAt });
  for (const id of [ANNE, BEN]) enterContest(world, contest, id);
  addBots(contest, botCount);
  // Replaces the bots' own answers, so that each bot has exactly three right answers and the tests
  // can rely on the ranking. Members have a `userId` and keep their empty answers.
  for (const { userId, given } of contest.seats) {
    for (const { id, right } of userId ? [] : contest.asked.slice(0, 3)) {
      given[id] = { answer: right, after: 3_000 };
    }
    for (const { id } of userId ? [] : contest.asked.slice(3)) delete given[id];
  }
  return contest;
}

test('two members get the same questions at the same time, a lost connection costs only the questions missed, and the pot is paid', () => {
  // The order is Anne's deposit and pool cash, then Ben's. The four differences at the end of the
  // test rely on it.
  const allCash = () => [ANNE, BEN].flatMap((id) => [cash('deposit', id), cash('pool', id)]);
  const before = allCash();
  const contest = openTwoPlayerPool();
  expect(syncState(ANNE, contest)).toMatchObject({ state: 'countdown', countdown: 60 });
  // The first question has been shown for 2.4 of its 12 seconds, which leaves 9.6.
  server.pass(MINUTE + 2_400);
  const turn = syncState(ANNE, contest);
  expect(turn).toMatchObject({ current_question_index: 0, seconds_remaining: 9.6 });
  expect(syncState(BEN, contest)).toEqual(turn);
  // The question in the world has a `right` field. Neither it nor the id of the right answer may
  // reach a player before the reveal.
  expect(JSON.stringify(turn)).not.toContain('right');
  expect(turn).not.toHaveProperty('correct_answer_id');

  // Only the first answer counts.
  expect(answerQuestion(BEN, contest, 0, false)).toMatchObject({ correct: false, score: 0 });
  // The second try is right, but the reply still gives the result of the first.
  expect(answerQuestion(BEN, contest, 0, true)).toMatchObject({ correct: false, score: 0 });
  for (let index = 0; index < 10; index += 1) {
    // Anne has no connection for the third and the fourth question.
    const isCut = index === 2 || index === 3;
    if (!isCut) expect(answerQuestion(ANNE, contest, index, true)).toMatchObject({ correct: true });
    // Ben has already used up question 0. He gets the questions at 1 to 7 right and the last two
    // wrong, which makes 7. Anne misses two of ten, which makes 8.
    if (index > 0) answerQuestion(BEN, contest, index, index < 8);
    // Each round moves on by one whole turn, so all answers are given 2.4 seconds into their
    // question.
    server.pass(TURN);
  }

  expect(syncState(ANNE, contest)).toMatchObject({ state: 'completed', total_questions: 10 });
  const { pool, entries } = results(ANNE, contest);
  // Four entries of 1,000 cents are 40 dollars, and 80 percent of that goes into the prize pot.
  // Bots count as entries too.
  expect(pool).toMatchObject({ entry_count: 4, prize_pool: 32, state: 'settled' });
  // The 32 dollars are split into 50, 30 and 20 percent. Both bots have 3 right answers, but only
  // the first of them gets the third prize.
  expect(records(entries).map(({ score, prize_won }) => [score, prize_won])).toEqual([
    [8, 16],
    [7, 9.6],
    [3, 6.4],
    [3, 0],
  ]);
  expect(records(entries)[0]).toMatchObject({ is_me: true, rank: 1 });
  const playerNames = () => records(results(BEN, contest).entries).map(({ name }) => name);
  expect(playerNames()).toEqual(expect.arrayContaining(['wanjiku_kamau', 'brian_otieno']));
  // Ben's request must show the change, because a member's own choice affects how others see the
  // name.
  setSwitches(server.world, ANNE, { show_leaderboard: false });
  expect(playerNames()[0]).toBe('A member');
  // The history is in shillings, at 130 a dollar: 16 dollars are 2,080 and 9.60 dollars are 1,248.
  const games = [ANNE, BEN].map((id) => record(server.ask(id, '/api/pool/history')).entries);
  expect(games).toMatchObject([[{ rank: 1, prize_won: 2_080 }], [{ rank: 2, prize_won: 1_248 }]]);
  // The prizes are paid only once, however often somebody opens the results.
  results(BEN, contest);
  expect(allCash().map((now, index) => now - Number(before[index]))).toEqual([
    -1_000, 1_600, -1_000, 960,
  ]);
  expect(balance(server.world, `pot ${contest.id}`)).toBe(0);
});

test('an answer counts only while its question is shown', () => {
  const contest = openTwoPlayerPool();
  // The pool hasn't started, so even its first question can't be answered yet.
  expect(answerQuestion(ANNE, contest, 0, true)).toHaveProperty('error');
  // At exactly 12 seconds the reveal begins. From then on the question is closed, and the next one
  // isn't open yet.
  server.pass(MINUTE + 12_000);
  expect(syncState(ANNE, contest)).toMatchObject({
    is_reveal: true,
    correct_answer_id: contest.asked[0]?.right,
    user_answered: false,
  });
  expect(answerQuestion(ANNE, contest, 0, true)).toHaveProperty('error');
  expect(answerQuestion(ANNE, contest, 1, true)).toHaveProperty('error');
  // A refused answer must not be stored, or the player would seem to have answered.
  expect(syncState(ANNE, contest)).toMatchObject({ user_answered: false });
});

const lastNotice = (id: number) =>
  records(server.ask(id, '/notifications/dropdown').notifications)[0];

test('players who won nothing are notified of the result', () => {
  // Three bots with three right answers take all three prizes. Anne has one right answer and comes
  // fourth, ahead of Ben, who has none.
  const contest = openTwoPlayerPool(3);
  server.pass(MINUTE);
  answerQuestion(ANNE, contest, 0, true);
  // Ten questions take 160 seconds, so five minutes are enough for the pool to end.
  server.pass(5 * MINUTE);
  const url = `/pool-results?poolId=${contest.id}`;
  const notice = { title: 'Place 4 of 5', message: '“Test Pool” is over.', url };
  expect(lastNotice(ANNE)).toMatchObject(notice);
});

test.each([
  ['without a right answer', false],
  ['that started early, with only one player,', true],
])('a pool %s refunds its entries', (_, isAlone) => {
  const before = cash('deposit', ANNE);
  // Without bots, nobody has a right answer unless a member gives one.
  const contest = openTwoPlayerPool(0);
  expect(cash('deposit', ANNE)).toBe(before - 1_000);
  // Ben doesn't play after the early start, so he counts as having missed it. Anne is then the
  // only player, and she gets her entry back in spite of her right answer.
  if (isAlone) {
    server.ask(STAFF, '/api/pool/force-start', { pool_id: contest.id });
    server.pass(5_000);
    expect(answerQuestion(ANNE, contest, 0, true)).toMatchObject({ correct: true });
  }
  server.pass(5 * MINUTE);
  const { entries } = results(ANNE, contest);
  // The player who missed the pool isn't in the results.
  expect(records(entries).map(({ prize_won }) => prize_won)).toEqual(isAlone ? [0] : [0, 0]);
  expect(cash('deposit', ANNE)).toBe(before);
  // The pot must be empty too, which shows that Ben's entry was also returned.
  expect(balance(server.world, `pot ${contest.id}`)).toBe(0);
  expect(lastNotice(ANNE)?.message).toContain('went back to My Deposits');
});

test('a place costs the price in the list, once, and the same amount is refunded', () => {
  const findPool = (id: number) => record(list(ANNE, 50).find((pool) => pool.id === id));
  // At midnight UTC, the next pool of this kind starts in three hours.
  const earlyPool = list(ANNE, 50).find((pool) => pool.state === 'open');
  const pool_id = Number(earlyPool?.id);
  // The full fee is 50 dollars, and three hours before the start the price is 40.
  expect(earlyPool).toMatchObject({ entry_fee: 40, entry_count: 4, is_registered: false });
  const before = cash('deposit', ANNE);
  expect(server.ask(ANNE, '/api/pool/join', { pool_id })).toEqual({ success: true });
  expect(String(server.ask(ANNE, '/api/pool/join', { pool_id }).error)).toContain('already');
  expect(cash('deposit', ANNE)).toBe(before - 4_000);
  // With 90 minutes left, the price for others is back at 50. Anne still sees the 40 that she
  // paid, and gets the same amount back.
  server.pass(90 * MINUTE);
  expect(findPool(pool_id)).toMatchObject({ entry_fee: 40, entry_count: 5, is_registered: true });
  expect(list(BEN, 50).find((pool) => pool.id === pool_id)).toMatchObject({ entry_fee: 50 });
  expect(callPool(ANNE, '/api/pool/cancel', pool_id)).toEqual({ success: true, refunded: 40 });
  expect(cash('deposit', ANNE)).toBe(before);
  expect(callPool(ANNE, '/api/pool/sync-state', pool_id)).toMatchObject({ code: 'not_entered' });

  // Joining again costs the current price, not the earlier one, so the deposit ends 5,000 cents
  // lower.
  server.ask(ANNE, '/api/pool/join', { pool_id });
  // Together with the first 90 minutes, this reaches the start of the pool.
  server.pass(90 * MINUTE);
  expect(findPool(pool_id)).toMatchObject({ state: 'active' });
  expect(callPool(ANNE, '/api/pool/cancel', pool_id)).toHaveProperty('error');
  expect(cash('deposit', ANNE)).toBe(before - 5_000);
});

test.each([
  [9, 800],
  [11, 1_000],
])('a member who was shown the early price %i minutes ago pays %i cents', (minutes, price) => {
  const { world } = server;
  const startsAt = world.now() + 120 * MINUTE;
  const { id } = openContest(world, { name: 'Test Pool', fee: 1_000, startsAt });
  expect(list(ANNE).find((pool) => pool.id === id)).toMatchObject({ entry_fee: 8 });
  const before = cash('deposit', ANNE);
  // The early price still holds nine minutes after it was listed, with 111 minutes to go. After
  // eleven minutes, with 109 to go, the full fee is due.
  server.pass(minutes * MINUTE);
  expect(server.ask(ANNE, '/api/pool/join', { pool_id: id })).toEqual({ success: true });
  expect(before - cash('deposit', ANNE)).toBe(price);
});

test('a pool goes through its states automatically, or staff can start it within five seconds', () => {
  const { world } = server;
  const startsAt = world.now() + 2 * MINUTE;
  const opensAt = world.now() + MINUTE;
  const contest = openContest(world, { name: 'States', fee: 100, startsAt, opensAt });
  // The steps add up, so the states are read after 0, 1, 2, 5 and 15 minutes. The pool opens at 1,
  // starts at 2 and is over before 5.
  const phases = [0, 1, 1, 3, 10].map((minutes) => {
    server.pass(minutes * MINUTE);
    return list(ANNE).find(({ id }) => id === contest.id)?.state;
  });
  expect(phases).toEqual(['upcoming', 'open', 'active', 'settled', 'settled']);

  const pool = openTwoPlayerPool();
  // Taken after both have paid, so a refund shows as a gain of 1,000.
  const before = [ANNE, BEN].map((id) => cash('deposit', id));
  server.ask(STAFF, '/api/pool/force-start', { pool_id: pool.id });
  expect(syncState(BEN, pool)).toMatchObject({ state: 'countdown', countdown: 5 });
  expect(server.ask(STAFF, '/api/pool/force-start', { pool_id: pool.id })).toHaveProperty('error');
  // A player who booked for a later time and answers nothing gets a refund.
  server.pass(5_000);
  // A wrong answer is enough to count as playing, so Anne gets no refund.
  answerQuestion(ANNE, pool, 0, false);
  server.pass(5 * MINUTE);
  // Ben's entry has left the pot. The three others make 3,000 cents, of which 80 percent are 24
  // dollars.
  expect(results(ANNE, pool).pool).toMatchObject({ prize_pool: 24 });
  expect([ANNE, BEN].map((id) => cash('deposit', id) - Number(before.shift()))).toEqual([0, 1_000]);
  expect(balance(world, `pot ${pool.id}`)).toBe(0);
});

test('players are notified a minute before the start, and nobody can join when it is too late to win', () => {
  const contest = openTwoPlayerPool(3);
  // The pool starts in exactly one minute, so the notice is already due at this request.
  const { notifications } = server.ask(BEN, '/notifications/dropdown');
  expect(records(notifications)[0]).toMatchObject({
    title: 'Test Pool is starting',
    url: `/pool-play?poolId=${contest.id}`,
  });
  const join = (id: number) => server.ask(id, '/api/pool/join', { pool_id: contest.id });
  // The third player has 3 right answers. A new player can still win with 4 questions left, but not
  // with 3.
  server.pass(MINUTE + 6 * TURN);
  expect(join(STAFF)).toEqual({ success: true });
  server.pass(TURN);
  const before = cash('deposit', LATE);
  expect(String(join(LATE).error)).toContain('too late to win');
  // The refusal must come before any money is taken.
  expect(cash('deposit', LATE)).toBe(before);
});

test('only its players can see a squad', () => {
  const { world } = server;
  const startsAt = world.now() + 10 * MINUTE;
  const contest = openContest(world, { id: 77, name: 'Ours', fee: 100, startsAt, size: 3 });
  enterContest(world, contest, ANNE);
  expect(list(ANNE).map(({ id }) => id)).toContain(77);
  expect(list(BEN).map(({ id }) => id)).not.toContain(77);
  expect(server.ask(BEN, '/api/pool/join', { pool_id: 77 })).toHaveProperty('error');
  // `potOf` counts only the entry that was paid: 80 percent of 100. The list would show the pot of
  // all three places.
  expect(potOf(contest)).toBe(80);
});

test.each([
  [4, 0],
  [5, 250],
  [5, 0, true],
])('a host whose pool has five members, of whom %i play, earns %i cents', (...of) => {
  // The third value is missing in two of the rows, so `isDropped` is undefined there and the host
  // stays.
  const [playerCount, share, isDropped] = of;
  const { world } = server;
  const hostId = STAFF;
  const startsAt = world.now() + MINUTE;
  const pool = openContest(world, { name: 'Ours', fee: 1_000, startsAt, hostId });
  const memberIds = [ANNE, BEN, 101, 102, 103];
  for (const id of memberIds) {
    // Gives the three neighbours enough for the entry, as `beforeEach` pays only the members named
    // at the top.
    addCash(world, id, 'deposit', 1_000, 'Top-up');
    enterContest(world, pool, id);
  }
  server.pass(MINUTE);
  // Staff can drop any member who hosts pools.
  if (isDropped) {
    expect(server.ask(STAFF, '/admin/agent/drop', { agent_id: hostId })).toEqual({ success: true });
    expect(world.state.notifications.list.at(-1)).toMatchObject({
      userId: hostId,
      title: 'You no longer earn as a host',
    });
  }
  // One answer each is enough to count as a player. Five entries of 1,000 give the host 250, which
  // is 5 percent, while four players give nothing.
  for (const id of memberIds.slice(0, playerCount)) answerQuestion(id, pool, 0, true);
  const before = cash('pool', hostId);
  server.pass(60 * MINUTE);
  // The request lets the server catch up after the hour has passed. `cash` alone would only read
  // the ledger.
  server.ask(hostId, '/api/pool/list', {});
  expect(cash('pool', hostId) - before).toBe(share);
});
