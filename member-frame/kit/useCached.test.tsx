/*
 * Checks what `useCached` shows at once, what it loads again and when its stored content must go.
 * `visit` opens a page under a history step, and passing the same step object again stands for
 * going back to that page. Its `first` is the state before any reply of that visit, so data there
 * can only come from the cache; `last` reads the present state. `read` answers from `shops`, which
 * tests change between loads.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { AppState } from 'react-native';
import { account } from '@/api/account';
import { pendingReply } from '@/api/fakeFetch';
import { HistoryStep } from './historyStep';
import { useAction } from './useAction';
import { useAsync } from './useAsync';
import { useCached } from './useCached';
import { useOptimisticChanges } from './useOptimisticChanges';

/** What the server returns for each shop. An error is thrown. */
let shops: Record<number, unknown>;

const read = jest.fn(async (id: number) => {
  const answer = shops[id];
  if (answer instanceof Error) throw answer;
  return answer as string;
});

/** Opens a shop at a step of the history. */
async function visit(step: object, id: number) {
  const wrapper = ({ children }: { children: ReactNode }) => (
    <HistoryStep value={step}>{children}</HistoryStep>
  );
  const page = renderHook(
    ({ shop }: { shop: number }) => useCached('shop', () => read(shop), [shop]),
    { wrapper, initialProps: { shop: id } },
  );
  // Taken before the empty `act` below lets the reply arrive. `last` has to be a function, as
  // `result.current` is replaced with each render.
  const first = page.result.current;
  await act(async () => {});
  return { ...page, first, last: () => page.result.current };
}

beforeEach(() => {
  shops = { 1: 'Salon', 2: 'Bakery' };
});

test('a page shows its last content at once when the member goes back, and loads it again', async () => {
  const step = {};
  (await visit(step, 1)).unmount();
  shops[1] = 'Salon, now open';
  const nextVisit = await visit(step, 1);
  expect(nextVisit.first).toMatchObject({ data: 'Salon', loading: false, refreshing: false });
  expect(nextVisit.last()).toMatchObject({ data: 'Salon, now open', loading: false });
});

test('a failed load keeps the content and marks it as outdated, also after pull-to-refresh', async () => {
  const step = {};
  (await visit(step, 1)).unmount();
  shops[1] = new Error('Connection lost.');
  const { last } = await visit(step, 1);
  const oldContent = { data: 'Salon', error: undefined, loading: false, outdated: true };
  expect(last()).toMatchObject(oldContent);
  // The mark goes while the new load runs and returns when it fails. Even a failed pull gives no
  // `error` here, unlike with plain `useAsync`.
  act(() => last().refresh());
  expect(last()).toMatchObject({ ...oldContent, refreshing: true, outdated: false });
  await act(async () => {});
  expect(last()).toMatchObject({ ...oldContent, refreshing: false });
});

test('after a short absence, a page loads again only if its last load failed', async () => {
  const listeners = jest.mocked(AppState.addEventListener).mock.calls;
  const clock = jest.spyOn(Date, 'now');
  const leaveFor = (ms: number) =>
    act(async () => {
      for (const [, listener] of listeners) listener('background');
      clock.mockReturnValue(Date.now() + ms);
      for (const [, listener] of listeners) listener('active');
    });
  const { last } = await visit({}, 1);
  shops[1] = new Error('Connection lost.');
  // 20 s is under the 60 s of `SHORT_ABSENCE_MS` and nothing has failed, so the error in `shops`
  // isn't met. 120 s is over it, so the page loads and fails. The next 20 s would be short enough
  // too, but the failed load makes the page try again.
  await leaveFor(20_000);
  expect(last()).toMatchObject({ data: 'Salon', outdated: false });
  await leaveFor(120_000);
  expect(last()).toMatchObject({ data: 'Salon', outdated: true });
  shops[1] = 'Salon, now open';
  await leaveFor(20_000);
  expect(last()).toMatchObject({ data: 'Salon, now open', outdated: false });
  clock.mockRestore();
});

test('cached content shows only for its own step and inputs', async () => {
  const step = {};
  const page = await visit(step, 1);
  expect((await visit({}, 1)).first).toMatchObject({ data: undefined, loading: true });
  shops = { 1: new Error('Connection lost.'), 2: new Error('Connection lost.') };
  page.rerender({ shop: 2 });
  expect(page.last()).toMatchObject({ data: undefined, loading: true });
  await act(async () => {});
  expect(page.last()).toMatchObject({ data: undefined, error: 'Connection lost.' });
  // The failure for shop 2 must not stick to shop 1, whose stored content is still there and shows
  // without a spinner.
  page.rerender({ shop: 1 });
  expect(page.last()).toMatchObject({ data: 'Salon', error: undefined, loading: false });
  await act(async () => {});
});

test('a late reply to an earlier visit does not replace newer content', async () => {
  const step = {};
  const { promise, answer } = pendingReply<string>();
  // Applies to the next call only: the first visit waits on this promise, while the second gets
  // the new text from `shops` and stores it first.
  read.mockReturnValueOnce(promise);
  (await visit(step, 1)).unmount();
  shops[1] = 'Salon, now open';
  (await visit(step, 1)).unmount();
  await act(async () => answer('Salon'));
  expect((await visit(step, 1)).first.data).toBe('Salon, now open');
});

test('a load doesn’t run endlessly if the one it depends on fails just before its input changes', async () => {
  const readOffers = jest.fn(async (shop?: string) => `Offers of ${shop}`);
  const page = renderHook(
    ({ shop }: { shop: number }) => {
      // Ends an endless loop with an error instead of letting the test hang.
      if (readOffers.mock.calls.length > 50) throw new Error('The load never stops.');
      const first = useCached('shop', () => read(shop), [shop]);
      const { data } = first;
      useAsync(() => readOffers(data), [data]);
      return first;
    },
    { initialProps: { shop: 1 } },
  );
  await act(async () => {});
  const { promise, answer } = pendingReply<string>();
  read.mockReturnValueOnce(promise.then(() => Promise.reject(new Error('Connection lost.'))));
  await act(async () => page.result.current.refresh());
  await act(async () => {
    answer('');
    // Gives the rejection time to pass through the promise chain while `act` still holds back the
    // render. The input then changes before the page has shown the failure.
    for (let turn = 0; turn < 10; turn += 1) await Promise.resolve();
    page.rerender({ shop: 2 });
  });
  expect(page.result.current.data).toBe('Bakery');
});

const CHANGES: Record<string, () => Promise<void>> = {
  async 'an action has succeeded'() {
    const { result } = renderHook(() => useAction(async () => ({ success: true })));
    await act(() => result.current.run());
  },
  async 'a change was saved'() {
    const { result } = renderHook(() => useOptimisticChanges(async () => {}));
    await act(() => result.current.change(1, true));
  },
  async 'another account signed in'() {
    // Two different ids, so the second call is a change of account whatever was set before.
    account.setMember(11);
    account.setMember(12);
  },
};

test.each(Object.keys(CHANGES))('the cache is cleared once %s', async (change) => {
  const step = {};
  const page = await visit(step, 1);
  // This reply was sent before the change, so it must not be cached.
  const { promise, answer } = pendingReply<string>();
  read.mockReturnValueOnce(promise);
  // Has to come before the change, so that this load takes the pending promise and is still open
  // when the cache is cleared.
  act(() => page.last().refresh());
  await CHANGES[change]?.();
  await act(async () => answer('Salon'));
  page.unmount();
  expect((await visit(step, 1)).first).toMatchObject({ data: undefined, loading: true });
});
