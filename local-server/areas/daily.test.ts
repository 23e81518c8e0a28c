/** @jest-environment node */
import { record, records } from '../../utils/json';
import { DAY } from '../kernel/days';
import { quietWorld } from '../testWorld';
import { sum, takeDiamonds } from './diamonds';

const ANNE = 11;

let server: ReturnType<typeof quietWorld>;
beforeEach(() => {
  server = quietWorld();
});

const status = () => server.ask(ANNE, '/api/daily-rewards');
const claim = () => server.ask(ANNE, '/api/daily-rewards/claim');
const gold = () => sum(server.world, ANNE, 'promo');

/** Plays a practice round with every answer right. */
function practise() {
  const started = server.ask(ANNE, '/api/quiz/practice/start');
  const attempt = server.world.state.rounds.attempts.find(({ id }) => id === started.attempt_id);
  if (!attempt) return started;
  const answers = attempt.asked.map(({ id, right }) => ({ question_id: id, answer_id: right }));
  return server.ask(ANNE, '/api/mobile/quiz/submit', { attempt_id: attempt.id, answers });
}

test('a day pays once, more with each day in a row, and a missed one begins anew', () => {
  // By the ladder of a week, times 1.0 to 1.2 for the days before.
  const paid = [100, 100, 165, 165, 220, 300, 600, 120].map((coins, at) => {
    expect(status()).toMatchObject({ can_claim: true, next_day: at + 1, next_reward: coins });
    expect(claim()).toEqual({ success: true, day: at + 1, coins });
    const before = gold();
    expect(claim().error).toMatch(/already/);
    expect(gold()).toBe(before);
    server.pass(DAY);
    return coins;
  });
  expect(status()).toMatchObject({ streak: paid.length, total_claims: paid.length });
  const { list } = server.world.state.notifications;
  const told = list.filter(({ body }) => body.startsWith('Seven days in a row'));
  expect(told).toMatchObject([{ userId: ANNE, url: '/gifts' }]);

  // The freeze of the seventh day covers one missed day, and none covers a second one.
  server.pass(DAY);
  expect(status()).toMatchObject({ streak: paid.length, multiplier: 1.3 });
  expect(server.ask(ANNE, '/api/streak/freeze-count')).toMatchObject({ freeze_count: 0 });
  server.pass(DAY);
  expect(status()).toMatchObject({ streak: 0, next_reward: 100 });
});

test('thirty days in a row bring a boost and a border, and pay almost twice in the end', () => {
  const days = Array.from({ length: 30 }, () => {
    const { coins } = claim();
    const [boost] = records(server.ask(ANNE, '/boost/my-boosts').boosts);
    server.pass(DAY);
    return { coins, isBoosted: boost?.is_active === true };
  });
  // The second day of a week pays 100.
  expect(days[29]?.coins).toBe(100 * 2);
  expect(days.flatMap(({ isBoosted }, at) => (isBoosted ? at + 1 : []))).toEqual([14]);
  const { border } = record(server.ask(ANNE, '/api/profile/me').cosmetics);
  expect(border).toBeTruthy();
});

test('a frozen day keeps the streak, once for each freeze', () => {
  expect(server.ask(ANNE, '/api/streak/freeze').error).toMatch(/no streak freeze/);
  for (let day = 0; day < 7; day += 1) {
    claim();
    expect(server.ask(ANNE, '/api/streak/freeze')).toHaveProperty('error');
    server.pass(DAY);
  }
  expect(server.ask(ANNE, '/api/streak/freeze')).toEqual({ success: true, freeze_count: 0 });
  expect(server.ask(ANNE, '/api/streak/freeze').error).toMatch(/already/);
  server.pass(DAY);
  expect(status()).toMatchObject({ streak: 7, can_claim: true });
});

test('the round of the day is free and brings the reward; further ones cost Silver', () => {
  const before = gold();
  expect(practise()).toMatchObject({ success: true, score: 10 });
  expect(status()).toMatchObject({ can_claim: false, streak: 1, played_today: true });
  expect(records(server.ask(ANNE, '/api/daily-tasks').tasks).every((task) => task.completed)).toBe(
    true,
  );
  // The reward, two tasks and the bonus for all of them.
  expect(gold() - before).toBe(100 + 10 + 20 + 50);

  const silver = sum(server.world, ANNE, 'silver');
  const again = server.ask(ANNE, '/api/quiz/practice/start');
  const same = server.ask(ANNE, '/api/quiz/practice/start');
  expect(same.attempt_id).toBe(again.attempt_id);
  expect(sum(server.world, ANNE, 'silver')).toBe(silver - 1_000);

  practise();
  const left = sum(server.world, ANNE, 'silver');
  takeDiamonds(server.world, ANNE, left, 'Test', 'silver');
  expect(record(practise()).error).toMatch(/1,000 Silver/);
});

test('who has only claimed the reward still has the free round of the day', () => {
  claim();
  expect(status()).toMatchObject({ can_claim: false, played_today: false });
  const silver = sum(server.world, ANNE, 'silver');
  expect(practise()).toMatchObject({ success: true });
  expect(sum(server.world, ANNE, 'silver')).toBe(silver + 10_000);
});

test('a round that was finished before midnight counts for its day', () => {
  practise();
  server.pass(DAY);
  practise();
  server.pass(DAY);
  expect(status()).toMatchObject({ streak: 2, total_claims: 2, can_claim: true });
  expect(gold()).toBeGreaterThanOrEqual(2 * (100 + 10 + 20 + 50));
});
