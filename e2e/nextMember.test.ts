import type { Locator, Page } from '@playwright/test';
import { expect, heardOn, logIn, openScreen, quiet, test } from './app';

const PROFILE = '/api/profile/completeness';
const SESSION = '/web/session/get_session_info';
const LOGIN = '/api/mobile/auth/login';

// Two phones and several starts take a while on a busy machine.
test.describe.configure({ timeout: 120_000 });

/** Everything that a member sees or hears on the first screens and around them. */
async function onShow(page: Page): Promise<string> {
  const seen = async (mark: Locator) => {
    await expect(mark).toBeVisible();
    return `${await heardOn(page)}\nnews: ${await page.getByTestId('news').count()}`;
  };
  const home = await seen(page.getByText('My activity'));
  await page.getByLabel('Open menu').click();
  const drawer = await seen(page.getByRole('dialog', { name: 'Menu' }));
  await page.getByLabel('Close menu').click();
  await openScreen(page, 'community-notifications');
  return [home, drawer, await seen(page.getByText('Stay in the loop'))].join('\n\n');
}

/** Has the server answer, but keeps the replies back until they are let go. */
async function holdBack(page: Page, isHeld: (path: string) => boolean) {
  const held: string[] = [];
  let letGo = () => {};
  const free = new Promise<void>((done) => {
    letGo = done;
  });
  const matches = (url: URL) => isHeld(url.pathname);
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
    stop: () => page.unroute(matches),
    letGo,
  };
}

test('who signs in next sees nothing of the last member, whose replies come late', async ({
  app,
  page,
}) => {
  const brians = await onShow(await app.phoneOf('friend'));
  expect(brians).toContain('Hi Brian');

  await app.signIn('member');
  const replies = await holdBack(page, (path) => /^.(api|notif)/.test(path) && path !== PROFILE);
  await page.goto('/');
  await replies.has('/api/wallet/balance', '/api/coin/wallet', '/api/profile/me');
  await replies.stop();
  await page.getByLabel('Open menu').click();
  await page.getByText('Log out').click();
  await logIn(page, 'friend');
  await expect(page.getByText('Hi Brian')).toBeVisible();
  replies.letGo();
  await quiet(page);
  expect(await onShow(page)).toBe(brians);
});

test('a member who takes the place of another without a sign-out has a frame of their own', async ({
  app,
  page,
}) => {
  const brians = await onShow(await app.phoneOf('friend'));
  await app.signIn('member');

  // The stored session can't be read yet, so somebody else signs in.
  const stored = await holdBack(page, (path) => path === SESSION);
  await page.clock.install();
  await page.goto('/');
  await stored.has(SESSION);
  const wayIn = page.getByLabel('Join Brivano free');
  await expect(async () => {
    await page.clock.runFor(2_000);
    await expect(wayIn).toBeVisible({ timeout: 100 });
  }).toPass();
  const signIn = await holdBack(page, (path) => path === LOGIN);
  await logIn(page, 'friend');
  await signIn.has(LOGIN);

  await stored.stop();
  stored.letGo();
  await expect(page.getByText('Hi Wanjiku')).toBeVisible();
  const replies = await holdBack(page, (path) => path.startsWith('/api') && path !== PROFILE);
  await page.getByRole('button', { name: 'Notifications' }).click();
  await replies.has('/api/wallet/balance', '/api/coin/wallet', '/api/profile/me');
  await replies.stop();
  signIn.letGo();
  await expect(page.getByText('Hi Brian')).toBeVisible();
  replies.letGo();
  await quiet(page);
  expect(await onShow(page)).toBe(brians);
});
