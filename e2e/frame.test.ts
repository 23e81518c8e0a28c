import { expect, openPage, test } from './app';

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
  await page.goBack();
  await expect(page.getByLabel('Join Brivano free')).toBeVisible();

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

test('a broken connection while a screen is fetched can be mended', async ({ app, page }) => {
  await app.signIn();
  const files = '**/AllScreens-*.js';
  await page.route(files, (route) => route.abort());
  await app.show('community-all-screens');
  await expect(page.getByText('This screen could not be shown')).toBeVisible();
  await page.unroute(files);
  await page.getByText('Go home').click();
  await app.show('community-all-screens');
  await expect(page.getByText('Daily tasks')).toBeVisible();
});

test('the first page needs little code', async ({ page }) => {
  await page.goto('/');
  await expect(page.getByText('Join free').first()).toBeVisible();
  const bytes = await page.evaluate(() =>
    (performance.getEntriesByType('resource') as PerformanceResourceTiming[])
      .filter(({ name }) => name.endsWith('.js'))
      .reduce((sum, { encodedBodySize }) => sum + encodedBodySize, 0),
  );
  expect(bytes).toBeGreaterThan(100_000);
  expect(bytes).toBeLessThan(310_000);
});
