import { join } from 'node:path';
import { findAreas } from './kernel/area';
import * as http from './kernel/http';

/** For tests that ask every route of every area, also of new ones. */

/** Method and path, and who may ask; chat routes take the chat's own token. */
export type Route = [key: string, by: string];

export const allRoutes = (): Route[] =>
  findAreas(join(__dirname, 'areas')).flatMap(({ routes = {}, pages = {} }) => [
    ...Object.entries(routes).map(([path, { access }]): Route => [`POST ${path}`, access]),
    ...Object.keys(pages).map((key): Route => [key, key.includes('/chat/') ? 'chat' : 'member']),
  ]);

/** How the routes read each of their params: with which reader, and from which choices. */
export const reads = new Map<unknown, [reader: string, choices: unknown]>();

type Readers = Record<string, (...given: unknown[]) => unknown>;

/** The readers of `kernel/params`, watched: a test takes them in their place. */
export function watched(readers: Readers): Readers {
  const watching = Object.entries(readers).map(([reader, read]) => [
    reader,
    (params: unknown, name: unknown, ...more: unknown[]) => {
      reads.set(name, [reader, more[0]]);
      return read(params, name, ...more);
    },
  ]);
  return Object.fromEntries(watching);
}

/** Gives each param at the moment in which a route reads it; `given` are there from the start. */
export function drawParams(draw: (name: string) => unknown, given: () => string[] = () => []) {
  jest.spyOn(http, 'readJson').mockImplementation(async () => {
    const body: Record<string, unknown> = new Proxy(Object.create(null), {
      get(drawn, name) {
        if (typeof name === 'symbol' || name === 'then') return undefined;
        if (name === 'params') return body;
        if (!(name in drawn)) drawn[name] = draw(name);
        return drawn[name];
      },
      has: () => true,
    });
    for (const name of given()) void body[name];
    return body;
  });
}
