import type { Position } from '@/platform/types';
import { withTimeout } from '@/utils/withTimeout';

type CoordsResult =
  { status: 'ok'; coords: Position } | { status: 'denied' | 'unavailable'; coords?: undefined };

const FRESH_MS = 300_000;
const MAX_WAIT_MS = 6_000;

let lastResult: { coords: Position; at: number } | undefined;
let search: Promise<CoordsResult> | undefined;

/**
 * Returns the member's rough position. Never throws. Use `isExact` for a position that is saved,
 * such as where a shop is or where an order goes: it ignores old positions, and asks the member to
 * allow their exact position and to switch location on.
 */
export function getCoords(isExact = false): Promise<CoordsResult> {
  if (isExact) return findCoords(true);
  // If two parts of a page need the position, the member is only asked once.
  search ??= findCoords(false).finally(() => {
    search = undefined;
  });
  return search;
}

async function findCoords(isExact: boolean): Promise<CoordsResult> {
  if (!isExact && lastResult && Date.now() - lastResult.at < FRESH_MS) {
    return { status: 'ok', coords: lastResult.coords };
  }
  try {
    const { location } = await import('@/platform/location');
    if (!(await location.requestAccess(isExact))) return { status: 'denied' };
    let coords = await location.lastKnown(isExact ? FRESH_MS : undefined).catch(() => undefined);
    if (!coords) {
      // The phone may know a rough position even if the member keeps location off.
      if (isExact) await location.switchOn().catch(() => undefined);
      coords = await withTimeout(location.current(), MAX_WAIT_MS, undefined);
    }
    if (!coords) return { status: 'unavailable' };
    lastResult = { coords, at: Date.now() };
    return { status: 'ok', coords };
  } catch {
    return { status: 'unavailable' };
  }
}
