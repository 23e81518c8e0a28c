import type { Merchant } from './state';

/** How orders reach members, as forms show it. */
export const termsReply = ({ pickup, delivers, delivery }: Merchant) => ({
  fulfil_pickup: pickup,
  fulfil_delivery: delivers,
  delivery_area_mode: delivery.areaMode,
  delivery_radius_km: delivery.radiusKm,
  delivery_areas: delivery.areas.join(', '),
  delivery_fee_mode: delivery.feeMode,
  delivery_fee: delivery.flatFee,
  delivery_base_fee: delivery.baseFee,
  delivery_per_km: delivery.perKm,
  min_order: delivery.minOrder,
});

/** As they were typed, with commas between them. */
export const areasIn = (typed: string): string[] => [
  ...new Set(
    typed
      .split(',')
      .map((area) => area.trim())
      .filter(Boolean),
  ),
];
