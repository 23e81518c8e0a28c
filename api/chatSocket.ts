import type { Socket } from 'socket.io-client';
import { isRecord, readJson } from '../utils/json';
import { Store } from '../utils/store';
import { within } from '../utils/within';
import { account } from './account';
import {
  forgetChatIdentity,
  getChatIdentity,
  type LiveMessage,
  SOCKET_PATH,
  SOCKET_URL,
} from './chat';
import type { Id } from './methods/row';

type ChatState = 'idle' | 'connecting' | 'ready' | 'offline';

interface InConversation {
  conversationId: Id;
}

/** What the server tells. */
interface ChatEvents {
  /** The line is up, for the first time or again: ask for what was missed meanwhile. */
  'connection:ready': unknown;
  'connection:error': unknown;
  'chat:message:new': LiveMessage;
  'chat:message:read': InConversation & { upTo?: number };
  'chat:message:delivered': InConversation & { messageId: number };
  'chat:message:deleted': InConversation & { messageId: number };
  'chat:typing:start': InConversation;
  'chat:typing:stop': InConversation;
}

interface OutgoingMessage {
  conversationId: string;
  /** The same one again repeats a message instead of sending a second. */
  clientMessageId: string;
  type: 'text' | 'sticker' | 'share';
  body?: string;
  replyToId?: number;
  meta?: object;
}

export interface ChatSendResult {
  messageId?: number;
  /** "OFFLINE", "TIMEOUT" and "NO_ACK" are made here; others come from the server. */
  error?: { code: string; message?: string };
}

/** Without an acknowledgement the message may have arrived all the same. */
export const mayHaveArrived = (error: ChatSendResult['error']): boolean =>
  error?.code === 'TIMEOUT' || error?.code === 'NO_ACK';

type Handler = (payload: never) => void;

const HEARTBEAT_MS = 25_000;
const ACKNOWLEDGED_MS = 15_000;
const SHORTEST_PAUSE_MS = 1_000;
const LONGEST_PAUSE_MS = 10_000;
/** A server that refuses is asked less and less often. */
const LONGEST_REFUSED_MS = 60_000;

/** The one live line to the chat service. Subscriptions outlive its connections. */
export class ChatSocket {
  private readonly state = new Store<ChatState>('idle');
  private readonly handlers = new Map<string, Set<Handler>>();
  private socket: Socket | undefined;
  private attempt: Promise<void> | undefined;
  /** Goes up with every `disconnect`, which ends the attempts that are still under way. */
  private ends = 0;
  private heartbeat: ReturnType<typeof setInterval> | undefined;
  private reopening: ReturnType<typeof setTimeout> | undefined;
  private pause = SHORTEST_PAUSE_MS;

  getState = (): ChatState => this.state.get();

  /** Calls the handler at once with the state of now; the answer ends the subscription. */
  onState(handler: (state: ChatState) => void): () => void {
    return this.state.subscribe(handler);
  }

  on<E extends keyof ChatEvents>(event: E, handler: (payload: ChatEvents[E]) => void): () => void {
    const known = this.handlers.get(event);
    const handlers = known ?? new Set<Handler>();
    if (!known) {
      this.handlers.set(event, handlers);
      if (this.socket) this.attach(this.socket, event);
    }
    // A wrapper of its own, so that the same function may subscribe twice.
    const own: Handler = (payload) => handler(payload);
    handlers.add(own);
    return () => {
      handlers.delete(own);
    };
  }

  /** Ends when the connection is on its way; "connection:ready" tells when it is up. */
  connect(): Promise<void> {
    if (this.attempt) return this.attempt;
    // On a slow line the connection takes a while; asking again must not start it over.
    const isComing = this.socket?.active && this.getState() === 'connecting';
    if (this.socket?.connected || isComing) return Promise.resolve();
    const attempt = this.open().finally(() => {
      if (this.attempt === attempt) this.attempt = undefined;
    });
    this.attempt = attempt;
    return attempt;
  }

  /** Ends when the line is up, or when it has taken too long; then `send` says so. */
  async ready(): Promise<void> {
    await this.connect();
    let end = () => {};
    const up = new Promise<void>((done) => {
      end = this.onState((state) => state === 'ready' && done());
    });
    await within(up, ACKNOWLEDGED_MS, undefined).finally(end);
  }

  disconnect(): void {
    this.ends += 1;
    this.attempt = undefined;
    this.pause = SHORTEST_PAUSE_MS;
    this.close();
    this.become('idle');
  }

