import type { IncomingMessage, ServerResponse } from 'node:http';
import { gzipSync } from 'node:zlib';
import { isRecord, type Wire } from '@/utils/json';

/** Files are sent as base64 in the params: at most four documents of 8 MB. */
export const MAX_BODY = 48 * 1024 * 1024;

export class HttpFailure extends Error {
  constructor(
    readonly status: number,
    message: string,
  ) {
    super(message);
  }
}

export async function readBody(request: IncomingMessage, maxSize = MAX_BODY): Promise<Buffer> {
  const pieces: Buffer[] = [];
  let size = 0;
  // Keep the connection open if the body is too large, so that the caller can read the reply.
  for await (const piece of request.iterator({ destroyOnReturn: false })) {
    size += (piece as Buffer).length;
    if (size > maxSize) throw new HttpFailure(413, 'That is too large.');
    pieces.push(piece as Buffer);
  }
  return Buffer.concat(pieces);
}

/** The token in the request's `Authorization` header. */
export function bearerOf({ headers }: IncomingMessage): string | undefined {
  return /^Bearer (\S+)$/.exec(headers.authorization ?? '')?.[1];
}

/** The session in the browser's cookie, which all its tabs share. */
export const cookieOf = ({ headers }: IncomingMessage): string | undefined =>
  /(?:^|;\s*)session_id=([^;\s]+)/.exec(headers.cookie ?? '')?.[1];

/** The session of a request, from its header or the browser's cookie. */
export const tokenOf = (request: IncomingMessage): string | undefined =>
  bearerOf(request) ?? cookieOf(request);

/**
 * Other sites can post texts and forms here without the browser's permission check, but not JSON.
 */
export function hasJson(request: IncomingMessage): boolean {
  return /^application\/json\b/i.test(request.headers['content-type'] ?? '');
}

export async function readJson(request: IncomingMessage): Promise<Wire> {
  if (!hasJson(request)) throw new HttpFailure(415, 'The body must be JSON.');
  const bytes = await readBody(request);
  try {
    const body: unknown = JSON.parse(bytes.toString('utf8') || '{}');
    if (isRecord(body)) return body;
  } catch {
    // Reported below, like JSON that is not an object.
  }
  throw new HttpFailure(400, 'The body must be a JSON object.');
}

/** Shorter texts get longer when they are compressed. */
const MIN_COMPRESSED = 250;

export const takesGzip = ({ headers }: IncomingMessage): boolean =>
  /\bgzip\b/.test(String(headers['accept-encoding']));

export function sendJson(response: ServerResponse, status: number, body: unknown): void {
  response.statusCode = status;
  response.setHeader('Content-Type', 'application/json; charset=utf-8');
  const json = JSON.stringify(body);
  if (json.length < MIN_COMPRESSED || !takesGzip(response.req)) {
    response.end(json);
    return;
  }
  response.setHeader('Content-Encoding', 'gzip');
  response.end(gzipSync(json));
}
