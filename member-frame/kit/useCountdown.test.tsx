/*
 * Moves a fake clock and checks when `useCountdown` calls `onEnd`: once for an end time, and not
 * after unmounting, in the background or while the time is in doubt. `beforeEach` sets the
 * server's time from the same fake clock, so end times can be counted from `Date.now()`.
 */
import { act, renderHook } from '@testing-library/react-native';
import { AppState, type AppStateStatus } from 'react-native';
import { api } from '@/api/backend';
import { setServerTime } from '@/utils/time';
import { useCountdown } from './useCountdown';

beforeEach(() => {
  jest.useFakeTimers();
  AppState.currentState = 'active';
  setServerTime(new Date().toUTCString(), 0);
});

test('a countdown ends once, even if it renders again, and a new one ends again', () => {
  const onEnd = jest.fn();
  const { result, rerender } = renderHook((endsAt: number) => useCountdown(endsAt, () => onEnd()), {
    initialProps: Date.now() + 2_500,
  });
  // The fake clock hasn't moved since the first render, so this is the same end time, and
  // rendering with it starts no new countdown.
  const end = Date.now() + 2_500;
  const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms));
  // 2,500 ms rounds up to 3. The first timer takes the odd 500 ms and later ones a full second, so
  // 1 shows from 1,500 ms and 0 from 2,500 ms.
  expect(result.current).toBe(3);
  pass(2_499);
  expect([result.current, onEnd.mock.calls.length]).toEqual([1, 0]);
  pass(60_000);
  rerender(end);
  pass(60_000);
  expect([result.current, onEnd.mock.calls.length]).toEqual([0, 1]);
  rerender(Date.now() + 1_000);
  pass(60_000);
  expect(onEnd).toHaveBeenCalledTimes(2);
});

test('a countdown stops when the member leaves the page', () => {
  const onEnd = jest.fn();
  const end = Date.now() + 2_000;
  renderHook(() => useCountdown(end, onEnd)).unmount();
  jest.advanceTimersByTime(5_000);
  expect(onEnd).not.toHaveBeenCalled();
});

test('a countdown that is over in the background ends once, when the member comes back', () => {
  const listeners = new Set<(state: AppStateStatus) => void>();
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    listeners.add(listener);
    return { remove: () => listeners.delete(listener) } as never;
  });
  const goTo = (state: AppStateStatus) =>
    act(() => {
      AppState.currentState = state;
      // `update` unsubscribes itself and, if still in the background, subscribes again. A loop
      // over the live set would then visit it endlessly.
      for (const listener of [...listeners]) listener(state);
    });
  const onEnd = jest.fn();
  const end = Date.now() + 2_000;
  renderHook(() => useCountdown(end, onEnd));
  goTo('background');
  act(() => jest.advanceTimersByTime(60_000));
  expect(onEnd).not.toHaveBeenCalled();
  goTo('active');
  expect(onEnd).toHaveBeenCalledTimes(1);
  goTo('background');
  goTo('active');
  expect(onEnd).toHaveBeenCalledTimes(1);
});

test.each([1, -1])(
  'a countdown goes on if the phone’s clock is changed by %i hour',
  async (hours) => {
    const onEnd = jest.fn();
    const realTime = Date.now();
    const { result } = renderHook(() => useCountdown(realTime + 10_000, onEnd));
    let isConnected = false;
    jest.spyOn(api, 'getCoinWallet').mockImplementation(async () => {
      if (!isConnected) throw new Error();
      // Taking the shift off again gives the time as it was before the phone's clock changed.
      setServerTime(new Date(Date.now() - hours * 3_600_000).toUTCString(), 0);
      return {};
    });
    jest.setSystemTime(realTime + hours * 3_600_000);
    const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
    await pass(2_000);
    expect(onEnd).not.toHaveBeenCalled();
    isConnected = true;
    await pass(5_000);
    // 7 of the 10 seconds have passed, so about 3 are left. The range allows for the milliseconds
    // that the UTC string drops.
    expect(result.current).toBeGreaterThan(0);
    expect(result.current).toBeLessThan(5);
    await pass(5_000);
    expect([result.current, onEnd.mock.calls.length]).toEqual([0, 1]);
  },
);
