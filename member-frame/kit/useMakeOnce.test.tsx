/*
 * Checks `useMakeOnce` with a list that already holds a poll titled like the one asked for. `send`
 * adds its poll even when it then throws, so an answer can be lost although the work was done.
 */
import { act, renderHook } from '@testing-library/react-native';
import { Unanswered } from '../../utils/failure';
import { useMakeOnce } from './useMakeOnce';

interface Poll {
  id: number;
  title: string;
}

test('after a lost answer nothing is made twice, and who asks for something else gets that', async () => {
  jest.useFakeTimers();
  const made: Poll[] = [{ id: 1, title: 'Tea?' }];
  let isLost = true;
  let isOffline = false;
  const send = jest.fn(async ({ title }: { title: string }) => {
    made.push({ id: made.length + 1, title });
    if (isLost) throw new Unanswered('Connection lost.');
    return made.length;
  });
  const list = async () => {
    if (isOffline) throw new Error('Connection lost.');
    return [...made];
  };
  const { result } = renderHook(() =>
    useMakeOnce({
      kind: 'poll',
      send,
      list,
      found: ({ title }, entry: Poll) => (entry.title === title ? entry.id : undefined),
    }),
  );
  const make = async (title: string) => {
    const outcome = result.current({ title }).catch((error: Error) => error.name);
    await act(() => jest.advanceTimersByTimeAsync(10));
    // The list can be read for the first 10 ms. After a lost answer it then fails too, so the call
    // can't find out what became of its poll and ends as `Unanswered`.
    isOffline = isLost;
    await act(() => jest.advanceTimersByTimeAsync(5_000));
    return outcome;
  };

  expect(await make('Tea?')).toBe('Unanswered');
  isLost = false;
  isOffline = false;
  // 2 is the poll from the lost call. 1 would be the one that stood there before.
  expect(await make('Tea?')).toBe(2);
  expect(send).toHaveBeenCalledTimes(1);

  isLost = true;
  expect(await make('Bus?')).toBe('Unanswered');
  isLost = false;
  isOffline = false;
  expect(await make('Boda?')).toBe(4);
  expect(made.map(({ title }) => title)).toEqual(['Tea?', 'Tea?', 'Bus?', 'Boda?']);
  jest.useRealTimers();
});
