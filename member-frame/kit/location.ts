import type { Position } from '../../platform/types';
import { withTimeout } from '../../utils/withTimeout';

type CoordsResult =
  { status: 'ok'; coords: Position } | { status: 'denied' | 'unavailable'; coords?: undefined };

const FRESH_MS = 300_000;
const FIX_MS = 6_000;

let last: { coords: Position; at: number } | undefined;
let looking: Promise<CoordsResult> | undefined;

/**
 * Returns the member's rough position. Never throws. Use `force` for a position that is saved, such
 * as where a shop is or where an order goes: it ignores old positions, and asks the member to allow
 * their exact position and to switch location on.
 */
export function getCoords(force = false): Promise<CoordsResult> {
  if (force) return lookUp(true);
  // If two parts of a page need the position, the member is only asked once.
  looking ??= lookUp(false).finally(() => {
    looking = undefined;
  });
  return looking;
}

async function lookUp(force: boolean): Promise<CoordsResult> {
  if (!force && last && Date.now() - last.at < FRESH_MS) {
    return { status: 'ok', coords: last.coords };
  }
  try {
    const { location } = await import('../../platform/location');
    if (!(await location.allowed(force))) return { status: 'denied' };
    let coords = await location.lastKnown(force ? FRESH_MS : undefined).catch(() => undefined);
    if (!coords) {
      // The phone may know a rough position even if the member keeps location off.
      if (force) await location.switchOn().catch(() => undefined);
      coords = await withTimeout(location.current(), FIX_MS, undefined);
    }
    if (!coords) return { status: 'unavailable' };
    last = { coords, at: Date.now() };
    return { status: 'ok', coords };
  } catch {
    return { status: 'unavailable' };
  }
}
