import type { Socket } from 'socket.io-client';
import { isRecord, readJson } from '@/utils/json';
import { Store } from '@/utils/store';
import { withTimeout } from '@/utils/withTimeout';
import { account } from './account';
import {
  forgetChatIdentity,
  getChatIdentity,
  type LiveMessage,
  SOCKET_PATH,
  SOCKET_URL,
} from './chat';
import type { Id } from './methods/route';

type ChatState = 'idle' | 'connecting' | 'ready' | 'offline';

interface InConversation {
  conversationId: Id;
}

/** The events from the server. */
interface ChatEvents {
  /** The connection is ready, for the first time or again. Load what was missed meanwhile. */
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
  /** If two messages have the same one, the server treats them as one message. */
  clientMessageId: string;
  type: 'text' | 'sticker' | 'share';
  body?: string;
  replyToId?: number;
  meta?: object;
}

export interface ChatSendResult {
  messageId?: number;
  /** "OFFLINE", "TIMEOUT" and "NO_ACK" are set by the app. Other codes come from the server. */
  error?: { code: string; message?: string };
}

/** Whether the message may have arrived, although the server didn't confirm it. */
export const mayHaveArrived = (error: ChatSendResult['error']): boolean =>
  error?.code === 'TIMEOUT' || error?.code === 'NO_ACK';

type Handler = (payload: never) => void;

const HEARTBEAT_MS = 25_000;
const ACK_TIMEOUT_MS = 15_000;
const MIN_PAUSE_MS = 1_000;
const MAX_PAUSE_MS = 10_000;
/** The longest pause between two attempts if the server keeps refusing the connection. */
const MAX_REFUSED_PAUSE_MS = 60_000;

/** The live connection to the chat service. Subscriptions stay when it reconnects. */
export class ChatSocket {
  private readonly state = new Store<ChatState>('idle');
  private readonly handlers = new Map<string, Set<Handler>>();
  private socket: Socket | undefined;
  private attempt: Promise<void> | undefined;
  /**
   * Counts the calls of `disconnect`. An attempt that is still running stops if the number has
   * changed.
   */
  private disconnectCount = 0;
  private heartbeat: ReturnType<typeof setInterval> | undefined;
  private reopenTimer: ReturnType<typeof setTimeout> | undefined;
  private pauseMs = MIN_PAUSE_MS;

  getState = (): ChatState => this.state.get();

  /**
   * Calls the handler at once with the current state, and after each change. Returns a function
   * that ends the subscription.
   */
  onState(handler: (state: ChatState) => void): () => void {
    return this.state.subscribe(handler);
  }

  on<E extends keyof ChatEvents>(event: E, handler: (payload: ChatEvents[E]) => void): () => void {
    const existing = this.handlers.get(event);
    const handlers = existing ?? new Set<Handler>();
    if (!existing) {
      this.handlers.set(event, handlers);
      if (this.socket) this.forwardEvent(this.socket, event);
    }
    // A new function each time, so that the same handler can subscribe twice.
    const subscriber: Handler = (payload) => handler(payload);
    handlers.add(subscriber);
    return () => {
      handlers.delete(subscriber);
    };
  }

  /**
   * Starts the connection without waiting for it. The event "connection:ready" says when it is
   * ready.
   */
  connect(): Promise<void> {
    if (this.attempt) return this.attempt;
    // Connecting can take a while, and another call must not start it again.
    const isConnecting = this.socket?.active && this.getState() === 'connecting';
    if (this.socket?.connected || isConnecting) return Promise.resolve();
    const attempt = this.open().finally(() => {
      if (this.attempt === attempt) this.attempt = undefined;
    });
    this.attempt = attempt;
    return attempt;
  }

  /**
   * Waits until the connection is ready. Stops waiting after a while, and then `send` returns
   * "OFFLINE".
   */
  async waitUntilReady(): Promise<void> {
    await this.connect();
    let unsubscribe = () => {};
    const connected = new Promise<void>((resolve) => {
      unsubscribe = this.onState((state) => state === 'ready' && resolve());
    });
    await withTimeout(connected, ACK_TIMEOUT_MS, undefined).finally(unsubscribe);
  }

  disconnect(): void {
    this.disconnectCount += 1;
    this.attempt = undefined;
    this.pauseMs = MIN_PAUSE_MS;
    this.closeSocket();
    this.setState('idle');
  }

