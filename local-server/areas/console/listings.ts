/*
 * Serves the console's calls about listings: searching them, reading one, saving, changing state
 * and duplicating. A search narrows the items by words and shop first, then counts and filters
 * them by status. A save is read in full by changesIn before save writes to the item, and changes
 * of state are handed on to the market area. The calls that write end by noting the activity, so a
 * refusal thrown earlier leaves no entry.
 */
import { list, record, type Wire } from '../../../utils/json';
import { serverTime, toServerTime } from '../../../utils/time';
import { choiceParam, idParam, neededText, numberParam, textParam } from '../../kernel/params';
import { keepPicture } from '../../kernel/pictures';
import { Refusal, type RpcRoutes, staff } from '../../kernel/routes';
import type { World } from '../../kernel/world';
import { coverOf, itemById, merchantById } from '../market';
import {
  archive,
  duplicate,
  itemCode,
  itemState,
  newItem,
  note,
  pause,
  publishWithOffers,
  restore,
  resume,
  runsLow,
  stockState,
} from '../market/listings';
import {
  checkSaving,
  endOffers,
  newOffer,
  offerState,
  offersByItem,
  setPrice,
  shownOffer,
} from '../market/offers';
import type { Item, Merchant, Offer } from '../market/state';
import { noteActivity } from './activity';

/** The rest is found by a search. */
const MOST_ROWS = 200;
/**
 * The refusal in changesIn spells this number out in words, so the two must change together.
 */
const MOST_PHOTOS = 5;
/** Shillings, and pieces in stock: more is a slip of the finger. */
const MOST = 100_000_000;

type Fits = (world: World, item: Item) => boolean;
const stands =
  (state: Item['state']): Fits =>
  (world, item) =>
    itemState(world, item) === state;

/** An archived listing has left every list but its own. */
const FILTERS: Record<string, Fits> = {
  all: (_world, { state }) => state !== 'archived',
  active: stands('active'),
  draft: stands('draft'),
  paused: stands('paused'),
  low_stock: (_world, item) => runsLow(item),
  archived: stands('archived'),
};

const SORTS = ['newest', 'updated', 'name', 'price'] as const;

