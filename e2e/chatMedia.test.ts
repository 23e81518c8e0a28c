/*
 * Checks photos and voice notes in one conversation of the sample data. The tests look past the
 * screen where it can't show the result: the first counts the page's requests for a photo, and the
 * last counts the messages that the server holds.
 */
import type { Page } from '@playwright/test';
import { answerAlert, expect, press, test } from './app';

const PHOTO = 5001;

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

test.beforeEach(({ app }) => app.local({ plain: true }));

test('downloads a photo once for viewing, enlarging and saving, and deletes it when the member signs out', async ({
  app,
  page,
}) => {
  const urls: string[] = [];
  // Listens before the conversation opens, so that the very first download is counted too.
  page.on('request', (request) => {
    if (request.url().endsWith(`/attachments/${PHOTO}`)) urls.push(request.url());
  });
  await app.signIn('member');
  await app.show('community-thread', { conversationId: 4001 });
  await press(page, 'Photo. Tap to view.');
  const viewer = page.getByRole('dialog', { name: 'Photos' });
  const photo = viewer.locator('img');
  await expect(photo).toBeVisible();
  const [download] = await Promise.all([
    page.waitForEvent('download'),
    viewer.getByRole('button', { name: 'Download photo' }).click(),
  ]);
  expect(download.suggestedFilename()).toBe('chat-tilapia.jpg');
  await press(page, 'OK');
  // Viewing and saving together may cost one request, so the saved file must come from the copy
  // already loaded.
  expect(urls).toHaveLength(1);

  const photoUrl = await photo.getAttribute('src');
  // Any reply counts as there, and only a fetch that fails gives false. The check before signing
  // out shows that the address did work, as otherwise the later false would prove nothing.
  const isThere = () =>
    page.evaluate((address) => fetch(address ?? '').then(Boolean, () => false), photoUrl);
  expect(await isThere()).toBe(true);
  await viewer.getByRole('button', { name: 'Close' }).first().click();
  await press(page, 'Open menu');
  await page.getByText('Log out').click();
  await expect(page.getByText('Join free').first()).toBeVisible();
  expect(await isThere()).toBe(false);
});

test('plays a voice note to the end, and then again', async ({ app, page }) => {
  await app.signIn('member');
  await app.show('community-thread', { conversationId: 4001 });
  // Looks next to the voice note, as the time of a message may have the same text.
  const time = button(page, 'Download voice note').locator('xpath=preceding-sibling::*[1]');
  // The time has to be back at 0:03 before the second round, which shows that the note starts
  // again from the beginning.
  for (const _ of ['first', 'again']) {
    await expect(time).toHaveText('0:03');
    await button(page, 'Play voice note').click();
    await expect(time).toHaveText(/^0:0[0-2]$/);
    await expect(button(page, 'Play voice note')).toBeVisible();
  }
});

test('doesn’t send a photo that the browser can’t read, as it may say where it was taken', async ({
  app,
  page,
  local,
}) => {
  await app.signIn('member');
  await app.show('community-thread', { conversationId: 4001 });
  // This is the server's own list, so its length at the end includes any message sent in between.
  const { messages } = local.server.world.state.chat;
  const countBefore = messages.length;
  // Both ways to attach must refuse the photo, as a picture can also be picked as a document.
  for (const option of ['Photo or video', 'Documents, PDFs and more']) {
    await press(page, 'Attach a photo or file');
    const choosing = page.waitForEvent('filechooser');
    await page.getByText(option).click();
    // The name and type say that it is a picture, but these few bytes can't be decoded as one.
    const photo = { name: 'home.heic', mimeType: 'image/heic', buffer: Buffer.from('ftypheic') };
    await (await choosing).setFiles(photo);
    await answerAlert(page, /^This browser can’t read that photo/, 'OK');
  }
  expect(messages).toHaveLength(countBefore);
});
