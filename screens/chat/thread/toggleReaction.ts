import { reactToMessage } from '@/api/chat';
import type { OpenConversation } from '@/services/chat/conversation';

/** Adds the member's reaction or takes it back. */
export async function toggleReaction(conversation: OpenConversation, id: number, emoji: string) {
  const reactions = await reactToMessage(id, emoji).catch(() => undefined);
  if (reactions) conversation.patch((one) => one.id === id, { reactions });
  // The reaction may have been saved. If the member doesn't see it, their next tap would remove it.
  else void conversation.reload();
}
