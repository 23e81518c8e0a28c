import type { Locator, Page } from '@playwright/test';

type Point = readonly [x: number, y: number];

/** How long a finger stays down. */
const DOWN_MS = 40;
/** So long after a tap the next one has nothing to do with it. */
const LATER_MS = 5_000;

interface Finger {
  /**
   * Taps what is there, or the same point again: so many milliseconds `after` the last tap. What
   * happens `meanwhile` finds the finger down.
   */
  tap(what: Locator | Point, after?: number, meanwhile?: () => Promise<unknown>): Promise<Point>;
  /** Draws the page up from there. */
  scroll(from: Point, by: number, after: number): Promise<void>;
}

/**
 * Real touches. They bring their own times, by which the page goes: no machine is too slow for a
 * double tap, and none has to wait between two others.
 */
export async function fingerOn(page: Page): Promise<Finger> {
  const line = await page.context().newCDPSession(page);
  let now = Date.now();
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...at: Point[]) =>
    line.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: at.map(([x, y]) => ({ x, y })),
      timestamp: now / 1000,
    });

  return {
    async tap(what, after = LATER_MS, meanwhile) {
      const point = 'boundingBox' in what ? await middleOf(what) : what;
      now += after;
      await touch('touchStart', point);
      await meanwhile?.();
      now += DOWN_MS;
      await touch('touchEnd');
      return point;
    },
    async scroll([x, y], by, after) {
      now += after;
      await touch('touchStart', [x, y]);
      for (let way = 0; way <= by; way += 20) {
        now += 16;
        await touch('touchMove', [x, y - way]);
      }
      await touch('touchEnd');
    },
  };
}

async function middleOf(what: Locator): Promise<Point> {
  await what.scrollIntoViewIfNeeded();
  const place = await what.boundingBox();
  if (!place) throw new Error('There is nothing to tap.');
  return [place.x + place.width / 2, place.y + place.height / 2];
}
