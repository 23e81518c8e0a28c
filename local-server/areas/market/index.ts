/*
 * Answers members' requests about shops, items, offers, reviews and favourites, and holds the
 * lookups and visibility rules that these answers share. A route reads its parameters, finds the
 * shop through `shownMerchant` or `listedMerchant` or filters with `isListed`, and then has a
 * reply builder turn the stored record into the fields it sends. Ratings, live offers and saved
 * marks are worked out from `world.state` for each reply, so nothing here has to be refreshed
 * after a change. A route refuses by throwing a `Refusal`. At the end, the routes are joined with
 * the seeds and some past events into one area.
 */
import { toServerTime } from '../../../utils/time';
import { area, type Past } from '../../kernel/area';
import { byId, grouped, newId } from '../../kernel/ids';
import { limit as limitTries } from '../../kernel/limits';
import { choiceParam, idParam, numberParam, pageParams, textParam } from '../../kernel/params';
import { anyone, type Call, member, Refusal, type RpcRoutes } from '../../kernel/routes';
import type { Account, World } from '../../kernel/world';
import { accountById, ownCityFirst } from '../accounts';
import { balanceOf } from '../diamonds';
import { report } from '../reports';
import { countVisit } from '../visits';
import { hoursLabel } from './hours';
import { isSold, itemsOf } from './listings';
import { addressOf, askForChange, hidesPlace, isListed, shopOf } from './merchants';
import { offerState, offersOf } from './offers';
import { seedMarket } from './seeds';
import type { Item, Merchant, Offer, Review, SavedKind, StoreChange } from './state';
import { invite } from './team';

export const STARTER_DIAMONDS = 100;

/**
 * In degrees; `kilometres` converts to radians itself. A `Merchant` also fits this shape, so it
 * can be passed directly as a position.
 */
export interface Position {
  lat: number;
  lng: number;
}

/**
 * These lookups apply no visibility rule. Anything shown to members has to go through
 * `listedMerchant`, `isListed`, `isSold` or `isLive` as well.
 */
export const merchantById = (world: World, id: number) => byId(world.state.market.merchants, id);
export const itemById = (world: World, id: number) => byId(world.state.market.items, id);
/** The picture that stands for a shop or an item. */
export const coverOf = ({ photos }: { photos: string[] }): string => photos[0] ?? '';

export const offerById = (world: World, id: number) => byId(world.state.market.offers, id);

/**
 * An offer counts only while its item is there and on sale, whatever its own state says. Lists,
 * prices and favourites rely on this one test, so they agree on which offers exist.
 */
export function isLive(world: World, offer: Offer): boolean {
  const item = itemById(world, offer.itemId);
  return offerState(world, offer) === 'active' && !!item && isSold(world, item);
}

/** The merchant as members may see it; refuses for those that are not open to them. */
export function listedMerchant(world: World, id: number): Merchant {
  const merchant = merchantById(world, id);
  if (!merchant) throw new Refusal('merchant_not_found', 'We could not find that shop.');
  // Has to come before the general check below, so that a suspended shop gets its own message.
  if (merchant.state === 'suspended') {
    throw new Refusal('merchant_suspended', 'This shop has been suspended.');
  }
  if (!isListed(world, merchant)) {
    throw new Refusal('merchant_not_listed', 'This shop takes no orders right now.');
  }
  return merchant;
}

/** The people of a shop see its page also while members don't. */
function shownMerchant(world: World, userId: number, id: number): Merchant {
  // Somebody without a shop has no `own`, and somebody asking for another shop has a different id;
  // both fall through to the rules for members.
  const own = shopOf(world, userId)?.merchant;
  return own?.id === id ? own : listedMerchant(world, id);
}

/** Those that save most come first. */
export function liveOffers(world: World, merchantId: number): Offer[] {
  // `filter` makes a new array, so sorting it leaves the order of the source alone. Callers rely
  // on the order: the first entry is taken as the shop's best offer.
  return offersOf(world, merchantId)
    .filter((offer) => isLive(world, offer))
    .sort((a, b) => b.discount - a.discount);
}

