/*
 * Keeps the list of shops, items and offers that members save, and tells members about new offers
 * of the shops on it. The toggle route adds and removes entries in `market.saved`, which the other
 * route and the notifier read. Entries hold just a kind and an id, so names, prices and visibility
 * are looked up at reading time. A saved thing that is hidden now keeps its entry and can show up
 * again later.
 */
import { shillings } from '@/local-server/areas/money';
import { notify, quoted } from '@/local-server/areas/notifications';
import { choiceParam, idParam, numberParam } from '@/local-server/kernel/params';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { pluralize } from '@/utils/pluralize';
import { isOnSale } from './listings';
import { isListed } from './merchants';
import { isSaved, merchantReply } from './reply';
import {
  coverOf,
  hasUsedOffer,
  isLive,
  itemById,
  liveOfferOn,
  merchantById,
  offerById,
  positionOf,
} from './shops';
import type { Offer, SavedKind } from './state';

const KINDS = ['merchant', 'item', 'offer'] as const;

/** Notifies members about new offers of the shops that they saved, once for each offer. */
export function notifyOfNewOffers(world: World): void {
  const { offers, saved } = world.state.market;
  for (const offer of offers) {
    // An offer that isn't live yet, or whose shop isn't listed, is skipped without being marked,
    // so a later call can still announce it.
    if (offer.isTold || !isLive(world, offer)) continue;
    const merchant = merchantById(world, offer.merchantId);
    const item = itemById(world, offer.itemId);
    if (!merchant || !item || !isListed(world, merchant)) continue;
    // Marked even if nobody saved the shop. Members who save it afterwards get no notice of this
    // offer.
    offer.isTold = true;
    const title = `${shillings(offer.discount)} off at ${merchant.name}`;
    const words = `${quoted(item.name)}, for ${pluralize(offer.diamonds, 'diamond')}.`;
    for (const { userId, kind, id } of saved) {
      // Just entries for the shop count, not those for its items or offers, and owners aren't told
      // about their own offers.
      if (kind !== 'merchant' || id !== merchant.id || userId === merchant.ownerId) continue;
      const url = `/community-merchant?merchantId=${id}`;
      notify(world, userId, 'offer', title, words, { url });
    }
  }
}

/** Shops, items and offers that members save to find them again. */
export const savedRoutes: RpcRoutes = {
  '/api/v1/community/favourite/toggle': member(({ world, caller }, params) => {
    const kind = choiceParam(params, 'kind', KINDS);
    const id = idParam(params, 'id');
    const { market } = world.state;
    const things = { merchant: market.merchants, item: market.items, offer: market.offers };
    // The id only has to exist. A paused item or a hidden shop can still be saved or removed.
    if (!things[kind].some((thing) => thing.id === id)) throw new Refusal('not_found');
    // Without `saved` in the request the current state is flipped. With it the result is fixed, so
    // repeating the request does no harm.
    const saved =
      params.saved === undefined ? !isSaved(world, caller.id, kind, id) : !!params.saved;
    // Removing the old entry first means a member never has two for the same thing. Saving again
    // also renews `at`, which moves it to the top of the list.
    market.saved = market.saved.filter(
      (entry) => entry.userId !== caller.id || entry.kind !== kind || entry.id !== id,
    );
    if (saved) market.saved.push({ userId: caller.id, kind, id, at: world.now() });
    return { success: true, saved };
  }),

  '/api/v1/community/favourites': member(({ world, caller }, params) => {
    const position = positionOf(numberParam(params, 'lat'), numberParam(params, 'lng'));
    // Newest first. `filter` returns a new array, so `sort` doesn't reorder the shared list.
    const ownEntries = world.state.market.saved
      .filter((entry) => entry.userId === caller.id)
      .sort((a, b) => b.at - a.at);
    const idsOf = (kind: SavedKind) =>
      ownEntries.filter((entry) => entry.kind === kind).map((entry) => entry.id);
    const listedShop = (id: number) => {
      const merchant = merchantById(world, id);
      return merchant && isListed(world, merchant) ? merchant : undefined;
    };
    // A price of 350 with a discount of 100 gives 250. The floor of 0 matters when the discount is
    // larger than the item's current price.
    const priceFields = (price: number, offer: Offer) => ({
      discount_amount_kes: offer.discount,
      diamond_cost: offer.diamonds,
      member_price: Math.max(0, price - offer.discount),
    });
    return {
      success: true,
      merchants: idsOf('merchant')
        .flatMap((id) => listedShop(id) ?? [])
        .map((merchant) => merchantReply(world, caller.id, merchant, position)),
      items: idsOf('item').flatMap((id) => {
        const item = itemById(world, id);
        const merchant = item && listedShop(item.merchantId);
        if (!item || !merchant || !isOnSale(world, item)) return [];
        // This is the item's live offer with the largest discount. If the member has used it, the
        // item stays in the list with `offer` null.
        const offer = liveOfferOn(world, item);
        const isUsable = offer && !hasUsedOffer(world, caller.id, offer.id);
        return {
          id,
          name: item.name,
          price: item.price,
          photo_url: coverOf(item),
          merchant_id: merchant.id,
          merchant_name: merchant.name,
          offer: isUsable ? { id: offer.id, ...priceFields(item.price, offer) } : null,
        };
      }),
      offers: idsOf('offer').flatMap((id) => {
        const offer = offerById(world, id);
        const item = offer && itemById(world, offer.itemId);
        const merchant = offer && listedShop(offer.merchantId);
        if (!offer || !item || !merchant || !isLive(world, offer)) return [];
        // Unlike a saved item, a saved offer disappears from the list once the member has used it.
        if (hasUsedOffer(world, caller.id, id)) return [];
        return {
          id,
          item_id: item.id,
          item_name: item.name,
          photo_url: coverOf(item),
          price: item.price,
          ...priceFields(item.price, offer),
          merchant_id: merchant.id,
          merchant_name: merchant.name,
        };
      }),
    };
  }),
};
