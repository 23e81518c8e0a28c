import type { Page } from '@playwright/test';
import { expect, test } from './app';

const find = (page: Page, text: string) => page.getByLabel('Search people').fill(text);
const rowOf = (page: Page, name: string) =>
  page.getByRole('button', { name: new RegExp(`^${name}`) });

test('members find each other by name, place and interest, until one blocks the other', async ({
  app,
  page,
}) => {
  await app.signIn();
  const njeri = await app.phoneOf('employer');
  const njeriSees = (key: string, params = {}) =>
    njeri.evaluate((detail) => dispatchEvent(new CustomEvent('notification-tap', { detail })), {
      screen: key,
      params,
    });

  await page.getByRole('tab', { name: 'Explore' }).click();
  const field = page.getByPlaceholder('Search people, events, interests...');
  await field.fill(' njeri m');
  await field.press('Enter');
  await expect(rowOf(page, 'Njeri Mwangi')).toBeVisible();
  await expect(page.getByText('1 person found')).toBeVisible();
  for (const text of ['nairobi', 'Business', '@njeri_']) {
    await find(page, text);
    await expect(rowOf(page, 'Njeri Mwangi')).toBeVisible();
  }
  await page.getByRole('button', { name: 'Follow Njeri Mwangi' }).click();
  await expect(page.getByRole('button', { name: 'Message Njeri Mwangi' })).toBeVisible();

  // Back from her page, the search is as it was left.
  await rowOf(page, 'Njeri Mwangi').click();
  await expect(page.getByRole('heading', { name: /Njeri Mwangi/ })).toBeVisible();
  await page.getByRole('button', { name: 'Go back' }).click();
  await expect(page.getByLabel('Search people')).toHaveValue('@njeri_');

  await app.show('community-member-info', { id: 15 });
  await page.getByText('Block Njeri Mwangi').click();
  await page.getByRole('button', { name: 'Block', exact: true }).click();
  await expect(page.getByText('Unblock Njeri Mwangi')).toBeVisible();

  for (const [phone, name] of [
    [page, 'Njeri'],
    [njeri, 'Wanjiku'],
  ] as const) {
    await phone.reload();
    await phone.getByRole('tab', { name: 'Explore' }).click();
    await expect(rowOf(phone, 'Faith Njeri')).toBeVisible();
    await expect(rowOf(phone, `${name} [MK]`)).toHaveCount(0);
    await phone.getByRole('button', { name: 'See all People to Meet' }).click();
    await expect(rowOf(phone, 'Faith Njeri')).toBeVisible();
    await expect(rowOf(phone, `${name} [MK]`)).toHaveCount(0);
  }
  await njeriSees('community-member', { id: 11 });
  await expect(njeri.getByText('This member is not available.')).toBeVisible();
});

test('thousands of members are searched and filtered like a few', async ({ app, page }) => {
  await app.local({ members: 5_000 });
  await app.signIn();
  await app.show('community-search');
  await expect(page.getByText(/^5\d{3} people found$/)).toBeVisible();
  await page.getByLabel('Search people').pressSequentially('halima njo', { delay: 60 });
  await expect(rowOf(page, 'Halima Njoroge').first()).toBeVisible();
  await page.getByRole('button', { name: 'Filters' }).click();
  await expect(page.getByText(/^Show \d{2,} people$/)).toBeVisible();
});
