/** @jest-environment node */
import { readdirSync } from 'node:fs';
import { AppState } from 'react-native';
import { markRead } from '@/local-server/areas/chat/messages';
import { type LocalServer, startLocalServer } from '@/local-server/start';
import { signInAs } from '@/local-server/testClient';
import { type Phone, startPhone, until } from '@/services/testing/phone';

const CHAT = 4001;
const GROUP = 4002;

let server: LocalServer;
let wanjiku: Phone;
let brian: Phone;
let stranger: Phone | undefined;

beforeEach(async () => {
  server = await startLocalServer({ port: 0, print() {} });
  wanjiku = await startPhone(server.url, 'member');
  brian = await startPhone(server.url, 'friend');
});
afterEach(async () => {
  for (const member of [wanjiku, brian, stranger]) {
    member?.chatSocket.disconnect();
    // Its timer would run in the next test file.
    member?.unread.cancelRecount();
  }
  await server.stop();
});

/** Collects the events that a phone gets from now on. */
function collectEvents({ chatSocket }: Phone) {
  const events: string[] = [];
  const collect = (
    name: Parameters<typeof chatSocket.on>[0],
    format: (payload: never) => unknown,
  ) =>
    chatSocket.on(name, (payload) => events.push(`${name.slice(5)} ${format(payload as never)}`));
  collect('chat:message:new', ({ body }: { body: string }) => body);
  collect('chat:message:read', ({ upTo }: { upTo: number }) => upTo);
  collect('chat:message:delivered', ({ messageId }: { messageId: number }) => messageId);
  collect('chat:message:deleted', ({ messageId }: { messageId: number }) => messageId);
  collect('chat:typing:start', ({ conversationId }: { conversationId: number }) => conversationId);
  return events;
}

let textCount = 0;
function newText(body: string, conversationId: string | number = CHAT) {
  textCount += 1;
  const clientMessageId = `c_${textCount}`;
  return { conversationId: String(conversationId), clientMessageId, type: 'text' as const, body };
}

test('shows texts, ticks, typing and deletions to both members at once', async () => {
  await Promise.all([wanjiku.connect(), brian.connect()]);
  const [atWanjiku, atBrian] = [collectEvents(wanjiku), collectEvents(brian)];
  wanjiku.chatSocket.sendTyping(CHAT, true);
  await until(() => atBrian.length === 1);
  const message = newText('Habari ya asubuhi?');
  const { messageId: id = 0 } = await wanjiku.chatSocket.send(message);
  // A repeated message, as after a lost reply, counts as the same one.
  expect(await wanjiku.chatSocket.send(message)).toMatchObject({ messageId: id });
  await until(() => atBrian.length === 2);
  brian.chatSocket.emit('chat:message:delivered', { messageId: id });
  await until(() => atWanjiku.includes(`message:delivered ${id}`));
  brian.chatSocket.markRead(CHAT);
  await until(() => atWanjiku.includes(`message:read ${id}`));
  expect((await wanjiku.chat.loadHistory(CHAT)).messages.at(-1)).toMatchObject({
    id,
    status: 'read',
  });
  await wanjiku.chat.deleteMessageForEveryone(id);
  await until(() => atBrian.includes(`message:deleted ${id}`));
  expect(atBrian).toEqual([
    `typing:start ${CHAT}`,
    'message:new Habari ya asubuhi?',
    `message:deleted ${id}`,
  ]);
  expect((await brian.chat.loadHistory(CHAT)).messages.map((one) => one.id)).not.toContain(id);
});

test('stops showing that a member is typing when their connection drops', async () => {
  await Promise.all([wanjiku.connect(), brian.connect()]);
  const news: string[] = [];
  brian.chatSocket.on('chat:typing:start', () => news.push('starts'));
  brian.chatSocket.on('chat:typing:stop', () => news.push('stops'));
  wanjiku.chatSocket.sendTyping(CHAT, true);
  await until(() => news.length);
  wanjiku.chatSocket.disconnect();
  await until(() => news.length > 1);
  expect(news).toEqual(['starts', 'stops']);
});

