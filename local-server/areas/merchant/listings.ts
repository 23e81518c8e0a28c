/*
 * Handles the calls with which a shop lists, edits, pauses, restocks and removes its listings. A
 * route finds the item through ownItem, which keeps a call within its own shop, then checks the
 * input, changes the item in the world and answers with its new state. Input that isn't allowed
 * ends the call with a Refusal, except in the bulk route, which collects the refusals. Saving and
 * publishing are separate steps: a draft may be incomplete, but a listing that members know may
 * not lose a detail that it needs.
 */
import {
  archiveItem,
  dropDraft,
  duplicateItem,
  filtersIn,
  ITEM_CATEGORIES,
  isRunningLow,
  itemCode,
  itemState,
  itemsOf,
  missingDetailsOf,
  newItem,
  pauseItem,
  problemsOf,
  publishItem,
  recordChange,
  resumeItem,
} from '@/local-server/areas/shops/listings';
import { type Item, PAUSES } from '@/local-server/areas/shops/state';
import { DAY, parseKenyanTime } from '@/local-server/kernel/days';
import { countByFilter, type Filters } from '@/local-server/kernel/filters';
import { choiceParam, idParam, numberParam, textParam } from '@/local-server/kernel/params';
import { savePicture } from '@/local-server/kernel/pictures';
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { list, number, record, type Wire } from '@/utils/json';
import { ownerAndStaff, type ShopCall, type ShopRoutes } from './access';
import { listingDetail, listingReply } from './listingReply';

const MAX_PHOTOS = 5;
/**
 * Further ids in a bulk call are left out without an error.
 */
const MAX_AT_ONCE = 100;
const HIGHEST_PRICE = 10_000_000;
const MAX_STOCK = 1_000_000;
/**
 * A leap year has 366 days, so the same date next year is within the limit.
 */
const MAX_PAUSE = 366 * DAY;

/**
 * Looks only among the items of the calling shop, so the id of another shop's item is refused in
 * the same words as an unknown one.
 */
export function ownItem({ world, merchant }: ShopCall, id: number): Item {
  const item = itemsOf(world, merchant.id).find((one) => one.id === id);
  if (!item) throw new Refusal('listing_not_found', 'We could not find that listing.');
  return item;
}

/** Returns whether the shop should restock an item that has been on sale. */
const needsRestock = (world: World, item: Item): boolean =>
  isRunningLow(item) && itemState(world, item) !== 'draft';

/**
 * The query must be in lower case already, because only the item's texts are converted here. An
 * empty query matches every item.
 */
const isMatch = (item: Item, query: string): boolean =>
  [item.name, item.category, item.sku ?? '', itemCode(item)].some((text) =>
    text.toLowerCase().includes(query),
  );

/** Reads a number from 0 up to a limit. Returns undefined if the call doesn't have it. */
function figureParam(params: Wire, name: string, max: number): number | undefined {
  const value = numberParam(params, name);
  // Both ends are allowed: 0 passes, and so does the limit itself.
  if (value !== undefined && (value < 0 || value > max)) {
    throw new Refusal('invalid_params', `Enter a number from 0 to ${max.toLocaleString('en')}.`);
  }
  return value;
}

/** Rounded down, because nobody can order part of an item. */
function stockParam(params: Wire): number | undefined {
  const stock = figureParam(params, 'stock_qty', MAX_STOCK);
  // Keeps a missing figure apart from 0, which means sold out: 2.5 becomes 2, 0.5 becomes 0, and
  // no figure stays undefined.
  return stock === undefined ? undefined : Math.floor(stock);
}

