/*
 * Follows listings from the staff pages to the shop, with replies lost on the way. The first test
 * creates a listing, counts it on a member's phone, then pauses it and counts again. The second
 * copies a listing, counts the items in the server's state, and checks where a single step back
 * leads after an edit.
 */
import type { Page } from '@playwright/test';
import { answerAlert, expect, openScreen, pick, press, test } from './app';

test.beforeEach(({ app }) => app.local({ plain: true }));

const NAME = 'Tamarind juice, 1 litre';
/**
 * The picture is passed as bytes in memory, so the test needs no file on disk.
 */
const PHOTO = {
  name: 'juice.png',
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNkYPhfDwAChwGA60e6kgAAAABJRU5ErkJggg==',
    'base64',
  ),
};

const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true });

test('puts a listing on sale once if the reply is lost, and lets staff pause it again', async ({
  app,
  page,
}) => {
  await app.signIn('staff');
  await app.show('admin-listings');
  await press(page, 'Add listing');
  await page.getByRole('textbox', { name: 'Search merchants' }).fill('zawadi');
  await press(page, /^Mama Zawadi Kitchen/);

  await pick(page, 'Add photo', PHOTO);
  await expect(button(page, 'Remove photo')).toBeVisible();
  await page.getByLabel('Product or service name').fill(NAME);
  await press(page, /^Category/);
  await page.getByRole('radio', { name: 'Groceries' }).click();
  await page.getByLabel('In stock').fill('24');
  await press(page, 'Continue');
  // The price is typed with a comma on purpose: it must be read as 1500, since 1500 − 1200 gives
  // the saving of KSh 300 expected below.
  await page.getByLabel('Regular price (KSh)').fill('1,500');
  await page.getByLabel('Member price (KSh)').fill('1200');
  await page.getByLabel('Diamonds to unlock').fill('25');
  await expect(page.getByText('Members save KSh 300.')).toBeVisible();

  await app.loseReply('*/listing/save');
  await press(page, 'Create listing');
  await expect(page.getByRole('heading', { name: 'Listing created' })).toBeVisible();

  const phone = await app.phoneOf('member');
  // Goes through the home page so that the shop is opened afresh. count() doesn't wait, so the
  // shop's own text must be visible first, or an unfinished page would count as 0.
  const countInShop = async () => {
    await openScreen(phone, 'community-home');
    await openScreen(phone, 'community-merchant', { merchantId: 1 });
    await expect(phone.getByText('Browse items')).toBeVisible();
    return phone.getByText(NAME).count();
  };
  expect(await countInShop()).toBe(1);
  await press(page, 'View listing');
  await press(page, 'Pause');
  await answerAlert(page, `Pause ${NAME}?`, 'Pause');
  await expect(button(page, 'Resume')).toBeVisible();
  expect(await countInShop()).toBe(0);
});

test('copies a listing once if the reply is lost, and leaves it with one step back after an edit', async ({
  app,
  page,
  local,
}) => {
  const { items } = local.server.world.state.market;
  await app.signIn('staff');
  await app.show('admin-listings');
  await page.getByText('Chilli sauce, 250 ml').click();
  // `items` is the server's live array, so its length has to be saved before the copy is made.
  const oldCount = items.length;
  await app.loseReply('*/listing/duplicate');
  await press(page, 'Duplicate');
  await answerAlert(page, 'Chilli sauce, 250 ml (copy) is saved as a draft.', 'OK');
  expect(items).toHaveLength(oldCount + 1);

  await press(page, 'Edit');
  // The double click must not add a second step to go back through: one 'Go back' after saving has
  // to reach the original listing. Its heading is matched exactly because the copy's name starts
  // with the same words.
  await button(page, 'Continue').dblclick();
  await press(page, 'Save changes');
  await answerAlert(page, 'Chilli sauce, 250 ml (copy) is updated.', 'OK');
  await press(page, 'Go back');
  await expect(
    page.getByRole('heading', { name: 'Chilli sauce, 250 ml', exact: true }),
  ).toBeVisible();
});
