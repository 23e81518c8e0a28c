/*
 * Answers the staff requests that list, show, save, copy and change the state of shop listings.
 * The list is built in one pass: search and shop narrow the items first, then firstMatches applies
 * the status filter, sorts and cuts the rows. The handlers that change something find or save the
 * listing first, then record the activity, and build the reply last so that it shows the new
 * state. A pause or archive by staff is marked on the item itself as isHeld, which the other state
 * changes and a duplicate remove.
 */
import { merchantById } from '@/local-server/areas/shops';
import {
  archiveItem,
  duplicateItem,
  filtersIn,
  isOnSale,
  isRunningLow,
  itemCode,
  itemsOf,
  pauseItem,
  publishWithOffer,
  restoreItem,
  resumeItem,
} from '@/local-server/areas/shops/listings';
import { notifyOwner } from '@/local-server/areas/shops/merchants';
import { checkFunds } from '@/local-server/areas/shops/pool';
import type { Item, Merchant } from '@/local-server/areas/shops/state';
import { countByFilter } from '@/local-server/kernel/filters';
import { choiceParam, idParam, textParam } from '@/local-server/kernel/params';
import { Refusal, type RpcRoutes, staff } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import type { Wire } from '@/utils/json';
import { noteActivity } from './activity';
import { listingDetail, listingRow, offerForStaff } from './listingReply';
import { firstMatches } from './lists';
import { listingOf, saveListing } from './saveListing';

/**
 * These names are both the accepted values of the sort parameter and the keys of the comparators,
 * so a new name does not compile until it has a comparator.
 */
const SORTS = ['newest', 'updated', 'name', 'price'] as const;

function listingsReply(world: World, params: Wire) {
  const query = textParam(params, 'q').toLowerCase();
  const sort = params.sort === undefined ? 'newest' : choiceParam(params, 'sort', SORTS);
  const merchantId = idParam(params, 'merchant_id');

  // The line breaks keep a one-line query from matching across the end of one part and the start
  // of the next.
  const searchTextOf = (item: Item) =>
    `${item.name}\n${itemCode(item)}\n${merchantById(world, item.merchantId)?.name}`.toLowerCase();
  // Sorts by what is left after the discount: a price of 500 with a discount of 120 sorts as 380.
  // Without an offer the full price counts.
  const priceOf = (item: Item) => item.price - (offerForStaff(world, item)?.discount ?? 0);
  const comparators: Record<(typeof SORTS)[number], (a: Item, b: Item) => number> = {
    // The id decides between items created at the same moment, so their order stays the same from
    // one request to the next.
    newest: (a, b) => b.createdAt - a.createdAt || b.id - a.id,
    updated: (a, b) => b.updatedAt - a.updatedAt || b.id - a.id,
    name: (a, b) => a.name.localeCompare(b.name),
    price: (a, b) => priceOf(a) - priceOf(b),
  };

  const items = merchantId ? itemsOf(world, merchantId) : world.state.market.items;
  const matches = items.filter((item) => !query || searchTextOf(item).includes(query));
  // The same record gives the counts and the choice of status, so each count in the reply belongs
  // to a status that can be asked for.
  const filters = { ...filtersIn(world), low_stock: isRunningLow };
  // The counts below use the searched items before the status filter, so they stay the same when
  // staff switch from one status to another.
  const { total, rows } = firstMatches(matches, filters, params, comparators[sort]);
  return {
    success: true,
    counts: countByFilter(matches, filters),
    total,
    listings: rows.map((item) => listingRow(world, item)),
  };
}

/** Publishes a listing with its offer. Throws if its shop isn't approved or there is no offer. */
function publishListing(world: World, item: Item, merchant: Merchant | undefined): void {
  // A listing whose merchant cannot be found is refused here too, because the state is then
  // undefined.
  if (merchant?.state !== 'approved') {
    throw new Refusal('not_approved', 'It can be published once the merchant is approved.');
  }
  const offer = offerForStaff(world, item);
  if (!offer) throw new Refusal('no_offer', 'Add a diamond offer before publishing.');
  // Comes before publishWithOffer so that a refusal leaves the listing unpublished.
  checkFunds(world, offer);
  publishWithOffer(world, item, offer);
}

/**
 * The keys are the accepted values of the action parameter and also end up in the activity names,
 * such as listing_pause. Renaming one changes both.
 */
const ACTIONS = {
  publish: (world: World, item: Item) =>
    publishListing(world, item, merchantById(world, item.merchantId)),
  pause: (world: World, item: Item) => pauseItem(world, item),
  resume: resumeItem,
  archive: archiveItem,
  restore: restoreItem,
};

type Action = keyof typeof ACTIONS;

/** Tells the owner, who would otherwise not know why nobody buys the item. */
function notifyOffSale(
  world: World,
  { id, merchantId, name }: Item,
  action: 'paused' | 'archived',
): void {
  const merchant = merchantById(world, merchantId);
  const words = `Brivano staff have ${action} it. Contact Brivano support to find out why.`;
  if (merchant) {
    notifyOwner(world, merchant, `merchant-listing?itemId=${id}`, `${name} is off sale`, words);
  }
}

export const listingRoutes: RpcRoutes = {
  '/api/v1/admin/community/listings': staff(({ world }, params) => listingsReply(world, params)),

  '/api/v1/admin/community/listing': staff(({ world }, params) => ({
    success: true,
    listing: listingDetail(world, listingOf(world, params)),
  })),

  '/api/v1/admin/community/listing/save': staff(({ world, caller }, params) => {
    const { item, created } = saveListing(world, params);
    const isApproved = merchantById(world, item.merchantId)?.state === 'approved';
    // The offer is looked up for drafts alone, so a listing that is already past that state is not
    // published a second time.
    const offer = item.state === 'draft' ? offerForStaff(world, item) : undefined;
    // Applies just to the save that creates the listing. If the shop is not approved yet, the
    // listing stays a draft and the save still succeeds, whereas the publish action refuses.
    if (created && isApproved && offer?.autoPublish) publishWithOffer(world, item, offer);
    noteActivity(world, caller, created ? 'listing_created' : 'listing_edited', ['listing', item]);
    return { success: true, created, listing: listingRow(world, item) };
  }),

  '/api/v1/admin/community/listing/set-state': staff(({ world, caller }, params) => {
    const item = listingOf(world, params);
    const action = choiceParam(params, 'action', Object.keys(ACTIONS) as Action[]);
    // Has to be read before the action, which can take the listing off sale. It also spares the
    // owner a notice about a listing that was off sale already.
    const wasOnSale = isOnSale(world, item);
    ACTIONS[action](world, item);
    // Set after the action, so an action that throws leaves the mark as it was.
    if (action === 'pause' || action === 'archive') item.isHeld = true;
    else delete item.isHeld;
    if (wasOnSale) notifyOffSale(world, item, action === 'archive' ? 'archived' : 'paused');
    noteActivity(world, caller, `listing_${action}`, ['listing', item]);
    return { success: true, listing: listingRow(world, item) };
  }),

  '/api/v1/admin/community/listing/duplicate': staff(({ world, caller }, params) => {
    const copy = duplicateItem(world, listingOf(world, params));
    // The copy starts without a hold, even when the listing it was made from is held by staff.
    delete copy.isHeld;
    noteActivity(world, caller, 'listing_duplicated', ['listing', copy]);
    return { success: true, listing: listingRow(world, copy) };
  }),
};
