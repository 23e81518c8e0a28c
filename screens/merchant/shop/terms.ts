/*
 * Carries a store's pickup and delivery settings from the stored profile into editable text and
 * back into the fields that are sent. Figures become strings on the way in, and only the
 * preparation time becomes a number again on the way out. The check for problems is separate from
 * building the values, which checks nothing itself, so a caller has to ask for problems first.
 */
import type { StoreProfile } from '@/screens/merchant/calls';

export interface Terms {
  pickup: boolean;
  delivery: boolean;
  prep: string;
  areaMode: string;
  radius: string;
  areas: string;
  feeMode: string;
  fee: string;
  baseFee: string;
  perKm: string;
  minOrder: string;
}

/**
 * Zero and undefined both become an empty field: 250 gives "250", but 0 gives "".
 */
const textOf = (figure: number | undefined): string => (figure ? String(figure) : '');

export const termsOf = (store: StoreProfile): Terms => ({
  pickup: store.fulfilPickup,
  delivery: store.fulfilDelivery,
  prep: textOf(store.prepMinutes),
  areaMode: store.deliveryAreaMode,
  radius: textOf(store.deliveryRadiusKm),
  areas: store.deliveryAreas,
  feeMode: store.deliveryFeeMode,
  fee: textOf(store.deliveryFee),
  baseFee: textOf(store.deliveryBaseFee),
  perKm: textOf(store.deliveryPerKm),
  minOrder: textOf(store.minOrder),
});

/** Returns the first problem that keeps the terms from being saved. */
export function problemOf(terms: Terms): string | undefined {
  const { pickup, delivery, areaMode, radius, areas, feeMode, fee, baseFee, perKm } = terms;
  // Without delivery, the checks below don't matter, so a leftover radius or fee can't block a
  // shop with pickup alone.
  if (!delivery) return pickup ? undefined : 'Offer pickup, delivery or both.';
  // An empty radius becomes 0 and "abc" becomes NaN. The negated comparison refuses both, where
  // `<= 0` would let NaN pass.
  if (areaMode === 'radius' && !(Number(radius) > 0)) return 'Set how far you deliver.';
  if (areaMode === 'areas' && !areas.trim()) return 'Name at least one area you deliver to.';
  if (feeMode === 'flat' && !fee) return 'Set the delivery fee, or choose free delivery.';
  if (feeMode === 'distance' && !(baseFee && perKm)) return 'Set the base fee and the fee per km.';
  return undefined;
}

/** Amounts are sent as typed. The server reads them. */
export const valuesOf = (terms: Terms) => ({
  fulfil_pickup: terms.pickup,
  fulfil_delivery: terms.delivery,
  prep_minutes: Number(terms.prep),
  delivery_area_mode: terms.areaMode,
  delivery_radius_km: terms.radius,
  delivery_areas: terms.areas,
  delivery_fee_mode: terms.feeMode,
  delivery_fee: terms.fee,
  delivery_base_fee: terms.baseFee,
  delivery_per_km: terms.perKm,
  min_order: terms.minOrder,
});