/** The offer that makes an item's price for members, on every page and in the cart. */
export function offerOn(world: World, item: Item): Offer | undefined {
  // Takes the first match in a list sorted by discount, so of two live offers on one item, 50 and
  // 120, the one with 120 sets the price.
  return liveOffers(world, item.merchantId).find(({ itemId }) => itemId === item.id);
}

/**
 * The kind has to match along with the id: a saved item 7 says nothing about merchant 7.
 */
function isSaved(world: World, userId: number, kind: SavedKind, id: number): boolean {
  return world.state.market.saved.some(
    (entry) => entry.userId === userId && entry.kind === kind && entry.id === id,
  );
}

/**
 * Redemptions in any other state don't count. The result becomes the `verified` mark on a review.
 */
function hasRedeemedAt(world: World, userId: number, merchantId: number): boolean {
  return world.state.redemptions.made.some(
    (made) =>
      made.userId === userId && made.merchantId === merchantId && made.state === 'confirmed',
  );
}

/**
 * Needs both values. Comparing with undefined rather than testing for truth keeps 0 valid, which
 * matters because the equator crosses Kenya.
 */
function positionOf(lat?: number, lng?: number): Position | undefined {
  return lat === undefined || lng === undefined ? undefined : { lat, lng };
}

/**
 * Great-circle distance by the haversine formula, rounded to 0.1 km. One degree of latitude along
 * a meridian comes to about 111.19 and is returned as 111.2.
 */
export function kilometres(from: Position, to: Position): number {
  const rad = Math.PI / 180;
  const a =
    Math.sin(((to.lat - from.lat) * rad) / 2) ** 2 +
    Math.cos(from.lat * rad) *
      Math.cos(to.lat * rad) *
      Math.sin(((to.lng - from.lng) * rad) / 2) ** 2;
  // Rounding errors can lift the root slightly above 1 for points on opposite sides of the globe,
  // and `Math.asin` would then give NaN; `Math.min` prevents that.
  return Math.round(12_742 * Math.asin(Math.min(1, Math.sqrt(a))) * 10) / 10;
}

const reviewsOf = grouped<Review>(({ merchantId }) => merchantId);

/**
 * Counts published reviews only, so one in another state changes neither the average nor the
 * count.
 */
function ratingOf(world: World, merchantId: number) {
  const stars = reviewsOf(world.state.market.reviews, merchantId)
    .filter((review) => review.state === 'published')
    .map((review) => review.rating);
  // Filled in beforehand so that a number of stars nobody gave is sent as 0 and not left out.
  const distribution: Record<string, number> = { 1: 0, 2: 0, 3: 0, 4: 0, 5: 0 };
  for (const star of stars) distribution[star] = (distribution[star] ?? 0) + 1;
  const total = stars.reduce((all, star) => all + star, 0);
  // Ratings of 5, 4 and 4 give 13 / 3, rounded to 4.3. Without reviews the average is null, which
  // avoids dividing by zero and can't be mistaken for a bad rating.
  const average = stars.length ? Math.round((total / stars.length) * 10) / 10 : null;
  return { average, count: stars.length, distribution };
}

/**
 * `earned` is passed in so that a page with many offers looks up the member's balance once. A
 * balance equal to the cost is enough for `affordable`; an offer without an end gets an empty
 * `ends_at`.
 */
function offerReply(world: World, userId: number, offer: Offer, earned: number) {
  return {
    id: offer.id,
    item_id: offer.itemId,
    item_name: itemById(world, offer.itemId)?.name ?? '',
    discount_amount_kes: offer.discount,
    diamond_cost: offer.diamonds,
    affordable: earned >= offer.diamonds,
    max_redemptions: offer.most,
    redemption_count: offer.redeemed,
    ends_at: offer.endsAt ? toServerTime(offer.endsAt) : '',
    is_saved: isSaved(world, userId, 'offer', offer.id),
  };
}

/**
 * Used for lists, favourites and the shop's page alike. Without `from`, or for an online shop,
 * `distance_km` is left out entirely. It does not check whether the shop may be shown; callers do
 * that first.
 */
