export interface Search {
  mode: 'nearby' | 'browse';
  query: string;
  categoryId?: number;
  /** Only shops with an offer. */
  dealsOnly: boolean;
}

export const NO_SEARCH: Search = { mode: 'nearby', query: '', dealsOnly: false };
