/*
 * Checks when `useAsync` loads again, which reply it accepts and what the page shows meanwhile.
 * Most tests take a `load` from `renderLoads` whose promises stay open until the test settles them
 * by number, so replies can come late, out of order or as failures. The numbers follow the order
 * of the calls: 0 is the load on opening, and each further load takes the next one. The last group
 * tests `useDebounced` with fake timers.
 */
import { act, renderHook } from '@testing-library/react-native';
import { pageCache } from '@/services/pageCache';
import { comeBack } from '@/services/testing/comeBack';
import { HistoryStep } from './historyStep';
import { useAction } from './useAction';
import { pullToRefresh, RELOAD_FAILED, useAsync, useDebounced } from './useAsync';

/** Loads that the test settles itself, in any order. */
function renderLoads() {
  const requests: { done: (value: string) => void; fail: (error: unknown) => void }[] = [];
  const load = jest.fn(
    (_word?: string) => new Promise<string>((done, fail) => requests.push({ done, fail })),
  );
  // Async `act` lets the promise callbacks and the render that follows finish before the next
  // expectation. An index with no request does nothing, so a missing load shows up in the
  // expectation after it.
  const settle = (index: number, outcome: 'done' | 'fail', value: unknown) =>
    act(async () => requests[index]?.[outcome](value as string));
  return {
    load,
    answer: (index: number, value: string) => settle(index, 'done', value),
    fail: (index: number, error: unknown) => settle(index, 'fail', error),
  };
}

const start = jest.fn(async () => 'begun');

