/*
 * Makes the server calls for a merchant's workspace and turns the replies into typed values. A
 * call names a path below `ROOT` and passes its parameters to `read`, `post` or `postPhotos`,
 * which hand the response to `acceptedReply`. The reply then goes through a reader such as
 * `listingIn` or `orderIn`, which picks one record by its key and throws `Unconfirmed` if it isn't
 * there. So a call can fail after the server has done the work, and callers have to tell that
 * apart from a refusal. Staff invitations have a path of their own and bypass these helpers.
 */
import { api } from '@/api/backend';
import { toCounts } from '@/api/fields';
import { callWithFiles } from '@/api/files';
import { acceptedReply } from '@/member-frame/data/unwrap';
import type { PickedFile } from '@/member-frame/kit/media';
import { messageOf, Unconfirmed } from '@/utils/failure';
import { isRecord, list, number, records, text, type Wire } from '@/utils/json';
import { Refused } from '@/utils/reply';
import { toInsights } from './insights';
import { toListing, toListingDetail } from './listings';
import { toBalance, toPayout, toTopUp } from './money';
import { type OfferDraft, toOffer, toOfferParams, toQuote, toQuoteParams } from './offers';
import { toOrderDetail, toOrderRow } from './orders';
import { requirePart } from './requirePart';
import { toMerchant, toRole } from './shop';
import { toStore } from './store';
import { toInvite, toStaff } from './team';

const ROOT = '/api/v1/community/merchant/me';
const INVITES_PATH = '/api/v1/community/merchant/staff-invites';

/**
 * Thrown if the server refuses. If the reply was lost, calls throw `Unconfirmed` instead, as the
 * action may have been done.
 */
export { Refused as WorkspaceError } from '@/utils/reply';

/**
 * For calls without an idempotency key. Turns every failure except a refusal into `Unconfirmed`,
 * because an incomplete reply doesn't say whether the action was done.
 */
export const orUnconfirmed = <T>(response: Promise<T>): Promise<T> =>
  response.catch((error) => {
    // A refusal passes through unchanged, so its code and reply stay available. Any other error
    // keeps only its message.
    throw error instanceof Refused ? error : new Unconfirmed(messageOf(error));
  });

/**
 * `read` goes through `api.read` and `post` through `api.call`. Both share `acceptedReply`, so
 * callers handle a refusal in the same way for either.
 */
const read = (path: string, params: object = {}) => acceptedReply(api.read(ROOT + path, params));
const post = (path: string, params: object = {}) => acceptedReply(api.call(ROOT + path, params));
/** For calls that can include photos from this phone. */
const postPhotos = (path: string, params: object) =>
  acceptedReply(callWithFiles('workspace', ROOT + path, params));

/**
 * Each of these readers is bound to one key of the reply. Calls that return the same kind of
 * record share them, so renaming a key affects all of those calls.
 */
const listingIn = requirePart('listing', toListing);
const offerIn = requirePart('offer', toOffer);
const quoteIn = requirePart('quote', toQuote);
const orderIn = requirePart('order', toOrderDetail);
const payoutIn = requirePart('payout', toPayout);
const storeIn = requirePart('store', toStore);
const balanceIn = requirePart('balance', toBalance);
/**
 * Reads the whole balance to get one figure, so it throws if the reply has no balance record.
 */
const diamondsIn = (reply: Wire) => balanceIn(reply).diamonds;
/**
 * The top-up comes under the key "txn". Both records are required, so a reply with only one of
 * them throws.
 */
const topUpIn = (reply: Wire) => ({
  topUp: requirePart('txn', toTopUp)(reply),
  balance: balanceIn(reply),
});
/**
 * The team is a list, so it is read without `requirePart`, unlike the single records above.
 */
const staffIn = (reply: Wire) => records(reply.staff).map(toStaff);

export interface OrderExtras {
  /** With "preparing": how long until the order is ready. */
  etaMinutes?: number;
  /** With "handover": the customer's code. */
  code?: string;
  /** With "cant_fulfil": the key of one of the order's own reasons. */
  reason?: string;
  note?: string;
}

export type ListingFilter = 'all' | 'active' | 'draft' | 'paused' | 'attention' | 'archived';
export type OrderFilter = 'all' | 'new' | 'preparing' | 'ready' | 'completed' | 'cancelled';
export type OfferFilter = 'all' | 'active' | 'scheduled' | 'draft' | 'paused' | 'ended';

/**
 * The calls for the signed-in member's shop. The server knows which shop that is. Amounts are in
 * shillings.
 */
