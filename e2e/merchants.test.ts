/*
 * Takes merchants through the staff pages up to their approval. The first test creates one while
 * the reply to a save is lost, and ends with a search that must find it a single time. The second
 * sends a shop back with a reason, edits and resubmits it, approves it and looks at its live page.
 * Both tick the same four checks before they approve.
 */
import type { Page } from '@playwright/test';
import { answerAlert, expect, pick, press, test } from './app';

/**
 * Playwright accepts a name, a type and a buffer as an upload, so no file on disk is needed.
 */
const PDF = {
  name: 'permit.pdf',
  mimeType: 'application/pdf',
  buffer: Buffer.from('%PDF-1.4 a permit'),
};

/**
 * Playwright applies `exact` only to strings. A regular expression has to bring its own anchors.
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true });

async function choose(page: Page, field: string, option: string) {
  // The button's name starts with the field and a colon, and its current value may follow:
  // "Category" gives /^Category:/. The field goes into the pattern unescaped, so it must contain
  // no special characters.
  await press(page, new RegExp(`^${field}:`));
  await page.getByRole('radio', { name: option, exact: true }).click();
}

async function attach(page: Page, name: string) {
  await pick(page, `Upload ${name}`, PDF);
}

async function tickAll(page: Page) {
  // These are only the beginnings of the labels. A click toggles a checkbox, so all four must be
  // unticked when this is called.
  for (const name of ['Business information', 'Owner identity', 'Business registration', 'KRA']) {
    await page.getByRole('checkbox', { name: new RegExp(`^${name}`) }).click();
  }
}

test.beforeEach(({ app }) => app.local({ plain: true }));

test('creates a merchant once if a reply is lost, and lets staff approve it', async ({
  app,
  page,
}) => {
  await app.signIn('staff');
  await app.show('admin-merchant-new');
  await page.getByLabel('Business name').fill('Duka la Wanjiku');
  await choose(page, 'Category', 'Bakery');
  await page.getByLabel('Phone number').fill('0722 000 111');
  await page.getByLabel('Business location').fill('Tom Mboya Street, Nairobi');
  await press(page, 'Use map');
  await page.locator('.leaflet-container').click({ position: { x: 60, y: 60 } });
  // The pin depends on where the map was clicked, so only the whole degrees and the five decimals
  // are fixed.
  await expect(page.getByText(/^Pinned at -1\.\d{5}, 36\.\d{5}$/)).toBeVisible();

  await app.loseReply('*/merchant/save');
  await press(page, 'Continue');
  await answerAlert(page, 'Not confirmed yet', 'OK');
  await app.reconnect();
  // Sends the form again after the lost reply. If that created a second merchant, the search at
  // the end would find two.
  await press(page, 'Continue');

  await page.getByLabel('Owner full name').fill('Wanjiku Maina');
  await page.getByLabel('Phone number').fill('0722 000 111');
  await choose(page, 'Role', 'Owner');
  await page.getByRole('textbox', { name: 'National ID / Passport' }).fill('27110022');
  await attach(page, 'Business registration');
  await attach(page, 'KRA PIN certificate');
  // The merchant can't be created before the checkbox is ticked.
  await expect(button(page, 'Create merchant')).toBeDisabled();
  await page.getByRole('checkbox').click();
  await press(page, 'Create merchant');

  await expect(page.getByRole('heading', { name: 'Merchant created' })).toBeVisible();
  await press(page, 'View merchant');
  await expect(button(page, 'Approve merchant')).toBeDisabled();
  await tickAll(page);
  await press(page, 'Approve merchant');
  await expect(page.getByText('Merchant access code — shown once')).toBeVisible();
  await expect(button(page, 'View live merchant')).toBeDisabled();
  await press(page, 'Back to merchants');
  await page.getByLabel('Search merchants').fill('wanjiku');
  // The name in the list must match exactly once, which is the proof that the repeated save added
  // nothing.
  await expect(button(page, 'Manage Duka la Wanjiku')).toHaveCount(1);
});

test('approves a shop after it has made changes, and shows its listing to members', async ({
  app,
  page,
}) => {
  await app.signIn('staff');
  await app.show('admin-merchant', { merchantId: 13 });
  await press(page, 'Request changes');
  // Sending a shop back needs at least one reason.
  await expect(button(page, 'Send back')).toBeDisabled();
  await page.getByRole('checkbox', { name: 'Location wrong' }).click();
  await press(page, 'Send back');
  await answerAlert(page, /is back in draft with your reasons attached/, 'OK');

  await press(page, 'Continue editing');
  // The reason chosen by staff must have stayed with the draft.
  await expect(page.getByText('Changes requested: Location wrong')).toBeVisible();
  await press(page, 'Continue');
  await page.getByRole('checkbox').click();
  await press(page, 'Resubmit');
  await press(page, 'View merchant');
  await tickAll(page);
  await press(page, 'Approve merchant');

  await expect(page.getByText('1 listing published')).toBeVisible();
  await press(page, 'View live merchant');
  await expect(page.getByText('Sugar cane juice, 500 ml').first()).toBeVisible();
});
