import { acceptRequest, listConversations, listRequests, type MessageRequest } from '@/api/chat';
import type { Id } from '@/api/methods/route';
import type { CommunityMe } from '@/member-frame/data/ownProfile';
import { type CommunityPerson, getMember } from '@/member-frame/data/people';
import { DAY_MS } from '@/utils/dates';
import { serverNow, serverTime } from '@/utils/time';
import { withTimeout } from '@/utils/withTimeout';

/** A request, with its sender's profile if that could be loaded. */
interface RequestWithSender {
  request: MessageRequest;
  sender?: CommunityPerson;
}

export const FILTERS = ['All', 'New', 'Nearby', 'Shared interests'] as const;
export type Filter = (typeof FILTERS)[number];

/** One slow profile must not hold up the others. */
const PROFILE_MS = 4_000;

export async function readRequests(): Promise<RequestWithSender[]> {
  const requests = await listRequests();
  const senders = new Map(
    requests.map(({ senderId }) => [
      senderId,
      withTimeout(getMember(senderId), PROFILE_MS, undefined).catch(() => undefined),
    ]),
  );
  return Promise.all(
    requests.map(async (request) => ({ request, sender: await senders.get(request.senderId) })),
  );
}

/** Accepts a request. Returns the id of its chat, if the server sends one. */
export async function acceptChat({ id, senderId }: MessageRequest): Promise<Id | undefined> {
  try {
    return await acceptRequest(id);
  } catch (error) {
    // If only the reply was lost, the chat exists.
    const chats = await listConversations().catch(() => []);
    const chat = chats.find(({ other }) => other?.userId === senderId);
    if (!chat) throw error;
    return chat.id;
  }
}

const normalize = (text = '') => text.trim().toLowerCase();

export function passesFilter(
  filter: Filter,
  { request, sender }: RequestWithSender,
  me: CommunityMe,
): boolean {
  if (filter === 'New') return serverNow() - serverTime(request.createdAt) < DAY_MS;
  if (filter === 'Nearby')
    return normalize(me.city) !== '' && normalize(me.city) === normalize(sender?.city);
  if (filter === 'All') return true;
  const ownInterests = new Set(me.interests?.map(normalize));
  return Boolean(sender?.interests.some((interest) => ownInterests.has(normalize(interest))));
}
