/** @jest-environment node */
import { isRecord, record } from '@/utils/json';
import { allRoutes, drawParams, paramReaders, type Route } from './anyCall';
import { accountById } from './areas/accounts';
import { sendMessage as write } from './areas/chat/messages';
import { addDiamonds } from './areas/diamonds';
import { readBody } from './kernel/http';
import type { Account } from './kernel/world';
import { type LocalServer, startLocalServer } from './start';
import { post, send, sessionOf, signInAs } from './testClient';

jest.mock('./kernel/params', () =>
  jest
    .requireActual<typeof import('./anyCall')>('./anyCall')
    .watchReaders(jest.requireActual('./kernel/params')),
);

/** Two members with nothing in common. Each has a word that is only in their own name and texts. */
const BLOCKER = { id: 11, login: 'member', word: 'zuhura' };
const BLOCKED = { id: 17, login: 'verify', word: 'tumaini' };

type TestMember = typeof BLOCKER;

/** In these replies, the blocker may see whom they blocked. */
const OWN_BLOCKS = [
  'member POST /api/v1/community/member/:id',
  'member POST /api/v1/chat/conversations/direct',
  'member POST /api/v1/chat/conversations/group',
];

/** The fields that say which member made something. */
const MAKER =
  /^(by|from|\w*(user|employer|poster|organiser|host|creator|author|sender|maker|from)Id)$/i;

/** Yields every record in the state, with the path of the fields that lead to it. */
function* recordsIn(value: unknown, path = ''): Generator<[Record<string, unknown>, string]> {
  if (typeof value !== 'object' || value === null) return;
  if (isRecord(value)) yield [value, path];
  for (const [key, part] of Object.entries(value)) {
    yield* recordsIn(part, /^\d+$/.test(key) ? path : `${path}.${key}`);
  }
}

let server: LocalServer;
afterEach(async () => {
  jest.restoreAllMocks();
  await server.stop();
});

const accountOf = ({ id }: TestMember): Account => accountById(server.world, id) as Account;

/**
 * Makes a member the author of everything that members without a login did. One event keeps another
 * host, so that both members can discuss it.
 */
function addHistory({ id }: TestMember): void {
  const { chat: _, accounts: __, ...state } = server.world.state;
  for (const [entry, path] of recordsIn(state)) {
    // A company's own profile belongs to no member.
    if (path.endsWith('.employers')) continue;
    for (const [key, value] of Object.entries(entry)) {
      if (MAKER.test(key) && Number(value) > 100 && Number(value) < 120) entry[key] = id;
    }
  }
  Object.assign(state.events.list[0] ?? {}, { hostId: 101 });
}

function setName(member: TestMember): void {
  const { word } = member;
  Object.assign(accountOf(member), {
    name: `${word} B`,
    username: `${word}_b`,
    avatar: `/${word}`,
  });
}

function addWord(member: TestMember): void {
  const { id, word } = member;
  setName(member);
  for (const [entry] of recordsIn(server.world.state)) {
    for (const [key, value] of Object.entries(entry)) {
      const isTheirs = Object.keys(entry).some((field) => MAKER.test(field) && entry[field] === id);
      if (isTheirs && typeof value === 'string' && value.includes(' ')) {
        entry[key] = `${value} ${word}`;
      }
    }
  }
}

/** Joins the discussion of an event that is open to everyone, and writes a message there. */
async function joinDiscussion(member: TestMember): Promise<void> {
  const { world } = server;
  const ask = await signInAs(server, member.login);
  const [event] = world.state.events.list;
  const { data } = await ask(`/api/v1/community/event/${event?.id}/discussion`);
  const conversationId = Number(record(data).conversationId);
  const draft = {
    conversationId,
    clientMessageId: member.word,
    type: 'text',
    body: member.word,
  } as const;
  await write(world, accountOf(member), draft);
}

/** Returns the ids of everything that involves a member: the newest of each kind. */
function idsOf({ id }: TestMember): number[] {
  const kinds = new Map<string, number>();
  for (const [entry, path] of recordsIn(server.world.state)) {
    if (!Object.values(entry).includes(id)) continue;
    for (const [key, value] of Object.entries(entry)) {
      if (/id$/i.test(key) && typeof value === 'number') kinds.set(`${path}.${key}`, value);
    }
  }
  return [...new Set([id, ...kinds.values()])];
}

/**
 * Calls every route as each of the two members, with the ids of the other one. Returns the routes
 * whose replies showed the other member.
 */
