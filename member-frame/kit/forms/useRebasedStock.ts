import { useState } from 'react';
import { mayBeDone } from '@/utils/failure';
import { Refused } from '@/utils/reply';

/**
 * Returns the stock to save for a typed number. `before` is the stock that the member saw when
 * typing it.
 */
export type RebaseStock = (text: string, before?: number) => number;

export const MAY_BE_SAVED = 'Your change may have been saved.';

interface RebasedStockOptions<Source> {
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
 * the current stock, not to the number that the form was opened with. If the stock has changed after
 * a lost reply, puts it into the field, so that nothing is added twice.
 */
export function useRebasedStock<Source extends { updatedAt: string }>({
  source,
  read,
  leftOf,
  fill,
}: RebasedStockOptions<Source>) {
  /** What the next save counts from, until the page loads the listing again. */
  const [count, setCount] = useState<{ after: Source | undefined; left: number }>();
  /** The listing before a save whose reply was lost. */
  const [sourceBefore, setSourceBefore] = useState<Source>();
  const [mayBeSaved, setMayBeSaved] = useState(false);
  const left = count && count.after === source ? count.left : source && leftOf(source);

  // Customers may have bought as many as were added. Then only the time of the last change shows
  // that it was saved.
  const hasChanged = (latest: Source, before: Source) =>
    leftOf(latest) !== leftOf(before) || latest.updatedAt !== before.updatedAt;

  /** Makes the next save count from this number, which the field shows now. */
  const countFrom = (newLeft: number) => setCount({ after: source, left: newLeft });

  function showLatest(latest: Source): void {
    setSourceBefore(undefined);
    countFrom(leftOf(latest));
    fill(leftOf(latest));
  }

  async function save<Saved>(
    work: (latest: Source, rebaseStock: RebaseStock) => Promise<Saved>,
  ): Promise<Saved> {
    const latest = await read();
    if (sourceBefore && hasChanged(latest, sourceBefore)) {
      showLatest(latest);
      throw new Refused(
        '',
        'Your earlier change may have been saved. Check the number in stock before you save again.',
      );
    }
    const shownLeft = left ?? leftOf(latest);
    let newLeft = shownLeft;
    const rebaseStock: RebaseStock = (text, before = shownLeft) => {
      newLeft = Number(text.replaceAll(',', ''));
      const addedCount = newLeft - before;
      // If the stock has changed the same way, somebody else may have counted the same goods, or an
      // earlier save may have arrived late. Goods that are sold out need no second count.
      if (newLeft > 0 && addedCount * (leftOf(latest) - before) > 0) {
        showLatest(latest);
        throw new Refused(
          '',
          `There are ${leftOf(latest)} in stock now. Check the number before you save again.`,
        );
      }
      return Math.max(0, leftOf(latest) + addedCount);
    };
    try {
      const saved = await work(latest, rebaseStock);
      setMayBeSaved(false);
      setSourceBefore(undefined);
      // If the form stays open, the next save must not apply this change again.
      countFrom(newLeft);
      return saved;
    } catch (error) {
      if (mayBeDone(error)) {
        setMayBeSaved(true);
        setSourceBefore(latest);
        // If the stock hasn't changed, what was typed stays, so that it can be saved again.
        await read().then(
          (current) => hasChanged(current, latest) && showLatest(current),
          () => undefined,
        );
      }
      throw error;
    }
  }

  return { left, mayBeSaved, save, countFrom };
}
