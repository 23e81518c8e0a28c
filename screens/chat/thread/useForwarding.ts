/*
 * Forwards a message through `useAction`, which gets the means to find out whether a copy already
 * exists: a list of the member's own messages in the target chat and a test for a match. The name
 * given to `once` joins the message id and the chat id, so each pair counts separately.
 */
import { forwardMessage, loadHistory } from '@/api/chat';
import { useAction } from '@/member-frame/kit/useAction';
import { bvAlert } from '@/services/alert';
import { type ThreadMessage, toBubble } from '@/services/chat/threadMessage';

interface TargetChat {
  id: string;
  title: string;
}

/**
 * Forwards a message to another chat, only once. Copies for other chats can be sent at the same
 * time.
 */
export const useForwarding = (original: ThreadMessage, target: TargetChat, myId: number) =>
  useAction(
    async (message: ThreadMessage, chat: TargetChat) => {
      await forwardMessage(message.id, chat.id);
      return chat;
    },
    {
      alert: 'Not forwarded',
      onDone: ({ title }) => bvAlert('Forwarded', `Sent to ${title}.`),
      once: {
        name: `message ${original.id} to ${target.id}`,
        describe: (_, { title }) => ['your message', `forwarded to ${title}`],
        list: async (_: ThreadMessage, { id }: TargetChat) =>
          (await loadHistory(id)).messages
            .map((one) => toBubble(one, myId, 0))
            .filter(({ mine }) => mine),
        // A match returns the chat, just as the call itself does, so `onDone` can read its title
        // either way.
        match: (newEntries, message, chat) =>
          newEntries.some((one) => isCopy(one, message)) ? chat : undefined,
      },
    },
  );

/**
 * A copy has its own id, so the contents are compared. Parts missing on both sides count as equal.
 */
const isCopy = (copy: ThreadMessage, { text, attachment, sticker, share }: ThreadMessage) =>
  copy.text === text &&
  copy.attachment?.fileName === attachment?.fileName &&
  copy.sticker?.image_url === sticker?.image_url &&
  copy.share?.title === share?.title;
