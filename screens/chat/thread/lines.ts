import type { ThreadMessage } from '../../../services/threadMessage';
import { dayHeading, isSameDay } from '../../../utils/dates';
import { serverNow } from '../../../utils/time';

/** One message, with what depends on the messages around it. */
export interface Line {
  m: ThreadMessage;
  /** The heading above the first message of each day. */
  day?: string;
  showName: boolean;
  showAvatar: boolean;
  /**
   * The message to which this one replies, if `replyTo` contains neither its text nor its sender.
   */
  quoted?: ThreadMessage;
}

/** Returns the messages with the newest first, as the inverted list needs them. */
export function linesOf(messages: readonly ThreadMessage[], isGroup: boolean): Line[] {
  // An unsent message from yesterday stays at the end, and must not start a new day there.
  let latest = 0;
  const lines = messages.map((m, index): Line => {
    const before = messages[index - 1];
    const after = messages[index + 1];
    const isNewDay = !before || (m.at > latest && !isSameDay(m.at, latest));
    latest = Math.max(latest, m.at || 0);
    return {
      m,
      day: isNewDay ? dayHeading(m.at || serverNow()) : undefined,
      showName: isGroup && !isSameRun(before, m),
      showAvatar: !m.mine && !isSameRun(after, m),
      quoted: isBare(m) ? messages.find(({ id }) => String(id) === m.replyTo?.id) : undefined,
    };
  });
  return lines.reverse();
}

/**
 * The server sends the quoted text with a reply. It is only missing while a reply is being sent.
 */
const isBare = ({ replyTo }: ThreadMessage) => replyTo && !replyTo.body && !replyTo.senderName;

const isSameRun = (neighbour: ThreadMessage | undefined, m: ThreadMessage) =>
  neighbour?.mine === m.mine && neighbour.senderId === m.senderId;

/** Returns a key that doesn't change when the server gives a message its id. */
export const keyOf = ({ m }: Pick<Line, 'm'>): string =>
  (m.mine && m.clientMessageId) || String(m.id);
