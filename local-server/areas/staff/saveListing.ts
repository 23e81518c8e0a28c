/*
 * Saves the form that staff fill in for a new or an existing listing. saveListing finds the
 * listing by item_id, or by admin_ref if the form was sent before, and has changesIn read the
 * figures, offer, texts and photos. Reading and the check of the merchant's funds come before the
 * listing is created or written to. The terms of the offer take their own path: termsIn checks
 * them and setOffer puts them on the offer that offerForStaff finds. saveListing doesn't set the
 * listing's state itself.
 */
import { itemById, merchantById } from '@/local-server/areas/shops';
import { newItem, recordChange } from '@/local-server/areas/shops/listings';
import { checkSaving, endOffers, newOffer } from '@/local-server/areas/shops/offers';
import { checkFunds } from '@/local-server/areas/shops/pool';
import type { Item } from '@/local-server/areas/shops/state';
import { idParam, numberParam, requiredText, textParam } from '@/local-server/kernel/params';
import { isSamePicture, savePicture } from '@/local-server/kernel/pictures';
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { list, record, type Wire } from '@/utils/json';
import { serverTime } from '@/utils/time';
import { offerForStaff, roundToCents } from './listingReply';

const MAX_PHOTOS = 5;
/** The highest price and stock: anything above is a typing mistake. */
const MAX_FIGURE = 100_000_000;

export function listingOf(world: World, params: Wire): Item {
  const item = itemById(world, idParam(params, 'item_id'));
  if (!item) throw new Refusal('not_found', 'We could not find that listing.');
  return item;
}

/** Returns undefined if the save doesn't change the figure. */
function figureParam(params: Wire, name: string, message: string): number | undefined {
  // Both limits are allowed: 0 and 100,000,000 pass, -1 and 100,000,001 are refused.
  const value = numberParam(params, name);
  if (value !== undefined && (value < 0 || value > MAX_FIGURE))
    throw new Refusal('invalid_params', message);
  return value;
}

interface Terms {
  discount: number;
  diamonds: number;
  startsAt: number | undefined;
  endsAt: number | undefined;
  autoPublish: boolean;
}

/**
 * An empty field means that no date is set. Text that can't be read as a time is refused instead,
 * so a typing mistake doesn't silently remove a date.
 */
function timeIn(wire: Wire, name: string): number | undefined {
  const timeText = textParam(wire, name, 40);
  if (!timeText) return undefined;
  const at = serverTime(timeText);
  if (Number.isNaN(at)) throw new Refusal('invalid_params', 'Enter a valid date.');
  return at;
}

/** Reads the terms of an offer. Returns undefined if the listing should have none. */
function termsIn(world: World, offer: unknown, price: number): Terms | undefined {
  const wire = record(offer);
  if (!wire.enabled) return undefined;
  const diamonds = idParam(wire, 'diamond_cost');
  if (diamonds <= 0 || diamonds > MAX_FIGURE) {
    throw new Refusal('invalid_params', 'Enter how many diamonds unlock it.');
  }
  // A missing member price becomes 0 and is refused here. A price equal to the regular one is
  // refused too, as there would be no discount.
  const memberPrice = numberParam(wire, 'offer_price') ?? 0;
  if (memberPrice <= 0 || memberPrice >= price) {
    throw new Refusal('bad_price', 'The member price must be below the regular price.');
  }
  // The offer stores the saving, not the member price: 500 with a member price of 350 gives 150.
  // Rounding matters because subtracting decimals can leave a tiny remainder.
  const discount = roundToCents(price - memberPrice);
  checkSaving(price, discount);
  const [startsAt, endsAt] = [timeIn(wire, 'starts_at'), timeIn(wire, 'ends_at')];
  // Equal times are refused as well. An offer with just one of the two dates skips this check.
  if (startsAt !== undefined && endsAt !== undefined && endsAt <= startsAt) {
    throw new Refusal('bad_dates', 'The offer cannot end before it starts.');
  }
  // The offer would end as soon as it is saved.
  if (endsAt !== undefined && endsAt <= world.now()) {
    throw new Refusal('bad_dates', 'The end of this offer has passed. Choose a later day.');
  }
  // A missing auto_publish counts as true. Just an explicit false turns it off.
  return { discount, diamonds, startsAt, endsAt, autoPublish: wire.auto_publish !== false };
}