test('marks a group message as read when the last member has read it', async () => {
  await Promise.all([wanjiku.connect(), brian.connect()]);
  const news = collectEvents(wanjiku);
  const { messageId: id = 0 } = await wanjiku.chatSocket.send(newText('Who comes?', GROUP));
  brian.chatSocket.emit('chat:message:delivered', { messageId: id });
  brian.chatSocket.markRead(GROUP);
  await brian.chatSocket.send(newText('Me'));
  await until(() => news.includes('message:new Me'));
  expect(news).toEqual(['message:new Who comes?', 'message:new Me']);
  for (const userId of [101, 108]) markRead(server.world, userId, GROUP);
  await until(() => news.length > 2);
  expect(news.slice(2)).toEqual([`message:read ${id}`]);
});

test('makes one connection for three calls, and gets each event once', async () => {
  const news = collectEvents(wanjiku);
  expect(await wanjiku.chatSocket.send(newText('Too early'))).toEqual({
    error: { code: 'OFFLINE' },
  });
  await Promise.all([wanjiku.connect(), wanjiku.connect(), wanjiku.connect()]);
  expect(Object.keys(server.world.state.chat.tokens)).toHaveLength(1);
  await wanjiku.chatSocket.send(newText('Once'));
  await until(() => news.length);
  expect(news).toEqual(['message:new Once']);
});

test('reconnects with a new token if the server closes the connection', async () => {
  await wanjiku.connect();
  const { token } = await wanjiku.chat.getChatIdentity();
  server.world.state.chat.tokens = {};
  const states: string[] = [];
  wanjiku.chatSocket.onState((state) => states.push(state));
  wanjiku.chatSocket.sendTyping(CHAT, true);
  await until(() => states.join() === 'ready,offline,connecting,ready');
  expect((await wanjiku.chat.getChatIdentity()).token).not.toBe(token);
  expect(await wanjiku.chatSocket.send(newText('Back again'))).toHaveProperty('messageId');
});

test('connects later if the phone was offline at the start', async () => {
  const { fetch } = globalThis;
  globalThis.fetch = () => Promise.reject(new Error('Network request failed'));
  await expect(wanjiku.chatSocket.connect()).rejects.toThrow('Connection lost');
  globalThis.fetch = fetch;
  await until(() => wanjiku.chatSocket.getState() === 'ready');
});

test('keeps nothing of the last account for the next one on the same phone', async () => {
  const news = collectEvents(wanjiku);
  await wanjiku.connect();
  await wanjiku.unread.refresh();
  expect(wanjiku.unread.get()).toBeGreaterThan(0);
  const pushesGoTo = (user: number) =>
    until(() => Object.values(server.world.state.chat.devices).join() === String(user));
  const registerToken = jest.spyOn(wanjiku.api, 'registerPushToken');
  wanjiku.push.keepPushesRegistered();
  await pushesGoTo(11);
  await registerToken.mock.results[0]?.value;
  const { token } = await wanjiku.chat.getChatIdentity();

  // Signing out also ends a connection that isn't ready yet.
  wanjiku.chatSocket.disconnect();
  const connecting = wanjiku.chatSocket.connect();
  await wanjiku.auth.logout();
  await connecting.catch(() => undefined);
  expect(wanjiku.unread.get()).toBe(0);
  expect(wanjiku.chatSocket.getState()).toBe('idle');

  await wanjiku.signIn('merchant');
  // This also works if no chat was opened.
  wanjiku.push.keepPushesRegistered();
  await pushesGoTo(14);
  await wanjiku.connect();
  expect(await wanjiku.chat.getChatIdentity()).toMatchObject({ userId: 14 });
  expect((await wanjiku.chat.getChatIdentity()).token).not.toBe(token);
  await brian.connect();
  await brian.chatSocket.send(newText('For Wanjiku alone'));
  expect(news).toEqual([]);
  await expect(wanjiku.chat.loadHistory(CHAT)).rejects.toThrow('not available');
});

