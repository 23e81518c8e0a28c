/*
 * Answers the owner's requests about the offers of one shop, from listing and quoting to saving,
 * publishing and ending. A save turns the typed parameters into terms with quoteOffer and into
 * times with scheduleParams, then writes both to a draft; publishing is a separate request that
 * has to be confirmed. Later changes of state go through the ACTIONS table to the shared offer
 * steps. Bad input is thrown as a Refusal.
 */
import { withVat } from '@/local-server/areas/orders/bill';
import {
  dropOffer,
  endOffer,
  pauseOffer,
  publishOffer,
  resumeOffer,
} from '@/local-server/areas/shops/offerSteps';
import { newOffer, offersOf, termsOf } from '@/local-server/areas/shops/offers';
import { poolOf } from '@/local-server/areas/shops/pool';
import type { Item, Merchant, Offer } from '@/local-server/areas/shops/state';
import { DAY, kenyanDay, parseKenyanTime } from '@/local-server/kernel/days';
import { choiceParam, idParam, numberParam, textParam } from '@/local-server/kernel/params';
import { extraFields } from '@/local-server/kernel/plain';
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import type { Wire } from '@/utils/json';
import { ownerOnly, type ShopCall, type ShopRoutes } from './access';
import { ownItem } from './listings';
import { offerReply, shopOfferState } from './offerReply';

const STATES = ['active', 'scheduled', 'draft', 'paused', 'ended'] as const;
const MAX_REDEMPTIONS = 100_000;

/**
 * Searches within the calling shop's offers, so the id of another shop's offer gets the same
 * refusal as an id that doesn't exist.
 */
function ownOffer(call: ShopCall, params: Wire): Offer {
  const id = idParam(params, 'offer_id');
  const offer = offersOf(call.world, call.merchant.id).find((one) => one.id === id);
  if (!offer) throw new Refusal('offer_not_found', 'We could not find that offer.');
  return offer;
}

const fundsReply = ({ world, merchant }: ShopCall) => ({
  balance: { diamonds: poolOf(world, merchant.id) },
});

/** Returns the terms of a saving, and what it comes to with today's price. */
function quoteOffer(item: Item, params: Wire) {
  const type = choiceParam(params, 'discount_type', ['kes', 'pct'] as const);
  // A missing value counts as 0, and 0 passes the checks below, so a half-filled form isn't
  // refused here.
  const value = numberParam(params, 'discount_value') ?? 0;
  const max = numberParam(params, 'max_redemptions') ?? 0;
  // Number.isInteger also refuses NaN and fractions such as 12.5, so termsOf gets a whole number
  // of at least 0.
  if (!Number.isInteger(value) || value < 0) {
    throw new Refusal('bad_discount', 'Enter the saving as a whole number.');
  }
  if (!Number.isInteger(max) || max < 0 || max > MAX_REDEMPTIONS) {
    const maxText = MAX_REDEMPTIONS.toLocaleString('en');
    throw new Refusal('invalid_params', `Enter at most ${maxText} redemptions.`);
  }
  const typedDiscount = { type, value };
  // The discount and the diamonds are for one redemption, and the totals below multiply them by
  // max. With a price of 1,000, a discount of 150 and a max of 20, customer_price is 850 and
  // max_savings_kes is 3,000. The terms also keep the price they were worked out from, as
  // priceThen.
  const { discount, diamonds } = termsOf(item.price, typedDiscount);
  return {
    terms: { typed: typedDiscount, discount, diamonds, most: max, priceThen: item.price },
    quote: {
      price: item.price,
      discount,
      customer_price: item.price - discount,
      ...extraFields({ customer_total: withVat(item, item.price - discount) }),
      diamonds,
      max_redemptions: max,
      max_savings_kes: max * discount,
      diamonds_budget: max * diamonds,
    },
  };
}

/** Reads the start and the last day of an offer, in Kenyan time. It ends at the end of that day. */
function scheduleParams(world: World, params: Wire): Pick<Offer, 'startsAt' | 'endsAt'> {
  const isLater = choiceParam(params, 'start_mode', ['now', 'schedule']) === 'schedule';
  // A start that was typed is ignored if the mode is now. Undefined then means that no start was
  // chosen, and the checks below use the present time instead.
  const startsAt = isLater ? parseKenyanTime(textParam(params, 'starts_at', 30)) : undefined;
  const lastDay = textParam(params, 'ends_at', 10);
  // One second before the next day begins: a last day of 2026-03-10 gives 23:59:59 on that day in
  // Kenya. Without a last day, the offer has no end.
  const endsAt = lastDay ? parseKenyanTime(lastDay) + DAY - 1_000 : undefined;
  // NaN has to be caught before the comparisons below, because every comparison with NaN is false
  // and a date that can't be read would pass them. Undefined isn't NaN, so a missing time gets
  // through.
  if (Number.isNaN(startsAt)) throw new Refusal('bad_dates', 'Enter a valid start date and time.');
  if (Number.isNaN(endsAt)) throw new Refusal('bad_dates', 'Enter a valid end date.');
  if (startsAt !== undefined && startsAt <= world.now()) {
    throw new Refusal('bad_dates', 'Choose a start in the future.');
  }
  if (endsAt !== undefined && endsAt <= (startsAt ?? world.now())) {
    throw new Refusal('bad_dates', 'The offer must end after it starts.');
  }
  return { startsAt, endsAt };
}

