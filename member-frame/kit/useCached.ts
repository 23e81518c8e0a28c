import { useContext, useEffect } from 'react';
import { pageCache } from '../../services/pageCache';
import { HistoryStep } from './historyStep';
import { type Reading, useLoad } from './useAsync';
import { useOwnName } from './useOwnName';

/**
 * `useAsync` for pages that mainly show what they read: a list, a shop, an article. On the way back
 * its last content shows at once, and it is read again behind that; when this fails, the content
 * stays. Each load of a page has a name of its own.
 *
 * Never for what must not be old: forms, balances, buttons that pay or decide, codes, quizzes,
 * exams, payments, pages that go on by themselves, lists of blocked members.
 */
export function useCached<T>(
  name: string,
  load: () => Promise<T>,
  inputs: readonly unknown[],
  /** What shows in place of an error while nothing could be read yet. */
  otherwise?: () => T,
): Reading<T> {
  const step = useContext(HistoryStep);
  useOwnName(step, `"${name}"`, inputs);
  return useLoad(load, inputs, {
    find: () => step && (pageCache.find(step, name, inputs) as T | undefined),
    slot: () => (step ? pageCache.slot(step, name, inputs) : () => {}),
    otherwise,
  });
}

/** For a page that shows a store which outlives it: who comes back finds their place in it. */
export function useCachedPlace(): void {
  const step = useContext(HistoryStep);
  useEffect(() => {
    if (step) pageCache.stays(step);
  }, [step]);
}
