import {
  startTransition,
  useContext,
  useEffect,
  useEffectEvent,
  useReducer,
  useRef,
  useState,
} from 'react';
import { pageCache } from '../../services/pageCache';
import { Gone, logBug, messageOf } from '../../utils/failure';
import { sameItems } from '../../utils/same';
import { HistoryStep } from './historyStep';
import { useAppResume } from './useAppResume';

interface Loaded<T> {
  /** The last result. It stays after a failed reload. */
  data: T | undefined;
  loading: boolean;
  /** An error code or a sentence. `toMemberText` turns it into a text for the member. */
  error: string | undefined;
  refreshing: boolean;
  /** The last load failed, so the page shows older content. */
  outdated?: boolean;
  /** The last load failed, but the change before it worked. */
  followsSuccess?: boolean;
}

export interface AsyncState<T> extends Loaded<T> {
  /** Loads again and shows a spinner instead of the content. */
  reload: () => void;
  /** Loads again while the content stays, for pull-to-refresh. */
  refresh: () => void;
}

export interface Reading<T> extends AsyncState<T> {
  /** Loads again without a spinner, for pages that update automatically. */
  reloadQuietly: () => void;
}

interface AsyncOptions {
  /**
   * For loads that fill a form or start something: they never run again automatically. Other loads
   * do when an action was refused or its reply was lost, when the open page is opened again, and
   * when the member comes back to the app.
   */
  neverAgain?: boolean;
  /**
   * For forms: doesn't load again when the member comes back to the app, as they may have left it
   * to pick a photo.
   */
  isForm?: boolean;
  /** Keeps the earlier content if a load fails, and sets `outdated`. */
  staysShown?: boolean;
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

/** The cache of a load. */
interface LoadCache<T> {
  find: () => T | undefined;
  /** Called before each load. Returns a function that stores the result. */
  cacheLater: () => (data: T) => void;
  /** Returns what to show if the first load fails. */
  otherwise?: () => T;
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

type Spinner = 'loading' | 'refreshing';

/** One function for each load on the screen. It loads again if the load is part of `page` and failed. */
const retries = new Set<(page: object | undefined, spinner: Spinner) => void>();

/** What `useAsync` and `useCached` have in common. */
export function useLoad<T>(
  load: () => Promise<T>,
  inputs: readonly unknown[],
  cache?: LoadCache<T>,
  options: AsyncOptions = {},
): Reading<T> {
  const { neverAgain = false, isForm = false } = options;
  const staysShown = options.staysShown ?? cache !== undefined;
  // Unlike `useState`, this never applies a change before it is rendered.
  const [{ inputs: lastInputs, skippedCount, ...state }, setState] = useReducer(
    (previous: LoadState<T>, change: (previous: LoadState<T>) => LoadState<T>) => change(previous),
    undefined,
    () => firstState(inputs, cache?.find()),
  );
  const [requestNumber, requestLoad] = useReducer((count: number) => count + 1, 0);
  const nextLoad = useRef<LoadRequest>(undefined);
  const isReading = useRef(false);
  const step = useContext(HistoryStep);
  const automaticStep = neverAgain ? undefined : step;
  const lastStart = useRef({ step: automaticStep, inputs });
  const work = useEffectEvent(async () => (neverAgain ? load() : loadFresh(load)));
  const cacheLater = useEffectEvent(() => cache?.cacheLater());
  const getFallback = useEffectEvent(() => cache?.otherwise?.());
  // Cached content only belongs to the inputs it was loaded for.
  if (cache && !sameItems(lastInputs, inputs)) setState(() => firstState(inputs, cache.find()));

  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller names the inputs.
  useEffect(() => {
    let isCurrent = true;
    const cacheData = cacheLater();
    const isShownAgain =
      lastStart.current.step !== automaticStep && sameItems(lastStart.current.inputs, inputs);
    lastStart.current = { step: automaticStep, inputs };
    // Loads that the member didn't ask for show no spinner over existing content.
    const {
      spinner,
      isAutomatic = isShownAgain,
      followsSuccess = false,
    } = nextLoad.current ?? { spinner: cacheData || isShownAgain ? undefined : 'loading' };
    nextLoad.current = undefined;
    isReading.current = true;
    const applyOutcome = (outcome: (previous: LoadState<T>) => Partial<LoadState<T>>) => {
      if (isCurrent) isReading.current = false;
      const clearCount = pageCache.clearCount();
      startTransition(() => {
        if (!isCurrent) return;
        setState((previous) => {
          // Something was changed after the reply came, but before the page could show it.
          const isOld = !neverAgain && pageCache.clearCount() !== clearCount;
          if (isOld) return { ...previous, skippedCount: previous.skippedCount + 1 };
          return { ...previous, ...outcome(previous), loading: false, refreshing: false };
        });
      });
    };
    // Shows the real reason for the last failure, as this load isn't about that change any more.
    if (!followsSuccess) {
      setState((previous) =>
        previous.followsSuccess ? { ...previous, followsSuccess } : previous,
      );
    }
    if (spinner) {
      setState((previous) => {
        // Without data, a page that is only `refreshing` would look empty.
        const shownSpinner = previous.error && previous.data === undefined ? 'loading' : spinner;
        if (previous[shownSpinner] && !previous.error) return previous;
        return { ...previous, [shownSpinner]: true, error: undefined, outdated: false };
      });
    }
    work().then(
      (data) => {
        if (isCurrent) cacheData?.(data);
        applyOutcome(() => ({ data, inputs, ...NO_FAILURE }));
      },
      (error: unknown) => {
        logBug(error);
        if (error instanceof Gone) {
          return applyOutcome(() => ({ ...NO_FAILURE, data: undefined, error: error.message }));
        }
        const fallback = getFallback();
        applyOutcome((previous) => {
          // Data for other inputs is about something else, such as another shop.
          const data = sameItems(previous.inputs, inputs) ? previous.data : undefined;
          const available = data ?? fallback;
          return (staysShown || isAutomatic) && available !== undefined
            ? { data: available, outdated: true, followsSuccess }
            : { data, error: messageOf(error) || 'request_failed', followsSuccess };
        });
      },
    );
    return () => {
      isCurrent = false;
    };
  }, [requestNumber, automaticStep, ...inputs]);

  const startLoad = (request: LoadRequest) => {
    nextLoad.current = request;
    requestLoad();
  };
  const retry = useEffectEvent((page: object | undefined, spinner: Spinner) => {
    const hasFailed = state.error !== undefined || state.outdated;
    if (page !== step || !hasFailed || neverAgain || isReading.current) return;
    // Old content stays, as the member may be reading it or filling in a form.
    startLoad({ spinner: state.outdated ? 'refreshing' : spinner });
  });
  useEffect(() => {
    const retryThis: typeof retry = (...args) => retry(...args);
    retries.add(retryThis);
    return () => void retries.delete(retryThis);
  }, []);
  /** If the member tries this load again, other parts of the page that have failed load too. */
  const loadAgain = (spinner: Spinner) => {
    if (!isAfterSuccess) for (const retryOther of retries) retryOther(step, spinner);
    startLoad({ spinner, followsSuccess: isAfterSuccess });
  };
  const reloadAutomatically = useEffectEvent(() => {
    // If a reload was requested at the same moment, keep it: the member has to see if it fails.
    if (!neverAgain) startLoad(nextLoad.current ?? { isAutomatic: true });
  });
  useEffect(() => {
    // `invalidate` has already started a new load.
    if (skippedCount > 0 && !isReading.current) reloadAutomatically();
  }, [skippedCount]);
  useEffect(() => pageCache.onInvalidate(() => reloadAutomatically()), []);
  // Android's permission dialogs also count as leaving the app. If this load opened the dialog, it
  // is still running and needn't start again.
  useAppResume((awayMs) => {
    const isFresh = cache && awayMs < SHORT_ABSENCE_MS && !state.error && !state.outdated;
    if (!isForm && !isReading.current && !isFresh) reloadAutomatically();
  });
  return {
    ...state,
    error: state.error && state.followsSuccess ? RELOAD_FAILED : state.error,
    reload: () => loadAgain('loading'),
    refresh: () => loadAgain('refreshing'),
    reloadQuietly: () => startLoad({ isAutomatic: true, followsSuccess: isAfterSuccess }),
  };
}

/** After this many loads, the page shows what it has, even if the member keeps changing things. */
const MAX_LOADS = 4;

/**
 * Loads again if something was changed during the load, as the reply may be older than the change.
 */
export async function loadFresh<T>(load: () => Promise<T>): Promise<T> {
  for (let loadCount = 1; ; loadCount += 1) {
    const clearCount = pageCache.clearCount();
    const data = await load();
    if (pageCache.clearCount() === clearCount || loadCount === MAX_LOADS) return data;
  }
}

interface LoadRequest {
  /** Which spinner to show. */
  spinner?: Spinner;
  /** Started automatically: if it fails, the content stays. */
  isAutomatic?: boolean;
  /** Started because a change has worked. */
  followsSuccess?: boolean;
}

interface LoadState<T> extends Loaded<T> {
  /** The inputs that `data` was loaded for. */
  inputs: readonly unknown[];
  /** How many replies were out of date before the page could show them. */
  skippedCount: number;
}

const NO_FAILURE = { error: undefined, outdated: false, followsSuccess: false };

function firstState<T>(inputs: readonly unknown[], data?: T): LoadState<T> {
  return {
    inputs,
    skippedCount: 0,
    data,
    loading: data === undefined,
    error: undefined,
    refreshing: false,
  };
}

export interface Pull extends Pick<Loaded<unknown>, 'refreshing' | 'outdated' | 'followsSuccess'> {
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