/**
 * The keys are also the actions that /offer/state accepts, so a new entry here can be requested at
 * once.
 */
const ACTIONS: Record<string, (world: World, offer: Offer) => void> = {
  pause: pauseOffer,
  resume: resumeOffer,
  end: (_, offer) => endOffer(offer),
  delete: dropOffer,
};

/** Counts redemptions from the start of the day `firstDay`, as `kenyanDay` numbers it. */
export function claimsSince(world: World, merchant: Merchant, firstDay: number) {
  // The first day is included. The offers page passes today minus 29, which makes 30 days with
  // today: if today is day 100, it counts days 71 to 100.
  const claims = world.state.redemptions.made.filter(
    ({ merchantId, state, at }) =>
      merchantId === merchant.id && state === 'confirmed' && kenyanDay(at) >= firstDay,
  );
  return { claims: claims.length, saved_kes: claims.reduce((sum, { saved }) => sum + saved, 0) };
}

export const offerRoutes: ShopRoutes = {
  '/offers': ownerOnly((call, params) => {
    const { world, merchant } = call;
    const status = choiceParam(params, 'status', ['all', ...STATES] as const);
    const rows = offersOf(world, merchant.id)
      .toSorted((a, b) => b.id - a.id)
      .map((offer) => ({ offer, shopState: shopOfferState(world, offer) }));
    // Counts all rows, not those left by the status filter, so the numbers on the tabs stay the
    // same whichever tab is open.
    const count = (state: string) => rows.filter(({ shopState }) => shopState === state).length;
    return {
      success: true,
      counts: { all: rows.length, ...Object.fromEntries(STATES.map((one) => [one, count(one)])) },
      offers: rows
        .filter(({ shopState }) => status === 'all' || shopState === status)
        .map(({ offer }) => offerReply(world, offer)),
      last_30_days: {
        active: count('active'),
        ...claimsSince(world, merchant, kenyanDay(world.now()) - 29),
      },
      ...extraFields({ shop_paused: merchant.state === 'suspended' }),
      ...fundsReply(call),
    };
  }),

  '/offer': ownerOnly((call, params) => ({
    success: true,
    offer: offerReply(call.world, ownOffer(call, params)),
    ...fundsReply(call),
  })),

  '/offer/quote': ownerOnly((call, params) => ({
    success: true,
    quote: quoteOffer(ownItem(call, idParam(params, 'item_id')), params).quote,
    ...fundsReply(call),
  })),

  '/offer/save': ownerOnly((call, params) => {
    const { world } = call;
    // Without an offer id, the save creates an offer; with one, it changes a draft of this shop.
    const existing = idParam(params, 'offer_id') ? ownOffer(call, params) : undefined;
    if (existing && existing.state !== 'draft') {
      throw new Refusal(
        'wrong_state',
        'This offer is already published, so you can’t change it. End it and create a new one.',
      );
    }
    const item = ownItem(call, idParam(params, 'item_id'));
    if (item.state === 'draft' || item.state === 'archived') {
      throw new Refusal('not_on_sale', 'Publish this listing first.');
    }
    // Both this call and the next can refuse, so they run before newOffer and Object.assign. A
    // refused save then leaves no new offer and no half-changed draft.
    const { terms, quote } = quoteOffer(item, params);
    const times = scheduleParams(world, params);
    const offer = existing ?? newOffer(world, item);
    // Object.assign also copies undefined, so an end date that was cleared in the form is removed
    // from an existing draft. The item is written too, because a draft can move to another
    // listing, and each save turns autoPublish off.
    Object.assign(offer, terms, times, { itemId: item.id, state: 'draft', autoPublish: false });
    return { success: true, offer: offerReply(world, offer), quote };
  }),

  '/offer/publish': ownerOnly((call, params) => {
    const offer = ownOffer(call, params);
    // Nothing but the boolean true confirms: the text "true" or the number 1 is refused.
    if (params.confirm !== true) throw new Refusal('unconfirmed', 'Confirm the offer first.');
    publishOffer(call.world, offer);
    return { success: true, offer: offerReply(call.world, offer) };
  }),

  '/offer/state': ownerOnly((call, params) => {
    const offer = ownOffer(call, params);
    const action = choiceParam(params, 'action', Object.keys(ACTIONS));
    ACTIONS[action]?.(call.world, offer);
    // Returns before offerReply, because dropOffer has just run and there is no offer left to
    // describe.
    if (action === 'delete') return { success: true, deleted: true };
    return { success: true, offer: offerReply(call.world, offer) };
  }),
};
