/*
 * Changes the notifications and chat inboxes in a browser, then leaves and returns to check that
 * nothing was lost. The first test deletes, marks and opens notifications before it goes back, and
 * the second compares scroll positions before and after a visit to another page. The steps build
 * on each other, so their order matters: what one step deletes or marks is what a later one looks
 * for.
 */
import { expect, openPage, press, SMALL_PHONE, test } from './app';

test.beforeEach(({ app }) => app.local({ plain: true }));

test('keeps notifications in the older inbox read, deleted or unread when the member comes back', async ({
  app,
  page,
}) => {
  await app.signIn();
  await app.show('notifications');
  // The pattern needs the word "Unread", so it finds the offer only until it has been read. After
  // going back, the test looks for its "Mark as unread" button instead.
  const offer = page.getByRole('button', { name: /^Unread\. KSh 400 off/ });
  await expect(offer).toBeVisible();
  const search = page.getByPlaceholder('Search notifications');
  await search.fill('New sign-in');
  await press(page, 'Delete: New sign-in');
  await expect(page.getByText('New sign-in')).toHaveCount(0);
  await search.fill('next lesson');
  // This has to come before "Delete read", which would otherwise be free to remove the lesson too.
  await press(page, 'Mark as unread: Your next lesson is waiting');
  await search.fill('');
  await press(page, /^Delete read/);
  await expect(page.getByRole('button', { name: /^Delete read/ })).toHaveCount(0);
  await expect(page.getByText('Your next lesson is waiting')).toBeVisible();

  await offer.click();
  await expect(page.getByRole('heading', { name: 'Notifications' })).toHaveCount(0);
  await page.goBack();
  await expect(page.getByRole('button', { name: /^Mark as unread: KSh 400 off/ })).toBeVisible();
  await expect(page.getByText('Your next lesson is waiting')).toBeVisible();
  await expect(page.getByText('New sign-in')).toHaveCount(0);
});

test('scrolls to unread chats on a small phone, and keeps its place when the member comes back', async ({
  app,
  page,
}) => {
  await page.setViewportSize(SMALL_PHONE);
  await app.signIn();
  await app.show('community-inbox');
  await expect(page.getByText('Earn while you chat')).toBeVisible();
  const unread = page.getByRole('button', { name: /^Brian Otieno, \d unread/ });
  await expect(unread).toBeInViewport({ ratio: 1 });
  const startButton = page.getByRole('button', { name: 'Start a new chat' });
  // The button has to start out of view. Otherwise the last check on this phone size would pass
  // even if the page had forgotten its place.
  await expect(startButton).not.toBeInViewport();
  await startButton.scrollIntoViewIfNeeded();
  await expect(startButton).toBeInViewport();
  await startButton.click();
  await expect(startButton).toBeHidden();
  await page.goBack();
  await expect(startButton).toBeInViewport();

  // Taller windows have room for both. Only the first visit scrolls.
  await page.setViewportSize({ width: 1280, height: 740 });
  await openPage(page);
  await app.show('community-inbox');
  await expect(unread).toBeInViewport({ ratio: 1 });
  await expect(startButton).toBeInViewport({ ratio: 1 });
});
