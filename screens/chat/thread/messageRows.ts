import type { ThreadMessage } from '@/services/chat/threadMessage';
import { dayHeading, isSameDay } from '@/utils/dates';
import { serverNow } from '@/utils/time';

/** One message, with what depends on the messages around it. */
export interface MessageRow {
  message: ThreadMessage;
  /** The heading above the first message of each day. */
  day?: string;
  showName: boolean;
  showAvatar: boolean;
  /**
   * The message to which this one replies, if `replyTo` contains neither its text nor its sender.
   */
  quotedMessage?: ThreadMessage;
}

/** Returns the messages with the newest first, as the inverted list needs them. */
export function toMessageRows(messages: readonly ThreadMessage[], isGroup: boolean): MessageRow[] {
  // An unsent message from yesterday stays at the end, and must not start a new day there.
  let latestAt = 0;
  const rows = messages.map((message, index): MessageRow => {
    const previous = messages[index - 1];
    const next = messages[index + 1];
    const isNewDay = !previous || (message.at > latestAt && !isSameDay(message.at, latestAt));
    latestAt = Math.max(latestAt, message.at || 0);
    return {
      message,
      day: isNewDay ? dayHeading(message.at || serverNow()) : undefined,
      showName: isGroup && !isSameSender(previous, message),
      showAvatar: !message.mine && !isSameSender(next, message),
      quotedMessage: isQuoteMissing(message)
        ? messages.find(({ id }) => String(id) === message.replyTo?.id)
        : undefined,
    };
  });
  return rows.reverse();
}

/**
 * The server sends the quoted text with a reply. It is only missing while a reply is being sent.
 */
const isQuoteMissing = ({ replyTo }: ThreadMessage) =>
  replyTo && !replyTo.body && !replyTo.senderName;

const isSameSender = (neighbour: ThreadMessage | undefined, message: ThreadMessage) =>
  neighbour?.mine === message.mine && neighbour.senderId === message.senderId;

/** Returns a key that doesn't change when the server gives a message its id. */
export const keyOf = ({ message }: Pick<MessageRow, 'message'>): string =>
  (message.mine && message.clientMessageId) || String(message.id);
