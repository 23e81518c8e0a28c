/** @jest-environment node */
import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { type IncomingMessage, request } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { accountById, openAccount } from './areas/accounts';
import { readBody } from './kernel/http';
import { newId } from './kernel/ids';
import { type LocalServer, startLocalServer } from './start';
import { askWith, post, send, sessionOf, signInAs } from './testClient';

/**
 * Shared by the tests that need no files. Tests about restarts, saved files or the exported app
 * start servers of their own.
 */
let server: LocalServer;
/**
 * Silences logged errors, and lets the tests check that a refusal is not logged as a failure.
 */
const failures = jest.spyOn(console, 'error').mockImplementation(() => undefined);

beforeAll(async () => {
  // Port 0 lets the system choose a free port, so test files can run side by side.
  server = await startLocalServer({ port: 0, print: () => undefined });
});
afterAll(() => server.stop());

const LOGIN = '/api/mobile/auth/login';
const OTHER_SITE = 'http://evil.example';

// Each row has a description, a path, a body, extra headers and the expected status. The rows for
// /_local show that the origin and the content type are both checked: text/plain is refused even
// with "application/json" behind it, while a page from another port of localhost is let in.
test.each([
  ['text that is not JSON', LOGIN, 'hello', {}, 400],
  ['JSON that is not an object', LOGIN, '[1]', {}, 400],
  ['a body larger than any photos', LOGIN, 'x'.repeat(49 * 1024 * 1024), {}, 413],
  ['an unknown route', '/api/nothing', '{}', {}, 404],
  ['a path that cannot be decoded', '/api/v1/community/event/%ff/rsvp', '{}', {}, 404],
  ['a page of another site', '/_local', '{}', { Origin: OTHER_SITE }, 403],
  ['a page opened from a file', '/_local', '{}', { Origin: 'null' }, 403],
  [
    'a form, which browsers send without a preflight request',
    '/_local',
    '{}',
    { 'Content-Type': 'text/plain' },
    415,
  ],
  [
    'a form that only looks like JSON',
    '/_local',
    '{}',
    { 'Content-Type': 'text/plain; application/json' },
    415,
  ],
  [
    'a site whose host name points to this server',
    '/_local',
    '{}',
    { Origin: OTHER_SITE, Host: 'evil.example' },
    403,
  ],
  ["a developer's page", '/_local', '{}', { Origin: 'http://localhost:8081' }, 200],
])('the server replies to %s with the right status', async (_, path, body, headers, status) => {
  const reply = await send(server, path, body, '', headers);
  // Discards the body, which would otherwise keep the connection busy.
  reply.resume();
  expect(reply.statusCode).toBe(status);
  expect(failures).not.toHaveBeenCalled();
});

// Only staff learn that the path does not exist. Others get the same kind of refusal as for lack
// of a session or of access.
test.each([
  ['a visitor', '', { error: { data: { name: 'odoo.http.SessionExpiredException' } } }],
  ['a member', 'member', { result: { success: false, error: 'access_denied' } }],
  ['staff', 'staff', { error: { code: 404 } }],
])('%s calls a staff path that does not exist', async (_, login, reply) => {
  // A visitor's empty login stays an empty token, and no session is opened.
  const token = login && (await sessionOf(server, login));
  expect(await post(server, '/api/spec/nothing', '{}', token)).toMatchObject(reply);
});

test("signing out in one tab keeps the browser's session of another account", async () => {
  const [wanjiku, brian] = [await sessionOf(server, 'member'), await sessionOf(server, 'friend')];
  const signOut = async (token: string) => {
    // The cookie is Brian's in both calls, while the token says which session is to end.
    const cookie = { Cookie: `session_id=${brian}` };
    const reply = await send(server, '/web/session/destroy', '{}', token, cookie);
    reply.resume();
    return reply.headers['set-cookie'];
  };
  // Wanjiku's sign-out must leave the cookie alone, since it belongs to Brian's session. Only when
  // that session ends is the cookie emptied.
  expect(await signOut(wanjiku)).toBeUndefined();
  expect(await signOut(brian)).toEqual([expect.stringMatching(/^session_id=;/)]);
});

test('the app opens after later builds have deleted the folder that it came from', async () => {
  const app = mkdtempSync(join(tmpdir(), 'app-'));
  mkdirSync(join(app, 'js'));
  writeFileSync(join(app, 'index.html'), 'page');
  writeFileSync(join(app, 'js', 'code.js'), 'code');
  const appServer = await startLocalServer({ port: 0, app, print: () => undefined });
  // The folder disappears while the server is running, so the replies below can only come from
  // what it read at the start.
  rmSync(app, { recursive: true });
  const read = async (path: string) => {
    const reply = await send(appServer, path);
    return [reply.statusCode, (await readBody(reply)).toString()];
  };
  expect(await read('/')).toEqual([200, 'page']);
  // A path of the app itself gets the start page, whatever its query.
  expect(await read('/poll/3?ref=A1')).toEqual([200, 'page']);
  expect(await read('/js/code.js')).toEqual([200, 'code']);
  // A missing script gets an empty 404 and not the start page, which a browser could not run as
  // code.
  expect(await read('/js/old.js')).toEqual([404, '']);
  await appServer.stop();
});

test('a payment is saved to disk before the server replies', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'paid-'));
  const stateFile = join(folder, 'state.json');
  const savingServer = await startLocalServer({ port: 0, stateFile, print: () => undefined });
  const member = await signInAs(savingServer, 'member');
  // The second round shows that a later change is written in time too, not just the first one.
  for (const key of ['first', 'second']) {
    const gift = { recipient_id: 12, amount: 5, idempotency_key: key };
    expect(await member('/api/v1/diamonds/send', gift)).toMatchObject({ success: true });
    // Reads the file as soon as the reply is there, so a save that came after the reply could be
    // missed. The text has no spaces because the state is stored as compact JSON.
    expect(readFileSync(stateFile, 'utf8')).toContain(`"key":"${key}"`);
  }
  await savingServer.stop();
});

