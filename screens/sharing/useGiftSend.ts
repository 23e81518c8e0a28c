import { useRef } from 'react';
import { getChatIdentity, history } from '../../api/chat';
import { type CommunityGift, type GiftSend, sendGift } from '../../member-frame/data/gifts';
import { useAsync } from '../../member-frame/kit/useAsync';
import { useOnce } from '../../member-frame/kit/useOnce';
import { messageOf } from '../../utils/failure';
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
  const before = useAsync(
    async () => (conversationId ? newestIn(conversationId) : undefined),
    [conversationId],
  );
  // Only what came after this can be the gift that was just paid for.
  const last = useRef(0);

  async function send({ gift, quantity, message }: Wish): Promise<Partial<GiftSend>> {
    last.current = before.data ?? (await newestIn(conversationId).catch(nothingSent));
    return sendGift({ giftId: gift.id, recipientId: id, conversationId, quantity, message });
  }

  async function find(): Promise<Partial<GiftSend> | undefined> {
    const [{ userId }, { messages }] = await Promise.all([
      getChatIdentity(),
      history(conversationId),
    ]);
    const mine = messages.find(
      (message) =>
        message.type === 'gift' && message.id > last.current && Number(message.senderId) === userId,
    );
    return mine && { sendId: number(record(mine.meta).sendId) };
  }

  return useOnce(send, find, UNSURE);
}

/** Not even the chat could be read, so the gift was never asked for. */
function nothingSent(error: unknown): never {
  throw new Error(messageOf(error));
}

async function newestIn(conversationId: string): Promise<number> {
  const { messages } = await history(conversationId, undefined, 1);
  return Math.max(0, ...messages.map(({ id }) => Number(id)));
}
