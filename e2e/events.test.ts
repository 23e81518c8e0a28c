/*
 * Checks that what members do at an event reaches the others: places, posts in the discussion, and
 * photos. Where two members are needed, `phoneOf` gives the second one a page of his own beside
 * `page`, and both talk to the same local server. The order of steps between the two pages
 * matters, because one of them is often left with an outdated screen on purpose.
 */
import type { Page } from '@playwright/test';
import { answerAlert, expect, openScreen, pick, press, test } from './app';

const FOOTBALL = { id: 4 };

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

test.beforeEach(({ app }) => app.local({ plain: true }));

test('gives the last place at an event to one of two members, and to the other when it is free again', async ({
  app,
  page,
}) => {
  await app.signIn('member');
  const brian = await app.phoneOf('friend');
  // Opened before the other member joins, so this screen still offers the last place when it is
  // already taken.
  await openScreen(brian, 'community-event-join', FOOTBALL);
  await expect(brian.getByText('9 going · 1 spot left')).toBeVisible();

  await app.show('community-event', FOOTBALL);
  await press(page, 'Mark interested');
  await expect(page.getByText('9 going · 2 interested')).toBeVisible();
  await press(page, 'Join event');
  await press(page, 'Join Five-a-side football');
  // Joining moves the member from one count to the other: 9 going and 2 interested become 10 and
  // 1.
  await expect(page.getByText('10 going · 1 interested')).toBeVisible();

  // The button is still there, so it is the server's answer that has to refuse an eleventh member.
  await press(brian, 'Join Five-a-side football');
  await expect(brian.getByText('This event is full.')).toBeVisible();
  await press(brian, 'OK');

  await press(page, 'Join event');
  await press(page, 'Cancel your place');
  await expect(page.getByText('9 going · 1 spot left')).toBeVisible();
  await press(brian, 'Join Five-a-side football');
  await expect(brian.getByText('10 going · 0 interested')).toBeVisible();
  await brian.getByRole('tab', { name: 'Members' }).click();
  await expect(button(brian, 'Brian Otieno, Photographer')).toBeVisible();
});

test('shows a post to everyone who has the discussion of the event open', async ({ app, page }) => {
  await app.signIn('member');
  const brian = await app.phoneOf('friend');
  await openScreen(brian, 'community-event-discussion', FOOTBALL);
  await app.show('community-event-discussion', FOOTBALL);
  await press(page, 'What should I bring?');
  await press(page, 'Send');
  await expect(brian.getByText('Wanjiku Kamau')).toBeVisible();
  await brian.getByLabel('Message', { exact: true }).fill('Shoes, and water');
  await press(brian, 'Send');
  // An exact count, since a post that arrives both live and with a reload of the list could be
  // shown twice.
  await expect(page.getByText('Shoes, and water')).toHaveCount(1);

  // The connection is lost. The text waits, and is sent automatically after the reconnection.
  await app.local({ chat: { cut: [11] } });
  // The thread shows when the app has noticed the cut. Sending before that would not test the
  // offline case reliably.
  await app.show('community-thread', { conversationId: 4001 });
  await expect(page.getByText('Offline')).toBeVisible();
  await app.show('community-event-discussion', FOOTBALL);
  await page.getByLabel('Message', { exact: true }).fill('On my way');
  await press(page, 'Send');
  await expect(page.getByText('Not sent — check your connection.')).toBeVisible();
  // A reload clears the page's memory, so the text survives only if it was stored on the phone.
  await page.reload();
  await app.show('community-event-discussion', FOOTBALL);
  await expect(page.getByLabel('Message', { exact: true })).toHaveValue('On my way');
  // Settings without `cut` end the interruption. Nobody presses Send again, so the message must go
  // out by itself, and only once.
  await app.local({ chat: {} });
  await expect(brian.getByText('On my way')).toHaveCount(1);
  await expect(page.getByText('On my way')).toHaveCount(1);
  await expect(page.getByText('Not sent — check your connection.')).toBeHidden();
  await press(page, 'Open in Chat for photos, files and voice notes');
  await expect(page.getByText('Shoes, and water')).toBeVisible();
});

test('shows a new photo on the wall of its event', async ({ app, page }) => {
  await app.signIn('member');
  await app.show('community-events');
  await page.getByRole('tab', { name: 'Past' }).click();
  await press(page, 'Gallery for Ngong Hills walk');
  await expect(page.getByText('2 photos')).toBeVisible();
  await pick(page, 'Add photos to this gallery', [
    'local-server/pictures/chat-ridge.jpg',
    'local-server/pictures/chat-tilapia.jpg',
  ]);
  await answerAlert(page, 'Add 2 photos?', 'Add');
  // Both chosen files must arrive: 2 photos before and 2 new ones.
  await expect(page.getByText('4 photos')).toBeVisible();
  await press(page, 'Like this photo');
  await expect(button(page, 'Unlike this photo')).toHaveCount(2);
});
