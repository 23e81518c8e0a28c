import { DAY, kenyanDay } from './days';
import { Refusal } from './routes';
import type { World } from './world';

/** The prefix keeps names such as "__proto__" from having a special meaning. */
const keyOf = (action: string): string => `try ${action}`;

/**
 * Throws if something was tried too often, so that nobody can guess codes or addresses by trying
 * many.
 */
export function limitTries(
  world: World,
  action: string,
  max: number,
  ms = 60_000,
  message = '',
): void {
  const { limits } = world.state;
  const now = world.now();
  for (const [key, tries] of Object.entries(limits)) if (tries.until < now) delete limits[key];
  const key = keyOf(action);
  const { count, until } = limits[key] ?? { count: 0, until: now + ms };
  if (count >= max) throw new Refusal(message || 'rate_limit_exceeded', message);
  limits[key] = { count: count + 1, until };
}

/** Returns true the first time that something happens on a day in Kenya. */
export function isFirstToday(world: World, action: string): boolean {
  const { limits } = world.state;
  const key = keyOf(`${action} on day ${kenyanDay(world.now())}`);
  if (limits[key]) return false;
  limits[key] = { count: 1, until: world.now() + DAY };
  return true;
}

/** Resets the count, for example after the right code. */
export function forgetTries(world: World, action: string): void {
  delete world.state.limits[keyOf(action)];
}
