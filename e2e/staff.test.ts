import { expect, openScreen, test } from './app';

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
