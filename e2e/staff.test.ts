import type { Page } from '@playwright/test';
import { answerAlert, expect, openScreen, test } from './app';

test('staff take an order from its payment to its member', async ({ app, page }) => {
  const phone = await app.phoneOf('friend');
  await app.signIn('staff');
  const press = (name: string | RegExp) => page.getByRole('button', { name }).last().click();
  const agree = (name: string) =>
    page.getByRole('dialog').getByRole('button', { name, exact: true }).click();
  await press('Open menu');
  await press('Admin console');
  await press(/orders need action$/);
  await press('Start preparing: BV7004');
  await agree('Start preparing');
  // It needs no action any more.
  await expect(page.getByRole('button', { name: /^Order BV7004/ })).toBeHidden();
  await page.getByRole('tab', { name: /^Preparing/ }).click();
  await press(/^Order BV7004/);
  await press('Mark ready');
  await agree('Mark ready');
  await expect(page.getByRole('button', { name: 'Collected' })).toBeVisible();

  await openScreen(phone, 'community-order', { orderId: 7004 });
  const code = (await phone.getByLabel(/^Pickup code/).textContent()) ?? '';
  await press('Collected');
  await page.getByRole('textbox', { name: 'Pickup code' }).fill(code.replace(/\D/g, ''));
  await agree('Collected');
  await expect(page.getByText('Yes, on collection')).toBeVisible();

  await page.getByRole('tab', { name: 'Dashboard' }).click();
  await expect(page.getByRole('button', { name: /^Order collected · BV7004/ })).toBeVisible();
});

test('staff decide what waits in their queues, and members see it', async ({ app, page }) => {
  const phone = await app.phoneOf('friend');
  await app.signIn('staff');
  const press = (name: string | RegExp) => page.getByRole('button', { name }).first().click();
  await openScreen(page, 'admin-more');
  await press(/^Earn reviews/);
  await press(/^Brian Otieno/);
  await press('Approve & pay');
  await expect(page.getByRole('button', { name: /^Brian Otieno/ })).toBeHidden();
  await openScreen(phone, 'community-notifications');
  await expect(phone.getByLabel(/^Unread. Your post was approved/)).toBeVisible();

  await openScreen(page, 'admin-store-changes');
  await press('Approve');
  await expect(page.getByText('Kinyozi Bora & Spa')).toBeHidden();
  await openScreen(phone, 'community-merchant', { merchantId: 3 });
  await expect(phone.getByText('Kinyozi Bora & Spa').first()).toBeVisible();

  await openScreen(page, 'admin-reports');
  await press('Open member ›');
  await expect(page.getByRole('dialog').getByText('Never flagged.')).toBeVisible();
});

test('what members report reaches staff, also when its writer takes it back', async ({
  app,
  page,
}) => {
  const phone = await app.phoneOf('friend');
  await app.signIn();
  const press = (name: string | RegExp) => page.getByRole('button', { name }).first().click();
  const chat = { conversationId: 4001 };
  const words = (of: Page) => of.getByTestId('screen').getByText('Nitumie PIN yako');
  await app.show('community-thread', chat);
  await openScreen(phone, 'community-thread', chat);
  await phone.getByLabel('Message input').fill('Nitumie PIN yako');
  await phone.getByRole('button', { name: 'Send message' }).click();
  await words(page).click({ delay: 700 });
  await press('Report message');
  await answerAlert(page, 'Reported', 'OK');
  await words(phone).click({ delay: 700 });
  await phone.getByRole('button', { name: /for everyone/ }).click();
  await answerAlert(phone, 'Delete for everyone?', 'Delete');
  await expect(words(page)).toBeHidden();

  await app.show('community-member-info', { id: 103, conversationId: 4003 });
  await press(/^Report /);
  await answerAlert(page, /^Report .*\?$/, 'Report');
  await answerAlert(page, 'Reported', 'OK');
  await app.show('community-merchant', { merchantId: 1 });
  await page.getByRole('tab', { name: 'About & Reviews' }).click();
  await press(/^Report the review/);
  await answerAlert(page, 'Report this review?', 'Report');
  await answerAlert(page, 'Reported', 'OK');

  const staff = await app.phoneOf('staff');
  await openScreen(staff, 'admin-reports');
  for (const title of [
    /“Nitumie PIN yako”/,
    /^Member: Kevin Mutua/,
    /^Review: .* on Mama Zawadi/,
  ]) {
    const entry = staff.getByText(title).filter({ hasText: 'reported by Wanjiku Kamau' });
    await expect(async () => {
      await staff.mouse.wheel(0, 400);
      await expect(entry).toBeVisible({ timeout: 200 });
    }).toPass();
  }
});
