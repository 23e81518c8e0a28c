/*
 * Drives the chat of one member in the browser while, where a test needs it, another member writes
 * from a second phone, through backend calls or over a bare socket. On request the local server
 * cuts connections, delays answers or loses replies, and empty chat settings let the member
 * connect again. Many checks count messages, because a count of one rules out both a lost text and
 * a repeated one. Some tests also read the state of the server, which shows what was stored and
 * not just what is displayed.
 */
import type { Page } from '@playwright/test';
import { io } from 'socket.io-client';
import { expect, hold, openPage, openScreen, press, test } from './app';
import { sessionOf } from './page';

const CHAT = { conversationId: 4001 };
/**
 * The id of the account "member", under which the page signs in. In the list of cut connections it
 * takes that member offline and leaves the other one connected.
 */
const WANJIKU = 11;
const GIFT = 9401;
const FIRST_MESSAGE = 6001;

test.beforeEach(({ app }) => app.local({ plain: true }));

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
/**
 * Searches just the screen, and exact means the whole text of an element. So "In the tunnel" does
 * not find the same text with ⚠️ behind it, which is how the tests tell a sent text from one that
 * is still waiting.
 */
const messageIn = (page: Page, text: string) =>
  page.getByTestId('screen').getByText(text, { exact: true });

async function write(page: Page, text: string): Promise<void> {
  await page.getByLabel('Message input').fill(text);
  await press(page, 'Send message');
}

/** Exact, as “Not connected — message not sent.” may still be there. */
const expectConnected = (page: Page) =>
  expect(page.getByText('Connected', { exact: true })).toBeVisible();

/**
 * Finds the message itself, not a quote of it. The list is inverted, so newer messages come first.
 */
const original = (page: Page, text: string) => messageIn(page, text).last();

test('shows messages, typing and reactions to both members at once', async ({ app, page }) => {
  await app.signIn('member');
  const brian = await app.phoneOf('friend');
  await openScreen(brian, 'community-thread', { ...CHAT, peerUserId: WANJIKU });
  await app.show('community-thread', CHAT);
  await expectConnected(page);

  // Presses one key at a time, as a member would, because the sign for typing has to appear before
  // anything is sent. The next write replaces this "Uko", since fill overwrites the field.
  await brian.getByLabel('Message input').pressSequentially('Uko');
  await expect(page.getByText('typing…').first()).toBeVisible();
  await write(brian, 'Uko wapi?');
  await expect(messageIn(page, 'Uko wapi?')).toBeVisible();
  await expect(page.getByText('typing…')).toHaveCount(0);
  await expect(brian.getByLabel('Read').last()).toBeVisible();

  await hold(page, original(page, 'Uko wapi?'), 'Reply');
  await write(page, 'Niko njiani');
  await expect(button(brian, 'Replying to You: Uko wapi?')).toBeVisible();
  await hold(brian, original(brian, 'Niko njiani'), 'React 🙏');
  await expect(button(brian, '🙏 1, including you')).toBeVisible();

  await press(page, 'Emoji');
  await page.getByRole('tab', { name: 'Stickers' }).click();
  await press(page, 'Sawa sawa');
  await expect(brian.getByRole('img', { name: 'Sawa sawa' })).toBeVisible();

  await page.getByLabel('Message input').fill('The view from here');
  await press(page, 'Attach a photo or file');
  // Starts waiting before the click, as the event could otherwise fire before anyone listens for
  // it.
  const [chooser] = await Promise.all([
    page.waitForEvent('filechooser'),
    page.getByText('Photo or video').click(),
  ]);
  await chooser.setFiles([
    'local-server/pictures/chat-ridge.jpg',
    'local-server/pictures/chat-tilapia.jpg',
  ]);
  // The chat already has one photo, so two more make three. The caption belongs to the pair and
  // appears once.
  await expect(brian.getByLabel('Photo. Tap to view.')).toHaveCount(3);
  await expect(messageIn(brian, 'The view from here')).toHaveCount(1);
  await expect(page.getByLabel('Photo. Tap to view.')).toHaveCount(3);

  await hold(page, original(page, 'Niko njiani'), 'Forward');
  await press(page, 'Forward to Saturday hikers');
  await expect(page.getByText('Sent to Saturday hikers.')).toBeVisible();
  await press(page, 'OK');
  await hold(brian, original(brian, 'Niko njiani'), 'Reply');
  await write(brian, 'Poa');
  await expect(messageIn(page, 'Niko njiani')).toHaveCount(2);
  await hold(brian, original(brian, 'Niko njiani'), 'Reply');
  // Brian has begun another answer without sending it, so his screen shows the text in the
  // original, in the quote above "Poa" and beside the field, which makes three. Deleting the
  // message must clear them all.
  await expect(messageIn(brian, 'Niko njiani')).toHaveCount(3);
  await hold(page, original(page, 'Niko njiani'), 'Delete for everyone');
  await press(page, 'Delete');
  await expect(messageIn(brian, 'Niko njiani')).toHaveCount(0);
  await expect(messageIn(page, 'Niko njiani')).toHaveCount(0);
});

