/** @jest-environment node */
import type { LiveMessage } from '@/api/chat';
import { chatSocket } from '@/api/chatSocket';
import { ReadFailed } from '@/utils/failure';
import { pause } from '@/utils/pause';
import { OpenConversation, THREAD } from './conversation';
import type { ThreadMessage } from './threadMessage';

/**
 * A member writes in a busy group, leaves it and comes back. The connection drops, requests and
 * replies get lost, and the server stores some texts without a reply. Each text has to arrive once,
 * in the right order, even if the member often writes the same.
 */

const ME = 11;

type Handler = (payload: object) => void;

interface Text {
  clientMessageId: string;
  body: string;
}

const TIMEOUT = { error: { code: 'TIMEOUT' } };
const never = () => new Promise<never>(() => {});

/** One connection. If it drops, only the first messages on their way still arrive. */
const newConnection = () => ({
  cuts: new Set<() => void>(),
  isCut: false,
  isLost: false,
  lastAt: 0,
});

/** Ids are never used again, not even in the next story. */
let lastId = 0;

/** The connection to the chat service, and the messages that the service has stored. */
class FakeService {
  state = 'idle';
  isSilent = false;
  readonly stored: LiveMessage[] = [];
  readonly states = new Set<(state: string) => void>();
  readonly handlers = new Map<string, Set<Handler>>();
  private connection = newConnection();
  private cutAt = 0;

  constructor(
    private readonly roll: (max: number) => number,
    /** Whether the history has the `clientMessageId`s. */
    private readonly keepsNames: boolean,
  ) {}

  connect(): void {
    if (this.state === 'ready' || this.isGone()) return;
    this.connection = newConnection();
    this.setState('ready');
    this.emit('connection:ready', {});
  }

  cut(): void {
    if (this.state !== 'ready') return;
    this.cutAt = Date.now();
    this.setState('offline');
    this.connection.isCut = true;
    for (const end of this.connection.cuts) end();
  }

  /** No phone reconnects faster than this. */
  private isGone = (): boolean => Date.now() - this.cutAt < 500;

  private setState(state: string): void {
    this.state = state;
    for (const listener of [...this.states]) listener(state);
  }

  emit(event: string, payload: object): void {
    for (const handler of [...(this.handlers.get(event) ?? [])]) handler(payload);
  }

  async send(text: Text): Promise<object> {
    if (this.state !== 'ready') return { error: { code: 'OFFLINE' } };
    const isCut = new Promise<object>((done) => this.connection.cuts.add(() => done(TIMEOUT)));
    return Promise.race([isCut, pause(15_000).then(() => TIMEOUT), this.deliver(text)]);
  }

  private async deliver({ clientMessageId, body }: Text): Promise<object> {
    const { connection, isSilent } = this;
    connection.lastAt = Math.max(connection.lastAt, Date.now() + this.roll(200));
    await pause(connection.lastAt - Date.now());
    connection.isLost ||= connection.isCut && this.roll(10) < 6;
    if (connection.isLost) return never();
    const message = this.store(ME, clientMessageId, body);
    await pause(this.roll(200));
    if (isSilent || connection.isCut) return never();
    this.emit('chat:message:new', message);
    return { messageId: message.id };
  }

  private store(senderId: number, clientMessageId: string, body: string): LiveMessage {
    lastId += 1;
    const id = lastId;
    const about = { id, messageId: id, conversationId: 4001, senderId };
    const createdAt = new Date().toISOString();
    const message = { ...about, clientMessageId, body, createdAt };
    this.stored.push(message);
    return message;
  }

  othersWrite(count: number): void {
    for (let index = 0; index < count; index += 1) {
      const message = this.store(12, `o${index}`, 'Sawa');
      if (this.state === 'ready') this.emit('chat:message:new', message);
    }
  }

