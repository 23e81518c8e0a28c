import { area } from '@/local-server/kernel/area';
import { kenyanDay } from '@/local-server/kernel/days';
import type { World } from '@/local-server/kernel/world';
import { jobOf } from './shops/merchants';
import type { Merchant } from './shops/state';

/** How often members looked at a shop, or at one of its items, on one day. */
interface Visits {
  merchantId: number;
  /** 0 for the shop itself. */
  itemId: number;
  /** In Kenya. */
  day: number;
  count: number;
}

declare module '@/local-server/kernel/world' {
  interface State {
    visits: Visits[];
  }
}

/** Counts a visit to a shop or to one of its items, unless the member works there. */
export function countVisit(world: World, userId: number, merchant: Merchant, itemId = 0): void {
  if (jobOf(world, userId)?.merchant === merchant) return;
  const { visits } = world.state;
  const visit = { merchantId: merchant.id, itemId, day: kenyanDay(world.now()) };
  const existing = visits.find(
    (one) => one.merchantId === visit.merchantId && one.itemId === itemId && one.day === visit.day,
  );
  if (existing) existing.count += 1;
  else visits.push({ ...visit, count: 1 });
}

/** Returns the visits from `fromDay` to the day before `toDay`. */
export function visitsTo(world: World, merchant: Merchant, fromDay: number, toDay: number) {
  const visits = world.state.visits.filter(
    ({ merchantId, day }) => merchantId === merchant.id && day >= fromDay && day < toDay,
  );
  const sum = (rows: Visits[]) => rows.reduce((total, { count }) => total + count, 0);
  return {
    store: sum(visits.filter(({ itemId }) => itemId === 0)),
    items: sum(visits.filter(({ itemId }) => itemId !== 0)),
  };
}

/** Returns how often members have looked at an item since `fromDay`. */
export const viewsOf = (world: World, itemId: number, fromDay: number): number =>
  world.state.visits
    .filter((one) => one.itemId === itemId && one.day >= fromDay)
    .reduce((total, { count }) => total + count, 0);

const SEEDED_SHOP = 1;

/** Returns visits of the last weeks to the shop of a seeded member. */
function seedVisits(now: number): Visits[] {
  const today = kenyanDay(now);
  return Array.from({ length: 60 }, (_, daysAgo) => today - daysAgo).flatMap((day) =>
    [0, 101, 102].map((itemId, index) => ({
      merchantId: SEEDED_SHOP,
      itemId,
      day,
      count: 4 + ((day * 7 + index * 5) % 9),
    })),
  );
}

export default area({ seed: (now) => ({ visits: seedVisits(now) }) });
