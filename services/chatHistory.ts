import { type ChatMessage, history, type Id } from '../api/chat';
import { chatSocket } from '../api/chatSocket';

const PAUSE_MS = 3_000;

/** What a list of messages is merged by: a message that isn't sent yet has no positive id. */
interface Listed {
  id: Id;
  clientMessageId?: string;
}

const isSent = ({ id }: Listed) => Number(id) > 0;

/**
 * Takes a page of history into a list, oldest first. Each message is there once, in the page's
 * version; what the page lacks between its first and its last was deleted. Messages that wait to
 * be sent stay at the end, unless the page shows that they did arrive.
 */
export function mergeMessages<M extends Listed>(known: readonly M[], page: readonly M[]): M[] {
  const ids = page.map(({ id }) => Number(id));
  const [first, last] = [Math.min(...ids), Math.max(...ids)];
  const arrived = new Set(page.map(({ clientMessageId }) => clientMessageId).filter(Boolean));
  const others = known.filter(({ id }) => !(Number(id) >= first && Number(id) <= last));
  return [
    ...[...others.filter(isSent), ...page].sort((a, b) => Number(a.id) - Number(b.id)),
    ...others.filter((message) => !isSent(message) && !arrived.has(message.clientMessageId)),
  ];
}

/** All messages from the newest known one on, oldest first; without one, the newest page. */
async function messagesSince(conversationId: Id, newest: number): Promise<ChatMessage[]> {
  let found: ChatMessage[] = [];
  let before: Id | undefined;
  do {
    const page = await history(conversationId, before);
    found = mergeMessages(found, page.messages);
    before = page.nextBefore;
  } while (before && newest > 0 && Number(found[0]?.id) > newest);
  return found;
}

/**
 * Whenever the line is up again, hands over what a conversation missed, to be merged into the
 * list. `newest` tells the id of the newest message that the list holds, 0 for none. The answer
 * ends it.
 */
export function catchUp(
  conversationId: Id,
  newest: () => number,
  take: (missed: ChatMessage[]) => void,
): () => void {
  /** Where the gap begins. Newer messages arrive meanwhile, so it is kept until it is filled. */
  let since: number | undefined;
  let asked = 0;
  let pause: ReturnType<typeof setTimeout> | undefined;

  async function ask(): Promise<void> {
    clearTimeout(pause);
    asked += 1;
    const mine = asked;
    since ??= newest();
    const missed = await messagesSince(conversationId, since).catch(() => undefined);
    if (mine !== asked) return;
    if (!missed) {
      pause = setTimeout(ask, PAUSE_MS);
      return;
    }
    since = undefined;
    take(missed);
  }

  const leave = chatSocket.on('connection:ready', () => void ask());
  return () => {
    leave();
    clearTimeout(pause);
    asked += 1;
  };
}
