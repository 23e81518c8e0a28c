import { callCommunity, readCommunity, requireData } from '@/api/community';
import {
  flag,
  listOf,
  maybeFlag,
  maybeNumberFrom,
  maybeTextFrom,
  numberFrom,
  recordOf,
  textFrom,
} from '@/api/fields';
import type { Id } from '@/api/methods/route';
import { toNumericId } from '@/utils/json';
import { toPathSegment } from '@/utils/url';

/** Gifts that members send each other in a chat, paid with diamonds. */

export type CommunityGift = ReturnType<typeof toGift>;
export type GiftSend = ReturnType<typeof toGiftSend>;

const toGift = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  description: textFrom('description'),
  /** A server path or a full address. */
  image: textFrom('image'),
  /** The price of one gift. */
  diamondCost: numberFrom('diamondCost'),
  /** Members can also pay with Gold. */
  promoEligible: flag('promoEligible'),
  priceIsProvisional: flag('priceIsProvisional'),
  /** How many days the recipient has to claim the gift. */
  claimDays: maybeNumberFrom('claimDays'),
});

const toGiftPage = recordOf({
  gifts: listOf('gifts', toGift),
  categories: listOf('categories', recordOf({ key: textFrom('key'), label: textFrom('label') })),
  pricingNotice: textFrom('pricingNotice'),
});

/** A gift that was sent, in its current state. Some replies contain only a part of it. */
const toGiftSend = recordOf({
  sendId: numberFrom('sendId'),
  name: maybeTextFrom('name'),
  quantity: maybeNumberFrom('quantity'),
  /** "claimed", "expired", or another word while it waits. */
  state: maybeTextFrom('state'),
  /** Whether the signed-in member may claim it. */
  canClaim: maybeFlag('canClaim'),
  /** The deadline for claiming the gift. */
  claimBy: maybeTextFrom('claimBy'),
  /** The sender's name. Only in the list of received gifts. */
  from: maybeTextFrom('from'),
  message: maybeTextFrom('message'),
});

const statesOf = listOf('states', toGiftSend);

const toReceived = recordOf({
  gifts: listOf('gifts', toGiftSend),
  unclaimed: numberFrom('unclaimed'),
});

interface GiftOrder {
  giftId: Id;
  recipientId: Id;
  conversationId: Id;
  quantity?: number;
  message?: string;
}

const GIFT = 'that gift';
const GIFTS = 'your gifts';

export const listGifts = async (query: { q?: string; category?: string; limit?: number } = {}) =>
  toGiftPage(await requireData(readCommunity('gifts', 'gifts', query), 'gifts'));

export const getGift = async (giftId: Id) =>
  toGift(await requireData(readCommunity(`gift/${toPathSegment(giftId)}`, GIFT), GIFT));

/** Pays for the gift. The server also posts it in the chat. */
export const sendGift = async (order: GiftOrder) =>
  toGiftSend(
    await callCommunity('gift/send', 'your gift', {
      gift_id: order.giftId,
      recipient_id: order.recipientId,
      conversation_id: toNumericId(order.conversationId) || order.conversationId,
      quantity: order.quantity || 1,
      message: order.message ?? '',
    }),
  );

export const getReceivedGifts = async () =>
  toReceived(await requireData(readCommunity('gifts/received', GIFTS), GIFTS));

/** Claims a gift and returns its new state. */
export const claimGift = async (sendId: Id) =>
  toGiftSend(await callCommunity(`gift-send/${toPathSegment(sendId)}/claim`, 'your gift'));

export async function getGiftStates(ids: number[]): Promise<GiftSend[]> {
  if (!ids.length) return [];
  return statesOf(await requireData(readCommunity('gift-sends/states', 'gifts', { ids }), 'gifts'));
}
