import {
  type APIRequestContext,
  type Locator,
  type Page,
  type Request,
  test,
} from '@playwright/test';
import { pause } from '@/utils/pause';

/** Helpers for pages of the app, in tests and screenshots. */

/** How many times in a row the page must be idle without new requests. */
const CALM_TURNS = 4;
const TURN_MS = 15;
const PATIENCE_MS = 30_000;

interface Traffic {
  open: Set<Request>;
  /** Counts all requests and replies. */
  count: number;
}

const watched = new WeakMap<Page, Traffic>();

function watch(page: Page): Traffic {
  const existing = watched.get(page);
  if (existing) return existing;
  const traffic: Traffic = { open: new Set(), count: 0 };
  const handleEnd = (request: Request) => {
    traffic.open.delete(request);
    traffic.count += 1;
  };
  page.on('request', (request) => {
    // The browser may never finish requests for files on the phone.
    if (!request.url().startsWith('blob:')) traffic.open.add(request);
    traffic.count += 1;
  });
  page.on('requestfinished', handleEnd);
  page.on('requestfailed', handleEnd);
  watched.set(page, traffic);
  return traffic;
}

/**
 * Waits until the page has nothing else to do, however slow the machine is. Returns false if it is
 * still storing something, for which it holds a lock, or if a layer is still fading out: at the end,
 * the layer gives back the focus, which can scroll the page.
 */
const waitUntilIdle = (page: Page) =>
  page.evaluate(async () => {
    await scheduler.postTask(() => undefined, { priority: 'background' });
    const { held = [], pending = [] } = (await navigator.locks?.query()) ?? {};
    const isFading = document
      .getAnimations()
      .some(({ effect }) => (effect as KeyframeEffect).target?.querySelector('[aria-modal]'));
    return held.length + pending.length === 0 && !isFading;
  });

/**
 * Waits until the page has rendered all replies, has stored what it keeps, and sends no more
 * requests. Gives up after a while, as some pages never stop polling.
 */
export async function quiet(page: Page): Promise<void> {
  const traffic = watch(page);
  const deadline = Date.now() + PATIENCE_MS;
  let calm = 0;
  while (calm < CALM_TURNS && Date.now() < deadline) {
    const previousCount = traffic.count;
    await pause(TURN_MS);
    const isIdle = await waitUntilIdle(page).catch(() => false);
    calm = isIdle && traffic.open.size === 0 && traffic.count === previousCount ? calm + 1 : 0;
  }
}

/**
 * Presses a button, and waits until the page is quiet. If the next step must happen before the
 * reply, use the locator's own `click`.
 */
export async function press(
  page: Page,
  name: string | RegExp,
  within: Page | Locator = page,
): Promise<void> {
  const work = async () => {
    await within.getByRole('button', { name, exact: true }).first().click();
    await quiet(page);
  };
  // With `box`, a failure shows the line in the test, not the one in this function.
  await test.step(`press ${name}`, work, { box: true });
}

/** Holds a finger on something until a button appears, and presses the button. */
export async function hold(
  page: Page,
  target: Locator,
  buttonName: string | RegExp,
): Promise<void> {
  // The first `hover` may scroll the page, which would end the hold.
  await target.hover();
  await quiet(page);
  await target.hover();
  await page.mouse.down();
  await page.getByRole('button', { name: buttonName, exact: true }).first().waitFor();
  await page.mouse.up();
  await press(page, buttonName);
}

type Files = Parameters<Locator['setInputFiles']>[0];

/**
 * Presses a button that asks for files, and chooses these. Doesn't wait until the page has read
 * them.
 */
export async function pick(page: Page, name: string | RegExp, files: Files): Promise<void> {
  // Files that were chosen just before may still appear, and move the button.
  await quiet(page);
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), press(page, name)]);
  await chooser.setFiles(files);
}

type Point = readonly [x: number, y: number];

/**
 * Drags with the mouse, as with a finger. Waits until the page is quiet first, as Playwright
 * doesn't repeat a drag that the page has missed. `rest` runs after the start and before the end,
 * for a slow finger.
 */
export async function drag(
  page: Page,
  [fromX, fromY]: Point,
  [toX, toY]: Point,
  rest?: () => Promise<void>,
): Promise<void> {
  const [stepX, stepY] = [Math.sign(toX - fromX), Math.sign(toY - fromY)];
  await quiet(page);
  await page.mouse.move(fromX, fromY);
  await page.mouse.down();
  await page.mouse.move(fromX + 5 * stepX, fromY + 5 * stepY);
  await rest?.();
  await page.mouse.move(toX - stepX, toY - stepY, { steps: 8 });
  await rest?.();
  await page.mouse.move(toX, toY);
  await page.mouse.up();
}

/** Opens a path of the app, and waits until the page is quiet. */
export async function openPage(page: Page, path = '/'): Promise<void> {
  watch(page);
  await page.goto(path);
  await quiet(page);
}

/** Signs in, and returns the token of the new session. */
export async function sessionOf(request: APIRequestContext, account: string): Promise<string> {
  const params = { login: `${account}@example.com`, password: 'karibu2026' };
  const reply = await request.post('/api/mobile/auth/login', {
    data: { jsonrpc: '2.0', method: 'call', params },
  });
  const { result } = await reply.json();
  if (!result?.session_id) throw new Error(`${account} can't sign in: ${JSON.stringify(result)}`);
  return result.session_id;
}

/** Signs in without the form. The page must not have been opened yet. */
export async function signIn(page: Page, account: string): Promise<void> {
  const session = await sessionOf(page.request, account);
  await page.addInitScript((token: string) => {
    // Frames inside the page have no storage.
    if (window !== window.top) return;
    // Only once, so that a page which has signed out stays signed out after a reload.
    if (sessionStorage.getItem('signed-in')) return;
    sessionStorage.setItem('signed-in', 'yes');
    localStorage.setItem('secure.plendo_access_token', token);
    localStorage.setItem('secure.logged_in', 'true');
  }, session);
}

/** Opens a screen like a tapped notification, as soon as the frame is mounted. */
export async function openScreen(page: Page, screen: string, params: object = {}): Promise<void> {
  watch(page);
  await page.waitForFunction(
    (detail) => !dispatchEvent(new CustomEvent('notification-tap', { detail, cancelable: true })),
    { screen, params },
    { polling: 50 },
  );
  await quiet(page);
}