async function findLeaks(isBlocked: boolean): Promise<string[]> {
  server = await startLocalServer({ port: 0, print: () => undefined });
  const { world } = server;
  addHistory(BLOCKER);
  addWord(BLOCKER);
  addWord(BLOCKED);
  for (const member of [BLOCKER, BLOCKED]) await joinDiscussion(member);
  addDiamonds(world, BLOCKED.id, 1_000, 'Enough to send some');
  const tokens: Record<string, string> = {};
  for (const { login } of [BLOCKER, BLOCKED]) {
    const token = await sessionOf(server, login);
    const { result } = await post(server, '/api/v1/auth/chat-token', '{}', token);
    tokens[login] = token;
    tokens[`${login} chat`] = String(record(record(result).data).chat_token);
  }
  const before = structuredClone(world.state);
  const matches = new Set<string>();
  let hasId = false;
  let hasParams = false;
  let draw = (_: string): unknown => undefined;
  drawParams((name) => {
    hasParams = true;
    return draw(name);
  });

  async function ask(
    [key, access]: Route,
    me: TestMember,
    other: TestMember,
    id: number,
    text: string,
    turn: number,
  ) {
    // Undo what the last call may have done: some sign out, change the name or remove the block.
    setName(me);
    world.state.limits = {};
    world.state.accounts.sessions = { ...before.accounts.sessions };
    world.state.chat.tokens = { ...before.chat.tokens };
    world.state.chat.blocks = isBlocked ? [{ by: BLOCKER.id, who: BLOCKED.id }] : [];
    const pick = (from: readonly unknown[]) => from[turn % from.length];
    draw = (name) => {
      const [reader = '', choices] = paramReaders.get(name) ?? [];
      if (['offset', 'limit', 'page'].includes(name)) return undefined;
      if (reader === 'choiceParam') return pick([...(choices as unknown[]), 'all']);
      if (/text/i.test(reader)) return text;
      if (!/id$/i.test(name)) return pick(reader ? [undefined, 7, 1] : [undefined, true, 'all']);
      hasId = true;
      return id;
    };
    const [method = '', pattern = ''] = key.split(' ');
    const token = tokens[access === 'chat' ? `${me.login} chat` : me.login];
    const path = pattern.replace(/:\w+/g, String(id));
    const body = method === 'GET' ? undefined : '{}';
    const reply = await readBody(await send(server, path, body, token, {}, method));
    if (reply.includes(other.word)) matches.add(`${me.login} ${key}`);
  }

  for (const [me, other] of [
    [BLOCKED, BLOCKER],
    [BLOCKER, BLOCKED],
  ] as const) {
    const ids = idsOf(other);
    const { email, phone } = accountOf(other);
    const words = `Habari ${me.word}`;
    const texts = ['', email, phone, words];
    for (const route of allRoutes().filter(([, access]) => access !== 'staff')) {
      hasId = route[0].includes(':');
      hasParams = false;
      await ask(route, me, other, other.id, '', 0);
      for (let turn = 1; hasParams && turn < 16; turn += 1) {
        await ask(route, me, other, other.id, texts[turn >> 2] ?? '', turn);
      }
      if (!hasId) continue;
      for (const [turn, id] of ids.entries()) await ask(route, me, other, id, words, turn);
    }
  }
  return [...matches].sort();
}

test('no route shows a blocked member and their blocker to each other', async () => {
  const routes = await findLeaks(true);
  expect(routes.filter((route) => !OWN_BLOCKS.includes(route))).toEqual([]);
});

test('the same calls show members to each other if neither has blocked the other', async () => {
  const routes = await findLeaks(false);
  const expected = [
    'member POST /api/v1/community/notifications',
    'verify GET /api/v1/chat/conversations/:id/members',
    'verify GET /api/v1/chat/conversations/:id/messages',
    'verify GET /api/v1/chat/people',
    'verify POST /api/career-tree',
    'verify POST /api/community-tasks/:id/detail',
    'verify POST /api/tasks/top-taskers',
    'verify POST /api/v1/community/event/:id/attendees',
    'verify POST /api/v1/community/event/:id/photos',
    'verify POST /api/v1/community/merchant/reviews',
    'verify POST /api/v1/community/missions',
    'verify POST /api/v1/community/public/events',
    'verify POST /api/v1/community/quizzes',
    'verify POST /api/v1/diamonds/lookup',
  ];
  expect(expected.filter((route) => !routes.includes(route))).toEqual([]);
});