test('loses no message and shows none twice after a lost connection', async ({ app, page }) => {
  await app.signIn('member');
  const brian = await app.phoneOf('friend');
  await openScreen(brian, 'community-thread', CHAT);
  await app.show('community-thread', CHAT);
  await expectConnected(page);
  await expectConnected(brian);

  // The server has the first text, but the connection is lost before the reply.
  await app.local({ chat: { answersAfterMs: 60_000 } });
  await write(page, 'Before the tunnel');
  // Has to come before the cut: once Brian sees the text, the server surely has it, although the
  // sender has no answer yet.
  await expect(messageIn(brian, 'Before the tunnel')).toBeVisible();
  await app.local({ chat: { cut: [WANJIKU] } });
  await expect(page.getByText('Offline')).toBeVisible();
  await write(page, 'In the tunnel');
  await expect(page.getByText('Not connected — message not sent.')).toBeVisible();
  for (const text of ['One', 'Two', 'Three']) {
    await write(brian, text);
    await expect(messageIn(brian, text)).toBeVisible();
  }
  await app.local({ chat: {} });
  await expectConnected(page);
  await write(page, 'Out again');
  await expect(messageIn(brian, 'Out again')).toBeVisible();
  for (const phone of [page, brian]) {
    // The texts are at risk in different ways. "Before the tunnel" could come twice, because its
    // sender never got an answer, while "One" to "Three" could be missing, as they were sent while
    // this member was offline.
    const texts = ['Before the tunnel', 'One', 'Two', 'Three', 'In the tunnel', 'Out again'];
    for (const text of texts) await expect(messageIn(phone, text)).toHaveCount(1);
  }
  await expect(page.getByText('Not connected — message not sent.')).toHaveCount(0);
  await expect(brian.getByLabel('Read').last()).toBeVisible();
});

test('sends a waiting text once after a reconnection, even if its chat is open in two tabs', async ({
  app,
  page,
  local,
}) => {
  await app.signIn('member');
  // Both pages belong to one browser context, so what the app stores for one tab is there for the
  // other too, and both could try to send it.
  const tab = await page.context().newPage();
  await openPage(tab);
  for (const chat of [page, tab]) {
    await openScreen(chat, 'community-thread', CHAT);
    await expectConnected(chat);
  }
  await app.local({ chat: { cut: [WANJIKU] } });
  await expect(page.getByText('Offline')).toBeVisible();
  const texts = ['In the tunnel', 'Still in it', 'Nearly out'];
  for (const text of texts) await write(page, text);
  await app.local({ chat: {} });
  for (const chat of [page, tab]) {
    await expectConnected(chat);
    for (const text of texts) await expect(messageIn(chat, text)).toHaveCount(1);
    await expect(chat.getByLabel('Sending')).toHaveCount(0);
  }
  // Takes the last three stored messages, in order. Had "Nearly out" been sent twice, they would
  // be "Still in it", "Nearly out", "Nearly out", and the comparison would fail.
  const bodies = () => local.server.world.state.chat.messages.slice(-3).map(({ body }) => body);
  expect(bodies()).toEqual(texts);
});

