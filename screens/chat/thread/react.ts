import { reactToMessage } from '../../../api/chat';
import type { OpenConversation } from '../../../services/conversation';

/** Adds the member's reaction or takes it back. */
export async function react(conversation: OpenConversation, id: number, emoji: string) {
  const reactions = await reactToMessage(id, emoji).catch(() => undefined);
  if (reactions) conversation.patch((one) => one.id === id, { reactions });
  // It may be there all the same, and unseen the next tap would take it away.
  else void conversation.readAgain();
}
