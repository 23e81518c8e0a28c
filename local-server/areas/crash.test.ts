/** @jest-environment node */

import { setPlain } from '@/local-server/kernel/plain';
import { quietWorld } from '@/local-server/testWorld';
import { record, records } from '@/utils/json';
import { balance } from './money';
import { addCash } from './wallet';

const ANNE = 11;
const MINUTE = 60_000;

let server: ReturnType<typeof quietWorld>;
let before: number;
// Each test gets a fresh world, and "before" is taken after the top-up, so the tests compare
// changes in cash and not fixed balances.
beforeEach(() => {
  server = quietWorld();
  addCash(server.world, ANNE, 'deposit', 1_000, 'Top-up');
  before = cash();
});

// The plain mode is not part of the world, so a new world would not reset it for the next test.
afterEach(() => setPlain(false));

/**
 * Counts in cents, over both pots, because a stake leaves and winnings arrive without the tests
 * caring which pot is used. A stake of 1 dollar lowers it by 100.
 */
const cash = () => {
  const balanceIn = (pot: string) => balance(server.world, `cash ${pot} ${ANNE}`);
  return balanceIn('deposit') + balanceIn('pool');
};
/**
 * The stake is unknown in type so that a test can also send what is no number.
 */
const start = (stake_usd: unknown = 1) => server.ask(ANNE, '/api/crash/start', { stake_usd });
const game = () => {
  const last = server.world.state.crash.at(-1);
  if (!last) throw new Error('No game was started');
  return last;
};
/**
 * The extra parameters come last, so a test can replace the game_id too.
 */
const ask = (action: string, params = {}) =>
  server.ask(ANNE, `/api/crash/${action}`, { game_id: game().id, ...params });

/**
 * Places and choices count from 1, and an id joins them: choice 2 of question 3 is 32. A wrong
 * choice is the one after the right one, going round at the end: with four answers, 2 gives 3 and
 * 4 gives 1.
 */
function answer(isRight = true) {
  const { place, asked } = game();
  const { right = 0, answers = [] } = asked[place - 1] ?? {};
  const choice = isRight ? right : (right % answers.length) + 1;
  return ask('answer', { answer_id: place * 10 + choice });
}

/** Returns the texts of the notifications about the crash quiz, latest first. */
function news(): unknown[] {
  const { notifications } = server.ask(ANNE, '/notifications/dropdown');
  return records(notifications)
    .filter(({ title }) => /crash quiz/.test(String(title)))
    .map(({ message }) => message);
}

test('the stake is taken once and the winnings are paid once, whichever call is repeated', () => {
  const first = start();
  expect(records(first.questions)).toHaveLength(1);
  expect(first).toMatchObject({ opens_again: true });
  server.pass(2 * MINUTE);
  // The same game comes back without a second stake, although its question has waited for two
  // minutes; only opens_again differs.
  expect(start()).toEqual({ ...first, opens_again: false });
  expect(cash()).toBe(before - 100);

  // The repeated call restarted the time for the question.
  server.pass(11_000);
  expect(answer()).toEqual({ success: true, correct: true, cashout_amount: 0.3 });
  // The second tap may be on another answer.
  expect(answer(false)).toMatchObject({ correct: true, cashout_amount: 0.3 });

  const pushed = ask('push');
  server.pass(2 * MINUTE);
  expect(ask('push')).toEqual({ ...pushed, opens_again: false });
  expect(ask('cashout').error).toMatch(/Push again to see your question/);
  expect(answer()).toMatchObject({ correct: true, cashout_amount: 0.42 });

  expect(ask('cashout')).toEqual({ success: true, amount: 0.42 });
  // The repeat gets the same reply, and the balance below shows that it pays nothing more.
  expect(ask('cashout')).toEqual({ success: true, amount: 0.42 });
  expect(ask('push').error).toMatch(/is banked/);
  expect(cash()).toBe(before - 100 + 42);
});

test('the plain server does not recognise repeated calls', () => {
  setPlain(true);
  expect(start()).not.toHaveProperty('opens_again');
  expect(start().game_id).toBe(game().id);
  // Two starts are two games here, so two stakes of 100 are gone.
  expect(cash()).toBe(before - 200);
  expect(ask('push').error).toMatch(/Answer the question first/);
  // Only the phone limits the time.
  server.pass(2 * MINUTE);
  // The next question comes only with the result of this one.
  expect(answer().next_question).toMatchObject({ text: game().asked[1]?.text });
  expect(ask('push')).toEqual({ success: true });
  expect(ask('push').error).toMatch(/Answer the question first/);
  answer();
  expect(ask('cashout')).toEqual({ success: true, amount: 0.42 });
  expect(ask('cashout').error).toBe('This game is over.');
  expect(cash()).toBe(before - 200 + 42);

  start();
  answer();
  // In this mode a second tap counts as an answer to the next question and is wrong, where the
  // other mode repeats the first result.
  expect(answer()).toEqual({ success: true, correct: false });

  start();
  answer();
  ask('push');
  const oldChoice = game().asked[0]?.right ?? 0;
  // After the push the game stands at question 2, so an id of question 1 loses the game instead of
  // being turned away.
  expect(ask('answer', { answer_id: 10 + oldChoice })).toEqual({ success: true, correct: false });
});

