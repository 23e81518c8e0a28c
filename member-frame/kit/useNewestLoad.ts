import { startTransition, useEffect, useEffectEvent, useReducer, useRef } from 'react';
import { pageCache } from '@/services/pageCache';
import { Gone, logBug, messageOf } from '@/utils/failure';
import { sameItems } from '@/utils/same';

export interface LoadResult<T> {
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

export type Spinner = 'loading' | 'refreshing';

export interface LoadRequest {
  /** Without one, the member isn't waiting for this load: if it fails, the old content stays. */
  spinner?: Spinner;
  /** Started because a change has worked. */
  followsSuccess?: boolean;
}

export interface LoadCache<T> {
  find: () => T | undefined;
  /** Called before each load. Returns a function that stores the result. */
  cacheLater: () => (data: T) => void;
  /** Returns what to show if the first load fails. */
  otherwise?: () => T;
}

export interface LoadOptions {
  /**
   * For loads that fill a form or start something: they never run again automatically. Other loads
   * do when an action was refused or its reply was lost, when the open page is opened again, and
   * when the member comes back to the app.
   */
  neverAgain?: boolean;
  /** Keeps the earlier content if a load fails, and sets `outdated`. */
  staysShown?: boolean;
}

interface LoadState<T> extends LoadResult<T> {
  /** The inputs that `data` was loaded for. */
  inputs: readonly unknown[];
  /** A request whose reply was out of date before the page could show it. */
  skippedRequest?: LoadRequest;
}

const NO_FAILURE = { error: undefined, outdated: false, followsSuccess: false };

/** Loads once for each new `request`. Only the reply to the newest one counts. */
export function useNewestLoad<T>(
  load: () => Promise<T>,
  inputs: readonly unknown[],
  request: LoadRequest,
  cache?: LoadCache<T>,
  options: LoadOptions = {},
) {
  const { neverAgain = false } = options;
  const staysShown = options.staysShown ?? cache !== undefined;
  // Unlike `useState`, this never applies a change before it is rendered.
  const [lastState, setState] = useReducer(
    (previous: LoadState<T>, change: (previous: LoadState<T>) => LoadState<T>) => change(previous),
    undefined,
    () => firstState(inputs, cache?.find()),
  );
  // Cached content only belongs to the inputs it was loaded for. This render already uses the new
  // state. Otherwise, a load that depends on this one would alternate between the two, and could
  // start again and again.
  const isForOthers = cache && !sameItems(lastState.inputs, inputs);
  const state = isForOthers ? firstState(inputs, cache.find()) : lastState;
  if (isForOthers) setState(() => state);
  const { inputs: _, skippedRequest, ...loaded } = state;
  /** Undefined once its reply has come. */
  const runningRequest = useRef<LoadRequest>(undefined);

  /** Shows the result of the load. */
  function finish(outcome: (previous: LoadState<T>) => Partial<LoadState<T>>) {
    runningRequest.current = undefined;
    const clearCount = pageCache.clearCount();
    startTransition(() =>
      setState((previous) => {
        // Something was changed after the reply came, but before the page could show it.
        const isOld = !neverAgain && pageCache.clearCount() !== clearCount;
        if (isOld) return { ...previous, skippedRequest: request };
        return { ...previous, ...outcome(previous), loading: false, refreshing: false };
      }),
    );
  }

  const start = useEffectEvent(() => {
    const { spinner, followsSuccess = false } = request;
    const isNewest = () => runningRequest.current === request;
    const cacheData = cache?.cacheLater();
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
        return { ...previous, [shownSpinner]: true, error: undefined, outdated: false };
      });
    }

    const work = async () => (neverAgain ? load() : loadFresh(load));
    work().then(
      (data) => {
        if (!isNewest()) return;
        cacheData?.(data);
        finish(() => ({ data, inputs, ...NO_FAILURE }));
      },
      (error: unknown) => {
        logBug(error);
        if (!isNewest()) return;
        const fallback = cache?.otherwise?.();
        finish((previous) => {
          if (error instanceof Gone) {
            return { ...NO_FAILURE, data: undefined, error: error.message };
          }
          // Data for other inputs is about something else, such as another shop.
          const data = sameItems(previous.inputs, inputs) ? previous.data : undefined;
          const content = data ?? fallback;
          return (staysShown || !spinner) && content !== undefined
            ? { data: content, outdated: true, followsSuccess }
            : { data, error: messageOf(error) || 'request_failed', followsSuccess };
        });
      },
    );
  });

  useEffect(() => {
    runningRequest.current = request;
    start();
    return () => {
      runningRequest.current = undefined;
    };
  }, [request]);

  return {
    loaded,
    isRunning: () => runningRequest.current !== undefined,
    isReplyOld: skippedRequest === request,
  };
}

function firstState<T>(inputs: readonly unknown[], data?: T): LoadState<T> {
  return { inputs, data, loading: data === undefined, error: undefined, refreshing: false };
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
