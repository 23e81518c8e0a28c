import { existsSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { type HttpRoutes, Refusal } from './routes';
import { newToken } from './secrets';
import type { World } from './world';

const FOLDER = join(__dirname, '..', 'pictures');
/** In bytes. Everybody who sees a picture pays for the download. The app sends much less. */
const MAX_BYTES = 2 * 1024 * 1024;
/** In pixels. */
const MAX_SIDE = 2_000;

/** Recognised by their first bytes, because the name of a file can be wrong. */
const KINDS: [type: string, ending: string, start: string][] = [
  ['image/jpeg', 'jpg', 'ffd8ff'],
  ['image/png', 'png', '89504e47'],
  ['image/gif', 'gif', '47494638'],
  ['image/webp', 'webp', '52494646'],
];

/**
 * Finds the kind of picture by the first bytes, in hexadecimal. Returns undefined for other files.
 */
export const kindOf = (hex: string) => KINDS.find(([, , start]) => hex.startsWith(start));

/** Reads width and height from a PNG, GIF or JPEG. Returns undefined for other pictures. */
export function pictureSize(data: Buffer): { width: number; height: number } | undefined {
  if (data.length > 24 && data.toString('latin1', 1, 4) === 'PNG') {
    return { width: data.readUInt32BE(16), height: data.readUInt32BE(20) };
  }
  if (data.length > 10 && data.toString('latin1', 0, 3) === 'GIF') {
    return { width: data.readUInt16LE(6), height: data.readUInt16LE(8) };
  }
  if (data.length < 4 || data.readUInt16BE(0) !== 0xffd8) return undefined;
  let offset = 2;
  while (offset + 9 < data.length) {
    const marker = data.readUInt16BE(offset);
    const isFrame = marker >= 0xffc0 && marker <= 0xffcf;
    if (isFrame && ![0xffc4, 0xffc8, 0xffcc].includes(marker)) {
      return { width: data.readUInt16BE(offset + 7), height: data.readUInt16BE(offset + 5) };
    }
    offset += 2 + data.readUInt16BE(offset + 2);
  }
  return undefined;
}

/**
 * Saves a picture that a member sent as base64, and deletes the one that it replaces. Returns the
 * path under which it is served.
 */
export function savePicture(world: World, image: unknown, previous = ''): string {
  if (typeof image !== 'string' || !image) throw new Refusal('invalid_params', 'Choose a picture.');
  const data = Buffer.from(image.replace(/^data:[^,]*,/, ''), 'base64');
  if (data.length > MAX_BYTES) throw new Refusal('too_long', 'That picture is too large.');
  const kind = kindOf(data.toString('hex', 0, 4));
  if (!kind) throw new Refusal('invalid_params', 'That file is not a picture.');
  const { width = 0, height = 0 } = pictureSize(data) ?? {};
  if (Math.max(width, height) > MAX_SIDE) {
    throw new Refusal('too_long', 'That picture has more than 2,000 pixels on one side.');
  }
  const name = `${newToken()}.${kind[1]}`;
  writeFileSync(join(world.folder, name), data, { mode: 0o600 });
  dropPicture(world, previous);
  return `/media/${name}`;
}

/**
 * Returns the path of one of our own pictures from an address that a phone sent, whatever its host.
 * Returns undefined for any other address: opening a chat must not load a page that the sender
 * chose.
 */
export const pictureIn = (address: string): string | undefined =>
  /^(?:https?:\/\/[^/?#\\]+)?(\/media\/[\w-]+\.\w+)$/i.exec(address)?.[1];

/**
 * Returns whether two files have the same picture. Their names don't show it, because each upload
 * gets a new one.
 */
export function isSamePicture(world: World, picture: string, otherPicture: string): boolean {
  const files = [picture, otherPicture].map((path) => join(world.folder, basename(path)));
  const [first, second] = files.filter(existsSync).map((file) => readFileSync(file));
  return !!first && !!second && first.equals(second);
}

/** Deletes a picture that a member sent. The drawn sample pictures stay. */
export function dropPicture(world: World, path: string): void {
  if (path) rmSync(join(world.folder, basename(path)), { force: true });
}

export const pictureRoutes: HttpRoutes = {
  'GET /media/:name': async ({ world, pathParams }, _request, response) => {
    const name = pathParams.name ?? '';
    const kind = KINDS.find(([, ending]) => name.endsWith(`.${ending}`));
    // Only a plain file name, so that the path can't lead out of the folder.
    if (!kind || !/^[\w-]+\.\w+$/.test(name)) {
      response.writeHead(404).end();
      return;
    }
    const data = await readFile(join(world.folder, name))
      .catch(() => readFile(join(FOLDER, name)))
      .catch(() => undefined);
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
