import { dayAndTime } from '@/member-frame/kit/portal';
import { ksh } from '@/utils/currency';
import type { Listing, MerchantOffer } from './calls';

/** Writes whole shillings, and "KSh 0" for no amount. */
export const shillings = (amount?: number | null): string => ksh(amount ?? 0);

/** Writes a balance without its cents, as M-Pesa can't send those. */
export const balanceText = (amount = 0): string => shillings(Math.floor(amount));

export const priceText = (price?: number | null): string =>
  price === undefined || price === null ? 'Price not set' : shillings(price);

/** "Today" or "5 Mar" */
export const dayOf = (time: string): string => dayAndTime(time).split(' · ')[0] ?? '';

export const ORDER_STATE_LABEL: Readonly<Record<string, string>> = {
  paid: 'New',
  accepted: 'Accepted',
  preparing: 'Preparing',
  ready: 'Ready for pickup',
  collected: 'Collected',
  cancelled: 'Cancelled',
  review: 'Being checked',
  pending_payment: 'Awaiting payment',
};

export const PAUSE_REASONS = [
  { value: 'unavailable', label: 'Temporarily unavailable' },
  { value: 'restocking', label: 'Restocking' },
  { value: 'seasonal', label: 'Seasonal' },
  { value: 'other', label: 'Other' },
];

/** Says why a listing is off sale, if the reason is known. */
export function pauseLabel(reason: string): string {
  const option = PAUSE_REASONS.find(({ value }) => value === reason && value !== 'other');
  return option?.label ?? 'Paused';
}

/** Minutes. */
export const PREP_OPTIONS = [
  { value: 10, label: 'Usually ready in 10 min' },
  { value: 20, label: 'Usually ready in 15–20 min' },
  { value: 30, label: 'Usually ready in 30 min' },
  { value: 45, label: 'Usually ready in 30–45 min' },
  { value: 60, label: 'Usually ready in 1 hour' },
  { value: 120, label: 'Usually ready in 2 hours' },
  { value: 1440, label: 'Ready the next day' },
];

export function prepLabel(minutes?: number | null): string {
  if (!minutes) return 'No preparation time set';
  const option = PREP_OPTIONS.find(({ value }) => value === minutes);
  return option?.label ?? `Usually ready in ${minutes} min`;
}

type CustomerPrices = Pick<Partial<MerchantOffer>, 'customerPrice' | 'customerTotal'>;

type ListingVat = Pick<Listing, 'vatInclusive'>;

/** Whether VAT is added to the price. */
export const hasVat = (
  { customerPrice, customerTotal = customerPrice }: CustomerPrices,
  listing?: ListingVat,
): boolean => customerTotal !== customerPrice || listing?.vatInclusive === false;

/** Writes what a customer pays, and whether VAT is added to or included in it. */
export function paysText(prices: CustomerPrices, listing?: ListingVat): string {
  const { customerPrice, customerTotal } = prices;
  if (!hasVat(prices, listing)) return shillings(customerPrice);
  return customerTotal === undefined
    ? `${shillings(customerPrice)} + VAT`
    : `${shillings(customerTotal)} with VAT`;
}

type Stock = Pick<Listing, 'type' | 'trackStock' | 'stockState' | 'stockQty'>;

/** Whether it can't be sold until the shop has more of it. */
export const isSoldOut = ({ type, trackStock, stockState }: Omit<Stock, 'stockQty'>): boolean =>
  type !== 'service' && trackStock && stockState === 'out';

export function stockLine(listing: Stock): string {
  if (listing.type === 'service' || !listing.trackStock) return 'Available';
  if (isSoldOut(listing)) return 'Out of stock';
  const level = listing.stockState === 'low' ? 'Low stock' : 'In stock';
  return `${level} · ${Math.round(listing.stockQty)} available`;
}

export function fulfilLine(hasPickup: boolean, hasDelivery: boolean): string {
  const ways = [hasPickup && 'Pickup', hasDelivery && 'Delivery'].filter(Boolean);
  return ways.join(' · ') || 'No fulfilment chosen';
}
