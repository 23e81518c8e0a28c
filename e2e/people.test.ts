/*
 * Plays two stories between members, each on a phone of its own. `app` and `page` drive the
 * signed-in member, Wanjiku, and `phoneOf` gives another member's page, which `openScreen` moves
 * around. What one member changes is then checked on the other's screens, so the order of the
 * steps matters.
 */
import type { Page } from '@playwright/test';
import { expect, openPage, openScreen, pick, press, test } from './app';

const WANJIKU = 11;
const NJERI = 15;

/**
 * Without `exact`, "Block Wanjiku Kamau" would also match inside "Unblock Wanjiku Kamau", and the
 * last checks of the block would prove nothing.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

test('lets two members find each other, except while one blocks the other', async ({
  app,
  page,
}) => {
  await app.signIn('member');
  const njeri = await app.phoneOf('employer');
  // Looks the element up again at each use, so it can read 0 now and 1 later.
  const connections = njeri.getByLabel(/^\d+ Connections$/);
  await openScreen(njeri, 'community-profile');
  await expect(connections).toHaveAccessibleName('0 Connections');

  const search = async () => {
    await app.show('community-search');
    await page.getByPlaceholder('Search people').fill('njeri mwangi');
  };
  await search();
  await press(page, /^Njeri Mwangi, \d+$/);
  await press(page, 'Follow Njeri Mwangi');
  await expect(button(page, 'Unfollow Njeri Mwangi')).toBeEnabled();
  // Listens before the press, as the reply may already be there when `press` returns.
  const chat = page.waitForResponse((reply) => reply.url().endsWith('/conversations/direct'));
  await press(page, 'Message Njeri Mwangi');
  expect((await chat).ok()).toBe(true);
  // The profile is still open with the old count, so this leaves it first.
  await openScreen(njeri, 'community-home');
  await openScreen(njeri, 'community-profile');
  await expect(connections).toHaveAccessibleName('1 Connections');

  await openScreen(njeri, 'community-member-info', { id: WANJIKU });
  await press(njeri, 'Block Wanjiku Kamau');
  // The first press only asks, and this one confirms.
  await press(njeri, 'Block');
  await expect(button(njeri, 'Unblock Wanjiku Kamau')).toBeVisible();
  await search();
  await expect(page.getByText('No one matches “njeri mwangi”')).toBeVisible();
  await app.show('community-member', { id: NJERI });
  await expect(page.getByText('This member is not available.')).toBeVisible();

  // After a restart, every page still knows the block.
  await openPage(njeri);
  await openScreen(njeri, 'community-member-info', { id: WANJIKU });
  await expect(button(njeri, 'Unblock Wanjiku Kamau')).toBeVisible();
  await openScreen(njeri, 'community-settings');
  await press(njeri, 'Blocked Users');
  await press(njeri, 'Unblock Wanjiku Kamau');
  await expect(njeri.getByText("You haven't blocked anyone")).toBeVisible();
  await openScreen(njeri, 'community-member-info', { id: WANJIKU });
  await expect(button(njeri, 'Block Wanjiku Kamau')).toBeVisible();
  // Leaves the screen that said Njeri is not available, before opening it again.
  await app.show('community-home');
  await app.show('community-member', { id: NJERI });
  await expect(button(page, 'Message Njeri Mwangi')).toBeVisible();
});

test('shows a changed profile everywhere in the app', async ({ app, page }) => {
  await app.signIn('member');
  await app.show('community-profile');
  await press(page, 'Edit profile');
  await page.getByLabel('Name', { exact: true }).fill('Wanjiku wa Kamau');
  await press(page, 'Location');
  await page.getByPlaceholder('e.g. Nairobi').fill('Kisumu');
  await press(page, 'Save Location');
  await pick(page, 'Add a photo', 'local-server/pictures/chat-ridge.jpg');
  // `pick` doesn't wait for the file, so saving must wait for this: three photos and the new one
  // make 4.
  await expect(page.getByText('4/6 photos')).toBeVisible();
  await press(page, 'Save profile');

  await expect(page.getByRole('heading', { name: 'Wanjiku wa Kamau' })).toBeVisible();
  await expect(page.getByText(/• Kisumu, Kenya$/)).toBeVisible();
  // This text wasn't edited, so it must survive the saving.
  await expect(page.getByText('Good food, long walks and a bargain.')).toBeVisible();
  const friend = await app.phoneOf('friend');
  await openScreen(friend, 'community-member', { id: WANJIKU });
  await expect(friend.getByText(/^Wanjiku wa Kamau, \d+/)).toBeVisible();
  // The friend sees the first of the same four photos.
  await expect(friend.getByText('1/4')).toBeVisible();
});
