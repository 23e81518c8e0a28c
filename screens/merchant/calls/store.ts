import {
  count,
  flag,
  listOf,
  maybeCount,
  maybeFlag,
  maybeText,
  maybeWords,
  part,
  recordOf,
  words,
} from '../../../api/fields';
import { mediaUrl } from '../../../api/media';
import { isRecord, list, number, record, text } from '../../../utils/json';
import { type Hours, toDay, WEEKDAYS } from '../week';

export type StoreProfile = ReturnType<typeof toStore>;

function toHours(sent: unknown): Partial<Hours> {
  const hours = record(sent);
  const given = WEEKDAYS.filter((day) => isRecord(hours[day]));
  return Object.fromEntries(given.map((day) => [day, toDay(hours[day])]));
}

const toPendingChange = recordOf({
  changes: listOf(
    'changes',
    recordOf({
      field: words('field'),
      label: words('label'),
      from: words('from'),
      to: words('to'),
    }),
  ),
  at: words('at'),
});

export const toStore = recordOf({
  id: count('id'),
  code: words('code'),
  name: words('name'),
  categoryId: count('category_id'),
  category: words('category'),
  about: words('about'),
  phone: words('phone'),
  address: words('address'),
  latitude: maybeCount('latitude'),
  longitude: maybeCount('longitude'),
  verifiedOn: words('verified_on'),
  state: words('state'),
  hours: ({ hours }) => toHours(hours),
  openLabel: words('open_label'),
  /** These three are undefined if the server doesn't store them. */
  specialHours: maybeText('special_hours'),
  /** How long before closing the shop stops taking orders for the same day. */
  cutoffMinutes: maybeCount('cutoff_minutes'),
  /** Whether the shop takes no orders outside its hours. */
  autoPause: maybeFlag('auto_pause'),
  fulfilPickup: flag('fulfil_pickup'),
  fulfilDelivery: flag('fulfil_delivery'),
  prepMinutes: maybeCount('prep_minutes'),
  /** "radius" or "areas" */
  deliveryAreaMode: words('delivery_area_mode', 'radius'),
  deliveryRadiusKm: maybeCount('delivery_radius_km'),
  deliveryAreas: words('delivery_areas'),
  /** "flat", "free" or "distance" */
  deliveryFeeMode: words('delivery_fee_mode', 'flat'),
  deliveryFee: maybeCount('delivery_fee'),
  deliveryBaseFee: maybeCount('delivery_base_fee'),
  deliveryPerKm: maybeCount('delivery_per_km'),
  minOrder: maybeCount('min_order'),
  payoutPhoneMasked: words('payout_phone_masked'),
  payoutHoldUntil: maybeWords('payout_hold_until'),
  /** The page that prints the counter's QR code. Empty for a shop without a counter. */
  counterPage: words('counter_page'),
  staffCount: count('staff_count'),
  /** Each address has the photo's id in its parameter "a". */
  photos: ({ photos }) => list(photos).flatMap((photo) => mediaUrl(text(photo)) ?? []),
  /** Ids of orders. */
  dueWhileClosed: ({ due_while_closed }) => list(due_while_closed).map((id) => number(id)),
  /** The change that Brivano has yet to review. */
  pendingChange: part('pending_change', toPendingChange),
  categories: listOf('categories', recordOf({ id: count('id'), name: words('name') })),
});
