import { expect, loseReplies, onTop, openPage, press, test } from './app';
import { sessionOf } from './page';

const BUY = '/api/v1/membership/purchase';

test('a member who loses the answer, leaves and chooses again pays a membership once', async ({
  app,
  page,
}) => {
  await app.signIn('friend');
  const sheet = page.getByRole('dialog');
  const choose = async (phone: string) => {
    await app.show('membership');
    await press(page, /^Choose Standard/);
    await sheet.getByLabel('M-Pesa number').fill(phone);
    await press(page, 'Send M-Pesa prompt', sheet);
  };

  // This phone never answers.
  await loseReplies(page, `**${BUY}`, 1);
  await choose('0712 345 002');
  await expect(sheet.getByText('No answer yet')).toBeVisible();
  await press(page, 'Try again', sheet);
  await expect(sheet.getByText('Waiting for your approval')).toBeVisible();

  await openPage(page);
  await choose('0712 345 678');
  await expect(sheet.getByText(/^You are on Standard. Receipt S/)).toBeVisible();
  await press(page, 'Done', sheet);
  await expect(onTop(page).getByText('Current: Standard')).toBeVisible();

  const headers = { Authorization: `Bearer ${await sessionOf(page.request, 'friend')}` };
  const data = { params: { tier_code: 'standard', phone: '0712 345 678' } };
  const again = await page.request.post(BUY, { headers, data });
  expect((await again.json()).result).toMatchObject({ reused: true });
});
