import type { Page } from '@playwright/test';
import { expect, openScreen, test } from './app';

const CHAT = { conversationId: 4001 };
const WANJIKU = 11;

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const said = (page: Page, text: string) =>
  page.getByTestId('screen').getByText(text, { exact: true });

async function write(page: Page, text: string): Promise<void> {
  await page.getByLabel('Message input').fill(text);
  await button(page, 'Send message').click();
}

async function press(page: Page, text: string): Promise<void> {
  await said(page, text).click({ delay: 700 });
}

test('two members talk, live on both sides', async ({ app, page }) => {
  await app.signIn('member');
  const brian = await app.phoneOf('friend');
  await openScreen(brian, 'community-thread', { ...CHAT, peerUserId: WANJIKU });
  await app.show('community-thread', CHAT);
  await expect(page.getByText('Connected')).toBeVisible();

  await brian.getByLabel('Message input').pressSequentially('Uko');
  await expect(page.getByText('typing…').first()).toBeVisible();
  await write(brian, 'Uko wapi?');
  await expect(said(page, 'Uko wapi?')).toBeVisible();
  await expect(page.getByText('typing…')).toHaveCount(0);
  await expect(brian.getByLabel('Read').last()).toBeVisible();

  await press(page, 'Uko wapi?');
  await button(page, 'Reply').click();
  await write(page, 'Niko njiani');
  await expect(button(brian, 'Replying to You: Uko wapi?')).toBeVisible();
  await press(brian, 'Niko njiani');
  await button(brian, 'React 🙏').click();
  await expect(button(brian, '🙏 1, including you')).toBeVisible();

  await button(page, 'Emoji').click();
  await page.getByRole('tab', { name: 'Stickers' }).click();
  await button(page, 'Sawa sawa').click();
  await expect(brian.getByRole('img', { name: 'Sawa sawa' })).toBeVisible();

  await page.getByLabel('Message input').fill('The view from here');
  await button(page, 'Attach a photo or file').click();
  const [chooser] = await Promise.all([
    page.waitForEvent('filechooser'),
    page.getByText('Photo or video').click(),
  ]);
  await chooser.setFiles(['local-server/pictures/hike.jpg', 'local-server/pictures/beach.jpg']);
  await expect(brian.getByLabel('Photo. Tap to view.')).toHaveCount(3);
  await expect(said(brian, 'The view from here')).toHaveCount(1);
  await expect(page.getByLabel('Photo. Tap to view.')).toHaveCount(3);

  await press(page, 'Niko njiani');
  await button(page, 'Forward').click();
  await button(page, 'Forward to Saturday hikers').click();
  await expect(page.getByText('Sent to Saturday hikers.')).toBeVisible();
  await button(page, 'OK').click();
  await press(page, 'Niko njiani');
  await button(page, 'Delete for everyone').click();
  await button(page, 'Delete').click();
  await expect(said(brian, 'Niko njiani')).toHaveCount(0);
  await expect(said(page, 'Niko njiani')).toHaveCount(0);
});

test('a line that is cut loses nothing and brings nothing twice', async ({ app, page }) => {
  await app.signIn('member');
  const brian = await app.phoneOf('friend');
  await openScreen(brian, 'community-thread', CHAT);
  await app.show('community-thread', CHAT);
  await expect(page.getByText('Connected')).toBeVisible();
  await expect(brian.getByText('Connected')).toBeVisible();

  // The server has the first text, but its answer is lost with the line.
  await app.local({ chat: { answersAfterMs: 60_000 } });
  await write(page, 'Before the tunnel');
  await expect(said(brian, 'Before the tunnel')).toBeVisible();
  await app.local({ chat: { cut: [WANJIKU] } });
  await expect(page.getByText('Offline')).toBeVisible();
  await write(page, 'In the tunnel');
  await expect(page.getByText('Not connected — message not sent.')).toBeVisible();
  for (const text of ['One', 'Two', 'Three']) {
    await write(brian, text);
    await expect(said(brian, text)).toBeVisible();
  }
  await app.local({ chat: {} });
  await expect(page.getByText('Connected')).toBeVisible({ timeout: 20_000 });
  for (const text of ['Before the tunnel', 'One', 'Two', 'Three', 'In the tunnel  ⚠️']) {
    await expect(page.getByTestId('screen').getByText(text, { exact: true })).toHaveCount(1);
  }
  await expect(brian.getByLabel('Read').last()).toBeVisible();
  await write(page, 'Out again');
  await expect(said(brian, 'Out again')).toHaveCount(1);
  await expect(said(brian, 'In the tunnel')).toHaveCount(0);
});
