/** @jest-environment node */
import { mkdtempSync, readFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { startLocalServer } from '../start';
import { send, signedIn } from '../testClient';
import { readBody } from './http';

const PICTURE = 'R0lGODlhAQABAAAAACw=';

test('a photo is kept in its own file across restarts, until a fresh start', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'pictures-'));
  const stateFile = join(folder, 'state.json');
  const start = (fresh = false) =>
    startLocalServer({ port: 0, stateFile, fresh, say: () => undefined });
  const first = await start();
  const member = await signedIn(first, 'member');
  const { data } = await member('/api/v1/community/me/photo/add', { image: PICTURE });
  const [url] = (data as { gallery: string[] }).gallery;
  await first.stop();
  expect(readFileSync(stateFile, 'utf8')).not.toContain(PICTURE);

  const again = await start();
  const reply = await send(again, String(url));
  expect((await readBody(reply)).toString('base64')).toBe(PICTURE);
  await again.stop();
  const fresh = await start(true);
  expect((await send(fresh, String(url))).resume().statusCode).toBe(404);
  await fresh.stop();
});
