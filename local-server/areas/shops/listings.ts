import type { Filters } from '@/local-server/kernel/filters';
import { finderByOwner, newId } from '@/local-server/kernel/ids';
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { blankItem } from './blank';
import { endOffers, offersOn } from './offers';
import type { Item, ItemState, Merchant, Offer } from './state';

export const ITEM_CATEGORIES = [
  'Groceries',
  'Food & drinks',
  'Beauty & care',
  'Health',
  'Fashion',
  'Electronics',
  'Home & hardware',
  'Home services',
  'Other',
];

export const ITEM_UNITS = ['piece', 'pack', 'kg', 'litre', 'plate', 'bunch', 'session', 'hour'];

export const itemCode = ({ id }: Item): string => `L${String(id).padStart(5, '0')}`;

const itemsByMerchant = finderByOwner<Item>(({ merchantId }) => merchantId);

export const itemsOf = (world: World, merchantId: number): readonly Item[] =>
  itemsByMerchant(world.state.market.items, merchantId);

/**
 * Returns the current state of a listing. A pause ends at its time, unless the item is sold out.
 */
export function itemState(world: World, item: Item): ItemState {
  const resumeAt = item.state === 'paused' ? item.pause?.resumeAt : undefined;
  const isOver = resumeAt !== undefined && resumeAt <= world.now();
  if (isOver && item.stock !== 0) {
    item.state = 'active';
    delete item.pause;
    item.history.push({ action: 'Resumed', at: resumeAt });
  }
  return item.state;
}

export const isOnSale = (world: World, item: Item): boolean => itemState(world, item) === 'active';

/** Filters by state. `all` leaves out archived listings. */
export function filtersIn(world: World): Filters<Item> {
  const hasState = (state: ItemState) => (item: Item) => itemState(world, item) === state;
  return {
    all: ({ state }) => state !== 'archived',
    active: hasState('active'),
    draft: hasState('draft'),
    paused: hasState('paused'),
    archived: hasState('archived'),
  };
}

export function stockState({ stock, lowStock }: Item): 'untracked' | 'out' | 'low' | 'ok' {
  if (stock === undefined) return 'untracked';
  if (stock <= 0) return 'out';
  return stock <= lowStock ? 'low' : 'ok';
}

/** Returns how many can be ordered: only whole units. */
export const orderableStock = (item: Item | undefined): number | undefined =>
  item?.stock === undefined ? undefined : Math.floor(item.stock);

/** Returns whether the shop should restock the item. */
export const isRunningLow = (item: Item): boolean =>
  item.state !== 'archived' && ['low', 'out'].includes(stockState(item));

const missingTexts = (checks: [boolean, string][]): string[] =>
  checks.filter(([isMissing]) => isMissing).map(([, text]) => text);

type Fulfilment = Pick<Merchant, 'pickup' | 'delivers'>;

/** Returns whether the shop offers pickup or delivery for this item. */
const isObtainable = ({ pickup, delivery }: Item, shop: Fulfilment): boolean =>
  (pickup && shop.pickup) || (delivery && shop.delivers);

const wayProblem = (shop: Fulfilment): string => {
  if (shop.pickup && shop.delivers) return 'Choose pickup or delivery.';
  return shop.pickup
    ? 'Your shop only offers pickup. Choose pickup.'
    : 'Your shop only delivers. Choose delivery.';
};

/**
 * Returns which required details are missing, as texts for the shop. Published listings must always
 * have them.
 */
export const missingDetailsOf = (item: Item, shop: Fulfilment): string[] =>
  missingTexts([
    [!item.name, 'Add a name.'],
    [!item.category, 'Choose a category.'],
    [item.price <= 0, 'Set a price.'],
    [item.photos.length === 0, 'Add at least one photo.'],
    [!isObtainable(item, shop), wayProblem(shop)],
  ]);

/** Returns everything that must be fixed before the listing can be published. */
export const problemsOf = (item: Item, shop: Fulfilment): string[] => [
  ...missingDetailsOf(item, shop),
  ...missingTexts([
    [!item.description, 'Describe what customers get.'],
    [item.stock === 0, 'This item is sold out. Add stock.'],
    [
      !!item.compareAt && item.compareAt <= item.price,
      'The “was” price must be above the selling price.',
    ],
  ]),
];