test('a restart keeps the time that a test has set', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'clock-'));
  // Both servers get the same state file, which is how the second one learns about the first one's
  // clock.
  const options = { port: 0, stateFile: join(folder, 'state.json'), print: () => undefined };
  const firstServer = await startLocalServer(options);
  const reply = await send(firstServer, '/_local', JSON.stringify({ advanceMs: 3_600_000 }));
  reply.resume();
  const before = firstServer.world.now();
  await firstServer.stop();
  const secondServer = await startLocalServer(options);
  // Real time moves on during the restart, so the clock may be later than before. If the hour were
  // lost, it would be almost an hour earlier.
  expect(secondServer.world.now()).toBeGreaterThanOrEqual(before);
  await secondServer.stop();
});

test('after a code change, the server seeds its data again but keeps accounts and sessions', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'code-'));
  const stateFile = join(folder, 'state.json');
  const options = { port: 0, stateFile, print: () => undefined };
  const firstServer = await startLocalServer(options);
  // Opened directly in the world, so this account is not part of the sample data and survives only
  // if accounts are kept.
  const newcomer = openAccount(firstServer.world, { name: 'Zawadi' });
  const token = await sessionOf(firstServer, 'member');
  const gift = { recipient_id: 12, amount: 5, idempotency_key: 'gift' };
  await askWith(firstServer, token)('/api/v1/diamonds/send', gift);
  // Includes the gift just sent, which is the one transfer that the new sample data will lack.
  const transferCount = firstServer.world.state.diamonds.transfers.length;
  await firstServer.stop();
  const { state } = JSON.parse(readFileSync(stateFile, 'utf8'));
  // Changes only the version and leaves the state as it was, so the next start takes the file for
  // one from different code.
  writeFileSync(stateFile, JSON.stringify({ version: 'of other code', state }));

  const secondServer = await startLocalServer(options);
  // Uses the token from before the restart, which works only if the session was kept.
  const info = await askWith(secondServer, token)('/web/session/get_session_info');
  expect(info).toMatchObject({ name: 'Wanjiku Kamau' });
  expect(accountById(secondServer.world, newcomer.id)).toEqual(newcomer);
  expect(secondServer.world.state.diamonds.transfers).toHaveLength(transferCount - 1);
  // The counter must continue above the kept accounts, or a new record could get the id of one of
  // them.
  expect(newId(secondServer.world)).toBeGreaterThan(newcomer.id);
  await secondServer.stop();
});

test('a change is saved even if the state was replaced while the call was arriving', async () => {
  const token = await sessionOf(server, 'member');
  const body = JSON.stringify({ params: { city: 'Kitale' } });
  const headers = {
    'Content-Type': 'application/json',
    'Content-Length': body.length,
    Authorization: `Bearer ${token}`,
  };
  const options = { method: 'POST', headers };
  const reply = new Promise<IncomingMessage>((done) => {
    const call = request(`${server.url}/api/profile/update`, options, done);
    // Sends five characters and holds back the rest, so the server has begun the call but cannot
    // handle it yet.
    call.write(body.slice(0, 5));
    setTimeout(() => {
      const { world } = server;
      // Keeps the state object but replaces each part of it with a copy. A change made to a part
      // that was looked up earlier would be lost.
      Object.assign(world.state, structuredClone(world.state));
      call.end(body.slice(5));
    }, 50);
  });
  (await reply).resume();
  const { accounts } = server.world.state.accounts;
  // Looks in the current state, where the change must have ended up.
  expect(accounts.map(({ city }) => city)).toContain('Kitale');
});

test('the state is saved after each call that changed it, even if the call was a status check', async () => {
  const ask = await signInAs(server, 'member');
  // The first call does what has come due.
  await ask('/api/wallet/balance');
  // The spy still calls the real method and only records the arguments.
  const save = jest.spyOn(server.world, 'save');
  await ask('/api/wallet/balance');
  // Reading the balance changes nothing, so there is one save, and it is told so with `false`.
  expect(save.mock.calls).toEqual([[false]]);
  const { payment_id } = await ask('/wallet/topup', { amount: 130, phone: '0712345678' });
  // The payment arrives at the second check.
  for (const _ of [1, 2]) await ask('/wallet/topup/status', { payment_id });
  // The last status check booked the payment, so it has to report a change although it looks like
  // a mere question.
  expect(save).toHaveBeenLastCalledWith(true);
  const body = JSON.stringify({ params: { city: 'Kitale' } });
  const token = await sessionOf(server, 'member');
  // A call with an idempotency key must report its change as well.
  const reply = await send(server, '/api/profile/update', body, token, { 'Idempotency-Key': 'k1' });
  reply.resume();
  expect(save).toHaveBeenLastCalledWith(true);
  // The server is shared, so its own method is put back for the tests that follow.
  save.mockRestore();
});

test('lists every call with the access that it needs', async () => {
  const list = await readBody(await send(server, '/_local'));
  const lines = list.toString().split('\n');
  // Other lines and their order do not matter, but the spaces do: an area's name starts its line,
  // and its calls are indented with the access in a column.
  expect(lines).toEqual(
    expect.arrayContaining([
      'surveys',
      `  anyone  POST ${LOGIN}`,
      '  member  POST /api/profile/update',
      '  member  GET /api/v1/chat/conversations',
      '  staff   POST /api/spec/chapters',
    ]),
  );
});
