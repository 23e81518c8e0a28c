import type { Page } from '@playwright/test';
import { expect, openScreen, test } from './app';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const chat = (page: Page, name: string) =>
  page.getByRole('button', { name: new RegExp(`^${name}, (?!online)`) });

async function write(page: Page, text: string): Promise<void> {
  await page.getByLabel('Message input').fill(text);
  await button(page, 'Send message').click();
}

test('a group is made, renamed and left; who was removed neither reads nor writes', async ({
  app,
  page,
}) => {
  await app.signIn('member');
  const [brian, njeri] = [await app.phoneOf('friend'), await app.phoneOf('employer')];
  await openScreen(brian, 'community-inbox');

  await app.show('community-new-chat');
  await button(page, 'Create a new group').click();
  await page.getByLabel('Group name').fill('Chama ya Jumatano');
  await page.getByRole('checkbox', { name: 'Brian Otieno' }).click();
  await page.getByRole('checkbox', { name: 'Njeri Mwangi' }).click();
  await button(page, 'Create group').click();
  await write(page, 'Karibuni nyote');

  // It comes to an inbox that is open already.
  await expect(chat(brian, 'Chama ya Jumatano')).toBeVisible();
  await chat(brian, 'Chama ya Jumatano').click();
  await expect(brian.getByText('Karibuni nyote')).toBeVisible();
  await write(brian, 'Asante!');
  await expect(page.getByText('Asante!')).toBeVisible();

  await button(page, 'Group info').first().click();
  await button(page, 'Rename group').click();
  await page.getByLabel('Group name').fill('Chama ya Alhamisi');
  await button(page, 'Save name').click();
  await button(page, 'Remove Brian Otieno').click();
  await button(page, 'Remove').click();
  await expect(page.getByText('2 members')).toBeVisible();

  // Brian's chat is still open, and so is his line.
  await write(brian, 'Can you still hear me?');
  await expect(brian.getByText('This conversation is not available.')).toBeVisible();
  await button(page, 'Go back').click();
  await expect(page.getByRole('heading', { name: 'Chama ya Alhamisi' })).toBeVisible();
  await expect(page.getByText('2 members')).toBeVisible();
  await write(page, 'Only for us two');
  await openScreen(njeri, 'community-inbox');
  await chat(njeri, 'Chama ya Alhamisi').click();
  await expect(njeri.getByText('Only for us two')).toBeVisible();
  await expect(njeri.getByText('Can you still hear me?')).toBeHidden();
  await expect(brian.getByText('Only for us two')).toBeHidden();
  await openScreen(brian, 'community-inbox');
  await expect(chat(brian, 'Saturday hikers')).toBeVisible();
  await expect(chat(brian, 'Chama ya Alhamisi')).toBeHidden();

  await button(njeri, 'Group info').first().click();
  await button(njeri, 'Leave group').click();
  await button(njeri, 'Leave').click();
  await expect(njeri.getByText('No conversations yet')).toBeVisible();
});

test('requests are answered, and chats muted, archived and brought back', async ({ app, page }) => {
  await app.signIn('member');
  await app.show('community-inbox');
  await button(page, 'Review 3 chat requests').click();
  await button(page, 'Decline Victor Kimani').click();
  await expect(button(page, 'Decline Victor Kimani')).toHaveCount(0);
  // Sooner, it would be the second tap of a double tap.
  await page.waitForTimeout(400);
  await button(page, 'Accept Joyce Muthoni').click();
  await expect(page.getByText('I am planning a board game night')).toBeVisible();
  await app.show('community-inbox');
  await expect(button(page, 'Review 1 chat request')).toBeVisible();

  const kevin = chat(page, 'Kevin Mutua');
  await swipe(page, 'Kevin Mutua', { way: 60, pauseMs: 500 });
  await button(page, 'Archive').click();
  await expect(kevin).toBeHidden();
  await page.getByRole('tab', { name: 'Archived' }).click();
  await swipe(page, 'Kevin Mutua');
  await button(page, 'Mute').click();
  await app.show('community-home');
  await app.show('community-inbox');
  await expect(page.getByRole('tab', { name: 'Archived' })).toHaveAttribute(
    'aria-selected',
    'true',
  );
  await swipe(page, 'Kevin Mutua');
  await expect(button(page, 'Unmute')).toBeVisible();
  await button(page, 'Restore').click();
  await expect(page.getByText('Nothing archived')).toBeVisible();
  await page.getByRole('tab', { name: 'All' }).click();
  await expect(kevin).toBeVisible();
});

/** Draws a chat aside with the mouse, as a finger does. */
async function swipe(page: Page, name: string, { way = 200, pauseMs = 0 } = {}): Promise<void> {
  const row = chat(page, name);
  await row.scrollIntoViewIfNeeded();
  const box = await row.boundingBox();
  if (!box) throw new Error(`${name} is not on the page`);
  const y = box.y + box.height / 2;
  await page.mouse.move(box.x + 300, y);
  await page.mouse.down();
  await page.mouse.move(box.x + 295, y);
  await page.waitForTimeout(pauseMs);
  await page.mouse.move(box.x + 300 - way, y, { steps: 8 });
  // A finger that rests first doesn't throw the row open.
  await page.waitForTimeout(pauseMs);
  await page.mouse.up();
}

test('a member makes a sticker, and it stands in the tray', async ({ app, page }) => {
  await app.signIn('member');
  await app.show('community-sticker-create', { conversationId: 4001 });
  await page.getByLabel('Sticker text').fill('Twende kazi');
  await page.getByLabel('New pack name').fill('Work');
  const stored = page.waitForResponse((reply) => reply.url().endsWith('/sticker/upload'));
  await button(page, 'Save this sticker').click();
  const { result } = await (await stored).json();
  const picture = await page.request.get(result.data.url);
  expect(picture.headers()['content-type']).toBe('image/png');
  expect((await picture.body()).length).toBeGreaterThan(1_000);
  await button(page, 'Emoji').click();
  await page.getByRole('tab', { name: 'Stickers' }).click();
  await button(page, 'Work, 1 stickers').click();
  await expect(button(page, 'Twende kazi')).toBeVisible();
});