export function newItem(world: World, merchant: Merchant): Item {
  const item = blankItem(newId(world), merchant.id, world.now());
  item.pickup = merchant.pickup;
  item.delivery = merchant.delivers;
  world.state.market.items.push(item);
  return item;
}

/**
 * Changes the listings of a shop that has started or stopped pickup or delivery. Returns the
 * published ones that were left with neither, and got the way that the shop still offers.
 */
export function updateFulfilment(world: World, merchant: Merchant, previous: Fulfilment): Item[] {
  return itemsOf(world, merchant.id).filter((item) => {
    if (merchant.pickup !== previous.pickup) item.pickup = merchant.pickup;
    if (merchant.delivers !== previous.delivers) item.delivery = merchant.delivers;
    if (isObtainable(item, merchant)) return false;
    Object.assign(item, { pickup: merchant.pickup, delivery: merchant.delivers });
    return item.state === 'active' || item.state === 'paused';
  });
}

/** Records a change that staff and the shop find in the item's history. */
export function recordChange(world: World, item: Item, action: string): void {
  item.updatedAt = world.now();
  item.history.push({ action, at: world.now() });
}

function setState(
  world: World,
  item: Item,
  from: ItemState[],
  to: ItemState,
  action: string,
): void {
  const state = itemState(world, item);
  if (!from.includes(state)) {
    throw new Refusal('wrong_state', `This listing is ${STATE_TEXTS[state]}. Check it again.`);
  }
  item.state = to;
  delete item.pause;
  recordChange(world, item, action);
}

const STATE_TEXTS: Record<ItemState, string> = {
  draft: 'still a draft',
  active: 'already live',
  paused: 'paused',
  archived: 'archived',
};

/** Puts a listing on sale. Members see it if they can see its shop. */
export function publishItem(world: World, item: Item): void {
  setState(world, item, ['draft', 'paused', 'archived'], 'active', 'Published');
  item.publishedAt = world.now();
}

/** Publishes a listing together with the offer that waited for it. */
export function publishWithOffer(world: World, item: Item, offer: Offer): void {
  publishItem(world, item);
  if (offer.state === 'draft') offer.state = 'live';
}

export function pauseItem(
  world: World,
  item: Item,
  pause: Item['pause'] = { reason: 'other' },
): void {
  setState(world, item, ['active'], 'paused', 'Paused');
  item.pause = pause;
}

export const resumeItem = (world: World, item: Item): void =>
  setState(world, item, ['paused'], 'active', 'Resumed');

/** Moves a listing to the archive, and ends its offers. */
export function archiveItem(world: World, item: Item): void {
  setState(world, item, ['draft', 'active', 'paused'], 'archived', 'Archived');
  endOffers(world, item);
}

export const restoreItem = (world: World, item: Item): void =>
  setState(world, item, ['archived'], 'draft', 'Restored');

/** Makes a draft with everything from the listing except its stock, figures and offers. */
export function duplicateItem(world: World, item: Item): Item {
  const now = world.now();
  const copy: Item = {
    ...structuredClone(item),
    id: newId(world),
    state: 'draft',
    name: `${item.name} (copy)`.slice(0, 80),
    createdAt: now,
    updatedAt: now,
    history: [{ action: 'Created', at: now }],
  };
  delete copy.adminRef;
  delete copy.pause;
  delete copy.publishedAt;
  delete copy.views;
  if (copy.stock !== undefined) copy.stock = 0;
  world.state.market.items.push(copy);
  return copy;
}

/** Deletes a listing that was never published. */
export function dropDraft(world: World, item: Item): void {
  if (item.state !== 'draft' || item.publishedAt) {
    throw new Refusal('wrong_state', 'Only drafts can be deleted. Archive it instead.');
  }
  const { market } = world.state;
  const offers = offersOn(world, item);
  market.offers = market.offers.filter((offer) => !offers.includes(offer));
  market.items = market.items.filter((one) => one !== item);
}
