import { pluralize } from '../../../../utils/pluralize';
import type { Listing } from '../../calls';
import { shillings } from '../../texts';

/** The values of the form, with amounts and numbers as typed. */
export interface Entries {
  name: string;
  category: string;
  description: string;
  price: string;
  tracked: boolean;
  left: string;
  alert: string;
  vatIncluded: boolean;
  pickup: boolean;
  delivery: boolean;
}

export interface Change {
  label: string;
  from: string;
  to: string;
}

const USUAL_ALERT = 5;

export const entriesOf = (listing: Listing): Entries => ({
  name: listing.name,
  category: listing.category,
  description: listing.description,
  price: String(listing.price ?? ''),
  tracked: listing.trackStock,
  left: String(Math.round(listing.stockQty)),
  alert: String(listing.lowStockThreshold || USUAL_ALERT),
  vatIncluded: listing.vatInclusive,
  pickup: listing.fulfilPickup,
  delivery: listing.fulfilDelivery,
});

const isProduct = ({ type }: Listing): boolean => type === 'product';

const vat = (isIncluded: boolean) => (isIncluded ? 'Included' : '+ 16% at checkout');
const yes = (holds: boolean) => (holds ? 'Yes' : 'No');

/** Returns what will be different for customers, as they will read it. */
export function changesIn(listing: Listing, now: Entries, newPhotos: number): Change[] {
  const { price, trackStock, stockQty, lowStockThreshold, photoCount } = listing;
  const rows: [label: string, from: string, to: string][] = [
    ['Name', listing.name, now.name.trim()],
    ['Category', listing.category, now.category],
    ['Description', listing.description, now.description.trim()],
    [
      'Price',
      price === undefined ? '—' : shillings(price),
      now.price ? shillings(Number(now.price)) : '—',
    ],
    ['VAT', vat(listing.vatInclusive), vat(now.vatIncluded)],
  ];
  if (isProduct(listing)) {
    const before = trackStock ? String(Math.round(stockQty)) : 'Not tracked';
    rows.push(['Stock', before, now.tracked ? now.left : 'Not tracked']);
    if (now.tracked) rows.push(['Low-stock alert', String(lowStockThreshold), now.alert]);
  }
  rows.push(
    ['Pickup', yes(listing.fulfilPickup), yes(now.pickup)],
    ['Delivery', yes(listing.fulfilDelivery), yes(now.delivery)],
  );
  if (newPhotos > 0) rows.push(['Photos', pluralize(photoCount, 'photo'), `${newPhotos} new`]);
  return rows
    .filter(([, from, to]) => from !== to)
    .map(([label, from, to]) => ({ label, from, to }));
}

/**
 * Returns a warning if the offer would leave members nothing to pay. It then pauses until the price
 * rises.
 */
export function offerWarning({ offerDiscount }: Listing, { price }: Entries): string {
  if (offerDiscount === 0 || Number(price) - offerDiscount >= 1) return '';
  const off = shillings(offerDiscount);
  return `Your offer of ${off} off will be paused until the price is above ${off}.`;
}

export function isComplete({ name, category, price, pickup, delivery, tracked, left }: Entries) {
  const isNamed = name.trim() !== '' && category !== '';
  return isNamed && Number(price) > 0 && (pickup || delivery) && (!tracked || left !== '');
}

export function valuesOf(listing: Listing, now: Entries, changes: readonly Change[]): object {
  // Sending the loaded number again would undo sales since then.
  const isRecounted = changes.some(({ label }) => label === 'Stock');
  return {
    name: now.name.trim(),
    category: now.category,
    description: now.description.trim(),
    price: Number(now.price),
    vat_inclusive: now.vatIncluded,
    fulfil_pickup: now.pickup,
    fulfil_delivery: now.delivery,
    ...(isProduct(listing) && {
      track_stock: now.tracked,
      ...(now.tracked && {
        stock_qty: isRecounted ? Number(now.left) : undefined,
        low_stock_threshold: Number(now.alert),
      }),
    }),
  };
}
