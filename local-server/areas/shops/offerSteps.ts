/*
 * Moves an offer through its stored states: a draft goes live or is dropped, a live offer can be
 * paused and resumed, and an ended one stays ended. Publishing and resuming also check the
 * listing, the saving and the shop's diamonds. The state is written after the checks, so a refused
 * step leaves the offer as it was. Pausing and resuming go by `offerState`, which also counts an
 * offer as ended once its time or redemptions have run out.
 */
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { isOnSale, itemsOf } from './listings';
import { checkSaving, offerState, offersOn } from './offers';
import { checkFunds } from './pool';
import type { Item, Offer } from './state';

/** What a shop does with its offers. Each step can be repeated after a lost reply. */

function itemOnSale(world: World, { merchantId, itemId }: Offer): Item {
  const item = itemsOf(world, merchantId).find(({ id }) => id === itemId);
  if (item && isOnSale(world, item)) return item;
  throw new Refusal('not_on_sale', 'Put the listing on sale first.');
}

const FINISHED_STATES = ['draft', 'ended'];

/**
 * Throws if the listing has another offer in that time. Members only see one saving on a listing,
 * so they could never use the second one.
 */
function refuseOverlap(world: World, item: Item, { id, startsAt = 0, endsAt = 0 }: Offer): void {
  // Offers may touch: one from 10 to 20 leaves room for one from 20 to 30, as 20 > 20 is false.
  // Paused offers count too, since they may resume. Another offer without an end blocks all later
  // times.
  const otherOffer = offersOn(world, item).find(
    (offer) =>
      offer.id !== id &&
      !FINISHED_STATES.includes(offerState(world, offer)) &&
      (offer.startsAt ?? 0) < endsAt &&
      (offer.endsAt ?? Number.MAX_VALUE) > Math.max(startsAt, world.now()),
  );
  if (!otherOffer) return;
  throw new Refusal(
    'other_offer',
    'This listing already has an offer for that time. End that offer first.',
  );
}

export function publishOffer(world: World, offer: Offer): void {
  if (offer.state === 'live') return;
  if (offer.state !== 'draft')
    throw new Refusal('wrong_state', 'This offer was already published.');
  const item = itemOnSale(world, offer);
  const { price } = item;
  // The discount is a fixed amount, so a new price changes what it means: 50 off 500 is a tenth,
  // but 50 off 250 is a fifth.
  if (price !== offer.priceThen) {
    throw new Refusal('price_changed', 'The listing price changed. Edit the offer.');
  }
  checkSaving(price, offer.discount);
  if (offer.most < 1) throw new Refusal('incomplete', 'Set how often the offer can be redeemed.');
  if (!offer.endsAt) throw new Refusal('incomplete', 'Set the day on which the offer ends.');
  if (offer.endsAt <= world.now()) {
    throw new Refusal('incomplete', 'The end of this offer has passed. Choose a later day.');
  }
  refuseOverlap(world, item, offer);
  checkFunds(world, offer);
  offer.state = 'live';
}

export function pauseOffer(world: World, offer: Offer): void {
  const state = offerState(world, offer);
  if (state === 'paused') return;
  if (state !== 'active' && state !== 'scheduled') {
    throw new Refusal('wrong_state', 'You can only pause an offer that is running.');
  }
  offer.state = 'paused';
}

export function resumeOffer(world: World, offer: Offer): void {
  const state = offerState(world, offer);
  if (state === 'draft' || state === 'ended') {
    throw new Refusal('wrong_state', 'This offer is not paused.');
  }
  // The offer may be paused because its listing is.
  checkSaving(itemOnSale(world, offer).price, offer.discount);
  checkFunds(world, offer);
  offer.state = 'live';
  // If this flag stayed, `changePool` could later resume an offer that the shop had paused by
  // hand.
  delete offer.outOfFunds;
}

export function endOffer(offer: Offer): void {
  if (offer.state === 'draft') throw new Refusal('wrong_state', 'A draft can only be deleted.');
  offer.state = 'ended';
}

export function dropOffer(world: World, offer: Offer): void {
  if (offer.state !== 'draft') {
    throw new Refusal('wrong_state', 'Members have seen this offer. End it instead.');
  }
  const { market } = world.state;
  market.offers = market.offers.filter((one) => one !== offer);
}
