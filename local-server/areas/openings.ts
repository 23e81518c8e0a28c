import { area } from '@/local-server/kernel/area';
import { kenyanDay } from '@/local-server/kernel/days';
import type { Account, World } from '@/local-server/kernel/world';

declare module '@/local-server/kernel/world' {
  interface State {
    openings: {
      /** By member: when the app was last opened, and on how many days. */
      members: Record<number, { at: number; days: number }>;
      /** How many members opened it, by day in Kenya. */
      days: Record<number, number>;
    };
  }
}

/** Counts each member who opens the app, once a day. */
export function noteOpening(world: World, { id }: Account): void {
  const { members, days } = world.state.openings;
  const now = world.now();
  const today = kenyanDay(now);
  const lastVisit = members[id];
  const isFirst = !lastVisit || kenyanDay(lastVisit.at) !== today;
  members[id] = { at: now, days: (lastVisit?.days ?? 0) + Number(isFirst) };
  if (isFirst) days[today] = (days[today] ?? 0) + 1;
}

export const lastOpening = (world: World, userId: number): number | undefined =>
  world.state.openings.members[userId]?.at;

export const daysOpened = (world: World, userId: number): number =>
  world.state.openings.members[userId]?.days ?? 0;

const MONTH = 30;

/**
 * Returns whether a seeded member opens the app on a day. More do so every week, and at weekends.
 */
function opensApp({ id }: Account, day: number, daysAgo: number): boolean {
  const isWeekend = day % 7 === 2 || day % 7 === 3;
  return (id * 31 + day * 17) % 100 < 62 - daysAgo + (isWeekend ? 14 : 0);
}

export default area({
  seed: () => ({ openings: { members: {}, days: {} } }),
  past: Array.from({ length: MONTH }, (_, daysAgo) => [
    daysAgo + 1,
    (world) => {
      const users = world.state.accounts.accounts.filter(({ joinedAt }) => joinedAt <= world.now());
      const day = kenyanDay(world.now());
      for (const account of users) if (opensApp(account, day, daysAgo)) noteOpening(world, account);
    },
  ]),
});
