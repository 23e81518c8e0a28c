/*
 * Runs the merchant's offer pages against a local server, and loses replies at chosen calls to see
 * that nothing happens twice. The tests act through the page and then compare the result with the
 * server's own state, read from `local.server.world`. Amounts are typed in shillings but booked in
 * cents, and 130 shillings buy 100 diamonds. Faults must be set, and starting values read, before
 * the press that they belong to.
 */
import type { Page } from '@playwright/test';
import { balance, moveMoney } from '@/local-server/areas/money';
import { merchantById } from '@/local-server/areas/shops';
import { poolOf } from '@/local-server/areas/shops/pool';
import { answerAlert, expect, onTop, openScreen, press, test } from './app';

const SHOP = 1;

/**
 * Fills the field on the topmost screen only. `fill` replaces the old text, so a second call
 * corrects a value and doesn't add to it.
 */
const write = (page: Page, name: string, typed: string) =>
  onTop(page).getByRole('textbox', { name }).fill(typed);

test.beforeEach(({ app }) => app.local({ plain: true }));

test('moves earnings into the offer balance once if no reply comes', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  moveMoney(world, 'outside kes', `shop ${SHOP}`, 90_250, 'Orders');
  // Read after the earnings were added, so that the differences at the end come from the transfer
  // alone.
  const [earned, diamonds] = [balance(world, `shop ${SHOP}`), poolOf(world, SHOP)];
  await app.signIn('merchant');
  await app.show('merchant-offer-topup');
  await onTop(page).getByRole('radio', { name: 'Earnings' }).click();
  await write(page, 'Top-up amount in shillings', '260');
  const balancePath = '*/offer-balance';
  // The first entry uses up one call to the balance path, so the last entry, for the same path,
  // only affects the calls after the transfer. The page then has neither the reply nor a way to
  // look the transfer up.
  await app.local({
    faults: [
      // The page checks for earlier transfers before it sends one.
      { path: balancePath, times: 1 },
      { path: '*/offer-balance/topup', drop: 'answers' },
      { path: balancePath, drop: true },
    ],
  });
  await press(page, 'Move from earnings');
  await answerAlert(page, 'Move KSh 260 from your earnings?', 'Move');
  const unsure = /can’t tell yet whether your top-up of KSh 260 was made/;
  await expect(onTop(page).getByText(unsure)).toBeVisible();

  // The page looks for the transfer automatically.
  await app.reconnect();
  await answerAlert(page, 'Your top-up of KSh 260 was made.', 'OK');
  await expect(onTop(page).getByText('KSh 260 from earnings')).toBeVisible();
  // KSh 260 are 26,000 cents. A repeated transfer would make this 52,000, and the diamonds below
  // 400 instead of 200.
  expect(earned - balance(world, `shop ${SHOP}`)).toBe(26_000);
  expect(poolOf(world, SHOP) - diamonds).toBe(200);
});

test('finds the payment after the reply to an M-Pesa top-up was lost', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  const diamonds = poolOf(world, SHOP);
  await app.signIn('merchant');
  await app.show('merchant-offer-topup');
  await write(page, 'Top-up amount in shillings', '130');
  await write(page, 'M-Pesa number', '0712 345 678');
  await app.loseReply('*/offer-balance/topup');
  await press(page, 'Send M-Pesa prompt');
  await expect(onTop(page).getByText('Check your phone and enter your M-Pesa PIN.')).toBeVisible();
  await expect(onTop(page).getByText('100 diamonds added.')).toBeVisible();
  expect(poolOf(world, SHOP) - diamonds).toBe(100);
  // The filter covers the prompts of the whole world, so this also relies on there being none of
  // this kind at the start.
  const prompts = world.state.prompts.filter(({ kind }) => kind === 'offer balance');
  expect(prompts).toHaveLength(1);
});

test('keeps an offer as one draft through all steps, and then shows it to members', async ({
  app,
  page,
  local,
}) => {
  // This is the server's own array, so its length at the end includes what was added meanwhile.
  // The number has to be kept separately.
  const { offers } = local.server.world.state.market;
  const before = offers.length;
  await app.signIn('merchant');
  await app.show('merchant-offer-new', { itemId: 102 });
  // The item costs KSh 480, so this tries the limit itself: a saving equal to the price is refused
  // too.
  await write(page, 'Discount in shillings', '480');
  await expect(onTop(page).getByText('The saving must be smaller than the price.')).toBeVisible();
  await write(page, 'Discount in shillings', '130');
  await write(page, 'Maximum redemptions', '20');
  await write(page, 'End date', new Date(Date.now() + 20 * 864e5).toISOString().slice(0, 10));
  await app.loseReply('*/offer/save');
  await press(page, 'Review offer');
  await expect(onTop(page).getByText('KSh 130 OFF')).toBeVisible();
  await page.goBack();
  await expect(onTop(page).getByRole('textbox', { name: 'Maximum redemptions' })).toHaveValue('20');
  // Changes the draft after the reply to its first save was lost. The next save has to reach the
  // same offer, or the count at the end would grow by 2.
  await write(page, 'Discount in shillings', '120');
  await expect(onTop(page).getByText('KSh 480 − KSh 120 = KSh 360')).toBeVisible();
  await press(page, 'Review offer');
  await onTop(page).getByRole('checkbox').click();
  await press(page, 'Publish offer');
  await expect(page.getByRole('dialog')).toContainText('Offer is live');
  expect(offers.length - before).toBe(1);

  const member = await app.phoneOf('friend');
  await openScreen(member, 'community-merchant', { merchantId: SHOP });
  await expect(onTop(member).getByText('KSh 360').first()).toBeVisible();
});

test('says that the shop is paused wherever it could pay for offers', async ({
  app,
  page,
  local,
}) => {
  // The agreed replies don't say that the shop is paused.
  await app.local({ plain: false });
  const shop = merchantById(local.server.world, SHOP);
  // Set before the merchant signs in, so that the pages load with the shop already paused.
  if (shop) shop.state = 'suspended';
  await app.signIn('merchant');
  for (const key of ['merchant-offers', 'merchant-offer-topup']) {
    await app.show(key);
    await expect(
      onTop(page).getByRole('heading', { name: 'Your shop is paused' }),
      key,
    ).toBeVisible();
  }
});