function merchantReply(world: World, userId: number, merchant: Merchant, from?: Position) {
  const category = byId(world.state.market.categories, merchant.categoryId);
  const rating = ratingOf(world, merchant.id);
  const offers = liveOffers(world, merchant.id);
  const { earned } = balanceOf(world, userId);
  // The list is sorted by discount, so the first one is the best. It is undefined if the shop has
  // no live offer.
  const best = offers[0];
  return {
    id: merchant.id,
    name: merchant.name,
    category: category && { id: category.id, name: category.name },
    photo_url: coverOf(merchant),
    is_online_only: merchant.isOnlineOnly,
    ...(from && !merchant.isOnlineOnly && { distance_km: kilometres(from, merchant) }),
    ...placeReply(merchant),
    about: merchant.about,
    hours: hoursLabel(merchant.hours),
    phone: merchant.phone && `+${merchant.phone}`,
    ...(merchant.verifiedAt && {
      verified_on: toServerTime(merchant.verifiedAt).slice(0, 10),
      verification_claim: 'Business registration and shop checked in person',
    }),
    best_offer: best && offerReply(world, userId, best, earned),
    live_offer_count: offers.length,
    rating_avg: rating.average,
    rating_count: rating.count,
    is_saved: isSaved(world, userId, 'merchant', merchant.id),
  };
}

function placeReply(merchant: Merchant) {
  // Comes first so that this setting also wins for an online shop, whose address the next line
  // would send. Coordinates are sent only when neither case applies.
  if (hidesPlace(merchant)) return { address_text: merchant.city };
  if (merchant.isOnlineOnly) return { address_text: merchant.address };
  return {
    latitude: merchant.lat,
    longitude: merchant.lng,
    address_text: addressOf(merchant),
  };
}

/** A merchant with everything that it sells, as its page and a counter scan show it. */
export function merchantPage(world: World, userId: number, merchant: Merchant) {
  // The caller has to decide beforehand whether this member may see the shop, as nothing here
  // refuses. No position is passed on, so the page carries no distance.
  const { earned } = balanceOf(world, userId);
  return {
    ...merchantReply(world, userId, merchant),
    rating: ratingOf(world, merchant.id),
    items: itemsOf(world, merchant.id)
      .filter((item) => isSold(world, item))
      .map((item) => ({
        id: item.id,
        name: item.name,
        price: item.price,
        description: item.description,
        photo_url: coverOf(item),
        is_saved: isSaved(world, userId, 'item', item.id),
        vat_inclusive: !item.vatOnTop,
      })),
    offers: liveOffers(world, merchant.id).map((offer) => offerReply(world, userId, offer, earned)),
  };
}

/** "Faith N.": reviews are public, full names aren't. */
function shortName(name = 'Member'): string {
  // Trimming first keeps a leading space from producing an empty first name. A single name stays
  // whole, and of three names the middle one is dropped. The default covers a review whose account
  // can't be found.
  const [first = '', ...others] = name.trim().split(/\s+/);
  const last = others.at(-1);
  return last ? `${first} ${last.charAt(0)}.` : first;
}

/**
 * `verified` is worked out on each reply, so a redemption confirmed after the review was written
 * still marks it. `state` is sent because authors also get their own review when it isn't
 * published.
 */
function reviewReply(world: World, userId: number, review: Review) {
  return {
    id: review.id,
    author: shortName(accountById(world, review.userId)?.name),
    rating: review.rating,
    body: review.body,
    verified: hasRedeemedAt(world, review.userId, review.merchantId),
    date: toServerTime(review.at),
    reply: review.reply,
    reply_date: review.replyAt ? toServerTime(review.replyAt) : null,
    is_mine: review.userId === userId,
    state: review.state,
  };
}

