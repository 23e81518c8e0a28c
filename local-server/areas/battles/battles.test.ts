/** @jest-environment node */

import { balance } from '@/local-server/areas/money';
import { attemptOf } from '@/local-server/areas/rounds/attempts';
import { addCash } from '@/local-server/areas/wallet';
import { DAY } from '@/local-server/kernel/days';
import { setPlain } from '@/local-server/kernel/plain';
import { quietWorld } from '@/local-server/testWorld';
import { record, records, type Wire } from '@/utils/json';

/**
 * Anne makes the battles, Ben is the member they are offered to, and Eve is the outsider. None of
 * these ids is in `RIVALS`, so a bot that steps in can't be mistaken for one of them.
 */
const [ANNE, BEN, EVE] = [11, 12, 14];
const MINUTE = 60_000;

let server: ReturnType<typeof quietWorld>;
// Each test gets its own world. Anne and Ben each receive 10_000 cents, or $100, on top of what
// they have, so the tests compare balances with an earlier reading instead of fixed amounts.
beforeEach(() => {
  server = quietWorld();
  for (const id of [ANNE, BEN]) addCash(server.world, id, 'deposit', 10_000, 'Top-up');
});

/**
 * The order matters to callers that use an index or compare lists: Anne's deposit, Anne's pool,
 * Ben's deposit, Ben's pool. Stakes leave the deposit, while prizes arrive in the pool.
 */
const cash = () =>
  [ANNE, BEN].flatMap((id) => [
    balance(server.world, `cash deposit ${id}`),
    balance(server.world, `cash pool ${id}`),
  ]);
const listBattles = (id: number) => server.ask(id, '/api/battles/list');
const act = (id: number, verb: string, battle_id: number) =>
  server.ask(id, `/api/battles/${verb}`, { battle_id });
const detail = (id: number, battleId: number) => record(act(id, 'detail', battleId).battle);

/**
 * Amounts are in dollars here and in cents in the ledger, so the default of 10 stakes 1_000. A
 * refusal has no `battle_id`, and `Number(undefined)` is NaN, which is why tests expect
 * `toBeNaN()` when a battle must not open.
 */
function challenge(more: object = {}): number {
  const params = { category_id: 1, wager_amount: 10, ...more };
  return Number(server.ask(ANNE, '/api/battles/create', params).battle_id);
}

/** Plays a free round of a category, as the quiz pages do, with this many right answers. */
function playRound(id: number, right: number, category_code = 'general') {
  const { attempt_id, questions } = server.ask(id, '/api/mobile/quiz/start', { category_code });
  const { asked } = attemptOf(server.world, id, Number(attempt_id));
  // The right answers come from the server's own record of the attempt. The first `right`
  // questions are answered correctly; the others get the next answer id, wrapping at the end: with
  // four answers, 2 becomes 3 and 4 becomes 1.
  const answers = asked.map((question, index) => ({
    question_id: question.id,
    answer_id: index < right ? question.right : (question.right % question.answers.length) + 1,
  }));
  expect(server.ask(id, '/api/mobile/quiz/submit', { attempt_id, answers }).score).toBe(right);
  return questions;
}

const newsOf = (id: number) =>
  records(server.ask(id, '/notifications/dropdown').notifications).map(({ title, url }) => [
    title,
    url,
  ]);

const NONE = undefined;

