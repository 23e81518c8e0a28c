import { DAY, kenyanDay } from './days';
import { Refusal } from './routes';
import type { World } from './world';

/** The prefix keeps names such as "__proto__" from meaning anything. */
const keyOf = (what: string): string => `try ${what}`;

/** Refuses a member who tries a thing too often: codes and addresses can't be guessed in bulk. */
export function limit(world: World, what: string, most: number, ms = 60_000, words = ''): void {
  const { limits } = world.state;
  const now = world.now();
  for (const [key, tries] of Object.entries(limits)) if (tries.until < now) delete limits[key];
  const key = keyOf(what);
  const { count, until } = limits[key] ?? { count: 0, until: now + ms };
  if (count >= most) throw new Refusal(words || 'rate_limit_exceeded', words);
  limits[key] = { count: count + 1, until };
}

/** Whether something happens for the first time on this day in Kenya. */
export function isFirstToday(world: World, what: string): boolean {
  const { limits } = world.state;
  const key = keyOf(`${what} on day ${kenyanDay(world.now())}`);
  if (limits[key]) return false;
  limits[key] = { count: 1, until: world.now() + DAY };
  return true;
}

/** Starts the count anew, once the right thing was tried. */
export function forgetTries(world: World, what: string): void {
  delete world.state.limits[keyOf(what)];
}
