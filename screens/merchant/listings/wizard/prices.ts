import type { Listing, WorkspaceMerchant } from '../../calls';
import { shillings } from '../../texts';

export type Store = WorkspaceMerchant['store'];

/**
 * Whether customers can collect their orders. Every shop offers pickup or delivery, so one without
 * either must offer pickup.
 */
export const hasPickup = ({ fulfilPickup, fulfilDelivery }: Store): boolean =>
  fulfilPickup || !fulfilDelivery;

/** The values of the second step, with amounts and numbers as typed. */
export interface Entries {
  price: string;
  was: string;
  vatIncluded: boolean;
  tracked: boolean;
  left: string;
  alert: string;
  sku: string;
  pickup: boolean;
  delivery: boolean;
  prep: number | undefined;
}

/** The props of each group of fields in this step. */
export interface FieldsProps {
  entries: Entries;
  checks: ReturnType<typeof check>;
  change: (changes: Partial<Entries>) => void;
}

const VAT = 0.16;

const USUAL_ALERT = 5;

export const atFirst = (listing: Listing, store: Store): Entries => ({
  price: String(listing.price ?? ''),
  was: String(listing.compareAtPrice || ''),
  vatIncluded: listing.vatInclusive,
  tracked: listing.type === 'product' && listing.trackStock,
  left: listing.trackStock ? String(Math.round(listing.stockQty)) : '',
  alert: String(listing.lowStockThreshold || USUAL_ALERT),
  sku: listing.sku,
  pickup: listing.fulfilPickup && hasPickup(store),
  delivery: listing.fulfilDelivery && store.fulfilDelivery,
  prep: listing.prepMinutes ?? store.prepMinutes,
});

/** Reads "1,500" as a number, an empty text as 0, and any other text as `NaN`. */
const read = (typed: string): number => Number(typed.replaceAll(',', ''));

/** Returns what is wrong with the entries, and what they mean for customers. */
export function check({ price, was, tracked, left, alert, pickup, delivery }: Entries) {
  const amount = read(price);
  const priceError = price && !(amount > 0) ? 'Enter a price above zero.' : undefined;
  const wasError =
    was && !(read(was) > amount) ? 'The "was" price must be above the selling price.' : undefined;
  const leftError = tracked && left && !(read(left) >= 0) ? 'Enter a number.' : undefined;
  const isComplete = amount > 0 && (!tracked || left !== '') && (pickup || delivery);
  return {
    price: amount,
    priceError,
    wasError,
    leftError,
    ready: isComplete && !wasError && !leftError,
    stock: tracked ? stockText(read(left), read(alert)) : 'Available',
  };
}

function stockText(left: number, alert: number): string {
  if (left <= 0) return 'Out of stock';
  return left <= alert ? 'Low stock' : 'In stock';
}

/** Returns what the step saves. */
export function valuesOf(entries: Entries, listing: Listing): object {
  const { price, was, tracked, left, alert, sku, prep } = entries;
  // Sending the loaded number again would undo sales since then.
  const isCounted = left !== '' && !(listing.trackStock && left === atFirstLeft(listing));
  return {
    price: read(price) > 0 ? read(price) : undefined,
    compare_at_price: was ? read(was) : null,
    vat_inclusive: entries.vatIncluded,
    sku: sku.trim(),
    track_stock: tracked,
    stock_qty: tracked && isCounted ? read(left) : undefined,
    low_stock_threshold: tracked && alert ? read(alert) : undefined,
    fulfil_pickup: entries.pickup,
    fulfil_delivery: entries.delivery,
    prep_minutes: prep ?? null,
  };
}

const atFirstLeft = ({ stockQty }: Listing): string => String(Math.round(stockQty));

export function vatLine(isIncluded: boolean, price: number): string {
  if (isIncluded) return 'Customers pay the price shown.';
  if (!(price > 0)) return 'Checkout adds VAT at 16%.';
  return `Checkout adds VAT at 16% (${shillings(price * VAT)}, so customers pay ${shillings(price * (1 + VAT))}).`;
}

export function deliveryLine({ deliveryAreaMode, deliveryAreas, deliveryRadiusKm }: Store): string {
  if (deliveryAreaMode === 'areas') return `Delivers to ${deliveryAreas || 'your chosen areas'}`;
  return `Use your ${deliveryRadiusKm ? `${deliveryRadiusKm} km ` : ''}delivery area`;
}
