/*
 * Lets two members deal with each other on two phones: one sends gifts, shares a business and
 * starts a mission, the other receives, claims and contributes. Replies to the sender get lost at
 * the steps that spend or create something. The second phone and the server's `world` then show
 * whether the step happened exactly once.
 */
import type { Page } from '@playwright/test';
import { balanceOf } from '@/local-server/areas/diamonds';
import { expect, openScreen, press, quiet, test } from './app';
import { MISSION } from './deeds';

const CHAT = { conversationId: 4001 };
const WANJIKU = 11;

/**
 * Looks only inside the screen, so buttons outside it don't count. `exact` has an effect on names
 * given as text, not on patterns.
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByTestId('screen').getByRole('button', { name, exact: true });

test.beforeEach(({ app }) => app.local({ plain: true }));

test('sends a gift and a recommendation to another member once each', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  await app.signIn('member');
  const brian = await app.phoneOf('friend');
  await openScreen(brian, 'community-thread', CHAT);
  await app.show('community-thread', CHAT);
  // Opens the menu first and picks from it afterwards, as the entries can't be pressed before.
  const share = (what: string) =>
    press(page, /^Share something with/).then(() => press(page, what));

  const before = balanceOf(world, WANJIKU).total;
  await share('Gift — Make her day');
  await press(page, 'View all gifts');
  await page.getByPlaceholder('Search gifts').fill('pilau');
  await press(page, 'Plate of pilau, 15 diamonds');
  await press(page, 'More');
  await press(page, 'Thank you 🙏');
  // Set after the gift has been chosen, right before the press that pays for it.
  await app.loseReply('*/community/gift/send');
  await press(page, 'Send Plate of pilau to Brian Otieno');
  await expect(page.getByText('You sent a gift')).toBeVisible();
  // “More” has raised the gift to two plates: 2 × 15 = 30 diamonds. If the app had paid again
  // after the lost reply, 60 would be missing.
  expect(balanceOf(world, WANJIKU).total).toBe(before - 30);
  await expect(brian.getByText('Thank you 🙏')).toHaveCount(1);
  await press(brian, /^Claim /);
  await expect(brian.getByText('Claimed', { exact: true })).toBeVisible();

  await share('Merchant — Share a business');
  await page.getByPlaceholder('Search businesses or places').fill('kinyozi');
  // Waits until the search has narrowed the list to a single business.
  await expect(page.getByRole('radio')).toHaveCount(1);
  await page.getByRole('radio', { name: /^Kinyozi Bora/ }).click();
  await press(page, 'Continue');
  await press(page, 'Use "I go here all the time"');
  await press(page, 'Share Business');
  await expect(brian.getByText('I go here all the time')).toHaveCount(1);
  await press(brian, 'View Business');
  await expect(brian.getByText('Kinyozi Bora').last()).toBeVisible();
});

test('starts a mission, accepts a contribution, and pays out once', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  await app.signIn('member');
  await MISSION.prepare(app, page);
  await app.loseReply('*/community/mission/create');
  await press(page, 'Start this mission');
  await expect(page.getByText('by Wanjiku Kamau')).toBeVisible();
  // Filtered by title, so a second mission made by a repeated request would be found here.
  const missions = world.state.missions.filter(({ title }) => title === 'Books for Form One');
  expect(missions).toHaveLength(1);
  const id = missions[0]?.id;

  const brian = await app.phoneOf('friend');
  await openScreen(brian, 'community-mission', { id });
  // The phone number decides how the payment ends: the one ending in 001 isn't completed, the one
  // ending in 678 goes through.
  const contribute = async (phone: string) => {
    await press(brian, 'Contribute');
    await press(brian, 'KSh 1,000');
    await brian.getByLabel('Your M-Pesa number').fill(phone);
    await press(brian, 'Send KSh 1,000 to this mission');
  };
  await contribute('0712 345 001');
  await expect(brian.getByText('Not completed')).toBeVisible();
  await press(brian, 'Back to the mission');
  // The failed payment must not count as a contribution. So after the second one the total is KSh
  // 1,000, not 2,000.
  await expect(brian.getByText('0 people')).toBeVisible();
  await contribute('0712 345 678');
  await expect(brian.getByText('KSh 1,000 received. KSh 1,000 raised so far.')).toBeVisible();

  // Leaves the mission and opens it again, so that the page shows what the friend has contributed
  // in the meantime.
  await app.show('community-home');
  await app.show('community-mission', { id });
  await press(page, 'Pay out now');
  await app.loseReply(`*/mission/${id}/release`);
  await press(page, 'Send KSh 900 to Baraka');
  await expect(page.getByText('Paying out')).toBeVisible();
  // Moves the server's time on by a minute, so that the payout can get from “Paying out” to
  // received.
  await app.local({ advanceMs: 60_000 });
  await app.show('community-home');
  await app.show('community-mission', { id });
  await quiet(page);
  await expect(page.getByLabel('Baraka received: KSh 900')).toBeVisible();
  // With the money paid out, nothing may offer to pay it a second time.
  await expect(button(page, 'Pay out now')).toHaveCount(0);
});