/** The best offer of every shop. */
function featuredOffers({ world, caller }: Call) {
  const { merchants, categories } = world.state.market;
  return merchants
    .filter((merchant) => isListed(world, merchant))
    .sort(ownCityFirst(caller))
    .flatMap((merchant) => {
      // One offer per shop, so a shop with many offers can't fill the list. Shops without a live
      // offer return an empty array and vanish before the cut to ten, so they take up no place.
      const [best] = liveOffers(world, merchant.id);
      const item = best && itemById(world, best.itemId);
      if (!best || !item) return [];
      return {
        id: best.id,
        merchant_id: merchant.id,
        merchant_name: merchant.name,
        category: byId(categories, merchant.categoryId)?.name ?? '',
        item_name: item.name,
        discount_kes: best.discount,
        diamond_cost: best.diamonds,
        photo_url: coverOf(merchant),
      };
    })
    .slice(0, 10);
}

/**
 * `asked` has to be in lower case already, because only the shop's texts are converted here. A
 * shop that hides its place isn't found by its address, and items not on sale don't count either.
 */
function matches(world: World, merchant: Merchant, asked: string): boolean {
  const { categories } = world.state.market;
  const texts = [
    merchant.name,
    merchant.city,
    hidesPlace(merchant) ? '' : merchant.address,
    byId(categories, merchant.categoryId)?.name ?? '',
    ...itemsOf(world, merchant.id)
      .filter((item) => isSold(world, item))
      .map((item) => item.name),
  ];
  return texts.some((text) => text.toLowerCase().includes(asked));
}

/**
 * The favourites toggle uses these as keys into its table of lists, so a new kind needs an entry
 * there too.
 */
const KINDS = ['merchant', 'item', 'offer'] as const;

