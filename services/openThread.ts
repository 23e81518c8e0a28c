import { openDirect } from '../api/chat';
import type { Id } from '../api/methods/route';
import type { Navigate } from '../utils/routes';

interface Person {
  userId?: Id;
  name?: string;
  avatarUrl?: string;
}

/** Opens the chat with a member. The chat service creates it if there is none. */
export async function openThreadWith(person: Person, navigate: Navigate): Promise<void> {
  const userId = Number(person.userId);
  if (!userId) throw new Error('That member could not be found.');
  const { id } = await openDirect(userId);
  navigate('community-thread', {
    conversationId: id,
    ...(person.name && { peerName: person.name }),
    ...(person.avatarUrl && { peerAvatar: person.avatarUrl }),
    peerUserId: String(userId),
  });
}