test('lets members claim a gift in the chat, and open what was shared', async ({ app, page }) => {
  await app.signIn('member');
  await app.show('community-thread', CHAT);
  await expectConnected(page);
  const ask = await callerFor(page, 'friend');
  const conversation_id = CHAT.conversationId;
  await ask('community/gift/send', {
    gift_id: GIFT,
    recipient_id: WANJIKU,
    conversation_id,
    quantity: 3,
    message: 'For the cake!',
  });
  await expect(page.getByText('Sent you a gift')).toBeVisible();
  await press(page, /^Claim /);
  await expect(page.getByText('Claimed', { exact: true })).toBeVisible();

  const socket = await connectAs(page, 'friend');
  const meta = {
    shareType: 'event',
    title: 'Ngong Hills at sunrise',
    subtitle: 'Saturday, 6:30',
    route: 'community-event?id=3',
    shareId: 1,
    targetId: 3,
    cta: 'See the event',
  };
  const message = { ...CHAT, clientMessageId: 'share-1', type: 'share', body: 'Come along?', meta };
  // Waits for the acknowledgement of the server, so that closing the socket below cannot cut off a
  // message on its way.
  await socket.emitWithAck('chat:message:send', message);
  const community = {
    shareType: 'community',
    title: 'Music lovers',
    route: 'community-explore',
    shareId: 2,
    targetId: 3,
    cta: 'View Community',
  };
  const next = { ...message, clientMessageId: 'share-2', body: 'Or this?', meta: community };
  await socket.emitWithAck('chat:message:send', next);
  socket.close();
  await press(page, /View Community/);
  // The share opens a search whose field holds "Music", one word of the title "Music lovers".
  await expect(page.getByPlaceholder('Search people')).toHaveValue('Music');
  await page.goBack();
  await expect(page.getByText('Ngong Hills at sunrise')).toBeVisible();
  await press(page, /See the event/);
  // The count includes hidden elements, so the chat must be gone from the document and not just
  // covered.
  await expect(page.getByText('Ngong Hills at sunrise')).toHaveCount(0);
});

test('scrolls to the original message from its quote', async ({ app, page }) => {
  await app.signIn('member');
  await app.show('community-thread', CHAT);
  await expectConnected(page);
  const socket = await connectAs(page, 'friend');
  const message = { ...CHAT, type: 'text' };
  const clientMessageId = 'answer-1';
  await socket.emitWithAck('chat:message:send', {
    ...message,
    clientMessageId,
    body: 'As I said',
    replyToId: FIRST_MESSAGE,
  });
  socket.close();
  // The quote may contain these words as well. In the inverted list the original comes after it,
  // hence last() below.
  const first = page.getByText(/^Habari Wanjiku!.*Kisumu\?$/);
  // Without this check the test would also pass if the original had been in view from the start.
  await expect(first.last()).not.toBeInViewport();
  await press(page, /^Replying to Wanjiku|^Replying to Brian/);
  await expect(first.last()).toBeInViewport();
});