const routes: RpcRoutes = {
  '/api/v1/community/public/featured': anyone((call) => ({
    success: true,
    offers: featuredOffers(call),
    starter_diamonds: STARTER_DIAMONDS,
  })),

  '/api/v1/community/categories': member(({ world }) => {
    const { categories, merchants } = world.state.market;
    // Filtered once for all categories. A category without listed shops stays in the reply with a
    // count of 0.
    const live = merchants.filter((merchant) => isListed(world, merchant));
    return {
      success: true,
      categories: categories.map((category) => ({
        ...category,
        merchant_count: live.filter(({ categoryId }) => categoryId === category.id).length,
      })),
    };
  }),

  '/api/v1/community/merchants': member(({ world, caller }, params) => {
    const nearby = textParam(params, 'mode') === 'nearby';
    // With only one coordinate there is no position: `nearby` then leaves the order as it is and
    // no distances are sent.
    const from = positionOf(numberParam(params, 'lat'), numberParam(params, 'lng'));
    const categoryId = idParam(params, 'category_id');
    const asked = textParam(params, 'q', 200).toLowerCase();
    // The first `filter` already copies the list, so the sorting below doesn't reorder the stored
    // merchants. A missing category or search text lets every listed shop through.
    const found = world.state.market.merchants
      .filter((merchant) => isListed(world, merchant))
      .filter((merchant) => !categoryId || merchant.categoryId === categoryId)
      .filter((merchant) => !asked || matches(world, merchant, asked));
    if (nearby && from) {
      // Online shops have no distance and go to the end. Two of them subtract to 0, so they keep
      // their order among themselves.
      const far = (merchant: Merchant) =>
        merchant.isOnlineOnly ? Number.MAX_VALUE : kilometres(from, merchant);
      found.sort((a, b) => far(a) - far(b));
    }
    // Members pay for each kilobyte; a search or a category leads to the others.
    const { offset, limit } = pageParams(params, 200);
    // Cutting the page before building replies means that ratings and offers are worked out only
    // for the shops that are sent.
    return {
      success: true,
      merchants: found
        .slice(offset, offset + limit)
        .map((merchant) => merchantReply(world, caller.id, merchant, from)),
    };
  }),

  '/api/v1/community/merchant': member(({ world, caller }, params) => {
    const merchant = shownMerchant(world, caller.id, idParam(params, 'merchant_id'));
    // Comes after the lookup, so a refused request isn't counted as a visit.
    countVisit(world, caller.id, merchant);
    return {
      success: true,
      merchant: merchantPage(world, caller.id, merchant),
      member_balance: balanceOf(world, caller.id).earned,
    };
  }),

  '/api/v1/community/view': member(({ world, caller }, params) => {
    const item = itemById(world, idParam(params, 'item_id'));
    const merchant = item && merchantById(world, item.merchantId);
    // An unknown item is ignored and still answered with success. An item never viewed before may
    // have no counter, so counting starts from 0.
    if (merchant) {
      item.views = (item.views ?? 0) + 1;
      countVisit(world, caller.id, merchant, item.id);
    }
    return { success: true };
  }),

  '/api/v1/community/merchant/reviews': member(({ world, caller }, params) => {
    const merchant = shownMerchant(world, caller.id, idParam(params, 'merchant_id'));
    const stars = numberParam(params, 'stars');
    const { offset, limit } = pageParams(params, 20);
    // `toSorted` returns a copy, so the grouped array keeps its order.
    const all = reviewsOf(world.state.market.reviews, merchant.id).toSorted((a, b) => b.at - a.at);
    // Searched among all reviews before filtering, so members find their own even if it isn't
    // published or has a different number of stars.
    const mine = all.find((review) => review.userId === caller.id);
    const shown = all.filter(
      (review) => review.state === 'published' && (!stars || review.rating === stars),
    );
    const reply = (review: Review) => reviewReply(world, caller.id, review);
    // `total` follows the chosen stars but not the page, so a client can tell how many pages there
    // are. `summary` ignores the stars filter.
    return {
      success: true,
      summary: ratingOf(world, merchant.id),
      total: shown.length,
      reviews: shown.slice(offset, offset + limit).map(reply),
      mine: mine ? reply(mine) : null,
    };
  }),

  '/api/v1/community/review/submit': member(({ world, caller }, params) => {
    // Uses the stricter lookup: the shop's own people get no exception here as they do when
    // reading.
    const merchant = listedMerchant(world, idParam(params, 'merchant_id'));
    const rating = idParam(params, 'rating');
    const body = textParam(params, 'body', 1_000);
    if (rating < 1 || rating > 5) throw new Refusal('invalid_params', 'Give one to five stars.');
    // The key holds only the member's id, so reviews of all shops share one limit. A rating out of
    // range was refused before this point and uses up no try.
    limitTries(world, `review ${caller.id}`, 5);
    if (merchant.ownerId === caller.id) {
      throw new Refusal('own_business', 'You cannot review your own business.');
    }
    const { reviews } = world.state.market;
    let review = reviews.find(
      (known) => known.merchantId === merchant.id && known.userId === caller.id,
    );
    // One review per member and shop: a second one replaces stars, text and time. The id, the
    // shop's reply and the state stay, so editing doesn't publish a review that was not published.
    if (review) Object.assign(review, { rating, body, at: world.now() });
    else {
      review = {
        id: newId(world),
        merchantId: merchant.id,
        userId: caller.id,
        rating,
        body,
        at: world.now(),
        reply: '',
        state: 'published',
      };
      reviews.push(review);
    }
    return {
      success: true,
      review: reviewReply(world, caller.id, review),
      summary: ratingOf(world, merchant.id),
    };
  }),

  '/api/v1/community/review/report': member(({ world, caller }, params) => {
    const review = byId(world.state.market.reviews, idParam(params, 'review_id'));
    if (!review) throw new Refusal('not_found', 'That review is no longer there.');
    const { id: subjectId, userId: about, rating, body } = review;
    // A review may consist of stars alone; the report then reads, for example, "2 of 5 stars"
    // instead of being empty.
    const words = body || `${rating} of 5 stars`;
    report(world, { by: caller.id, kind: 'review', subjectId, about, words, reason: '' });
    return { success: true };
  }),

  '/api/v1/community/favourite/toggle': member(({ world, caller }, params) => {
    const kind = choiceParam(params, 'kind', KINDS);
    const id = idParam(params, 'id');
    const { market } = world.state;
    const things = { merchant: market.merchants, item: market.items, offer: market.offers };
    if (!things[kind].some((thing) => thing.id === id)) throw new Refusal('not_found');
    // Without `saved` in the request, the mark flips. With it, the request names the result, so
    // sending it twice doesn't undo the first.
    const saved =
      params.saved === undefined ? !isSaved(world, caller.id, kind, id) : !!params.saved;
    // Removing any earlier entry first keeps at most one per member, kind and id. Saving something
    // again therefore renews its time and moves it to the top of the favourites.
    market.saved = market.saved.filter(
      (entry) => entry.userId !== caller.id || entry.kind !== kind || entry.id !== id,
    );
    if (saved) market.saved.push({ userId: caller.id, kind, id, at: world.now() });
    return { success: true, saved };
  }),

  '/api/v1/community/favourites': member(({ world, caller }, params) => {
    const from = positionOf(numberParam(params, 'lat'), numberParam(params, 'lng'));
    // Newest first; `idsOf` keeps that order within each kind.
    const mine = world.state.market.saved
      .filter((entry) => entry.userId === caller.id)
      .sort((a, b) => b.at - a.at);
    const idsOf = (kind: SavedKind) =>
      mine.filter((entry) => entry.kind === kind).map((entry) => entry.id);
    // Favourites of a shop that isn't listed are left out of the reply but stay stored, so they
    // come back when the shop does.
    const shop = (id: number) => {
      const merchant = merchantById(world, id);
      return merchant && isListed(world, merchant) ? merchant : undefined;
    };
    // An item for 100 with a discount of 150 costs 0, never less.
    const priced = (price: number, offer: Offer) => ({
      discount_amount_kes: offer.discount,
      diamond_cost: offer.diamonds,
      member_price: Math.max(0, price - offer.discount),
    });
    return {
      success: true,
      merchants: idsOf('merchant')
        .flatMap((id) => shop(id) ?? [])
        .map((merchant) => merchantReply(world, caller.id, merchant, from)),
      items: idsOf('item').flatMap((id) => {
        const item = itemById(world, id);
        const merchant = item && shop(item.merchantId);
        if (!item || !merchant || !isSold(world, item)) return [];
        const offer = offerOn(world, item);
        return {
          id,
          name: item.name,
          price: item.price,
          photo_url: coverOf(item),
          merchant_id: merchant.id,
          merchant_name: merchant.name,
          offer: offer ? { id: offer.id, ...priced(item.price, offer) } : null,
        };
      }),
      offers: idsOf('offer').flatMap((id) => {
        const offer = offerById(world, id);
        const item = offer && itemById(world, offer.itemId);
        const merchant = offer && shop(offer.merchantId);
        // `isLive` also checks that the item is on sale, so no separate `isSold` is needed as it
        // is for items above.
        if (!offer || !item || !merchant || !isLive(world, offer)) return [];
        return {
          id,
          item_id: item.id,
          item_name: item.name,
          photo_url: coverOf(item),
          price: item.price,
          ...priced(item.price, offer),
          merchant_id: merchant.id,
          merchant_name: merchant.name,
        };
      }),
    };
  }),

  '/api/v1/community/rate': member(() => ({ success: true, diamonds_per_correct_answer: 1 })),
};

/** Two shops ask for what staff have to look at first. */
const asked = (daysAgo: number, shopId: number, values: StoreChange['values']): Past => [
  daysAgo,
  (world) => askForChange(world, merchantById(world, shopId) as Merchant, 100 + shopId, values),
];

export default area({
  seed: (now) => ({ market: seedMarket(now) }),
  past: [
    [
      0.9,
      (world) => {
        // The casts here and in `asked` rely on the seeds containing shops 1, 3 and 7 and the
        // owner of shop 1; changing those ids in the seeds means changing them here.
        const merchant = merchantById(world, 1) as Merchant;
        invite(world, merchant, accountById(world, merchant.ownerId) as Account, '0700 000 012');
      },
    ],
    asked(1.3, 3, { name: 'Kinyozi Bora & Spa', categoryId: 1 }),
    asked(0.4, 7, {
      address: 'Ngong Road, beside the Kilimani post office',
      lat: -1.2998,
      lng: 36.7811,
    }),
  ],
  routes,
});
