import type { Id } from '../../../api/methods/row';
import type { IconName } from '../../../platform/Icon';

/** One thing that can be shared, whatever it is. */
export interface CatalogueItem {
  id: Id;
  title: string;
  subtitle?: string;
  /** A server path or a full address. */
  image?: string;
  metaRows: MetaRow[];
  /** A short grey text under them. */
  tail?: string;
  /** Of goods, services and memberships alone. */
  priceLabel?: string;
  merchantId?: number;
  /** What the card needs to open it, where the id is not enough. */
  href?: string;
}

export interface MetaRow {
  icon: IconName;
  text: string;
}

interface Asked {
  q: string;
  filter: string;
  /** For whom it is; none in a group. */
  to?: number;
}

/** What a member chooses from, and how that is recommended. */
export interface ShareCatalogue {
  /** As in the share types. */
  key: string;
  heading: string;
  blurb: (name: string) => string;
  searchPlaceholder: string;
  /** The first one holds at the start. */
  filters: readonly { key: string; label: string }[];
  load: (asked: Asked) => Promise<CatalogueItem[]>;
  /** For a list that is empty without a search. */
  empty: string;
  rowVisual: 'avatar' | 'thumb';
  /** The title and the button of the last step. */
  reviewTitle: string;
  benefits: readonly MetaRow[];
  phrases: readonly string[];
  /** The button of the card. */
  cta: string;
  /** Where the card leads: a route key, with a query if need be, or a web address. */
  route: (item: CatalogueItem) => string;
}

export const ALL = [{ key: 'all', label: 'All' }] as const;

/** Searches on the phone what came as a whole. */
export function match(query: string, fields: readonly (string | undefined | null)[]): boolean {
  const wanted = query.trim().toLowerCase();
  return wanted === '' || fields.some((field) => (field ?? '').toLowerCase().includes(wanted));
}

/** What there is nothing to say about has no row. */
export const rowsOf = (...rows: [icon: IconName, text: string | undefined][]): MetaRow[] =>
  rows.flatMap(([icon, text]) => (text ? { icon, text } : []));

export const benefitsOf = (...rows: [icon: IconName, text: string][]): MetaRow[] =>
  rows.map(([icon, text]) => ({ icon, text }));
