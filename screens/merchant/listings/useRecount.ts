import { useState } from 'react';
import { mayBeDone } from '../../../utils/failure';
import { type Listing, WorkspaceError, workspaceApi } from '../calls';

/** What a number that was typed while `found` were left comes to by now. */
type Count = (typed: string, found?: number) => number;

export const MAY_BE_SAVED = 'Your change may have been saved.';

const leftOf = ({ stockQty }: Pick<Listing, 'stockQty'>): number => Math.round(stockQty);

/**
 * For a form that counts the stock of a listing while customers buy it: what was added or taken off
 * is put onto what is left by now. After a lost answer the stock is read anew, and `fill` puts it into
 * the field, so that nothing is added twice.
 */
export function useRecount(listing: Listing, fill: (left: number) => void) {
  /** How many that reading found, if it came through; it holds until the page reads the listing. */
  const [anew, setAnew] = useState<{ after: Listing; left?: number }>();
  const [mayBeSaved, setMayBeSaved] = useState(false);
  const left = anew?.after === listing ? anew.left : leftOf(listing);

  function found(live: Listing): void {
    setAnew({ after: listing, left: leftOf(live) });
    fill(leftOf(live));
  }

  async function save(work: (live: Listing, count: Count) => Promise<Listing>): Promise<Listing> {
    const live = await workspaceApi.listing(listing.id);
    if (left === undefined) {
      found(live);
      throw new WorkspaceError('', 'Your earlier change may have been saved. Look at it first.');
    }
    const count: Count = (typed, before = left) =>
      Math.max(0, leftOf(live) + Number(typed.replaceAll(',', '')) - before);
    try {
      const saved = await work(live, count);
      setMayBeSaved(false);
      return saved;
    } catch (error) {
      if (mayBeDone(error)) {
        setMayBeSaved(true);
        setAnew({ after: listing });
        await workspaceApi.listing(listing.id).then(found, () => undefined);
      }
      throw error;
    }
  }

  return { left, mayBeSaved, save };
}