/** Returns the changes in a call. Details that the call leaves out stay as they were. */
function changesIn(params: Wire, item: Item | undefined): Partial<Item> {
  // Fields that are cleared are set to undefined here instead of being left out. The key still
  // exists, so Object.assign in saveListing overwrites the old value.
  const changes: Partial<Item> = {};
  const ifGiven = (name: string, read: () => void) => {
    // Null counts as given, so a call can send null to clear a detail such as the earlier price.
    if (params[name] !== undefined) read();
  };
  ifGiven('type', () => {
    changes.type = choiceParam(params, 'type', ['product', 'service']);
  });
  ifGiven('name', () => {
    changes.name = textParam(params, 'name', 80);
  });
  ifGiven('category', () => {
    // A category that is no longer on the list may stay.
    const categories = item?.category ? [...ITEM_CATEGORIES, item.category] : ITEM_CATEGORIES;
    changes.category = choiceParam(params, 'category', categories);
  });
  ifGiven('description', () => {
    changes.description = textParam(params, 'description', 500);
  });
  ifGiven('price', () => {
    // A price of 0 means that none is set yet, which a draft may have. So 0 passes and 1 passes,
    // but 0.5 is refused.
    changes.price = figureParam(params, 'price', HIGHEST_PRICE) ?? 0;
    if (changes.price > 0 && changes.price < 1) {
      throw new Refusal('invalid_price', 'The lowest price is KSh 1.');
    }
  });
  ifGiven('compare_at_price', () => {
    // Sending 0 clears the earlier price, as null does.
    changes.compareAt = figureParam(params, 'compare_at_price', HIGHEST_PRICE) || undefined;
  });
  ifGiven('vat_inclusive', () => {
    // The item stores the opposite of what the call says, and only when VAT comes on top of the
    // price.
    changes.vatOnTop = params.vat_inclusive ? undefined : true;
  });
  ifGiven('sku', () => {
    changes.sku = textParam(params, 'sku', 40) || undefined;
  });
  ifGiven('low_stock_threshold', () => {
    changes.lowStock = figureParam(params, 'low_stock_threshold', MAX_STOCK) ?? 0;
  });
  ifGiven('fulfil_pickup', () => {
    changes.pickup = !!params.fulfil_pickup;
  });
  ifGiven('fulfil_delivery', () => {
    changes.delivery = !!params.fulfil_delivery;
  });
  ifGiven('prep_minutes', () => {
    // The limit is a week: 7 * 24 * 60 = 10,080 minutes. With 0, the listing goes back to the time
    // of its shop.
    changes.prepMinutes = figureParam(params, 'prep_minutes', 7 * 24 * 60) || undefined;
  });
  // Without a choice in the call, an item keeps tracking if it has a stock figure, even if that is
  // 0. A new item starts without tracking.
  const tracksStock = params.track_stock ?? item?.stock !== undefined;
  // If tracking is switched on without a figure, the stock starts at 0. The figure is checked even
  // when tracking is off.
  const stock = stockParam(params) ?? item?.stock ?? 0;
  // Services have no stock.
  changes.stock = tracksStock && (changes.type ?? item?.type) !== 'service' ? stock : undefined;
  return changes;
}

/** Saves new photos. The old ones aren't deleted, because orders and copies may still show them. */
function savePhotos(world: World, params: Wire): string[] {
  const photos = list(params.photos);
  if (photos.length > MAX_PHOTOS) {
    throw new Refusal('too_many', `Send at most ${MAX_PHOTOS} photos.`);
  }
  // The limit is checked before this, so a call with too many photos saves none of them.
  return photos.map((photo) => savePicture(world, record(photo).data));
}

/**
 * Creates a listing, or changes an existing one if the call has an id. The checks come first, so a
 * refused call leaves the stored listing as it was and creates no new one.
 */
