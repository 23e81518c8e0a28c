import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import { record, type Wire } from '@/utils/json';
import { pause } from '@/utils/pause';
import { callerOf, SESSION_MS } from './areas/accounts';
import { type Area, callList, catchUp } from './kernel/area';
import { type Fault, Faults } from './kernel/faults';
import { cookieOf, HttpFailure, readJson, sendJson, tokenOf } from './kernel/http';
import { pictureRoutes } from './kernel/pictures';
import { isPlain, setPlain } from './kernel/plain';
import { callIdOf, Repeats } from './kernel/repeats';
import {
  accessTo,
  type Call,
  type HttpRoute,
  Refusal,
  RouteFinder,
  type RpcRoute,
} from './kernel/routes';
import { StaticApp } from './kernel/static';
import type { World } from './kernel/world';

/** Pages from any origin, such as a sandboxed one, may load these libraries. */
const OPEN_PATH = '/web/static/';

/**
 * Clients must close an idle connection before the server does: a call that is sent just as the
 * server closes it would be lost.
 */
const MAX_IDLE_MS = 10 * 60_000;

const HANG_UP_CODES = ['ECONNRESET', 'ERR_STREAM_PREMATURE_CLOSE'];

interface ServerOptions {
  world: World;
  areas: Area[];
  /** The folder of the exported app. If undefined, the server has only its routes. */
  app?: string;
  /** Handles everything in a `POST /_local` except faults. */
  runTestCommands(commands: Wire): void;
}

export function createLocalServer({ world, areas, app, runTestCommands }: ServerOptions): Server {
  const faults = new Faults();
  const repeats = new Repeats();
  const rpcRoutes = new RouteFinder<RpcRoute>(areas.map(({ rpcRoutes = {} }) => rpcRoutes));
  const httpRoutes = new RouteFinder<HttpRoute>([
    pictureRoutes,
    ...areas.map(({ httpRoutes = {} }) => httpRoutes),
  ]);
  const staticApp = app ? new StaticApp(app) : undefined;

  async function answer(request: IncomingMessage, response: ServerResponse): Promise<void> {
    // The app takes the current time from this header.
    response.setHeader('Date', new Date(world.now()).toUTCString());
    const method = request.method ?? 'GET';
    const path = (request.url ?? '/').split('?')[0] ?? '/';
    const isAllowed = path.startsWith(OPEN_PATH) || allowOrigin(request, response);
    if (!isAllowed) throw new HttpFailure(403, 'This page is not allowed to call the server.');
    if (method === 'OPTIONS') {
      response.writeHead(204).end();
      return;
    }
    if (path === '/_local' && method === 'GET') {
      response.setHeader('Content-Type', 'text/plain; charset=utf-8');
      response.end(callList([{ name: 'pictures', httpRoutes: pictureRoutes }, ...areas]));
      return;
    }
    if (path === '/_local' && method === 'POST') {
      const commands = await readJson(request);
      const { unmet } = faults;
      if (commands.faults || commands.reset) faults.replace(commands.faults);
      if (commands.plain !== undefined || commands.reset) setPlain(commands.plain === true);
      // Otherwise, a browser would repeat a lost call on each connection that is still open.
      if (isPlain()) server.closeIdleConnections();
      runTestCommands(commands);
      sendJson(response, 200, { ok: true, unmet });
      return;
    }
    const fault = faults.take(path, callIdOf(request));
    if (fault && (await applyFault(fault, request, response))) return;
    await repeats.once(request, response, () =>
      runRoute(method, path, request, response).catch((error) =>
        sendFailure(error, request, response),
      ),
    );
  }

  async function runRoute(
    method: string,
    path: string,
    request: IncomingMessage,
    response: ServerResponse,
  ): Promise<void> {
    const call = callOf(world, request, response);
    const { lastId } = world.state;
    // Write the state now if this call may have changed it. The app sends an idempotency key with
    // every change, and new records, such as a payment that has arrived, raise `lastId`. Smaller
    // changes are written with the next one.
    const saveState = () => world.save(Boolean(callIdOf(request)) || world.state.lastId !== lastId);
    const httpMatch = httpRoutes.find(`${method} ${path}`);
    if (httpMatch) {
      await httpMatch.route({ ...call, pathParams: httpMatch.pathParams }, request, response);
      void saveState();
      return;
    }
    if (method === 'POST') {
      const rpcMatch = rpcRoutes.find(path);
      const access = accessTo(path, rpcMatch?.route);
      if (refuseWithoutAccess(access, call, response)) return;
      if (!rpcMatch) {
        sendError(response, 404, 'werkzeug.exceptions.NotFound', 'There is no such route.');
        return;
      }
      const body = await readJson(request);
      // Check again: while the body arrived, the session may have ended or the caller's record may
      // have been replaced.
      const newCall = callOf(world, request, response);
      if (refuseWithoutAccess(access, newCall, response)) return;
      catchUp(areas, world);
      const result = await resultOf(
        rpcMatch.route,
        { ...newCall, pathParams: rpcMatch.pathParams },
        record(body.params),
      );
      // Save before replying: a payment that a member has seen must not be lost if the process
      // ends.
      await saveState();
      sendResult(response, result);
      return;
    }
    if (!staticApp || (method !== 'GET' && method !== 'HEAD'))
      throw new HttpFailure(404, 'Not found');
    staticApp.serve(path, request, response);
  }

  const server = createServer((request, response) => {
    // On a reused connection, a browser automatically repeats a call that got no reply.
    if (isPlain()) response.shouldKeepAlive = false;
    answer(request, response).catch((error) => sendFailure(error, request, response));
  });
  server.keepAliveTimeout = MAX_IDLE_MS;
  return server;
}

