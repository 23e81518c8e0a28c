/*
 * Sends a sticker over the chat socket and alerts the member if it didn't arrive. Between calls it
 * remembers one failed sticker, so that trying again repeats the same message and doesn't make a
 * new one.
 */
import { useRef } from 'react';
import { chatSocket, mayHaveArrived } from '@/api/chatSocket';
import type { Sticker } from '@/member-frame/data/stickers';
import { bvAlert } from '@/services/alert';
import type { OpenConversation } from '@/services/chat/conversation';

const MAY_HAVE_ARRIVED =
  'The sticker may have arrived. If you don’t see it in the chat, send it again.';

/** Sends a sticker. If the last reply was lost, sends it with the same `clientMessageId` again. */
export function useSendSticker(conversation: OpenConversation) {
  const lostSticker = useRef<{ id: number; clientMessageId: string }>(undefined);
  return async ({ id, imageUrl, name }: Sticker): Promise<void> => {
    // Only the same sticker counts as another try. After sticker 5 fails, choosing 6 gets a new
    // id.
    const lostId = lostSticker.current?.id === id ? lostSticker.current.clientMessageId : undefined;
    const clientMessageId =
      lostId && !conversation.hasArrived(lostId) ? lostId : `sticker-${id}-${Date.now()}`;
    const { error } = await chatSocket.send({
      conversationId: conversation.id,
      clientMessageId,
      type: 'sticker',
      meta: { sticker_id: id, image_url: imageUrl, name },
    });
    // The chat may have received the message although the reply reported an error.
    const hasArrived = !error || conversation.hasArrived(clientMessageId);
    lostSticker.current = hasArrived ? undefined : { id, clientMessageId };
    if (hasArrived) return;
    if (mayHaveArrived(error)) bvAlert('Not confirmed yet', MAY_HAVE_ARRIVED);
    else bvAlert('Not sent', 'That sticker could not be sent.');
  };
}
