import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import type { Wire } from '@/utils/json';
import { DAY, HOUR } from './days';
import { FIRST_ID } from './ids';
import { accessTo, type HttpRoutes, type RpcRoutes } from './routes';
import type { State, World } from './world';

/** Everything that an area adds to the server. */
export interface Area {
  /** The name of its file or folder, which `findAreas` adds. */
  name?: string;
  /** Returns the area's part of the state, with sample data. Its ids are below `FIRST_ID`. */
  seed?(now: number): Partial<State>;
  /**
   * Copies from the earlier state what must survive a change of the code. Everything else is seeded
   * again.
   */
  keep?(state: State, before: Partial<State>): void;
  /** What the seeded members did before today, done with the server's real rules. */
  past?: Past[];
  rpcRoutes?: RpcRoutes;
  httpRoutes?: HttpRoutes;
  /** Does what has come due since the last call, for things that happen without a call. */
  catchUp?(world: World): void;
  /** Handles the area's part of a test's `POST /_local`. */
  runTestCommands?(world: World, commands: Wire): void;
}

/**
 * The entries of all areas run in the order of their times, each with the clock set to its time.
 * `when` is a number of days before the start, or a function that returns the time.
 */
export type Past = [when: number | ((world: World) => number), act: (world: World) => void];

/**
 * A few minutes longer than a day. Otherwise, everything that the seeded members did would have
 * happened at the same time of day.
 */
const SAMPLE_DAY = 1.006 * DAY;

/** Every file in `areas/`, and the index of every folder there, exports an area as its default. */
export const area = (definition: Area): Area => definition;

export function findAreas(folder: string): Area[] {
  const entries = readdirSync(folder, { withFileTypes: true });
  const files = entries.flatMap((entry) => {
    if (entry.isDirectory()) return `${entry.name}/index.ts`;
    return /^\w+\.ts$/.test(entry.name) ? entry.name : [];
  });
  return files.sort().map((file) => {
    const definition = require(join(folder, file)).default as Area | undefined;
    if (!definition) throw new Error(`${file} has no area as its default export`);
    return { ...definition, name: file.replace(/(\/index)?\.ts$/, '') };
  });
}

/** Lists the calls of each area, with the access that they need. */
export function callList(areas: Area[]): string {
  const lists = areas.map(({ name, rpcRoutes = {}, httpRoutes = {} }) => {
    const calls = [
      ...Object.entries(rpcRoutes).map(([path, route]) => [accessTo(path, route), `POST ${path}`]),
      ...Object.entries(httpRoutes).map(([page, { access = 'anyone' }]) => [access, page]),
    ];
    return [name, ...calls.map(([access = '', call]) => `  ${access.padEnd(6)}  ${call}`)];
  });
  return lists.flatMap((lines) => (lines.length > 1 ? `${lines.join('\n')}\n` : [])).join('\n');
}

/** Returns a world that sends nothing to anybody, for past events and tests. */
export const silentWorld = (state: State, now: World['now'], folder = ''): World => ({
  state,
  folder,
  now,
  save: async () => {},
  print() {},
  push() {},
  isOnline: () => false,
});

export function seedState(areas: Area[], now: number, earlierState: Partial<State> = {}): State {
  const state: State = Object.assign({ lastId: FIRST_ID, limits: {}, aheadMs: 0, caughtUpAt: now });
  for (const { seed } of areas) {
    for (const [name, part] of Object.entries(seed?.(now) ?? {})) {
      if (name in state) throw new Error(`Two areas keep "${name}" in the state`);
      Object.assign(state, { [name]: part });
    }
  }
  const world = { ...silentWorld(state, () => now), isSeeding: true };
  const past = areas
    .flatMap((one) => one.past ?? [])
    .map(([when, act]) => ({
      act,
      time: typeof when === 'number' ? now - when * SAMPLE_DAY : when(world),
    }))
    .sort((a, b) => a.time - b.time);
  for (const { act, time } of past) act({ ...world, now: () => time });
  state.lastId = Math.max(state.lastId, earlierState.lastId ?? 0);
  for (const one of areas) one.keep?.(state, earlierState);
  return state;
}

/** About how many steps `catchUp` takes at most, however long ago the last call was. */
const MAX_STEPS = 500;

/**
 * Does what has come due since the last call, step by step, with the clock set to each step. So
 * last week's prize is dated last week, and whatever depends on it has happened too. The first
 * steps are short. Later ones are at most an hour, unless the last call was weeks ago.
 */
export function catchUp(areas: Area[], world: World): void {
  const { state } = world;
  const [last, now] = [state.caughtUpAt, world.now()];
  const longestStep = Math.max(HOUR, (now - last) / MAX_STEPS);
  const stepAfter = (at: number) => Math.min(longestStep, Math.max(10_000, at - last));
  for (let at = last + stepAfter(last); at < now; at += stepAfter(at)) {
    const worldThen = { ...world, now: () => at };
    for (const area of areas) area.catchUp?.(worldThen);
  }
  for (const area of areas) area.catchUp?.(world);
  state.caughtUpAt = now;
}
