import { useRef } from 'react';
import { Store, useStore } from '@/utils/store';
import type { AsyncState } from './useAsync';
import { useCached } from './useCached';

interface Row {
  id: string | number;
}

interface PageOf<T extends Row = Row> {
  rows: readonly T[];
  /** Whether there are more rows after these. */
  hasMore: boolean;
}

/** Where a page begins. Some routes count pages, others rows. */
export interface PageStart {
  page: number;
  offset: number;
}

const FIRST_PAGE: PageStart = { page: 1, offset: 0 };

/** Tells whether a list has more rows, and loads them. */
export interface MorePages {
  hasMore: boolean;
  loading: boolean;
  /**
   * Loads the next page, unless it is loading already. After a failure, loads the same page again.
   */
  load: () => void;
}

type Pages<Reply> = AsyncState<Reply> & { morePages: MorePages };

/**
 * Loads a list page by page. `data` is the first reply, with the rows of all pages so far. Like
 * `useCached`, it shows them all again when the member goes back.
 */
export function usePages<Reply extends PageOf>(
  name: string,
  read: (start: PageStart) => Promise<Reply>,
  inputs: readonly unknown[],
): Pages<Reply> {
  const isRestarting = useRef(false);
  const list: AsyncState<PagedList<Reply>> = useCached(
    name,
    async () => {
      const oldList = isRestarting.current ? undefined : list.data;
      isRestarting.current = false;
      const firstPage = await read(FIRST_PAGE);
      return oldList ? replaceFirstPage(oldList, firstPage) : newList(firstPage);
    },
    // biome-ignore lint/correctness/useExhaustiveDependencies: the caller names the inputs.
    inputs,
  );
  const fromFirstPage = (run: () => void) => () => {
    isRestarting.current = true;
    run();
  };
  const state = {
    ...list,
    reload: fromFirstPage(list.reload),
    refresh: fromFirstPage(list.refresh),
  };
  return useMorePages(state, read);
}

/**
 * The pages of a list. Each load of the first page creates a new store, so late replies to the old
 * list have no effect.
 */
type PagedList<Reply> = Store<{ allPages: Reply; pageCount: number; loading: boolean }>;

const newList = <Reply>(allPages: Reply, pageCount = 1): PagedList<Reply> =>
  new Store({ allPages, pageCount, loading: false as boolean });

const EMPTY_LIST: PagedList<undefined> = newList(undefined);

function useMorePages<Reply extends PageOf>(
  list: AsyncState<PagedList<Reply>>,
  read: (start: PageStart) => Promise<Reply>,
): Pages<Reply> {
  const { allPages, loading } = useStore<{ allPages: Reply | undefined; loading: boolean }>(
    list.data ?? EMPTY_LIST,
  );
  const morePages = {
    hasMore: allPages?.hasMore ?? false,
    loading,
    load: () => {
      if (list.data) void loadNextPage(list.data, read);
    },
  };
  return { ...list, data: allPages, morePages };
}

async function loadNextPage<Reply extends PageOf>(
  list: PagedList<Reply>,
  read: (start: PageStart) => Promise<Reply>,
): Promise<void> {
  const current = list.get();
  const { allPages, pageCount } = current;
  if (current.loading || !allPages.hasMore) return;
  list.set({ ...current, loading: true });
  try {
    const { rows, hasMore } = await read({
      page: pageCount + 1,
      offset: allPages.rows.length,
    });
    const newPages = { ...allPages, rows: joinRows(allPages.rows, rows), hasMore };
    list.set({ allPages: newPages, pageCount: pageCount + 1, loading: false });
  } catch {
    list.set(current);
  }
}

/**
 * Replaces the first page and keeps the later rows, which begin after the last row of the new page.
 */
function replaceFirstPage<Reply extends PageOf>(
  oldList: PagedList<Reply>,
  firstPage: Reply,
): PagedList<Reply> {
  const { allPages, pageCount } = oldList.get();
  const lastId = firstPage.rows.at(-1)?.id;
  const index = allPages.rows.findIndex(({ id }) => id === lastId);
  const rows = joinRows(firstPage.rows, index < 0 ? [] : allPages.rows.slice(index + 1));
  if (rows.length === firstPage.rows.length) return newList(firstPage);
  return newList<Reply>({ ...firstPage, rows, hasMore: allPages.hasMore }, pageCount);
}

/** Rows can move between the loads of two pages, so leave out those that are there already. */
function joinRows(rows: readonly Row[], laterRows: readonly Row[]): readonly Row[] {
  const ids = new Set(rows.map(({ id }) => id));
  return [...rows, ...laterRows.filter(({ id }) => !ids.has(id))];
}
