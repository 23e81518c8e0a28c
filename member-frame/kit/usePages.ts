import { useRef } from 'react';
import { Store, useStore } from '../../utils/store';
import type { AsyncState } from './useAsync';
import { useCached } from './useCached';

interface Row {
  id: string | number;
}

interface PageOf<T extends Row = Row> {
  rows: readonly T[];
  /** Whether others come after these. */
  more: boolean;
}

/** Where a page begins, for either way in which servers count. */
export interface PageStart {
  page: number;
  offset: number;
}

const START: PageStart = { page: 1, offset: 0 };

/** How a list goes on after the rows that are there. */
export interface Further {
  more: boolean;
  loading: boolean;
  /** Asks for the next page, once at a time. After a failure it asks for the same one again. */
  load: () => void;
}

type Pages<Reply> = AsyncState<Reply> & { further: Further };

/**
 * A list that comes in pages: `data` is the first reply, with the rows of all pages so far. As
 * `useCached` it shows them all to members who come back.
 */
export function usePages<Reply extends PageOf>(
  name: string,
  read: (start: PageStart) => Promise<Reply>,
  inputs: readonly unknown[],
): Pages<Reply> {
  const fromStart = useRef(false);
  const list: AsyncState<Line<Reply>> = useCached(
    name,
    async () => {
      const before = fromStart.current ? undefined : list.data;
      fromStart.current = false;
      const first = await read(START);
      return before ? renewed(before, first) : lineOf(first);
    },
    // biome-ignore lint/correctness/useExhaustiveDependencies: the caller names the inputs.
    inputs,
  );
  const anew = (run: () => void) => () => {
    fromStart.current = true;
    run();
  };
  const state = { ...list, reload: anew(list.reload), refresh: anew(list.refresh) };
  return useFurther(state, read);
}

/** One run of a list from its first page on. Late answers to an earlier run reach nobody. */
type Line<Reply> = Store<{ whole: Reply; pages: number; loading: boolean }>;

const lineOf = <Reply>(whole: Reply, pages = 1): Line<Reply> =>
  new Store({ whole, pages, loading: false as boolean });

const NONE: Line<undefined> = lineOf(undefined);

function useFurther<Reply extends PageOf>(
  list: AsyncState<Line<Reply>>,
  read: (start: PageStart) => Promise<Reply>,
): Pages<Reply> {
  const { whole, loading } = useStore<{ whole: Reply | undefined; loading: boolean }>(
    list.data ?? NONE,
  );
  const further = {
    more: whole?.more ?? false,
    loading,
    load: () => {
      if (list.data) void readOn(list.data, read);
    },
  };
  return { ...list, data: whole, further };
}

async function readOn<Reply extends PageOf>(
  line: Line<Reply>,
  read: (start: PageStart) => Promise<Reply>,
): Promise<void> {
  const now = line.get();
  const { whole, pages } = now;
  if (now.loading || !whole.more) return;
  line.set({ ...now, loading: true });
  try {
    const { rows, more } = await read({ page: pages + 1, offset: whole.rows.length });
    const longer = { ...whole, rows: joined(whole.rows, rows), more };
    line.set({ whole: longer, pages: pages + 1, loading: false });
  } catch {
    line.set(now);
  }
}

/** A new first page in front of the rows that came later: they begin after its last one. */
function renewed<Reply extends PageOf>(before: Line<Reply>, first: Reply): Line<Reply> {
  const { whole, pages } = before.get();
  const last = first.rows.at(-1)?.id;
  const place = whole.rows.findIndex(({ id }) => id === last);
  const rows = joined(first.rows, place < 0 ? [] : whole.rows.slice(place + 1));
  if (rows.length === first.rows.length) return lineOf(first);
  return lineOf<Reply>({ ...first, rows, more: whole.more }, pages);
}

/** Rows move between the reads of two pages: none shows twice. */
function joined(rows: readonly Row[], later: readonly Row[]): readonly Row[] {
  const known = new Set(rows.map(({ id }) => id));
  return [...rows, ...later.filter(({ id }) => !known.has(id))];
}
