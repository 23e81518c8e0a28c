import type { Response } from '@playwright/test';
import { expect, openPage, press, test } from './app';

test('a member finds a screen in the drawer, comes back, and signs out for good', async ({
  app,
  page,
}) => {
  await app.signIn();
  await page.getByLabel('Open menu').click();
  await page.getByPlaceholder('Find a screen').fill('all scr');
  await page.getByText('All screens', { exact: true }).click();
  await expect(page.getByText('Daily tasks')).toBeVisible();
  await page.getByLabel('Go back').click();
  await expect(page.getByRole('tab', { name: 'Home' })).toHaveAttribute('aria-selected', 'true');

  await page.getByLabel('Open menu').click();
  await page.getByLabel('Clear search').click();
  await page.getByText('Log out').click();
  await expect(page.getByText('Join free').first()).toBeVisible();
  await openPage(page);
  await expect(page.getByText('Join free').first()).toBeVisible();
});

test('the back button of the browser goes back within the app', async ({ app, page }) => {
  await openPage(page);
  await page.getByLabel('Join Brivano free').click();
  await expect(page).toHaveTitle(/^Chat free. Join/);
  await page.goBack();
  await expect(page.getByLabel('Join Brivano free')).toBeVisible();
  await expect(page).toHaveTitle(/^Chat free. Meet/);

  await app.signIn();
  await app.show('community-all-screens');
  await page.getByLabel('Open menu').click();
  await expect(page.getByRole('dialog')).toBeVisible();
  await page.goBack();
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(page.getByText('Daily tasks')).toBeVisible();
  await page.goBack();
  await expect(page.getByText('Hi Wanjiku')).toBeVisible();
});

test('what a broken connection kept away can be fetched again', async ({ app, page }) => {
  const failing = async (file: string, open: () => Promise<unknown>) => {
    await page.route(`**/${file}-*.js`, (route) => route.abort());
    await open();
    await expect(page.getByText('Connection lost.')).toBeVisible();
    await page.unroute(`**/${file}-*.js`);
    await press(page, 'Try again');
  };
  await failing('AuthFlow', () => openPage(page));
  await expect(page.getByText('Join free').first()).toBeVisible();
  await app.signIn();
  await failing('AllScreens', () => app.show('community-all-screens'));
  await expect(page.getByText('Daily tasks')).toBeVisible();
  await failing('shared', () => app.show('community-merchants'));
  await expect(page.getByText('Discover merchants')).toBeVisible();
  await failing('*', () => app.show('community-merchant', { merchantId: 4 }));
  await expect(page.getByText('Outer Ring Road, Donholm').first()).toBeVisible();
  await app.show('community-course', { courseId: 8 });
  await press(page, 'View all 6 lessons');
  await failing('VideoLesson', () => press(page, /^Lesson 5/));
  await expect(page.getByText(/^The video is downloaded before it plays/)).toBeVisible();
});

/** Of what the browser gets, packed, before anybody signs in; an empty app of this kind has 125 kB. */
const FIRST_PAGE = /\/(__expo-metro-runtime|index|AuthFlow)-\w+\.js$/;

test('the first page needs little more code than an empty app', async ({ page }) => {
  await page.goto('/');
  await expect(page.getByText('Join free').first()).toBeVisible();
  const scripts = await page.evaluate(() =>
    performance
      .getEntriesByType('resource')
      .map((entry) => [entry.name, (entry as PerformanceResourceTiming).encodedBodySize] as const),
  );
  const first = scripts.filter(([name]) => FIRST_PAGE.test(name));
  expect(first).toHaveLength(3);
  expect(first.reduce((sum, [, bytes]) => sum + bytes, 0)).toBeLessThan(168_000);
});

test('a merchant fetches the code of twelve screens, and none of it twice', async ({
  app,
  page,
}) => {
  const scripts: Response[] = [];
  page.on('response', (reply) => {
    if (reply.url().endsWith('.js')) scripts.push(reply);
  });
  await app.signIn('merchant');
  for (const screen of [
    ...['dashboard', 'listings', 'listing-new', 'orders', 'offers', 'offer-new', 'earnings'],
    ...['insights', 'store-details', 'store-hours', 'staff', 'more'],
  ]) {
    await app.show(`merchant-${screen}`);
  }
  await expect(page.getByText('Business tools')).toBeVisible();
  const addresses = scripts.map((reply) => reply.url());
  expect(addresses).toEqual([...new Set(addresses)]);
  const sizes = await Promise.all(scripts.map(async (reply) => (await reply.body()).length));
  const bytes = sizes.reduce((sum, size) => sum + size, 0);
  expect(bytes).toBeGreaterThan(700_000);
  expect(bytes).toBeLessThan(1_500_000);
});