// Each row holds the scores of Anne and Ben, the change in each balance in `cash()` order, the
// result, the winner and Anne's notification. With $10 from each side, the winner loses 1_000 from
// the deposit and gains 1_800 in the pool, and a tie returns both stakes. A score of 0 still beats
// a player who didn't play, so the two cases must stay distinct.
test.each([
  [[7, 4], [-1_000, 1_800, -1_000, 0], 'challenger_win', ANNE, 'You won your battle and $18.00'],
  [[3, 9], [-1_000, 0, -1_000, 1_800], 'opponent_win', BEN, 'You lost your battle'],
  [[5, 5], [0, 0, 0, 0], 'tie', null, 'Your battle ended in a draw'],
  [[0, NONE], [-1_000, 1_800, -1_000, 0], 'challenger_win', ANNE, 'You won your battle and $18.00'],
  [[NONE, 2], [-1_000, 0, -1_000, 1_800], 'opponent_win', BEN, 'You lost your battle'],
  [[NONE, NONE], [0, 0, 0, 0], 'tie', null, 'Nobody played your battle'],
])('a battle that is played %j pays %j', (scores, moved, result, winner_id, title) => {
  const before = cash();
  const id = challenge();
  expect(detail(ANNE, id)).toMatchObject({ state: 'pending', opponent_name: '' });
  // Rounds played before the battle has started don't count.
  playRound(ANNE, 10);
  // Opening a battle only checks that the maker has the money. Nothing moves until somebody
  // accepts.
  expect(cash()).toEqual(before);
  expect(records(listBattles(BEN).pending_received).map((one) => one.id)).toContain(id);
  expect(act(BEN, 'accept', id)).toEqual({ success: true });
  // Repeating the request must succeed without taking a second stake. `acceptBattle` returns early
  // for the same opponent, and the balances compared at the end would reveal a double payment.
  expect(act(BEN, 'accept', id)).toEqual({ success: true });
  const call = ['Your battle has started', `/battle-play?battleId=${id}`];
  for (const userId of [ANNE, BEN]) expect(newsOf(userId)).toContainEqual(call);

  const [anneScore, benScore] = scores;
  // A round of another category must not count for the battle, even with a better score.
  playRound(ANNE, 10, 'food');
  if (anneScore !== NONE) playRound(ANNE, anneScore);
  // The state depends on who asks. Anne still sees `accepted` after her own round, while Ben sees
  // `in_progress` once Anne has played. Her score stays hidden from him until he has played too.
  expect(detail(ANNE, id)).toMatchObject({ state: 'accepted' });
  expect(detail(BEN, id)).toMatchObject({ state: anneScore === NONE ? 'accepted' : 'in_progress' });
  expect(detail(BEN, id)).not.toHaveProperty('challenger_score');
  if (benScore !== NONE) playRound(BEN, benScore);
  if (anneScore === NONE || benScore === NONE) {
    // Checks the exact deadline: one millisecond before a full day the battle is still open, and
    // at the full day it is settled with whatever was played.
    server.pass(DAY - 1);
    expect(detail(ANNE, id)).not.toMatchObject({ state: 'completed' });
    server.pass(1);
  }
  expect(detail(ANNE, id)).toMatchObject({ state: 'completed', result, winner_id });
  expect(detail(BEN, id)).toEqual(detail(ANNE, id));
  expect(cash().map((now, index) => now - Number(before[index]))).toEqual(moved);
  // The pot must end empty in every row. After a win, 2_000 went in and the winner got 1_800, so
  // the remaining 200 must have left it as well.
  expect(balance(server.world, `pot ${id}`)).toBe(0);
  expect(newsOf(ANNE)).toContainEqual([title, '/battles']);
  const { meta } = server.ask(ANNE, '/api/weekly-league');
  // Only the battle's round counts for the league. The two rounds with ten right answers, one
  // played too early and one in another category, add nothing.
  expect(meta).toMatchObject({ your_score: anneScore ?? 0 });
});

test('a battle for money can only start when no other game needs the next round of its category', () => {
  // Both can be opened because a battle that nobody has accepted doesn't make its maker owe a
  // round yet.
  const [first, second] = [challenge(), challenge({ wager_amount: 20 })];
  act(BEN, 'accept', first);
  // Both players owe a round now. `refusalFor` takes the last busy id, and Ben comes last because
  // he is the one asking, so the message says "You" and not "The other player".
  expect(String(act(BEN, 'accept', second).error)).toMatch(/^You still have to play a round of/);
  expect(challenge()).toBeNaN();
  // A free battle passes because `refusalFor` only looks for owed rounds when the stake is above
  // 0.
  expect(challenge({ category_id: 2, wager_amount: 0 })).toBeGreaterThan(0);
  const before = cash();
  server.pass(20 * MINUTE);
  // Bots don't accept a battle that can't start yet either.
  expect(detail(ANNE, second)).toMatchObject({ state: 'pending' });
  playRound(ANNE, 5);
  // Anne's round frees her for the next game, so a bot may now take Ben's place. Ben still owes
  // his round, but he isn't part of this second battle.
  expect(detail(ANNE, second)).toMatchObject({ state: 'accepted' });
  expect(cash()[0]).toBe(Number(before[0]) - 2_000);
});

