import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import type { Wire } from '../../utils/json';
import { DAY, HOUR } from './days';
import { FIRST_ID } from './ids';
import type { HttpRoutes, RpcRoutes } from './routes';
import type { State, World } from './world';

/** All that one area brings to the server. */
export interface Area {
  /** Its part of the state as a fresh start finds it, with ids below those of later things. */
  seed?(now: number): Partial<State>;
  /** Takes over what has to outlast the code that wrote it; all else starts afresh. */
  keep?(state: State, before: Partial<State>): void;
  /** What the seeded members did before today, by the server's own rules. */
  past?: Past[];
  routes?: RpcRoutes;
  pages?: HttpRoutes;
  /** Does what fell due since the last call, for what happens without anybody asking. */
  catchUp?(world: World): void;
  /** What it takes from the orders of a test, `POST /_local`. */
  steer?(world: World, orders: Wire): void;
}

/** Those of all areas are lived through in the order of their days, on the clock of that day. */
export type Past = [daysAgo: number, live: (world: World) => void];

/** Every file in `areas/`, or the index of a folder there, has one of these as its default. */
export const area = (given: Area): Area => given;

export function findAreas(folder: string): Area[] {
  const entries = readdirSync(folder, { withFileTypes: true });
  const files = entries.flatMap((entry) => {
    if (entry.isDirectory()) return `${entry.name}/index.ts`;
    return /^\w+\.ts$/.test(entry.name) ? entry.name : [];
  });
  return files.sort().map((file) => {
    const found = require(join(folder, file)).default as Area | undefined;
    if (!found) throw new Error(`${file} has no area as its default export`);
    return found;
  });
}

/** One from which nobody hears anything: that of the past, and of tests. */
export const silentWorld = (state: State, now: World['now'], folder = ''): World => ({
  state,
  folder,
  now,
  saved: async () => {},
  say() {},
  push() {},
  online: () => false,
});

export function seedState(areas: Area[], now: number, before: Partial<State> = {}): State {
  const state: State = Object.assign({ lastId: FIRST_ID, limits: {}, aheadMs: 0, caughtUpAt: now });
  for (const { seed } of areas) {
    for (const [name, part] of Object.entries(seed?.(now) ?? {})) {
      if (name in state) throw new Error(`Two areas keep "${name}" in the state`);
      Object.assign(state, { [name]: part });
    }
  }
  let at = now;
  const world = silentWorld(state, () => at);
  const past = areas.flatMap((one) => one.past ?? []).sort(([a], [b]) => b - a);
  for (const [daysAgo, live] of past) {
    at = now - daysAgo * DAY;
    live(world);
  }
  state.lastId = Math.max(state.lastId, before.lastId ?? 0);
  for (const one of areas) one.keep?.(state, before);
  return state;
}

/** However long nobody asked, it takes no more looks than about so many. */
const MOST_LOOKS = 500;

/**
 * Does what fell due since the last call, on the clocks of that time: a prize of last week is dated
 * last week, and what follows from it has followed. The sooner after that call the more exactly, and
 * never more than an hour late, unless nobody asked for weeks.
 */
export function catchUp(areas: Area[], world: World): void {
  const { state } = world;
  const [last, now] = [state.caughtUpAt, world.now()];
  const longest = Math.max(HOUR, (now - last) / MOST_LOOKS);
  const stepAfter = (at: number) => Math.min(longest, Math.max(10_000, at - last));
  for (let at = last + stepAfter(last); at < now; at += stepAfter(at)) {
    const then = { ...world, now: () => at };
    for (const area of areas) area.catchUp?.(then);
  }
  for (const area of areas) area.catchUp?.(world);
  state.caughtUpAt = now;
}
