/*
 * Reads study rooms from the server and turns them into records for the list and for an open room.
 * Both loaders first pass the reply through `requireReply`, then check that it has the expected
 * shape, and throw if it doesn't, so a broken reply never looks like an empty result.
 */
import { api } from '@/api/backend';
import { flag, listOf, numberFrom, oneOf, recordOf, textFrom, unlessFalse } from '@/api/fields';
import { ReadFailed } from '@/utils/failure';
import { list, records, type Wire } from '@/utils/json';
import { requireReply } from '@/utils/reply';

/**
 * `isOwn` and `mayBeOwn` read the same field by different rules, so they can differ if the server
 * leaves `is_me` out.
 */
export const toMessage = recordOf({
  id: numberFrom('id'),
  text: textFrom('content'),
  name: textFrom('user_name'),
  isOwn: flag('is_me'),
  mayBeOwn: unlessFalse('is_me'),
  type: oneOf('message_type', 'text', 'system'),
});

export type StudyMessage = ReturnType<typeof toMessage>;

const toStudyRoom = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  memberCount: numberFrom('participant_count'),
  isMember: flag('is_member'),
});

export type StudyRoom = ReturnType<typeof toStudyRoom>;

/** Returns the member's own rooms first, and each room only once. */
export async function listStudyRooms(): Promise<StudyRoom[]> {
  const reply: Wire = requireReply(await api.getStudyRooms());
  const { my_rooms: ownRooms, rooms: otherRooms } = reply;
  // One of the two lists is enough. Without either, an empty result would wrongly say that there
  // are no rooms.
  if (!Array.isArray(ownRooms) && !Array.isArray(otherRooms)) throw new Error('request_failed');
  const allRooms = [...records(ownRooms), ...records(otherRooms)].map(toStudyRoom);
  // Keeps a room only at its first position. With ids 4, 7, 4, the last has index 2 but is first
  // found at 0, so it goes. Own rooms stand first, so their entry is the one that stays.
  return allRooms.filter(({ id }, index) => allRooms.findIndex((room) => room.id === id) === index);
}

const toOpenRoom = recordOf({
  name: textFrom('name'),
  messages: listOf('messages', toMessage),
  // An open room has its members listed, so they are counted here, while the list of rooms takes a
  // ready figure.
  memberCount: ({ participants }) => list(participants).length,
  isMember: flag('is_member'),
  isHost: flag('is_host'),
});

export async function readStudyRoom(id: number) {
  const reply: Wire = requireReply(await api.getStudyRoomDetail(id));
  // A reply without a name and messages isn't a room.
  if (!reply.name && !Array.isArray(reply.messages)) throw new ReadFailed();
  return toOpenRoom(reply);
}
