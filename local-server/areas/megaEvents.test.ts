/** @jest-environment node */
import { record, records } from '../../utils/json';
import { quietWorld } from '../testWorld';
import { balance } from './money';
import { judge, startPractice } from './rounds/attempts';

const [ANNE, BEN] = [11, 12];
const HOUR = 3_600_000;

/** A world on a Kenyan noon while a mega event runs. */
function eventful() {
  const server = quietWorld();
  const { world, ask, pass } = server;
  const flash = () => record(ask(ANNE, '/api/flash/status'));
  const mega = () => record(ask(ANNE, '/api/mega-event/status'));
  for (let hour = 0; hour < 100; hour += 1) {
    const left = Number(record(flash().flash).time_remaining_seconds);
    if (mega().event_type === 'active' && left > 3 * 3600) break;
    pass(HOUR);
  }
  const play = (userId: number, fee: number, right: number) => {
    const attempt = startPractice(world, userId);
    attempt.fee = fee;
    const answers = attempt.asked.map(({ id, right: answer }, at) => [id, at < right ? answer : 0]);
    judge(world, attempt, new Map(answers as [number, number][]));
  };
  return { ...server, flash, mega, play };
}

test('rounds of the event win coins once, by their right answers, and stand on the boards', () => {
  const { world, ask, pass, play } = eventful();
  const coins = (id: number) => balance(world, `coins ${id}`);
  const before = [coins(ANNE), coins(BEN)];
  play(ANNE, 100, 8);
  play(BEN, 0, 10);
  for (let at = 0; at < 3; at += 1) ask(ANNE, '/api/flash/status');
  expect([coins(ANNE), coins(BEN)]).toEqual([(before[0] ?? 0) + 8 * 5, before[1]]);
  const [first] = records(ask(BEN, '/api/flash/leaderboard', { limit: 20 }).leaders);
  expect(first).toMatchObject({ rank: 1, score: 80, payout: 24 });
  pass(12 * HOUR);
  expect(records(ask(BEN, '/api/flash/leaderboard', {}).leaders)).toEqual([]);
});

test('a phone that has counted down finds what comes next', () => {
  const { flash, mega, pass } = eventful();
  pass(300);
  pass(Number(record(flash().flash).time_remaining_seconds) * 1000);
  expect(flash().active).toBe(false);
  const { countdown } = record(mega().event);
  pass(Number(record(countdown).total_seconds) * 1000);
  expect(mega().event_type).toBe('upcoming');
});

test('one event follows the other, and the countdown leads to it', () => {
  const { mega, flash, pass } = eventful();
  const { event } = mega();
  const { countdown, id } = record(event);
  pass(Number(record(countdown).total_seconds) * 1000 + 1000);
  expect(mega()).toMatchObject({ event_type: 'upcoming', event: { id: Number(id) + 1 } });
  pass(Number(record(record(mega().event).countdown).total_seconds) * 1000 + 1000);
  expect(mega()).toMatchObject({ event_type: 'active', event: { id: Number(id) + 1 } });
  pass(24 * HOUR);
  expect(flash()).toHaveProperty(flash().active ? 'flash' : 'upcoming');
});
