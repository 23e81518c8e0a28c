/*
 * Opens the same page three times under a fake clock, to check that a remembered recipient
 * survives a short absence but not the lifetime of the code.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { HistoryStep } from '@/member-frame/kit/historyStep';
import { setServerTime } from '@/utils/time';
import { useCodeRecipient } from './useCodeRecipient';

test('asks for a new code when the page opens again after the last one has expired', () => {
  jest.useFakeTimers();
  setServerTime(new Date().toUTCString(), 0);
  // All three openings share this object, so they count as the same page and find the same draft.
  const step = {};
  const wrapper = ({ children }: { children: ReactNode }) => (
    <HistoryStep value={step}>{children}</HistoryStep>
  );
  const open = () => renderHook(() => useCodeRecipient('new number'), { wrapper });
  const first = open();
  expect(first.result.current[0]).toBe('');
  act(() => first.result.current[1]('•••• 111'));
  first.unmount();

  // 9 minutes is under the limit of 10, so the recipient is still there.
  jest.advanceTimersByTime(9 * 60_000);
  const second = open();
  expect(second.result.current[0]).toBe('•••• 111');
  second.unmount();

  // Now the code is 11 minutes old. Opening the page doesn't renew its time.
  jest.advanceTimersByTime(2 * 60_000);
  const third = open();
  expect(third.result.current[0]).toBe('');
  act(() => third.result.current[1]('•••• 222'));
  expect(third.result.current[0]).toBe('•••• 222');
});
