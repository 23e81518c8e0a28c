import type { Locator, Page } from '@playwright/test';
import { pause } from '@/utils/pause';

type Point = readonly [x: number, y: number];

/** How long a finger stays down. */
const DOWN_MS = 40;
/** After this time, the next tap can't be part of a double tap. */
const LATER_MS = 5_000;

interface Finger {
  /**
   * Taps an element or a point, `after` milliseconds after the last tap. `meanwhile` runs while the
   * finger is down. Returns the point.
   */
  tap(target: Locator | Point, after?: number, meanwhile?: () => Promise<unknown>): Promise<Point>;
  /** Scrolls the page by moving the finger up from this point. */
  scroll(from: Point, by: number, after: number): Promise<void>;
  /** Moves one or more fingers, slowly enough for the page to draw again meanwhile. */
  move(from: readonly Point[], to: readonly Point[]): Promise<void>;
}

/**
 * Sends real touch events with their own times. So a double tap works on slow machines too, and
 * single taps need no pause between them.
 */
export async function fingerOn(page: Page): Promise<Finger> {
  const devtools = await page.context().newCDPSession(page);
  let now = Date.now();
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...at: Point[]) =>
    devtools.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: at.map(([x, y]) => ({ x, y })),
      timestamp: now / 1000,
    });

  return {
    async tap(target, after = LATER_MS, meanwhile) {
      const point = 'boundingBox' in target ? await middleOf(target) : target;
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
      for (let distance = 0; distance <= by; distance += 20) {
        now += 16;
        await touch('touchMove', [x, y - distance]);
      }
      await touch('touchEnd');
    },
    async move(from, to) {
      now += LATER_MS;
      await touch('touchStart', ...from);
      for (const part of [0.25, 0.5, 0.75, 1]) {
        const points = from.map(([x, y], index): Point => {
          const [endX, endY] = to[index] ?? [x, y];
          return [x + (endX - x) * part, y + (endY - y) * part];
        });
        now += 100;
        await touch('touchMove', ...points);
        await pause(100);
      }
      await touch('touchEnd');
    },
  };
}

async function middleOf(target: Locator): Promise<Point> {
  await target.scrollIntoViewIfNeeded();
  const box = await target.boundingBox();
  if (!box) throw new Error('There is nothing to tap.');
  return [box.x + box.width / 2, box.y + box.height / 2];
}
