/*
 * Answers the requests with which members browse shops, and assembles the shops area from its
 * routes, seed data and regular upkeep. The browsing routes read the shared market state, narrow
 * it to listed or visible shops, and leave the shape of a shop's reply to merchantReply and
 * merchantPage. Opening a shop or viewing a listing also writes to the state, because it counts
 * visits. Other areas get the shop lookups through the exports here.
 */
import { accountById, ownCityFirst } from '@/local-server/areas/accounts';
import { balanceOf } from '@/local-server/areas/diamonds';
import { countVisit } from '@/local-server/areas/visits';
import { area, type Past } from '@/local-server/kernel/area';
import { idParam, numberParam, pageParams, textParam } from '@/local-server/kernel/params';
import { anyone, type Call, member, type RpcRoutes } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import { counterPages } from './counter';
import { isOnSale, itemsOf } from './listings';
import { categoryOf, hidesPlace, isListed, proposeChange } from './merchants';
import { paperPages } from './papers';
import { merchantPage, merchantReply } from './reply';
import { reviewRoutes } from './reviews';
import { notifyOfNewOffers, savedRoutes } from './saved';
import { renewOffers, seedMarket } from './seeds';
import {
  bestOfferFor,
  coverOf,
  distanceTo,
  itemById,
  merchantById,
  positionOf,
  visibleMerchant,
} from './shops';
import type { Merchant, StoreChange } from './state';
import { inviteHelper } from './team';

export { merchantPage } from './reply';
export {
  bestOfferFor,
  coverOf,
  distanceTo,
  isLive,
  itemById,
  listedMerchant,
  liveOfferOn,
  liveOffers,
  merchantById,
  offerById,
  whenOpen,
} from './shops';

export const STARTER_DIAMONDS = 100;

/** The best offer of every shop. */
function featuredOffers({ world, caller }: Call) {
  // The filter returns a new array, so sorting it doesn't reorder the shops in the state. The
  // limit of 10 comes last, so shops without a usable offer don't take up places.
  return world.state.market.merchants
    .filter((merchant) => isListed(world, merchant))
    .sort(ownCityFirst(caller))
    .flatMap((merchant) => {
      // The caller may be signed out, so the id can be undefined. For a signed-in member, the id
      // matters because an offer they have used is not shown to them again.
      const bestOffer = bestOfferFor(world, caller?.id, merchant.id);
      const item = bestOffer && itemById(world, bestOffer.itemId);
      // An empty array makes flatMap leave the shop out, where undefined would stay in the list as
      // an entry.
      if (!bestOffer || !item) return [];
      return {
        id: bestOffer.id,
        merchant_id: merchant.id,
        merchant_name: merchant.name,
        category: categoryOf(world, merchant),
        item_name: item.name,
        discount_kes: bestOffer.discount,
        diamond_cost: bestOffer.diamonds,
        photo_url: coverOf(merchant),
      };
    })
    .slice(0, 10);
}

/**
 * The query must already be in lower case, because only the shop's texts are converted here. An
 * empty query would match every shop, so the caller skips this check for it.
 */
function isMatch(world: World, merchant: Merchant, query: string): boolean {
  // A hidden address is left out, or a search for a street would reveal which shops are there.
  // Listings count only while on sale, so a paused one doesn't bring up its shop.
  const texts = [
    merchant.name,
    merchant.city,
    hidesPlace(merchant) ? '' : merchant.address,
    categoryOf(world, merchant),
    ...itemsOf(world, merchant.id)
      .filter((item) => isOnSale(world, item))
      .map((item) => item.name),
  ];
  return texts.some((text) => text.toLowerCase().includes(query));
}

