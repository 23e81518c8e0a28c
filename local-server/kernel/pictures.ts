import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { type HttpRoutes, Refusal } from './routes';
import { newToken } from './secrets';
import type { World } from './world';

const FOLDER = join(__dirname, '..', 'pictures');
const LARGEST = 8 * 1024 * 1024;

/** By the first bytes: what a file calls itself proves nothing. */
const KINDS: [type: string, ending: string, start: string][] = [
  ['image/jpeg', 'jpg', 'ffd8ff'],
  ['image/png', 'png', '89504e47'],
  ['image/gif', 'gif', '47494638'],
  ['image/webp', 'webp', '52494646'],
];

/** By name, as base64. */
export type PicturesState = Record<string, string>;

/** Takes in a picture that a member sent as base64 and gives the path under which it is served. */
export function keepPicture(world: World, given: unknown): string {
  if (typeof given !== 'string' || !given) throw new Refusal('invalid_params', 'Choose a picture.');
  const data = Buffer.from(given.replace(/^data:[^,]*,/, ''), 'base64');
  if (data.length > LARGEST) throw new Refusal('too_long', 'That picture is too large.');
  const start = data.toString('hex', 0, 4);
  const kind = KINDS.find(([, , known]) => start.startsWith(known));
  if (!kind) throw new Refusal('invalid_params', 'That file is not a picture.');
  const name = `${newToken()}.${kind[1]}`;
  world.state.pictures[name] = data.toString('base64');
  return `/media/${name}`;
}

/** Forgets a picture that a member sent; those that are drawn stay. */
export function dropPicture(world: World, path: string): void {
  delete world.state.pictures[path.replace('/media/', '')];
}

export const pictureRoutes: HttpRoutes = {
  'GET /media/:name': async ({ world, path }, _request, response) => {
    const name = path.name ?? '';
    const kind = KINDS.find(([, ending]) => name.endsWith(`.${ending}`));
    // One plain file name: nothing that could lead out of the folder.
    if (!kind || !/^[\w-]+\.\w+$/.test(name)) {
      response.writeHead(404).end();
      return;
    }
    const kept = Object.hasOwn(world.state.pictures, name) ? world.state.pictures[name] : undefined;
    const data = kept
      ? Buffer.from(kept, 'base64')
      : await readFile(join(FOLDER, name)).catch(() => undefined);
    if (!data) {
      response.writeHead(404).end();
      return;
    }
    response.writeHead(200, {
      'Content-Type': kind[0],
      'Content-Length': data.length,
      'Cache-Control': 'public, max-age=604800',
      'X-Content-Type-Options': 'nosniff',
    });
    response.end(data);
  },
};
