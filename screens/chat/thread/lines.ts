import type { ThreadMessage } from '../../../services/threadMessage';
import { dayHeading, isSameDay } from '../../../utils/dates';
import { serverNow } from '../../../utils/time';

/** One message with what it takes from its neighbours. */
export interface Line {
  m: ThreadMessage;
  /** Stands above the first message of each day. */
  day?: string;
  showName: boolean;
  showAvatar: boolean;
  /** The message that it answers, where its own reference doesn't tell enough. */
  quoted?: ThreadMessage;
}

/** Newest first, as the list wants them. */
export function linesOf(messages: readonly ThreadMessage[], isGroup: boolean): Line[] {
  // A text that couldn't be sent yesterday stays at the end: it begins no day.
  let latest = 0;
  const lines = messages.map((m, place): Line => {
    const before = messages[place - 1];
    const after = messages[place + 1];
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

/** The server hands the quoted words along; only what is just being sent has to look for them. */
const isBare = ({ replyTo }: ThreadMessage) => replyTo && !replyTo.body && !replyTo.senderName;

const isSameRun = (one: ThreadMessage | undefined, m: ThreadMessage) =>
  one?.mine === m.mine && one.senderId === m.senderId;

/** Stays the same when the server gives a message its id. */
export const keyOf = ({ m }: Pick<Line, 'm'>): string =>
  (m.mine && m.clientMessageId) || String(m.id);
