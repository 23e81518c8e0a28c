export interface Search {
  mode: 'nearby' | 'browse';
  typed: string;
  categoryId?: number;
  /** Only shops with an offer. */
  dealsOnly: boolean;
}

export const NO_SEARCH: Search = { mode: 'nearby', typed: '', dealsOnly: false };
