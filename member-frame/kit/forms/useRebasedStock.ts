import { useState } from 'react';
import { mayBeDone } from '../../../utils/failure';
import { Refused } from '../../../utils/reply';

/**
 * Returns the stock to save for a typed number. `before` is the stock that the member saw when
 * typing it.
 */
type Count = (typed: string, before?: number) => number;

export const MAY_BE_SAVED = 'Your change may have been saved.';

interface Counted<Source> {
  /** The listing as the page loaded it. Undefined for a new listing. */
  source: Source | undefined;
  /** Loads the listing again. */
  read: () => Promise<Source>;
  leftOf: (source: Source) => number;
  /** Puts the current stock into the field, so that the member checks it. */
  fill: (left: number) => void;
}

/**
 * For a form with the stock of a listing that customers are buying: applies the member's change to
 * the current stock, not to the number that the form was opened with. After a lost reply, loads the
 * stock again and puts it into the field, so that nothing is added twice.
 */
export function useRebasedStock<Source>({ source, read, leftOf, fill }: Counted<Source>) {
  /**
   * The stock after a lost reply, or without `left` if it couldn't be loaded. Used until the page
   * loads the listing again.
   */
  const [recount, setRecount] = useState<{ after: Source | undefined; left?: number }>();
  const [mayBeSaved, setMayBeSaved] = useState(false);
  const left = recount?.after === source && recount ? recount.left : source && leftOf(source);

  function showLive(live: Source): void {
    setRecount({ after: source, left: leftOf(live) });
    fill(leftOf(live));
  }

  async function save<Saved>(work: (live: Source, count: Count) => Promise<Saved>): Promise<Saved> {
    const live = await read();
    if (left === undefined) {
      showLive(live);
      throw new Refused(
        '',
        'Your earlier change may have been saved. Check the number in stock before you save again.',
      );
    }
    let newLeft = left;
    const count: Count = (typed, before = left) => {
      newLeft = Number(typed.replaceAll(',', ''));
      const more = newLeft - before;
      // Customers only reduce the stock. If it has grown, somebody else may have added the same
      // goods.
      if (more > 0 && leftOf(live) > before) {
        showLive(live);
        throw new Refused(
          '',
          `There are ${leftOf(live)} in stock now. Check the number before you save again.`,
        );
      }
      return Math.max(0, leftOf(live) + more);
    };
    try {
      const saved = await work(live, count);
      setMayBeSaved(false);
      // If the form stays open, the next save must not apply this change again.
      setRecount({ after: source, left: newLeft });
      return saved;
    } catch (error) {
      if (mayBeDone(error)) {
        setMayBeSaved(true);
        setRecount({ after: source });
        await read().then(showLive, () => undefined);
      }
      throw error;
    }
  }

  return { left, mayBeSaved, save };
}