function saveListing(call: ShopCall, params: Wire): { item: Item; created: boolean } {
  const { world, merchant } = call;
  const id = idParam(params, 'item_id');
  const existing = id ? ownItem(call, id) : undefined;
  const changes = changesIn(params, existing);
  // Only a new listing must send its name, because an existing one keeps the name it has.
  if (!existing && !changes.name) throw new Refusal('name_missing', 'Add a name.');
  const photos = savePhotos(world, params);
  // New photos replace the whole list. A call without photos keeps the current ones, so it can't
  // be used to remove them.
  if (photos.length > 0) changes.photos = photos;
  // Must be worked out before the changes are copied into the item, as the steps below depend on
  // the state before the call.
  const isKnownToMembers = existing && itemState(world, existing) !== 'draft';
  // Only refuse new faults: staff can publish a listing without a photo, and its shop must still be
  // able to change the rest.
  const fault =
    isKnownToMembers &&
    missingDetailsOf({ ...existing, ...changes }, merchant).find(
      (one) => !missingDetailsOf(existing, merchant).includes(one),
    );
  // For a draft this is false, so anything may be missing until it is published.
  if (fault) throw new Refusal('incomplete', fault);

  // This comes after the last check, so that a refused call doesn't leave an empty draft behind.
  const item = existing ?? newItem(world, merchant);
  // Don't save the shop's usual time, so that the listing follows when the shop changes it.
  if (changes.prepMinutes === merchant.prepMinutes) changes.prepMinutes = undefined;
  Object.assign(item, changes);
  // The new price may be higher than the one before the reduction.
  if (isKnownToMembers && (item.compareAt ?? 0) <= item.price) delete item.compareAt;
  // Changes to a draft, and those sent together with a request to publish, don't get this entry.
  // The time of the update still moves, and with it the place in the list.
  if (isKnownToMembers && !params.publish) recordChange(world, item, 'Details changed');
  else item.updatedAt = world.now();
  return { item, created: !existing };
}

/**
 * Without a time the result is undefined, and the pause has no set end. The text is read as Kenyan
 * time.
 */
function resumeTimeParam(world: World, params: Wire): number | undefined {
  const input = textParam(params, 'resume_at', 30);
  if (!input) return undefined;
  const at = parseKenyanTime(input);
  // This check is needed, because both comparisons below are false for NaN and would let it
  // through.
  if (Number.isNaN(at)) throw new Refusal('invalid_time', 'Enter a valid date and time.');
  if (at <= world.now()) throw new Refusal('invalid_time', 'Choose a time in the future.');
  if (at > world.now() + MAX_PAUSE) {
    throw new Refusal('invalid_time', 'Choose a day within the next year.');
  }
  return at;
}

/** Puts a listing back on sale, unless staff have taken it off. */
function putOnSale(changeState: typeof resumeItem, world: World, item: Item): void {
  // The hold is checked here for publishing and resuming alike, so a shop can't use one to get
  // around the other.
  if (item.isHeld) {
    const words = `Brivano staff have taken ${item.name} off sale. Contact Brivano support.`;
    throw new Refusal('held', words);
  }
  changeState(world, item);
}

type Action = (call: ShopCall, item: Item, params: Wire) => void;

const ACTIONS: Record<string, Action> = {
  pause({ world }, item, params) {
    const reason = choiceParam(params, 'reason', PAUSES);
    // The reason and the time are both read before pauseItem runs, so a wrong one leaves the
    // listing on sale.
    pauseItem(world, item, { reason, resumeAt: resumeTimeParam(world, params) });
  },
  resume: ({ world }, item) => putOnSale(resumeItem, world, item),
  archive: ({ world }, item) => archiveItem(world, item),
};

/**
 * Pausing in bulk gives no reason and no time to resume.
 */
const BULK_ACTIONS = {
  pause: (world: World, item: Item) => pauseItem(world, item),
  resume: (world: World, item: Item) => putOnSale(resumeItem, world, item),
};

const changedReply = ({ world }: ShopCall, item: Item) => ({
  success: true,
  listing: listingReply(world, item),
});

