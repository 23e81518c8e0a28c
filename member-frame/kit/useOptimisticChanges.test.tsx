import { act, renderHook } from '@testing-library/react-native';
import { useOptimisticChanges } from './useOptimisticChanges';

it('saves one change per item at a time, and shows it until it is saved', async () => {
  const ends: (() => void)[] = [];
  const save = jest.fn((_key: string | number, _on: boolean) => {
    return new Promise<void>((done) => ends.push(done));
  });
  const { result } = renderHook(() => useOptimisticChanges<boolean>(save));
  const change = (key: number, on: boolean) => act(async () => void result.current.change(key, on));
  await change(1, true);
  await change(1, false);
  await change(2, true);
  expect(save.mock.calls).toEqual([
    [1, true],
    [2, true],
  ]);
  expect([1, 2, 3].map(result.current.changing)).toEqual([true, true, undefined]);

  await act(async () => ends[0]?.());
  expect([1, 2].map(result.current.changing)).toEqual([undefined, true]);
  await change(1, false);
  expect(save).toHaveBeenLastCalledWith(1, false);
});
