/*
 * Plays group chats, chat requests and stickers from the member's side, with further phones where
 * others must see the result. The group test passes through one shared conversation, so its steps
 * build on each other: create, answer, rename, remove, leave. Checks that something is absent come
 * after a sign that the data has arrived, since an empty page would pass them too. The small
 * helpers find buttons and chats by their accessible names, and swipe turns a chat's place on the
 * page into a drag.
 */
import type { Page } from '@playwright/test';
import { drag, expect, openScreen, press, test } from './app';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
/**
 * Matches a label that begins with the name and a comma, unless "online" follows, which rules out
 * other buttons for the same person. The name becomes part of the pattern, so special characters
 * in it would need escaping.
 */
const chat = (page: Page, name: string) =>
  page.getByRole('button', { name: new RegExp(`^${name}, (?!online)`) });

async function write(page: Page, text: string): Promise<void> {
  await page.getByLabel('Message input').fill(text);
  await press(page, 'Send message');
}

test.beforeEach(({ app }) => app.local({ plain: true }));

test('creates, renames and leaves a group, and stops removed members from reading and writing', async ({
  app,
  page,
}) => {
  await app.signIn('member');
  // Each call gives a page for another account, so the three members can act side by side in one
  // test.
  const [brian, njeri] = [await app.phoneOf('friend'), await app.phoneOf('employer')];
  await openScreen(brian, 'community-inbox');

  await app.show('community-new-chat');
  await press(page, 'Create a new group');
  await page.getByLabel('Group name').fill('Chama ya Jumatano');
  await page.getByRole('checkbox', { name: 'Brian Otieno' }).click();
  // The search changes the list after the first choice. That choice must survive it, or the group
  // would lack a member.
  await page.getByPlaceholder('Search members...').fill('Njeri');
  await page.getByRole('checkbox', { name: 'Njeri Mwangi' }).click();
  await press(page, 'Create group');
  await write(page, 'Karibuni nyote');

  // The group appears in an inbox that is already open.
  await expect(chat(brian, 'Chama ya Jumatano')).toBeVisible();
  await chat(brian, 'Chama ya Jumatano').click();
  await expect(brian.getByText('Karibuni nyote')).toBeVisible();
  await write(brian, 'Asante!');
  await expect(page.getByText('Asante!')).toBeVisible();

  await press(page, 'Group info');
  await press(page, 'Rename group');
  await page.getByLabel('Group name').fill('Chama ya Alhamisi');
  await press(page, 'Save name');
  await press(page, 'Remove Brian Otieno');
  await press(page, 'Remove');
  // The group had its creator and the two chosen members, so one removal leaves two.
  await expect(page.getByText('2 members')).toBeVisible();

  // Brian's chat is still open and connected.
  await write(brian, 'Can you still hear me?');
  // The open chat still offers its input, so the refusal has to come in answer to the message.
  await expect(brian.getByText('This conversation is not available.')).toBeVisible();
  await press(page, 'Go back');
  await expect(page.getByRole('heading', { name: 'Chama ya Alhamisi' })).toBeVisible();
  await expect(page.getByText('2 members')).toBeVisible();
  await write(page, 'Only for us two');
  await openScreen(njeri, 'community-inbox');
  await chat(njeri, 'Chama ya Alhamisi').click();
  await expect(njeri.getByText('Only for us two')).toBeVisible();
  // The later message is already visible here, so this chat has loaded, and the refused one would
  // be there if it had been stored.
  await expect(njeri.getByText('Can you still hear me?')).toBeHidden();
  // Checked only after another member has received the message. Earlier, it could pass simply
  // because nothing had been delivered yet.
  await expect(brian.getByText('Only for us two')).toBeHidden();
  await openScreen(brian, 'community-inbox');
  // Waits for a chat that must be there. Until the list has loaded, the next check would pass for
  // the wrong reason.
  await expect(chat(brian, 'Saturday hikers')).toBeVisible();
  await expect(chat(brian, 'Chama ya Alhamisi')).toBeHidden();

  await press(njeri, 'Group info');
  await press(njeri, 'Leave group');
  await press(njeri, 'Leave');
  await expect(njeri.getByText('No conversations yet')).toBeVisible();
});

