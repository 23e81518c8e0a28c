import { api } from '@/api/backend';
import {
  flag,
  listOf,
  maybeNumberFrom,
  maybeTextFrom,
  media,
  nested,
  numberAsSent,
  numberFrom,
  recordOf,
  textFrom,
  unlessFalse,
} from '@/api/fields';
import { getCoords } from '@/member-frame/kit/location';
import { BACKEND_ORIGIN } from '@/platform/settings';
import { kes } from '@/utils/currency';
import { shortDate } from '@/utils/dates';
import { number, record, text, type Wire } from '@/utils/json';
import { serverTime } from '@/utils/time';
import { withCode } from './shareLinks';
import { unwrap } from './unwrap';

export type Category = ReturnType<typeof toCategory>;
export type Item = ReturnType<typeof toItem>;
export type Offer = ReturnType<typeof toOffer>;
export type Merchant = ReturnType<typeof toMerchant>;

/** Returns the address of a shop's public page. */
export const storeUrl = (merchantId: number): string =>
  withCode(`${BACKEND_ORIGIN}/merchant/${merchantId}`);

const toCategory = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  /** An emoji. It also marks the category's shops on the map. */
  icon: textFrom('icon'),
  merchantCount: numberFrom('merchant_count'),
});

export const toItem = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  priceKes: numberFrom('price'),
  description: maybeTextFrom('description'),
  photoUrl: media('photo_url'),
  isSaved: flag('is_saved'),
  vatInclusive: unlessFalse('vat_inclusive'),
  isSoldOut: flag('sold_out'),
});

const toOfferBase = recordOf({
  id: numberFrom('id'),
  itemName: textFrom('item_name'),
  discountAmountKes: numberFrom(['discount_amount_kes', 'discount_kes']),
  diamondCost: numberFrom('diamond_cost'),
});

/** If the server says whether the member can afford the offer, the balance isn't checked. */
function toOfferSummary(data: unknown, balance: number) {
  const offer = toOfferBase(data);
  const affordable = record(data).affordable ?? balance >= offer.diamondCost;
  return { ...offer, affordable: Boolean(affordable) };
}

const toOfferTerms = recordOf({
  /** How many times all members together can redeem the offer. 0 means no limit. */
  maxRedemptions: numberFrom('max_redemptions'),
  redemptionCount: numberFrom('redemption_count'),
  endsAt: maybeTextFrom('ends_at'),
  isSaved: flag('is_saved'),
  /** The member has used the offer. Each member can use it only once. */
  isUsed: flag('is_used'),
});

export function toOffer(data: unknown, merchant: Wire, items: readonly Item[], balance: number) {
  const summary = toOfferSummary(data, balance);
  const itemId = number(record(data).item_id);
  const item: Item = items.find(({ id }) => id === itemId) ?? {
    id: itemId,
    name: summary.itemName,
    priceKes: 0,
    isSaved: false,
    vatInclusive: false,
    isSoldOut: false,
  };
  return {
    ...summary,
    ...toOfferTerms(data),
    merchantId: number(merchant.id),
    merchantName: text(merchant.name),
    item,
    memberPriceKes: Math.max(0, item.priceKes - summary.discountAmountKes),
  };
}

const toMerchantBase = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  category: textFrom('category.name'),
  categoryId: numberFrom('category.id'),
  photoUrl: media(['photo_url', 'photos.0']),
  /** Sells online only and has no counter. */
  isOnlineOnly: flag('is_online_only'),
  distanceKm: numberAsSent('distance_km'),
  lat: numberAsSent('latitude'),
  lng: numberAsSent('longitude'),
  addressText: maybeTextFrom('address_text'),
  about: maybeTextFrom('about'),
  hours: maybeTextFrom('hours'),
  phone: maybeTextFrom('phone'),
  verifiedOn: maybeTextFrom('verified_on'),
  verificationClaim: maybeTextFrom('verification_claim'),
  rating: numberAsSent(['rating_avg', 'rating.average']),
  ratingCount: maybeNumberFrom(['rating_count', 'rating.count']),
  isSaved: flag('is_saved'),
  liveOfferCount: maybeNumberFrom('live_offer_count'),
});

