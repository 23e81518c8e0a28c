/*
 * Builds the first state of the older chat from a small table of conversations. The lines of all
 * conversations become one list of messages with running ids and times counted back from now. The
 * seats are derived from that list afterwards, because a reading position is the id of a message.
 */
import { HOUR } from '@/local-server/kernel/days';
import type { State } from '@/local-server/kernel/world';
import type { Seat } from './state';

const [MEMBER, FRIEND] = [11, 12];
const [FAITH, ZAINAB, SAMUEL, ABDI] = [101, 102, 107, 109];

/**
 * Within a conversation the lines must go from the oldest to the newest, because reading positions
 * are counted from the end.
 */
type Line = [hoursAgo: number, by: number, body: string];

interface Seed {
  id: number;
  title?: string;
  /**
   * The order matters: the first member is the one whom unreadCount applies to, and the others
   * have read everything.
   */
  members: number[];
  pinnedBy?: number;
  /** How many of the last messages the first member hasn't read. */
  unreadCount: number;
  lines: Line[];
}

const seeds: Seed[] = [
  {
    id: 4501,
    members: [MEMBER, FRIEND],
    unreadCount: 1,
    lines: [
      [52, FRIEND, 'You beat me in the geography quiz again. How do you know all those rivers?'],
      [51.8, MEMBER, 'My father taught them in Murang’a 😄'],
      [51.7, MEMBER, 'Do you want your revenge? Let’s do a battle.'],
      [3, FRIEND, 'Any time. One dollar each, and the loser buys chapati.'],
    ],
  },
  {
    id: 4502,
    title: 'Friday pool squad',
    members: [MEMBER, SAMUEL, FAITH, FRIEND],
    pinnedBy: MEMBER,
    unreadCount: 2,
    lines: [
      [30, SAMUEL, 'The pool on Friday needs ten people. Who is in?'],
      [29.5, MEMBER, 'Me. I was two answers away from the prize last time.'],
      [6, FAITH, 'I am in too'],
      [5.5, SAMUEL, 'Good. We meet here 15 minutes before, and nobody pays until I say so.'],
    ],
  },
  {
    id: 4503,
    members: [MEMBER, ZAINAB],
    unreadCount: 0,
    lines: [
      [75, MEMBER, 'Congratulations on your payout! How long did the money take?'],
      [74, ZAINAB, 'Asante! About ten minutes, straight to M-Pesa.'],
    ],
  },
  {
    id: 4504,
    members: [FRIEND, ABDI],
    unreadCount: 0,
    lines: [[20, ABDI, 'Shall we play the science quiz together?']],
  },
];

export function seedMessages(now: number): State['directMessages'] {
  // The number is raised before its first use, so the messages get the ids 6501 to 6511, rising
  // within each conversation.
  let id = 6500;
  const list = seeds.flatMap(({ id: channelId, lines }) =>
    lines.map(([hoursAgo, senderId, body]) => {
      id += 1;
      return { id, channelId, senderId, body, at: now - hoursAgo * HOUR };
    }),
  );
  const channels = seeds.map(({ id: channelId, title = '', members, pinnedBy, unreadCount }) => {
    const messages = list.filter((message) => message.channelId === channelId);
    const places = members.map((userId, index): Seat => {
      // In conversation 4501 the first member has 4 - 1 = 3 messages read, so readUpTo becomes
      // 6503, the id of the third line.
      const readCount = index === 0 ? messages.length - unreadCount : messages.length;
      // If nothing was read, the index is -1 and the position falls back to 0, below the id of
      // every message. Without pinnedBy, the comparison is false for all members.
      return { userId, readUpTo: messages[readCount - 1]?.id ?? 0, pinned: userId === pinnedBy };
    });
    return { id: channelId, title, places };
  });
  return { channels, list };
}
