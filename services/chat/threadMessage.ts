import {
  absoluteUrl,
  type ChatAttachment,
  type ChatMessage,
  type Reaction,
  toAttachment,
  toReaction,
} from '@/api/chat';
import { clockTime } from '@/utils/dates';
import { firstPresent, isRecord, number, record, records, text, type Wire } from '@/utils/json';
import { serverTime } from '@/utils/time';

export interface GiftMeta {
  sendId?: number;
  name: string;
  quantity: number;
  image: string;
  diamonds: number;
}

interface StickerMeta {
  image_url: string;
  name: string;
}

export interface ReplyTo {
  id: string;
  body?: string;
  senderName?: string;
  senderId?: number;
  type?: string;
}

/** One message of an open conversation. */
export interface ThreadMessage {
  /** Negative until the server has given the message an id. */
  id: number;
  clientMessageId?: string;
  senderId?: number;
  senderName?: string;
  senderAvatarUrl?: string;
  mine: boolean;
  system: boolean;
  kind: 'image' | 'text';
  text: string;
  attachment?: ChatAttachment;
  gift?: GiftMeta;
  /** The card as its sender's app wrote it. */
  share?: Wire;
  sticker?: StickerMeta;
  replyTo?: ReplyTo;
  /** Milliseconds, or NaN. */
  at: number;
  time: string;
  read: boolean;
  status?: string;
  reactions: Reaction[];
  /** The server hasn't confirmed the message. */
  failed?: boolean;
  /** The server refused the message, so it is only sent again if the member asks. */
  refused?: boolean;
  /**
   * Set while nobody knows whether the message arrived: the newest id in the chat that the app knew
   * when it was sent. If it arrived, its own id is higher.
   */
  mayFollow?: number;
}

export function toBubble(message: ChatMessage, myId: number, readUpTo: number): ThreadMessage {
  const id = Number(message.id);
  const senderId = Number(message.senderId);
  const meta = record(message.meta);
  const at = serverTime(message.createdAt);
  const { type, attachment } = message;
  return {
    id,
    clientMessageId: message.clientMessageId,
    senderId,
    senderName: text(message.senderName) || undefined,
    senderAvatarUrl: absoluteUrl(text(message.senderAvatarUrl)),
    mine: senderId === myId,
    system: type === 'system',
    kind: type === 'image' ? 'image' : 'text',
    text: text(message.body),
    attachment: isRecord(attachment) ? toAttachment(attachment) : undefined,
    gift: type === 'gift' ? toGift(meta) : undefined,
    share: type === 'share' || type === 'share_offer' ? meta : undefined,
    sticker:
      type === 'sticker' ? { image_url: text(meta.image_url), name: text(meta.name) } : undefined,
    replyTo: toReply(message),
    at,
    time: clockTime(at),
    read: id <= readUpTo,
    status: text(message.status) || undefined,
    reactions: records(message.reactions).map(toReaction),
  };
}

const toGift = ({ sendId, name, quantity, image, diamonds }: Wire): GiftMeta => ({
  sendId: typeof sendId === 'number' ? sendId : undefined,
  name: text(name),
  quantity: number(quantity),
  image: text(image),
  diamonds: number(diamonds),
});

function toReply({ replyTo, replyToId }: ChatMessage): ReplyTo | undefined {
  const { id, body, senderName, senderId, type } = record(replyTo);
  const quotedId = text(firstPresent(id, replyToId));
  if (!quotedId) return undefined;
  return {
    id: quotedId,
    body: text(body) || undefined,
    senderName: text(senderName) || undefined,
    senderId: number(senderId) || undefined,
    type: text(type) || undefined,
  };
}
