import { number, text } from '../../utils/json';
import type { RouteParams } from '../../utils/routes';

/** Who a gift or a card is for, and in which chat. */
export interface Recipient {
  /** None in a group. */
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

/** Opens their chat. */
export const threadWith = ({ id, name, avatar, conversationId }: Recipient) => ({
  conversationId,
  peerName: name,
  peerAvatar: avatar,
  peerUserId: id,
});