test('a question reveals neither its answer nor the next question, and a late answer loses the game', () => {
  const { questions } = start();
  expect(JSON.stringify(questions)).not.toContain('right');
  expect(answer()).not.toHaveProperty('next_question');
  const oldChoice = game().asked[0]?.right ?? 0;
  ask('push');
  // The answer was sent before the push, but arrives after it on a slow connection.
  expect(ask('answer', { answer_id: 10 + oldChoice }).error).toMatch(/another question/);
  // The refusal above did not end the game. It is the time since the push that makes even the
  // right answer lose.
  server.pass(12_000 + 10_001);
  expect(answer()).toEqual({ success: true, correct: false });
  expect(ask('cashout').error).toMatch(/has crashed/);
  expect(cash()).toBe(before - 100);
});

test('a question gets more time only once, and abandoned games end automatically', () => {
  start();
  server.pass(MINUTE);
  start();
  server.pass(10_000);
  // This repeat adds no time: the question still ends by the extra time that the start before it
  // gave.
  start();
  server.pass(10_000);
  // The extra time has run out, so this is a new game.
  start();
  expect(cash()).toBe(before - 200);
  answer();
  server.pass(10 * MINUTE);
  expect(news()[0]).toBe('$0.30 is in your Pool Winnings.');
  // The game is already paid out, yet the repeated answer gets its recorded result, and the
  // cashout after it pays nothing more.
  expect(ask('answer', { answer_id: 11 })).toMatchObject({ correct: true });
  expect(ask('cashout')).toEqual({ success: true, amount: 0.3 });
  expect(cash()).toBe(before - 200 + 30);

  start();
  answer();
  // Members have time to take a phone call before they decide.
  server.pass(9 * MINUTE);
  ask('push');
  // The push reopened the question, so leaving it now costs the stake, and the winnings of the
  // first answer with it.
  server.pass(3 * MINUTE + 1);
  expect(ask('push').error).toMatch(/has crashed/);
  expect(cash()).toBe(before - 300 + 30);
  expect(news()[0]).toMatch(/your \$1\.00 is lost/);
});

test('members who ran out of time can start another game at once, at any stake', () => {
  start();
  start();
  server.pass(13_000);
  expect(start(2)).toMatchObject({ success: true, opens_again: true });
  // The repeated start was free, so the sum is one stake of 100 and one of 200.
  expect(cash()).toBe(before - 300);
  server.pass(10_000);
  // Neither the game that ran out nor the new one has led to a notification by now.
  expect(news()).toEqual([]);
});

test.each([[0.3], [-1], [{}]])('no game starts at a stake of %p', (stake) => {
  expect(start(stake).error).toBeTruthy();
  expect(cash()).toBe(before);
});

test('members cannot pay for a second game while one at another stake is waiting', () => {
  start(0.5);
  expect(start(1).error).toMatch(/a game at \$0\.50/);
  expect(cash()).toBe(before - 50);
  // Another member gets the same reply as for a game that does not exist, so the id reveals
  // nothing.
  const other = server.ask(12, '/api/crash/cashout', { game_id: game().id });
  expect(other.error).toBe('This game was not found.');
});

test('twenty right answers pay fifty times the stake, and the board shows it', () => {
  start(5);
  const amounts: unknown[] = [];
  for (let index = 1; index <= 20; index += 1) {
    // The first question comes with the start, so a push is needed only from the second on.
    if (index > 1) ask('push');
    amounts.push(answer().cashout_amount);
  }
  // Totals for a stake of 5, not additions: the first answer is worth 0.3 times the stake, the
  // eighth brings it back in full, and the twentieth gives 50 times 5.
  expect(amounts).toEqual([
    1.5, 2.1, 2.7, 3.3, 3.8, 4.25, 4.65, 5, 6.5, 8.5, 11, 15, 20, 27.5, 37.5, 50, 75, 110, 165, 250,
  ]);
  expect(ask('push').error).toMatch(/last question/);
  expect(ask('cashout')).toMatchObject({ amount: 250 });
  const { players } = server.ask(ANNE, '/api/crash/leaderboard');
  // The board shows the whole payout, without taking off the stake of 5.
  expect(record(records(players)[0])).toMatchObject({ rank: 1, mult: 50, won: '+$250.00' });
});