/** Reads everything before anything is written, so that a refused save changes nothing. */
function changesIn(world: World, params: Wire, item: Item | undefined) {
  const has = (name: string) => params[name] !== undefined;
  // A price that wasn't sent falls back to the stored one. A new listing has none, so it gets 0
  // and is refused below.
  const price = roundToCents(
    figureParam(params, 'price', 'Enter the regular price.') ?? item?.price ?? 0,
  );
  if (price < 1) throw new Refusal('invalid_params', 'Enter the regular price.');
  const stock =
    figureParam(params, 'stock_qty', 'Enter how many are in stock.') ?? item?.stock ?? 0;
  // Without track_stock in the form, a listing stays tracked if it has a stock figure. A stock of
  // 0 is a figure too: undefined is what marks an untracked listing.
  const isStockTracked = has('track_stock') ? !!params.track_stock : item?.stock !== undefined;
  // The terms are undefined both when no offer was sent and when the offer is switched off.
  // saveListing looks at params.offer again to tell the two apart.
  const terms = has('offer') ? termsIn(world, params.offer, price) : undefined;
  const photos = list(params.photos);
  if (photos.length > MAX_PHOTOS)
    throw new Refusal('invalid_params', 'You can add up to five photos.');
  return {
    price,
    stock: isStockTracked ? roundToCents(stock) : undefined,
    terms,
    texts: {
      ...((!item || has('name')) && { name: requiredText(params, 'name', 80) }),
      ...((!item || has('category')) && { category: requiredText(params, 'category', 80) }),
      ...(has('unit') && { unit: textParam(params, 'unit', 40) }),
      ...(has('description') && { description: textParam(params, 'description', 500) }),
    },
    photos: photos.map((file) => savePicture(world, record(file).data)),
  };
}

/**
 * Call this only when the form includes an offer, because missing terms end the existing one.
 */
function setOffer(world: World, item: Item, price: number, terms: Terms | undefined): void {
  const existing = offerForStaff(world, item);
  if (!terms) {
    // Don't end a draft that the shop is still preparing.
    if (existing) endOffers(world, item, existing.state === 'draft');
    return;
  }
  const offer = existing ?? newOffer(world, item);
  // Dates that are undefined are copied too, so clearing a date in the form removes the stored
  // one. The price is kept beside the discount, as the saving was worked out from it.
  Object.assign(offer, terms, {
    typed: { type: 'kes', value: terms.discount },
    priceThen: price,
  });
}

/** Returns whether members would see an offer on this listing at once. */
const isOfferLive = (world: World, item: Item): boolean =>
  (offerForStaff(world, item)?.state ?? 'live') === 'live';

const isPublished = (item: Item | undefined): item is Item => !!item && item.state !== 'draft';

/**
 * Returns the photos to keep. New photos replace the cover, and their own copies if they are sent
 * again.
 */
const otherPhotos = (world: World, { photos }: Item, newPhotos: string[]): string[] =>
  photos.slice(1).filter((old) => !newPhotos.some((photo) => isSamePicture(world, photo, old)));

/** Saves the form of a new or an existing listing. */
export function saveListing(world: World, params: Wire): { item: Item; created: boolean } {
  const editedItem = params.item_id === undefined ? undefined : listingOf(world, params);
  if (editedItem?.state === 'archived') {
    throw new Refusal('wrong_state', 'Restore this listing before you change it.');
  }
  const ref = textParam(params, 'admin_ref', 100);
  // After a lost reply the form is sent again, perhaps with changes. It is still the same listing.
  const existing =
    editedItem ??
    (ref ? world.state.market.items.find(({ adminRef }) => adminRef === ref) : undefined);
  // An existing listing keeps its merchant. The merchant_id in the form is read only for a new
  // one.
  const merchant = merchantById(world, existing?.merchantId ?? idParam(params, 'merchant_id'));
  if (!merchant) throw new Refusal('not_found', 'Choose the merchant of this listing.');
  const { price, stock, terms, texts, photos } = changesIn(world, params, existing);
  // A form sent again without item_id still counts as new here, even if its listing was found by
  // admin_ref.
  const canPublish = !editedItem && merchant.state === 'approved';
  // Funds matter if members could see the offer at once. On a published listing that means its
  // offer is live or it has none yet. Otherwise the form must be for a new listing of an approved
  // merchant, with autoPublish on.
  if (
    terms &&
    (isPublished(existing) ? isOfferLive(world, existing) : canPublish && terms.autoPublish)
  ) {
    checkFunds(world, { merchantId: merchant.id, diamonds: terms.diamonds });
  }

  const item = existing ?? newItem(world, merchant);
  if (ref && !existing) item.adminRef = ref;
  Object.assign(item, texts);
  // Deleting the field marks the stock as untracked, while 0 would mean sold out.
  if (stock === undefined) delete item.stock;
  else item.stock = stock;
  // With A, B and C stored, an edit that sends D gives D, B, C. A repeated form for a new listing
  // replaces the photos of the first attempt instead. Beyond five photos, the last ones are cut.
  // Sending none keeps what is stored.
  if (photos.length > 0) {
    const keptPhotos = editedItem ? otherPhotos(world, item, photos) : [];
    item.photos = [...photos, ...keptPhotos].slice(0, MAX_PHOTOS);
  }
  if (params.offer !== undefined) setOffer(world, item, price, terms);
  item.price = price;
  if (existing) recordChange(world, item, 'Edited');
  // A repeated form reports created as true again, so the caller gets the same answer as for the
  // first attempt.
  return { item, created: !editedItem };
}
