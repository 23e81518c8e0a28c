import type { Page } from '@playwright/test';
import { expect, openPage, openScreen, test } from './app';

const WANJIKU = 11;
const NJERI = 15;

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

test('two members meet; a block keeps them apart until it is lifted', async ({ app, page }) => {
  await app.signIn('member');
  const njeri = await app.phoneOf('employer');
  const connections = njeri.getByLabel(/^\d+ Connections$/);
  await openScreen(njeri, 'community-profile');
  await expect(connections).toHaveAccessibleName('0 Connections');

  const search = async () => {
    await app.show('community-search');
    await page.getByPlaceholder('Search people').fill('njeri mwangi');
  };
  await search();
  await page.getByRole('button', { name: /^Njeri Mwangi, \d+$/ }).click();
  await button(page, 'Follow Njeri Mwangi').click();
  await expect(button(page, 'Unfollow Njeri Mwangi')).toBeEnabled();
  const chat = page.waitForResponse((reply) => reply.url().endsWith('/conversations/direct'));
  await button(page, 'Message Njeri Mwangi').click();
  expect((await chat).ok()).toBe(true);
  await openScreen(njeri, 'community-home');
  await openScreen(njeri, 'community-profile');
  await expect(connections).toHaveAccessibleName('1 Connections');

  await openScreen(njeri, 'community-member-info', { id: WANJIKU });
  await button(njeri, 'Block Wanjiku Kamau').click();
  await button(njeri, 'Block').click();
  await expect(button(njeri, 'Unblock Wanjiku Kamau')).toBeVisible();
  await search();
  await expect(page.getByText('No one matches “njeri mwangi”')).toBeVisible();
  await app.show('community-member', { id: NJERI });
  await expect(page.getByText('This member is not available.')).toBeVisible();

  // The app is started anew: the block is still known, wherever it is shown.
  await openPage(njeri);
  await openScreen(njeri, 'community-member-info', { id: WANJIKU });
  await expect(button(njeri, 'Unblock Wanjiku Kamau')).toBeVisible();
  await openScreen(njeri, 'community-settings');
  await button(njeri, 'Blocked Users').click();
  await button(njeri, 'Unblock Wanjiku Kamau').click();
  await expect(njeri.getByText("You haven't blocked anyone")).toBeVisible();
  await openScreen(njeri, 'community-member-info', { id: WANJIKU });
  await expect(button(njeri, 'Block Wanjiku Kamau')).toBeVisible();
  await app.show('community-home');
  await app.show('community-member', { id: NJERI });
  await expect(button(page, 'Message Njeri Mwangi')).toBeVisible();
});

test('a member changes their profile, and the whole app knows it', async ({ app, page }) => {
  await app.signIn('member');
  await app.show('community-profile');
  await button(page, 'Edit profile').click();
  await page.getByLabel('Name', { exact: true }).fill('Wanjiku wa Kamau');
  await button(page, 'Location').click();
  await page.getByPlaceholder('e.g. Nairobi').fill('Kisumu');
  await button(page, 'Save Location').click();
  const [chooser] = await Promise.all([
    page.waitForEvent('filechooser'),
    button(page, 'Add a photo').click(),
  ]);
  await chooser.setFiles('local-server/pictures/hike.jpg');
  await expect(page.getByText('1/6 photos')).toBeVisible();
  await button(page, 'Save profile').click();

  await expect(page.getByRole('heading', { name: 'Wanjiku wa Kamau' })).toBeVisible();
  await expect(page.getByText(/• Kisumu, Kenya$/)).toBeVisible();
  await expect(page.getByText('Good food, long walks and a bargain.')).toBeVisible();
  const friend = await app.phoneOf('friend');
  await openScreen(friend, 'community-member', { id: WANJIKU });
  await expect(friend.getByText(/^Wanjiku wa Kamau, \d+/)).toBeVisible();
  await expect(friend.getByText('1/1')).toBeVisible();
});
