/*
 * Lists, loads and changes the listings of shops for staff. Reads go through `readStaff` and
 * changes through `callStaff`, which throw on a refusal, and the converters then turn the reply
 * into rows or a full record. The actions that change a listing answer with its row, so a page can
 * show the new state without another read. In the other direction, `saveListing` translates its
 * input to the server's names, and a field that is undefined counts as unchanged.
 */
import { flag, media, numberFrom, oneOf, recordOf, textFrom, toCounts } from '@/api/fields';
import { mediaUrl } from '@/api/media';
import type { PickedFile } from '@/member-frame/kit/media';
import { isRecord, list, number, records, text, type Wire } from '@/utils/json';
import { callStaff, readStaff, requireParts } from './call';

export type ListingRow = ReturnType<typeof toListingRow>;
export type AdminListingRecord = ReturnType<typeof toListing>;
export type ListingAction = 'publish' | 'pause' | 'resume' | 'archive' | 'restore';

const toOffer = recordOf({
  id: numberFrom('id'),
  state: textFrom('state'),
  discountAmountKes: numberFrom('discount_amount_kes'),
  /** What members pay. Undefined if the price is no higher than the discount. */
  offerPrice: ({ offer_price: price }: Wire) => number(price) || undefined,
  diamondCost: numberFrom('diamond_cost'),
  startsAt: textFrom('starts_at'),
  endsAt: textFrom('ends_at'),
  /** Whether the listing goes on sale as soon as its shop is approved. */
  autoPublish: flag('auto_publish'),
});

/**
 * Shared by the row and the full record, so a field added here appears in both.
 */
const ROW = {
  id: numberFrom('id'),
  code: textFrom('code'),
  name: textFrom('name'),
  merchantId: numberFrom('merchant_id'),
  merchantName: textFrom('merchant_name'),
  merchantState: textFrom('merchant_state'),
  category: textFrom('category'),
  unit: textFrom('unit'),
  price: numberFrom('price'),
  photoUrl: media('photo_url'),
  trackStock: flag('track_stock'),
  stockQty: numberFrom('stock_qty'),
  /** "untracked", "out" or "low". Any other word means that there is enough. */
  stockState: textFrom('stock_state'),
  status: oneOf('status', 'draft', 'active', 'paused', 'archived'),
  updatedAt: textFrom('updated_at'),
  // Null means that the listing has no offer. Without this check, a missing offer would be
  // converted to an object and look like a real one.
  offer: ({ offer }: Wire) => (isRecord(offer) ? toOffer(offer) : null),
};

/**
 * Exported because the merchant calls convert their listings with it too.
 */
export const toListingRow = recordOf(ROW);

const toListing = recordOf({
  ...ROW,
  description: textFrom('description'),
  // A path for which `mediaUrl` gives nothing is dropped, so the gallery can be shorter than the
  // server's list: three paths with one unusable give two photos.
  gallery: ({ gallery }) => list(gallery).flatMap((path) => mediaUrl(text(path)) ?? []),
});

interface OfferInput {
  enabled: boolean;
  offerPrice?: number;
  diamondCost?: number;
  startsAt?: string;
  endsAt?: string;
  autoPublish?: boolean;
}

/** Only the fields that a save changes. */
export interface ListingInput {
  itemId?: number;
  merchantId?: number;
  /** For a new listing, from `newAdminRef`. Each attempt must send the same one. */
  adminRef?: string;
  name?: string;
  category?: string;
  unit?: string;
  trackStock?: boolean;
  stockQty?: number;
  description?: string;
  price?: number;
  photos?: PickedFile[];
  /**
   * Undefined leaves the offer out of the save, null is sent as null, and an object is converted
   * by `toOfferParams`.
   */
  offer?: OfferInput | null;
}

interface ListingFilter {
  q?: string;
  status?: string;
  merchantId?: number;
  sort?: string;
}

/**
 * Unlike the listing's own fields, the dates and `auto_publish` are always filled in. `{ enabled:
 * false }` sends null for both dates and true for `auto_publish`, so a form that wants to keep
 * other values has to pass them each time. An empty date also becomes null, while an explicit
 * false for `autoPublish` is kept, because `??` only replaces null and undefined.
 */
const toOfferParams = (offer: OfferInput) => ({
  enabled: offer.enabled,
  offer_price: offer.offerPrice,
  diamond_cost: offer.diamondCost,
  starts_at: offer.startsAt || null,
  ends_at: offer.endsAt || null,
  auto_publish: offer.autoPublish ?? true,
});

const rowOf = (reply: Wire): ListingRow => toListingRow(requireParts(reply, 'listing').listing);

export const listingsApi = {
  async listings({ q, status, merchantId, sort }: ListingFilter = {}) {
    const params = { q, status, merchant_id: merchantId, sort };
    // Unlike a single listing, the list isn't checked with `requireParts`. A total that is missing
    // or not a number becomes 0.
    const { counts, total, listings } = await readStaff('/listings', params);
    return {
      counts: toCounts(counts),
      total: Number(total) || 0,
      listings: records(listings).map(toListingRow),
    };
  },

  listing: async (itemId: number) =>
    toListing(requireParts(await readStaff('/listing', { item_id: itemId }), 'listing').listing),

  async saveListing(input: ListingInput) {
    const reply = await callStaff('/listing/save', {
      item_id: input.itemId,
      merchant_id: input.merchantId,
      admin_ref: input.adminRef,
      name: input.name,
      category: input.category,
      unit: input.unit,
      track_stock: input.trackStock,
      stock_qty: input.stockQty,
      description: input.description,
      price: input.price,
      photos: input.photos,
      offer: input.offer && toOfferParams(input.offer),
    });
    // `created` tells a new listing from a changed one. The server may send it as a number such as
    // 1, so it is turned into a boolean.
    return { listing: rowOf(reply), created: Boolean(reply.created) };
  },

  async setListingState(itemId: number, action: ListingAction) {
    const reply = await callStaff('/listing/set-state', { item_id: itemId, action });
    return { listing: rowOf(reply), notice: text(reply.notice) };
  },

  duplicateListing: async (itemId: number) =>
    rowOf(await callStaff('/listing/duplicate', { item_id: itemId })),
};
