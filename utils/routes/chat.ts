import type { Id, NoParams } from './params';

/** A chat, with everything that the page that opens it already knows. */
type Thread = {
  conversationId: Id;
  peerUserId?: Id;
  peerName?: string;
  peerAvatar?: string;
  isGroup?: boolean;
  memberCount?: number;
  title?: string;
  justCreatedSticker?: number;
  justSentGift?: number;
};

export interface ChatParams {
  'community-inbox': NoParams;
  'community-new-group': NoParams;
  'community-group-info': { conversationId: Id; title?: string };
  'community-new-chat': NoParams;
  'community-requests': NoParams;
  'community-thread': Thread;
  'community-sticker-create': Partial<Thread>;
}
