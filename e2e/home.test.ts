/*
 * Checks the home page, its tabs and the notifications when answers are late, fail or don't come
 * at all. The tests first let the app load real content, then set faults or go offline, and expect
 * the earlier content or a clear message. Faults therefore have to come after the steps that still
 * need the server. Settings are checked again after leaving the screen, which tells a stored
 * change from one that was only drawn.
 */
import type { Page } from '@playwright/test';
import { expect, holdBack, press, quiet, test } from './app';

test('shows each part of the home page as soon as it has loaded', async ({ app, page }) => {
  await app.signIn();
  await app.local({ faults: [{ path: '/api/v1/community/redemptions', status: 500 }] });
  // Has to be in place before the page loads, or the offers could arrive too early for the checks
  // in between.
  const featured = await holdBack(page, (path) => path.endsWith('/public/featured'));
  await page.goto('/');
  await expect(page.getByRole('button', { name: /going, / }).first()).toBeVisible();
  await expect(page.getByText('Your activity could not be loaded.')).toBeVisible();
  const offers = page.getByRole('button', { name: /, use \d+ diamonds/ });
  // Proves that the events and the error message appeared while the offers were still missing.
  await expect(offers).toHaveCount(0);
  const shortcuts = page.getByText('Quick shortcuts');
  // Measured while the offers are held back. The same height afterwards means that their space was
  // reserved from the start.
  const before = await shortcuts.boundingBox();
  featured.letGo();
  await expect(offers.first()).toBeVisible();
  expect((await shortcuts.boundingBox())?.y, 'nothing jumps when the offers come').toBe(before?.y);
});

test('shows the home page without the server', async ({ app, page }) => {
  await app.signIn();
  await app.show('community-notifications');
  await app.local({ faults: [{ path: '*', drop: true }] });
  await page.getByRole('tab', { name: 'Home' }).click();
  await expect(page.getByRole('button', { name: /, use \d+ diamonds/ }).first()).toBeVisible();
  // The home page must fall back on offers it has really received, not on invented examples.
  await expect(
    page.getByText('any hair treatment'),
    'samples in place of real offers',
  ).toBeHidden();
  await expect(page.getByText('Upcoming events')).toBeVisible();
  await expect(page.getByText('Hi Wanjiku')).toBeVisible();
});

test('shows the earlier content of each tab without a connection', async ({ app, page }) => {
  await app.signIn();
  // Names one text for each tab that comes from its content. The tabs open in this order, and home
  // comes last, so the second round starts by leaving it.
  const tabs = { Explore: 'People to Meet', Community: 'Karura Forest', Home: 'Use 25 Diamonds' };
  const openAllTabs = async () => {
    for (const [tab, content] of Object.entries(tabs)) {
      await page.getByRole('tab', { name: tab }).click();
      // An error may appear only after a request has failed. Without this wait, the check that
      // there is none could pass too early.
      await quiet(page);
      await expect(page.getByText(content).first()).toBeVisible();
      await expect(page.getByText('Connection lost')).toHaveCount(0);
    }
  };
  // The first round, with a connection, gives the app the content that the second must show
  // without one.
  await openAllTabs();
  await page.context().setOffline(true);
  await openAllTabs();
});

async function openSwitches(page: Page) {
  const row = page.getByText('Control what you receive');
  // Scrolling renders more rows of the list above, which move this row down.
  await expect(async () => {
    // Scrolls, lets the new rows settle, and then looks just briefly whether the row is still in
    // view. If it has moved away, the whole attempt starts again.
    await row.scrollIntoViewIfNeeded();
    await quiet(page);
    await expect(row).toBeInViewport({ timeout: 100 });
  }).toPass();
  await row.click();
}

test('lets members turn a kind of notification off and on again', async ({ app, page }) => {
  await app.signIn();
  await app.show('community-notifications');
  await openSwitches(page);
  const switches = page.getByRole('switch');
  // Waits for the switches to load, because all() below takes those present at that moment and
  // would return an empty list too early.
  await expect(switches.first()).toBeChecked();
  for (const toggle of await switches.all()) {
    await toggle.click();
    await expect(toggle).not.toBeChecked();
  }
  await app.show('community-home');
  await app.show('community-notifications');
  await openSwitches(page);
  await expect(switches.first()).not.toBeChecked();

  // The server refuses the change, so the switch must return to off after the message instead of
  // showing a state that wasn't saved.
  await app.local({ faults: [{ path: '*/prefs/set', status: 500 }] });
  await switches.first().click();
  await expect(page.getByText('Not confirmed yet')).toBeVisible();
  await press(page, 'OK');
  await expect(switches.first()).not.toBeChecked();

  // Only one request fails, so the button for another attempt gets a real answer. That answer must
  // still show the switch as off.
  await app.local({ faults: [{ path: '*/notifications/prefs', status: 500, times: 1 }] });
  await app.show('community-home');
  await app.show('community-notifications');
  await openSwitches(page);
  await press(page, 'Try again');
  await expect(switches.first()).not.toBeChecked();
});

test('clears the number on the bell when all notifications are marked as read', async ({
  app,
  page,
}) => {
  await app.signIn();
  await app.show('community-notifications');
  const news = page.getByTestId('news');
  // The mark has to be seen first. Otherwise its absence at the end would prove nothing.
  await expect(news).toBeVisible();
  await page.getByText('Mark all read').click();
  await expect(page.getByText('Mark all read')).toBeHidden();
  await expect(page.getByRole('button', { name: /^Unread/ })).toHaveCount(0);
  await expect(news).toBeHidden();
});
