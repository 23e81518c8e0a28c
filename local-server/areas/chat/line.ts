import type { Server } from 'node:http';
import { type Socket, Server as SocketServer } from 'socket.io';
import { idFrom, list, number, record, text, type Wire } from '../../../utils/json';
import { pause } from '../../../utils/pause';
import { LARGEST_BODY } from '../../kernel/http';
import { Refusal } from '../../kernel/routes';
import type { Account, World } from '../../kernel/world';
import { chatCaller } from './identity';
import { draftFrom, markDelivered, markRead, post, typing } from './messages';

/** What a test does to the line. */
export interface ChatTrouble {
  /** Members whose connections are cut, until a later order leaves them out. */
  cut?: number[];
  /** How long the sender waits to hear that a message was stored. */
  answersAfterMs?: number;
}

/** Phones say every few seconds that their member still writes. */
const WRITES_MS = 8_000;

interface ChatLine {
  steer(trouble: Wire): void;
  push: World['push'];
  online: World['online'];
  close(): void;
}

/** The live side of the chat service: one connection for each phone, on the server's own port. */
export function openChatLine(server: Server, world: World): ChatLine {
  const io = new SocketServer({
    path: '/chat-socket',
    serveClient: false,
    // More than this cuts the line, so that a long text gets a refusal in words.
    maxHttpBufferSize: LARGEST_BODY,
  });
  io.attach(server);
  const lines = new Map<Socket, number>();
  let cut: unknown[] = [];
  let answersAfterMs = 0;

  /** Every event is checked: a token ends with the session, also in the middle of a connection. */
  function caller(socket: Socket): Account | undefined {
    const account = chatCaller(world, text(socket.handshake.auth.token));
    if (account) return account;
    lines.delete(socket);
    socket.emit('connection:error', { code: 'unauthorized', message: 'Please sign in again.' });
    socket.disconnect();
    return undefined;
  }

  io.on('connection', (socket) => {
    const account = caller(socket);
    if (!account) return;
    if (cut.includes(account.id)) {
      socket.conn.close();
      return;
    }
    lines.set(socket, account.id);
    /** The conversations in which this member writes, until they stop, fall silent or are gone. */
    const writing = new Map<number, NodeJS.Timeout>();
    const stops = (id: number) => {
      clearTimeout(writing.get(id));
      if (writing.delete(id)) quietly(() => typing(world, account.id, id, false));
    };
    socket.on('disconnect', () => {
      lines.delete(socket);
      for (const id of writing.keys()) stops(id);
    });

    // A phone says now and then that it is there: so it gets a fresh token before its member writes.
    socket.on('presence:update', () => void caller(socket));

    socket.on('chat:message:send', async (payload: unknown, answer: unknown) => {
      const sender = caller(socket);
      if (!sender || typeof answer !== 'function') return;
      try {
        const message = await post(world, sender, draftFrom(world, record(payload)));
        if (answersAfterMs) await pause(answersAfterMs);
        answer({ messageId: message.id });
      } catch (error) {
        if (!(error instanceof Refusal)) console.error('[chat]', error);
        const { code, message } =
          error instanceof Refusal ? error : { code: 'failed', message: '' };
        answer({ error: { code, message: message || 'Message was not delivered.' } });
      }
    });

    const mark = (event: string, field: string, run: (userId: number, id: number) => void) =>
      socket.on(event, (payload: unknown) => {
        const sender = caller(socket);
        if (!sender) return;
        quietly(() => {
          run(sender.id, idFrom(record(payload)[field]));
          void world.saved();
        });
      });
    mark('chat:message:read', 'conversationId', (me, id) => markRead(world, me, id));
    mark('chat:message:delivered', 'messageId', (me, id) => markDelivered(world, me, id));
    mark('chat:typing:start', 'conversationId', (me, id) => {
      typing(world, me, id, true);
      clearTimeout(writing.get(id));
      writing.set(id, setTimeout(stops, WRITES_MS, id).unref());
    });
    mark('chat:typing:stop', 'conversationId', (_, id) => stops(id));

    socket.emit('connection:ready', { userId: account.id });
  });

  return {
    steer(trouble) {
      cut = list(trouble.cut);
      answersAfterMs = number(trouble.answersAfterMs);
      for (const [socket, owner] of [...lines]) if (cut.includes(owner)) socket.conn.close();
    },
    push(userId, event, payload) {
      for (const [socket, owner] of [...lines]) {
        if (owner === userId && caller(socket)) socket.emit(event, payload);
      }
    },
    online: (userId) => [...lines.values()].includes(userId),
    close: () => io.disconnectSockets(true),
  };
}

/** Marks carry no answer: one that makes no sense is dropped. */
function quietly(run: () => void): void {
  try {
    run();
  } catch (error) {
    if (!(error instanceof Refusal)) console.error('[chat]', error);
  }
}
