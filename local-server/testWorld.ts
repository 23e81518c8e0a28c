import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { record, records, type Wire } from '../utils/json';
import { accountById } from './areas/accounts';
import { catchUp, findAreas, seedState, silentWorld } from './kernel/area';
import { type Call, Refusal } from './kernel/routes';

const areas = findAreas(join(__dirname, 'areas'));
const routes = Object.assign({}, ...areas.map((area) => area.routes ?? {}));

/** A freshly seeded world without a server around it, for tests of thousands of steps. */
export function quietWorld(now = Date.UTC(2026, 0, 5)) {
  const world = silentWorld(seedState(areas, now), () => now, tmpdir());
  const run = (userId: number, path: string, params: object, parts: Call['path'] = {}) => {
    catchUp(areas, world);
    const caller = accountById(world, userId);
    const call = { world, caller, path: parts, setSession() {} } as unknown as Call;
    return routes[path].run(call, params);
  };
  return {
    world,
    pass(ms: number): void {
      now += ms;
    },
    /** `parts` are the variable ones of the path. */
    ask(userId: number, path: string, params: object = {}, parts: Call['path'] = {}): Wire {
      try {
        return record(atOnce(run(userId, path, params, parts)));
      } catch (refusal) {
        return refused(refusal);
      }
    },
    /** For the routes that answer with a plain list. */
    list: (userId: number, path: string): Wire[] => records(atOnce(run(userId, path, {}))),
    /** For the routes that answer with a promise. */
    async askAndWait(
      userId: number,
      path: string,
      params: object = {},
      parts: Call['path'] = {},
    ): Promise<Wire> {
      try {
        return record(await run(userId, path, params, parts));
      } catch (refusal) {
        return refused(refusal);
      }
    },
  };
}

/** A promise would read as an empty reply, and a test that expects nothing in it would always pass. */
function atOnce(reply: unknown): unknown {
  if (reply instanceof Promise) throw new Error('This route answers later: use askAndWait.');
  return reply;
}

function refused(refusal: unknown): Wire {
  if (refusal instanceof Refusal) return { error: refusal.code, ...refusal.more };
  throw refusal;
}

/** The same steps at each run: a failure can be looked at again. */
export function dice(seed: number) {
  let state = seed;
  return (below: number) => {
    state = (state * 1_103_515_245 + 12_345) % 2_147_483_648;
    return Math.floor((state / 2_147_483_648) * below);
  };
}