export const listingRoutes: ShopRoutes = {
  '/listings': ownerAndStaff(({ world, merchant }, params) => {
    // The names of the filters are also the statuses that a call may ask for, so a new filter
    // needs no other change here.
    const filters: Filters<Item> = {
      ...filtersIn(world),
      attention: (item) => needsRestock(world, item),
    };
    const status = choiceParam(params, 'status', Object.keys(filters));
    // isMatch depends on this conversion to lower case.
    const query = textParam(params, 'q', 100).toLowerCase();
    // toSorted makes a new list, so the order in the world's state isn't disturbed. The latest
    // change comes first.
    const items = itemsOf(world, merchant.id).toSorted((a, b) => b.updatedAt - a.updatedAt);
    // The counts are taken before the search and the status narrow the list, so they stay the same
    // while somebody types.
    return {
      success: true,
      counts: countByFilter(items, filters),
      listings: items
        .filter((item) => filters[status]?.(item) && isMatch(item, query))
        .map((item) => listingReply(world, item)),
    };
  }),

  '/listing': ownerAndStaff((call, params) =>
    changedReply(call, ownItem(call, idParam(params, 'item_id'))),
  ),

  '/listing/detail': ownerAndStaff((call, params) => ({
    success: true,
    listing: listingDetail(call.world, ownItem(call, idParam(params, 'item_id')), call.role),
  })),

  '/listing/save': ownerAndStaff((call, params) => {
    const { item, created } = saveListing(call, params);
    // The listing may be published already, if the reply to an earlier call was lost.
    if (params.publish && itemState(call.world, item) !== 'active') {
      // The item already has the changes from this call, so one call can fill in the last detail
      // and publish.
      const problems = problemsOf(item, call.merchant);
      if (problems.length > 0) throw new Refusal('incomplete', problems[0], { problems });
      putOnSale(publishItem, call.world, item);
    }
    return { ...changedReply(call, item), created };
  }),

  '/listing/state': ownerAndStaff((call, params) => {
    const item = ownItem(call, idParam(params, 'item_id'));
    ACTIONS[choiceParam(params, 'action', Object.keys(ACTIONS))]?.(call, item, params);
    return changedReply(call, item);
  }),

  /** Changes the listings that it can, and returns why the others failed. */
  '/listing/bulk': ownerAndStaff((call, params) => {
    const changeState = BULK_ACTIONS[choiceParam(params, 'action', ['pause', 'resume'])];
    // Repeated ids are dropped before the limit applies. Otherwise the second pause of an item
    // would be reported as failed, though the first had worked.
    const ids = [...new Set(list(params.item_ids))].slice(0, MAX_AT_ONCE);
    const done: unknown[] = [];
    const failed: { message: string }[] = [];
    for (const id of ids) {
      try {
        // ownItem is called inside the try block, so an unknown id becomes one entry among the
        // failed ones and the rest still go through.
        changeState(call.world, ownItem(call, number(id)));
        done.push(id);
      } catch (error) {
        // Only refusals are meant for the shop. Any other error ends the call instead of being
        // shown as a message.
        if (!(error instanceof Refusal)) throw error;
        failed.push({ message: error.message });
      }
    }
    return { success: true, done, failed };
  }),

  '/listing/duplicate': ownerAndStaff((call, params) =>
    changedReply(call, duplicateItem(call.world, ownItem(call, idParam(params, 'item_id')))),
  ),

  '/listing/delete': ownerAndStaff((call, params) => {
    dropDraft(call.world, ownItem(call, idParam(params, 'item_id')));
    return { success: true };
  }),

  '/listing/stock': ownerAndStaff((call, params) => {
    const item = ownItem(call, idParam(params, 'item_id'));
    if (item.type === 'service') throw new Refusal('wrong_type', 'Only products have stock.');
    const stock = stockParam(params);
    // A figure of 0 is valid here, so the check is for undefined and not for a falsy value.
    if (stock === undefined) throw new Refusal('invalid_params', 'Enter how many are left.');
    // This also starts tracking for a product that had no stock figure, because having one is what
    // marks an item as tracked.
    item.stock = stock;
    // Without a new threshold, the item keeps the one it has.
    item.lowStock = figureParam(params, 'low_stock_threshold', MAX_STOCK) ?? item.lowStock;
    recordChange(call.world, item, 'Stock updated');
    return changedReply(call, item);
  }),
};
