/** @jest-environment node */
import crypto from 'node:crypto';
import { record } from '@/utils/json';
import { allRoutes, drawParams, paramReaders, type Route } from './anyCall';
import type { State } from './kernel/world';
import { type LocalServer, startLocalServer } from './start';
import { post, send, sessionOf } from './testClient';

/** Values that the app never sends, as JSON. */
const ODD_VALUES = [
  'null',
  '[]',
  '{}',
  '[[null]]',
  'true',
  '""',
  '-1',
  '0.5',
  '1e999',
  '9007199254740993',
  '"__proto__"',
  '"2024-02-31"',
  `"${'x'.repeat(6_000)}"`,
  '{"toString":null,"length":-1}',
  '{"__proto__":{"isSystem":true}}',
];
const TEXTS = ['a', '12', 'member@example.com', '0712345678', '1990-01-31', 'https://tiktok.com/1'];
const OTHER_VALUES = ['true', '[12]', '["Music"]', '[{"id":1}]', '"R0lGODlhAQABAAAAACw="'];

/** Valid params for routes that refuse nearly all random ones. */
const VALID_PARAMS: Record<string, Record<string, unknown>> = {
  '/api/agent/referral/register': { agent_code: 'KARIBU12' },
  '/api/v1/community/earn/handle': { platform: 'tiktok', handle: 'me' },
  '/api/v1/community/earn/engagement/submit': {
    post_url: 'https://tiktok.com/1',
    screenshot: 'R0lGODlh',
  },
  '/api/v1/community/me/update': {
    first_name: 'W',
    username: 'wk_1',
    dob: '1990-01-31',
    interests: ['Music'],
    gender: 'female',
  },
  '/api/v1/community/people': { interests: ['Music'], city: 'Nairobi', age_min: 18, limit: 5 },
  '/api/v1/community/quiz/submit': { attempt_id: 1, answers: [{ question_id: 1, answer_id: 1 }] },
  '/api/v1/community/redeem': { offer_id: 6201, idempotency_key: 'k', scan_token: null },
  '/api/v1/community/scan': { qr_payload: 'nyota-hair-beauty-counter' },
  '/api/v1/community/settings/update': { showLocation: 'city' },
  '/api/v1/diamonds/lookup': { query: 'friend@example.com' },
  '/api/v1/diamonds/send': { recipient_id: 12, amount: 5, idempotency_key: 'k', expiry_days: 1 },
};

jest.mock('./kernel/params', () =>
  jest
    .requireActual<typeof import('./anyCall')>('./anyCall')
    .watchReaders(jest.requireActual('./kernel/params')),
);

const routes = allRoutes();

let server: LocalServer;
const tokens: Record<string, string> = {};
/**
 * The state before the tests. Some calls sign out, so each call starts with these sessions again.
 */
let before: State;
let seedJson: string;
/** Seed of the pseudo-random choices, which are the same in every run. */
let luck = 1;
const pickFrom = <T>(from: T[]): T | undefined => {
  luck = (luck * 48_271) % 2_147_483_647;
  return from[luck % from.length];
};
/** Returns the value of a param when a route reads it. */
let draw: (name: string) => unknown;
/** The params that the next call has from the start, for routes that loop over all of them. */
let presetNames: string[] = [];
const failures = jest.spyOn(console, 'error').mockImplementation(() => undefined);

beforeAll(async () => {
  server = await startLocalServer({ port: 0, print: () => undefined });
  for (const login of ['member', 'staff']) tokens[login] = await sessionOf(server, login);
  const { result } = await post(server, '/api/v1/auth/chat-token', '{}', tokens.member);
  tokens.chat = String(record(record(result).data).chat_token);
  before = structuredClone(server.world.state);
  seedJson = JSON.stringify(before);

  drawParams(
    (name) => draw(name),
    () => presetNames,
  );
  // Hashing passwords would take most of the time.
  jest.spyOn(crypto, 'scryptSync').mockReturnValue(Buffer.alloc(32));
});

afterAll(async () => {
  jest.restoreAllMocks();
  await server.stop();
});

/** Returns a value that a route will probably accept, as JSON. */
function usualValue(name: string): string {
  const [reader = '', choices] = paramReaders.get(name) ?? [];
  if (reader === 'choiceParam') return JSON.stringify(pickFrom(choices as unknown[]));
  if (/text|secret/i.test(reader)) return JSON.stringify(pickFrom(TEXTS));
  if (!reader && pickFrom([true, false])) return String(pickFrom(OTHER_VALUES));
  // The ids that the seeds have under the same name, and a few others.
  const field = name.replace(/_(\w)/g, (_, letter) => letter.toUpperCase());
  const ids = seedJson.matchAll(new RegExp(`"${field}":(\\d+)`, 'g'));
  return String(pickFrom([...[...ids].map(([, id]) => id), 1, 5, 700, 4001, 6001]));
}

/**
 * Calls a route, and returns the params that it read with their values. Throws if the server
 * failed.
 */
async function call([key, access]: Route, preset: Record<string, string> = {}) {
  const { state } = server.world;
  state.limits = {};
  state.accounts.sessions = { ...before.accounts.sessions };
  state.chat.tokens = { ...before.chat.tokens };
  const params: Record<string, string> = {};
  const valueFor = (name: string): string => {
    params[name] = preset[name] ?? usualValue(name);
    return params[name];
  };
  presetNames = Object.keys(preset);
  draw = (name) => JSON.parse(valueFor(name));
  const [method = '', pattern = ''] = key.split(' ');
  const path = pattern.replace(/:(\w+)/g, (_, name) =>
    encodeURIComponent(valueFor(name).replaceAll('"', '')),
  );
  const body = method === 'GET' ? undefined : '{}';
  const reply = await send(server, path, body, tokens[access] ?? tokens.member, {}, method);
  reply.resume();
  if (Number(reply.statusCode) < 500) return params;
  const why = failures.mock.lastCall?.at(-1);
  throw new Error(`${key} with ${JSON.stringify(params)}: ${why?.stack ?? why}`);
}

test.each(routes)('%s replies or refuses, whatever it is sent', async (...route) => {
  // Find the params that get a call furthest. Then replace each of them with every odd value.
  const validEntries = Object.entries(VALID_PARAMS[route[0].replace('POST ', '')] ?? {});
  let best = Object.fromEntries(validEntries.map(([name, value]) => [name, JSON.stringify(value)]));
  luck = 1;
  for (let guess = 0; guess < 10; guess += 1) {
    const entries = Object.entries(best).filter(() => pickFrom([true, true, false]));
    const params = await call(route, Object.fromEntries(entries));
    if (Object.keys(params).length >= Object.keys(best).length) best = params;
  }
  for (const name of Object.keys(best)) {
    for (const odd of ODD_VALUES) await call(route, { ...best, [name]: odd });
  }
  expect(Object.prototype).not.toHaveProperty('isSystem');
});

test('no odd value was saved that makes another route fail', async () => {
  for (const route of routes) for (let time = 0; time < 3; time += 1) await call(route);
  const { state } = server.world;
  expect(JSON.parse(JSON.stringify(state))).toEqual(state);
  const { entries } = state.diamonds;
  expect(entries.every(({ amount, left }) => Number.isInteger(amount) && left >= 0)).toBe(true);
});
