import { notifyInviterOf } from '@/local-server/areas/exams/agents';
import { type NotificationKind, notify } from '@/local-server/areas/notifications';
import { byId, newId } from '@/local-server/kernel/ids';
import { Refusal } from '@/local-server/kernel/routes';
import { easyPassword, newToken } from '@/local-server/kernel/secrets';
import type { World } from '@/local-server/kernel/world';
import { blankMerchant } from './blank';
import { sendCounterCode } from './counter';
import { isOnSale, itemsOf, publishWithOffer } from './listings';
import { offersOn } from './offers';
import { dropPapers } from './papers';
import { changePool, LAUNCH_GIFT } from './pool';
import type { Checks, Item, Merchant, MerchantState, StoreChange } from './state';
import { townOf } from './towns';

export const merchantCode = ({ id }: Merchant): string => `M${String(id).padStart(5, '0')}`;

export const categoryOf = (world: World, { categoryId }: Pick<Merchant, 'categoryId'>): string =>
  byId(world.state.market.categories, categoryId)?.name ?? '';

/** The shop's position on the map, for its owner and for staff. */
export const pinReply = ({ lat, lng }: Merchant) =>
  lat || lng ? { latitude: lat, longitude: lng } : { latitude: null, longitude: null };

/** Returns the number that customers may call, or an empty text. */
export const publicPhone = ({ phone, hidesPhone }: Merchant): string =>
  phone && !hidesPhone ? `+${phone}` : '';

/** Returns the address with its town, even if it was entered without it. */
export const addressOf = ({ address, city }: Merchant): string =>
  !city || address.endsWith(city) ? address : [address, city].filter(Boolean).join(', ');

/** Returns whether members may only know the town of a shop. */
export const hidesPlace = ({ isVisited = true, pickup }: Merchant): boolean =>
  !isVisited && !pickup;

/** Returns the address that members see. */
export function publicAddress(merchant: Merchant): string {
  if (hidesPlace(merchant)) return merchant.city;
  return merchant.isOnlineOnly ? merchant.address : addressOf(merchant);
}

/** Returns a new address with its town. Members in that town see the shop first. */
export function addressWithTown(
  address: string,
  pin: Partial<Pick<Merchant, 'lat' | 'lng'>>,
  existing?: Merchant,
): Partial<Pick<Merchant, 'address' | 'city'>> {
  if (existing && address === addressOf(existing)) return {};
  return { address, city: townOf(address, { ...existing, ...pin }) };
}

/** Returns why members can't see a shop, as a text for the shop, or an empty text if they can. */
export function whyUnlisted(world: World, merchant: Merchant): string {
  if (merchant.state === 'suspended') return 'Your shop is paused.';
  if (merchant.state !== 'approved') return 'Your shop is not approved yet.';
  if (merchant.photos.length === 0) return 'Add a photo of your shop.';
  const items = itemsOf(world, merchant.id);
  if (items.some((item) => isOnSale(world, item))) return '';
  const hasSold = items.some(({ publishedAt }) => publishedAt !== undefined);
  return hasSold ? 'Put a listing on sale again.' : 'Publish your first listing.';
}

export const isListed = (world: World, merchant: Merchant): boolean =>
  whyUnlisted(world, merchant) === '';

export type Role = 'owner' | 'staff';

/** Returns the shop in which an account works, and its role there. */
export function jobOf(
  world: World,
  userId: number,
): { merchant: Merchant; role: Role } | undefined {
  const { merchants, helpers } = world.state.market;
  // Nobody can run a shop before staff have approved it.
  const shops = merchants.filter(({ state }) => state === 'approved' || state === 'suspended');
  const ownShop = shops.find(({ ownerId }) => ownerId === userId);
  if (ownShop) return { merchant: ownShop, role: 'owner' };
  const job = helpers.find((helper) => helper.userId === userId && helper.state === 'working');
  const merchant = job && shops.find(({ id }) => id === job.merchantId);
  return merchant && { merchant, role: 'staff' };
}

export function newMerchant(world: World, ownerId = 0): Merchant {
  const merchant = blankMerchant(newId(world), world.now());
  merchant.ownerId = ownerId;
  merchant.counterCode = `counter-${easyPassword()}`;
  world.state.market.merchants.push(merchant);
  return merchant;
}

function setState(merchant: Merchant, from: MerchantState[], to: MerchantState): void {
  if (!from.includes(merchant.state)) {
    throw new Refusal(
      'wrong_state',
      'This merchant has changed since you opened it. Check it again.',
    );
  }
  merchant.state = to;
}

/** Sends a shop to staff for review, for the first time or after they asked for changes. */
export function submitForReview(world: World, merchant: Merchant): void {
  setState(merchant, ['draft', 'rejected'], 'pending_review');
  merchant.submittedAt = world.now();
}

interface Approval {
  already: boolean;
  published: Item[];
  /** Only shown once. */
  token?: string;
}

/** Approves a shop, and publishes the listings whose offers were waiting for that. */
export function approveMerchant(
  world: World,
  merchant: Merchant,
  note: string,
  checks: Checks,
  staffId?: number,
): Approval {
  if (merchant.state === 'approved') return { already: true, published: [] };
  if (Object.values(checks).includes(false)) {
    throw new Refusal('unchecked', 'Complete all four checks first.');
  }
  setState(merchant, ['pending_review'], 'approved');
  Object.assign(merchant, { verifiedAt: world.now(), approvedBy: staffId });
  merchant.vetting = { checks, note, reasons: [] };
  // Nobody can work in two shops.
  const { market } = world.state;
  market.helpers = market.helpers.filter(({ userId }) => userId !== merchant.ownerId);
  const published = itemsOf(world, merchant.id).filter((item) => publishWaitingItem(world, item));
  // Do this after publishing, so that offers that need more diamonds than this are paused.
  changePool(world, merchant.id, { kind: 'gift', diamonds: LAUNCH_GIFT });
  sendCounterCode(world, merchant);
  const title = `${merchant.name} is approved`;
  notifyOwner(world, merchant, 'merchant-dashboard', title, 'You can sell on Brivano now.');
  notifyInviterOf(world, merchant.ownerId);
  return { already: false, published, token: newToken() };
}