  /** Never throws. After "TIMEOUT", the message may still have arrived. */
  send(message: OutgoingMessage): Promise<ChatSendResult> {
    const { socket } = this;
    if (!socket?.connected) return Promise.resolve({ error: { code: 'OFFLINE' } });
    return new Promise((resolve) => {
      // The library also ends the wait if the connection drops, as the reply can't arrive any more.
      socket
        .timeout(ACK_TIMEOUT_MS)
        .emit('chat:message:send', message, (timeoutError: Error | null, reply: unknown) => {
          if (timeoutError) resolve({ error: { code: 'TIMEOUT' } });
          else resolve(isRecord(reply) ? reply : { error: { code: 'NO_ACK' } });
        });
    });
  }

  /** Does nothing without a connection. */
  emit(event: string, payload?: object): void {
    if (this.socket?.connected) this.socket.emit(event, ...(payload ? [payload] : []));
  }

  markRead(conversationId: Id): void {
    this.emit('chat:message:read', { conversationId });
  }

  sendTyping(conversationId: Id, isTyping: boolean): void {
    this.emit(isTyping ? 'chat:typing:start' : 'chat:typing:stop', { conversationId });
  }

  private async open(): Promise<void> {
    const { disconnectCount } = this;
    this.setState('connecting');
    try {
      const [{ token }, { io }] = await Promise.all([
        getChatIdentity(),
        import('socket.io-client'),
      ]);
      if (disconnectCount === this.disconnectCount) this.openSocket(io, token);
    } catch (error) {
      if (disconnectCount === this.disconnectCount) {
        this.setState('offline');
        this.reopenLater();
      }
      throw error;
    }
  }

  private openSocket(io: typeof import('socket.io-client').io, firstToken: string): void {
    this.closeSocket();
    let token = firstToken;
    let attemptCount = 0;
    const socket = io(SOCKET_URL, {
      path: SOCKET_PATH,
      forceNew: true,
      transports: ['websocket', 'polling'],
      tryAllTransports: true,
      reconnectionDelay: MIN_PAUSE_MS,
      reconnectionDelayMax: MAX_PAUSE_MS,
      timeout: 15_000,
      // Runs at every connection. If there is no new token, the last one is used.
      auth: async (sendAuth) => {
        attemptCount += 1;
        const attemptNumber = attemptCount;
        await getChatIdentity().then(
          (identity) => {
            token = identity.token;
          },
          () => undefined,
        );
        // If the socket has reconnected meanwhile, a late token would sign in a second time.
        if (attemptNumber === attemptCount) sendAuth({ token });
      },
    });
    this.socket = socket;
    this.followState(socket);
    for (const event of this.handlers.keys()) this.forwardEvent(socket, event);
    this.heartbeat = setInterval(() => this.sendHeartbeat(), HEARTBEAT_MS);
  }

  private followState(socket: Socket): void {
    const handleDisconnect = () => {
      if (this.socket !== socket) return;
      this.setState('offline');
      // The library reconnects automatically, unless the connection was closed on purpose.
      if (socket.active) return;
      forgetChatIdentity();
      this.reopenLater();
    };
    socket.on('connection:ready', () => this.setState('ready'));
    socket.on('connection:error', () => socket.disconnect());
    socket.on('disconnect', handleDisconnect);
    socket.on('connect_error', handleDisconnect);
  }

  private reopenLater(): void {
    clearTimeout(this.reopenTimer);
    // The pause is partly random. Otherwise all phones would reconnect at once when a server
    // restarts.
    const pauseMs = this.pauseMs * (0.75 + Math.random() / 2);
    this.pauseMs = Math.min(this.pauseMs * 2, MAX_REFUSED_PAUSE_MS);
    this.reopenTimer = setTimeout(() => {
      this.connect().catch(() => undefined);
    }, pauseMs);
  }

  private sendHeartbeat(): void {
    if (!this.socket?.connected) return;
    this.socket.emit('presence:update');
    this.pauseMs = MIN_PAUSE_MS;
  }

  private closeSocket(): void {
    clearInterval(this.heartbeat);
    clearTimeout(this.reopenTimer);
    const { socket } = this;
    this.socket = undefined;
    socket?.disconnect();
  }

  private forwardEvent(socket: Socket, event: string): void {
    socket.on(event, (data: unknown) => {
      const payload = readJson(JSON.stringify(data));
      for (const handler of [...(this.handlers.get(event) ?? [])]) {
        try {
          handler(payload as never);
        } catch (error) {
          console.warn(`[chat] a handler of ${event} failed:`, error);
        }
      }
    });
  }

  private setState(state: ChatState): void {
    if (state !== this.state.get()) this.state.set(state);
  }
}

export const chatSocket = new ChatSocket();

account.onChange(() => chatSocket.disconnect());
