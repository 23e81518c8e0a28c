import { forwardMessage, history } from '../../../api/chat';
import { newest } from '../../../services/chatHistory';
import type { ConversationState } from '../../../services/conversation';
import { type ThreadMessage, toBubble } from '../../../services/threadMessage';
import { mayBeDone } from '../../../utils/failure';

/** Forwards whose answers were lost, with the newest message that was known before. */
const lost = new Map<string, number>();

/** Sends a copy into another chat, and none when an earlier attempt turns out to have done so. */
export async function forward(
  message: ThreadMessage,
  conversationId: string,
  { messages, me }: Pick<ConversationState, 'messages' | 'me'>,
): Promise<void> {
  const step = `${message.id} ${conversationId}`;
  const since = lost.get(step) ?? newest(messages);
  const isThere = async () =>
    (await history(conversationId)).messages
      .map((one) => toBubble(one, me, 0))
      .some((one) => one.mine && one.id > since && isCopy(one, message));
  if (!lost.has(step) || !(await isThere())) {
    try {
      await forwardMessage(message.id, conversationId);
    } catch (error) {
      if (!mayBeDone(error)) throw error;
      lost.set(step, since);
      if (!(await isThere().catch(() => false))) throw error;
    }
  }
  lost.delete(step);
}

const isCopy = (one: ThreadMessage, { text, attachment, sticker, share }: ThreadMessage) =>
  one.text === text &&
  one.attachment?.fileName === attachment?.fileName &&
  one.sticker?.image_url === sticker?.image_url &&
  one.share?.title === share?.title;
