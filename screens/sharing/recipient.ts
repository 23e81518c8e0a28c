import { number, text } from '@/utils/json';
import type { RouteParams } from '@/utils/routes';

/** Who gets a gift or a shared card, and in which chat. */
export interface Recipient {
  /** Undefined in a group. */
  id?: number;
  name: string;
  avatar?: string;
  conversationId: string;
}

export const recipientIn = (params: RouteParams): Recipient => ({
  id: number(params.recipientId) || undefined,
  name: text(params.recipientName) || 'them',
  avatar: text(params.recipientAvatar) || undefined,
  conversationId: text(params.conversationId),
});

/** Returns the params that open the chat with the recipient. */
export const threadWith = ({ id, name, avatar, conversationId }: Recipient) => ({
  conversationId,
  peerName: name,
  peerAvatar: avatar,
  peerUserId: id,
});
