import type { Id } from '@/api/methods/route';
import type { IconName } from '@/platform/Icon';

/** An item of any kind that can be shared. */
export interface CatalogueItem {
  id: Id;
  title: string;
  subtitle?: string;
  /** A server path or a full address. */
  image?: string;
  metaRows: MetaRow[];
  /** A short grey text below the rows. */
  tail?: string;
  /** Only for products, services and memberships. */
  priceLabel?: string;
  merchantId?: number;
  /** What the card needs to open the item if the id isn't enough. */
  href?: string;
}

export interface MetaRow {
  icon: IconName;
  text: string;
}

interface CatalogueQuery {
  q: string;
  filter: string;
  /** The recipient's id. Undefined in a group. */
  recipientId?: number;
}

/** A list of items to share, with the texts for sharing them. */
export interface ShareCatalogue {
  /** The same key as in the share types. */
  key: string;
  heading: string;
  blurb: (name: string) => string;
  searchPlaceholder: string;
  /** The first one is selected at the start. */
  filters: readonly { key: string; label: string }[];
  load: (query: CatalogueQuery) => Promise<CatalogueItem[]>;
  /** Shown if the list is empty without a search. */
  empty: string;
  rowVisual: 'avatar' | 'thumb';
  /** The title and the button of the last step. */
  reviewTitle: string;
  benefits: readonly MetaRow[];
  phrases: readonly string[];
  /** The button of the card. */
  cta: string;
  /** Returns what the card opens: a route key, with a query if needed, or a web address. */
  route: (item: CatalogueItem) => string;
}

export const ALL = [{ key: 'all', label: 'All' }] as const;

/** Searches on the phone, for lists that are loaded completely. */
export function isMatch(query: string, fields: readonly (string | undefined | null)[]): boolean {
  const term = query.trim().toLowerCase();
  return term === '' || fields.some((field) => (field ?? '').toLowerCase().includes(term));
}

/** Returns the rows that have a text. */
export const rowsOf = (...rows: [icon: IconName, text: string | undefined][]): MetaRow[] =>
  rows.flatMap(([icon, text]) => (text ? { icon, text } : []));

export const benefitsOf = (...rows: [icon: IconName, text: string][]): MetaRow[] =>
  rows.map(([icon, text]) => ({ icon, text }));