  async page(before = Infinity, limit = 30): Promise<object> {
    const isGone = this.isGone();
    await pause(this.roll(800));
    const older = this.stored.filter(({ id }) => id < before);
    const messages = older
      .slice(-limit)
      .map(({ clientMessageId, ...message }) =>
        this.keepsNames ? { ...message, clientMessageId } : message,
      );
    await pause(this.roll(800));
    if (isGone) throw new ReadFailed('Connection lost.');
    return { messages, nextBefore: older.length > limit ? messages[0]?.id : undefined };
  }
}

let mockService: FakeService;
jest.mock('@/api/chat', () => ({
  ...jest.requireActual('@/api/chat'),
  getChatIdentity: async () => ({ userId: 11 }),
  knownChatUserId: () => 11,
  markRead: async () => undefined,
  loadHistory: (_: string, before?: number, limit?: number) => mockService.page(before, limit),
}));

beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(chatSocket, 'connect').mockResolvedValue();
  jest.spyOn(chatSocket, 'getState').mockImplementation(() => mockService.state as 'ready');
  jest
    .spyOn(chatSocket, 'send')
    .mockImplementation((message) => mockService.send(message as never));
  jest.spyOn(chatSocket, 'onState').mockImplementation((listener) => {
    const { states } = mockService;
    states.add(listener as (state: string) => void);
    return () => void states.delete(listener as (state: string) => void);
  });
  jest.spyOn(chatSocket, 'on').mockImplementation((event, handler) => {
    const handlers = mockService.handlers.get(event) ?? new Set();
    mockService.handlers.set(event, handlers.add(handler as Handler));
    return () => void handlers.delete(handler as Handler);
  });
});

/** Returns the same numbers in each run. */
function dice(seed: number): (max: number) => number {
  let last = seed * 7919;
  return (max) => {
    last = (last * 1_103_515_245 + 12_345) % 2 ** 31;
    return Math.floor((last / 2 ** 31) * max);
  };
}

const isPending = ({ id, failed }: ThreadMessage) => id < 0 && !failed;

async function tellStory(seed: number) {
  const roll = dice(seed);
  const passTime = (ms: number) => jest.advanceTimersByTimeAsync(ms);
  const service = new FakeService(roll, seed % 3 === 0);
  mockService = service;
  const open = () => {
    const talk = new OpenConversation('4001', THREAD);
    return { talk, leave: talk.open() };
  };
  let chat = open();
  service.connect();
  const written: string[] = [];
  let wasPendingOffline = false;
  for (let step = 0; step < 25; step += 1) {
    const action = roll(100);
    if (action < 40) {
      const text = roll(2) ? 'Sawa' : `Text ${written.length}`;
      written.push(text);
      void chat.talk.send(text);
    } else if (action < 44) {
      const failed = chat.talk.get().messages.find((one) => one.failed);
      if (failed) void chat.talk.send(failed.text, failed.clientMessageId);
    } else if (action < 48) service.othersWrite(roll(60));
    else if (action < 57) service.cut();
    else if (action < 72) service.connect();
    else if (action < 82) service.isSilent = !service.isSilent;
    else {
      chat.leave();
      await passTime(roll(2) * 300);
      chat = open();
    }
    await passTime([5, 50, 300, 4000][roll(4)] ?? 0);
    if (service.state === 'offline') wasPendingOffline ||= chat.talk.get().messages.some(isPending);
  }
  service.isSilent = false;
  await passTime(500);
  service.connect();
  await passTime(200_000);
  const shown = chat.talk.get().messages.map(({ id, text }) => `${id} ${text}`);
  chat.leave();
  return { seed, written, wasPendingOffline, shown, stored: service.stored };
}

test('delivers each text once and in order, however often the connection drops or the page closes', async () => {
  for (let seed = 1; seed <= 400; seed += 1) {
    const { stored, ...story } = await tellStory(seed);
    expect(story).toEqual({
      seed,
      written: stored.filter(({ senderId }) => senderId === ME).map(({ body }) => body),
      wasPendingOffline: false,
      shown: stored.slice(-story.shown.length).map(({ id, body }) => `${id} ${body}`),
    });
  }
});
