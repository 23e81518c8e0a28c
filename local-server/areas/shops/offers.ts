import { byId, finderByOwner, newId } from '@/local-server/kernel/ids';
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import type { Item, Offer } from './state';

/** What one diamond is worth to a member, in shillings. */
export const DIAMOND_KES = 1.3;

export type OfferState = 'draft' | 'scheduled' | 'active' | 'paused' | 'ended';

const offersByItem = finderByOwner<Offer>(({ itemId }) => itemId);
const offersByMerchant = finderByOwner<Offer>(({ merchantId }) => merchantId);

export const offersOn = (world: World, { id }: Item): readonly Offer[] =>
  offersByItem(world.state.market.offers, id);

export const offersOf = (world: World, merchantId: number): readonly Offer[] =>
  offersByMerchant(world.state.market.offers, merchantId);

/**
 * Returns the current state of an offer, which also depends on the time and the listing's price.
 */
export function offerState(world: World, offer: Offer): OfferState {
  const { state, startsAt = 0, endsAt, most, redeemed } = offer;
  if (state === 'draft' || state === 'ended') return state;
  if (endsAt !== undefined && endsAt <= world.now()) return 'ended';
  if (most > 0 && redeemed >= most) return 'ended';
  if (state === 'paused' || isPriceTooLow(world, offer)) return 'paused';
  return startsAt > world.now() ? 'scheduled' : 'active';
}

/**
 * Returns whether the price has fallen so low that the discount would leave nothing to pay. The
 * offer pauses until the price is higher.
 */
export function isPriceTooLow(world: World, { itemId, discount }: Offer): boolean {
  const item = byId(world.state.market.items, itemId);
  return !!item && leavesNothingToPay(discount, item.price);
}

/**
 * Returns the offer to show with a listing: the active one, or else the next that can become
 * active.
 */
export function offerToShow(world: World, item: Item): Offer | undefined {
  const stateOrder: OfferState[] = ['active', 'scheduled', 'paused', 'draft'];
  const rankOf = (offer: Offer) => stateOrder.indexOf(offerState(world, offer));
  return offersOn(world, item)
    .filter((offer) => rankOf(offer) >= 0)
    .sort((a, b) => rankOf(a) - rankOf(b) || b.id - a.id)[0];
}

/** Adds an offer whose terms are set later. If its listing is a draft, the offer is one too. */
export function newOffer(world: World, item: Item): Offer {
  const offer: Offer = {
    id: newId(world),
    merchantId: item.merchantId,
    itemId: item.id,
    typed: { type: 'kes', value: 0 },
    discount: 0,
    priceThen: item.price,
    diamonds: 0,
    most: 0,
    redeemed: 0,
    state: item.state === 'draft' ? 'draft' : 'live',
    autoPublish: true,
  };
  world.state.market.offers.push(offer);
  return offer;
}

/** M-Pesa can't charge less than a shilling. */
const leavesNothingToPay = (discount: number, price: number): boolean => price - discount < 1;

/** Throws if there is no price or saving yet, or if the saving leaves nothing to pay. */
export function checkSaving(price: number, discount: number): void {
  if (price <= 0) throw new Refusal('no_price', 'Set a price for this listing first.');
  if (discount <= 0) throw new Refusal('bad_discount', 'Enter how much customers save.');
  if (leavesNothingToPay(discount, price)) {
    throw new Refusal('bad_discount', 'The saving must be smaller than the price.');
  }
}

export function endOffers(world: World, item: Item, withDrafts = true): void {
  for (const offer of offersOn(world, item)) {
    if (withDrafts || offer.state !== 'draft') offer.state = 'ended';
  }
}

/** Returns what a saving takes off the price, and how many diamonds are worth as much. */
export function termsOf(price: number, { type, value }: Offer['typed']) {
  const discount = type === 'pct' ? Math.round((price * value) / 100) : value;
  checkSaving(price, discount);
  return { discount, diamonds: Math.ceil(discount / DIAMOND_KES) };
}
