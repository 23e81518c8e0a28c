/*
 * Keeps study rooms, each with a host, a member list and one message log, and answers the calls
 * that list, create, join, leave, read and write to them. Handlers look a room up through
 * findRoom, roomFor or ownRoom, where each builds on the one before and adds a condition, and then
 * change the record in the shared world state directly. What a caller reads is built for that
 * caller: blocked hosts, members and authors are filtered out on the way to the reply, while the
 * stored lists stay complete. Bot answers come from catchUp, which adds at most one message to a
 * room per run.
 */
import { area } from '@/local-server/kernel/area';
import { DAY } from '@/local-server/kernel/days';
import { byId, newId } from '@/local-server/kernel/ids';
import {
  numberParam,
  pathId,
  requiredText,
  textParam,
  validName,
} from '@/local-server/kernel/params';
import { extraFields } from '@/local-server/kernel/plain';
import { type MemberCall, member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import type { Wire } from '@/utils/json';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { isBot } from './accounts/seeds';
import { isBlocked } from './chat/blocks';
import { nameFor } from './people/members';

interface Message {
  id: number;
  userId: number;
  at: number;
  /** Undefined for a message that a member joined or left. */
  text?: string;
  /**
   * Set instead of text. The sentence is built when the message is read, so the name in it is the
   * one that the reader gets from nameFor.
   */
  notice?: 'joined' | 'left';
}

interface StudyRoom {
  id: number;
  hostId: number;
  name: string;
  description: string;
  /**
   * Upper limit for members, with the host counted, because a new room starts with the host in its
   * list.
   */
  most: number;
  members: number[];
  messages: Message[];
  /** How long the room stays open after the first member has joined. */
  lastsMs?: number;
  /**
   * A room without this value stays open. It is set when somebody joins a room that has lastsMs.
   */
  closesAt?: number;
}

declare module '@/local-server/kernel/world' {
  interface State {
    studyRooms: StudyRoom[];
  }
}

/** A room has no pages, so it only shows the last messages. */
const MAX_SHOWN = 200;

/**
 * Both limits are allowed values: 2 and 50 pass, 1 and 51 are refused.
 */
const SIZE = { least: 2, usual: 20, highest: 50 };

/** How long a bot waits before it answers. */
const ANSWER_MS = 8_000;
const ANSWERS = [
  'Good question. I am reading the same chapter just now.',
  'I wrote that down, asante!',
  'Shall we go through it together, one step at a time?',
  'Same here. Ten more minutes, then a break?',
];

type Viewer = Pick<MemberCall, 'world' | 'caller'>;

/**
 * Worked out on every read, so nothing has to run at the closing time. A room counts as closed
 * from that exact millisecond on.
 */
const isClosed = (world: World, { closesAt }: StudyRoom): boolean =>
  closesAt !== undefined && closesAt <= world.now();

/**
 * Gives undefined for an unknown id and for a blocked host alike, so the caller can't tell the two
 * apart. A closed room is still returned, because the poll route reports that case separately.
 */
function findRoom({ world, caller, pathParams }: MemberCall): StudyRoom | undefined {
  const room = byId(world.state.studyRooms, pathId(pathParams));
  return room && !isBlocked(world, room.hostId, caller.id) ? room : undefined;
}

function roomFor(call: MemberCall): StudyRoom {
  const room = findRoom(call);
  if (!room) throw new Refusal('We could not find that study room.');
  if (isClosed(call.world, room)) throw new Refusal('This study room has closed.');
  return room;
}

/**
 * For actions that need membership. Since roomFor runs first, a member of a closed room reads that
 * it has closed.
 */
function ownRoom(call: MemberCall): StudyRoom {
  const room = roomFor(call);
  if (!room.members.includes(call.caller.id)) throw new Refusal('Join this study room first.');
  return room;
}

/**
 * The result can be shorter than the stored list, so a caller may see fewer participants than the
 * places that are taken. The check for a full room uses the stored list.
 */
const membersFor = ({ world, caller }: Viewer, { members }: StudyRoom): number[] =>
  members.filter((id) => !isBlocked(world, id, caller.id));

const participantsFor = (call: Viewer, room: StudyRoom): Wire[] =>
  membersFor(call, room).map((id) => ({ name: nameFor(call.world, id, call.caller.id) }));

function messageReply({ world, caller }: Viewer, { id, userId, text, notice }: Message): Wire {
  const name = nameFor(world, userId, caller.id);
  return {
    id,
    content: notice ? `${name} ${notice} the room` : text,
    user_name: name,
    is_me: userId === caller.id,
    message_type: notice ? 'system' : 'text',
  };
}

/** Returns the messages after an id, if the caller is a member of the room. */
function messagesFor(call: Viewer, { members, messages }: StudyRoom, lastSeenId = 0): Wire[] {
  const { world, caller } = call;
  // Somebody who hasn't joined gets an empty list and not a refusal, so the detail route can still
  // show them the name and the participants.
  if (!members.includes(caller.id)) return [];
  // Blocked authors are removed before the cut, so their messages don't use up any of the 200. If
  // more than 200 are new, the oldest of them are left out.
  return messages
    .filter(({ id, userId }) => id > lastSeenId && !isBlocked(world, userId, caller.id))
    .slice(-MAX_SHOWN)
    .map((message) => messageReply(call, message));
}

function postMessage(
  world: World,
  room: StudyRoom,
  userId: number,
  content: Partial<Message>,
): Message {
  // The content is spread last and would replace the fields before it, so callers pass nothing but
  // text or notice.
  const message = { id: newId(world), userId, at: world.now(), ...content };
  room.messages.push(message);
  return message;
}

/** Lets a bot answer a member, unless somebody else was faster. */
function answerAsBot(world: World, room: StudyRoom): void {
  const last = room.messages.at(-1);
  // Takes the first bot in member order that has no block with the last author. An empty log finds
  // no bot.
  const botId = room.members.find((id) => isBot(id) && last && !isBlocked(world, id, last.userId));
  // A joined or left notice has no text and gets no answer. The check on the last author stops
  // bots from answering each other or themselves run after run.
  if (!botId || !last?.text || isBot(last.userId) || world.now() - last.at < ANSWER_MS) return;
  // The length of the log picks the answer: after the fourth message, 4 % 4 is 0 and the first one
  // is used, after the fifth the second.
  postMessage(world, room, botId, { text: ANSWERS[room.messages.length % ANSWERS.length] });
}

function roomReply(call: Viewer, room: StudyRoom): Wire {
  return {
    id: room.id,
    name: room.name,
    participant_count: membersFor(call, room).length,
    is_member: room.members.includes(call.caller.id),
  };
}

const rpcRoutes: RpcRoutes = {
  '/api/study-rooms/list': member((call) => {
    const { world, caller } = call;
    // The host check also hides a room that the caller has already joined, because my_rooms is
    // taken from this filtered list.
    const openRooms = world.state.studyRooms.filter(
      (room) => !isClosed(world, room) && !isBlocked(world, room.hostId, caller.id),
    );
    const isOwn = ({ members }: StudyRoom) => members.includes(caller.id);
    return {
      success: true,
      my_rooms: openRooms.filter(isOwn).map((room) => roomReply(call, room)),
      rooms: openRooms.filter((room) => !isOwn(room)).map((room) => roomReply(call, room)),
    };
  }),

  '/study-rooms/create': member(({ world, caller }, params) => {
    const name = validName(requiredText(params, 'name', MAX_LENGTHS.name), true);
    // Fractions are cut off before the range check, so 2.9 becomes a room for 2, and 1.9 becomes 1
    // and is refused.
    const max = Math.trunc(numberParam(params, 'max_participants') ?? SIZE.usual);
    if (max < SIZE.least || max > SIZE.highest) {
      throw new Refusal(`A room has places for ${SIZE.least} to ${SIZE.highest} members.`);
    }
    const room = {
      id: newId(world),
      hostId: caller.id,
      name,
      description: textParam(params, 'description', MAX_LENGTHS.line),
      most: max,
      members: [caller.id],
      messages: [],
    };
    world.state.studyRooms.push(room);
    return { success: true, ...extraFields({ room_id: room.id }) };
  }),

  '/study-rooms/:id/join': member((call) => {
    const { world, caller } = call;
    const room = roomFor(call);
    // Must come before the check for a full room. Otherwise, a repeated call from a member of a
    // full room would be refused, and without it the member would be listed twice.
    if (room.members.includes(caller.id)) return { success: true };
    if (room.members.length >= room.most) throw new Refusal('This study room is full.');
    room.members.push(caller.id);
    postMessage(world, room, caller.id, { notice: 'joined' });
    // The first join starts the clock, and ??= keeps later joins from moving it. With 30 minutes,
    // a join at 10:00 closes the room at 10:30, even if somebody else joins at 10:20.
    if (room.lastsMs) room.closesAt ??= world.now() + room.lastsMs;
    return { success: true };
  }),

  '/study-rooms/:id/leave': member((call) => {
    const { world, caller } = call;
    const room = roomFor(call);
    // Checked before membership, so the host stays in the member list for as long as the room
    // exists.
    if (room.hostId === caller.id) throw new Refusal('The host can’t leave the room.');
    if (!room.members.includes(caller.id)) return { success: true };
    room.members = room.members.filter((id) => id !== caller.id);
    postMessage(world, room, caller.id, { notice: 'left' });
    return { success: true };
  }),

  '/api/study-rooms/:id/detail': member((call) => {
    const room = roomFor(call);
    return {
      name: room.name,
      messages: messagesFor(call, room),
      participants: participantsFor(call, room),
      is_member: room.members.includes(call.caller.id),
      is_host: room.hostId === call.caller.id,
    };
  }),

  '/api/study-rooms/:id/poll': member((call, params) => {
    // Uses findRoom and not roomFor, so that a missing or closed room comes back as a state that
    // the poller can read, and not as a refusal.
    const room = findRoom(call);
    if (!room) return { state: 'not_found' };
    if (isClosed(call.world, room)) return { state: 'closed' };
    return {
      state: 'active',
      messages: messagesFor(call, room, numberParam(params, 'last_message_id')),
      participants: participantsFor(call, room),
    };
  }),

  '/study-rooms/:id/message': member((call, params) => {
    const room = ownRoom(call);
    const text = requiredText(params, 'content', MAX_LENGTHS.message);
    const message = postMessage(call.world, room, call.caller.id, { text });
    return { success: true, message: messageReply(call, message) };
  }),
};

/**
 * Templates without messages, which the seed adds. The last room starts with both places taken, so
 * joining it is refused until its second member leaves.
 */
const ROOMS: Omit<StudyRoom, 'messages'>[] = [
  {
    id: 9_901,
    hostId: 101,
    name: 'KCSE maths revision',
    description: 'Past papers, one a day.',
    most: 20,
    members: [101, 103, 110],
  },
  {
    id: 9_902,
    hostId: 107,
    name: 'First steps in web design',
    description: 'HTML and CSS from the start.',
    most: 20,
    members: [107, 109],
  },
  {
    id: 9_903,
    hostId: 106,
    name: 'Half an hour of English',
    description: 'The room closes 30 minutes after the next member joins.',
    most: 20,
    members: [106],
    lastsMs: 30 * 60_000,
  },
  {
    id: 9_904,
    hostId: 112,
    name: 'Accounting in pairs',
    description: 'For two.',
    most: 2,
    members: [112, 113],
  },
];

/**
 * Lines of one room must stay in the order they were said: the position sets both id and time, and
 * the last entry is the one a bot may answer.
 */
const TALK: [roomId: number, userId: number, text: string][] = [
  [9_901, 101, 'Karibuni! Today it is question 14 of last year, on vectors.'],
  [9_901, 110, 'I have the first half. How do you get the ratio?'],
  [9_901, 103, 'Draw it. Then it is only a triangle.'],
  [9_902, 107, 'Who has a page online already?'],
];

export default area({
  // Copies the member lists, because joining pushes into them and would otherwise change the ROOMS
  // constant for the next world. The fourth line of TALK has index 3, so it gets id 9914 and a
  // time three minutes after the first.
  seed: (now) => ({
    studyRooms: ROOMS.map((room) => ({
      ...room,
      members: [...room.members],
      messages: TALK.flatMap(([roomId, userId, text], index) =>
        roomId === room.id
          ? [{ id: 9_911 + index, userId, text, at: now - DAY + index * 60_000 }]
          : [],
      ),
    })),
  }),
  catchUp(world) {
    for (const room of world.state.studyRooms) answerAsBot(world, room);
  },
  rpcRoutes,
});
