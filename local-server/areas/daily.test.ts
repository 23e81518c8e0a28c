/** @jest-environment node */

import { DAY, HOUR, kenyanDay, kenyanMidnight } from '@/local-server/kernel/days';
import { quietWorld } from '@/local-server/testWorld';
import { record, records } from '@/utils/json';
import { bucketBalance, takeDiamonds } from './diamonds';

const ANNE = 11;

/**
 * Every test starts with a fresh world. Two tests replace it with one that starts at a fixed time
 * shortly before midnight in Kenya.
 */
let server: ReturnType<typeof quietWorld>;
beforeEach(() => {
  server = quietWorld();
});

const status = () => server.ask(ANNE, '/api/daily-rewards');
const claim = () => server.ask(ANNE, '/api/daily-rewards/claim');
/**
 * The "promo" bucket receives the daily rewards, task rewards and milestone gold, so the tests
 * compare this balance before and after a step.
 */
const gold = () => bucketBalance(server.world, ANNE, 'promo');

/** Plays a round with every answer right. */
function play(path: string, params = {}) {
  const started = server.ask(ANNE, path, params);
  const attempt = server.world.state.rounds.attempts.find(({ id }) => id === started.attempt_id);
  // A refused start opens no attempt. Its reply is passed on so that a test can check the error.
  if (!attempt) return started;
  const answers = attempt.asked.map(({ id, right }) => ({ question_id: id, answer_id: right }));
  return server.ask(ANNE, '/api/mobile/quiz/submit', { attempt_id: attempt.id, answers });
}

const practise = () => play('/api/quiz/practice/start');

test('the daily reward is paid once a day, grows with the streak, and starts again after a missed day', () => {
  // The rewards of a week, times 1.0 to 1.2 for the days before.
  const paid = [100, 100, 165, 165, 220, 300, 600, 120].map((coins, index) => {
    expect(status()).toMatchObject({ can_claim: true, next_day: index + 1, next_reward: coins });
    expect(claim()).toEqual({ success: true, day: index + 1, coins });
    const before = gold();
    // The second claim of the day must be refused without paying anything, so the balance is read
    // again after it.
    expect(claim().error).toMatch(/already/);
    expect(gold()).toBe(before);
    server.pass(DAY);
    return coins;
  });
  // Today is not claimed yet at this point, so the streak is made up of the eight days before it.
  expect(status()).toMatchObject({ streak: paid.length, total_claims: paid.length });
  const { list } = server.world.state.notifications;
  const notices = list.filter(({ body }) => body.includes('streak of seven days'));
  expect(notices).toMatchObject([{ userId: ANNE, url: '/gifts' }]);

  // The freeze from the seventh day covers the first missed day, but not the second.
  server.pass(DAY);
  expect(status()).toMatchObject({ streak: paid.length, multiplier: 1.3 });
  // Asking for the status has already spent the freeze on the missed day.
  expect(server.ask(ANNE, '/api/streak/freeze-count')).toMatchObject({ freeze_count: 0 });
  server.pass(DAY);
  expect(status()).toMatchObject({ streak: 0, next_reward: 100 });
});

test('the next reward and free round are available from midnight in Kenya', () => {
  // 20:59 UTC is 23:59 in Kenya, so the minute that passes below ends exactly at midnight.
  server = quietWorld(Date.UTC(2026, 0, 5, 20, 59));
  const isOver = { can_claim: false, played_today: true };
  practise();
  expect(status()).toMatchObject(isOver);
  server.pass(60_000);
  // The practice round also claimed the reward of the day before, which is why the next claim is
  // for day 2.
  expect(status()).toMatchObject({ can_claim: true, played_today: false, next_day: 2 });
  practise();
  expect(status()).toMatchObject(isOver);
});