test('members in a tournament that is about to start cannot stake money on another game in its category', () => {
  const cup = { name: 'Cup', category_id: 1, difficulty: 'easy', format: 'single_elim' };
  const params = { ...cup, entry_fee: 50, max_players: 4 };
  expect(server.ask(ANNE, '/tournament/create/submit', params)).toMatchObject({ success: true });
  expect(challenge()).toBeGreaterThan(0);
  // At first the tournament lies beyond the time that a new battle gives its players. Two days
  // later it falls within that time, and both games would need the same round.
  server.pass(2 * DAY);
  expect(challenge()).toBeNaN();
  expect(challenge({ category_id: 2 })).toBeGreaterThan(0);
});

test('the plain server takes no stakes, because its replies do not link to the round', () => {
  const battleId = challenge();
  setPlain(true);
  try {
    expect(String(act(BEN, 'accept', battleId).error)).toContain('can’t be played for money');
    // This is longer than a bot waits in any case. The bot holds back because `continueBattle`
    // runs the same `refusalFor` check before it accepts.
    server.pass(20 * MINUTE);
    expect(detail(ANNE, battleId)).toMatchObject({ state: 'pending' });
    expect(challenge()).toBeNaN();
    expect(server.ask(ANNE, '/api/battles/create', { category_id: 1 })).toEqual({ success: true });
  } finally {
    setPlain(false);
  }
});

test('both get the same questions, and each round counts for one battle, even if unfinished', () => {
  // Free battles may overlap in one category, which makes it possible to check which of them a
  // round is counted for.
  const ids = [challenge({ wager_amount: 0 }), challenge({ wager_amount: 0 })];
  for (const id of ids) act(BEN, 'accept', id);
  const start = { category_code: 'general' };
  // If the first reply was lost, starting again returns the same round.
  const lost = server.ask(ANNE, '/api/mobile/quiz/start', start);
  const { attempt_id, questions } = server.ask(ANNE, '/api/mobile/quiz/start', start);
  expect(questions).toEqual(lost.questions);
  const { asked } = attemptOf(server.world, ANNE, Number(attempt_id));
  const answer = (index: number) => {
    const [question_id, answer_id] = [asked[index]?.id, asked[index]?.right];
    return server.ask(ANNE, '/api/mobile/quiz/check', { attempt_id, question_id, answer_id });
  };
  expect(answer(0)).toMatchObject({ correct: true });
  expect(detail(ANNE, ids[0] ?? 0)).toMatchObject({ play_attempt_id: attempt_id });
  // The first battle doesn't ask for another round, because that wouldn't count.
  expect(ids.map((id) => detail(ANNE, id).play_quiz_id)).toEqual([undefined, expect.any(Number)]);
  // Ben gets Anne's questions for the first battle. His score of 0 belongs to that battle alone,
  // so the second still shows him as not having played.
  expect(playRound(BEN, 0)).toEqual(questions);
  const states = () => ids.map((id) => detail(BEN, id).state);
  // Players can continue after a break.
  for (const index of [1, 2]) {
    server.pass(10 * MINUTE);
    expect(answer(index)).toMatchObject({ correct: true });
  }
  expect(states()).toEqual(['accepted', 'accepted']);
  // Anne stops after three right answers. Sixteen minutes after the last one her round is over,
  // and it counts with a score of 3 although the other questions are unanswered.
  server.pass(16 * MINUTE);
  expect(states()).toEqual(['completed', 'accepted']);
  expect(detail(BEN, ids[0] ?? 0)).toMatchObject({ challenger_score: 3, opponent_score: 0 });
  expect(detail(BEN, ids[1] ?? 0)).toMatchObject({ has_played: false });

  const second = playRound(ANNE, 6);
  expect(second).not.toEqual(questions);
  expect(playRound(BEN, 5)).toEqual(second);
  expect(states()).toEqual(['completed', 'completed']);
  // Neither battle needs a round from Ben any more, so he gets other questions.
  expect(playRound(BEN, 5)).not.toEqual(second);
});