test('shows what was done although the reply was lost, and does not do it again', async ({
  app,
  page,
}) => {
  await app.signIn('member');
  const ask = await callerFor(page, 'friend');
  const gift = { gift_id: GIFT, recipient_id: WANJIKU, quantity: 1, message: '' };
  await ask('community/gift/send', { ...gift, conversation_id: CHAT.conversationId });
  await app.show('community-thread', CHAT);
  await expectConnected(page);

  // The server does what it is asked, but its answer gets lost. The app has to find out in another
  // way that the gift is claimed.
  await app.loseReply('*/claim');
  await press(page, /^Claim /);
  await expect(page.getByText('Claimed', { exact: true })).toBeVisible();

  await app.loseReply('*/forward');
  await hold(page, original(page, 'Did you get the room?'), 'Forward');
  await press(page, 'Forward to Saturday hikers');
  await expect(page.getByText('Sent to Saturday hikers.')).toBeVisible();
  await press(page, 'OK');

  await app.loseReply('*/hide');
  await hold(page, original(page, 'Did you get the room?'), 'Delete for me');
  await press(page, 'OK');
  await expect(messageIn(page, 'Did you get the room?')).toHaveCount(0);

  // The photo keeps its caption, and appears once after the reconnection.
  const input = page.getByLabel('Message input');
  await input.fill('The view from here');
  // Closes both ways to learn about the photo: the socket is cut, and the reply to the upload gets
  // lost. The server has the photo all the same.
  await app.local({ chat: { cut: [WANJIKU] } });
  await app.loseReply('*/attachments');
  await press(page, 'Attach a photo or file');
  const [chooser] = await Promise.all([
    page.waitForEvent('filechooser'),
    page.getByText('Photo or video').click(),
  ]);
  await chooser.setFiles('local-server/pictures/chat-ridge.jpg');
  await expect(page.getByText('Connection lost.')).toBeVisible();
  await expect(messageIn(page, 'The view from here  ⚠️')).toHaveCount(1);
  await expect(input).toHaveValue('');
  await app.local({ chat: {} });
  await expect(messageIn(page, 'The view from here')).toHaveCount(1);
  // One photo was there before, so a second copy of the new one would make three.
  await expect(page.getByLabel('Photo. Tap to view.')).toHaveCount(2);
  await expect(page.getByText('Connection lost.')).toHaveCount(0);

  await app.loseReply('*/members/11');
  await app.show('community-group-info', { conversationId: 4002 });
  await press(page, 'Leave group');
  await press(page, 'Leave');
  await expect(page.getByText('Real conversations. Real connections.')).toBeVisible();
});

test('updates the number on the chat tab when the member comes back, even if no chat was opened', async ({
  app,
  page,
}) => {
  await app.signIn('member');
  const tab = page.getByRole('tab', { name: /^Chat, \d+ unread/ });
  await expect(tab).toBeVisible();
  // Reads the number from the label, such as 3 from "Chat, 3 unread". The check above makes sure
  // that there is one; without it the result would be NaN.
  const count = async () => Number(/\d+/.exec((await tab.getAttribute('aria-label')) ?? '')?.[0]);
  const before = await count();
  const socket = await connectAs(page, 'friend');
  for (const body of ['Uko?', 'Niko hapa']) {
    await socket.emitWithAck('chat:message:send', {
      ...CHAT,
      clientMessageId: body,
      type: 'text',
      body,
    });
  }
  socket.close();
  await app.show('settings');
  // The page stays visible the whole time, so the bare event plays the part of coming back to the
  // app.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect.poll(count).toBe(before + 2);
});

test('shows files once if their replies were lost, even after a restart', async ({
  app,
  page,
  local,
}) => {
  // Names the files stored since the test began, so that photos already in the chat don't count.
  // It reads startedAt, which is set below, and must not be called before that.
  const files = () =>
    local.server.world.state.chat.messages.flatMap(({ attachment, at }) =>
      attachment && at > startedAt ? [attachment.fileName] : [],
    );
  const startedAt = local.server.world.now();
  const send = async (kind: string, ...names: string[]) => {
    await press(page, 'Attach a photo or file');
    const choosing = page.waitForEvent('filechooser');
    await page.getByText(kind).click();
    await (await choosing).setFiles(names);
  };
  await app.signIn('member');
  await app.show('community-thread', CHAT);
  await expectConnected(page);
  await app.local({ chat: { cut: [WANJIKU] } });
  // Loses one reply for each of the two photos. The server stores both, while the app says that it
  // has sent 0 of 2.
  await app.loseReply('/api/v1/chat/attachments', 2);
  const photos = ['ridge', 'tilapia'].map((name) => `local-server/pictures/chat-${name}.jpg`);
  await send('Photo or video', ...photos);
  await expect(page.getByText('Sent 0 of 2. Tap the others again to retry.')).toBeVisible();
  // Loads the app afresh, so what it shows next cannot come from its memory. The earlier photo and
  // the two new ones make three.
  await openPage(page);
  await app.show('community-thread', CHAT);
  await expect(page.getByLabel('Photo. Tap to view.')).toHaveCount(3);
  await expect(messageIn(page, 'Not sent  ⚠️')).toHaveCount(0);
  // This file never leaves the phone.
  await page.route('**/attachments', (route) => route.abort());
  await send('Documents, PDFs and more', 'README.md');
  await expect(messageIn(page, 'Not confirmed yet  ⚠️')).toHaveCount(1);
  await page.unroute('**/attachments');

  await app.local({ chat: {} });
  await expectConnected(page);
  // A tap on an unsent file reaches the message around it.
  await page.getByRole('button', { name: /^README/ }).click({ force: true });
  await press(page, 'Send again');
  await expect(messageIn(page, 'Not sent  ⚠️')).toHaveCount(0);
  expect(files()).toEqual(['chat-ridge.jpg', 'chat-tilapia.jpg', 'README.md']);
});

