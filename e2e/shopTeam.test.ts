/*
 * Changes a shop as its merchant and checks the effect where it matters: on the phone of a helper,
 * on that of a customer, or in the server's own record of the shop. The first two tests use a
 * second phone that is signed in as somebody else. The last one loses the reply to a save, repeats
 * the save, and checks that nothing was added twice.
 */
import type { Page } from '@playwright/test';
import { answerAlert, expect, onTop, openScreen, pick, press, test } from './app';

const button = (page: Page, name: string) => onTop(page).getByRole('button', { name, exact: true });
/**
 * Searches only inside the dialog, so that “Remove” can't hit the button “Remove Brian Otieno” on
 * the page behind it.
 */
const answer = (page: Page, name: string | RegExp) => press(page, name, page.getByRole('dialog'));

test.beforeEach(({ app }) => app.local({ plain: true }));

test('lets a helper accept an invitation without its notification, and removes them at once', async ({
  app,
  page,
}) => {
  await app.signIn('merchant');
  await app.show('merchant-more');
  await press(page, /^Staff & access/);
  await press(page, 'Remove Brian Otieno');
  // An invitation is already open at the start. It is cancelled first, so that the one accepted
  // below is the one sent here.
  await answer(page, 'Cancel invitation');
  await expect(button(page, 'Remove Brian Otieno')).toBeHidden();
  await onTop(page).getByLabel('Their phone number').fill('0700 000 012');
  await press(page, 'Send invitation');
  await answer(page, 'OK');

  const friend = await app.phoneOf('friend');
  // The friend finds the invitation on the page for opening a shop, without going through the
  // notifications.
  await openScreen(friend, 'merchant-apply-intro');
  await press(friend, 'Shop invitation. Mama Zawadi Kitchen invited you to join the team.');
  await press(friend, 'Accept');
  await expect(onTop(friend).getByText('Store active')).toBeVisible();
  await openScreen(friend, 'merchant-more');
  await expect(onTop(friend).getByText("You're on this shop's team")).toBeVisible();

  await app.show('merchant-more');
  await press(page, 'Staff & access. 2 people');
  await press(page, 'Remove Brian Otieno');
  await answer(page, 'Remove');
  await expect(button(page, 'Remove Brian Otieno')).toBeHidden();
  // The friend is still signed in and was a helper a moment ago. The next page they open must
  // already refuse them.
  await openScreen(friend, 'merchant-orders');
  await expect(onTop(friend).getByText('This is for Brivano merchants')).toBeVisible();
});

test('shows members the new opening hours of a shop', async ({ app, page }) => {
  await app.signIn('merchant');
  await app.show('merchant-store-hours');
  // Only digits are typed, and the field turns 1000 into 10:00.
  await onTop(page).getByLabel('Monday opens').fill('1000');
  await onTop(page).getByLabel('Monday closes').fill('1600');
  // With the same hours on all five days, the shop's page can sum them up as “Mon–Fri 10:00–16:00”
  // below.
  await press(page, 'Copy Monday to Tuesday–Friday');
  await press(page, 'Save hours');
  // The app says so if an order is due at a time when the shop is now closed.
  await answer(page, /^(OK|Later)$/);
  await press(page, 'Pickup & delivery');
  await onTop(page).getByRole('tab', { name: 'Flat fee' }).click();
  // A flat fee needs an amount, so saving must not be possible before one is entered.
  await expect(button(page, 'Save')).toBeDisabled();
  await onTop(page).getByLabel('Delivery fee (KSh)').fill('120');
  await press(page, 'Save');
  await answer(page, 'OK');

  const member = await app.phoneOf('member');
  // Must be the shop of the merchant signed in above.
  await openScreen(member, 'community-merchant', { merchantId: 1 });
  await expect(onTop(member).getByText(/Mon–Fri 10:00–16:00/)).toBeVisible();
});

test('saves new hours and adds a photo once if the reply is lost', async ({ app, page, local }) => {
  // The server's own object, so the changes that the app saves can be read from it later. The
  // tests of this shop rely on it being the first in the list.
  const [shop] = local.server.world.state.market.merchants;
  if (!shop) throw new Error('There is no shop.');
  await app.signIn('merchant');
  await app.show('merchant-store-hours');
  await onTop(page).getByLabel('Monday opens').fill('1000');
  await app.loseReply('*/store/save');
  await press(page, 'Save hours');
  await answerAlert(page, /We lost the connection/, 'OK');
  // The app can't know that the first save arrived, so the member saves again. Hours are replaced,
  // so that repeating them changes nothing.
  await press(page, 'Save hours');
  await answer(page, /^(OK|Later)$/);
  expect(shop).toMatchObject({ hours: { mon: { open: '10:00' } } });

  // Kept as a number, because `shop.photos` may itself change. Unlike hours, a photo is added to a
  // list, where a repeated save could leave two.
  const before = shop.photos.length;
  await app.show('merchant-store-details');
  await pick(page, 'Add photo', 'local-server/pictures/chat-ridge.jpg');
  await app.loseReply('*/store/save');
  await press(page, 'Save changes');
  await answerAlert(page, /We lost the connection/, 'OK');
  await press(page, 'Save changes');
  await answerAlert(page, 'Customers see the changes now.', 'OK');
  expect(shop.photos).toHaveLength(before + 1);
});
