import { record } from '../../../utils/json';
import { newToken } from '../../kernel/secrets';
import type { World } from '../../kernel/world';
import { accountById } from '../accounts';
import { requireSeat } from './conversations';
import { markDelivered, markRead, post, typing } from './messages';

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
  let answered = 0;
  const later = (ms: number, run: () => unknown) => {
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
    later(800, () => markDelivered(world, FRIEND, Number(messageId)));
    later(2_000, () => markRead(world, FRIEND, id));
    answered += 1;
    if (answered % 2 === 0) return;
    const body = ANSWERS[Math.floor(answered / 2) % ANSWERS.length] ?? '';
    const isDirect = () => !requireSeat(world, id, FRIEND).conversation.group;
    later(2_500, () => isDirect() && typing(world, FRIEND, id, true));
    later(5_000, async () => {
      const friend = accountById(world, FRIEND);
      if (!friend || !isDirect()) return;
      typing(world, FRIEND, id, false);
      const clientMessageId = newToken();
      await post(world, friend, { conversationId: id, clientMessageId, type: 'text', body });
    });
  };
}
