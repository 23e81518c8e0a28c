/*
 * Builds what a member sees of a shop, from the short entry to the full page. `merchantPage`
 * extends `merchantReply` with the items on sale and the live offers, and both describe offers
 * through `offerSummary`. The member's id decides what is marked as saved, used or affordable. The
 * member's earned diamonds are read once per reply and passed down, so its offers are measured
 * against the same balance.
 */
import { balanceOf } from '@/local-server/areas/diamonds';
import { byId } from '@/local-server/kernel/ids';
import { extraFields } from '@/local-server/kernel/plain';
import type { World } from '@/local-server/kernel/world';
import { kenyanDate, toServerTime } from '@/utils/time';
import { hoursLabel } from './hours';
import { isOnSale, itemsOf, orderableStock } from './listings';
import { hidesPlace, publicAddress, publicPhone } from './merchants';
import { ratingOf } from './reviews';
import {
  bestOfferFor,
  coverOf,
  distanceTo,
  hasUsedOffer,
  itemById,
  liveOffers,
  type Position,
} from './shops';
import { CHECKS, type Merchant, type Offer, type SavedKind } from './state';

/**
 * Searches the saved entries of all members, and `merchantPage` does so again for each item and
 * offer that it shows.
 */
export function isSaved(world: World, userId: number, kind: SavedKind, id: number): boolean {
  return world.state.market.saved.some(
    (entry) => entry.userId === userId && entry.kind === kind && entry.id === id,
  );
}

/**
 * An offer that costs exactly what the member has earned is affordable: 100 earned covers a cost
 * of 100.
 */
const offerSummary = (world: World, offer: Offer, earned: number) => ({
  id: offer.id,
  item_name: itemById(world, offer.itemId)?.name ?? '',
  discount_amount_kes: offer.discount,
  diamond_cost: offer.diamonds,
  affordable: earned >= offer.diamonds,
});

/**
 * An offer without an end gets an empty `ends_at`, not null.
 */
function offerReply(world: World, userId: number, offer: Offer, earned: number) {
  return {
    ...offerSummary(world, offer, earned),
    item_id: offer.itemId,
    max_redemptions: offer.most,
    redemption_count: offer.redeemed,
    ends_at: offer.endsAt ? toServerTime(offer.endsAt) : '',
    is_saved: isSaved(world, userId, 'offer', offer.id),
    ...extraFields({ is_used: hasUsedOffer(world, userId, offer.id) }),
  };
}

/**
 * The distance needs a position and a shop that isn't online only. Without them the field is left
 * out, as are both verification fields until the shop has a `verifiedAt`.
 */
export function merchantReply(
  world: World,
  userId: number,
  merchant: Merchant,
  position?: Position,
) {
  const category = byId(world.state.market.categories, merchant.categoryId);
  const rating = ratingOf(world, merchant.id);
  const { earned } = balanceOf(world, userId);
  const bestOffer = bestOfferFor(world, userId, merchant.id);
  return {
    id: merchant.id,
    name: merchant.name,
    category: category && { id: category.id, name: category.name },
    photo_url: coverOf(merchant),
    is_online_only: merchant.isOnlineOnly,
    ...(position && !merchant.isOnlineOnly && { distance_km: distanceTo(position, merchant) }),
    ...placeReply(merchant),
    about: merchant.about,
    hours: hoursLabel(merchant.hours),
    phone: publicPhone(merchant),
    ...(merchant.verifiedAt && {
      verified_on: kenyanDate(merchant.verifiedAt),
      verification_claim: verificationText(merchant),
    }),
    best_offer: bestOffer && offerSummary(world, bestOffer, earned),
    ...extraFields({ live_offer_count: liveOffers(world, merchant.id).length }),
    rating_avg: rating.average,
    rating_count: rating.count,
    is_saved: isSaved(world, userId, 'merchant', merchant.id),
  };
}

/**
 * The type demands a text for each name in `CHECKS`, so a new check doesn't compile until it has
 * one here.
 */
const CHECK_TEXTS: Record<(typeof CHECKS)[number], string> = {
  business: 'business details',
  owner: 'identity of the owner',
  registration: 'business registration',
  kra: 'KRA PIN certificate',
};

/** Returns a text for members with the checks that staff have done. */
function verificationText({ vetting }: Merchant): string {
  // The texts follow the order of `CHECKS`. With only `kra` done, the result is "Checked by our
  // staff: KRA PIN certificate"; with none done it is empty.
  const checkTexts = CHECKS.filter((name) => vetting.checks[name]).map((name) => CHECK_TEXTS[name]);
  return checkTexts.length ? `Checked by our staff: ${checkTexts.join(', ')}` : '';
}

function placeReply(merchant: Merchant) {
  // Coordinates would give away a place that `publicAddress` reduces to its town, so both follow
  // `hidesPlace`. An online shop has no pin either, though its address text stays.
  const isOnMap = !merchant.isOnlineOnly && !hidesPlace(merchant);
  return {
    ...(isOnMap && { latitude: merchant.lat, longitude: merchant.lng }),
    address_text: publicAddress(merchant),
  };
}

/** Returns a shop with everything it sells, for its page and for a scan at its counter. */
export function merchantPage(world: World, userId: number, merchant: Merchant) {
  // `merchantReply` gets no position here, so the page has no distance. Items that are on sale but
  // out of stock stay in the list, marked as sold out.
  const { earned } = balanceOf(world, userId);
  return {
    ...merchantReply(world, userId, merchant),
    rating: ratingOf(world, merchant.id),
    items: itemsOf(world, merchant.id)
      .filter((item) => isOnSale(world, item))
      .map((item) => ({
        id: item.id,
        name: item.name,
        price: item.price,
        description: item.description,
        photo_url: coverOf(item),
        is_saved: isSaved(world, userId, 'item', item.id),
        vat_inclusive: !item.vatOnTop,
        ...extraFields({ sold_out: orderableStock(item) === 0 }),
      })),
    offers: liveOffers(world, merchant.id).map((offer) => offerReply(world, userId, offer, earned)),
  };
}