test('thirty days in a row bring a boost and a border, and double the reward', () => {
  const days = Array.from({ length: 30 }, () => {
    const { coins } = claim();
    const [boost] = records(server.ask(ANNE, '/boost/my-boosts').boosts);
    server.pass(DAY);
    return { coins, isBoosted: boost?.is_active === true };
  });
  // Day 30 is the second day of a week, which pays 100.
  expect(days[29]?.coins).toBe(100 * 2);
  // The boost comes with the claim of day 14 and is no longer active after the claim of day 15.
  expect(days.flatMap(({ isBoosted }, index) => (isBoosted ? index + 1 : []))).toEqual([14]);
  const { border } = record(server.ask(ANNE, '/api/profile/me').cosmetics);
  expect(border).toBeTruthy();
});

test('each freeze keeps the streak over one missed day', () => {
  expect(server.ask(ANNE, '/api/streak/freeze').error).toMatch(/no streak freeze/);
  for (let day = 0; day < 7; day += 1) {
    claim();
    // This is refused even on the seventh day, when the member has a freeze, because the claim
    // already makes the day count.
    expect(server.ask(ANNE, '/api/streak/freeze')).toHaveProperty('error');
    server.pass(DAY);
  }
  expect(server.ask(ANNE, '/api/streak/freeze')).toEqual({ success: true, freeze_count: 0 });
  expect(server.ask(ANNE, '/api/streak/freeze').error).toMatch(/already/);
  server.pass(DAY);
  // The frozen day joins the days around it but adds nothing itself, so the streak stays at 7.
  expect(status()).toMatchObject({ streak: 7, can_claim: true });
});

test('the first practice round of a day is free and brings the reward, and further ones cost Silver', () => {
  const before = gold();
  // Ten right answers in one round are just enough for the task that asks for 10.
  expect(practise()).toMatchObject({ success: true, score: 10 });
  expect(status()).toMatchObject({ can_claim: false, streak: 1, played_today: true });
  expect(records(server.ask(ANNE, '/api/daily-tasks').tasks).every((task) => task.completed)).toBe(
    true,
  );
  // The reward, two tasks and the bonus for all of them.
  expect(gold() - before).toBe(100 + 10 + 20 + 50);

  const silver = bucketBalance(server.world, ANNE, 'silver');
  server.ask(ANNE, '/api/quiz/practice/start');
  expect(bucketBalance(server.world, ANNE, 'silver')).toBe(silver - 1_000);
  const left = bucketBalance(server.world, ANNE, 'silver');
  // With no Silver left, the next start is refused for its price of 1,000.
  takeDiamonds(server.world, ANNE, left, 'Test', 'silver');
  expect(record(practise()).error).toMatch(/1,000 Silver/);
});

test('claiming the reward does not use up the free round of the day', () => {
  claim();
  expect(status()).toMatchObject({ can_claim: false, played_today: false });
  const silver = bucketBalance(server.world, ANNE, 'silver');
  expect(practise()).toMatchObject({ success: true });
  // A round with an entry price would have raised the balance by 1,000 less.
  expect(bucketBalance(server.world, ANNE, 'silver')).toBe(silver + 10_000);
});

test('a round that was finished before midnight counts for its day', () => {
  practise();
  server.pass(DAY);
  practise();
  server.pass(DAY);
  expect(status()).toMatchObject({ streak: 2, total_claims: 2, can_claim: true });
  // Two days bring at least 2 × 180 = 360. This is a lower bound because it looks at the whole
  // balance, not at a difference.
  expect(gold()).toBeGreaterThanOrEqual(2 * (100 + 10 + 20 + 50));
});

test('a round that is submitted after midnight counts for the day on which it was played', () => {
  server = quietWorld(Date.UTC(2026, 0, 5, 20, 55));
  const { attempt_id } = server.ask(ANNE, '/api/quiz/practice/start');
  const check = { attempt_id, question_id: 1, answer_id: 1 };
  // At 23:55 in Kenya, this check is the last play before midnight. The submission follows at
  // 08:55 the next day.
  server.ask(ANNE, '/api/mobile/quiz/check', check);
  server.pass(9 * HOUR);
  server.ask(ANNE, '/api/mobile/quiz/submit', { attempt_id, answers: [] });
  expect(status()).toMatchObject({ streak: 1, can_claim: true, played_today: false, next_day: 2 });
});

