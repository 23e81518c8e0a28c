import { createWriteStream } from 'node:fs';
import type { IncomingMessage } from 'node:http';
import { pipeline } from 'node:stream/promises';
import { base64Size } from '@/utils/base64';
import { isRecord, record, type Wire } from '@/utils/json';
import { HttpFailure, hasJson } from './http';

/** The largest size of the body without the file. */
const MAX_REST_BYTES = 64 * 1024;

/**
 * Reads a call that has a file as base64 in one of its params. Writes the file to disk while it
 * arrives, and returns the other params.
 */
export async function readFileCall(
  request: IncomingMessage,
  field: string,
  path: string,
  maxSize: number,
): Promise<Wire> {
  if (!hasJson(request)) throw new HttpFailure(415, 'The body must be JSON.');
  const rest = { text: '' };
  try {
    await pipeline(fileIn(request, field, rest), limitSize(maxSize), createWriteStream(path));
  } catch (error) {
    throw request.complete ? error : new HttpFailure(400, 'The connection was cut.');
  }
  try {
    const body: unknown = JSON.parse(Buffer.from(rest.text, 'latin1').toString('utf8'));
    if (isRecord(body)) return record(body.params);
  } catch {
    // Reported below, like JSON that is not an object.
  }
  throw new HttpFailure(400, 'The body must be a JSON object.');
}

/** Yields the bytes of the file piece by piece, and collects the rest of the body in `rest`. */
async function* fileIn(request: IncomingMessage, field: string, rest: { text: string }) {
  // Quotes inside a JSON string have a backslash before them, so only the param itself matches.
  const paramStart = new RegExp(`(?<!\\\\)"${field}"\\s*:\\s*"`);
  let state: 'before' | 'inside' | 'after' = 'before';
  let remainder = '';
  for await (const piece of request) {
    let text = (piece as Buffer).toString('latin1');
    if (state === 'before') {
      rest.text += text;
      const match = paramStart.exec(rest.text);
      if (match) {
        const start = match.index + match[0].length;
        text = rest.text.slice(start);
        rest.text = rest.text.slice(0, start);
        state = 'inside';
      }
    } else if (state === 'after') rest.text += text;
    if (state === 'inside') {
      const end = text.indexOf('"');
      const base64 = remainder + (end < 0 ? text : text.slice(0, end));
      const usableLength = end < 0 ? base64.length - (base64.length % 4) : base64.length;
      remainder = base64.slice(usableLength);
      yield bytesOf(base64.slice(0, usableLength));
      if (end >= 0) {
        rest.text += text.slice(end);
        state = 'after';
      }
    }
    if (rest.text.length > MAX_REST_BYTES) throw new HttpFailure(413, 'That is too large.');
  }
}

function bytesOf(base64: string): Buffer {
  const bytes = Buffer.from(base64, 'base64');
  if (bytes.length !== base64Size(base64)) throw new HttpFailure(400, 'The file is not base64.');
  return bytes;
}

function limitSize(maxSize: number) {
  return async function* (pieces: AsyncIterable<Buffer>) {
    let size = 0;
    for await (const piece of pieces) {
      size += piece.length;
      if (size > maxSize) throw new HttpFailure(413, 'That file is too large.');
      yield piece;
    }
  };
}
