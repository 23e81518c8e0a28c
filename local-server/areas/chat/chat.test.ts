/** @jest-environment node */
import { io } from 'socket.io-client';
import { accountById } from '@/local-server/areas/accounts';
import { readBody } from '@/local-server/kernel/http';
import { send, signInAs } from '@/local-server/testClient';
import { oneServer } from '@/local-server/testServer';
import { record, type Wire } from '@/utils/json';
import { removeMember } from './conversations';

/**
 * Runs the chat service end to end: the tests talk to one running server over HTTP and sockets,
 * then read its in-memory world for what was stored. They share that server, and most also share
 * conversation 4001 and one chat token, fetched before the first test. The last test empties the
 * server's token table, so a test placed after it can't count on the shared token.
 */
const { server } = oneServer();
let token: string;

beforeAll(async () => {
  const member = await signInAs(server, 'member');
  token = String(record((await member('/api/v1/auth/chat-token')).data).chat_token);
});

function openConnection() {
  // The path must equal the one in `openChatConnections`. Using only websockets means that a
  // message travels over the same connection whose survival is tested.
  const options = { path: '/chat-socket', auth: { token }, transports: ['websocket'] };
  const connection = io(server.url, options);
  // Resolves with whatever the server answers, `messageId` or `error`, so a refusal is compared as
  // a value and not caught.
  const say = (clientMessageId: string, type: string, content: Wire): Promise<Wire> => {
    const message = { conversationId: 4001, clientMessageId, type, ...content };
    return connection.emitWithAck('chat:message:send', message);
  };
  return { connection, say };
}

test('a text that is far too long is refused, and the connection stays open', async () => {
  const { connection, say } = openConnection();
  // The length must lie between two limits: above the one for a message, to be refused, and below
  // the socket's buffer size, past which the connection closes without an answer.
  const long = { body: 'x'.repeat(300_000) };
  expect(await say('long', 'text', long)).toMatchObject({ error: { code: 'too_long' } });
  expect(await say('short', 'text', { body: 'Sawa' })).toMatchObject({
    messageId: expect.any(Number),
  });
  connection.disconnect();
});

test('no message makes a phone load a page that its sender chose', async () => {
  const { connection, say } = openConnection();
  const sticker = (image_url: unknown) =>
    say(`sticker ${image_url}`, 'sticker', { meta: { sticker_id: 5101, image_url, name: 'Sawa' } });
  // In turn: another host, a page of this server, a picture that isn't this sticker's, and a value
  // that isn't text.
  for (const address of ['https://spy.test/a.png', '/web/session/logout', '/media/hike.webp', 7]) {
    expect(await sticker(address)).toMatchObject({ error: { code: 'not_found' } });
  }
  expect(await sticker('/media/sticker-sawa.png')).toHaveProperty('messageId');

  // Each pair is the address sent and the one stored. A share is still delivered without its
  // picture, and a media path on another host keeps only the path.
  for (const [address, savedUrl] of [
    ['https://spy.test/a.png', undefined],
    ['https://spy.test/media/hike.webp', '/media/hike.webp'],
    ['https://spy.test\\/media/hike.webp', undefined],
    ['/web/session/logout', undefined],
    [`${server.url}/media/hike.webp`, '/media/hike.webp'],
    [undefined, undefined],
  ]) {
    const meta = { title: 'A walk', imageUrl: address };
    const { messageId } = await say(`share ${address}`, 'share', { meta });
    const message = server.world.state.chat.messages.find(({ id }) => id === messageId);
    expect(message?.meta).toEqual({ title: 'A walk', imageUrl: savedUrl });
  }
  connection.disconnect();
});

test('a file with a long name can be opened, but only by members of its chat', async () => {
  // The emoji takes two UTF-16 units, the 200th and 201st. A cut by units would halve it and make
  // `encodeURIComponent` throw; `plainName` counts it as character 200 and drops only ".txt".
  const name = `${'a'.repeat(199)}😀.txt`;
  const part = (field: string, value: string) =>
    `--cut\r\nContent-Disposition: form-data; name="${field}"\r\n\r\n${value}\r\n`;
  const body = `${part('conversationId', '4001')}${part('clientMessageId', 'file')}--cut\r
Content-Disposition: form-data; name="file"; filename="${encodeURIComponent(name)}"\r
Content-Type: text/plain\r\n\r\nHabari\r\n--cut--\r\n`;
  const type = { 'Content-Type': 'multipart/form-data; boundary=cut' };
  const upload = await readBody(await send(server, '/api/v1/chat/attachments', body, token, type));
  const { id } = JSON.parse(upload.toString()).data.attachment;
  const reply = await send(server, `/api/v1/chat/attachments/${id}`, undefined, token);
  expect((await readBody(reply)).toString()).toBe('Habari');
  expect(reply.headers['content-disposition']).toContain(encodeURIComponent('a😀'));
  // A browser that caches the file doesn't give it to somebody with another token.
  expect(reply.headers.vary).toContain('Authorization');
});

test("a member whom an admin has removed from an event's discussion cannot join it again", async () => {
  const member = await signInAs(server, 'member');
  const openDiscussion = () => member('/api/v1/community/event/3/discussion');
  const id = Number(record((await openDiscussion()).data).conversationId);
  const host = accountById(server.world, 116);
  if (!host) throw new Error('The event has no host.');
  // The host must be the caller: if member 11 were, this would count as leaving and go on the
  // `left` list instead of `removed`.
  removeMember(server.world, host, id, 11);
  expect(await openDiscussion()).toMatchObject({ success: false });
});

test('a phone is told that its token has ended before its member writes', async () => {
  const { connection } = openConnection();
  const nextEvent = (event: string) => new Promise((done) => connection.on(event, done));
  // The handshake needs a valid token, so the tokens may be emptied only after the connection is
  // ready.
  await nextEvent('connection:ready');
  server.world.state.chat.tokens = {};
  // Start listening before the signal is sent, or the error could arrive unheard.
  const error = nextEvent('connection:error');
  connection.emit('presence:update');
  expect(await error).toMatchObject({ code: 'unauthorized' });
  connection.disconnect();
});
