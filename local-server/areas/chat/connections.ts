import type { Server } from 'node:http';
import { type Socket, Server as SocketServer } from 'socket.io';
import { MAX_BODY } from '@/local-server/kernel/http';
import { Refusal } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import { list, number, record, text, toNumericId, type Wire } from '@/utils/json';
import { pause } from '@/utils/pause';
import { chatCaller } from './identity';
import { announceTyping, draftFrom, markDelivered, markRead, sendMessage } from './messages';

/** How a test disturbs the chat connection. */
export interface ChatTrouble {
  /** Members whose connections are cut, until a later call no longer names them. */
  cut?: number[];
  /** How long the sender waits for the confirmation that a message was stored. */
  answersAfterMs?: number;
}

/**
 * Phones repeat every few seconds that their member is writing. After this time without a signal,
 * the member has stopped.
 */
const TYPING_MS = 8_000;

interface ChatConnections {
  setTrouble(trouble: Wire): void;
  push: World['push'];
  isOnline: World['isOnline'];
  close(): void;
}

/**
 * Starts the live part of the chat service: one connection for each phone, on the server's own
 * port.
 */
export function openChatConnections(server: Server, world: World): ChatConnections {
  const io = new SocketServer({
    path: '/chat-socket',
    serveClient: false,
    // A larger message closes the connection. The limit is high, so that a long text is refused
    // with a reason instead.
    maxHttpBufferSize: MAX_BODY,
  });
  io.attach(server);
  const connections = new Map<Socket, number>();
  let cutIds: unknown[] = [];
  let answersAfterMs = 0;

  /**
   * Returns the member of a connection. Call it for every event: the token can end while the
   * connection is open.
   */
  function callerOf(socket: Socket): Account | undefined {
    const account = chatCaller(world, text(socket.handshake.auth.token));
    if (account) return account;
    connections.delete(socket);
    socket.emit('connection:error', { code: 'unauthorized', message: 'Please sign in again.' });
    socket.disconnect();
    return undefined;
  }

  io.on('connection', (socket) => {
    const account = callerOf(socket);
    if (!account) return;
    if (cutIds.includes(account.id)) {
      socket.conn.close();
      return;
    }
    connections.set(socket, account.id);
    /**
     * The conversations in which this member is writing, until they stop, go silent or disconnect.
     */
    const writingTimers = new Map<number, NodeJS.Timeout>();
    const stopWriting = (id: number) => {
      clearTimeout(writingTimers.get(id));
      if (writingTimers.delete(id))
        ignoreRefusals(() => announceTyping(world, account.id, id, false));
    };
    socket.on('disconnect', () => {
      connections.delete(socket);
      for (const id of writingTimers.keys()) stopWriting(id);
    });

    // Phones send this regularly, so a phone whose token has ended gets a new one before its member
    // writes.
    socket.on('presence:update', () => void callerOf(socket));

    socket.on('chat:message:send', async (payload: unknown, answer: unknown) => {
      const sender = callerOf(socket);
      if (!sender || typeof answer !== 'function') return;
      try {
        const message = await sendMessage(world, sender, draftFrom(world, record(payload)));
        if (answersAfterMs) await pause(answersAfterMs);
        answer({ messageId: message.id });
      } catch (error) {
        if (!(error instanceof Refusal)) console.error('[chat]', error);
        const { code, message } =
          error instanceof Refusal ? error : { code: 'failed', message: '' };
        answer({ error: { code, message: message || 'Message was not delivered.' } });
      }
    });

    const onSignal = (event: string, field: string, run: (userId: number, id: number) => void) =>
      socket.on(event, (payload: unknown) => {
        const sender = callerOf(socket);
        if (!sender) return;
        ignoreRefusals(() => {
          run(sender.id, toNumericId(record(payload)[field]));
          void world.save();
        });
      });
    onSignal('chat:message:read', 'conversationId', (me, id) => markRead(world, me, id));
    onSignal('chat:message:delivered', 'messageId', (me, id) => markDelivered(world, me, id));
    onSignal('chat:typing:start', 'conversationId', (me, id) => {
      announceTyping(world, me, id, true);
      clearTimeout(writingTimers.get(id));
      writingTimers.set(id, setTimeout(stopWriting, TYPING_MS, id).unref());
    });
    onSignal('chat:typing:stop', 'conversationId', (_, id) => stopWriting(id));

    socket.emit('connection:ready', { userId: account.id });
  });

  return {
    setTrouble(trouble) {
      cutIds = list(trouble.cut);
      answersAfterMs = number(trouble.answersAfterMs);
      for (const [socket, ownerId] of [...connections])
        if (cutIds.includes(ownerId)) socket.conn.close();
    },
    push(userId, event, payload) {
      for (const [socket, ownerId] of [...connections]) {
        if (ownerId === userId && callerOf(socket)) socket.emit(event, payload);
      }
    },
    isOnline: (userId) => [...connections.values()].includes(userId),
    close: () => io.disconnectSockets(true),
  };
}

/** These events get no reply, so an invalid one is ignored. */
function ignoreRefusals(run: () => void): void {
  try {
    run();
  } catch (error) {
    if (!(error instanceof Refusal)) console.error('[chat]', error);
  }
}
