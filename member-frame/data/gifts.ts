import { ask, found, read } from '../../api/community';
import {
  count,
  flag,
  listOf,
  maybeCount,
  maybeFlag,
  maybeWords,
  recordOf,
  words,
} from '../../api/fields';
import type { Id } from '../../api/methods/row';
import { idFrom } from '../../utils/json';
import { segment } from '../../utils/url';

/** Gifts that members send each other in a chat, paid with diamonds. */

export type CommunityGift = ReturnType<typeof toGift>;
export type GiftSend = ReturnType<typeof toGiftSend>;

const toGift = recordOf({
  id: count('id'),
  name: words('name'),
  description: words('description'),
  /** A server path or a full address. */
  image: words('image'),
  /** For one of them. */
  diamondCost: count('diamondCost'),
  /** Whether bonus diamonds may pay for it too. */
  promoEligible: flag('promoEligible'),
  priceIsProvisional: flag('priceIsProvisional'),
  /** How long it waits for the one who gets it. */
  claimDays: maybeCount('claimDays'),
});

const toGiftPage = recordOf({
  gifts: listOf('gifts', toGift),
  categories: listOf('categories', recordOf({ key: words('key'), label: words('label') })),
  pricingNotice: words('pricingNotice'),
});

/** One gift that was sent, as it stands now; an answer about it may tell a part alone. */
const toGiftSend = recordOf({
  sendId: count('sendId'),
  name: maybeWords('name'),
  quantity: maybeCount('quantity'),
  /** "claimed", "expired", or another word while it waits. */
  state: maybeWords('state'),
  /** Whether the signed-in member may claim it. */
  canClaim: maybeFlag('canClaim'),
  /** Until when it waits. */
  claimBy: maybeWords('claimBy'),
  /** The sender's name, in the list of received ones. */
  from: maybeWords('from'),
  message: maybeWords('message'),
});

const statesOf = listOf('states', toGiftSend);

const toReceived = recordOf({
  gifts: listOf('gifts', toGiftSend),
  unclaimed: count('unclaimed'),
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
  toGiftPage(await found(read('gifts', 'gifts', query), 'gifts'));

export const getGift = async (giftId: Id) =>
  toGift(await found(read(`gift/${segment(giftId)}`, GIFT), GIFT));

/** Pays for the gift and puts it into the chat: the server posts the message. */
export const sendGift = async (order: GiftOrder) =>
  toGiftSend(
    await ask('gift/send', 'your gift', {
      gift_id: order.giftId,
      recipient_id: order.recipientId,
      conversation_id: idFrom(order.conversationId) || order.conversationId,
      quantity: order.quantity || 1,
      message: order.message ?? '',
    }),
  );

export const receivedGifts = async () =>
  toReceived(await found(read('gifts/received', GIFTS), GIFTS));

/** Gives the gift after the claim. */
export const claimGift = async (sendId: Id) =>
  toGiftSend(await ask(`gift-send/${segment(sendId)}/claim`, 'your gift'));

export async function giftStates(ids: number[]): Promise<GiftSend[]> {
  if (!ids.length) return [];
  return statesOf(await found(read('gift-sends/states', 'gifts', { ids }), 'gifts'));
}
