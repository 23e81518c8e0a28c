import {
  type APIRequestContext,
  type Locator,
  type Page,
  type Request,
  test,
} from '@playwright/test';
import { pause } from '../utils/pause';

/** How pictures and journeys handle a page of the app. */

/** So often in a row the page must answer at once and have asked for nothing since. */
const CALM_TURNS = 4;
const TURN_MS = 15;
const PATIENCE_MS = 30_000;

interface Traffic {
  open: Set<Request>;
  /** Grows with whatever the page asks for and gets. */
  count: number;
}

const watched = new WeakMap<Page, Traffic>();

function watch(page: Page): Traffic {
  const known = watched.get(page);
  if (known) return known;
  const traffic: Traffic = { open: new Set(), count: 0 };
  const ended = (request: Request) => {
    traffic.open.delete(request);
    traffic.count += 1;
  };
  page.on('request', (request) => {
    // What lies on the phone is kept open as long as the browser likes.
    if (!request.url().startsWith('blob:')) traffic.open.add(request);
    traffic.count += 1;
  });
  page.on('requestfinished', ended);
  page.on('requestfailed', ended);
  watched.set(page, traffic);
  return traffic;
}

/** Ends when the page has nothing else to do; on a slow machine that only takes longer. */
const idle = (page: Page) =>
  page.evaluate(() => scheduler.postTask(() => true, { priority: 'background' }));

/**
 * Ends when the page has drawn what it got and asks for nothing more; polling doesn't hold it up
 * forever.
 */
export async function quiet(page: Page): Promise<void> {
  const traffic = watch(page);
  const end = Date.now() + PATIENCE_MS;
  let calm = 0;
  while (calm < CALM_TURNS && Date.now() < end) {
    const before = traffic.count;
    await pause(TURN_MS);
    const isIdle = await idle(page).catch(() => false);
    calm = isIdle && traffic.open.size === 0 && traffic.count === before ? calm + 1 : 0;
  }
}

/**
 * Presses a button and waits until the page is quiet, so that the next step meets what this one led
 * to. What has to happen in the middle of a call takes the locator's own `click`.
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
  // In a box a failure shows the line of the journey, not these.
  await test.step(`press ${name}`, work, { box: true });
}

/** Keeps a finger on something until that offers the button, and presses it. */
export async function hold(page: Page, held: Locator, offer: string | RegExp): Promise<void> {
  // Reaching it may scroll the page, which takes the finger off what it holds.
  await held.hover();
  await quiet(page);
  await held.hover();
  await page.mouse.down();
  await page.getByRole('button', { name: offer, exact: true }).first().waitFor();
  await page.mouse.up();
  await press(page, offer);
}

type Files = Parameters<Locator['setInputFiles']>[0];

/** Picks files from the phone by the button that asks for them. The page may take its time to read them. */
export async function pick(page: Page, name: string | RegExp, files: Files): Promise<void> {
  // What was picked just before comes in and moves the button.
  await quiet(page);
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), press(page, name)]);
  await chooser.setFiles(files);
}

type Point = readonly [x: number, y: number];

/**
 * Draws with the mouse as a finger does. Nobody tries that again where the page didn't take it, so
 * it waits first. `rest` passes the time of a finger that is slow to set out and to let go.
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

/** Opens an address of the app and waits until it has settled. */
export async function openPage(page: Page, path = '/'): Promise<void> {
  watch(page);
  await page.goto(path);
  await quiet(page);
}

/** The token of a new session. */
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
    // Once: a page that signed out and is loaded again stays signed out.
    if (sessionStorage.getItem('signed-in')) return;
    sessionStorage.setItem('signed-in', 'yes');
    localStorage.setItem('secure.plendo_access_token', token);
    localStorage.setItem('secure.logged_in', 'true');
  }, session);
}

/** Opens a screen as a tap on a notification does, as soon as the frame is there to take it. */
export async function openScreen(page: Page, screen: string, params: object = {}): Promise<void> {
  watch(page);
  await page.waitForFunction(
    (detail) => !dispatchEvent(new CustomEvent('notification-tap', { detail, cancelable: true })),
    { screen, params },
    { polling: 50 },
  );
  await quiet(page);
}
