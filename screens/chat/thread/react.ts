import { reactToMessage } from '../../../api/chat';
import type { OpenConversation } from '../../../services/conversation';

/** Adds the member's reaction or takes it back. One that fails leaves everything as it was. */
export async function react(conversation: OpenConversation, id: number, emoji: string) {
  const reactions = await reactToMessage(id, emoji).catch(() => undefined);
  if (reactions) conversation.patch((one) => one.id === id, { reactions });
}
