import { type ChatMessage, history, type Id } from '../api/chat';

/** What a list of messages needs to be merged by: messages not yet sent have no positive id. */
interface Listed {
  id: Id;
  clientMessageId?: string;
}

const sent = ({ id }: Listed) => Number(id) > 0;

/**
 * Takes a page of history into a list, oldest first. Each message is there once, in the page's
 * version; what the page lacks between its first and its last was deleted. Messages that wait to
 * be sent stay at the end, unless the page shows that they did arrive.
 */
export function mergeMessages<M extends Listed>(known: readonly M[], page: readonly M[]): M[] {
  const ids = page.map(({ id }) => Number(id));
  const [first, last] = [Math.min(...ids), Math.max(...ids)];
  const arrived = new Set(page.map(({ clientMessageId }) => clientMessageId).filter(Boolean));
  const covered = (id: number) => id >= first && id <= last;
  const kept = known.filter(({ id }) => !covered(Number(id)));
  return [
    ...[...kept.filter(sent), ...page].sort((a, b) => Number(a.id) - Number(b.id)),
    ...kept.filter((message) => !sent(message) && !arrived.has(message.clientMessageId)),
  ];
}

/**
 * The messages since the newest known one, oldest first: asked for when the line is back
 * ("connection:ready"). Without a known one it is the newest page.
 */
export async function messagesSince(conversationId: Id, newest: Id = 0): Promise<ChatMessage[]> {
  let found: ChatMessage[] = [];
  let before: Id | undefined;
  do {
    const page = await history(conversationId, before);
    found = mergeMessages(found, page.messages);
    before = page.nextBefore;
  } while (before && Number(newest) > 0 && Number(found[0]?.id) > Number(newest));
  return found;
}
