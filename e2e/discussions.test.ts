/*
 * Lets two members talk to each other on two phones, in a discussion and in a study room, while
 * the reply to one member’s message gets lost. Each test starts with Wanjiku, who creates the
 * place, and then lets Brian answer there. The checks count messages on the page, since a repeated
 * call would show as a second copy.
 */
import type { Page } from '@playwright/test';
import { answerAlert, expect, onTop, openScreen, press, test } from './app';

const messageIn = (page: Page, words: string) => onTop(page).getByText(words, { exact: true });

test('posts an answer once and counts a vote once on a bad connection', async ({ app, page }) => {
  const brian = await app.phoneOf('friend');
  await app.signIn();
  await app.show('discussions');
  await press(page, '+ New');
  await press(page, 'Tips');
  await page.getByLabel('Title').fill('Which pool should I try first?');
  await page.getByLabel('Details').fill('I have one dollar and an hour.');
  await press(page, 'Post discussion');
  await answerAlert(page, 'Your discussion has been created.', 'OK');

  await openScreen(brian, 'discussions');
  await brian.getByRole('tab', { name: 'New' }).click();
  await press(brian, /Which pool/);
  await app.loseReply('/discussion/reply');
  await brian.getByLabel('Your reply').fill('The small one.');
  await press(brian, 'Post reply');
  // Brian presses once and doesn’t reconnect. The page must still end with one reply and an empty
  // field, so that he has no reason to send it again.
  await expect(messageIn(brian, '1 reply')).toBeVisible();
  await expect(messageIn(brian, 'The small one.')).toHaveCount(1);
  await expect(brian.getByLabel('Your reply')).toHaveValue('');
  const vote = onTop(brian).getByRole('button', { name: /^Vote for this discussion/ });
  await vote.click();
  await expect(vote).toHaveText('▲ 1');

  await app.show('notifications');
  await press(page, /Brian Otieno replied to you/);
  await expect(messageIn(page, 'The small one.')).toHaveCount(1);
  await press(page, /^Vote for this discussion/);
  // One vote from each of the two members. The arrow and number are compared as a whole text, so a
  // vote counted twice would fail.
  await expect(onTop(page).getByRole('button', { name: /^Vote for this/ })).toHaveText('▲ 2');
});

test('lets two members write to each other in a new study room', async ({ app, page }) => {
  const brian = await app.phoneOf('friend');
  await app.signIn();
  await app.show('study-rooms');
  await press(page, '+ New');
  await page.getByLabel('Name').fill('Chemistry, Form Three');
  await press(page, 'Create room');
  await answerAlert(page, 'Your study room is open. Others can join it now.', 'OK');
  await press(page, /^Chemistry.* Enter$/);
  // Wanjiku has the room open before Brian joins. His message must later appear there without a
  // reload.
  await expect(messageIn(page, 'No messages yet. Say hello!')).toBeVisible();

  await openScreen(brian, 'study-rooms');
  await press(brian, /^Chemistry.* Join$/);
  await answerAlert(brian, 'You are now a member of this study room.', 'OK');
  await press(brian, /^Chemistry.* Enter$/);
  // The star stands for the id of the room, which was only created in this test.
  await app.loseReply('/study-rooms/*/message');
  await brian.getByLabel('Message').fill('Hello from Kisumu');
  await press(brian, 'Send');
  await expect(messageIn(page, 'Hello from Kisumu')).toBeVisible();
  await page.getByLabel('Message').fill('Karibu, Brian');
  await press(page, 'Send');
  await expect(messageIn(brian, 'Karibu, Brian')).toBeVisible();
  await expect(brian.getByLabel('Message')).toHaveValue('');
  // Both phones are checked after both messages have arrived, because a copy could show up on
  // either side.
  for (const phone of [page, brian]) {
    await expect(messageIn(phone, 'Hello from Kisumu')).toHaveCount(1);
    await expect(messageIn(phone, 'Karibu, Brian')).toHaveCount(1);
  }
});
