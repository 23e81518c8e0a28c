import { useContext, useEffect } from 'react';
import { pageCache } from '@/services/pageCache';
import { HistoryStep } from './historyStep';
import { type Reading, useLoad } from './useAsync';
import { useUniqueName } from './useUniqueName';

/**
 * `useAsync` for pages that mainly show content: a list, a shop, an article. When the member goes
 * back to the page, it shows its last content at once and loads it again in the background. If that
 * fails, the content stays. Each load of a page needs its own name.
 *
 * Never use this for anything that must not be old: forms, balances, buttons that pay or decide,
 * codes, quizzes, exams, payments, pages that update automatically, lists of blocked members.
 */
export function useCached<T>(
  name: string,
  load: () => Promise<T>,
  inputs: readonly unknown[],
  /** What to show instead of an error if the first load fails. */
  otherwise?: () => T,
): Reading<T> {
  const step = useContext(HistoryStep);
  useUniqueName(step, `"${name}"`, inputs);
  return useLoad(load, inputs, {
    find: () => step && (pageCache.find(step, name, inputs) as T | undefined),
    cacheLater: () => (step ? pageCache.cacheLater(step, name, inputs) : () => {}),
    otherwise,
  });
}

/** Keeps the scroll position of a page whose content is in a store instead of `useCached`. */
export function useCachedScroll(): void {
  const step = useContext(HistoryStep);
  useEffect(() => {
    if (step) pageCache.markCaching(step);
  }, [step]);
}
