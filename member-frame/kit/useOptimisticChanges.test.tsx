/*
 * Checks that a switch shows its new value while that is being saved, and that an older reply
 * can't bring the old one back. The tests hold back the replies to saves and loads, and so decide
 * the order in which they arrive.
 */
import { act, renderHook } from '@testing-library/react-native';
import { pendingReply } from '@/api/fakeFetch';
import { useAsync } from './useAsync';
import { useLocalCopy } from './useLocalCopy';
import { useOptimisticChanges } from './useOptimisticChanges';

it('saves one change per item at a time, and shows it until it is saved', async () => {
  const finishes: (() => void)[] = [];
  const save = jest.fn((_key: string | number, _on: boolean) => {
    return new Promise<void>((done) => finishes.push(done));
  });
  const { result } = renderHook(() => useOptimisticChanges<boolean>(save));
  const change = (key: number, isOn: boolean) =>
    act(async () => void result.current.change(key, isOn));
  await change(1, true);
  // Dropped, not queued, because item 1 is still being saved; item 2 is independent of it.
  await change(1, false);
  await change(2, true);
  expect(save.mock.calls).toEqual([
    [1, true],
    [2, true],
  ]);
  expect([1, 2, 3].map(result.current.pendingValueOf)).toEqual([true, true, undefined]);

  // Ending the first save frees item 1, so the same change that was dropped before is now sent.
  await act(async () => finishes[0]?.());
  expect([1, 2].map(result.current.pendingValueOf)).toEqual([undefined, true]);
  await change(1, false);
  expect(save).toHaveBeenLastCalledWith(1, false);
});

it('never shows the old value again if the page gets older data right before the change is saved', async () => {
  const [older, saving] = [pendingReply<{ isOn: boolean }>(), pendingReply<object>()];
  const load = jest.fn(async () => ({ isOn: false }));
  const values: (boolean | undefined)[] = [];
  const { result } = renderHook(() => {
    const page = useAsync(load, []);
    const [data, change] = useLocalCopy(page.data);
    const saves = useOptimisticChanges<boolean>(async (_, isOn) => {
      await saving.promise;
      change(() => ({ isOn }));
    });
    // The pending value comes first, as it would on a page; each render adds what the member would
    // see.
    values.push(saves.pendingValueOf(1) ?? data?.isOn);
    return { ...page, ...saves };
  });
  await act(async () => {});
  // Only the refresh gets the held reply; each later load already has the new value.
  load.mockReturnValueOnce(older.promise).mockResolvedValue({ isOn: true });
  await act(async () => result.current.refresh());
  await act(async () => void result.current.change(1, true));
  values.length = 0;
  // Nothing is rendered between the two replies.
  await act(async () => {
    // `setImmediate` lets the promise callbacks of one reply run before the next arrives, while
    // the surrounding `act` holds back rendering.
    for (const arrive of [() => older.answer({ isOn: false }), () => saving.answer({})]) {
      arrive();
      await new Promise(setImmediate);
    }
  });
  expect(new Set(values)).toEqual(new Set([true]));
  expect(result.current).toMatchObject({ data: { isOn: true }, refreshing: false });
});
