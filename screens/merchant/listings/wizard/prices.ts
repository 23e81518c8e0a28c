import type { Listing, WorkspaceMerchant } from '@/screens/merchant/calls';
import { shillings } from '@/screens/merchant/texts';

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
  /** The compare-at price. */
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
  checks: ReturnType<typeof checkEntries>;
  change: (changes: Partial<Entries>) => void;
}

const VAT_RATE = 0.16;

const DEFAULT_ALERT = 5;

export const toEntries = (listing: Listing, store: Store): Entries => ({
  price: String(listing.price ?? ''),
  was: String(listing.compareAtPrice || ''),
  vatIncluded: listing.vatInclusive,
  tracked: listing.type === 'product' && listing.trackStock,
  left: listing.trackStock ? String(Math.round(listing.stockQty)) : '',
  alert: String(listing.lowStockThreshold || DEFAULT_ALERT),
  sku: listing.sku,
  pickup: listing.fulfilPickup && hasPickup(store),
  delivery: listing.fulfilDelivery && store.fulfilDelivery,
  prep: listing.prepMinutes ?? store.prepMinutes,
});

/** Reads "1,500" as a number, an empty text as 0, and any other text as `NaN`. */
const parseNumber = (text: string): number => Number(text.replaceAll(',', ''));

/** Returns what is wrong with the entries, and what they mean for customers. */
export function checkEntries({ price, was, tracked, left, alert, pickup, delivery }: Entries) {
  const amount = parseNumber(price);
  const priceError = price && !(amount > 0) ? 'Enter a price above zero.' : undefined;
  const wasError =
    was && !(parseNumber(was) > amount)
      ? 'The "was" price must be above the selling price.'
      : undefined;
  const leftError = tracked && left && !(parseNumber(left) >= 0) ? 'Enter a number.' : undefined;
  const isComplete = amount > 0 && (!tracked || left !== '') && (pickup || delivery);
  return {
    price: amount,
    priceError,
    wasError,
    leftError,
    isReady: isComplete && !wasError && !leftError,
    stockText: tracked ? stockText(parseNumber(left), parseNumber(alert)) : 'Available',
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
  const hasNewCount = left !== '' && !(listing.trackStock && left === quantityOf(listing));
  return {
    price: parseNumber(price) > 0 ? parseNumber(price) : undefined,
    compare_at_price: was ? parseNumber(was) : null,
    vat_inclusive: entries.vatIncluded,
    sku: sku.trim(),
    track_stock: tracked,
    stock_qty: tracked && hasNewCount ? parseNumber(left) : undefined,
    low_stock_threshold: tracked && alert ? parseNumber(alert) : undefined,
    fulfil_pickup: entries.pickup,
    fulfil_delivery: entries.delivery,
    prep_minutes: prep ?? null,
  };
}

const quantityOf = ({ stockQty }: Listing): string => String(Math.round(stockQty));

export function vatLine(isIncluded: boolean, price: number): string {
  if (isIncluded) return 'Customers pay the price shown.';
  if (!(price > 0)) return 'Checkout adds VAT at 16%.';
  return `Checkout adds VAT at 16% (${shillings(price * VAT_RATE)}, so customers pay ${shillings(price * (1 + VAT_RATE))}).`;
}

export function deliveryLine({ deliveryAreaMode, deliveryAreas, deliveryRadiusKm }: Store): string {
  if (deliveryAreaMode === 'areas') return `Delivers to ${deliveryAreas || 'your chosen areas'}`;
  return `Use your ${deliveryRadiusKm ? `${deliveryRadiusKm} km ` : ''}delivery area`;
}
