import { accountById } from '@/local-server/areas/accounts';
import { newToken } from '@/local-server/kernel/secrets';
import type { World } from '@/local-server/kernel/world';
import { record } from '@/utils/json';
import { requireSeat } from './conversations';
import { announceTyping, markDelivered, markRead, sendMessage } from './messages';

const FRIEND = 12;

const ANSWERS = [
  'Sawa 👍',
  'Haha, that is so true 😄',
  'I am at the lake just now. Can I call you later?',
  'Poa! Tell me more.',
  'Let me check and come back to you.',
  'Asante sana 🙏',
];

/**
 * Makes the second account reply now and then while nobody is signed in with it, so that a
 * developer who runs the app alone sees a live chat. Returns the `push` for a world with these
 * replies.
 */
export function withAnswers(world: World, push: World['push']): World['push'] {
  let answerCount = 0;
  const runLater = (ms: number, run: () => unknown) => {
    const attempt = async () => run();
    // If the chat was deleted or blocked in the meantime, no reply is needed.
    setTimeout(() => void attempt().catch(() => undefined), ms).unref();
  };
  return (userId, event, payload) => {
    push(userId, event, payload);
    if (userId !== FRIEND || event !== 'chat:message:new' || world.isOnline(FRIEND)) return;
    const { messageId, conversationId, senderId } = record(payload);
    if (senderId === FRIEND) return;
    const id = Number(conversationId);
    runLater(800, () => markDelivered(world, FRIEND, Number(messageId)));
    runLater(2_000, () => markRead(world, FRIEND, id));
    answerCount += 1;
    if (answerCount % 2 === 0) return;
    const body = ANSWERS[Math.floor(answerCount / 2) % ANSWERS.length] ?? '';
    const isDirect = () => !requireSeat(world, id, FRIEND).conversation.group;
    runLater(2_500, () => isDirect() && announceTyping(world, FRIEND, id, true));
    runLater(5_000, async () => {
      const friend = accountById(world, FRIEND);
      if (!friend || !isDirect()) return;
      announceTyping(world, FRIEND, id, false);
      const clientMessageId = newToken();
      await sendMessage(world, friend, { conversationId: id, clientMessageId, type: 'text', body });
    });
  };
}
