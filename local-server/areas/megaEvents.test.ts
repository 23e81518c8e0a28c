/** @jest-environment node */

import { quietWorld } from '@/local-server/testWorld';
import { record, records } from '@/utils/json';
import { bucketBalance } from './diamonds';
import { eventBonus } from './megaEvents';
import { judgeRound, startPractice } from './rounds/attempts';

const [ANNE, BEN] = [11, 12];
const HOUR = 3_600_000;

/** Returns a world in which a mega event and a flash event are running. */
function eventful() {
  // Spreads into the result below, so the tests get the world's own helpers along with these.
  const server = quietWorld();
  const { world, ask, pass } = server;
  const flash = () => record(ask(ANNE, '/api/flash/status'));
  const mega = () => record(ask(ANNE, '/api/mega-event/status'));
  // Goes forward hour by hour until a mega event is active and the flash event has more than three
  // hours left. 100 hours are enough to pass through a whole three-day cycle.
  for (let hour = 0; hour < 100; hour += 1) {
    const left = Number(record(flash().flash).time_remaining_seconds);
    if (mega().event_type === 'active' && left > 3 * 3600) break;
    pass(HOUR);
  }
  // Plays a round for a member with the first `right` questions answered correctly and 0 for the
  // others. The fee is set by hand, as it decides whether the round pays anything.
  const play = (userId: number, fee: number, right: number) => {
    const attempt = startPractice(world, userId);
    attempt.fee = fee;
    const answers = attempt.asked.map(({ id, right: answer }, index) => [
      id,
      index < right ? answer : 0,
    ]);
    return judgeRound(world, attempt, new Map(answers as [number, number][]));
  };
  return { ...server, flash, mega, play };
}

test('paid rounds pay several times as much during events, once each, and are on the leaderboards', () => {
  const { world, ask, pass, play } = eventful();
  const diamonds = (id: number) => bucketBalance(world, id, 'earned');
  const before = [diamonds(ANNE), diamonds(BEN)];
  const reward = play(ANNE, 100, 8).diamonds;
  expect(reward).toBeGreaterThan(0);
  // Ben's round is perfect but free: it pays nothing, so he ranks below Anne, whose score is 80,
  // as diamonds count before scores.
  play(BEN, 0, 10);
  // Asking again must not pay the same round again.
  for (let index = 0; index < 3; index += 1) ask(ANNE, '/api/flash/status');
  // The mega event pays twice and the flash event three times what the round pays, so one and two
  // times more than usual.
  expect([diamonds(ANNE), diamonds(BEN)]).toEqual([(before[0] ?? 0) + reward * 4, before[1]]);
  const attempt = world.state.rounds.attempts.findLast(({ userId }) => userId === ANNE);
  expect(eventBonus(world, attempt?.id ?? 0)).toBe(reward * 3);
  const [first] = records(ask(BEN, '/api/flash/leaderboard', { limit: 20 }).leaders);
  // The board shows just what the flash event added, 3 - 1 = 2 times the reward, without the
  // round's own diamonds.
  expect(first).toMatchObject({ rank: 1, score: 80, payout: reward * 2 });
  // A flash event lasts 12 hours, so 12 hours later it is over and the next hasn't begun: 10:00
  // becomes 22:00.
  pass(12 * HOUR);
  expect(records(ask(BEN, '/api/flash/leaderboard', {}).leaders)).toEqual([]);
});

test('a round between two mega events counts for the theme of the month', () => {
  const { ask, mega, pass, play } = eventful();
  const players = () => record(record(ask(ANNE, '/api/event-skin/active').event).stats).attempts;
  // Lands on the very end of the event, which no longer belongs to it.
  pass(Number(record(record(mega().event).countdown).total_seconds) * 1000);
  expect(mega().event_type).toBe('upcoming');
  const before = Number(players());
  const { diamonds } = play(BEN, 100, 9);
  expect(players()).toBe(before + 1);
  const board = records(ask(ANNE, '/api/event-skin/leaderboard').leaders);
  // Nine right answers make a score of 90, and the total is the round's own diamonds without
  // extras.
  expect(board).toContainEqual(expect.objectContaining({ total_earned: diamonds, best_score: 90 }));
});

test('a phone finds the next event when its countdown ends', () => {
  const { flash, mega, pass } = eventful();
  // Shifts the clock by part of a second, so that the countdowns may have a fraction to round up.
  // Rounded down, they would end before the event does.
  pass(300);
  pass(Number(record(flash().flash).time_remaining_seconds) * 1000);
  expect(flash().active).toBe(false);
  const { countdown } = record(mega().event);
  pass(Number(record(countdown).total_seconds) * 1000);
  expect(mega().event_type).toBe('upcoming');
});

test('mega events follow each other, and the countdown ends when the next one starts', () => {
  const { mega, flash, pass } = eventful();
  const { event } = mega();
  const { countdown, id } = record(event);
  // The event announced as upcoming must keep its id when it becomes active, so both checks expect
  // the same number.
  pass(Number(record(countdown).total_seconds) * 1000 + 1000);
  expect(mega()).toMatchObject({ event_type: 'upcoming', event: { id: Number(id) + 1 } });
  pass(Number(record(record(mega().event).countdown).total_seconds) * 1000 + 1000);
  expect(mega()).toMatchObject({ event_type: 'active', event: { id: Number(id) + 1 } });
  pass(24 * HOUR);
  // The time of day decides which of the two keys the reply has.
  expect(flash()).toHaveProperty(flash().active ? 'flash' : 'upcoming');
});
