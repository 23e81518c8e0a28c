import { expect, onTop, openPage, test } from './app';
import { sessionOf } from './page';

const BUY = '/api/v1/membership/purchase';

test('a member who loses the answer, leaves and chooses again pays a membership once', async ({
  app,
  page,
}) => {
  await app.signIn('friend');
  const sheet = page.getByRole('dialog');
  const press = (name: string) => sheet.getByRole('button', { name, exact: true }).last().click();
  const choose = async (phone: string) => {
    await app.show('membership');
    await onTop(page)
      .getByRole('button', { name: /^Choose Standard/ })
      .click();
    await sheet.getByLabel('M-Pesa number').fill(phone);
    await press('Send M-Pesa prompt');
  };

  // This phone never answers.
  await app.loseAnswer(BUY);
  await choose('0712 345 002');
  await expect(sheet.getByText('No answer yet')).toBeVisible({ timeout: 20_000 });
  await press('Try again');
  await expect(sheet.getByText('Waiting for your approval')).toBeVisible();

  await openPage(page);
  await choose('0712 345 678');
  await expect(sheet.getByText(/^You are on Standard. Receipt S/)).toBeVisible({ timeout: 20_000 });
  await press('Done');
  await expect(onTop(page).getByText('Current: Standard')).toBeVisible();

  const headers = { Authorization: `Bearer ${await sessionOf(page.request, 'friend')}` };
  const data = { params: { tier_code: 'standard', phone: '0712 345 678' } };
  const again = await page.request.post(BUY, { headers, data });
  expect((await again.json()).result).toMatchObject({ reused: true });
});