export const workspaceApi = {
  // The empty path sends the request to `ROOT` itself.
  dashboard: async () => requirePart('merchant', toMerchant)(await read('')),

  // The text comes first here, but the status comes first in `orders`. `listings('active')`
  // compiles, yet it searches for the word "active" among all listings.
  async listings(query = '', status: ListingFilter = 'all') {
    const reply = await read('/listings', { q: query, status });
    const listings = records(reply.listings).map(toListing);
    return { counts: toCounts(reply.counts), listings };
  },
  listing: async (itemId: number) => listingIn(await read('/listing', { item_id: itemId })),
  listingDetail: async (itemId: number) =>
    requirePart('listing', toListingDetail)(await read('/listing/detail', { item_id: itemId })),
  /** Saves the fields in `values`. Without an id, it creates a listing. */
  async saveListing(
    itemId: number | undefined,
    values: object,
    photos: readonly PickedFile[] = [],
    publish = false,
  ) {
    // `values` is spread first, so that an `item_id` or `publish` in it can't override the
    // arguments. An id of 0 becomes undefined and thus creates a listing, and an empty photo list
    // is sent as undefined.
    const reply = await postPhotos('/listing/save', {
      ...values,
      item_id: itemId || undefined,
      photos: photos.length > 0 ? photos : undefined,
      publish,
    });
    return { listing: listingIn(reply), created: Boolean(reply.created) };
  },
  // Pausing isn't among these actions because it needs a reason: `pauseListing` sends it to the
  // same path.
  setListingState: async (itemId: number, action: 'resume' | 'archive') =>
    listingIn(await post('/listing/state', { item_id: itemId, action })),
  /** Pauses a listing until `resumeAt`, or until the merchant resumes it. */
  async pauseListing(itemId: number, reason: string, resumeAt?: string) {
    const params = { item_id: itemId, action: 'pause', reason, resume_at: resumeAt };
    return listingIn(await post('/listing/state', params));
  },
  // Some listings can fail while others change, and the call still succeeds. Callers have to look
  // at `refusals`, whose messages don't carry the id of the listing.
  async setListingStates(itemIds: readonly number[], action: 'pause' | 'resume') {
    const { done, failed } = await post('/listing/bulk', { item_ids: itemIds, action });
    return {
      changedIds: list(done).map((id) => number(id)),
      refusals: records(failed).map(({ message }) => ({ message: text(message) })),
    };
  },
  duplicateListing: async (itemId: number) =>
    listingIn(await post('/listing/duplicate', { item_id: itemId })),
  // There is no listing left to return, but waiting for the reply still lets a refusal reach the
  // caller.
  async deleteDraft(itemId: number): Promise<void> {
    await post('/listing/delete', { item_id: itemId });
  },
  async updateStock(itemId: number, stockQty: number, lowStockThreshold?: number) {
    const params = { stock_qty: stockQty, low_stock_threshold: lowStockThreshold };
    return listingIn(await post('/listing/stock', { item_id: itemId, ...params }));
  },

  async orders(status: OrderFilter = 'all', query = '') {
    const reply = await read('/orders', { status, q: query });
    return {
      counts: toCounts(reply.counts),
      /** How many orders the shop has yet to accept or decline. */
      needsResponse: number(reply.needs_response),
      orders: records(reply.orders).map(toOrderRow),
    };
  },
  order: async (orderId: number) => orderIn(await read('/order', { order_id: orderId })),
  // The extras are passed on whatever the action is, and those not given are undefined. Nothing
  // here checks that an action has the extra that belongs to it.
  async updateOrder(orderId: number, action: string, extras: OrderExtras = {}) {
    const { etaMinutes, code, reason, note } = extras;
    const params = { eta_minutes: etaMinutes, code, reason, note };
    return orderIn(await post('/order/action', { order_id: orderId, action, ...params }));
  },

  payout: async () => payoutIn(await read('/payout')),
  async withdraw(amountKes: number) {
    const reply = await post('/payout/withdraw', { amount_kes: amountKes });
    // A reply without `sent` gives false and no error, so callers have to check `isSent` even if
    // the call succeeds.
    return { isSent: Boolean(reply.sent), payout: payoutIn(reply) };
  },
  /** Returns the number that the code was sent to. */
  startNumberChange: async (phone: string) =>
    text((await post('/payout/number/start', { phone })).sent_to),
  // Needs the code that `startNumberChange` had sent, so that call comes first.
  async confirmNumberChange(code: string) {
    const reply = await post('/payout/number/confirm', { code });
    return {
      payoutPhoneMasked: text(reply.payout_phone_masked),
      holdUntil: text(reply.hold_until),
    };
  },

  // The role stands beside the store in this reply, whereas `dashboard` finds it inside the
  // merchant. If it is absent, `toRole` gives "owner".
  async store() {
    const reply = await read('/store');
    return { store: storeIn(reply), role: toRole(reply.role) };
  },
  // The values stay in an object of their own instead of being spread as in `saveListing`, so
  // their names can't clash with `photos`.
  async saveStore(values: object, photos?: readonly PickedFile[]) {
    const reply = await postPhotos('/store/save', { values, photos });
    return { store: storeIn(reply), sentForReview: Boolean(reply.sent_for_review) };
  },

  async staff() {
    const reply = await read('/staff');
    return { staff: staffIn(reply), role: toRole(reply.role) };
  },
  /** `inviteStaff` and `removeStaff` return the whole team after the change. */
  inviteStaff: async (phone: string) => staffIn(await post('/staff/invite', { phone })),
  removeStaff: async (staffId: number) =>
    staffIn(await post('/staff/remove', { staff_id: staffId })),

  async offers(status: OfferFilter = 'all') {
    const reply = await read('/offers', { status });
    return {
      counts: toCounts(reply.counts),
      offers: records(reply.offers).map(toOffer),
      last30: requirePart('last_30_days', ({ active, claims, saved_kes }) => ({
        active: number(active),
        claims: number(claims),
        savedKes: number(saved_kes),
      }))(reply),
      /** Undefined for the shop's staff. */
      balanceDiamonds: isRecord(reply.balance) ? diamondsIn(reply) : undefined,
      shopPaused: Boolean(reply.shop_paused),
    };
  },
  // The balance is required here, so a reply without one throws. `offers` checks for it first and
  // gives undefined instead.
  async offer(offerId: number) {
    const reply = await read('/offer', { offer_id: offerId });
    return { offer: offerIn(reply), balanceDiamonds: diamondsIn(reply) };
  },
  // Takes only the parts that affect the price, so a draft can be quoted before its dates are
  // chosen. It goes through `read`, unlike `saveOffer`.
  async quoteOffer(draft: Parameters<typeof toQuoteParams>[0]) {
    const reply = await read('/offer/quote', toQuoteParams(draft));
    return { quote: quoteIn(reply), balanceDiamonds: diamondsIn(reply) };
  },
  // An id of 0 is sent as undefined, just like no id. The reply has to hold both the offer and its
  // quote.
  async saveOffer(offerId: number | undefined, draft: OfferDraft) {
    const params = { offer_id: offerId || undefined, ...toOfferParams(draft) };
    const reply = await post('/offer/save', params);
    return { offer: offerIn(reply), quote: quoteIn(reply) };
  },
  publishOffer: async (offerId: number) =>
    offerIn(await post('/offer/publish', { offer_id: offerId, confirm: true })),
  /** Returns the changed offer, or undefined if it was deleted. */
  async setOfferState(offerId: number, action: 'pause' | 'resume' | 'end' | 'delete') {
    // `deleted` has to be checked before the offer is read, as `offerIn` would throw on the reply
    // to a successful deletion.
    const reply = await post('/offer/state', { offer_id: offerId, action });
    return reply.deleted ? undefined : offerIn(reply);
  },

  offerBalance: async () => balanceIn(await read('/offer-balance')),
  topUp: async (amountKes: number, method: 'mpesa' | 'earnings', phone?: string) =>
    topUpIn(await post('/offer-balance/topup', { amount_kes: amountKes, method, phone })),
  // Gives the same result as `topUp`, so a caller whose top-up is still "pending" can ask again
  // with its id and replace both the top-up and the balance.
  topUpStatus: async (topUpId: number) =>
    topUpIn(await read('/offer-balance/status', { txn_id: topUpId })),

  insights: async (days: 7 | 30 | 90 = 30) =>
    requirePart('insights', toInsights)(await read('/insights', { days })),
};

/** Invitations to join the teams of other shops. */
export const staffInvites = {
  async list() {
    const { invites } = await acceptedReply(api.read(INVITES_PATH));
    return records(invites).map(toInvite);
  },
  // Returns the invitation's state after the answer. `accept` is sent as false to decline, on the
  // same path.
  async respond(inviteId: number, accept: boolean): Promise<string> {
    const params = { invite_id: inviteId, accept };
    return text((await acceptedReply(api.call(`${INVITES_PATH}/respond`, params))).state);
  },
};
