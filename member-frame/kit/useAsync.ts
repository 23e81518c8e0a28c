import { startTransition, useEffect, useEffectEvent, useReducer, useRef, useState } from 'react';
import { messageOf } from '../../utils/failure';

interface Loaded<T> {
  /** The last result; a later failure keeps it. */
  data: T | undefined;
  loading: boolean;
  /** A server's code or a sentence; `errorText` turns it into words for the member. */
  error: string | undefined;
  refreshing: boolean;
}

export interface AsyncState<T> extends Loaded<T> {
  /** Loads again behind the spinner. */
  reload: () => void;
  /** Loads again under the content, for a pull on the page. */
  refresh: () => void;
}

const AT_FIRST = { data: undefined, loading: true, error: undefined, refreshing: false };

/** Loads when the screen opens and when an input changes; only the newest answer counts. */
export function useAsync<T>(
  load: () => Promise<T>,
  inputs: readonly unknown[] = [],
): AsyncState<T> {
  const [state, setState] = useState<Loaded<T>>(AT_FIRST);
  const [asked, ask] = useReducer((count: number) => count + 1, 0);
  const pulled = useRef(false);
  const work = useEffectEvent(async () => load());

  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller names the inputs.
  useEffect(() => {
    let current = true;
    const mark = pulled.current ? 'refreshing' : 'loading';
    pulled.current = false;
    const settle = (outcome: Partial<Loaded<T>>) => {
      startTransition(() => {
        if (current) setState((now) => ({ ...now, ...outcome, loading: false, refreshing: false }));
      });
    };
    setState((now) => (now[mark] && !now.error ? now : { ...now, [mark]: true, error: undefined }));
    work().then(
      (data) => settle({ data }),
      (error: unknown) => settle({ error: messageOf(error) || 'request_failed' }),
    );
    return () => {
      current = false;
    };
  }, [asked, ...inputs]);

  const run = (byPull: boolean) => {
    pulled.current = byPull;
    ask();
  };
  return { ...state, reload: () => run(false), refresh: () => run(true) };
}

export interface Pull {
  refreshing: boolean;
  onRefresh: () => void;
}

/** What `Screen` needs to load these again when the page is pulled down. */
export function pulling(...loads: Pick<AsyncState<unknown>, 'refreshing' | 'refresh'>[]): Pull {
  return {
    refreshing: loads.some((load) => load.refreshing),
    onRefresh: () => {
      for (const load of loads) load.refresh();
    },
  };
}

/** The value once it has stayed the same for a while, for what is searched as it is typed. */
export function useDebounced<T>(value: T, ms = 300): T {
  const [settled, setSettled] = useState(value);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(() => value), ms);
    return () => clearTimeout(timer);
  }, [value, ms]);
  return settled;
}