describe('rounds without a claimed reward', () => {
  // Unlike a practice round, this one doesn't claim the daily reward when it is finished. It only
  // keeps the day active and pays for tasks.
  const finish = () => play('/api/mobile/quiz/start', { category_code: 'food' });
  const playFor = (days: number) => {
    for (let day = 0; day < days; day += 1) {
      finish();
      // Today's round is finished but not in the streak yet, because today counts only once its
      // reward is claimed.
      expect(status()).toMatchObject({ streak: day, can_claim: true });
      server.pass(DAY);
    }
  };
  const freezes = () => server.ask(ANNE, '/api/streak/freeze-count').freeze_count;
  const reminders = () =>
    server.world.state.notifications.list.filter(({ title }) => title.includes('ends tonight'));
  /** Moves the clock to this hour of the current day in Kenya. */
  const waitUntil = (hour: number) => {
    const { world } = server;
    server.pass(kenyanMidnight(kenyanDay(world.now())) + hour * HOUR - world.now());
    // Moving the clock doesn't send reminders by itself. This call makes the server catch up at
    // the new hour.
    status();
  };

  test('keep a streak, and the next claim pays its milestones', () => {
    playFor(8);
    expect(status()).toMatchObject({ streak: 8, next_day: 9, total_claims: 0 });
    // Freezes are counted from the milestones of claims, so reaching the seventh day brings none
    // until a claim pays it.
    expect(freezes()).toBe(0);
    const before = gold();
    const { coins } = claim();
    // The claim is for day 9, but it also pays the 150 for the seventh day, which no claim had
    // paid.
    expect(gold() - before).toBe(Number(coins) + 150);
    expect(freezes()).toBe(1);

    // The freeze covers the missed day, even if the server was not called on that day.
    server.pass(2 * DAY);
    finish();
    server.pass(DAY);
    // Nine days before the gap and one after it make 10. The frozen day is not counted.
    expect(status()).toMatchObject({ streak: 10 });
    expect(freezes()).toBe(0);
  });

  test('bring the extras of the seventh day even if the streak ended before the next claim', () => {
    playFor(7);
    server.pass(3 * DAY);
    expect(status()).toMatchObject({ streak: 0 });
    const before = gold();
    expect(claim()).toMatchObject({ day: 1, coins: 100 });
    // Milestones are looked up for all active days, not just for the current streak. The new
    // streak's 100 therefore comes with the 150 from the old one.
    expect(gold() - before).toBe(100 + 150);
    expect(freezes()).toBe(1);
    server.pass(DAY);
    expect(gold()).toBe(before + 250);
    const { coins } = claim();
    // The second claim adds only its own coins, because the first one recorded the milestone as
    // paid.
    expect(gold() - before).toBe(250 + Number(coins));
  });

  test('are asked for in a reminder, on the evening before a streak of two days would end', () => {
    for (let day = 0; day < 2; day += 1) {
      waitUntil(20);
      expect(reminders()).toEqual([]);
      finish();
      server.pass(DAY);
    }
    // The clock goes back here from 20:00 to 17:00 on the same day, before the server has been
    // called at the later hour.
    waitUntil(17);
    expect(reminders()).toEqual([]);
    waitUntil(18);
    waitUntil(22);
    // The call at 18:00 sends the reminder, and the one at 22:00 doesn't repeat it.
    expect(reminders()).toMatchObject([
      { userId: ANNE, title: 'Your streak of 2 days ends tonight' },
    ]);
    server.pass(DAY);
    waitUntil(20);
    // The streak has ended by now, so there is nothing left to remind the member of.
    expect(reminders()).toHaveLength(1);
  });
});
