/*
 * Turns a listing into form entries, compares the two as customers would read them, and builds the
 * values to send. The form starts from entriesOf, and changesIn then supplies both the rows of the
 * review and the evidence that valuesOf needs to decide whether to send a stock count. The
 * functions are pure, so the same listing and entries give the same result.
 */
import type { Listing } from '@/screens/merchant/calls';
import { shillings } from '@/screens/merchant/texts';
import { pluralize } from '@/utils/pluralize';

/** The values of the form, with amounts and numbers as typed. */
export interface Entries {
  name: string;
  category: string;
  description: string;
  /**
   * Text rather than a number, so that an empty field stays distinct from a typed 0.
   */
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

/**
 * Fills the field when the threshold is 0 as well as when it is missing, because of the || in
 * entriesOf.
 */
const DEFAULT_ALERT = 5;

export const entriesOf = (listing: Listing): Entries => ({
  name: listing.name,
  category: listing.category,
  description: listing.description,
  price: String(listing.price ?? ''),
  tracked: listing.trackStock,
  left: String(Math.round(listing.stockQty)),
  alert: String(listing.lowStockThreshold || DEFAULT_ALERT),
  vatIncluded: listing.vatInclusive,
  pickup: listing.fulfilPickup,
  delivery: listing.fulfilDelivery,
});

const isProduct = ({ type }: Listing): boolean => type === 'product';

const vatText = (isIncluded: boolean) => (isIncluded ? 'Included' : '+ 16% at checkout');
const yesOrNo = (isYes: boolean) => (isYes ? 'Yes' : 'No');

/** Returns what will be different for customers, as they will read it. */
export function changesIn(listing: Listing, entries: Entries, addedCount: number): Change[] {
  const { price, trackStock, stockQty, lowStockThreshold, photoCount } = listing;
  // Both sides are formatted first and compared as text at the end. From a price of 100, 100.4
  // still reads “KSh 100” and gives no row, while 100.6 reads “KSh 101” and does.
  const rows: [label: string, from: string, to: string][] = [
    ['Name', listing.name, entries.name.trim()],
    ['Category', listing.category, entries.category],
    ['Description', listing.description, entries.description.trim()],
    [
      'Price',
      price === undefined ? '—' : shillings(price),
      entries.price ? shillings(Number(entries.price)) : '—',
    ],
    ['VAT', vatText(listing.vatInclusive), vatText(entries.vatIncluded)],
  ];
  if (isProduct(listing)) {
    // Switching tracking on or off shows up as a stock change too, since one side then reads “Not
    // tracked”.
    const previousStock = trackStock ? String(Math.round(stockQty)) : 'Not tracked';
    rows.push(['Stock', previousStock, entries.tracked ? entries.left : 'Not tracked']);
    if (entries.tracked) rows.push(['Low-stock alert', String(lowStockThreshold), entries.alert]);
  }
  rows.push(
    ['Pickup', yesOrNo(listing.fulfilPickup), yesOrNo(entries.pickup)],
    ['Delivery', yesOrNo(listing.fulfilDelivery), yesOrNo(entries.delivery)],
  );
  // The two texts are worded differently, so picked photos give a row even if their number equals
  // the current one.
  if (addedCount > 0) rows.push(['Photos', pluralize(photoCount, 'photo'), `${addedCount} new`]);
  return rows
    .filter(([, from, to]) => from !== to)
    .map(([label, from, to]) => ({ label, from, to }));
}

/**
 * Returns a warning if the offer would leave members nothing to pay. It then pauses until the price
 * rises.
 */
export function offerWarning({ offerDiscount }: Listing, { price }: Entries): string {
  // At least 1 must be left to pay. With 50 off, a price of 51 gives no warning, but 50.5 and 50
  // do, and so does an empty price, which counts as 0.
  if (offerDiscount === 0 || Number(price) - offerDiscount >= 1) return '';
  const discount = shillings(offerDiscount);
  return `Your offer of ${discount} off will be paused until the price is above ${discount}.`;
}

/**
 * An empty price becomes 0 and fails the check. An empty stock count matters only while stock is
 * tracked, and an empty alert is accepted.
 */
export function isComplete({ name, category, price, pickup, delivery, tracked, left }: Entries) {
  const isNamed = name.trim() !== '' && category !== '';
  return isNamed && Number(price) > 0 && (pickup || delivery) && (!tracked || left !== '');
}

export function valuesOf(listing: Listing, entries: Entries, changes: readonly Change[]): object {
  // Sending the loaded number again would undo sales since then.
  const hasNewCount = changes.some(({ label }) => label === 'Stock');
  // For anything but a product the spread of false adds no keys, so the stock values are absent.
  // An emptied alert is sent as 0, because Number('') is 0.
  return {
    name: entries.name.trim(),
    category: entries.category,
    description: entries.description.trim(),
    price: Number(entries.price),
    vat_inclusive: entries.vatIncluded,
    fulfil_pickup: entries.pickup,
    fulfil_delivery: entries.delivery,
    ...(isProduct(listing) && {
      track_stock: entries.tracked,
      ...(entries.tracked && {
        stock_qty: hasNewCount ? Number(entries.left) : undefined,
        low_stock_threshold: Number(entries.alert),
      }),
    }),
  };
}