const rpcRoutes: RpcRoutes = {
  '/api/v1/community/public/featured': anyone((call) => ({
    success: true,
    offers: featuredOffers(call),
    starter_diamonds: STARTER_DIAMONDS,
  })),

  '/api/v1/community/categories': member(({ world }) => {
    const { categories, merchants } = world.state.market;
    // Filtered once, before the counts, instead of again for each category. A category without
    // listed shops stays in the reply with a count of 0.
    const shops = merchants.filter((merchant) => isListed(world, merchant));
    return {
      success: true,
      categories: categories.map((category) => ({
        ...category,
        merchant_count: shops.filter(({ categoryId }) => categoryId === category.id).length,
      })),
    };
  }),

  '/api/v1/community/merchants': member(({ world, caller }, params) => {
    const isNearby = textParam(params, 'mode') === 'nearby';
    const position = positionOf(numberParam(params, 'lat'), numberParam(params, 'lng'));
    const categoryId = idParam(params, 'category_id');
    const query = textParam(params, 'q', 200).toLowerCase();
    // A missing category or search text switches its filter off. The filters also make a new
    // array, which the sort below may reorder without touching the state.
    const merchants = world.state.market.merchants
      .filter((merchant) => isListed(world, merchant))
      .filter((merchant) => !categoryId || merchant.categoryId === categoryId)
      .filter((merchant) => !query || isMatch(world, merchant, query));
    // Without a usable position, the shops keep their order from the state, even in nearby mode.
    if (isNearby && position) {
      // Online shops sort after all others. The value must be finite: MAX_VALUE minus itself is 0,
      // a tie, while Infinity minus itself is NaN, which is no valid order.
      const distanceOf = (merchant: Merchant) =>
        merchant.isOnlineOnly ? Number.MAX_VALUE : distanceTo(position, merchant);
      merchants.sort((a, b) => distanceOf(a) - distanceOf(b));
    }
    // Members pay for data, so the list has a limit. They find other shops by search or category.
    const { offset, limit } = pageParams(params, 200);
    // The page is cut after sorting, so offset 0 and limit 3 give the three nearest shops. Replies
    // are built just for the shops on that page.
    return {
      success: true,
      merchants: merchants
        .slice(offset, offset + limit)
        .map((merchant) => merchantReply(world, caller.id, merchant, position)),
    };
  }),

  '/api/v1/community/merchant': member(({ world, caller }, params) => {
    // This must come before the visit is counted, so that a refused request leaves no visit
    // behind.
    const merchant = visibleMerchant(world, caller.id, idParam(params, 'merchant_id'));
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
    // An unknown listing or shop is ignored and the reply is still a success. A listing without
    // views yet goes from undefined to 1.
    if (merchant) {
      item.views = (item.views ?? 0) + 1;
      countVisit(world, caller.id, merchant, item.id);
    }
    return { success: true };
  }),

  '/api/v1/community/rate': member(() => ({ success: true, diamonds_per_correct_answer: 1 })),
};

/** The request of a shop for a change that staff must approve. */
const pastRequest = (
  daysAgo: number,
  shopId: number,
  userId: number,
  values: StoreChange['values'],
): Past => [
  daysAgo,
  (world) => proposeChange(world, merchantById(world, shopId) as Merchant, userId, values),
];

export default area({
  seed: (now) => ({ market: seedMarket(now) }),
  past: [
    [
      0.9,
      (world) => {
        // The cast relies on the seed containing shop 1 and its owner. If either is removed there,
        // this step must change too.
        const merchant = merchantById(world, 1) as Merchant;
        inviteHelper(
          world,
          merchant,
          accountById(world, merchant.ownerId) as Account,
          '0700 000 012',
        );
      },
    ],
    pastRequest(1.3, 3, 109, { name: 'Kinyozi Bora & Spa', categoryId: 1 }),
    pastRequest(0.4, 7, 114, {
      address: 'Ngong Road, beside the Kilimani post office',
      lat: -1.2998,
      lng: 36.7811,
    }),
  ],
  rpcRoutes: { ...rpcRoutes, ...reviewRoutes, ...savedRoutes },
  httpRoutes: { ...paperPages, ...counterPages },
  catchUp(world) {
    // Renewal comes first, so that the notifications are based on the offers as they stand
    // afterwards.
    renewOffers(world);
    notifyOfNewOffers(world);
  },
});