function publishWaitingItem(world: World, item: Item): boolean {
  const waitingOffer = offersOn(world, item).find(
    ({ state, autoPublish }) => state === 'draft' && autoPublish,
  );
  if (item.state !== 'draft' || !waitingOffer) return false;
  publishWithOffer(world, item, waitingOffer);
  return true;
}

export function requestChanges(world: World, merchant: Merchant, reasons: string[], note: string) {
  if (reasons.length === 0) throw new Refusal('reason_missing', 'Choose what needs changing.');
  setState(merchant, ['pending_review'], 'rejected');
  merchant.vetting = { ...merchant.vetting, note, reasons };
  const words = `${reasons.join('. ')}.`;
  notifyOwner(world, merchant, 'merchant-application-status', 'More information needed', words);
}

/** Hides an approved shop from members until staff reactivate it. */
export function suspendMerchant(world: World, merchant: Merchant): void {
  setState(merchant, ['approved'], 'suspended');
  const words =
    'Customers can’t see it or its offers now. Contact Brivano support to find out why.';
  notifyOwner(world, merchant, 'merchant-dashboard', `${merchant.name} is paused`, words);
}

export function reactivateMerchant(world: World, merchant: Merchant): void {
  setState(merchant, ['suspended'], 'approved');
  const words = whyUnlisted(world, merchant) || 'Customers can see it again.';
  notifyOwner(world, merchant, 'merchant-dashboard', `${merchant.name} is no longer paused`, words);
}

/** Notifies the owner of a shop. A tap opens `page`, where the owner can act. */
export function notifyOwner(
  world: World,
  { ownerId }: Merchant,
  page: `merchant-${string}` | `community-merchant?${string}`,
  title: string,
  body: string,
): void {
  if (ownerId) notify(world, ownerId, 'system', title, body, { url: `/${page}` });
}

/** Notifies everybody who works in a shop, except `doneBy`, who already knows. */
export function notifyTeam(
  world: World,
  merchant: Merchant,
  kind: NotificationKind,
  title: string,
  body: string,
  { url, doneBy }: { url?: string; doneBy?: number } = {},
): void {
  const helpers = world.state.market.helpers.filter(
    ({ merchantId, state }) => merchantId === merchant.id && state === 'working',
  );
  for (const id of [merchant.ownerId, ...helpers.map(({ userId }) => userId)]) {
    if (id && id !== doneBy) notify(world, id, kind, title, body, { url });
  }
}

/**
 * Closes the shops of a member who has left Brivano. Nobody is left to manage helpers or orders, so
 * the helpers lose their access too. Shops that were never approved are deleted.
 */
export function leaveShops(world: World, userId: number): void {
  const { market } = world.state;
  const ownShops = market.merchants.filter(({ ownerId }) => ownerId === userId);
  for (const shop of ownShops) {
    if (shop.state === 'approved' || shop.state === 'suspended') shop.state = 'left';
    const title = `You no longer help at ${shop.name}`;
    notifyTeam(world, shop, 'system', title, 'Its owner has left Brivano.', { doneBy: userId });
    const owner = { name: '', phone: '', role: '', idNumber: '' };
    dropPapers(world, shop.documents);
    const phones = { payoutPhone: undefined, nextPayoutPhone: undefined };
    Object.assign(shop, { ownerId: 0, owner, documents: {}, ...phones });
  }
  const deletedIds = new Set(ownShops.filter(({ state }) => state !== 'left').map(({ id }) => id));
  const isKept = ({ merchantId }: { merchantId: number }) => !deletedIds.has(merchantId);
  market.merchants = market.merchants.filter(({ id }) => !deletedIds.has(id));
  market.items = market.items.filter(isKept);
  market.offers = market.offers.filter(isKept);
  market.helpers = market.helpers.filter(
    (one) => one.userId !== userId && !ownShops.some(({ id }) => id === one.merchantId),
  );
}

/**
 * Asks staff to approve a change to details that they have checked. It replaces an earlier request.
 */
export function proposeChange(
  world: World,
  merchant: Merchant,
  userId: number,
  values: StoreChange['values'],
): void {
  const { market } = world.state;
  market.changes = market.changes.filter(({ merchantId }) => merchantId !== merchant.id);
  const change = { id: newId(world), merchantId: merchant.id, userId, at: world.now(), values };
  market.changes.push(change);
}

export function decideChange(
  world: World,
  change: StoreChange,
  isApproved: boolean,
  reason: string,
): void {
  const { market } = world.state;
  const merchant = market.merchants.find(({ id }) => id === change.merchantId);
  market.changes = market.changes.filter((one) => one !== change);
  if (!merchant) return;
  const { address, ...otherValues } = change.values;
  if (isApproved) {
    const location = address === undefined ? {} : addressWithTown(address, otherValues, merchant);
    Object.assign(merchant, otherValues, location);
  }
  const title = isApproved ? 'Store changes approved' : 'Store changes not approved';
  const body = reason || (isApproved ? 'Customers see them now.' : 'Your store stays as it was.');
  notifyOwner(world, merchant, 'merchant-store-details', title, body);
}