test('nobody learns a score that they still have to beat', () => {
  const id = challenge();
  act(BEN, 'accept', id);
  const { activities } = server.ask(BEN, '/feed/load', { filter: 'all' });
  const board = server.ask(BEN, '/api/weekly-league');
  const skills = () => server.ask(BEN, '/api/profile/:id', {}, { id: `${ANNE}` }).top_skills;
  const skillsBefore = skills();
  // Reads the three places where Anne's result could show: the feed, the league table and her
  // profile. They must stay unchanged until Ben has played, and then reveal both scores.
  const readAll = () => [
    server.ask(BEN, '/feed/load', { filter: 'all' }).activities,
    server.ask(BEN, '/api/weekly-league').leaderboard,
    skills(),
  ];
  playRound(ANNE, 9);
  expect(readAll()).toEqual([activities, board.leaderboard, skillsBefore]);
  playRound(BEN, 2);
  expect(records(readAll()[0]).map(({ data }) => record(data).score)).toEqual(
    expect.arrayContaining([9, 2]),
  );
  expect(skills()).not.toEqual(skillsBefore);
});

test('a member who starts on two phones plays only one round, and cannot learn its answers first', () => {
  const id = challenge();
  act(BEN, 'accept', id);
  const start = () => server.ask(ANNE, '/api/mobile/quiz/start', { category_code: 'general' });
  const [first, second] = [start(), start()];
  // The quiz pages warn members who only want to practise.
  expect(first.is_awaited).toBe(true);
  const { play_quiz_id: config_id } = detail(ANNE, id);
  const isAwaited = () => server.ask(ANNE, '/api/challenge/detail', { config_id }).is_awaited;
  expect(isAwaited()).toBe(true);
  const submit = ({ attempt_id }: Wire, isRight: boolean) => {
    const { asked } = attemptOf(server.world, ANNE, Number(attempt_id));
    const answers = asked.map(({ id: question_id, right }) => {
      // `(right % 3) + 1` gives a wrong answer for any right id from 1 to 4: 1 becomes 2, 3
      // becomes 1 and 4 becomes 2.
      return { question_id, answer_id: isRight ? right : (right % 3) + 1 };
    });
    server.ask(ANNE, '/api/mobile/quiz/submit', { attempt_id, answers });
  };
  // The order is the point. The wrong answers go in first, so if a later submission could replace
  // them, Anne would win with a full score instead of losing 0 to 5.
  submit(second, false);
  submit(first, true);
  expect(isAwaited()).toBe(false);
  playRound(BEN, 5);
  expect(detail(ANNE, id)).toMatchObject({ challenger_score: 0, winner_id: BEN });
});

test('a member who has the app open gets time to accept a battle before a bot does', () => {
  // A session seen within `ANSWER_MS` raises the bot's wait from one minute to ten. At five
  // minutes the battle is therefore still pending, and at ten a bot accepts.
  const session = { userId: BEN, seenAt: server.world.now() };
  Object.assign(server.world.state.accounts.sessions, { ben: session });
  const id = challenge();
  server.pass(5 * MINUTE);
  expect(detail(ANNE, id)).toMatchObject({ state: 'pending' });
  server.pass(5 * MINUTE);
  expect(detail(ANNE, id)).toMatchObject({ state: 'accepted' });
});

