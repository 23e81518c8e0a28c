import { useRef } from 'react';
import { Store, useStore } from '../../utils/store';
import type { AsyncState } from './useAsync';
import { useCached } from './useCached';

interface Row {
  id: string | number;
}

interface PageOf<T extends Row = Row> {
  rows: readonly T[];
  /** Whether there are more rows after these. */
  more: boolean;
}

/** Where a page begins. Some routes count pages, others rows. */
export interface PageStart {
  page: number;
  offset: number;
}

const START: PageStart = { page: 1, offset: 0 };

/** Tells whether a list has more rows, and loads them. */
export interface MorePages {
  more: boolean;
  loading: boolean;
  /**
   * Loads the next page, unless it is loading already. After a failure, loads the same page again.
   */
  load: () => void;
}

type Pages<Reply> = AsyncState<Reply> & { further: MorePages };

/**
 * Loads a list page by page. `data` is the first reply, with the rows of all pages so far. Like
 * `useCached`, it shows them all again when the member goes back.
 */
export function usePages<Reply extends PageOf>(
  name: string,
  read: (start: PageStart) => Promise<Reply>,
  inputs: readonly unknown[],
): Pages<Reply> {
  const fromStart = useRef(false);
  const list: AsyncState<PagedList<Reply>> = useCached(
    name,
    async () => {
      const before = fromStart.current ? undefined : list.data;
      fromStart.current = false;
      const first = await read(START);
      return before ? replaceFirstPage(before, first) : newList(first);
    },
    // biome-ignore lint/correctness/useExhaustiveDependencies: the caller names the inputs.
    inputs,
  );
  const fromFirstPage = (run: () => void) => () => {
    fromStart.current = true;
    run();
  };
  const state = {
    ...list,
    reload: fromFirstPage(list.reload),
    refresh: fromFirstPage(list.refresh),
  };
  return useFurther(state, read);
}

/**
 * The pages of a list. Each load of the first page creates a new store, so late replies to the old
 * list have no effect.
 */
type PagedList<Reply> = Store<{ whole: Reply; pages: number; loading: boolean }>;

const newList = <Reply>(whole: Reply, pages = 1): PagedList<Reply> =>
  new Store({ whole, pages, loading: false as boolean });

const NONE: PagedList<undefined> = newList(undefined);

function useFurther<Reply extends PageOf>(
  list: AsyncState<PagedList<Reply>>,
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
  list: PagedList<Reply>,
  read: (start: PageStart) => Promise<Reply>,
): Promise<void> {
  const current = list.get();
  const { whole, pages } = current;
  if (current.loading || !whole.more) return;
  list.set({ ...current, loading: true });
  try {
    const { rows, more } = await read({ page: pages + 1, offset: whole.rows.length });
    const longer = { ...whole, rows: joinRows(whole.rows, rows), more };
    list.set({ whole: longer, pages: pages + 1, loading: false });
  } catch {
    list.set(current);
  }
}

/**
 * Replaces the first page and keeps the later rows, which begin after the last row of the new page.
 */
function replaceFirstPage<Reply extends PageOf>(
  before: PagedList<Reply>,
  first: Reply,
): PagedList<Reply> {
  const { whole, pages } = before.get();
  const last = first.rows.at(-1)?.id;
  const index = whole.rows.findIndex(({ id }) => id === last);
  const rows = joinRows(first.rows, index < 0 ? [] : whole.rows.slice(index + 1));
  if (rows.length === first.rows.length) return newList(first);
  return newList<Reply>({ ...first, rows, more: whole.more }, pages);
}

/** Rows can move between the loads of two pages, so leave out those that are there already. */
function joinRows(rows: readonly Row[], later: readonly Row[]): readonly Row[] {
  const ids = new Set(rows.map(({ id }) => id));
  return [...rows, ...later.filter(({ id }) => !ids.has(id))];
}
