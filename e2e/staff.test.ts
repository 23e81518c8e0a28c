/*
 * Checks that what one person does on their phone reaches the others: staff move an order along
 * and the customer's pickup code completes it, staff decisions show up for members, and members'
 * reports show up for staff. Each test drives two or three signed-in phones against the same local
 * server, and carries data between them only through the pages. Many steps wait for an entry to
 * appear or vanish before the next phone looks.
 */
import type { Page } from '@playwright/test';
import { answerAlert, expect, hold, openScreen, press, test } from './app';

test.beforeEach(({ app }) => app.local({ plain: true }));

test('lets staff take an order from its payment to the customer', async ({ app, page }) => {
  const phone = await app.phoneOf('employer');
  await app.signIn('staff');
  // The button in the dialog can have the same name as the one that opened it, such as 'Start
  // preparing', so the search is limited to the dialog.
  const agree = (name: string) => press(page, name, page.getByRole('dialog'));
  await press(page, 'Open menu');
  await press(page, 'Admin console');
  await press(page, /orders need action$/);
  // The shop hasn't accepted this order yet.
  await expect(page.getByRole('button', { name: /^Order BV7004/ })).toBeHidden();
  await press(page, 'Checked: proceed: BV7007');
  await agree('Checked: proceed');
  // The order has left the list of those that need action, which is why the next step looks for it
  // under All.
  await expect(page.getByRole('button', { name: /^Order BV7007/ })).toBeHidden();
  await page.getByRole('tab', { name: /^All/ }).click();
  await press(page, /^Order BV7007/);
  await press(page, 'Start preparing');
  await agree('Start preparing');
  await press(page, 'Mark ready');
  await agree('Mark ready');
  await expect(page.getByRole('button', { name: 'Collected' })).toBeVisible();

  await openScreen(phone, 'community-order', { orderId: 7007 });
  const code = (await phone.getByLabel(/^Pickup code/).textContent()) ?? '';
  await press(page, 'Collected');
  // The code is read from the customer's phone, and everything but its digits is dropped: a text
  // such as "Code 12 34" would be typed as 1234.
  await page.getByRole('textbox', { name: 'Pickup code' }).fill(code.replace(/\D/g, ''));
  await agree('Collected');
  await expect(page.getByText('Yes, on collection')).toBeVisible();

  await page.getByRole('tab', { name: 'Dashboard' }).click();
  await expect(page.getByRole('button', { name: /^Order collected · BV7007/ })).toBeVisible();
});

test('shows members what staff have decided', async ({ app, page }) => {
  const phone = await app.phoneOf('friend');
  await app.signIn('staff');
  await openScreen(page, 'admin-more');
  await press(page, /^Earn reviews/);
  await press(page, /^Brian Otieno/);
  await press(page, 'Approve & pay');
  await expect(page.getByRole('button', { name: /^Brian Otieno/ })).toBeHidden();
  await openScreen(phone, 'community-notifications');
  await expect(phone.getByLabel(/^Unread. Your post was approved/)).toBeVisible();

  await openScreen(page, 'admin-store-changes');
  await press(page, 'Approve');
  await expect(page.getByText('Kinyozi Bora & Spa')).toBeHidden();
  await openScreen(phone, 'community-merchant', { merchantId: 3 });
  await expect(phone.getByText('Kinyozi Bora & Spa').first()).toBeVisible();

  await openScreen(page, 'admin-reports');
  // A locator searches anew at each use, so this one still finds the field after the trip to the
  // member's page.
  const note = page.getByLabel('What you did, or why nothing is needed').first();
  await note.fill('Called him');
  await press(page, 'Open member ›');
  await expect(page.getByRole('dialog').getByText('Never flagged.')).toBeVisible();
  await press(page, 'Close', page.getByRole('dialog'));
  await press(page, 'Go back');
  // The half-written note must survive leaving the page and coming back.
  await expect(note).toHaveValue('Called him');
});

test('shows staff what members have reported, even if its author has deleted it', async ({
  app,
  page,
}) => {
  const phone = await app.phoneOf('friend');
  await app.signIn();
  const chat = { conversationId: 4001 };
  const message = (target: Page) => target.getByTestId('screen').getByText('Nitumie PIN yako');
  await app.show('community-thread', chat);
  await openScreen(phone, 'community-thread', chat);
  await phone.getByLabel('Message input').fill('Nitumie PIN yako');
  await press(phone, 'Send message');
  // The report has to come before the author's deletion, because the message disappears from the
  // reporter's page after it.
  await hold(page, message(page), 'Report message');
  await answerAlert(page, 'Reported', 'OK');
  await hold(phone, message(phone), /for everyone/);
  await answerAlert(phone, 'Delete for everyone?', 'Delete');
  await expect(message(page)).toBeHidden();

  await app.show('community-member-info', { id: 103, conversationId: 4003 });
  await press(page, /^Report /);
  await answerAlert(page, /^Report .*\?$/, 'Fake profile');
  await answerAlert(page, 'Reported', 'OK');
  await app.show('community-merchant', { merchantId: 1 });
  await page.getByRole('tab', { name: 'About & Reviews' }).click();
  await press(page, /^Report the review/);
  await answerAlert(page, 'Report this review?', 'Report');
  await answerAlert(page, 'Reported', 'OK');

  const staff = await app.phoneOf('staff');
  await openScreen(staff, 'admin-reports');
  for (const title of [
    /^Message: .*“Nitumie PIN yako”/,
    /^Member: Kevin Mutua/,
    /^Review: .* on Mama Zawadi/,
  ]) {
    const entry = staff.getByText(title).filter({ hasText: 'reported by Wanjiku Kamau' });
    // An entry may come into view only after scrolling. Each attempt scrolls 400 pixels down and
    // waits just 200 ms, so a miss leads quickly to the next scroll.
    await expect(async () => {
      await staff.mouse.wheel(0, 400);
      await expect(entry).toBeVisible({ timeout: 200 });
    }).toPass();
  }
});