function sendFailure(
  error: NodeJS.ErrnoException,
  request: IncomingMessage,
  response: ServerResponse,
): void {
  request.resume();
  const hasHungUp = HANG_UP_CODES.includes(error.code ?? '');
  if (response.headersSent || hasHungUp) {
    response.destroy();
    return;
  }
  if (!(error instanceof HttpFailure)) console.error('[server]', request.url, error);
  const status = error instanceof HttpFailure ? error.status : 500;
  const message = error instanceof HttpFailure ? error.message : 'Something went wrong.';
  sendError(response, status, 'odoo.exceptions.UserError', message);
}

/**
 * Makes a call fail as a test has asked. Returns false if the server still has to handle the call.
 */
async function applyFault(
  { delayMs, drop, status, body, ...rest }: Fault,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<boolean> {
  if (delayMs) await pause(delayMs);
  if (drop === true) request.socket.destroy();
  else if (status !== undefined || body !== undefined)
    sendJson(response, status ?? 200, body ?? {});
  else if ('result' in rest) sendResult(response, rest.result);
  else {
    if (drop) response.end = () => response.destroy();
    return false;
  }
  return true;
}

/** Refuses callers without access, and returns whether it did. */
function refuseWithoutAccess(
  access: RpcRoute['access'],
  { caller }: Call,
  response: ServerResponse,
): boolean {
  if (access === 'anyone') return false;
  if (!caller) {
    sendError(response, 200, 'odoo.http.SessionExpiredException', 'Session expired');
    return true;
  }
  if (access === 'member' || caller.isSystem) return false;
  sendResult(response, { success: false, error: 'access_denied', message: 'Staff only.' });
  return true;
}

async function resultOf(route: RpcRoute, call: Call, params: Wire): Promise<unknown> {
  try {
    return await route.run(call, params);
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    const { code, message, details } = error;
    return { success: false, error: code, ...(message && { message }), ...details };
  }
}

function callOf(world: World, request: IncomingMessage, response: ServerResponse): Call {
  const token = tokenOf(request);
  const caller = token ? callerOf(world, token) : undefined;
  return {
    world,
    origin: `http://${request.headers.host}`,
    pathParams: {},
    token: caller && token,
    caller,
    device: request.headers['user-agent']?.slice(0, 300) ?? '',
    address: request.socket.remoteAddress?.replace('::ffff:', '') ?? '',
    setSession(newToken) {
      // Another tab may have signed in a different account.
      if (!newToken && cookieOf(request) !== token) return;
      const maxAge = newToken ? SESSION_MS / 1000 : 0;
      response.setHeader(
        'Set-Cookie',
        `session_id=${newToken ?? ''}; Path=/; Max-Age=${maxAge}; HttpOnly; SameSite=Lax`,
      );
    },
  };
}

/** Allows only the app that this server serves, and pages from this machine. */
function allowOrigin(request: IncomingMessage, response: ServerResponse): boolean {
  const { origin, host = '' } = request.headers;
  // Another site can make its host name point to this server, but not an IP address.
  if (!/^(localhost|[\d.]+|\[[\da-f:]+\])(:\d+)?$/i.test(host)) return false;
  if (!origin || origin === `http://${host}`) return true;
  if (!/^http:\/\/(localhost|127\.0\.0\.1)(:\d+)?$/.test(origin)) return false;
  response.setHeader('Access-Control-Allow-Origin', origin);
  response.setHeader('Access-Control-Allow-Credentials', 'true');
  response.setHeader(
    'Access-Control-Allow-Headers',
    'content-type, authorization, idempotency-key',
  );
  response.setHeader('Access-Control-Allow-Methods', 'GET, POST, PUT, PATCH, DELETE');
  response.setHeader('Vary', 'Origin');
  return true;
}

function sendResult(response: ServerResponse, result: unknown): void {
  sendJson(response, 200, { jsonrpc: '2.0', id: null, result: result ?? null });
}

function sendError(response: ServerResponse, status: number, name: string, message: string): void {
  const error = { code: status === 200 ? 100 : status, message, data: { name, message } };
  sendJson(response, status, { jsonrpc: '2.0', id: null, error });
}
