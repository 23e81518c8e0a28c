import { HOUR, kenyanDay, kenyanMidnight } from '@/local-server/kernel/days';
import { byId } from '@/local-server/kernel/ids';
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { lastOpenTime } from './hours';
import { isOnSale } from './listings';
import { hidesPlace, isListed, jobOf } from './merchants';
import { offerState, offersOf } from './offers';
import type { Item, Merchant, Offer } from './state';

export interface Position {
  lat: number;
  lng: number;
}

export const merchantById = (world: World, id: number) => byId(world.state.market.merchants, id);
export const itemById = (world: World, id: number) => byId(world.state.market.items, id);
/** The main photo of a shop or an item. */
export const coverOf = ({ photos }: { photos: string[] }): string => photos[0] ?? '';

/**
 * Returns the time of something that a seeded shop did: some minutes before an hour of an earlier
 * day, or before now. If the shop was closed then, it was done before it closed.
 */
export const whenOpen =
  (merchantId: number, minutesBefore: number, daysAgo = 0, hour = 24) =>
  (world: World): number => {
    const now = world.now();
    const until = Math.min(now, kenyanMidnight(kenyanDay(now) - daysAgo) + hour * HOUR);
    const { hours } = merchantById(world, merchantId) as Merchant;
    return lastOpenTime(hours, until) - minutesBefore * 60_000;
  };

export const offerById = (world: World, id: number) => byId(world.state.market.offers, id);

export function isLive(world: World, offer: Offer): boolean {
  const item = itemById(world, offer.itemId);
  return offerState(world, offer) === 'active' && !!item && isOnSale(world, item);
}

/** Returns a shop that members may see, and throws for any other. */
export function listedMerchant(world: World, id: number): Merchant {
  const merchant = merchantById(world, id);
  if (!merchant) throw new Refusal('merchant_not_found', 'We could not find that shop.');
  if (merchant.state === 'suspended') {
    throw new Refusal('merchant_suspended', 'This shop has been suspended.');
  }
  if (!isListed(world, merchant)) {
    throw new Refusal('merchant_not_listed', 'This shop takes no orders right now.');
  }
  return merchant;
}

/** People who work in a shop can see its page even while members can't. */
export function visibleMerchant(world: World, userId: number, id: number): Merchant {
  const ownShop = jobOf(world, userId)?.merchant;
  return ownShop?.id === id ? ownShop : listedMerchant(world, id);
}

/** Returns the active offers of a shop, the largest saving first. */
export function liveOffers(world: World, merchantId: number): Offer[] {
  return offersOf(world, merchantId)
    .filter((offer) => isLive(world, offer))
    .sort((a, b) => b.discount - a.discount);
}

/** Returns whether a member has used an offer. Each member can only use it once. */
export const hasUsedOffer = (world: World, userId: number | undefined, offerId: number): boolean =>
  world.state.redemptions.made.some(
    (one) => one.userId === userId && one.offerId === offerId && one.state === 'confirmed',
  );

/** Returns the shop's best offer that the member can still use. */
export const bestOfferFor = (world: World, userId: number | undefined, merchantId: number) =>
  liveOffers(world, merchantId).find(({ id }) => !hasUsedOffer(world, userId, id));

/** Returns the offer that sets an item's member price, on every page and in the cart. */
export function liveOfferOn(world: World, item: Item): Offer | undefined {
  return liveOffers(world, item.merchantId).find(({ itemId }) => itemId === item.id);
}

export function positionOf(lat?: number, lng?: number): Position | undefined {
  return lat === undefined || lng === undefined ? undefined : { lat, lng };
}

/**
 * Returns the distance in kilometres. If the shop may be somebody's home, its position is rounded,
 * because a few exact distances would reveal it.
 */
export function distanceTo(from: Position, merchant: Merchant): number {
  const blur = (degrees: number) => Math.round(degrees * 100) / 100;
  const { lat, lng } = merchant;
  const position = hidesPlace(merchant) ? { lat: blur(lat), lng: blur(lng) } : merchant;
  return kilometres(from, position);
}

function kilometres(from: Position, to: Position): number {
  const rad = Math.PI / 180;
  const a =
    Math.sin(((to.lat - from.lat) * rad) / 2) ** 2 +
    Math.cos(from.lat * rad) *
      Math.cos(to.lat * rad) *
      Math.sin(((to.lng - from.lng) * rad) / 2) ** 2;
  return Math.round(12_742 * Math.asin(Math.min(1, Math.sqrt(a))) * 10) / 10;
}