test('counts new messages at once, but not the member’s own or those in the open chat', async () => {
  const totals: number[] = [];
  await wanjiku.unread.refresh();
  const before = wanjiku.unread.get();
  wanjiku.unread.subscribe((total) => totals.push(total));
  await Promise.all([wanjiku.connect(), brian.connect()]);
  wanjiku.unread.setOpenConversation(String(GROUP));
  await brian.chatSocket.send(newText('Seen at once', GROUP));
  await wanjiku.chatSocket.send(newText('My own'));
  await brian.chatSocket.send(newText('New to her'));
  await until(() => totals.length === 2);
  expect(totals).toEqual([before, before + 1]);
});

test('does not notify of messages in the open chat, in muted chats or from the member', async () => {
  const { notifier, chat, notifications } = wanjiku;
  notifier.startMessageNotifications();
  notifier.startMessageNotifications();
  await Promise.all([wanjiku.connect(), brian.connect()]);
  await wanjiku.chatSocket.send(newText('My own'));
  notifier.setOpenConversation(String(CHAT));
  const news = collectEvents(wanjiku);
  await brian.chatSocket.send(newText('On screen'));
  await until(() => news.length);
  // While the app is in the background, nobody sees the open chat.
  AppState.currentState = 'background';
  await brian.chatSocket.send(newText('Still there?'));
  await until(() => notifications.length);
  expect(notifications.pop()).toMatchObject({ body: 'Still there?' });
  AppState.currentState = 'active';
  notifier.setOpenConversation(undefined);
  await chat.setMuted(GROUP, true);
  await brian.chatSocket.send(newText('Muted', GROUP));
  await brian.chatSocket.send(newText('x'.repeat(200)));
  await until(() => notifications.length);
  const data = { type: 'chat', conversationId: String(CHAT) };
  expect(notifications).toEqual([{ title: 'Brian Otieno', body: 'x'.repeat(160), data }]);
});

test.each([
  ['/api/v1/community/settings/update', { messageNotifications: 'none' }],
  ['/api/v1/community/settings/update', { pushNotifications: false }],
  ['/settings/comm-preferences', { comm_push_enabled: false }],
  ['/settings/notifications', { dnd_enabled: true }],
])(
  'sends no notifications if the member turned them off, even after a restart: %s %j',
  async (path, choice) => {
    const ask = await signInAs(server, 'member');
    expect(await ask(path, choice)).toMatchObject({ success: true });
    const { notifier, notifications, api } = wanjiku;
    notifier.startMessageNotifications();
    await Promise.all([wanjiku.connect(), brian.connect()]);
    const reads = [jest.spyOn(api, 'read'), jest.spyOn(api, 'getNotificationPrefs')];
    await brian.chatSocket.send(newText('Silent'));
    await until(() => reads.every(({ mock }) => mock.results.length > 0));
    await Promise.all(reads.map(({ mock }) => mock.results[0]?.value));

    const defaults = { messageNotifications: 'all', pushNotifications: true };
    await ask('/api/v1/community/settings/update', defaults);
    await ask('/settings/notifications', { dnd_enabled: false });
    notifier.forgetNotificationChoice();
    await brian.chatSocket.send(newText('Heard'));
    await until(() => notifications.length);
    expect(notifications).toMatchObject([{ body: 'Heard' }]);
  },
);

