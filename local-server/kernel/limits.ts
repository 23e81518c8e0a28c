import { Refusal } from './routes';
import type { World } from './world';

export interface Tries {
  count: number;
  until: number;
}

/** Refuses a member who tries a thing too often: codes and addresses can't be guessed in bulk. */
export function limit(world: World, what: string, most: number, ms = 60_000): void {
  const { limits } = world.state;
  const now = world.now();
  for (const [key, tries] of Object.entries(limits)) if (tries.until < now) delete limits[key];
  // The prefix keeps names such as "__proto__" from meaning anything.
  const key = `try ${what}`;
  const { count, until } = limits[key] ?? { count: 0, until: now + ms };
  if (count >= most) throw new Refusal('rate_limit_exceeded');
  limits[key] = { count: count + 1, until };
}