export function toMerchant(data?: unknown, balance = 0) {
  const bestOffer = nested('best_offer', (offer) => toOfferSummary(offer, balance))(record(data));
  return { ...toMerchantBase(data), bestOffer };
}

interface MerchantFilter {
  mode: 'nearby' | 'browse';
  categoryId?: number;
  q?: string;
}

export type MerchantDetail = Awaited<ReturnType<typeof merchantRepository.get>>;
export type ScanResult = Awaited<ReturnType<typeof merchantRepository.scan>>;

const categoriesOf = listOf('categories', toCategory);
const merchantsOf = listOf('merchants', toMerchant);
const itemsOf = listOf('items', toItem);

/**
 * Reads a shop with its items and offers. The offers also need the prices of the items, and the
 * member's balance.
 */
function toMerchantPage(reply: Wire, scannedOffers?: unknown) {
  const wire = record(reply.merchant);
  const balance = number(reply.member_balance);
  const items = itemsOf(wire);
  const offersOf = listOf('offers', (offer) => toOffer(offer, wire, items, balance));
  return {
    merchant: toMerchant(wire, balance),
    items,
    offers: offersOf({ offers: scannedOffers || wire.offers }),
  };
}

/** An item with its shop, and the offer that lowers its price for members. */
export interface Product {
  merchant: Merchant;
  item: Item;
  offer?: Offer;
}

/** Returns the offer, or `undefined` if the member has used it and pays the regular price. */
export const unusedOffer = (offer?: Offer): Offer | undefined =>
  offer?.isUsed ? undefined : offer;

export const USED_OFFER = 'You have used this member offer already, so the regular price applies.';

/** Returns what members pay for one item. VAT may be added, depending on the shop. */
export const memberPrice = ({
  item,
  offer,
}: {
  item: Pick<Item, 'priceKes'>;
  offer?: Pick<Offer, 'memberPriceKes'>;
}): number => offer?.memberPriceKes ?? item.priceKes;

/** Returns what the member pays in addition to the diamonds. */
export const stillToPay = ({
  item: { vatInclusive },
  memberPriceKes,
}: Pick<Offer, 'memberPriceKes'> & { item: { vatInclusive?: boolean } }): string =>
  `${kes(memberPriceKes)}${vatInclusive === false ? ' + VAT' : ''}`;

/** Returns "Ends 5 Mar", or `undefined` if the offer has no end date. */
export function endsLabel({ endsAt }: Offer): string | undefined {
  const at = serverTime(endsAt);
  return Number.isNaN(at) ? undefined : `Ends ${shortDate(at)}`;
}

export const merchantRepository = {
  categories: async () => categoriesOf(unwrap(await api.communityCategories())),

  /** Without the member's position, "nearby" returns the plain list. */
  async list({ mode, categoryId, q }: MerchantFilter) {
    const position = mode === 'nearby' ? await getCoords() : undefined;
    const coords = position?.status === 'ok' ? position.coords : undefined;
    const actualMode = coords ? 'nearby' : 'browse';
    return merchantsOf(
      unwrap(await api.communityMerchants(actualMode, { ...coords, category_id: categoryId, q })),
    );
  },

  get: async (id: number) => toMerchantPage(unwrap(await api.communityMerchant(id))),

  async product(itemId = 0, merchantId = 0): Promise<Product> {
    const shop = itemId && merchantId ? await merchantRepository.get(merchantId) : undefined;
    const item = shop?.items.find(({ id }) => id === itemId);
    if (!shop || !item) throw new Error('item_not_found');
    const offer = shop.offers.find((one) => one.item.id === itemId);
    return { merchant: shop.merchant, item, offer };
  },

  /** `scanToken` proves that the member scanned the code at the counter. `redeem` sends it back. */
  async scan(qrPayload: string) {
    const reply = unwrap(await api.communityScan(qrPayload));
    const { merchant, offers } = toMerchantPage(reply, reply.offers);
    return { merchant, offers, scanToken: text(reply.scan_token) };
  },
};