/** What staff find in a list; `listingDetail` adds what they see on its own page. */
export function listingRow(
  world: World,
  item: Item,
  merchant = merchantById(world, item.merchantId),
  offer = shownOffer(world, item),
) {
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

/**
 * An offer without a start or an end keeps undefined in the world and sends null to the console.
 */
const offerReply = (world: World, { price }: Item, offer: Offer) => ({
  id: offer.id,
  state: offerState(world, offer),
  discount_amount_kes: offer.discount,
  offer_price: cents(price - offer.discount),
  diamond_cost: offer.diamonds,
  starts_at: offer.startsAt === undefined ? null : toServerTime(offer.startsAt),
  ends_at: offer.endsAt === undefined ? null : toServerTime(offer.endsAt),
  auto_publish: offer.autoPublish,
});

/**
 * The first photo is the cover, which the row already carries as photo_url, so the gallery starts
 * at the second.
 */
const listingDetail = (world: World, item: Item) => ({
  ...listingRow(world, item),
  description: item.description,
  gallery: item.photos.slice(1),
});

function listings(world: World, params: Wire) {
  const asked = textParam(params, 'q', 100).toLowerCase();
  // An empty status means "all". The check for an own key keeps words such as "constructor", which
  // every object inherits, from passing as a filter.
  const status = textParam(params, 'status', 20) || 'all';
  const filter = Object.hasOwn(FILTERS, status) ? FILTERS[status] : undefined;
  if (!filter) throw new Refusal('invalid_params', 'There is no such filter.');
  const sort = params.sort === undefined ? 'newest' : choiceParam(params, 'sort', SORTS);
  // A falsy id leaves the search open to all shops.
  const merchantId = idParam(params, 'merchant_id');

  // Looked up once for the whole list: there may be thousands of shops and offers.
  const { merchants, items } = world.state.market;
  const shops = new Map(merchants.map((merchant) => [merchant.id, merchant]));
  const offers = offersByItem(world);
  // The line breaks keep the fields apart, so a search cannot match the end of a name joined to
  // the start of a code.
  const wordsOf = (item: Item) =>
    `${item.name}\n${itemCode(item)}\n${shops.get(item.merchantId)?.name}`.toLowerCase();
  const offerOf = (item: Item) => shownOffer(world, item, offers.get(item.id) ?? []);
  // Sorting by price goes by what a member pays: a listing at 500 with a discount of 120 sorts as
  // 380.
  const priceOf = (item: Item) => item.price - (offerOf(item)?.discount ?? 0);
  const orders: Record<(typeof SORTS)[number], (a: Item, b: Item) => number> = {
    newest: (a, b) => b.createdAt - a.createdAt || b.id - a.id,
    updated: (a, b) => b.updatedAt - a.updatedAt || b.id - a.id,
    name: (a, b) => a.name.localeCompare(b.name),
    price: (a, b) => priceOf(a) - priceOf(b),
  };

  // Kept apart from the status filter, because the counts of all filters are taken from this list.
  // They follow the search and the shop, but do not change when staff switch from one status to
  // another.
  const found = items.filter(
    (item) =>
      (!merchantId || item.merchantId === merchantId) && (!asked || wordsOf(item).includes(asked)),
  );
  // The total in the reply is the length of this list, before it is cut to MOST_ROWS, so it can be
  // larger than the number of rows sent.
  const shown = found.filter((item) => filter(world, item)).sort(orders[sort]);
  return {
    success: true,
    counts: Object.fromEntries(
      Object.entries(FILTERS).map(([name, fits]) => [
        name,
        found.filter((item) => fits(world, item)).length,
      ]),
    ),
    total: shown.length,
    listings: shown
      .slice(0, MOST_ROWS)
      .map((item) => listingRow(world, item, shops.get(item.merchantId), offerOf(item))),
  };
}

/**
 * Rounds away what binary fractions leave behind: 100 - 66.6 gives 33.400000000000006, which
 * becomes 33.4.
 */
const cents = (shillings: number): number => Math.round(shillings * 100) / 100;

/** None when the save leaves the figure as it is. */
function figure(params: Wire, name: string, words: string): number | undefined {
  const given = numberParam(params, name);
  // Zero passes here because a stock may be zero; changesIn refuses a price of zero itself.
  if (given !== undefined && (given < 0 || given > MOST)) throw new Refusal('invalid_params', words);
  return given;
}

function listingOf(world: World, params: Wire): Item {
  const item = itemById(world, idParam(params, 'item_id'));
  if (!item) throw new Refusal('not_found', 'We could not find that listing.');
  return item;
}

interface Terms {
  discount: number;
  diamonds: number;
  startsAt: number | undefined;
  endsAt: number | undefined;
  autoPublish: boolean;
}

function timeIn(wire: Wire, name: string): number | undefined {
  const given = textParam(wire, name, 40);
  if (!given) return undefined;
  const at = serverTime(given);
  if (Number.isNaN(at)) throw new Refusal('invalid_params', 'That is no date.');
  return at;
}

/** What a save asks of the offer; none when it is to have none. */
function termsIn(given: unknown, price: number): Terms | undefined {
  const wire = record(given);
  // An offer that is sent but not enabled yields no terms, which setOffer takes as the order to
  // end the offers.
  if (!wire.enabled) return undefined;
  const diamonds = idParam(wire, 'diamond_cost');
  if (diamonds <= 0 || diamonds > MOST) {
    throw new Refusal('invalid_params', 'Enter how many diamonds unlock it.');
  }
  // A missing member price becomes 0 and is refused like one that is too low. A price equal to the
  // regular one is refused as well, so the discount below is above zero before rounding.
  const memberPrice = numberParam(wire, 'offer_price') ?? 0;
  if (memberPrice <= 0 || memberPrice >= price) {
    throw new Refusal('bad_price', 'The member price must be below the regular price.');
  }
  const discount = cents(price - memberPrice);
  checkSaving(price, discount);
  const [startsAt, endsAt] = [timeIn(wire, 'starts_at'), timeIn(wire, 'ends_at')];
  // Compared only when both are given, as an offer may be open at either end. An end equal to the
  // start is refused.
  if (startsAt !== undefined && endsAt !== undefined && endsAt <= startsAt) {
    throw new Refusal('bad_dates', 'The offer cannot end before it starts.');
  }
  // Only an explicit false turns automatic publishing off; a call that leaves it out gets true.
  return { discount, diamonds, startsAt, endsAt, autoPublish: wire.auto_publish !== false };
}

/** All is read before anything is written: a refused save changes nothing. */
function changesIn(world: World, params: Wire, item: Item | undefined) {
  const sent = (name: string) => params[name] !== undefined;
  // The sent price wins, then the one the listing has. A new listing without a price ends up at 0
  // and is refused on the next line, as is 0.004, which rounds to 0.
  const price = cents(figure(params, 'price', 'Enter the regular price.') ?? item?.price ?? 0);
  if (price <= 0) throw new Refusal('invalid_params', 'Enter the regular price.');
  const stock = figure(params, 'stock_qty', 'Enter how many are in stock.') ?? item?.stock ?? 0;
  // Without track_stock in the call the listing stays as it was, and a new one is untracked. A
  // quantity sent for an untracked listing is then dropped.
  const counts = sent('track_stock') ? !!params.track_stock : item?.stock !== undefined;
  // Judged against the price of this same save, so price and offer can change together: at a new
  // price of 500, a member price of 449.5 gives a discount of 50.5.
  const terms = sent('offer') ? termsIn(params.offer, price) : undefined;
  const photos = list(params.photos);
  if (photos.length > MOST_PHOTOS) throw new Refusal('invalid_params', 'Add five photos at most.');
  // The properties are evaluated from top to bottom, so the texts are read before the first photo
  // is handed to keepPicture.
  return {
    price,
    stock: counts ? stock : undefined,
    terms,
    texts: {
      ...((!item || sent('name')) && { name: neededText(params, 'name', 80) }),
      ...((!item || sent('category')) && { category: neededText(params, 'category', 80) }),
      ...(sent('unit') && { unit: textParam(params, 'unit', 40) }),
      ...(sent('description') && { description: textParam(params, 'description', 500) }),
    },
    photos: photos.map((file) => keepPicture(world, record(file).data)),
  };
}

function setOffer(world: World, item: Item, terms: Terms | undefined): void {
  if (!terms) return endOffers(world, item);
  // An offer that is already shown is changed in place and keeps its id; a new one is made only
  // when there is none.
  const offer = shownOffer(world, item) ?? newOffer(world, item);
  Object.assign(offer, terms, {
    typed: { type: 'kes', value: terms.discount },
    priceThen: item.price,
  });
}

/**
 * Finds the listing by item_id, else by admin_ref, else makes one. With item_id, new photos
 * replace only the cover: A, B, C with X sent becomes X, B, C. A repeat found by admin_ref
 * replaces all photos, so the same pictures do not pile up, and it reports created like the first
 * call.
 */
function save(world: World, params: Wire): { item: Item; created: boolean } {
  const edited = params.item_id === undefined ? undefined : listingOf(world, params);
  if (edited?.state === 'archived') {
    throw new Refusal('wrong_state', 'Restore this listing before you change it.');
  }
  const ref = textParam(params, 'admin_ref', 100);
  // Sent again after a lost answer, perhaps with a mended price: it is still the same listing.
  const known =
    edited ?? (ref ? world.state.market.items.find(({ adminRef }) => adminRef === ref) : undefined);
  // The shop of a known listing comes before the one in the call, so a save cannot move a listing
  // to another shop.
  const merchant = merchantById(world, known?.merchantId ?? idParam(params, 'merchant_id'));
  if (!merchant) throw new Refusal('not_found', 'Choose the merchant of this listing.');
  const { price, stock, terms, texts, photos } = changesIn(world, params, known);

  // Made only after changesIn has accepted everything, so a refused save leaves no half-filled
  // listing behind.
  const item = known ?? newItem(world, merchant);
  if (ref && !known) item.adminRef = ref;
  Object.assign(item, texts);
  // No stock at all means that pieces are not counted, which differs from a stock of 0.
  if (stock === undefined) delete item.stock;
  else item.stock = stock;
  // New photos take the place of the cover.
  if (photos.length > 0) item.photos = [...photos, ...(edited ? item.photos.slice(1) : [])];
  // Terms are undefined both when no offer was sent and when it was switched off. Only the second
  // may end the offers, so the call itself is checked again.
  if (params.offer !== undefined) setOffer(world, item, terms);
  setPrice(world, item, price);
  if (known) note(world, item, 'Edited');
  return { item, created: !edited };
}

/** Staff publish what members can find: a listing of an open shop, with an offer. */
function publish(world: World, item: Item, merchant: Merchant | undefined): void {
  if (merchant?.state !== 'approved') {
    throw new Refusal('not_approved', 'It can be published once the merchant is approved.');
  }
  if (!shownOffer(world, item)) {
    throw new Refusal('no_offer', 'Add a diamond offer before publishing.');
  }
  publishWithOffers(world, item);
}

/**
 * The keys are the actions that the set-state call accepts, and they also form the names in the
 * activity, such as "listing_pause".
 */
const ACTS = {
  publish: (world: World, item: Item) =>
    publish(world, item, merchantById(world, item.merchantId)),
  pause: (world: World, item: Item) => pause(world, item),
  resume,
  archive,
  restore,
};

type Action = keyof typeof ACTS;

export const listingRoutes: RpcRoutes = {
  '/api/v1/admin/community/listings': staff(({ world }, params) => listings(world, params)),

  '/api/v1/admin/community/listing': staff(({ world }, params) => ({
    success: true,
    listing: listingDetail(world, listingOf(world, params)),
  })),

  '/api/v1/admin/community/listing/save': staff(({ world, caller }, params) => {
    const { item, created } = save(world, params);
    const isOpen = merchantById(world, item.merchantId)?.state === 'approved';
    // Only a draft whose offer asks for it is published with the save, and only on creation; a
    // later edit leaves publishing to staff.
    const waits = item.state === 'draft' && !!shownOffer(world, item)?.autoPublish;
    if (created && isOpen && waits) publishWithOffers(world, item);
    noteActivity(world, caller, created ? 'listing_created' : 'listing_updated', ['listing', item]);
    return { success: true, created, listing: listingRow(world, item) };
  }),

  '/api/v1/admin/community/listing/set-state': staff(({ world, caller }, params) => {
    const item = listingOf(world, params);
    const action = choiceParam(params, 'action', Object.keys(ACTS) as Action[]);
    // A refused action throws here, before it is noted.
    ACTS[action](world, item);
    noteActivity(world, caller, `listing_${action}`, ['listing', item]);
    return { success: true, listing: listingRow(world, item) };
  }),

  '/api/v1/admin/community/listing/duplicate': staff(({ world, caller }, params) => {
    const copy = duplicate(world, listingOf(world, params));
    noteActivity(world, caller, 'listing_duplicated', ['listing', copy]);
    return { success: true, listing: listingRow(world, copy) };
  }),
};
