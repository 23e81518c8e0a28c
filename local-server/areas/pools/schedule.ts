import { HOUR } from '@/local-server/kernel/days';
import type { World } from '@/local-server/kernel/world';
import { addBots, type Contest, isOver, openContest } from './contest';

const MINUTE = 60_000;

interface Kind {
  name: string;
  /** Cents. */
  fee: number;
  /** Milliseconds between two starts. An hourly pool starts on the hour. */
  every: number;
  /** How long before the start members can book. */
  openMs: number;
  featured?: boolean;
}

const KINDS: readonly Kind[] = [
  { name: 'Quick Pool', fee: 100, every: 15 * MINUTE, openMs: 20 * MINUTE },
  { name: 'Hourly Pool', fee: 2_000, every: HOUR, openMs: 3 * HOUR },
  { name: 'Standard Pool', fee: 5_000, every: 3 * HOUR, openMs: 3 * HOUR },
  { name: 'Middle League', fee: 10_000, every: 4 * HOUR, openMs: 3 * HOUR },
  { name: 'Pro League', fee: 15_000, every: 6 * HOUR, openMs: 4 * HOUR },
  { name: 'Mega Final', fee: 20_000, every: 12 * HOUR, openMs: 12 * HOUR, featured: true },
];

const BOT_COUNT = 4;
const SHOWN_MS = HOUR;

/** Adds the next pools to the list, and removes old ones in which no member played. */
export function planPools(world: World): void {
  const now = world.now();
  const { pools } = world.state;
  for (const { name, fee, every, openMs, featured } of KINDS) {
    // Also adds the pool that started last, so that a new member finds a result.
    let startsAt = Math.max((pools.planned[name] ?? 0) + every, Math.floor(now / every) * every);
    for (; startsAt <= now + every; startsAt += every) {
      const opensAt = startsAt - openMs;
      addBots(openContest(world, { name, fee, startsAt, opensAt, featured }), BOT_COUNT);
      pools.planned[name] = startsAt;
    }
  }
  const isStale = (contest: Contest) =>
    isOver(contest, now - SHOWN_MS) && !contest.seats.some(({ userId }) => userId);
  if (pools.list.some(isStale)) pools.list = pools.list.filter((contest) => !isStale(contest));
}
