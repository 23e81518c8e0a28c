/*
 * Follows a customer through the shops: searching, looking at the map, filling the cart, saving a
 * shop and reviewing it. The same facts are checked on each page they pass, such as a price from
 * the search to the cart, or a text from the draft to the posted review. Slow and lost replies are
 * added where a repeated tap or request could count twice.
 */
import type { Page } from '@playwright/test';
import { answerAlert, expect, holdBack, press, SMALL_PHONE, test } from './app';

/**
 * Takes the first match, as a name can fit several buttons, for instance the card of a shop and a
 * button inside it.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).first();

test.beforeEach(({ app }) => app.local({ plain: true }));

test('shows the same price for a dish from the search to the cart', async ({ app, page }) => {
  await app.signIn();
  await app.show('community-merchants');
  await page.getByPlaceholder('Search shops, services or products').fill('choma');
  await press(page, 'Browse');
  const card = button(page, /^Choma Corner/);
  await expect(card).toContainText('KSh 250 off Goat ribs, 1 kg');

  await press(page, 'Map view');
  await expect(page.getByText('1 on the map')).toBeVisible();
  await expect(button(page, /^Choma Corner.*View shop/)).toContainText('KSh 250 off Goat ribs');
  await press(page, /^Choma Corner.*View shop/);
  // The parts of the offer must agree on each page: KSh 1,100 less 250 is 850, and the 35 diamonds
  // come on top.
  await press(page, /^Goat ribs, 1 kg, KSh 250 off, pay KSh 850, 35 diamonds/);
  await expect(page.getByLabel('Offer price: KSh 850')).toBeVisible();
  await expect(page.getByText('You still pay KSh 850 at the counter.')).toBeVisible();

  await press(page, 'Go back');
  await page.getByRole('tab', { name: 'Items' }).click();
  const search = page.getByPlaceholder('Search items in Choma Corner');
  await search.fill('ribs');
  await press(page, /^Goat ribs, 1 kg, KSh 850 with 35 diamonds, was KSh 1100/);
  await expect(page.getByText('KSh 850').first()).toBeVisible();
  const addButton = button(page, 'Add to cart');
  // The first request stays unanswered until `letGo`, so the second tap comes while the app is
  // still waiting. The cart must hold one item all the same.
  const reply = await holdBack(page, (path) => path.endsWith('/cart/add'));
  await addButton.click();
  await addButton.click();
  reply.letGo();
  await expect(page.getByText('1 item in your cart from Choma Corner.')).toBeVisible();
  await press(page, 'Keep shopping');
  await press(page, 'Go back');
  await expect(page.getByText('1 item · KSh 850')).toBeVisible();
  // Going back must lead to the list as it was left, with the search still filled in.
  await expect(search).toHaveValue('ribs');
});

test('scrolls to a shop when it is tapped on the map, even on a small phone', async ({
  app,
  page,
}) => {
  await page.setViewportSize(SMALL_PHONE);
  await app.signIn();
  await app.show('community-merchants');
  await press(page, 'Map view');
  await press(page, 'Pwani Threads');
  // A ratio of 1 means the whole card. It would also count as in view with a thin strip otherwise.
  await expect(button(page, /^Pwani Threads.*View shop/)).toBeInViewport({ ratio: 1 });
});

test('can restore a shop that was removed from the saved ones', async ({ app, page }) => {
  await app.signIn();
  await app.show('community-saved');
  await press(page, 'Remove Pwani Threads from saved');
  await expect(page.getByText('Removed Pwani Threads')).toBeVisible();
  await expect(button(page, /^Pwani Threads/)).toBeHidden();
  await press(page, 'Undo');
  await expect(button(page, /^Pwani Threads/)).toBeVisible();
  // Opens another page in between, so that the list is shown anew and the shop must really be
  // saved again, not just put back on the page.
  await app.show('community-home');
  await app.show('community-saved');
  await expect(button(page, /^Pwani Threads/)).toBeVisible();
});

test('saves a review, changes it even if the reply is lost, and reports the review of another member', async ({
  app,
  page,
}) => {
  await app.signIn();
  await app.show('community-merchant', { merchantId: 1 });
  await page.getByRole('tab', { name: 'About & Reviews' }).click();
  await press(page, 'Write a review');
  await press(page, '4 stars');
  const review = page.getByLabel('What was it like?');
  await review.fill('Good ribs, slow service.');
  await press(page, 'Cancel');
  await press(page, 'Write a review');
  // Cancelling closes the form but must keep what was written. The next time it is opened, the
  // text is still there.
  await expect(review).toHaveValue('Good ribs, slow service.');
  await press(page, 'Post review');
  await expect(page.getByText('Good ribs, slow service.')).toBeVisible();

  await press(page, 'Edit your review');
  await expect(review).toHaveValue('Good ribs, slow service.');
  await review.fill('Good ribs, and quick by now.');
  await press(page, '5 stars');
  // The server has the new text although its reply is lost. The page must show it in place of the
  // old one, not next to it.
  await app.loseReply('/api/v1/community/review/submit');
  await press(page, 'Post review');
  await expect(page.getByText('Good ribs, and quick by now.')).toBeVisible();
  await expect(page.getByText('Good ribs, slow service.')).toBeHidden();

  await press(page, /^Report the review by/);
  await answerAlert(page, 'Report this review?', 'Report');
  await answerAlert(page, 'Thank you. A moderator will review it.', 'OK');
});
