import type { Merchant } from './state';

/** Returns how and where orders reach members, with the field names of the forms. */
export const waysReply = ({ pickup, delivers, delivery }: Merchant) => ({
  fulfil_pickup: pickup,
  fulfil_delivery: delivers,
  delivery_area_mode: delivery.areaMode,
  delivery_radius_km: delivery.radiusKm,
  delivery_areas: delivery.areas.join(', '),
});

/** Returns the fields of `waysReply`, and what delivery costs. */
export const termsReply = (merchant: Merchant) => ({
  ...waysReply(merchant),
  delivery_fee_mode: merchant.delivery.feeMode,
  delivery_fee: merchant.delivery.flatFee,
  delivery_base_fee: merchant.delivery.baseFee,
  delivery_per_km: merchant.delivery.perKm,
  min_order: merchant.delivery.minOrder,
});

/** Splits a typed list of areas at its commas. */
export const areasIn = (text: string): string[] => [
  ...new Set(
    text
      .split(',')
      .map((area) => area.trim())
      .filter(Boolean),
  ),
];
