import type { MapRegion } from '@/member-frame/cards/MerchantMap';
import type { Merchant } from '@/member-frame/data/merchants';

export type PlacedShop = Merchant & { lat: number; lng: number };

export const withPlace = (shops: readonly Merchant[]): PlacedShop[] =>
  shops.filter((shop): shop is PlacedShop => shop.lat !== undefined && shop.lng !== undefined);

/** Whether a shop is in a region of the map, including its edges. */
export const isWithin = (area: MapRegion, { lat, lng }: PlacedShop): boolean =>
  Math.abs(lat - area.lat) <= area.latDelta / 2 && Math.abs(lng - area.lng) <= area.lngDelta / 2;
