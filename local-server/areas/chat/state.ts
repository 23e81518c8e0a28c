import type { World } from '@/local-server/kernel/world';
import type { Wire } from '@/utils/json';

/** A member's place in a conversation. */
export interface Seat {
  userId: number;
  admin: boolean;
  /** The newest message that this member has read, and the newest that reached a phone. */
  readUpTo: number;
  deliveredUpTo: number;
  muted: boolean;
  archived: boolean;
}

export interface Conversation {
  id: number;
  group: boolean;
  /** Anyone may join, as in the discussion of an event. */
  open?: boolean;
  title: string;
  seats: Seat[];
  /** Members whom an admin has removed. Only an admin can add them again. */
  removed?: number[];
  /** Members who have left the group. Nobody else can add them again. */
  left?: number[];
  /** Set if a stranger wrote first: `to` is the member who has to accept. */
  request?: { to: number; declined: boolean };
  createdAt: number;
}

export interface Attachment {
  id: number;
  mimeType: string;
  fileName: string;
  sizeBytes: number;
  width?: number;
  height?: number;
  durationMs?: number;
  /** The name on disk, which is never sent to members. */
  file: string;
}

export type MessageKind =
  'text' | 'image' | 'system' | 'gift' | 'share' | 'share_offer' | 'sticker';

/** A message that isn't stored yet. */
export interface Draft {
  conversationId: number;
  /** The sender's own id for the message. If the message is sent again, it isn't added twice. */
  clientMessageId: string;
  type: MessageKind;
  body: string;
  meta?: Wire;
  attachment?: Attachment;
  replyToId?: number;
}

export interface Message extends Draft {
  id: number;
  senderId: number;
  reactions: { userId: number; emoji: string }[];
  /** Members who have deleted it only for themselves. */
  hiddenFor: number[];
  at: number;
}

declare module '@/local-server/kernel/world' {
  interface State {
    chat: {
      conversations: Conversation[];
      /** Oldest first. */
      messages: Message[];
      /** Keyed by the digest of the token. A token ends with the session that asked for it. */
      tokens: Record<string, { userId: number; session: string; endsAt: number }>;
      blocks: { by: number; who: number }[];
      /**
       * The member who gets the push notifications of a phone, by the digest of the phone's token.
       */
      devices: Record<string, number>;
    };
  }
}

/** Returns the direct chat of two members, if there is one. */
export const directChatOf = (
  { state }: World,
  one: number,
  other: number,
): Conversation | undefined =>
  state.chat.conversations.find(
    ({ group, seats }) =>
      !group && [one, other].every((id) => seats.some(({ userId }) => userId === id)),
  );
