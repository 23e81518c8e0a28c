/*
 * Turns the server's record of a shop's profile into a `StoreProfile`, whose type follows from the
 * readers given to `toStore`. Plain fields are read by name, while the hours, the photos and the
 * pending change go through steps of their own. `workspaceApi.store` and `workspaceApi.saveStore`
 * both read their replies with it, so a change here affects both.
 */
import {
  flag,
  listOf,
  maybeNumberFrom,
  maybeTextFrom,
  nested,
  numberFrom,
  recordOf,
  textFrom,
} from '@/api/fields';
import { mediaUrl } from '@/api/media';
import { type Hours, toDay } from '@/screens/merchant/week';
import { isRecord, list, number, record, text } from '@/utils/json';
import { WEEKDAYS } from '@/utils/week';

export type StoreProfile = ReturnType<typeof toStore>;

/**
 * Partial, because a weekday gets a key only if the server sent a record for it. If "hours" holds
 * records for two weekdays and null for a third, the result has two keys.
 */
function toHours(data: unknown): Partial<Hours> {
  const hours = record(data);
  // Goes through `WEEKDAYS` rather than the keys that were sent, so other keys are dropped and
  // `toDay` gets nothing but records.
  const days = WEEKDAYS.filter((day) => isRecord(hours[day]));
  return Object.fromEntries(days.map((day) => [day, toDay(hours[day])]));
}

const toPendingChange = recordOf({
  changes: listOf(
    'changes',
    recordOf({
      field: textFrom('field'),
      label: textFrom('label'),
      from: textFrom('from'),
      to: textFrom('to'),
    }),
  ),
  at: textFrom('at'),
});

/**
 * The two delivery modes have a fallback, so a reply without them reads as "radius" and "flat".
 * Fees and coordinates have none and stay undefined, which keeps a fee that isn't set apart from a
 * fee of 0.
 */
export const toStore = recordOf({
  id: numberFrom('id'),
  code: textFrom('code'),
  name: textFrom('name'),
  categoryId: numberFrom('category_id'),
  category: textFrom('category'),
  about: textFrom('about'),
  phone: textFrom('phone'),
  address: textFrom('address'),
  latitude: maybeNumberFrom('latitude'),
  longitude: maybeNumberFrom('longitude'),
  verifiedOn: textFrom('verified_on'),
  state: textFrom('state'),
  hours: ({ hours }) => toHours(hours),
  openLabel: textFrom('open_label'),
  fulfilPickup: flag('fulfil_pickup'),
  fulfilDelivery: flag('fulfil_delivery'),
  prepMinutes: maybeNumberFrom('prep_minutes'),
  /** "radius" or "areas" */
  deliveryAreaMode: textFrom('delivery_area_mode', 'radius'),
  deliveryRadiusKm: maybeNumberFrom('delivery_radius_km'),
  deliveryAreas: textFrom('delivery_areas'),
  /** "flat", "free" or "distance" */
  deliveryFeeMode: textFrom('delivery_fee_mode', 'flat'),
  deliveryFee: maybeNumberFrom('delivery_fee'),
  deliveryBaseFee: maybeNumberFrom('delivery_base_fee'),
  deliveryPerKm: maybeNumberFrom('delivery_per_km'),
  minOrder: maybeNumberFrom('min_order'),
  payoutPhoneMasked: textFrom('payout_phone_masked'),
  payoutHoldUntil: maybeTextFrom('payout_hold_until'),
  /** The page that prints the counter's QR code. Empty for a shop without a counter. */
  counterPage: textFrom('counter_page'),
  staffCount: numberFrom('staff_count'),
  /** Each address has the photo's id in its parameter "a". */
  photos: ({ photos }) => list(photos).flatMap((photo) => mediaUrl(text(photo)) ?? []),
  /** Ids of orders. */
  dueWhileClosed: ({ due_while_closed }) => list(due_while_closed).map((id) => number(id)),
  /** The change that Brivano has yet to review. */
  pendingChange: nested('pending_change', toPendingChange),
  categories: listOf('categories', recordOf({ id: numberFrom('id'), name: textFrom('name') })),
});
