/*
 * Lets a member buy a gift for somebody in the same chat, and holds its diamonds until the
 * receiver claims it or the deadline passes. Sending takes the payment, stores the send in
 * world.state.gifts, posts a chat message and then notifies the receiver. A send leaves the state
 * “sent” once, through claimGift or through the hook that runs before diamonds are settled. Routes
 * that claim gifts or report stored ones therefore settle first, so that overdue gifts have
 * already expired. Catching up also redirects notifications whose chat message is gone.
 */
import { accountById, nameOf, sampleAccount } from '@/local-server/areas/accounts';
import { refuseUnwelcome, requireSeat, seatOf } from '@/local-server/areas/chat/conversations';
import { markRead, sendMessage } from '@/local-server/areas/chat/messages';
import {
  addDiamonds,
  type BucketParts,
  beforeSettling,
  endOfWaiting,
  handOverDiamonds,
  payDiamonds,
  settleDiamonds,
} from '@/local-server/areas/diamonds';
import { notify, removeDeadline } from '@/local-server/areas/notifications';
import { reachableMember } from '@/local-server/areas/people/members';
import { area } from '@/local-server/kernel/area';
import { DAY, endOfDay } from '@/local-server/kernel/days';
import { community } from '@/local-server/kernel/envelope';
import { newId } from '@/local-server/kernel/ids';
import { idParam, numberParam, pageParams, textParam } from '@/local-server/kernel/params';
import { extraFields } from '@/local-server/kernel/plain';
import { Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import { list } from '@/utils/json';
import { toServerTime } from '@/utils/time';
import { CATEGORIES, GIFTS, NOTICE } from './catalogue';

const CLAIM_DAYS = 7;
/** Members are only told the day, so they can claim a gift until the end of it. */
const claimableUntil = ({ sentAt }: GiftSend): number => endOfDay(sentAt + CLAIM_DAYS * DAY);
const GIFT_SETTING = { switchNames: ['notif_gifts'] } as const;
const MAX_QUANTITY = 10;
const SHOP_URL = '/coin-shop';

/**
 * One purchase. Its state goes from “sent” to “claimed” or “expired” and never back, and this is
 * what keeps the held diamonds from being paid out twice. Finished sends stay in the list, so
 * their states can still be asked for.
 */
interface GiftSend {
  id: number;
  giftId: number;
  fromId: number;
  toId: number;
  quantity: number;
  message: string;
  state: 'sent' | 'claimed' | 'expired';
  sentAt: number;
  /** The diamonds are held here until they go to the other member, or back to the sender. */
  paid: BucketParts[];
}

declare module '@/local-server/kernel/world' {
  interface State {
    gifts: GiftSend[];
  }
}

/**
 * Stored sends are looked up here too, for replies and returns, so a gift that has been sent must
 * stay in the catalogue.
 */
function giftById(id: number) {
  const gift = GIFTS.find((one) => one.id === id);
  if (!gift) throw new Refusal('not_found', 'That gift is no longer available.');
  return gift;
}

/**
 * Passes on how long the diamonds were held, so that waiting doesn't use up the life of those that
 * expire. For a gift sent on Monday and claimed on Thursday at the same hour, heldMs is three
 * days.
 */
function handOverGift(
  world: World,
  send: GiftSend,
  userId: number,
  why: string,
  at = world.now(),
): void {
  handOverDiamonds(world, send.paid, userId, why, { at, heldMs: at - send.sentAt });
}

const returnGift = (world: World, send: GiftSend, at?: number): void =>
  handOverGift(world, send, send.fromId, `${giftById(send.giftId).name} came back`, at);

// Registered when the module loads. It runs before balances are settled, so returned diamonds are
// already counted in them.
beforeSettling((world) => {
  for (const send of world.state.gifts) {
    // giftReply gets claimBy from the same call, so the deadline that members see is the one
    // applied here.
    const at = endOfWaiting(world, send.toId, claimableUntil(send));
    // At the exact deadline the gift has expired, because only a later one is skipped.
    if (send.state !== 'sent' || at > world.now()) continue;
    send.state = 'expired';
    // The return is dated to the deadline, not to the moment somebody next asked, so a late look
    // doesn't change how long the diamonds were held.
    returnGift(world, send, at);
    const { name } = giftById(send.giftId);
    const words = `${nameOf(world, send.toId)} did not claim “${name}”. Its diamonds are back in your wallet.`;
    notify(world, send.fromId, 'diamond', 'Your gift came back', words);
  }
});

interface GiftRequest {
  giftId: number;
  toId: number;
  conversationId: number;
  quantity: number;
  message: string;
}

/**
 * Makes all its own checks before it takes payment, so a refusal there costs nothing. After that
 * only the chat can still refuse, and then the payment is undone.
 */
async function sendGift(world: World, from: Account, request: GiftRequest): Promise<GiftSend> {
  const { toId, conversationId, quantity, message } = request;
  const gift = giftById(request.giftId);
  const { conversation } = requireSeat(world, conversationId, from.id);
  // The receiver needs a seat in this very conversation, and must be reachable for the sender.
  // Both cases give the same refusal as sending to oneself.
  if (toId === from.id || !seatOf(conversation, toId) || !reachableMember(world, toId, from.id)) {
    throw new Refusal('not_found', 'That member is not in this chat.');
  }
  refuseUnwelcome(world, toId, from.id);
  // isInteger also turns down NaN and fractions, which would otherwise end up in the price.
  if (!Number.isInteger(quantity) || quantity < 1 || quantity > MAX_QUANTITY) {
    throw new Refusal('invalid_params', `Send between 1 and ${MAX_QUANTITY}.`);
  }
  const diamonds = gift.diamondCost * quantity;
  const why = `${gift.name} for ${nameOf(world, toId)}`;
  // Two garden baskets come to 40 diamonds, and bonus ones may pay. The parts that come back say
  // which buckets were used, and are kept so the same ones can be handed over later.
  const paid = payDiamonds(world, from.id, diamonds, why, {
    withBonus: gift.promoEligible,
    refusal: new Refusal('insufficient_diamonds', 'You do not have enough diamonds for this gift.'),
  });
  const send: GiftSend = {
    id: newId(world),
    giftId: gift.id,
    fromId: from.id,
    toId,
    quantity,
    message,
    state: 'sent',
    sentAt: world.now(),
    paid,
  };
  world.state.gifts.push(send);
  const { name, image } = gift;
  // The client id is built from the send's id, so each gift has its own. The sendId in meta is how
  // pointToShop finds this message again.
  const posting = sendMessage(world, from, {
    conversationId,
    clientMessageId: `gift-${send.id}`,
    type: 'gift',
    body: message,
    meta: { sendId: send.id, name, quantity, image, diamonds },
  });
  await posting.catch((error: unknown) => {
    // The chat refused the message because of a block, so undo the gift.
    world.state.gifts = world.state.gifts.filter((one) => one !== send);
    returnGift(world, send);
    // Throwing again ends sendGift here, so the receiver isn't notified of a gift that was undone
    // and the sender gets the chat's refusal.
    throw error;
  });
  // Comes after the message, since its text sends the receiver to the chat. The “about” field ties
  // the notice to this send for pointToShop.
  notify(world, toId, 'diamond', `${from.name} sent you a gift`, `Claim “${name}” in your chat.`, {
    url: `/community-thread?conversationId=${conversationId}`,
    dueAt: claimableUntil(send),
    about: send.id,
    ...GIFT_SETTING,
  });
  return send;
}

/**
 * The reply depends on who asks: canClaim is true only for the receiver. The deadline is added
 * only while the gift is waiting.
 */
function giftReply(world: World, send: GiftSend, userId: number) {
  const { id, quantity, state, message, giftId, fromId, toId } = send;
  return {
    sendId: id,
    name: giftById(giftId).name,
    quantity,
    state,
    canClaim: state === 'sent' && toId === userId,
    ...(state === 'sent' &&
      extraFields({ claimBy: toServerTime(endOfWaiting(world, toId, claimableUntil(send))) })),
    from: nameOf(world, fromId),
    message,
  };
}

/**
 * Settling comes first, because it marks overdue gifts as expired. Without it, a late claim could
 * still find the state “sent”. Somebody else's gift gets the same answer as an unknown id.
 */
function claimGift(world: World, caller: Account, id: number) {
  settleDiamonds(world);
  const send = world.state.gifts.find((one) => one.id === id && one.toId === caller.id);
  if (!send) throw new Refusal('not_found', 'That gift is no longer available.');
  if (send.state === 'claimed')
    throw new Refusal('wrong_state', 'You have already claimed this gift.');
  if (send.state === 'expired')
    throw new Refusal('wrong_state', 'This gift was not claimed in time.');
  // The state changes before the diamonds move, and nothing here awaits, so a second claim can't
  // slip in between.
  send.state = 'claimed';
  removeDeadline(world, send.id);
  const { name } = giftById(send.giftId);
  handOverGift(world, send, caller.id, `${name} from ${nameOf(world, send.fromId)}`);
  notify(world, send.fromId, 'diamond', `${caller.name} claimed your gift`, name, GIFT_SETTING);
  return giftReply(world, send, caller.id);
}

const PATH = '/api/v1/community';

const rpcRoutes: RpcRoutes = {
  [`${PATH}/gifts`]: community((_, params) => {
    // Every text includes the empty string, so an empty query leaves all gifts in.
    const query = textParam(params, 'q', 100).toLowerCase();
    const category = textParam(params, 'category', 40);
    const { limit } = pageParams(params, 60);
    const matches = GIFTS.filter((gift) => !category || gift.category === category).filter(
      ({ name, description }) => `${name} ${description}`.toLowerCase().includes(query),
    );
    // The limit applies after both filters, so it counts matches. The category is used for
    // filtering but left out of each gift in the reply.
    const gifts = matches.slice(0, limit).map(({ category: _category, ...gift }) => ({
      ...gift,
      ...extraFields({ claimDays: CLAIM_DAYS }),
    }));
    return { gifts, categories: CATEGORIES, pricingNotice: NOTICE };
  }),

  [`${PATH}/gift/:id`]: community(({ pathParams }) => {
    // An id that isn't a number becomes NaN, which equals no gift's id, so it is refused as not
    // found.
    const { category: _, ...gift } = giftById(Number(pathParams.id));
    return { ...gift, ...extraFields({ claimDays: CLAIM_DAYS }) };
  }),

  [`${PATH}/gift/send`]: community(async ({ world, caller }, params) => {
    const send = await sendGift(world, caller, {
      giftId: idParam(params, 'gift_id'),
      toId: idParam(params, 'recipient_id'),
      conversationId: idParam(params, 'conversation_id'),
      quantity: numberParam(params, 'quantity') ?? 1,
      message: textParam(params, 'message', 200),
    });
    return giftReply(world, send, caller.id);
  }),

  [`${PATH}/gifts/received`]: community(({ world, caller }) => {
    settleDiamonds(world);
    // Sends are added at the end, so reversing puts the newest first. The filter has made a new
    // array, so the stored order stays.
    const ownGifts = world.state.gifts.filter(({ toId }) => toId === caller.id).reverse();
    return {
      gifts: ownGifts.map((send) => giftReply(world, send, caller.id)),
      unclaimed: ownGifts.filter(({ state }) => state === 'sent').length,
    };
  }),

  [`${PATH}/gift-send/:id/claim`]: community(({ world, caller, pathParams }) =>
    claimGift(world, caller, Number(pathParams.id)),
  ),

  /** Only the two members may know what happened to a gift. */
  [`${PATH}/gift-sends/states`]: community(({ world, caller }, params) => {
    settleDiamonds(world);
    const ids = new Set(list(params.ids).map(Number));
    // Ids that are unknown or belong to others are left out without an error. The states come in
    // stored order, not in the order asked for.
    const sends = world.state.gifts.filter(
      ({ id, fromId, toId }) => ids.has(id) && [fromId, toId].includes(caller.id),
    );
    return { states: sends.map((send) => giftReply(world, send, caller.id)) };
  }),
};

/**
 * Sends a gift from Kevin after the last message in his chat with the member, who hasn't claimed it
 * yet.
 */
function seedThanks(world: World): void {
  const kevin = accountById(world, 103);
  if (!kevin) return;
  // Kevin pays for his gift like anybody else, so he needs diamonds before he can send it.
  addDiamonds(world, kevin.id, 100, 'Welcome to Brivano');
  const { id: toId } = sampleAccount(world, 'member');
  const request = { giftId: 9401, quantity: 1, message: 'Asante for the tea while I worked!' };
  // Nothing waits for the promise, but sendGift runs up to its first await before markRead is
  // called.
  void sendGift(world, kevin, { ...request, toId, conversationId: 4003 });
  markRead(world, toId, 4003);
}

/**
 * Makes the notification open the coin shop if the message with the gift was deleted before the
 * gift was claimed.
 */
function pointToShop({ state }: World): void {
  const isInChat = ({ id, toId }: GiftSend) =>
    state.chat.messages.some(
      ({ meta, hiddenFor }) => meta?.sendId === id && !hiddenFor.includes(toId),
    );
  for (const notice of state.notifications.list) {
    const send = state.gifts.find(({ id }) => id === notice.about);
    // Notices that aren't about a waiting gift are skipped, as are those already changed, so this
    // can run any number of times.
    if (send?.state !== 'sent' || notice.url === SHOP_URL || isInChat(send)) continue;
    notice.url = SHOP_URL;
    notice.body = `Claim “${giftById(send.giftId).name}” in the coin shop, under “Gifts”.`;
  }
}

export default area({
  seed: () => ({ gifts: [] }),
  past: [[5.2, seedThanks]],
  rpcRoutes,
  catchUp: pointToShop,
});
