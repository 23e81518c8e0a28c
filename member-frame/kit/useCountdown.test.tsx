import { act, renderHook } from '@testing-library/react-native';
import { useCountdown } from './useCountdown';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('counts down by the clock and ends once, however often its page is drawn', () => {
  const onEnd = jest.fn();
  const endsAt = Date.now() + 2_500;
  const { result, rerender } = renderHook(() => useCountdown(endsAt, () => onEnd()));
  expect(result.current).toBe(3);
  act(() => jest.advanceTimersByTime(600));
  expect(result.current).toBe(2);
  // The phone slept: no timer ran, and the moment has long passed.
  jest.setSystemTime(Date.now() + 60_000);
  act(() => jest.advanceTimersByTime(1_000));
  expect(result.current).toBe(0);
  for (let draws = 0; draws < 3; draws += 1) {
    rerender({});
    act(() => jest.advanceTimersByTime(5_000));
  }
  expect(onEnd).toHaveBeenCalledTimes(1);
});
