import { useState } from 'react';
import { mayBeDone } from '../../../utils/failure';
import { Refused } from '../../../utils/reply';

/** What a number that was typed while `found` were left comes to by now. */
type Count = (typed: string, found?: number) => number;

export const MAY_BE_SAVED = 'Your change may have been saved.';

interface Counted<Source> {
  /** What the page read of it; none while it is being made. */
  source: Source | undefined;
  /** Reads it anew. */
  read: () => Promise<Source>;
  leftOf: (source: Source) => number;
  /** Puts how many are left into the field, after an answer was lost. */
  fill: (left: number) => void;
}

/**
 * For a form that counts the stock of a listing while customers buy it: what was added or taken off
 * is put onto what is left by now. After a lost answer the stock is read anew, and `fill` puts it into
 * the field, so that nothing is added twice.
 */
export function useRecount<Source>({ source, read, leftOf, fill }: Counted<Source>) {
  /** How many that reading found, if it came through; it holds until the page reads the listing. */
  const [anew, setAnew] = useState<{ after: Source | undefined; left?: number }>();
  const [mayBeSaved, setMayBeSaved] = useState(false);
  const left = anew?.after === source && anew ? anew.left : source && leftOf(source);

  function found(live: Source): void {
    setAnew({ after: source, left: leftOf(live) });
    fill(leftOf(live));
  }

  async function save<Saved>(work: (live: Source, count: Count) => Promise<Saved>): Promise<Saved> {
    const live = await read();
    if (left === undefined) {
      found(live);
      throw new Refused(
        '',
        'Your earlier change may have been saved. Check the number in stock before you save again.',
      );
    }
    const count: Count = (typed, before = left) => {
      const more = Number(typed.replaceAll(',', '')) - before;
      // Customers only take: somebody else has put the same goods in, or some came back.
      if (more > 0 && leftOf(live) > before) {
        found(live);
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
      return saved;
    } catch (error) {
      if (mayBeDone(error)) {
        setMayBeSaved(true);
        setAnew({ after: source });
        await read().then(found, () => undefined);
      }
      throw error;
    }
  }

  return { left, mayBeSaved, save };
}
