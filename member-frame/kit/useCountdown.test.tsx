import { act, renderHook } from '@testing-library/react-native';
import { useCountdown } from './useCountdown';

beforeEach(() => jest.useFakeTimers());

test('a countdown ends once, even if it renders again, and a new one ends again', () => {
  const ended = jest.fn();
  const { result, rerender } = renderHook((endsAt: number) => useCountdown(endsAt, () => ended()), {
    initialProps: Date.now() + 2_500,
  });
  const end = Date.now() + 2_500;
  const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms));
  expect(result.current).toBe(3);
  pass(2_499);
  expect([result.current, ended.mock.calls.length]).toEqual([1, 0]);
  pass(60_000);
  rerender(end);
  pass(60_000);
  expect([result.current, ended.mock.calls.length]).toEqual([0, 1]);
  rerender(Date.now() + 1_000);
  pass(60_000);
  expect(ended).toHaveBeenCalledTimes(2);
});