test('accepts requests, and mutes, archives and restores chats', async ({ app, page }) => {
  // Replaces the page's timers, so that a long hold can pass at once through runFor instead of in
  // real time.
  await page.clock.install();
  await app.signIn('member');
  await app.show('community-inbox');
  await press(page, 'Review 3 chat requests');
  await press(page, 'Decline Victor Kimani');
  // Waits until the declined request is gone before the next one is accepted. Of three requests,
  // one is then left.
  await expect(button(page, 'Decline Victor Kimani')).toHaveCount(0);
  await press(page, 'Accept Joyce Muthoni');
  await expect(page.getByText('I am planning a board game night')).toBeVisible();
  await app.show('community-inbox');
  await expect(button(page, 'Review 1 chat request')).toBeVisible();

  const kevin = chat(page, 'Kevin Mutua');
  // Long enough for a long press.
  await swipe(page, 'Kevin Mutua', 60, () => page.clock.runFor(600));
  await press(page, 'Archive');
  await expect(kevin).toBeHidden();
  await page.getByRole('tab', { name: 'Archived' }).click();
  await swipe(page, 'Kevin Mutua');
  await press(page, 'Mute');
  // Leaving and opening the inbox again shows that both the chosen tab and the muted state were
  // kept, not just drawn once.
  await app.show('community-home');
  await app.show('community-inbox');
  await expect(page.getByRole('tab', { name: 'Archived' })).toHaveAttribute(
    'aria-selected',
    'true',
  );
  await swipe(page, 'Kevin Mutua');
  await expect(button(page, 'Unmute')).toBeVisible();
  await press(page, 'Restore');
  await expect(page.getByText('Nothing archived')).toBeVisible();
  await page.getByRole('tab', { name: 'All' }).click();
  await expect(kevin).toBeVisible();
});

/** Swipes a chat to the side. */
async function swipe(page: Page, name: string, distance = 200, rest?: () => Promise<void>) {
  const row = chat(page, name);
  // The box is measured from the window's edge, so scrolling has to come first. Otherwise the drag
  // would start at an outdated or invisible point.
  await row.scrollIntoViewIfNeeded();
  const box = await row.boundingBox();
  if (!box) throw new Error(`${name} is not on the page`);
  const y = box.y + box.height / 2;
  // Starts 300 pixels from the row's left edge and moves left: the usual distance ends at 100, and
  // one of 60 ends at 240.
  await drag(page, [box.x + 300, y], [box.x + 300 - distance, y], rest);
}

test('adds a new sticker to the tray', async ({ app, page }) => {
  await app.signIn('member');
  await app.show('community-sticker-create', { conversationId: 4001 });
  await page.getByLabel('Sticker text').fill('Twende kazi');
  await page.getByLabel('New pack name').fill('Work');
  // Starts to listen before the press and is awaited after it. A quick reply could otherwise be
  // over before anyone waits for it.
  const uploading = page.waitForResponse((reply) => reply.url().endsWith('/sticker/upload'));
  await press(page, 'Save this sticker');
  const { result } = await (await uploading).json();
  // Loads the stored file itself, because a successful reply alone doesn't prove that a picture
  // was drawn. The type and a minimum size rule out an error page and a nearly empty file.
  const picture = await page.request.get(result.data.url);
  expect(picture.headers()['content-type']).toBe('image/png');
  expect((await picture.body()).length).toBeGreaterThan(1_000);
  await press(page, 'Emoji');
  await page.getByRole('tab', { name: 'Stickers' }).click();
  // The count in the label shows that the new pack was created with exactly this sticker.
  await press(page, 'Work, 1 stickers');
  await expect(button(page, 'Twende kazi')).toBeVisible();
});
