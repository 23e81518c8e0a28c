/*
 * Checks that nothing of one member reaches the next one who signs in on the same page. Two tests
 * first read a member's screens on a separate phone, then let that member follow another one while
 * holdBack decides when the replies arrive, and compare both texts in full. The last test types
 * words into the fields of many pages and looks for them after the next member has signed in.
 * findPages does this typing and looking inside the browser.
 */
import type { Locator, Page } from '@playwright/test';
import { contentOf, expect, holdBack, logIn, openScreen, quiet, test } from './app';
import { KEYS_OF } from './keys';
import { VISITS } from './visits';

const PROFILE = '/api/profile/completeness';
const SESSION = '/web/session/get_session_info';
const LOGIN = '/api/mobile/auth/login';

/** Returns everything that a member sees or hears on the first screens and around them. */
async function readFirstScreens(page: Page): Promise<string> {
  const read = async (mark: Locator) => {
    await expect(mark).toBeVisible();
    // Adds the number of news markers, so one too many makes the comparison fail even if it has no
    // text.
    return `${await contentOf(page)}\nnews: ${await page.getByTestId('news').count()}`;
  };
  const home = await read(page.getByText('My activity'));
  await page.getByLabel('Open menu').click();
  const menu = page.getByRole('dialog', { name: 'Menu' });
  const drawer = await read(menu);
  await page.getByLabel('Close menu').click();
  await expect(menu).toBeHidden();
  await openScreen(page, 'community-notifications');
  return [home, drawer, await read(page.getByText('Stay in the loop'))].join('\n\n');
}

test('shows the next member nothing of the last one, even if replies come late', async ({
  app,
  page,
}) => {
  const textOfBrian = await readFirstScreens(await app.phoneOf('friend'));
  expect(textOfBrian).toContain('Hi Brian');

  await app.signIn('member');
  // The dot matches the leading slash, so this holds paths that start with /api or /notif, apart
  // from PROFILE.
  const replies = await holdBack(page, (path) => /^.(api|notif)/.test(path) && path !== PROFILE);
  await page.goto('/');
  // Goes on only when the last member's wallet has been asked for, or there would be no late reply
  // to test.
  await replies.has('/api/wallet/balance', '/api/coin/wallet');
  // New calls go through from here, so the next member can sign in. Those already held wait for
  // letGo.
  replies.stop();
  await page.getByLabel('Open menu').click();
  await page.getByText('Log out').click();
  await logIn(page, 'friend');
  await expect(page.getByText('Hi Brian')).toBeVisible();
  // The last member's replies arrive only now, when the next one's page is already showing.
  replies.letGo();
  await quiet(page);
  expect(await readFirstScreens(page)).toBe(textOfBrian);
});

test('opens a new frame if another member signs in before the last one has signed out', async ({
  app,
  page,
}) => {
  const textOfBrian = await readFirstScreens(await app.phoneOf('friend'));
  await app.signIn('member');

  // While the app is still asking who the stored session belongs to, somebody else signs in.
  const sessionReply = await holdBack(page, (path) => path === SESSION);
  await page.clock.install();
  await page.goto('/');
  await sessionReply.has(SESSION);
  const joinButton = page.getByLabel('Join Brivano free');
  // With the session's reply held back, the page offers to join only after some time on its clock.
  // Each round adds two seconds and looks for 100 ms, so the test needn't know how long that
  // takes.
  await expect(async () => {
    await page.clock.runFor(2_000);
    await expect(joinButton).toBeVisible({ timeout: 100 });
  }).toPass();
  const loginReply = await holdBack(page, (path) => path === LOGIN);
  await logIn(page, 'friend');
  await loginReply.has(LOGIN);

  const replies = await holdBack(page, (path) => path.startsWith('/api') && path !== PROFILE);
  // The order matters from here. The stored session opens first, and its member's wallet calls are
  // held in turn. Then the login's reply brings the other member, and the wallet replies arrive
  // last, for somebody who has gone.
  sessionReply.stop();
  sessionReply.letGo();
  await expect(page.getByText('Hi Wanjiku')).toBeVisible();
  await replies.has('/api/wallet/balance', '/api/coin/wallet');
  replies.stop();
  loginReply.letGo();
  await expect(page.getByText('Hi Brian')).toBeVisible();
  replies.letGo();
  await quiet(page);
  expect(await readFirstScreens(page)).toBe(textOfBrian);
});

test('shows the next member nothing that the last one was writing on any page', async ({
  app,
  page,
}) => {
  const writing = 'Siri yangu';
  await app.signIn('member');
  const { writtenOn } = await findPages(page, KEYS_OF.member ?? [], writing, true);
  // Guards against a test that passes without checking anything: if no fields had been found, no
  // words could show up later either.
  expect(writtenOn.length).toBeGreaterThan(40);
  await app.show('settings');
  // The session expires, so the texts wait for the same member.
  const body = { error: { data: { name: 'odoo.http.SessionExpiredException' } } };
  // Only one call expires, so the next member's own wallet calls succeed.
  await app.local({ faults: [{ path: '/api/wallet/balance', times: 1, body }] });
  await app.show('wallet');
  await logIn(page, 'friend');
  await expect(page.getByText('Hi Brian')).toBeVisible();
  // Opens just the pages that were written on, this time without typing.
  expect((await findPages(page, writtenOn, writing)).shownOn).toEqual([]);
});

/**
 * Opens the pages, and returns those that show the words. With `writes`, types them into each field
 * first.
 */
function findPages(page: Page, keys: string[], words: string, writes = false) {
  const visits = keys.map((screen) => ({ screen, params: VISITS[screen] ?? {} }));
  // The function runs in the browser and can't use variables of this module. What it needs comes
  // in through the array at the end.
  return page.evaluate(
    async ([details, text, isWriter]) => {
      const pause = (ms: number) => new Promise((done) => setTimeout(done, ms));
      const parts = (selector: string) => [
        ...document.querySelectorAll<HTMLInputElement>(`[data-testid=screen] ${selector}`),
      ];
      const isDrawn = () => parts('*').length > 0 && parts('[aria-busy=true]').length === 0;
      const shownOn: string[] = [];
      const writtenOn = new Set<string>();
      for (const detail of details) {
        const tap = { detail, cancelable: true };
        // dispatchEvent returns false once a listener has cancelled the event, which shows that
        // the app has taken it. Until then a new event is sent every 20 ms.
        while (window.dispatchEvent(new CustomEvent('notification-tap', tap))) await pause(20);
        // A page counts as drawn after four good looks in a row, 20 ms apart, and a busy one
        // starts the count again. After 100 looks, about two seconds, it goes on anyway.
        for (let triesLeft = 100, calmCount = 0; triesLeft > 0 && calmCount < 4; triesLeft -= 1) {
          await pause(20);
          calmCount = isDrawn() ? calmCount + 1 : 0;
        }
        const fields = [...parts('input:not([type=password])'), ...parts('textarea')];
        // The text of the body doesn't include what was typed into fields, so their values are
        // searched separately. This must happen before the typing below, or each page would show
        // the words.
        const isShown = document.body.textContent.includes(text);
        if (isShown || fields.some(({ value }) => value.includes(text)))
          shownOn.push(detail.screen);
        for (const field of isWriter ? fields : []) {
          field.focus();
          // Inserts at the focused field and fires an input event, as typing does. Setting the
          // value directly would fire none, and the app wouldn't notice the text.
          document.execCommand('insertText', false, text);
          writtenOn.add(detail.screen);
        }
      }
      return { shownOn, writtenOn: [...writtenOn] };
    },
    [visits, words, writes] as const,
  );
}
