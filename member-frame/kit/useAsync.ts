import { useContext, useEffect, useEffectEvent, useState } from 'react';
import { pageCache } from '@/services/pageCache';
import { sameItems } from '@/utils/same';
import { HistoryStep } from './historyStep';
import { useAppResume } from './useAppResume';
import {
  type LoadCache,
  type LoadOptions,
  type LoadRequest,
  type LoadResult,
  type Spinner,
  useNewestLoad,
} from './useNewestLoad';

export interface AsyncState<T> extends LoadResult<T> {
  /** Loads again and shows a spinner instead of the content. */
  reload: () => void;
  /** Loads again while the content stays, for pull-to-refresh. */
  refresh: () => void;
}

export interface Reading<T> extends AsyncState<T> {
  /** Loads again without a spinner, for pages that update automatically. */
  reloadQuietly: () => void;
}

interface AsyncOptions extends LoadOptions {
  /**
   * For forms: doesn't load again when the member comes back to the app, as they may have left it
   * to pick a photo.
   */
  isForm?: boolean;
}

/**
 * Loads when the screen opens and when an input changes. Only the reply to the newest request
 * counts.
 */
export function useAsync<T>(
  load: () => Promise<T>,
  inputs: readonly unknown[],
  options?: AsyncOptions,
): Reading<T> {
  return useLoad(load, inputs, undefined, options);
}

/**
 * After an absence shorter than this, cached pages don't load again: the member may only have
 * picked a photo or read a message, and mobile data is expensive.
 */
const SHORT_ABSENCE_MS = 60_000;

/** Shown if a page can't load again after a change that worked. */
export const RELOAD_FAILED = 'That worked, but this page couldn’t load again.';

let isAfterSuccess = false;

/**
 * Runs `callback` after a change has worked. If a load that starts in it fails, the page says that
 * the change worked, or members would make it again. `useAction` does this for `onDone`.
 */
export function afterSuccess(callback: () => void): void {
  isAfterSuccess = true;
  try {
    callback();
  } finally {
    isAfterSuccess = false;
  }
}

/** One function for each load on the screen. It loads again if the load is part of `page` and failed. */
const retries = new Set<(page: object | undefined, spinner: Spinner) => void>();

interface PageRequest extends LoadRequest {
  /** Both are filled in when the page renders, as they may change together with the request. */
  inputs?: readonly unknown[];
  step?: object;
}

/** What `useAsync` and `useCached` have in common: decides when a page loads again. */
export function useLoad<T>(
  load: () => Promise<T>,
  inputs: readonly unknown[],
  cache?: LoadCache<T>,
  options: AsyncOptions = {},
): Reading<T> {
  const { neverAgain = false, isForm = false } = options;
  const step = useContext(HistoryStep);
  // Each new object starts a load once the page has rendered.
  const [request, requestLoad] = useState<PageRequest>({ inputs, step });
  const { loaded, isRunning, isReplyOld } = useNewestLoad(load, inputs, request, cache, options);
  const hasFailed = loaded.error !== undefined || loaded.outdated;

  const isOpenedAgain = request.step !== step && !neverAgain;
  if (!request.inputs) {
    requestLoad({ ...request, inputs, step });
  } else if (!sameItems(request.inputs, inputs)) {
    // A cached load shows a spinner itself if it has no content for these inputs.
    requestLoad({ inputs, step, spinner: cache ? undefined : 'loading' });
  } else if (isOpenedAgain || isReplyOld) {
    requestLoad({ inputs, step });
  }

  const reloadAutomatically = useEffectEvent(() => {
    // If a reload was requested at the same moment, keep it: the member has to see if it fails.
    if (!neverAgain) requestLoad((previous) => (previous.inputs ? {} : previous));
  });
  useEffect(() => pageCache.onInvalidate(() => reloadAutomatically()), []);
  // Android's permission dialogs also count as leaving the app. If this load opened the dialog, it
  // is still running and needn't start again.
  useAppResume((awayMs) => {
    const isFresh = cache && awayMs < SHORT_ABSENCE_MS && !hasFailed;
    if (!isForm && !isRunning() && !isFresh) reloadAutomatically();
  });

  const retry = useEffectEvent((page: object | undefined, spinner: Spinner) => {
    if (page !== step || !hasFailed || neverAgain || isRunning()) return;
    // Old content stays, as the member may be reading it or filling in a form.
    requestLoad({ spinner: loaded.outdated ? 'refreshing' : spinner });
  });
  useEffect(() => {
    const retryThis: typeof retry = (...args) => retry(...args);
    retries.add(retryThis);
    return () => void retries.delete(retryThis);
  }, []);
  /** If the member tries this load again, other parts of the page that have failed load too. */
  const loadAgain = (spinner: Spinner) => {
    if (!isAfterSuccess) for (const retryOther of retries) retryOther(step, spinner);
    requestLoad({ spinner, followsSuccess: isAfterSuccess });
  };
  return {
    ...loaded,
    error: loaded.error && loaded.followsSuccess ? RELOAD_FAILED : loaded.error,
    reload: () => loadAgain('loading'),
    refresh: () => loadAgain('refreshing'),
    reloadQuietly: () => requestLoad({ followsSuccess: isAfterSuccess }),
  };
}

export interface Pull
  extends Pick<LoadResult<unknown>, 'refreshing' | 'outdated' | 'followsSuccess'> {
  onRefresh: () => void;
}

/** Returns the `refresh` prop of `Screen`: pulling the page down loads all of these again. */
export function pullToRefresh(
  ...loads: Pick<AsyncState<unknown>, 'refreshing' | 'refresh' | 'outdated' | 'followsSuccess'>[]
): Pull {
  return {
    refreshing: loads.some((load) => load.refreshing),
    outdated: loads.some((load) => load.outdated),
    followsSuccess: loads.some((load) => load.followsSuccess),
    onRefresh: () => {
      for (const load of loads) load.refresh();
    },
  };
}

/**
 * Returns `first` with a `reload` that also reloads the others. For pages that show nothing without
 * `first`.
 */
export const reloadTogether = <T>(first: AsyncState<T>, ...others: AsyncState<unknown>[]) => ({
  ...first,
  reload: () => {
    for (const load of [first, ...others]) load.reload();
  },
});

/**
 * Returns the value once it hasn't changed for `ms`, for searches that run while the member types.
 */
export function useDebounced<T>(value: T, ms = 300): T {
  const [settledValue, setSettledValue] = useState(value);
  useEffect(() => {
    const timer = setTimeout(() => setSettledValue(() => value), ms);
    return () => clearTimeout(timer);
  }, [value, ms]);
  return settledValue;
}
