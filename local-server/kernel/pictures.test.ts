/** @jest-environment node */
import { mkdtempSync, readFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { startLocalServer } from '@/local-server/start';
import { send, signInAs } from '@/local-server/testClient';
import { readBody } from './http';

const PICTURE = 'R0lGODlhAQABAAAAACw=';

test('a picture with more than 2,000 pixels on one side or more than 2 MB is refused', async () => {
  const server = await startLocalServer({ port: 0, print: () => undefined });
  const member = await signInAs(server, 'member');
  // `MAX_BYTES` is 2 * 1024 * 1024 = 2,097,152, so 2,000,000 bytes pass and 2,200,000 don't. A
  // side of exactly 2,000 passes, because only more than `MAX_SIDE` is refused.
  const sizes: [height: number, bytes: number][] = [
    [2_000, 2_000_000],
    [2_001, 2_000_000],
    [2_000, 2_200_000],
  ];
  const replies = sizes.map(([height, bytes]) => {
    // The zeros after the small picture only add bytes: kind and size are read from the start of
    // the data.
    const picture = Buffer.alloc(bytes);
    picture.write(PICTURE, 'base64');
    // `pictureSize` reads a GIF's height from these two bytes, low byte first.
    picture.writeUInt16LE(height, 8);
    return member('/api/v1/community/me/photo/add', { image: picture.toString('base64') });
  });
  const results = (await Promise.all(replies)).map((reply) => reply.success);
  expect(results).toEqual([true, false, false]);
  await server.stop();
});

test('a photo is kept in its own file across restarts, until a fresh start', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'pictures-'));
  const stateFile = join(folder, 'state.json');
  // All three servers share one state file, so what the first one saved is there for the next.
  // Port 0 lets the system pick a free port.
  const start = (isFresh = false) =>
    startLocalServer({ port: 0, stateFile, fresh: isFresh, print: () => undefined });
  const firstServer = await start();
  const member = await signInAs(firstServer, 'member');
  const { data } = await member('/api/v1/community/me/photo/add', { image: PICTURE });
  const url = (data as { gallery: string[] }).gallery.at(-1);
  await firstServer.stop();
  // Read after `stop`. The state may name the picture, but must not hold its data.
  expect(readFileSync(stateFile, 'utf8')).not.toContain(PICTURE);

  const secondServer = await start();
  const reply = await send(secondServer, String(url));
  expect((await readBody(reply)).toString('base64')).toBe(PICTURE);
  await secondServer.stop();
  const freshServer = await start(true);
  // The route also looks among the sample pictures, so a 404 means that neither folder has the
  // file. `resume` discards the unread body, which would otherwise hold up the connection.
  expect((await send(freshServer, String(url))).resume().statusCode).toBe(404);
  await freshServer.stop();
});

test('a browser shows an uploaded photo, but never a file that could be a web page', async () => {
  const server = await startLocalServer({ port: 0, print: () => undefined });
  const member = await signInAs(server, 'member');
  const headersOf = async (filename: string) => {
    // The content is the same for each name, so a difference in the headers can only come from the
    // file name.
    const { url } = await member('/api/tasks/proof/upload', { filename, file: PICTURE });
    return (await send(server, String(url))).resume().headers;
  };
  const safeHeaders = { 'x-content-type-options': 'nosniff' };
  const photoHeaders = { ...safeHeaders, 'content-disposition': 'inline' };
  expect(await headersOf('work.png')).toMatchObject(photoHeaders);
  expect(await headersOf('work.csv')).toMatchObject({
    ...safeHeaders,
    'content-disposition': 'attachment',
  });
  await server.stop();
});
