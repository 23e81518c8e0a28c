import { getChatIdentity, history } from '../../api/chat';
import { type CommunityGift, type GiftSend, sendGift } from '../../member-frame/data/gifts';
import { useAsync } from '../../member-frame/kit/useAsync';
import { useOnce } from '../../member-frame/kit/useOnce';
import { number, record } from '../../utils/json';
import type { Recipient } from './recipient';

const UNSURE =
  'We lost the connection before the answer came. Your gift may have been sent: look in the chat before you send it again.';

interface Wish {
  gift: CommunityGift;
  quantity: number;
  message: string;
}

/** Sends a gift once. When the answer is lost, the chat tells: the server posts each gift there. */
export function useGiftSend({ id = 0, conversationId }: Recipient) {
  // Only what came after this can be the gift that was just paid for.
  const before = useAsync(
    async () => (conversationId ? newestOf(await history(conversationId, undefined, 1)) : 0),
    [conversationId],
  );

  async function find(): Promise<Partial<GiftSend> | undefined> {
    if (before.data === undefined) throw new Error();
    const last = before.data;
    const [{ userId }, { messages }] = await Promise.all([
      getChatIdentity(),
      history(conversationId),
    ]);
    const mine = messages.find(
      (message) =>
        message.type === 'gift' && message.id > last && Number(message.senderId) === userId,
    );
    return mine && { sendId: number(record(mine.meta).sendId) };
  }

  return useOnce(
    ({ gift, quantity, message }: Wish) =>
      sendGift({ giftId: gift.id, recipientId: id, conversationId, quantity, message }),
    find,
    UNSURE,
  );
}

const newestOf = ({ messages }: { messages: { id: number }[] }) =>
  Math.max(0, ...messages.map(({ id }) => Number(id)));
