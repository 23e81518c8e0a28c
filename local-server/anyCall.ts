import { join } from 'node:path';
import { findAreas } from './kernel/area';
import * as http from './kernel/http';

/** For tests that call every route of every area, including new ones. */

/** Method and path, then who may call the route. Chat routes need a chat token. */
export type Route = [key: string, access: string];

export const allRoutes = (): Route[] =>
  findAreas(join(__dirname, 'areas')).flatMap(({ rpcRoutes = {}, httpRoutes = {} }) => [
    ...Object.entries(rpcRoutes).map(([path, { access }]): Route => [`POST ${path}`, access]),
    ...Object.keys(httpRoutes).map(
      (key): Route => [key, key.includes('/chat/') ? 'chat' : 'member'],
    ),
  ]);

/** For each param, the function that reads it, and the allowed choices if it has any. */
export const paramReaders = new Map<unknown, [reader: string, choices: unknown]>();

type Readers = Record<string, (...args: unknown[]) => unknown>;

/**
 * Wraps the readers of `kernel/params`, so that `paramReaders` notes every param that a route reads.
 */
export function watchReaders(readers: Readers): Readers {
  const entries = Object.entries(readers).map(([reader, read]) => [
    reader,
    (params: unknown, name: unknown, ...options: unknown[]) => {
      paramReaders.set(name, [reader, options[0]]);
      return read(params, name, ...options);
    },
  ]);
  return Object.fromEntries(entries);
}

/**
 * Lets `draw` choose each param when a route reads it. The params in `preset` are set from the
 * start.
 */
export function drawParams(draw: (name: string) => unknown, preset: () => string[] = () => []) {
  jest.spyOn(http, 'readJson').mockImplementation(async () => {
    const body: Record<string, unknown> = new Proxy(Object.create(null), {
      get(params, name) {
        if (typeof name === 'symbol' || name === 'then') return undefined;
        if (name === 'params') return body;
        if (!(name in params)) params[name] = draw(name);
        return params[name];
      },
      has: () => true,
    });
    for (const name of preset()) void body[name];
    return body;
  });
}
