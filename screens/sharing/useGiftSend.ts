/*
 * Sends a gift, records it as a share and hands its sendId to onDone. Both the normal reply and
 * the search after a lost one end in that id, so the page can go on in the same way.
 */
import { getChatIdentity, loadHistory } from '@/api/chat';
import { type CommunityGift, sendGift } from '@/member-frame/data/gifts';
import { recordShare } from '@/member-frame/data/shares';
import { useAction } from '@/member-frame/kit/useAction';
import { number, record } from '@/utils/json';
import type { Recipient } from './recipient';

type Gift = Pick<CommunityGift, 'id' | 'name'>;

/**
 * Sends a gift only once. If the reply was lost, looks for the gift in the chat, where the server
 * posts it.
 */
export function useGiftSend(
  recipient: Recipient,
  draft: { args: [message: string, quantity: number]; forget: () => void },
  onDone: (sendId: number) => void,
) {
  // In a group there is no recipient id, so the gift request carries 0, while the share record
  // leaves it undefined.
  const { id: recipientId = 0, name, conversationId } = recipient;

  async function send(message: string, quantity: number, gift: Gift): Promise<number> {
    const request = { giftId: gift.id, recipientId, conversationId, quantity, message };
    const { sendId } = await sendGift(request);
    // The gift has been sent, even if this fails.
    void recordShare({
      share_type: 'gift',
      conversation_id: conversationId,
      recipient_id: recipient.id,
      target_id: gift.id,
      note: message,
      card: { title: gift.name, cta: 'View Gift' },
    }).catch(() => undefined);
    return sendId;
  }

  async function readSentGifts() {
    const [{ userId }, { messages }] = await Promise.all([
      getChatIdentity(),
      loadHistory(conversationId),
    ]);
    // The sender id is converted first, because a strict comparison would miss an id that came as
    // text.
    return messages.filter(({ type, senderId }) => type === 'gift' && Number(senderId) === userId);
  }

  return useAction(send, {
    alert: 'Gift not sent',
    draft,
    onDone,
    once: {
      name: `gift in ${conversationId}`,
      describe: (_, quantity, gift) => [
        `your ${quantity > 1 ? `${quantity} × ` : ''}${gift.name} for ${name}`,
        'sent',
      ],
      list: readSentGifts,
      // The first message in the list supplies the sendId. An empty list gives undefined, which
      // means no match.
      match: ([message]) => message && number(record(message.meta).sendId),
      awayButton: 'Open the chat',
    },
  });
}
