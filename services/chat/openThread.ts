import { openDirect } from '@/api/chat';
import type { Id } from '@/api/methods/route';
import type { Navigate } from '@/utils/routes';

interface Person {
  userId?: Id;
  name?: string;
  avatarUrl?: string;
}

let latestUserId: number | undefined;

/**
 * Opens the chat with a member. The chat service creates it if there is none. If the member taps
 * somebody else before the reply, it does nothing more.
 */
export async function openThreadWith(person: Person, navigate: Navigate): Promise<void> {
  const userId = Number(person.userId);
  if (!userId) throw new Error('That member could not be found.');
  latestUserId = userId;
  const conversation = await openDirect(userId).catch((error: unknown) => {
    if (latestUserId === userId) throw error;
  });
  if (!conversation || latestUserId !== userId) return;
  navigate('community-thread', {
    conversationId: conversation.id,
    ...(person.name && { peerName: person.name }),
    ...(person.avatarUrl && { peerAvatar: person.avatarUrl }),
    peerUserId: String(userId),
  });
}
