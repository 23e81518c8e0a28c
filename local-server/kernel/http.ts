import type { IncomingMessage, ServerResponse } from 'node:http';
import { gzipSync } from 'node:zlib';
import { isRecord, type Wire } from '../../utils/json';

/** Files travel as base64 inside the params: at most four documents of 8 MB. */
export const LARGEST_BODY = 48 * 1024 * 1024;

export class HttpFailure extends Error {
  constructor(
    readonly status: number,
    message: string,
  ) {
    super(message);
  }
}

export async function readBody(request: IncomingMessage, largest = LARGEST_BODY): Promise<Buffer> {
  const pieces: Buffer[] = [];
  let size = 0;
  // A caller who sends too much still gets to read the answer.
  for await (const piece of request.iterator({ destroyOnReturn: false })) {
    size += (piece as Buffer).length;
    if (size > largest) throw new HttpFailure(413, 'That is too large.');
    pieces.push(piece as Buffer);
  }
  return Buffer.concat(pieces);
}

/** The token that the request carries in its own header. */
export function bearerOf({ headers }: IncomingMessage): string | undefined {
  return /^Bearer (\S+)$/.exec(headers.authorization ?? '')?.[1];
}

/** The one that a browser keeps, for all of its tabs. */
export const cookieOf = ({ headers }: IncomingMessage): string | undefined =>
  /(?:^|;\s*)session_id=([^;\s]+)/.exec(headers.cookie ?? '')?.[1];

/** The session that the request carries; a browser's stands in its cookie. */
export const tokenOf = (request: IncomingMessage): string | undefined =>
  bearerOf(request) ?? cookieOf(request);

/** A page elsewhere can post plain texts and forms here without asking first, but no JSON. */
export function hasJson(request: IncomingMessage): boolean {
  return /^application\/json\b/i.test(request.headers['content-type'] ?? '');
}

export async function readJson(request: IncomingMessage): Promise<Wire> {
  if (!hasJson(request)) throw new HttpFailure(415, 'The body must be JSON.');
  const body = await readBody(request);
  try {
    const parsed: unknown = JSON.parse(body.toString('utf8') || '{}');
    if (isRecord(parsed)) return parsed;
  } catch {
    // Said below, with the other bodies that are no object.
  }
  throw new HttpFailure(400, 'The body must be a JSON object.');
}

/** Shorter texts grow when they are packed. */
const WORTH_PACKING = 250;

export const takesGzip = ({ headers }: IncomingMessage): boolean =>
  /\bgzip\b/.test(String(headers['accept-encoding']));

export function sendJson(response: ServerResponse, status: number, body: unknown): void {
  response.statusCode = status;
  response.setHeader('Content-Type', 'application/json; charset=utf-8');
  const plain = JSON.stringify(body);
  if (plain.length < WORTH_PACKING || !takesGzip(response.req)) {
    response.end(plain);
    return;
  }
  response.setHeader('Content-Encoding', 'gzip');
  response.end(gzipSync(plain));
}
