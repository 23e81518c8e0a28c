import { forThisAccount } from '@/api/account';
import { api } from '@/api/backend';
import { chatSocket, mayHaveArrived } from '@/api/chatSocket';
import type { Id } from '@/api/methods/route';
import { Unconfirmed } from '@/utils/failure';
import { isRecord, record, records, text, type Wire } from '@/utils/json';
import { SHARE_TYPES, type ShareType } from './shareTypes';

/** Cards that members send each other in a chat, about a course, a shop, a job and so on. */

interface MetaRow {
  /** The name of an icon. */
  icon?: string;
  text: string;
}

export interface ShareRequest {
  share_type: string;
  conversation_id: string;
  recipient_id?: number;
  target_id: Id;
  /** The sender's own words. */
  note: string;
  card: {
    title: string;
    subtitle?: string;
    image_url?: string | null;
    cta?: string;
    /** A route key, with a query if needed, or a web address. */
    route?: string;
    meta_rows?: MetaRow[];
    price_label?: string;
  };
}

/** The card in a chat message. It comes from another member's phone. */
export interface ShareCardMeta {
  shareType?: string;
  title?: string;
  subtitle?: string;
  imageUrl?: string;
  metaRows?: MetaRow[];
  progressPct?: number;
  raisedLabel?: string;
  priceLabel?: string;
  cta?: string;
  commission?: boolean;
  route?: string;
  shareId?: Id;
  targetId?: Id;
}

interface ShareResult {
  shareId: Id;
  card?: ShareCardMeta;
  /** If "client", the app posts the message. Otherwise, the server does. */
  post?: string;
}

interface RecentShare {
  shareType: string;
  targetId: Id;
}

export const shareTypeFor = (key: unknown): ShareType | undefined =>
  SHARE_TYPES.find((type) => type.key === key);

export function searchShareTypes(query: string): readonly ShareType[] {
  const search = query.trim().toLowerCase();
  return SHARE_TYPES.filter(({ label, subtitle, keywords }) =>
    [label.toLowerCase(), subtitle.toLowerCase(), ...keywords].some((words) =>
      words.includes(search),
    ),
  );
}

/** Returns a card that is safe to render, as a message can contain any JSON. */
export function toShareCard(meta: unknown): ShareCardMeta {
  const card = record(meta);
  const { progressPct } = card;
  return {
    shareType: text(card.shareType),
    title: text(card.title),
    subtitle: text(card.subtitle),
    imageUrl: text(card.imageUrl),
    metaRows: records(card.metaRows).map((row) => ({ icon: text(row.icon), text: text(row.text) })),
    progressPct: typeof progressPct === 'number' ? progressPct : undefined,
    raisedLabel: text(card.raisedLabel),
    priceLabel: text(card.priceLabel),
    cta: text(card.cta),
    commission: card.commission === true,
    route: text(card.route),
    shareId: idIn(card.shareId),
    targetId: idIn(card.targetId),
  };
}

const idIn = (value: unknown): Id | undefined =>
  typeof value === 'number' || typeof value === 'string' ? value : undefined;

/** Saves the share on the server, and returns the card for the chat. */
export async function recordShare(request: ShareRequest): Promise<ShareResult> {
  const data = dataOf(await api.call('/api/v1/community/share', request));
  if (!data.shareId) throw new Error('That share could not be sent.');
  return data as unknown as ShareResult;
}

/** Saves the share on the server, and posts its card in the chat. */
export async function shareIntoChat(request: ShareRequest): Promise<void> {
  const { shareId, card, post } = await recordShare(request);
  if (post !== 'client') return;
  await forThisAccount(chatSocket.waitUntilReady());
  const { error } = await chatSocket.send({
    conversationId: request.conversation_id,
    clientMessageId: `share-${shareId}`,
    type: 'share',
    ...(request.note && { body: request.note }),
    meta: card,
  });
  if (mayHaveArrived(error)) throw new Unconfirmed();
  if (error) throw new Error('That was saved but could not be sent. Try again.');
}

/** For `once`. Only one thing is shared with a chat at a time. */
export const shareOnce = (conversationId: Id | undefined, name: string) => ({
  name: `share with ${conversationId}`,
  describe: ({ card }: ShareRequest) => [`“${card.title}”`, `shared with ${name}`] as const,
  awayButton: 'Open the chat',
});

/** Returns an empty list if loading fails, as the sheet also works without recent shares. */
export async function readRecentShares(limit = 5): Promise<RecentShare[]> {
  try {
    const data = dataOf(await api.read('/api/v1/community/share/recent', { limit }));
    return records(data.recent) as unknown as RecentShare[];
  } catch {
    return [];
  }
}

/** Returns the data of a reply. Some replies wrap it in `data`. */
function dataOf(reply: unknown): Wire {
  const { data } = record(reply);
  return isRecord(data) ? data : record(reply);
}
