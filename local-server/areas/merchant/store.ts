/*
 * Serves a shop's own details page and saves edits to it. A save sorts the submitted values into
 * two groups: details that apply at once, and changes that go out as a proposal while the shop
 * keeps its current values. All values are read and checked before the merchant object is touched,
 * and the notifications and the proposal come after it is updated. Both routes answer with the
 * same store reply, built from the merchant as it stands at that moment.
 */
import { createHash } from 'node:crypto';
import { dueWhileClosed, notifyOfHours } from '@/local-server/areas/orders/due';
import { changesIn } from '@/local-server/areas/shops/changes';
import { counterPage } from '@/local-server/areas/shops/counter';
import { openLabel } from '@/local-server/areas/shops/hours';
import { updateFulfilment } from '@/local-server/areas/shops/listings';
import {
  addressOf,
  categoryOf,
  merchantCode,
  notifyOwner,
  pinReply,
  proposeChange,
  publicPhone,
} from '@/local-server/areas/shops/merchants';
import type { Item } from '@/local-server/areas/shops/state';
import { helpersOf } from '@/local-server/areas/shops/team';
import { termsReply } from '@/local-server/areas/shops/terms';
import { savePicture } from '@/local-server/kernel/pictures';
import { extraFields } from '@/local-server/kernel/plain';
import { Refusal } from '@/local-server/kernel/routes';
import { list, number, record, type Wire } from '@/utils/json';
import { localPhone } from '@/utils/phone';
import { kenyanDate, toServerTime } from '@/utils/time';
import { ownerAndStaff, ownerOnly, type ShopCall, type ShopRoutes } from './access';
import { payoutNumberReply } from './payout';
import { detailsIn, hoursIn, requestIn, termsIn } from './storeValues';

/**
 * Counts the photos that stay and the new ones together.
 */
const MAX_PHOTOS = 6;

/** Identifies a photo, wherever it is in the list. */
const photoId = (path: string): number =>
  Number.parseInt(createHash('sha256').update(path).digest('hex').slice(0, 12), 16);

/**
 * The reply depends on the role: payout fields and the counter page are spread in only for the
 * owner, so staff get a reply without those keys. Stored photo paths have no query. The "a"
 * parameter is added here, and the same number comes back in keep_photo_ids.
 */
function storeReply({ world, merchant, role }: ShopCall) {
  const payout = payoutNumberReply(world, merchant);
  const { categories, changes } = world.state.market;
  const pendingChange = changes.find(({ merchantId }) => merchantId === merchant.id);
  return {
    id: merchant.id,
    code: merchantCode(merchant),
    name: merchant.name,
    category_id: merchant.categoryId,
    category: categoryOf(world, merchant),
    about: merchant.about,
    phone: localPhone(publicPhone(merchant)),
    address: addressOf(merchant),
    ...pinReply(merchant),
    verified_on: merchant.verifiedAt ? kenyanDate(merchant.verifiedAt) : '',
    state: merchant.state,
    hours: merchant.hours,
    open_label: openLabel(merchant.hours, world.now()),
    ...extraFields({
      due_while_closed: dueWhileClosed(world, merchant).map(({ id }) => id),
    }),
    prep_minutes: merchant.prepMinutes ?? null,
    ...termsReply(merchant),
    ...(role === 'owner' && {
      payout_phone_masked: payout.phone,
      payout_hold_until: payout.hold,
      ...extraFields({ counter_page: counterPage(merchant) }),
    }),
    // The number of people on the team page, with the owner.
    staff_count: 1 + helpersOf(world, merchant).length,
    photos: merchant.photos.map((path) => `${path}?a=${photoId(path)}`),
    pending_change: pendingChange
      ? { changes: changesIn(world, merchant, pendingChange), at: toServerTime(pendingChange.at) }
      : null,
    categories: categories.map(({ id, name }) => ({ id, name })),
  };
}

/**
 * Returns the photos that stay, then the new ones. The others aren't deleted, because shared cards
 * may still show them.
 */
function savePhotos({ world, merchant }: ShopCall, params: Wire): string[] {
  // Left out, this means that every current photo stays. An empty list means that none of them do.
  const idsToKeep = record(params.values).keep_photo_ids;
  const newPhotos = list(params.photos);
  // Returns before the checks below, so a save that doesn't mention photos also works for a shop
  // that has none.
  if (idsToKeep === undefined && newPhotos.length === 0) return merchant.photos;
  const ids = list(idsToKeep).map((id) => number(id));
  // Filters the saved list, so the photos keep their saved order whatever the order of the ids,
  // and unknown or repeated ids have no effect.
  const paths = merchant.photos.filter(
    (path) => idsToKeep === undefined || ids.includes(photoId(path)),
  );
  if (paths.length + newPhotos.length === 0) {
    throw new Refusal('photo_missing', 'Your shop needs at least one photo to stay listed.');
  }
  // With 4 photos kept and 3 new ones, the total of 7 is refused. Both checks come before
  // savePicture, so no picture is stored for a list of the wrong length.
  if (paths.length + newPhotos.length > MAX_PHOTOS) {
    throw new Refusal('too_many', `Your shop can have at most ${MAX_PHOTOS} photos.`);
  }
  return [...paths, ...newPhotos.map((photo) => savePicture(world, record(photo).data))];
}

/**
 * Expects the merchant to be updated already, because the message names the way that orders are
 * handed over from now on.
 */
function notifyOfListings({ world, merchant }: ShopCall, items: Item[]): void {
  if (items.length === 0) return;
  const names = items.map(({ name }) => name).join(', ');
  const way = merchant.delivers ? 'delivered' : 'collected';
  const words = `These can only be ${way} now: ${names}. Pause any that you can’t offer that way.`;
  notifyOwner(world, merchant, 'merchant-listings', 'Check your listings', words);
}

export const storeRoutes: ShopRoutes = {
  '/store': ownerAndStaff((call) => ({ success: true, store: storeReply(call), role: call.role })),

  /** Saves everything, or nothing if any part is refused. */
  '/store/save': ownerOnly((call, params) => {
    const { world, merchant, caller } = call;
    const values = record(params.values);
    // Runs before the merchant changes, because it compares the submitted values with the current
    // ones.
    const request = requestIn(world, merchant, values);
    const details = {
      ...detailsIn(values),
      ...hoursIn(values, merchant),
      ...termsIn(values, merchant),
    };
    // Keeps the old values for the two comparisons below, since the next line overwrites them. The
    // old hours stay intact because hoursIn builds a new object instead of editing the saved one.
    const { pickup, delivers, hours } = merchant;
    // The photos are an argument, so a refusal in savePhotos is thrown before anything is
    // assigned. Keys missing from the details leave the saved value alone, but a key that is
    // present with undefined clears it, as prepMinutes does for 0 minutes.
    Object.assign(merchant, details, { photos: savePhotos(call, params) });
    notifyOfListings(call, updateFulfilment(world, merchant, { pickup, delivers }));
    notifyOfHours(world, merchant, hours);
    // Values equal to the current ones never get into the request, so saving an unchanged form
    // proposes nothing.
    const hasRequest = Object.keys(request).length > 0;
    if (hasRequest) proposeChange(world, merchant, caller.id, request);
    return { success: true, store: storeReply(call), sent_for_review: hasRequest };
  }),
};
