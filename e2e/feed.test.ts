/*
 * Checks that following, liking and commenting show up wherever they should: on screens that were
 * already open, on the phone of the other member, and after a reload. `page` and `friend` are two
 * signed-in members on the same local server, so a follow on one leads to a notification on the
 * other.
 */
import type { Page } from '@playwright/test';
import { expect, onTop, openScreen, press, quiet, test } from './app';

const button = (page: Page, name: string | RegExp) => onTop(page).getByRole('button', { name });

test('tells a member about a new follower, and keeps what members do in a feed', async ({
  app,
  page,
}) => {
  await app.signIn();
  await openScreen(page, 'friends');
  await press(page, /^Samuel Wekesa, /);
  await press(page, '+ Follow Samuel Wekesa');
  await expect(button(page, 'Following Samuel Wekesa')).toBeVisible();
  await press(page, /^followers: /);
  await expect(button(page, /^Wanjiku/)).toBeVisible();
  // The first page shows the change too.
  await press(page, 'Back');
  await press(page, 'Back');
  // Waits for another member in the list first. A count of zero would also pass on a list that is
  // still empty.
  await expect(button(page, /^Joyce Muthoni, /)).toBeVisible();
  await expect(button(page, '+ Follow Samuel Wekesa')).toHaveCount(0);
  await page.getByRole('tab', { name: 'Following' }).click();
  await expect(button(page, 'Following Samuel Wekesa')).toBeVisible();

  const friend = await app.phoneOf('verify');
  await openScreen(friend, 'user-profile', { userId: 11 });
  await press(friend, /^\+ Follow /);
  await expect(button(friend, /^Following /)).toBeVisible();
  await openScreen(page, 'notifications');
  await press(page, /follows you/);
  await expect(button(page, 'Follow Mercy Wambui')).toBeVisible();

  await openScreen(friend, 'feed');
  // A locator searches again at each use. After the reload it finds the first post in the feed,
  // which must therefore still be the liked one.
  const likes = onTop(friend)
    .getByRole('button', { name: /^Like, / })
    .first();
  await likes.click();
  await expect(likes).toHaveAttribute('aria-pressed', 'true');
  await press(friend, /^Comments, /);
  await onTop(friend).getByRole('textbox').fill('Hongera sana!');
  await press(friend, 'Send');
  await expect(onTop(friend).getByText('Hongera sana!')).toBeVisible();
  await quiet(friend);
  // Clears what the page holds in memory, so the like and the comment must come from what was
  // saved.
  await friend.reload();
  await openScreen(friend, 'feed');
  await expect(likes).toHaveAttribute('aria-pressed', 'true');
  await press(friend, /^Comments, /);
  await expect(onTop(friend).getByText('Hongera sana!')).toBeVisible();
});
