import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { record, records, type Wire } from '@/utils/json';
import { accountById } from './areas/accounts';
import { catchUp, findAreas, seedState, silentWorld } from './kernel/area';
import { type Call, Refusal } from './kernel/routes';

type PathParams = Call['pathParams'];

const areas = findAreas(join(__dirname, 'areas'));
const routes = Object.assign({}, ...areas.map((area) => area.rpcRoutes ?? {}));

/** Returns a newly seeded world without a server, for tests with thousands of steps. */
export function quietWorld(now = Date.UTC(2026, 0, 5)) {
  const world = silentWorld(seedState(areas, now), () => now, tmpdir());
  const run = (userId: number, path: string, params: object, pathParams: PathParams = {}) => {
    catchUp(areas, world);
    const caller = accountById(world, userId);
    const call = { world, caller, pathParams, setSession() {} } as unknown as Call;
    return routes[path].run(call, params);
  };
  return {
    world,
    pass(ms: number): void {
      now += ms;
    },
    ask(userId: number, path: string, params: object = {}, pathParams: PathParams = {}): Wire {
      try {
        return record(requireNoPromise(run(userId, path, params, pathParams)));
      } catch (refusal) {
        return refusalReply(refusal);
      }
    },
    /** Calls a route that returns a plain list. */
    list: (userId: number, path: string): Wire[] =>
      records(requireNoPromise(run(userId, path, {}))),
    /** Calls a route that returns a promise. */
    async askAndWait(
      userId: number,
      path: string,
      params: object = {},
      pathParams: PathParams = {},
    ): Promise<Wire> {
      try {
        return record(await run(userId, path, params, pathParams));
      } catch (refusal) {
        return refusalReply(refusal);
      }
    },
  };
}

/**
 * Throws for a promise. It would look like an empty reply, so a test that expects one would always
 * pass.
 */
function requireNoPromise(reply: unknown): unknown {
  if (reply instanceof Promise) throw new Error('This route returns a promise: use askAndWait.');
  return reply;
}

function refusalReply(refusal: unknown): Wire {
  if (refusal instanceof Refusal) return { error: refusal.code, ...refusal.details };
  throw refusal;
}

/**
 * Returns pseudo-random numbers that are the same in every run, so that a failure can be repeated.
 */
export function dice(seed: number) {
  let state = seed;
  return (below: number) => {
    state = (state * 1_103_515_245 + 12_345) % 2_147_483_648;
    return Math.floor((state / 2_147_483_648) * below);
  };
}