  /** Never fails. After "TIMEOUT" the message may have arrived all the same. */
  send(message: OutgoingMessage): Promise<ChatSendResult> {
    const { socket } = this;
    if (!socket?.connected) return Promise.resolve({ error: { code: 'OFFLINE' } });
    return new Promise((done) => {
      // The library also ends the wait when the connection drops: no answer can come then.
      socket
        .timeout(ACKNOWLEDGED_MS)
        .emit('chat:message:send', message, (late: Error | null, answer: unknown) => {
          if (late) done({ error: { code: 'TIMEOUT' } });
          else done(isRecord(answer) ? answer : { error: { code: 'NO_ACK' } });
        });
    });
  }

  /** Dropped without a word while there is no connection. */
  emit(event: string, payload?: object): void {
    if (this.socket?.connected) this.socket.emit(event, ...(payload ? [payload] : []));
  }

  markRead(conversationId: Id): void {
    this.emit('chat:message:read', { conversationId });
  }

  typing(conversationId: Id, on: boolean): void {
    this.emit(on ? 'chat:typing:start' : 'chat:typing:stop', { conversationId });
  }

  private async open(): Promise<void> {
    const { ends } = this;
    this.become('connecting');
    try {
      const [{ token }, { io }] = await Promise.all([
        getChatIdentity(),
        import('socket.io-client'),
      ]);
      if (ends === this.ends) this.begin(io, token);
    } catch (error) {
      if (ends === this.ends) {
        this.become('offline');
        this.reopenLater();
      }
      throw error;
    }
  }

  private begin(io: typeof import('socket.io-client').io, first: string): void {
    this.close();
    let token = first;
    let asked = 0;
    const socket = io(SOCKET_URL, {
      path: SOCKET_PATH,
      forceNew: true,
      transports: ['websocket', 'polling'],
      tryAllTransports: true,
      reconnectionDelay: SHORTEST_PAUSE_MS,
      reconnectionDelayMax: LONGEST_PAUSE_MS,
      timeout: 15_000,
      // Asked at every connection. Without a fresh token the last one has to do.
      auth: async (give) => {
        asked += 1;
        const mine = asked;
        await getChatIdentity().then(
          (identity) => {
            token = identity.token;
          },
          () => undefined,
        );
        // Late, it would introduce the phone a second time over the next connection.
        if (mine === asked) give({ token });
      },
    });
    this.socket = socket;
    this.follow(socket);
    for (const event of this.handlers.keys()) this.attach(socket, event);
    this.heartbeat = setInterval(() => this.beat(), HEARTBEAT_MS);
  }

  private follow(socket: Socket): void {
    const down = () => {
      if (this.socket !== socket) return;
      this.become('offline');
      // The library comes back by itself, but not when the connection was ended on purpose.
      if (socket.active) return;
      forgetChatIdentity();
      this.reopenLater();
    };
    socket.on('connection:ready', () => this.become('ready'));
    socket.on('connection:error', () => socket.disconnect());
    socket.on('disconnect', down);
    socket.on('connect_error', down);
  }

  private reopenLater(): void {
    clearTimeout(this.reopening);
    // Not to the millisecond: a server that restarts would meet all phones at once.
    const pause = this.pause * (0.75 + Math.random() / 2);
    this.pause = Math.min(this.pause * 2, LONGEST_REFUSED_MS);
    this.reopening = setTimeout(() => {
      this.connect().catch(() => undefined);
    }, pause);
  }

  private beat(): void {
    if (!this.socket?.connected) return;
    this.socket.emit('presence:update');
    this.pause = SHORTEST_PAUSE_MS;
  }

  private close(): void {
    clearInterval(this.heartbeat);
    clearTimeout(this.reopening);
    const { socket } = this;
    this.socket = undefined;
    socket?.disconnect();
  }

  private attach(socket: Socket, event: string): void {
    socket.on(event, (sent: unknown) => {
      const payload = readJson(JSON.stringify(sent));
      for (const handler of [...(this.handlers.get(event) ?? [])]) {
        try {
          handler(payload as never);
        } catch (error) {
          console.warn(`[chat] a handler of ${event} failed:`, error);
        }
      }
    });
  }

  private become(state: ChatState): void {
    if (state !== this.state.get()) this.state.set(state);
  }
}

export const chatSocket = new ChatSocket();

account.onChange(() => chatSocket.disconnect());
