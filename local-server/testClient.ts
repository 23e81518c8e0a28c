import { type IncomingMessage, request } from 'node:http';
import { record, type Wire } from '@/utils/json';
import { readBody } from './kernel/http';
import type { LocalServer } from './start';

/**
 * Calls the local server as a phone would, but with Node's `request`: `fetch` is React Native's in
 * tests.
 */
export type Ask = (path: string, params?: object) => Promise<Wire>;

export function send(
  server: LocalServer,
  path: string,
  body?: string,
  token = '',
  moreHeaders: Record<string, string> = {},
  method = body === undefined ? 'GET' : 'POST',
) {
  return new Promise<IncomingMessage>((done, failed) => {
    const headers = {
      'Content-Type': 'application/json',
      Authorization: `Bearer ${token}`,
      ...moreHeaders,
    };
    request(server.url + path, { method, headers }, done)
      .on('error', failed)
      .end(body);
  });
}

export async function post(server: LocalServer, path: string, body: string, token = '') {
  const reply = await readBody(await send(server, path, body, token));
  return record(JSON.parse(reply.toString()));
}

/** Signs in to a seeded account ("member" for member@example.com), and returns the session. */
export async function sessionOf(server: LocalServer, login: string): Promise<string> {
  const params = { login: `${login}@example.com`, password: 'karibu2026' };
  const reply = await post(server, '/api/mobile/auth/login', JSON.stringify({ params }));
  return String(record(reply.result).session_id);
}

export async function signInAs(server: LocalServer, login: string): Promise<Ask> {
  return askWith(server, await sessionOf(server, login));
}

/** Returns a function that calls the server with this session. */
export function askWith(server: LocalServer, token: string): Ask {
  return async (path, params = {}) => {
    const { result, error } = await post(server, path, JSON.stringify({ params }), token);
    if (error) throw new Error(`${path}: ${JSON.stringify(error)}`);
    return record(result);
  };
}

/**
 * Expects a request that only reads to take less processor time than this. A busy machine can only
 * slow it down, so the fastest of several tries counts.
 */
export async function expectWithin<T>(ms: number, read: () => T | Promise<T>): Promise<T> {
  for (let triesLeft = 4; ; triesLeft -= 1) {
    const before = process.cpuUsage();
    const result = await read();
    const usedMs = process.cpuUsage(before).user / 1_000;
    if (triesLeft > 0 && usedMs >= ms) continue;
    expect(usedMs).toBeLessThan(ms);
    return result;
  }
}
