import { shopOfferState } from '@/local-server/areas/merchant/offerReply';
import { coverOf, merchantById } from '@/local-server/areas/shops';
import { itemCode, itemState, stockState } from '@/local-server/areas/shops/listings';
import { offerToShow } from '@/local-server/areas/shops/offers';
import type { Item, Offer } from '@/local-server/areas/shops/state';
import type { World } from '@/local-server/kernel/world';
import { toServerTime } from '@/utils/time';

export const roundToCents = (shillings: number): number => Math.round(shillings * 100) / 100;

/**
 * Returns the offer of a listing. On a published listing, a draft of the shop's next offer doesn't
 * count.
 */
export function offerForStaff(world: World, item: Item): Offer | undefined {
  const offer = offerToShow(world, item);
  return offer?.state === 'draft' && item.state !== 'draft' ? undefined : offer;
}

/** Returns a listing as staff see it in lists. `listingDetail` adds what its own page shows. */
export function listingRow(world: World, item: Item) {
  const merchant = merchantById(world, item.merchantId);
  const offer = offerForStaff(world, item);
  return {
    id: item.id,
    code: itemCode(item),
    name: item.name,
    merchant_id: item.merchantId,
    merchant_name: merchant?.name ?? '',
    merchant_state: merchant?.state ?? 'draft',
    category: item.category,
    unit: item.unit ?? '',
    price: item.price,
    photo_url: coverOf(item),
    track_stock: item.stock !== undefined,
    stock_qty: item.stock ?? 0,
    stock_state: stockState(item),
    status: itemState(world, item),
    updated_at: toServerTime(item.updatedAt),
    offer: offer ? offerReply(world, item, offer) : null,
  };
}

const offerReply = (world: World, { price }: Item, offer: Offer) => ({
  id: offer.id,
  state: shopOfferState(world, offer),
  discount_amount_kes: offer.discount,
  // Null while the price is too low for the offer.
  offer_price: price > offer.discount ? roundToCents(price - offer.discount) : null,
  diamond_cost: offer.diamonds,
  starts_at: offer.startsAt === undefined ? null : toServerTime(offer.startsAt),
  ends_at: offer.endsAt === undefined ? null : toServerTime(offer.endsAt),
  auto_publish: offer.autoPublish,
});

export const listingDetail = (world: World, item: Item) => ({
  ...listingRow(world, item),
  description: item.description,
  gallery: item.photos.slice(1),
});