test('delivers a file unchanged, and only to members of the conversation', async () => {
  const message = await wanjiku.chat.sendAttachment({
    uri: 'data:audio/mp4;base64,SGFiYXJp',
    fileName: 'ujumbe wa sauti.m4a',
    mimeType: 'audio/mp4',
    conversationId: CHAT,
    clientMessageId: 'm_1',
    durationMs: 1234.6,
  });
  const id = message.attachment?.id ?? 0;
  expect(message.attachment).toMatchObject({ fileName: 'ujumbe wa sauti.m4a', durationMs: 1235 });
  const load = async ({ chat }: Phone) =>
    (await fetch(chat.attachmentUrl(id), { headers: await chat.attachmentHeaders() })).text();
  expect(await load(brian)).toBe('Habari');
  stranger = await startPhone(server.url, 'merchant');
  expect(await load(stranger)).toContain('not available');

  // If the message is deleted, the file is gone. A forwarded copy stays.
  const files = () => readdirSync(server.world.folder);
  await wanjiku.chat.forwardMessage(message.id, GROUP);
  await wanjiku.chat.deleteMessageForEveryone(message.id);
  expect(files()).toHaveLength(1);
  const copy = (await brian.chat.loadHistory(GROUP)).messages.at(-1);
  await wanjiku.chat.deleteMessageForEveryone(copy?.id ?? 0);
  expect(files()).toEqual([]);
});

describe('rights', () => {
  test('does not let strangers read, write or manage a group', async () => {
    stranger = await startPhone(server.url, 'merchant');
    const { chat, chatSocket } = stranger;
    await stranger.connect();
    expect(await chatSocket.send(newText('Let me in'))).toMatchObject({
      error: { code: 'not_found' },
    });
    const refused = [
      chat.loadHistory(CHAT),
      chat.listGroupMembers(GROUP),
      chat.reactToMessage(6001, '👍'),
      chat.forwardMessage(6001, CHAT),
      chat.deleteMessageForEveryone(6001),
      chat.removeGroupMember(GROUP, 12),
      // Wanjiku is in the group, but isn't an admin.
      wanjiku.chat.renameGroup(GROUP, 'Mine'),
      wanjiku.chat.removeGroupMember(GROUP, 12),
      // Somebody else wrote this message.
      wanjiku.chat.deleteMessageForEveryone(6001),
    ];
    const outcomes = await Promise.allSettled(refused);
    expect(outcomes.map(({ status }) => status)).toEqual(refused.map(() => 'rejected'));
  });

  test('blocks messages in both directions until the member unblocks the other', async () => {
    await Promise.all([wanjiku.connect(), brian.connect()]);
    await wanjiku.chat.blockUser('12');
    for (const { chatSocket } of [wanjiku, brian]) {
      expect(await chatSocket.send(newText('Hello?'))).toMatchObject({
        error: { code: 'blocked' },
      });
    }
    await expect(wanjiku.chat.openDirect(12)).rejects.toThrow('can’t chat with Brian');
    await expect(brian.chat.openDirect(11)).rejects.toThrow('could not be found');
    await expect(brian.chat.reactToMessage(6001, '👍')).rejects.toThrow('no longer');
    expect(await wanjiku.chat.listBlocks()).toEqual([12]);
    await wanjiku.chat.unblockUser('12');
    expect(await brian.chatSocket.send(newText('Hello!'))).toHaveProperty('messageId');
  });

  test("holds back a stranger's first message until the member accepts it", async () => {
    stranger = await startPhone(server.url, 'employer');
    await stranger.connect();
    const { id } = await stranger.chat.openDirect(12);
    const news = collectEvents(brian);
    await brian.connect();
    await stranger.chatSocket.send(newText('Try our pilau', id));
    const [request] = await brian.chat.listRequests();
    expect(request).toMatchObject({ senderId: 15, preview: 'Try our pilau' });
    expect((await brian.chat.listConversations()).map((one) => one.id)).not.toContain(id);
    expect(await brian.chat.acceptRequest(request?.id ?? 0)).toBe(id);
    expect((await brian.chat.listConversations())[0]).toMatchObject({ id, unread: 1 });
    await stranger.chatSocket.send(newText('With coconut', id));
    await until(() => news.length);
    expect(news).toEqual(['message:new With coconut']);
  });
});
