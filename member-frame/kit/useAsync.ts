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
import { useReturn } from './useReturn';

interface Loaded<T> {
  /** The last result; a later failure keeps it. */
  data: T | undefined;
  loading: boolean;
  /** A server's code or a sentence; `errorText` turns it into words for the member. */
  error: string | undefined;
  refreshing: boolean;
  /** The last read failed, and the content of an earlier one goes on showing. */
  outdated?: boolean;
}

export interface AsyncState<T> extends Loaded<T> {
  /** Loads again behind the spinner. */
  reload: () => void;
  /** Loads again under the content, for a pull on the page. */
  refresh: () => void;
}

export interface Reading<T> extends AsyncState<T> {
  /** Loads again without a sign, for a page that does so by itself. */
  look: () => void;
}

interface AsyncOptions {
  /**
   * Never read again by itself, for what fills a form anew or starts something. Anything else is
   * read again when an action was refused or its answer lost, when the page on show is opened once
   * more, and when the member comes back to the app.
   */
  neverAgain?: boolean;
  /** It fills a form, in which whoever comes back to the app with a photo finds what they left. */
  isForm?: boolean;
  /** A read that fails leaves what an earlier one brought, which then is `outdated`. */
  staysShown?: boolean;
}

/** Loads when the screen opens and when an input changes; only the newest answer counts. */
export function useAsync<T>(
  load: () => Promise<T>,
  inputs: readonly unknown[],
  options?: AsyncOptions,
): Reading<T> {
  return useLoad(load, inputs, undefined, options);
}

/** Where a load finds what it showed earlier, and leaves what it reads. */
interface Shelf<T> {
  find: () => T | undefined;
  /** Asked for before each read, and handed its result. */
  slot: () => (data: T) => void;
  /** What shows while nothing could be read yet. */
  otherwise?: () => T;
}

/** Members who picked a photo or read a message pay for no second read of what a page may keep. */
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
  const [{ inputs: before, ...state }, setState] = useState(() => atFirst(inputs, shelf?.find()));
  const [asked, ask] = useReducer((count: number) => count + 1, 0);
  const wanted = useRef<How>(undefined);
  const isReading = useRef(false);
  const step = useContext(HistoryStep);
  const place = neverAgain ? undefined : step;
  const last = useRef({ place, inputs });
  const work = useEffectEvent(async () => (neverAgain ? load() : upToDate(load)));
  const slot = useEffectEvent(() => shelf?.slot());
  const otherwise = useEffectEvent(() => shelf?.otherwise?.());
  // Earlier content is for the same inputs alone.
  if (shelf && !sameItems(before, inputs)) setState(atFirst(inputs, shelf.find()));

  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller names the inputs.
  useEffect(() => {
    let current = true;
    const fill = slot();
    const isOnShow = last.current.place !== place && sameItems(last.current.inputs, inputs);
    last.current = { place, inputs };
    // Behind content that is kept or on show, a read that nobody asked for goes unseen.
    const { mark, unasked = isOnShow } = wanted.current ?? {
      mark: fill || isOnShow ? undefined : 'loading',
    };
    wanted.current = undefined;
    isReading.current = true;
    const settle = (outcome: (now: Held<T>) => Partial<Held<T>>) => {
      if (current) isReading.current = false;
      startTransition(() => {
        if (!current) return;
        setState((now) => ({ ...now, ...outcome(now), loading: false, refreshing: false }));
      });
    };
    if (mark) {
      setState((now) => {
        // A page that shows nothing yet would say that there is nothing.
        const sign = now.error && now.data === undefined ? 'loading' : mark;
        if (now[sign] && !now.error) return now;
        return { ...now, [sign]: true, error: undefined, outdated: false };
      });
    }
    work().then(
      (data) => {
        if (current) fill?.(data);
        settle(() => ({ data, inputs, error: undefined, outdated: false }));
      },
      (error: unknown) => {
        logBug(error);
        if (error instanceof Gone) return settle(() => ({ data: undefined, error: error.message }));
        const spare = otherwise();
        settle((now) => {
          // What was read for other inputs is about something else.
          const data = sameItems(now.inputs, inputs) ? now.data : undefined;
          const shown = data ?? spare;
          return (staysShown || unasked) && shown !== undefined
            ? { data: shown, outdated: true }
            : { data, error: messageOf(error) || 'request_failed' };
        });
      },
    );
    return () => {
      current = false;
    };
  }, [asked, place, ...inputs]);

  const run = (how: How) => {
    wanted.current = how;
    ask();
  };
  const look = useEffectEvent(() => {
    // A page that has just asked by itself wants to hear of a failure too.
    if (!neverAgain) run(wanted.current ?? { unasked: true });
  });
  useEffect(() => pageCache.onDoubt(() => look()), []);
  // Members who answer what the read itself had Android ask, such as for their place, come back as
  // well.
  useReturn((awayMs) => {
    const isGood = shelf && awayMs < SHORT_MS && !state.error && !state.outdated;
    if (!isForm && !isReading.current && !isGood) look();
  });
  return {
    ...state,
    reload: () => run({ mark: 'loading' }),
    refresh: () => run({ mark: 'refreshing' }),
    look: () => run({ unasked: true }),
  };
}

/** Enough for a member who goes on changing things; the page still comes up. */
const MOST_READS = 4;

/** Reads again when something was changed meanwhile: the answer may be from before. */
export async function upToDate<T>(load: () => Promise<T>): Promise<T> {
  for (let reads = 1; ; reads += 1) {
    const before = pageCache.drops();
    const data = await load();
    if (pageCache.drops() === before || reads === MOST_READS) return data;
  }
}

interface How {
  /** The sign that shows meanwhile. */
  mark?: 'loading' | 'refreshing';
  /** Nobody asked for it: the content stays when it fails. */
  unasked?: boolean;
}

interface Held<T> extends Loaded<T> {
  /** Those that the data was read for. */
  inputs: readonly unknown[];
}

function atFirst<T>(inputs: readonly unknown[], data?: T): Held<T> {
  return { inputs, data, loading: data === undefined, error: undefined, refreshing: false };
}

export interface Pull {
  refreshing: boolean;
  onRefresh: () => void;
  /** What shows is older than the last attempt to read it. */
  outdated?: boolean;
}

/** What `Screen` needs to load these again when the page is pulled down. */
export function pulling(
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

/** Stands for a page that shows none of the others without it: all are tried again with it. */
export const leading = <T>(first: AsyncState<T>, ...others: AsyncState<unknown>[]) => ({
  ...first,
  reload: () => {
    for (const load of [first, ...others]) load.reload();
  },
});

/** The value once it has stayed the same for a while, for what is searched as it is typed. */
export function useDebounced<T>(value: T, ms = 300): T {
  const [settled, setSettled] = useState(value);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(() => value), ms);
    return () => clearTimeout(timer);
  }, [value, ms]);
  return settled;
}
