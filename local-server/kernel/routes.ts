import type { IncomingMessage, ServerResponse } from 'node:http';
import type { Wire } from '@/utils/json';
import { HttpFailure } from './http';
import type { Account, World } from './world';

/** What a route gets besides its params. */
export interface Call {
  world: World;
  /** Scheme and host under which the caller reached this server. */
  origin: string;
  /** The variable parts of the path, decoded. */
  pathParams: Readonly<Record<string, string>>;
  /** The request's session, if it is valid. */
  token: string | undefined;
  caller: Account | undefined;
  /** What the caller's browser or phone calls itself, and its IP address. */
  device: string;
  address: string;
  /** Sets the browser's session cookie, or deletes it. */
  setSession(token: string | undefined): void;
}

export interface MemberCall extends Call {
  caller: Account;
  token: string;
}

/** A route that is called with JSON-RPC. */
export interface RpcRoute {
  access: 'anyone' | 'member' | 'staff';
  /** Returns the result, or a promise of it. */
  run(call: Call, params: Wire): unknown;
}

type MemberRun = (call: MemberCall, params: Wire) => unknown;

export const anyone = (run: RpcRoute['run']): RpcRoute => ({ access: 'anyone', run });
export const member = (run: MemberRun): RpcRoute => ({ access: 'member', run });
export const staff = (run: MemberRun): RpcRoute => ({ access: 'staff', run });

/** By path, with variable parts written ":id". */
export type RpcRoutes = Record<string, RpcRoute>;

/** Only staff can call routes under these paths, so a new one can't miss the check. */
const STAFF_PATHS = ['/admin/', '/api/admin/', '/api/v1/admin/', '/api/spec/', '/api/qa/'];

export const accessTo = (path: string, route?: RpcRoute): RpcRoute['access'] =>
  STAFF_PATHS.some((start) => path.startsWith(start)) ? 'staff' : (route?.access ?? 'anyone');

/**
 * A plain HTTP route ("GET /media/:name"), which reads the request and writes the response itself.
 */
export interface HttpRoute {
  (call: Call, request: IncomingMessage, response: ServerResponse): void | Promise<void>;
  /** By default, everybody who knows the address can open it. */
  access?: 'member';
}

/** A plain HTTP route for signed-in members. */
export const membersOnly = (
  run: (call: MemberCall, ...http: [IncomingMessage, ServerResponse]) => Promise<void>,
): HttpRoute =>
  Object.assign<HttpRoute, Pick<HttpRoute, 'access'>>(
    (call, ...http) => {
      if (!call.caller) throw new HttpFailure(401, 'Sign in first.');
      return run(call as MemberCall, ...http);
    },
    { access: 'member' },
  );

export type HttpRoutes = Record<string, HttpRoute>;

/**
 * Throw this to refuse a call. Most routes then reply with `success: false`, the code in `error`,
 * and the text for the member in `message`.
 */
export class Refusal extends Error {
  constructor(
    readonly code: string,
    message = '',
    readonly details: Record<string, unknown> = {},
  ) {
    super(message);
  }
}

/** Finds a route by its path. Each variable part matches one segment. */
export class RouteFinder<T> {
  private readonly exactRoutes = new Map<string, T>();
  private readonly patterns: { parts: string[]; route: T }[] = [];

  /** Throws if two areas have a route for the same path, so the server doesn't start. */
  constructor(areaRoutes: Record<string, T>[]) {
    const shapes = new Set<string>();
    for (const [path, route] of areaRoutes.flatMap((routes) => Object.entries(routes))) {
      const shape = path.replace(/:\w+/g, ':');
      if (shapes.has(shape)) throw new Error(`Two routes for ${path}`);
      shapes.add(shape);
      if (shape === path) this.exactRoutes.set(path, route);
      else this.patterns.push({ parts: path.split('/'), route });
    }
  }

  find(path: string): { route: T; pathParams: Record<string, string> } | undefined {
    const exactRoute = this.exactRoutes.get(path);
    if (exactRoute) return { route: exactRoute, pathParams: {} };
    const parts = path.split('/');
    for (const pattern of this.patterns) {
      const values = match(pattern.parts, parts);
      if (values) return { route: pattern.route, pathParams: values };
    }
    return undefined;
  }
}

function match(pattern: string[], parts: string[]): Record<string, string> | undefined {
  if (pattern.length !== parts.length) return undefined;
  const values: Record<string, string> = {};
  for (const [index, expected] of pattern.entries()) {
    const part = parts[index] ?? '';
    if (expected.startsWith(':')) {
      const value = decode(part);
      if (!value) return undefined;
      values[expected.slice(1)] = value;
    } else if (expected !== part) return undefined;
  }
  return values;
}

function decode(part: string): string | undefined {
  try {
    return decodeURIComponent(part);
  } catch {
    return undefined;
  }
}
