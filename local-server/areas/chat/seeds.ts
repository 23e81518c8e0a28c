/*
 * Builds the chat state that a new world starts with: finished conversations, message requests
 * waiting for an answer, and the messages of both in one shared list. Each chat is written as
 * short lines, and `seedChat` turns a line into a full message whose time is counted back from
 * `now`. Message ids come from the length of the shared list, so the order of the chats, then of
 * the requests, decides them. Read positions in the seats are those same message ids.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { HOUR } from '@/local-server/kernel/days';
import { pictureSize } from '@/local-server/kernel/pictures';
import type { State } from '@/local-server/kernel/world';
import { newSeat } from './conversations';
import type { Attachment, Conversation, Message } from './state';

const [MEMBER, FRIEND] = [11, 12];
const [FAITH, KEVIN, GRACE, LUCY, HALIMA, JOYCE, VICTOR] = [101, 103, 104, 108, 112, 114, 115];

/** A message in a seeded chat. Ids follow the order in which the chats are listed here. */
type Line = [hoursAgo: number, by: number, body: string, more?: Partial<Message>];

/**
 * Runs while the module loads, because the line lists below call it, so a missing picture file
 * fails the import and not `seedChat`. Size and dimensions come from the file itself and stay
 * right if the picture is replaced.
 */
function picture(id: number, file: string): Attachment {
  const data = readFileSync(join(__dirname, '..', '..', 'pictures', file));
  return {
    id,
    mimeType: 'image/jpeg',
    fileName: file,
    sizeBytes: data.length,
    ...pictureSize(data),
    file,
  };
}

/** Three seconds of humming. */
const voiceNote: Attachment = {
  id: 5002,
  mimeType: 'audio/wav',
  fileName: 'voice-note.wav',
  sizeBytes: 24_044,
  durationMs: 3_000,
  file: 'voice-note.wav',
};

/**
 * Keep the lines of a chat oldest first, because ids and read positions follow their place in the
 * list and not `hoursAgo`.
 */
const friendLines: Line[] = [
  [75, FRIEND, 'Habari Wanjiku! Are you still coming to Kisumu?'],
  [74.8, MEMBER, 'Poa sana 😊 Yes, I have booked the bus.'],
  [74.5, FRIEND, 'Great. I will show you the best tilapia by the lake.'],
  [
    50,
    FRIEND,
    'This one. I had it with ugali.',
    { type: 'image', attachment: picture(5001, 'chat-tilapia.jpg') },
  ],
  [
    49.5,
    MEMBER,
    'Why did I open this? Now I am hungry!',
    { reactions: [{ userId: FRIEND, emoji: '😂' }] },
  ],
  [26, MEMBER, 'Do you know a place to stay that is not too dear?'],
  [25.6, FRIEND, '', { attachment: voiceNote }],
  [25, MEMBER, 'Asante! I will call them.'],
  [1.2, FRIEND, 'Did you get the room?'],
  [1.1, FRIEND, 'If not, my cousin has a free one near the lake.'],
];

const hikerLines: Line[] = [
  [98, FAITH, 'Karibuni! This group is for everybody who likes a hill before lunch.'],
  [97, LUCY, 'I can always take three people in my car from Westlands.'],
  [96, MEMBER, 'One seat for me please, Lucy 🙏'],
  [95.5, FRIEND, 'Most hills are too far for me. Send pictures!'],
  [
    30,
    FAITH,
    'Look what I found. The ridge at Ngong, before the fog came in.',
    { type: 'image', attachment: picture(5003, 'chat-ridge.jpg') },
  ],
  [29, MEMBER, 'My legs still remember it 😅'],
  [4, LUCY, 'Mount Longonot next? Who is coming?'],
];

/**
 * `readCount` is how many lines MEMBER has read, from 1 up to the number of lines. With 8 of the
 * 10 lines in chat 4001, the last two stay unread. It has no effect in chat 4004, where MEMBER has
 * no seat.
 */
const chats: { id: number; title?: string; seats: number[]; readCount: number; lines: Line[] }[] = [
  { id: 4001, seats: [MEMBER, FRIEND], readCount: 8, lines: friendLines },
  {
    id: 4002,
    title: 'Saturday hikers',
    seats: [FAITH, MEMBER, FRIEND, LUCY],
    readCount: 6,
    lines: hikerLines,
  },
  {
    id: 4003,
    seats: [MEMBER, KEVIN],
    readCount: 3,
    lines: [
      [149, MEMBER, 'Hi Kevin, my socket in the kitchen gives sparks. Could you have a look?'],
      [148, KEVIN, 'Switch it off at the board first, please. I can come tomorrow.'],
      [147.5, MEMBER, 'Done. See you tomorrow!'],
    ],
  },
  {
    id: 4004,
    seats: [FRIEND, HALIMA],
    readCount: 2,
    lines: [
      [52, HALIMA, 'Your lake pictures are beautiful. Do you sell prints?'],
      [51, FRIEND, 'I do! From 800 shillings. Tell me which one you like.'],
    ],
  },
];

/**
 * Each of these becomes a conversation of its own with a single message, addressed to MEMBER.
 */
const chatRequests: [id: number, by: number, hoursAgo: number, body: string][] = [
  [
    4005,
    JOYCE,
    3,
    'Hi Wanjiku! I am planning a board game night in Nairobi. Would you like to come?',
  ],
  [4006, GRACE, 40, 'Hello, Faith told me you know where to buy good walking shoes?'],
  [4007, VICTOR, 90, 'Habari, I saw you like long walks. Have you been to Menengai crater?'],
];

/** What the members have said to each other so far. */
export function seedChat(now: number): State['chat'] {
  const messages: Message[] = [];
  const addMessage = (conversationId: number, [hoursAgo, senderId, body, more]: Line) => {
    // The first message gets 6001. The chats above use ids up to 6022, so the three requests get
    // 6023 to 6025.
    const id = 6001 + messages.length;
    // `more` is spread last so that it can replace defaults such as `type` and `reactions`. The
    // voice note sets only an attachment and therefore keeps the type `text`.
    messages.push({
      id,
      conversationId,
      senderId,
      clientMessageId: `seed-${id}`,
      type: 'text',
      body,
      reactions: [],
      hiddenFor: [],
      at: now - hoursAgo * HOUR,
      ...more,
    });
    return id;
  };
  const conversations = chats.map(({ id, title, seats, readCount, lines }): Conversation => {
    const ids = lines.map((line) => addMessage(id, line));
    // A chat without lines gets 0, which is below all message ids.
    const newest = ids.at(-1) ?? 0;
    return {
      id,
      group: Boolean(title),
      title: title ?? '',
      // The first account has unread messages. The others have read everything.
      seats: seats.map((userId, index) =>
        newSeat(
          userId,
          Boolean(title) && index === 0,
          userId === MEMBER ? ids[readCount - 1] : newest,
        ),
      ),
      createdAt: now - 200 * HOUR,
    };
  });
  // Has to run after the chats are mapped, since both add to `messages` and take their ids from
  // its length.
  const requests = chatRequests.map(([id, by, hoursAgo, body]): Conversation => {
    // The sender's seat starts at their own message, so it isn't unread for them. MEMBER's seat is
    // given no read position.
    const upTo = addMessage(id, [hoursAgo, by, body]);
    return {
      id,
      group: false,
      title: '',
      seats: [newSeat(by, false, upTo), newSeat(MEMBER)],
      request: { to: MEMBER, declined: false },
      createdAt: now - hoursAgo * HOUR,
    };
  });
  return {
    conversations: [...conversations, ...requests],
    messages,
    tokens: {},
    blocks: [],
    devices: {},
  };
}
