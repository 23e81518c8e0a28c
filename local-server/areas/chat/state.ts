import type { Wire } from '../../../utils/json';
import type { World } from '../../kernel/world';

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
  /** Anybody may take part, as in the discussion of an event. */
  open?: boolean;
  title: string;
  seats: Seat[];
  /** Members whom an admin took out: only an admin lets them in again. */
  removed?: number[];
  /** A first message from a stranger waits for this member's consent. */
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
  /** Its name on disk, which no member ever sees. */
  file: string;
}

export type MessageKind =
  'text' | 'image' | 'system' | 'gift' | 'share' | 'share_offer' | 'sticker';

/** A message on its way in. */
export interface Draft {
  conversationId: number;
  /** The sender's own name for it: the same one again is the same message. */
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
  /** Members who took it out of their own view. */
  hiddenFor: number[];
  at: number;
}

declare module '../../kernel/world' {
  interface State {
    chat: {
      conversations: Conversation[];
      /** In the order in which they were sent. */
      messages: Message[];
      /** By the digest of the token; it ends with the session that asked for it. */
      tokens: Record<string, { userId: number; session: string; endsAt: number }>;
      blocks: { by: number; who: number }[];
      /** The member whom a push to a phone reaches, by the digest of the phone's token. */
      devices: Record<string, number>;
    };
  }
}

/** The chat that two members have for themselves. */
export const directOf = ({ state }: World, one: number, other: number): Conversation | undefined =>
  state.chat.conversations.find(
    ({ group, seats }) =>
      !group && [one, other].every((id) => seats.some(({ userId }) => userId === id)),
  );