describe('useAsync', () => {
  it('ignores replies and failures for inputs that have changed since', async () => {
    const { load, answer, fail } = renderLoads();
    const { result, rerender } = renderHook(
      ({ word }: { word: string }) => useAsync(() => load(word), [word]),
      {
        initialProps: { word: 'ca' },
      },
    );
    rerender({ word: 'cak' });
    rerender({ word: 'cake' });
    await answer(0, 'cars');
    await fail(1, new Error('Connection lost.'));
    expect(result.current).toMatchObject({ data: undefined, loading: true, error: undefined });
    await answer(2, 'cakes');
    expect(result.current).toMatchObject({ data: 'cakes', loading: false });
    // A new array with an equal word isn't a changed input, as `sameItems` compares the items. So
    // the count stays at 3: 'ca', 'cak' and 'cake'.
    rerender({ word: 'cake' });
    expect(load).toHaveBeenCalledTimes(3);
  });

  it('clears the data of earlier inputs when a load fails', async () => {
    const { load, answer, fail } = renderLoads();
    const { result, rerender } = renderHook(
      ({ id }: { id: string }) => useAsync(() => load(id), [id]),
      { initialProps: { id: '7' } },
    );
    await answer(0, 'the seventh');
    rerender({ id: '8' });
    expect(result.current.loading).toBe(true);
    // If 'the seventh' stayed here, the page for 8 would show the content of 7 next to the error.
    await fail(1, new Error('Connection lost.'));
    expect(result.current).toMatchObject({ data: undefined, error: 'Connection lost.' });
  });

  it('uses the `load` function of the latest render', async () => {
    const { result, rerender } = renderHook(
      // biome-ignore lint/correctness/useExhaustiveDependencies: only `refresh` loads again here
      ({ name }: { name: string }) => useAsync(async () => name, []),
      {
        initialProps: { name: 'first' },
      },
    );
    await act(async () => {});
    // The inputs are empty, so a new name alone starts no load. Only `refresh` does, and it must
    // not call the closure of the first render.
    rerender({ name: 'second' });
    await act(async () => result.current.refresh());
    expect(result.current.data).toBe('second');
  });

  it('keeps the content during pull-to-refresh, and if that fails', async () => {
    const { load, answer, fail } = renderLoads();
    const { result } = renderHook(() => useAsync(load, []));
    await answer(0, 'orders');
    act(() => pullToRefresh(result.current).onRefresh());
    expect(result.current).toMatchObject({ data: 'orders', loading: false, refreshing: true });
    // The member asked for this load, so the failure is reported as an error, yet 'orders' stays
    // readable. After an automatic load the same failure would only set `outdated`.
    await fail(1, new Error('Connection lost.'));
    expect(result.current).toMatchObject({
      data: 'orders',
      error: 'Connection lost.',
      refreshing: false,
    });
    act(() => result.current.reload());
    expect(result.current).toMatchObject({ loading: true, error: undefined });
  });

  it('with `staysShown`, marks the content as outdated when a load fails', async () => {
    const { load, answer, fail } = renderLoads();
    const { result } = renderHook(() => useAsync(load, [], { staysShown: true }));
    // With nothing loaded yet there is no content to mark as outdated, so even with `staysShown`
    // the first failure has to be an error.
    await fail(0, new Error('Connection lost.'));
    expect(result.current).toMatchObject({ error: 'Connection lost.' });
    act(() => result.current.reload());
    await answer(1, 'orders');
    act(() => result.current.refresh());
    await fail(2, new Error('Connection lost.'));
    expect(result.current).toMatchObject({ data: 'orders', error: undefined, outdated: true });
  });

  it('loads again without a spinner when the open page is opened again', async () => {
    const { load, answer, fail } = renderLoads();
    let step = {};
    const { result, rerender } = renderHook(
      () => ({ page: useAsync(load, []), start: useAsync(start, [], { neverAgain: true }) }),
      { wrapper: ({ children }) => <HistoryStep value={step}>{children}</HistoryStep> },
    );
    const openAgain = () => {
      // `useLoad` compares the step by identity, so a new empty object is enough to count as
      // opening the page again.
      step = {};
      rerender({});
    };
    await answer(0, 'Confirmed');
    openAgain();
    expect(result.current.page).toMatchObject({ data: 'Confirmed', loading: false });
    await answer(1, 'Ready');
    expect(result.current.page).toMatchObject({ data: 'Ready', refreshing: false });
    openAgain();
    // Opening the page again counts as an automatic load: its failure leaves 'Ready' in place and
    // sets `outdated`, not `error`. `start` is held back by `neverAgain`.
    await fail(2, new Error('Connection lost.'));
    expect(result.current.page).toMatchObject({ data: 'Ready', error: undefined, outdated: true });
    expect(start).toHaveBeenCalledTimes(1);
  });

  it('reports a failed reload, even if an automatic load was due at the same moment', async () => {
    const { load, answer, fail } = renderLoads();
    const { result } = renderHook(() => useAsync(load, []));
    await answer(0, 'KSh 500');
    act(() => pageCache.invalidate());
    await fail(1, new Error('Connection lost.'));
    expect(result.current).toMatchObject({ error: undefined, outdated: true });
    // Both ask for a load before the page renders. The request from `reload` has no `inputs` yet,
    // which tells the automatic one to leave it alone. Otherwise a plain request would replace it,
    // and failure 2 would only show as `outdated`.
    act(() => {
      result.current.reload();
      pageCache.invalidate();
    });
    expect(result.current.loading).toBe(true);
    await fail(2, new Error('Connection lost.'));
    expect(result.current.error).toBe('Connection lost.');
  });

  it('loads only once more if something was changed before the page could show a reply', async () => {
    const { load, answer } = renderLoads();
    const { result } = renderHook(() => useAsync(load, []));
    // The outer `act` holds back the render until both steps are done, so the invalidation arrives
    // between the reply and its display. 'KSh 500' may predate the change and is never shown.
    await act(async () => {
      await answer(0, 'KSh 500');
      pageCache.invalidate();
    });
    expect(load).toHaveBeenCalledTimes(2);
    expect(result.current).toMatchObject({ data: undefined, loading: true });
    await answer(1, 'KSh 400');
    expect(result.current).toMatchObject({ data: 'KSh 400', loading: false });
  });

  it('shows the spinner, not an empty page, when a failed first load is repeated', async () => {
    const { load, answer, fail } = renderLoads();
    const { result } = renderHook(() => useAsync(load, []));
    await fail(0, new Error('Connection lost.'));
    // `refresh` normally keeps the content on screen, but here there is none, so `loading` has to
    // be true.
    act(() => result.current.refresh());
    expect(result.current).toMatchObject({ data: undefined, loading: true });
    await fail(1, new Error('Connection lost.'));
    const failure = { loading: false, error: 'Connection lost.' };
    expect(result.current).toMatchObject(failure);
    await comeBack();
    expect(result.current).toMatchObject(failure);
    await answer(2, '364 diamonds');
    expect(result.current).toMatchObject({ data: '364 diamonds', error: undefined });
  });

  it('loads again when the member comes back to the app, and keeps the content if that fails', async () => {
    const { load, answer, fail } = renderLoads();
    const fill = jest.fn(async () => 'a form');
    const { result } = renderHook(() => {
      useAsync(fill, [], { neverAgain: true });
      return useAsync(load, []);
    });
    await answer(0, 'Claimed today');
    await comeBack();
    await answer(1, 'Claim today');
    expect(result.current.data).toBe('Claim today');
    await comeBack();
    await fail(2, new Error('Connection lost.'));
    expect(result.current).toMatchObject({
      data: 'Claim today',
      error: undefined,
      outdated: true,
    });
    expect(fill).toHaveBeenCalledTimes(1);
  });

  it('does not load twice if the load itself opened a permission dialog', async () => {
    const { load, answer } = renderLoads();
    const { result } = renderHook(() => useAsync(load, []));
    // Request 0 is still open, as it would be while a permission dialog covers the app, so
    // `isRunning` stops a second load. Once it's answered, the next return does load.
    await comeBack();
    expect(load).toHaveBeenCalledTimes(1);
    await answer(0, 'Nearest to you');
    expect(result.current.data).toBe('Nearest to you');
    await comeBack();
    expect(load).toHaveBeenCalledTimes(2);
  });

  it('lets a reload replace a pull-to-refresh', async () => {
    const { load, answer } = renderLoads();
    const { result } = renderHook(() => useAsync(load, []));
    await answer(0, 'first');
    act(() => result.current.refresh());
    act(() => result.current.reload());
    // Request 2 is the newest, so 'pulled' is dropped. Both indicators stay on until the newest
    // request is answered.
    await answer(1, 'pulled');
    expect(result.current).toMatchObject({ data: 'first', loading: true, refreshing: true });
    await answer(2, 'reloaded');
    expect(result.current).toMatchObject({ data: 'reloaded', loading: false, refreshing: false });
  });

  // `useLoad` treats an `error` of `undefined` as no failure, so a rejection that brings no text
  // needs a substitute, or the page would look as if it had loaded.
  it.each([
    ['an error without words', new Error('')],
    ['something that is no error', undefined],
  ])('reports %s as "request_failed"', async (_, error) => {
    const { load, fail } = renderLoads();
    const { result } = renderHook(() => useAsync(load, []));
    await fail(0, error);
    expect(result.current.error).toBe('request_failed');
  });

  it('says that a change worked if the page cannot load again, until the next load', async () => {
    const { load, answer, fail } = renderLoads();
    const { result } = renderHook(() => {
      const wallet = useAsync(load, []);
      const paying = useAction(async (outcome: string) => outcome, {
        // Tells apart the two outcomes below: after 'paid' the refresh runs as following a
        // success, after 'refused' it doesn't, though `onDone` runs for both.
        hasChanged: (outcome) => outcome === 'paid',
        onDone: wallet.refresh,
      });
      return { wallet, pay: paying.run };
    });
    await answer(0, '$5');
    await act(() => result.current.pay('paid'));
    await fail(1, new Error('Connection lost.'));
    expect(result.current.wallet).toMatchObject({ data: '$5', error: RELOAD_FAILED });
    // The automatic load carries no `followsSuccess`, so the error shows its own words again as
    // soon as the request starts.
    act(() => pageCache.invalidate());
    expect(result.current.wallet.error).toBe('Connection lost.');
    await fail(2, new Error('Connection lost.'));
    expect(result.current.wallet).toMatchObject({ outdated: true, followsSuccess: false });
    await act(() => result.current.pay('refused'));
    await fail(3, new Error('Connection lost.'));
    expect(result.current.wallet.error).toBe('Connection lost.');
  });

  it('loads all failed parts of the page again when the member tries one', async () => {
    const { load, answer, fail } = renderLoads();
    const { result } = renderHook(() => ({
      boost: useAsync(() => load('boost'), []),
      price: useAsync(() => load('price'), []),
      balance: useAsync(() => load('balance'), []),
    }));
    await fail(0, new Error('Connection lost.'));
    await fail(1, new Error('Connection lost.'));
    await answer(2, '120');
    // `reload` goes through `retries`, where 'boost' and 'price' count as failed and 'balance'
    // doesn't. 'price' asks twice, once as a retry and once for itself, but both happen before the
    // next render and the later request replaces the earlier, so it loads once.
    act(() => result.current.price.reload());
    expect(load.mock.calls.slice(3)).toEqual([['boost'], ['price']]);
    expect(result.current).toMatchObject({
      boost: { loading: true },
      balance: { data: '120', loading: false },
    });
  });

  it('turns a load that throws at once into an error', async () => {
    const { result } = renderHook(() =>
      useAsync((): Promise<string> => {
        throw new Error('offer_not_found');
      }, []),
    );
    await act(async () => {});
    expect(result.current).toMatchObject({ error: 'offer_not_found', loading: false });
  });
});

describe('useDebounced', () => {
  beforeEach(() => jest.useFakeTimers());
  afterEach(() => jest.useRealTimers());

  it('returns the last value once the member has stopped typing', () => {
    const values: string[] = [];
    const { rerender } = renderHook(
      ({ typed }: { typed: string }) => {
        // Keeps the value of every render, so a short appearance of 'k' or 'ka' wouldn't be
        // missed.
        values.push(useDebounced(typed));
      },
      { initialProps: { typed: '' } },
    );
    // Each key restarts the 300 ms. 'kar' is typed at 200 and the loop ends at 300, when 'k' would
    // already show if its timer hadn't been cleared. 199 more make 299 since 'kar', and the last
    // one makes 300.
    for (const typed of ['k', 'ka', 'kar']) {
      rerender({ typed });
      act(() => jest.advanceTimersByTime(100));
    }
    act(() => jest.advanceTimersByTime(199));
    expect(new Set(values)).toEqual(new Set(['']));
    act(() => jest.advanceTimersByTime(1));
    expect(values.at(-1)).toBe('kar');
    expect(new Set(values).size).toBe(2);
  });
});