test('a bot accepts a battle that the other member declined, and no third member can see it', () => {
  const id = challenge();
  for (const verb of ['detail', 'accept', 'decline'])
    expect(act(EVE, verb, id)).toHaveProperty('error');
  expect(act(ANNE, 'accept', id)).toHaveProperty('error');
  // The battle isn't closed, so declining only clears `offeredTo` and leaves it open to bots. With
  // nobody left to wait for, one accepts after `WAIT_MS`, which is one minute.
  expect(act(BEN, 'decline', id)).toEqual({ success: true });
  server.pass(MINUTE);
  expect(detail(ANNE, id)).toMatchObject({ state: 'accepted' });
  expect(act(BEN, 'accept', id)).toHaveProperty('error');
  // The bot's score is drawn on acceptance but only shows after `RIVAL_PLAYS_MS`, two minutes. The
  // winner isn't checked below because that score is random.
  server.pass(2 * MINUTE);
  expect(detail(ANNE, id)).toMatchObject({ state: 'in_progress' });
  playRound(ANNE, 10);
  expect(detail(ANNE, id)).toMatchObject({ state: 'completed', challenger_score: 10 });
  expect(balance(server.world, `pot ${id}`)).toBe(0);
});

test.each([
  ['declined', () => act(BEN, 'decline', challenge({ opponent_id: BEN }))],
  ['left unanswered for a day', () => [challenge({ opponent_id: BEN }), server.pass(DAY)]],
])('a challenge to one member costs nothing when it is %s', (_, end) => {
  const before = cash();
  end();
  expect(listBattles(ANNE).active).toEqual([]);
  expect(cash()).toEqual(before);
});

test('members who accept no challenges get none, not even from bots', () => {
  server.ask(BEN, '/settings/privacy', { challenge_invites: false });
  const { sessions } = server.world.state.accounts;
  // Six hours equals `CHALLENGE_EVERY_MS`, so a bot challenge is due for both. The sessions are
  // added afterwards because bots only challenge members who were seen recently. Anne's challenge
  // shows that bots were active, so Ben's empty list is due to his setting.
  server.pass(6 * 60 * MINUTE);
  const seenAt = server.world.now();
  for (const userId of [ANNE, BEN]) Object.assign(sessions, { [userId]: { userId, seenAt } });
  expect(records(listBattles(ANNE).pending_received)).not.toEqual([]);
  expect(records(listBattles(BEN).pending_received)).toEqual([]);
});

test('the notification about a challenge disappears when it can no longer be accepted', () => {
  const notices = () => [server.ask(BEN, '/notifications/unread-count').count, ...newsOf(BEN)];
  const before = notices();
  challenge({ opponent_id: BEN });
  expect(notices()).not.toEqual(before);
  server.pass(DAY);
  listBattles(BEN);
  // `cancelBattle` finds the notification by rebuilding its title, so both the unread count and
  // the list must return to what they were.
  expect(notices()).toEqual(before);
});

test('members cannot stake money that they don’t have, or an amount that is not offered', () => {
  const before = cash();
  for (const wager_amount of [-10, 0.005, 11, 1e9]) expect(challenge({ wager_amount })).toBeNaN();
  const [id, other] = [challenge({ wager_amount: 100 }), challenge({ wager_amount: 100 })];
  // Empties Ben's deposit; index 2 of `cash()` is his. Acceptance checks both players' money
  // before taking any, so the failed attempt leaves the battle pending.
  addCash(server.world, BEN, 'deposit', -(before[2] ?? 0), 'Spent');
  expect(String(act(BEN, 'accept', id).error)).toContain('not enough money');
  expect(detail(ANNE, id)).toMatchObject({ state: 'pending' });

  addCash(server.world, BEN, 'deposit', 20_000, 'Top-up');
  expect(act(BEN, 'accept', id)).toEqual({ success: true });
  // The money for the second battle was staked on the first.
  expect(act(BEN, 'accept', other)).toHaveProperty('error');
  // The second battle is gone because `continueBattle` cancels an open battle once the maker's
  // deposit no longer covers the stake.
  expect(records(listBattles(ANNE).active).map((one) => one.id)).toEqual([id]);
  expect(challenge({ wager_amount: 100 })).toBeNaN();
});

test('a challenge still reaches the other player after they changed their email address', () => {
  const ben = server.world.state.accounts.accounts.find(({ id }) => id === BEN);
  // No opponent is named below, so the choice of Ben as the other player must not depend on his
  // earlier address.
  Object.assign(ben ?? {}, { email: 'ben@example.com' });
  const id = challenge();
  expect(records(listBattles(BEN).pending_received).map((one) => one.id)).toContain(id);
});
