import { test as base, expect, type Page } from '@playwright/test';
import type { ChatTrouble } from '@/local-server/areas/chat/connections';
import type { Fault } from '@/local-server/kernel/faults';
import { type LocalServer, startLocalServer } from '@/local-server/start';
import { drag, hold, openPage, openScreen, pick, press, quiet, signIn } from './page';

export { drag, expect, hold, openPage, openScreen, pick, press, quiet };

/**
 * The fixtures for every end-to-end test:
 *
 *     import { expect, test } from './app';
 *
 *     test('a member opens an order', async ({ app, page }) => {
 *       await app.signIn();
 *       await app.show('community-order', { orderId: 3 });
 *       await expect(page.getByText('Ready for pickup')).toBeVisible();
 *     });
 *
 * Each worker has its own local server, which each test finds with new sample data. A test fails if
 * a page throws an exception or logs an error.
 */
export interface App {
  /**
   * Signs in without the form and opens the home page. The account is "member", "friend", "staff" …
   */
  signIn(account?: string): Promise<void>;
  /** Opens any screen by its route key. */
  show(key: string, params?: object): Promise<void>;
  /** Opens the app on another phone for another member. */
  phoneOf(account: string): Promise<Page>;
  /**
   * Controls the local server. `faults` makes calls fail, `advanceMs` moves the clock, `members`
   * adds members, and `chat` disturbs the chat connection. With `plain`, replies only have the
   * fields that the backend is sure to send.
   */
  local(commands: {
    plain?: boolean;
    faults?: Fault[];
    advanceMs?: number;
    members?: number;
    chat?: ChatTrouble;
  }): Promise<void>;
  /**
   * Loses the replies to the next calls of this path, until `reconnect`. The server still does what
   * they ask. An automatic retry counts as another call.
   */
  loseReply(path: string, times?: number): Promise<void>;
  reconnect(): Promise<void>;
  /**
   * Waits until the server has printed a matching line, such as an SMS with a code. Returns the
   * groups of the match.
   */
  findLine(line: RegExp): Promise<string[]>;
}

/** What Android's bars leave the app on a phone of 360x640. */
export const SMALL_PHONE = { width: 360, height: 568 };

interface Worker {
  server: LocalServer;
  lines: string[];
}

export const test = base.extend<{ app: App }, { local: Worker }>({
  local: [
    // biome-ignore lint/correctness/noEmptyPattern: Playwright requires this form
    async ({}, use) => {
      const lines: string[] = [];
      const app = process.env.EXPORTED_APP;
      const server = await startLocalServer({ port: 0, app, print: (line) => lines.push(line) });
      await use({ server, lines });
      await server.stop();
    },
    { scope: 'worker' },
  ],

  baseURL: ({ local }, use) => use(local.server.url),

  // Runs for every test, as the last one may have left faults on the server.
  app: [
    async ({ page, browser, request, local }, use) => {
      const exceptions: string[] = [];
      const watchErrors = (watchedPage: Page) => {
        watchedPage.on('pageerror', (error) => exceptions.push(error.stack ?? error.message));
        watchedPage.on('console', (message) => {
          // The browser logs its own errors about lost calls and closed connections. These are
          // allowed.
          const isBrowserError = message.args().length === 0;
          if (message.type() === 'error' && !isBrowserError) exceptions.push(message.text());
        });
      };
      watchErrors(page);
      const control = async (commands: object) => {
        const reply = await request.post('/_local', { data: commands });
        if (!reply.ok()) throw new Error(`The local server refused: ${await reply.text()}`);
        return (await reply.json()).unmet;
      };
      // If a fault was never used, the test has proved nothing, so it fails.
      const setFaults = async (faults: Fault[]) =>
        expect(await control({ faults }), 'paths that no call has met').toEqual([]);
      await control({ reset: true });
      local.lines.length = 0;

      await use({
        async signIn(account = 'member') {
          await signIn(page, account);
          await openPage(page);
        },
        show: (key, params) => openScreen(page, key, params),
        async phoneOf(account) {
          const phone = await (await browser.newContext()).newPage();
          watchErrors(phone);
          await signIn(phone, account);
          await openPage(phone);
          return phone;
        },
        async local({ faults, ...commands }) {
          if (faults) await setFaults(faults);
          await control(commands);
        },
        loseReply: (path, times = 1) => setFaults([{ path, times, drop: 'answers' }]),
        reconnect: () => setFaults([]),
        async findLine(pattern) {
          const find = () => local.lines.map((line) => pattern.exec(line)).findLast(Boolean);
          await expect.poll(find, `the server says ${pattern}`).toBeTruthy();
          return [...(find() ?? [])].slice(1);
        },
      });
      // Other phones would keep sending calls, and use up the faults of the next test.
      const others = browser.contexts().filter((one) => one !== page.context());
      for (const other of others) await other.close();
      expect(exceptions, 'exceptions in the page').toEqual([]);
      await setFaults([]);
    },
    { auto: true },
  ],
});

/** Signs in with the form, as a member does. */
export async function logIn(page: Page, account: string) {
  await page.getByRole('button', { name: 'Log in' }).first().click();
  await page.getByText('Use email and password instead').click();
  await page.getByPlaceholder('Enter your email address').fill(`${account}@example.com`);
  await page.getByLabel('Password', { exact: true }).fill('karibu2026');
  await page.keyboard.press('Enter');
}

/** Returns the current screen, without the frame around it. */
export const onTop = (page: Page) => page.getByTestId('screen');

/** Returns all that a member sees or hears, once everything has loaded. */
export async function contentOf(page: Page): Promise<string> {
  await expect(page.getByLabel('Loading')).toHaveCount(0);
  await quiet(page);
  // A minute may pass between two calls.
  return (await page.locator('body').ariaSnapshot()).replace(/\d+ min ago/g, 'just now');
}

/** Returns a promise, and the function that resolves it. */
export function gate(): [opened: Promise<void>, open: () => void] {
  let open = () => {};
  const opened = new Promise<void>((done) => {
    open = done;
  });
  return [opened, open];
}

/** Lets the server process calls, but holds back the replies until `letGo`. */
export async function holdBack(page: Page, isHeld: (path: string) => boolean) {
  const calls: string[] = [];
  const [released, letGo] = gate();
  // If the route were removed instead, the browser would send a held call again.
  let isOn = true;
  const matches = (url: URL) => isOn && isHeld(url.pathname);
  await page.route(matches, async (route) => {
    const reply = await route.fetch();
    calls.push(new URL(route.request().url()).pathname);
    await released;
    // The page may have closed.
    await route.fulfill({ response: reply }).catch(() => undefined);
  });
  return {
    /** Waits until the replies to these calls are held back. */
    has: (...paths: string[]) => expect.poll(() => calls).toEqual(expect.arrayContaining(paths)),
    /** Lets the replies to later calls through. */
    stop() {
      isOn = false;
    },
    letGo,
  };
}

/** Waits for an alert with these words, and presses one of its buttons. */
export async function answerAlert(page: Page, text: string | RegExp, choice: string) {
  const alert = page.getByRole('alertdialog').or(page.getByRole('dialog'));
  await expect(alert.getByText(text)).toBeVisible();
  await press(page, choice, alert);
}

/** Presses a button of an alert, and doesn't wait for what it starts. */
export const agree = (page: Page, choice: string) =>
  page.getByRole('dialog').getByRole('button', { name: choice, exact: true }).click();
