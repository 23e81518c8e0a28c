import { createReadStream, mkdirSync, mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { stat } from 'node:fs/promises';
import type { IncomingMessage, OutgoingHttpHeaders, ServerResponse } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pipeline } from 'node:stream/promises';

/**
 * Files that members upload are saved in a folder. The state has only their names, so that it stays
 * small.
 */

export function openFolder(path: string | undefined): string {
  if (!path) return mkdtempSync(join(tmpdir(), 'brivano-'));
  mkdirSync(path, { recursive: true, mode: 0o700 });
  return path;
}

/**
 * Deletes files that the state doesn't name, such as an upload that was cut off when the server
 * stopped.
 */
export function tidyFolder(folder: string, state: object): void {
  const names = readdirSync(folder);
  const json = names.length > 0 ? JSON.stringify(state) : '';
  for (const name of names) if (!json.includes(name)) rmSync(join(folder, name), { force: true });
}

/** Browsers only show these files. In any other, a page could read the session of whoever opens it. */
const INLINE_TYPES = /^(?:image\/(?!svg)|video\/|audio\/|application\/pdf$)/;

/** Sends a file, or the part of it that a player asks for. */
export async function serveFile(
  path: string,
  type: string,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  const { size } = await stat(path);
  const headers = {
    'Content-Type': type,
    'Content-Disposition': INLINE_TYPES.test(type) ? 'inline' : 'attachment',
    'Cache-Control': 'private, no-store',
  };
  const part = sendFileHeaders(size, headers, request, response);
  // Players close the connection early when they have enough.
  if (part) await pipeline(createReadStream(path, part), response).catch(() => undefined);
}

/**
 * Sends the headers for a file, or for the part that is asked for. Returns the first and last byte
 * to send, or undefined if that part doesn't exist.
 */
export function sendFileHeaders(
  size: number,
  headers: OutgoingHttpHeaders,
  request: IncomingMessage,
  response: ServerResponse,
): { start: number; end: number } | undefined {
  const range = rangeOf(request.headers.range, size);
  if (range === 'outside') {
    response.writeHead(416, { 'Content-Range': `bytes */${size}` }).end();
    return undefined;
  }
  const { start, end } = range ?? { start: 0, end: size - 1 };
  response.writeHead(range ? 206 : 200, {
    ...headers,
    'Content-Length': end - start + 1,
    'Accept-Ranges': 'bytes',
    'X-Content-Type-Options': 'nosniff',
    ...(range && { 'Content-Range': `bytes ${start}-${end}/${size}` }),
  });
  return { start, end };
}

/** Reads a single range, as players ask for it. For several ranges, the whole file is sent. */
function rangeOf(header: string | undefined, size: number) {
  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(header ?? '') ?? [];
  if (!from && !to) return undefined;
  const start = from ? Number(from) : Math.max(0, size - Number(to));
  const end = from && to ? Math.min(Number(to), size - 1) : size - 1;
  return start > end ? 'outside' : { start, end };
}
