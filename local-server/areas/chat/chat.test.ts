/** @jest-environment node */
import { io } from 'socket.io-client';
import { record, type Wire } from '../../../utils/json';
import { readBody } from '../../kernel/http';
import { type LocalServer, startLocalServer } from '../../start';
import { send, signedIn } from '../../testClient';
import { accountById } from '../accounts';
import { removeMember } from './conversations';

let server: LocalServer;
let token: string;

beforeAll(async () => {
  server = await startLocalServer({ port: 0, say: () => undefined });
  const member = await signedIn(server, 'member');
  token = String(record((await member('/api/v1/auth/chat-token')).data).chat_token);
});
afterAll(() => server.stop());

test('a text that is far too long is refused, and the line stays open', async () => {
  const options = { path: '/chat-socket', auth: { token }, transports: ['websocket'] };
  const line = io(server.url, options);
  const say = (clientMessageId: string, body: string): Promise<Wire> => {
    const message = { conversationId: 4001, clientMessageId, type: 'text', body };
    return line.timeout(5_000).emitWithAck('chat:message:send', message);
  };
  expect(await say('long', 'x'.repeat(300_000))).toMatchObject({ error: { code: 'too_long' } });
  expect(await say('short', 'Sawa')).toMatchObject({ clientMessageId: 'short' });
  line.disconnect();
});

test('a file is found again under a long name, by its own readers alone', async () => {
  const name = `${'a'.repeat(199)}😀.txt`;
  const part = (field: string, value: string) =>
    `--cut\r\nContent-Disposition: form-data; name="${field}"\r\n\r\n${value}\r\n`;
  const body = `${part('conversationId', '4001')}${part('clientMessageId', 'file')}--cut\r
Content-Disposition: form-data; name="file"; filename="${encodeURIComponent(name)}"\r
Content-Type: text/plain\r\n\r\nHabari\r\n--cut--\r\n`;
  const type = { 'Content-Type': 'multipart/form-data; boundary=cut' };
  const sent = await readBody(await send(server, '/api/v1/chat/attachments', body, token, type));
  const { id } = JSON.parse(sent.toString()).data.attachment;
  const reply = await send(server, `/api/v1/chat/attachments/${id}`, undefined, token);
  expect((await readBody(reply)).toString()).toBe('Habari');
  expect(reply.headers['content-disposition']).toContain(encodeURIComponent('a😀'));
  // A browser that keeps it gives it to nobody who asks with another token.
  expect(reply.headers.vary).toContain('Authorization');
});

test('whom an admin took out of the talk about an event, opening it lets in no more', async () => {
  const member = await signedIn(server, 'member');
  const open = () => member('/api/v1/community/event/3/discussion');
  const id = Number(record((await open()).data).conversationId);
  const host = accountById(server.world, 116);
  if (!host) throw new Error('The event has no host.');
  removeMember(server.world, host, id, 11);
  expect(await open()).toMatchObject({ success: false });
});
