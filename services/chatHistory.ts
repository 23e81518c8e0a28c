import { type ChatMessage, history } from '../api/chat';
import { chatSocket } from '../api/chatSocket';
import type { Id } from '../api/routes/row';

const SHORTEST_PAUSE_MS = 3_000;
const LONGEST_PAUSE_MS = 60_000;

/** What a list of messages is merged by: a message that isn't sent yet has no positive id. */
interface Listed {
  id: Id;
  clientMessageId?: string;
}

const isSent = ({ id }: Listed) => Number(id) > 0;
const oldest = (list: readonly Listed[]) => Math.min(...list.map(({ id }) => Number(id)));
const newest = (list: readonly Listed[]) => Math.max(0, ...list.map(({ id }) => Number(id)));

/**
 * Takes a page of history into a list, oldest first. Each message is there once, in the page's
 * version; what the page lacks of the ids that it covers was deleted. Messages that wait to be
 * sent stay at the end, unless the page shows that they did arrive.
 */
export function mergeMessages<M extends Listed>(
  known: readonly M[],
  page: readonly M[],
  from = oldest(page),
  to = newest(page),
): M[] {
  const arrived = new Set(page.map(({ clientMessageId }) => clientMessageId).filter(Boolean));
  const sent = known.filter(isSent).filter(({ id }) => Number(id) < from || Number(id) > to);
  const waiting = known.filter((one) => !isSent(one) && !arrived.has(one.clientMessageId));
  return [...[...sent, ...page].sort((a, b) => Number(a.id) - Number(b.id)), ...waiting];
}

/** All messages from a known one on, and the id from which on they are complete. */
async function messagesSince(conversationId: Id, known: number) {
  let messages: ChatMessage[] = [];
  let before: Id | undefined;
  do {
    const page = await history(conversationId, before);
    messages = mergeMessages(messages, page.messages);
    before = page.nextBefore;
  } while (before && known > 0 && oldest(messages) > known);
  return { messages, from: before ? oldest(messages) : 0 };
}

/**
 * Keeps the list of an open conversation whole: whenever the line is up again, it asks for what
 * was missed and hands over the change, as a state's setter takes it. The answer ends it.
 */
export function catchUp(
  conversationId: Id,
  shown: () => readonly ChatMessage[],
  change: (merge: (known: readonly ChatMessage[]) => ChatMessage[]) => void,
): () => void {
  /** Where the gap begins. Newer messages arrive meanwhile, so it is kept until it is filled. */
  let since: number | undefined;
  let asked = 0;
  let pause = SHORTEST_PAUSE_MS;
  let again: ReturnType<typeof setTimeout> | undefined;

  async function ask(): Promise<void> {
    clearTimeout(again);
    asked += 1;
    const mine = asked;
    const last = newest(shown());
    since ??= last;
    const missed = await messagesSince(conversationId, since).catch(() => undefined);
    if (mine !== asked) return;
    if (missed) {
      since = undefined;
      const { messages, from } = missed;
      change((known) => mergeMessages(known, messages, from, Math.max(last, newest(messages))));
    } else if (chatSocket.getState() === 'ready') {
      again = setTimeout(ask, pause);
      pause = Math.min(2 * pause, LONGEST_PAUSE_MS);
    }
  }

  const leave = chatSocket.on('connection:ready', () => {
    pause = SHORTEST_PAUSE_MS;
    void ask();
  });
  return () => {
    leave();
    clearTimeout(again);
    asked += 1;
  };
}
