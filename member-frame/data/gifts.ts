import { ask, readWhole as read } from '../../api/community';
import type { Id } from '../../api/routes/row';
import { number, records, text } from '../../utils/json';
import { segment } from '../../utils/url';

/** Gifts that members send each other in a chat, paid with diamonds. */

export interface CommunityGift {
  id: number;
  name: string;
  description?: string;
  /** A server path or a full address. */
  image?: string;
  /** For one of them. */
  diamondCost: number;
  /** Whether bonus diamonds may pay for it too. */
  promoEligible?: boolean;
  priceIsProvisional?: boolean;
}

interface GiftCategory {
  key: string;
  label: string;
}

interface GiftPage {
  gifts: CommunityGift[];
  categories: GiftCategory[];
  pricingNotice: string;
}

/** One gift that was sent, as it stands now. */
export interface GiftSend {
  sendId: number;
  name?: string;
  quantity?: number;
  /** "claimed", "expired", or another word while it waits. */
  state?: string;
  /** Whether the signed-in member may claim it. */
  canClaim?: boolean;
  /** The sender's name, in the list of received ones. */
  from?: string;
  message?: string;
}

interface ReceivedGifts {
  gifts: GiftSend[];
  unclaimed: number;
}

interface GiftOrder {
  giftId: Id;
  recipientId: Id;
  conversationId: Id;
  quantity?: number;
  message?: string;
}

export async function listGifts(
  query: { q?: string; category?: string; limit?: number } = {},
): Promise<GiftPage> {
  const data = await read('gifts', 'gifts', query);
  return {
    gifts: records(data.gifts) as unknown as CommunityGift[],
    categories: records(data.categories) as unknown as GiftCategory[],
    pricingNotice: text(data.pricingNotice),
  };
}

export const getGift = async (giftId: Id) =>
  read<CommunityGift>(`gift/${segment(giftId)}`, 'that gift');

/** Pays for the gift and puts it into the chat: the server posts the message. */
export const sendGift = (order: GiftOrder) =>
  ask<Partial<GiftSend>>('gift/send', 'your gift', {
    gift_id: order.giftId,
    recipient_id: order.recipientId,
    conversation_id: Number(order.conversationId),
    quantity: order.quantity || 1,
    message: order.message ?? '',
  });

export async function receivedGifts(): Promise<ReceivedGifts> {
  const data = await read('gifts/received', 'your gifts');
  return {
    gifts: records(data.gifts) as unknown as GiftSend[],
    unclaimed: number(data.unclaimed),
  };
}

/** Gives the gift after the claim. */
export const claimGift = async (sendId: Id) =>
  ask<Partial<GiftSend>>(`gift-send/${segment(sendId)}/claim`, 'your gift');

export async function giftStates(ids: number[]): Promise<GiftSend[]> {
  if (!ids.length) return [];
  const { states } = await read('gift-sends/states', 'gifts', { ids });
  return records(states) as unknown as GiftSend[];
}