test('keeps an unsent text and an unfinished one in their chat', async ({ app, page }) => {
  await app.signIn('member');
  await app.show('community-thread', CHAT);
  await app.local({ chat: { cut: [WANJIKU] } });
  await expect(page.getByText('Offline')).toBeVisible();
  await write(page, 'In the tunnel');
  await page.getByLabel('Message input').fill('By the way, did');
  await press(page, 'View profile');
  // The chat must really have been taken down; otherwise its field could have kept the text by
  // itself.
  await expect(page.getByLabel('Message input')).toHaveCount(0);
  await page.goBack();
  await expect(messageIn(page, 'In the tunnel  ⚠️')).toHaveCount(1);
  await expect(page.getByLabel('Message input')).toHaveValue('By the way, did');

  await app.local({ chat: {} });
  await expect(messageIn(page, 'In the tunnel')).toHaveCount(1);
  await openPage(page);
  await app.show('community-thread', CHAT);
  await expect(page.getByLabel('Message input')).toHaveValue('By the way, did');
});

test.describe('with a mouse', () => {
  test.use({ hasTouch: false });

  test('Enter sends the message, and Shift+Enter begins a new line', async ({ app, page }) => {
    await app.signIn('member');
    await app.show('community-thread', CHAT);
    const input = page.getByLabel('Message input');
    await input.press('Enter');
    await expect(input).toHaveValue('');
    await input.pressSequentially('Niko');
    // Enter chooses a word in the list of an input method.
    await input.dispatchEvent('keydown', { key: 'Enter', keyCode: 229, isComposing: true });
    await expect(input).toHaveValue('Niko');
    await page.keyboard.press('Shift+Enter');
    await page.keyboard.type('njiani');
    await page.keyboard.press('Enter');
    await expect(messageIn(page, 'Niko\nnjiani')).toBeVisible();
    // Types without touching the field again, which works only if sending has left the focus
    // there.
    await page.keyboard.type('Asante');
    await expect(input).toHaveValue('Asante');
  });
});

/** Returns a function that calls the backend as another member. */
async function callerFor(page: Page, account: string) {
  const session = await sessionOf(page.request, account);
  return async (path: string, params: object = {}) => {
    // The header carries the session of the other account, so the page itself stays signed in as
    // before.
    const reply = await page.request.post(`/api/v1/${path}`, {
      headers: { Authorization: `Bearer ${session}` },
      data: { params },
    });
    // A reply without a result makes this throw, so a refused call fails the test at once instead
    // of confusing later steps.
    return (await reply.json()).result.data;
  };
}

/** Connects to the chat service as another member. */
async function connectAs(page: Page, account: string) {
  const { chat_token: token } = await (await callerFor(page, account))('auth/chat-token');
  // Takes the origin from the page, so the app has to be open before this is called. socket.io
  // keeps what is emitted before the connection is up and sends it afterwards, so callers need not
  // wait. They do have to close the socket.
  return io(new URL(page.url()).origin, { path: '/chat-socket', auth: { token } });
}
