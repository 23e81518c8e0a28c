/*
 * Runs one long chat between two phones while sending goes wrong in several ways. A lost reply
 * must not duplicate a message, a refused message must return to its field, and after a block
 * nothing more gets through. The two locators keep sent messages apart from text that is still
 * being typed, since the same words can be in either place.
 */
import type { Page } from '@playwright/test';
import { answerAlert, expect, holdBack, onTop, openScreen, press, test } from './app';

/** Finds a text in the chat, not in the field. */
const messageIn = (page: Page, text: string) =>
  onTop(page).getByText(text, { exact: true }).and(page.locator(':not(textarea)'));
const field = (page: Page) => page.getByLabel('Message', { exact: true });

async function write(page: Page, text: string): Promise<void> {
  await field(page).fill(text);
  // Members must be able to type the next message before the reply comes.
  await page.getByRole('button', { name: 'Send', exact: true }).click();
}

test.beforeEach(({ app }) => app.local({ plain: true }));

test('lets two members write to each other on a bad connection, until one blocks the other', async ({
  app,
  page,
}) => {
  await app.signIn('member');
  const brian = await app.phoneOf('friend');
  await openScreen(brian, 'chat', { partnerId: 11, name: 'Wanjiku Kamau' });
  await app.show('messages');
  await press(page, /^Brian Otieno, .*1 unread/);
  await expect(messageIn(page, 'Do you want your revenge? Let’s do a battle.')).toBeVisible();

  // Types key by key without sending, so that the other phone can show that somebody is typing.
  // The fill in write then replaces this unfinished word.
  await field(brian).pressSequentially('Uko');
  await expect(page.getByText('typing...').first()).toBeVisible();
  await write(brian, 'Uko tayari?');
  await expect(messageIn(page, 'Uko tayari?')).toBeVisible();

  await app.loseReply('/chat/send');
  await write(page, 'Niko tayari');
  await expect(messageIn(brian, 'Niko tayari')).toBeVisible();
  await write(brian, 'Sawa, twende');
  await expect(messageIn(page, 'Sawa, twende')).toBeVisible();
  await expect(field(page)).toHaveValue('');
  // Counted after a later message has gone through, on both phones, because a repeat could show up
  // on either.
  for (const phone of [page, brian]) await expect(messageIn(phone, 'Niko tayari')).toHaveCount(1);

  const refusal = { success: false, error: 'Please wait a moment.' };
  await app.local({ faults: [{ path: '/chat/send', times: 1, result: refusal }] });
  // Holds the refusal back until the next text is in the field. The refused text must then come
  // first, followed by a line break and the new text, so neither is lost.
  const reply = await holdBack(page, (path) => path === '/chat/send');
  await write(page, 'Bado dakika tano');
  await field(page).fill('Ngoja');
  reply.letGo();
  await answerAlert(page, 'Please wait a moment.', 'OK');
  await expect(field(page)).toHaveValue('Bado dakika tano\nNgoja');
  await expect(messageIn(page, 'Bado dakika tano')).toHaveCount(0);

  await press(brian, 'Options');
  await answerAlert(brian, 'Wanjiku Kamau', 'Block User');
  await answerAlert(brian, 'Block Wanjiku Kamau?', 'Block');
  await answerAlert(brian, 'Blocked', 'OK');
  await write(page, 'Habari?');
  await answerAlert(page, 'You can no longer send messages in this chat.', 'OK');
  // The refused text is back in the field, and the next check makes sure that it didn't stay in
  // the chat as well.
  await expect(field(page)).toHaveValue('Habari?');
  await expect(messageIn(page, 'Habari?')).toHaveCount(0);
});
