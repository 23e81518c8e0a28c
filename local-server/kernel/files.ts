import { createReadStream, mkdirSync, mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { stat } from 'node:fs/promises';
import type { IncomingMessage, OutgoingHttpHeaders, ServerResponse } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pipeline } from 'node:stream/promises';

/** What members send in lies in a folder, so that the state, which only names it, stays small. */

export function openFolder(kept: string | undefined): string {
  if (!kept) return mkdtempSync(join(tmpdir(), 'brivano-'));
  mkdirSync(kept, { recursive: true, mode: 0o700 });
  return kept;
}

/** Removes what the state no longer names, such as an upload that was cut off by the end. */
export function tidyFolder(folder: string, state: object): void {
  const names = readdirSync(folder);
  const known = names.length > 0 ? JSON.stringify(state) : '';
  for (const name of names) if (!known.includes(name)) rmSync(join(folder, name), { force: true });
}

/** Sends a file, or the part of it that a player asks for. */
export async function serveFile(
  path: string,
  type: string,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  const { size } = await stat(path);
  const headers = { 'Content-Type': type, 'Cache-Control': 'private, no-store' };
  const part = openPart(size, headers, request, response);
  // A player that has seen enough hangs up in the middle.
  if (part) await pipeline(createReadStream(path, part), response).catch(() => undefined);
}

/** Begins the answer with a file or the part of it that is asked for, whose ends it gives. */
export function openPart(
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

/** One range, as players ask for; several at once are answered with the whole file. */
function rangeOf(header: string | undefined, size: number) {
  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(header ?? '') ?? [];
  if (!from && !to) return undefined;
  const start = from ? Number(from) : Math.max(0, size - Number(to));
  const end = from && to ? Math.min(Number(to), size - 1) : size - 1;
  return start > end ? 'outside' : { start, end };
}
