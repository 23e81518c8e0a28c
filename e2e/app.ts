import { test as base, expect, type Page } from '@playwright/test';
import type { ChatTrouble } from '../local-server/areas/chat/line';
import type { Fault } from '../local-server/kernel/faults';
import { type LocalServer, startLocalServer } from '../local-server/start';
import { drag, hold, openPage, openScreen, pick, press, quiet, signIn } from './page';

export { drag, expect, hold, openPage, openScreen, pick, press, quiet };

/**
 * What every journey starts from:
 *
 *     import { expect, test } from './app';
 *
 *     test('a member opens an order', async ({ app, page }) => {
 *       await app.signIn();
 *       await app.show('community-order', { orderId: 3 });
 *       await expect(page.getByText('Ready for pickup')).toBeVisible();
 *     });
 *
 * Each worker has a local server of its own, and each journey finds it freshly seeded. An
 * exception in a page, or an error in its console, fails the journey.
 */
export interface App {
  /** Signs the page in without the form and opens the home: "member", "friend", "staff" … */
  signIn(account?: string): Promise<void>;
  /** Opens any screen by its route key. */
  show(key: string, params?: object): Promise<void>;
  /** Another phone with another member, for what happens between two people. */
  phoneOf(account: string): Promise<Page>;
  /**
   * Steers the local server: failures, a clock moved ahead, a crowd of members, a bad chat line, or
   * the agreed replies alone.
   */
  local(orders: {
    plain?: boolean;
    faults?: Fault[];
    advanceMs?: number;
    members?: number;
    chat?: ChatTrouble;
  }): Promise<void>;
  /**
   * The next calls of that path are done, but no answer to them arrives, until the line is mended. What
   * the app sends anew by itself is a call of its own.
   */
  loseAnswer(path: string, times?: number): Promise<void>;
  mendLine(): Promise<void>;
  /** Waits for a line that the server printed, such as a code by SMS, and gives its groups. */
  said(line: RegExp): Promise<string[]>;
}

interface Worker {
  server: LocalServer;
  lines: string[];
}

export const test = base.extend<{ app: App }, { local: Worker }>({
  local: [
    // biome-ignore lint/correctness/noEmptyPattern: the form that Playwright asks for
    async ({}, use) => {
      const lines: string[] = [];
      const app = process.env.EXPORTED_APP;
      const server = await startLocalServer({ port: 0, app, say: (line) => lines.push(line) });
      await use({ server, lines });
      await server.stop();
    },
    { scope: 'worker' },
  ],

  baseURL: ({ local }, use) => use(local.server.url),

  // Also for journeys that don't name it: the one before may have left a server in trouble.
  app: [
    async ({ page, browser, request, local }, use) => {
      const exceptions: string[] = [];
      const guard = (guarded: Page) => {
        guarded.on('pageerror', (error) => exceptions.push(error.stack ?? error.message));
        guarded.on('console', (said) => {
          // The browser's own words, on lost calls and closed lines, are no fault of the page.
          const isBrowsers = said.args().length === 0;
          if (said.type() === 'error' && !isBrowsers) exceptions.push(said.text());
        });
      };
      guard(page);
      const steer = async (orders: object) => {
        const reply = await request.post('/_local', { data: orders });
        if (!reply.ok()) throw new Error(`The local server refused: ${await reply.text()}`);
        return (await reply.json()).unmet;
      };
      // A journey over failures that never came would show nothing.
      const fail = async (faults: Fault[]) =>
        expect(await steer({ faults }), 'paths that no call has met').toEqual([]);
      await steer({ reset: true });
      local.lines.length = 0;

      await use({
        async signIn(account = 'member') {
          await signIn(page, account);
          await openPage(page);
        },
        show: (key, params) => openScreen(page, key, params),
        async phoneOf(account) {
          const phone = await (await browser.newContext()).newPage();
          guard(phone);
          await signIn(phone, account);
          await openPage(phone);
          return phone;
        },
        async local({ faults, ...orders }) {
          if (faults) await fail(faults);
          await steer(orders);
        },
        loseAnswer: (path, times = 1) => fail([{ path, times, drop: 'answers' }]),
        mendLine: () => fail([]),
        async said(wanted) {
          const find = () => local.lines.map((line) => wanted.exec(line)).findLast(Boolean);
          await expect.poll(find, `the server says ${wanted}`).toBeTruthy();
          return [...(find() ?? [])].slice(1);
        },
      });
      // Other phones would go on asking, and meet what the next journey orders.
      const others = browser.contexts().filter((one) => one !== page.context());
      for (const other of others) await other.close();
      expect(exceptions, 'exceptions in the page').toEqual([]);
      await fail([]);
    },
    { auto: true },
  ],
});

/** Signs in by the form, as a member does. */
export async function logIn(page: Page, account: string) {
  await page.getByRole('button', { name: 'Log in' }).first().click();
  await page.getByText('Use email and password instead').click();
  await page.getByPlaceholder('Enter your email or phone number').fill(`${account}@example.com`);
  await page.getByLabel('Password', { exact: true }).fill('karibu2026');
  await page.keyboard.press('Enter');
}

/** The screen on show, without the frame around it. */
export const onTop = (page: Page) => page.getByTestId('screen');

/** All that a member sees or hears, once everything is there. */
export async function heardOn(page: Page): Promise<string> {
  await expect(page.getByLabel('Loading')).toHaveCount(0);
  await quiet(page);
  // A minute may pass between two looks.
  return (await page.locator('body').ariaSnapshot()).replace(/\d+ min ago/g, 'just now');
}

/** Something to wait for, and what opens it. */
export function gate(): [opened: Promise<void>, open: () => void] {
  let open = () => {};
  const opened = new Promise<void>((done) => {
    open = done;
  });
  return [opened, open];
}

/** Has the server answer, but keeps the replies back until they are let go. */
export async function holdBack(page: Page, isHeld: (path: string) => boolean) {
  const held: string[] = [];
  const [free, letGo] = gate();
  // With the route taken away in its place, the browser would send a held call again.
  let isOn = true;
  const matches = (url: URL) => isOn && isHeld(url.pathname);
  await page.route(matches, async (route) => {
    const reply = await route.fetch();
    held.push(new URL(route.request().url()).pathname);
    await free;
    // The page may have no use for it any more.
    await route.fulfill({ response: reply }).catch(() => undefined);
  });
  return {
    /** Waits until the reply to each of these is held. */
    has: (...paths: string[]) => expect.poll(() => held).toEqual(expect.arrayContaining(paths)),
    /** What is asked from now on is answered at once. */
    stop() {
      isOn = false;
    },
    letGo,
  };
}

/** Waits for an alert with these words and presses one of its buttons. */
export async function answerAlert(page: Page, words: string | RegExp, choice: string) {
  const alert = page.getByRole('alertdialog').or(page.getByRole('dialog'));
  await expect(alert.getByText(words)).toBeVisible();
  await press(page, choice, alert);
}

/** Chooses in an alert, and doesn't wait for what that starts. */
export const agree = (page: Page, choice: string) =>
  page.getByRole('dialog').getByRole('button', { name: choice, exact: true }).click();
