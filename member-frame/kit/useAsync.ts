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
  /** An error code or a sentence. `inWords` turns it into a text for the member. */
  error: string | undefined;
  refreshing: boolean;
  /** The last load failed, so the page shows older content. */
  outdated?: boolean;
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
interface Shelf<T> {
  find: () => T | undefined;
  /** Called before each load. Returns a function that stores the result. */
  slot: () => (data: T) => void;
  /** Returns what to show if the first load fails. */
  otherwise?: () => T;
}

/**
 * After an absence shorter than this, cached pages don't load again: the member may only have
 * picked a photo or read a message, and mobile data is expensive.
 */
const SHORT_MS = 60_000;

/** What `useAsync` and `useCached` have in common. */
export function useLoad<T>(
  load: () => Promise<T>,
  inputs: readonly unknown[],
  shelf?: Shelf<T>,
  options: AsyncOptions = {},
): Reading<T> {
  const { neverAgain = false, isForm = false } = options;
  const staysShown = options.staysShown ?? shelf !== undefined;
  // Unlike `useState`, this never applies a change before it is rendered.
  const [{ inputs: before, skipped, ...state }, setState] = useReducer(
    (previous: LoadState<T>, change: (previous: LoadState<T>) => LoadState<T>) => change(previous),
    undefined,
    () => atFirst(inputs, shelf?.find()),
  );
  const [requests, request] = useReducer((count: number) => count + 1, 0);
  const nextLoad = useRef<How>(undefined);
  const isReading = useRef(false);
  const step = useContext(HistoryStep);
  const place = neverAgain ? undefined : step;
  const last = useRef({ place, inputs });
  const work = useEffectEvent(async () => (neverAgain ? load() : loadFresh(load)));
  const slot = useEffectEvent(() => shelf?.slot());
  const otherwise = useEffectEvent(() => shelf?.otherwise?.());
  // Cached content only belongs to the inputs it was loaded for.
  if (shelf && !sameItems(before, inputs)) setState(() => atFirst(inputs, shelf.find()));

  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller names the inputs.
  useEffect(() => {
    let isCurrent = true;
    const fill = slot();
    const isOnShow = last.current.place !== place && sameItems(last.current.inputs, inputs);
    last.current = { place, inputs };
    // Loads that the member didn't ask for show no spinner over existing content.
    const { mark, unasked = isOnShow } = nextLoad.current ?? {
      mark: fill || isOnShow ? undefined : 'loading',
    };
    nextLoad.current = undefined;
    isReading.current = true;
    const settle = (outcome: (previous: LoadState<T>) => Partial<LoadState<T>>) => {
      if (isCurrent) isReading.current = false;
      const clears = pageCache.clears();
      startTransition(() => {
        if (!isCurrent) return;
        setState((previous) => {
          // Something was changed after the reply came, but before the page could show it.
          const isOld = !neverAgain && pageCache.clears() !== clears;
          if (isOld) return { ...previous, skipped: previous.skipped + 1 };
          return { ...previous, ...outcome(previous), loading: false, refreshing: false };
        });
      });
    };
    if (mark) {
      setState((previous) => {
        // Without data, a page that is only `refreshing` would look empty.
        const sign = previous.error && previous.data === undefined ? 'loading' : mark;
        if (previous[sign] && !previous.error) return previous;
        return { ...previous, [sign]: true, error: undefined, outdated: false };
      });
    }
    work().then(
      (data) => {
        if (isCurrent) fill?.(data);
        settle(() => ({ data, inputs, error: undefined, outdated: false }));
      },
      (error: unknown) => {
        logBug(error);
        if (error instanceof Gone) {
          return settle(() => ({ data: undefined, error: error.message, outdated: false }));
        }
        const spare = otherwise();
        settle((previous) => {
          // Data for other inputs is about something else, such as another shop.
          const data = sameItems(previous.inputs, inputs) ? previous.data : undefined;
          const available = data ?? spare;
          return (staysShown || unasked) && available !== undefined
            ? { data: available, outdated: true }
            : { data, error: messageOf(error) || 'request_failed' };
        });
      },
    );
    return () => {
      isCurrent = false;
    };
  }, [requests, place, ...inputs]);

  const run = (how: How) => {
    nextLoad.current = how;
    request();
  };
  const reloadUnasked = useEffectEvent(() => {
    // If a reload was requested at the same moment, keep it: the member has to see if it fails.
    if (!neverAgain) run(nextLoad.current ?? { unasked: true });
  });
  useEffect(() => {
    // `invalidate` has already started a new load.
    if (skipped > 0 && !isReading.current) reloadUnasked();
  }, [skipped]);
  useEffect(() => pageCache.onInvalidate(() => reloadUnasked()), []);
  // Android's permission dialogs also count as leaving the app. If this load opened the dialog, it
  // is still running and needn't start again.
  useAppResume((awayMs) => {
    const isGood = shelf && awayMs < SHORT_MS && !state.error && !state.outdated;
    if (!isForm && !isReading.current && !isGood) reloadUnasked();
  });
  return {
    ...state,
    reload: () => run({ mark: 'loading' }),
    refresh: () => run({ mark: 'refreshing' }),
    reloadQuietly: () => run({ unasked: true }),
  };
}

/** After this many loads, the page shows what it has, even if the member keeps changing things. */
const MOST_READS = 4;

/**
 * Loads again if something was changed during the load, as the reply may be older than the change.
 */
export async function loadFresh<T>(load: () => Promise<T>): Promise<T> {
  for (let reads = 1; ; reads += 1) {
    const before = pageCache.clears();
    const data = await load();
    if (pageCache.clears() === before || reads === MOST_READS) return data;
  }
}

interface How {
  /** Which spinner to show. */
  mark?: 'loading' | 'refreshing';
  /** Started automatically: if it fails, the content stays. */
  unasked?: boolean;
}

interface LoadState<T> extends Loaded<T> {
  /** The inputs that `data` was loaded for. */
  inputs: readonly unknown[];
  /** How many replies were out of date before the page could show them. */
  skipped: number;
}

function atFirst<T>(inputs: readonly unknown[], data?: T): LoadState<T> {
  return {
    inputs,
    skipped: 0,
    data,
    loading: data === undefined,
    error: undefined,
    refreshing: false,
  };
}

export interface Pull {
  refreshing: boolean;
  onRefresh: () => void;
  /** The last load failed, so the page shows older content. */
  outdated?: boolean;
}

/** Returns the `refresh` prop of `Screen`: pulling the page down loads all of these again. */
export function pullToRefresh(
  ...loads: Pick<AsyncState<unknown>, 'refreshing' | 'refresh' | 'outdated'>[]
): Pull {
  return {
    refreshing: loads.some((load) => load.refreshing),
    outdated: loads.some((load) => load.outdated),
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
  const [settled, setSettled] = useState(value);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(() => value), ms);
    return () => clearTimeout(timer);
  }, [value, ms]);
  return settled;
}
