import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { account } from '../../../api/account';
import { HistoryStep } from '../historyStep';
import { useTyped } from './useTyped';

function open(step: object, isKept = true) {
  const wrapper = ({ children }: { children: ReactNode }) => (
    <HistoryStep value={step}>{children}</HistoryStep>
  );
  const { result, unmount } = renderHook(() => useTyped(() => ({ name: '' }), isKept), { wrapper });
  return {
    name: () => result.current[0].name,
    type: (name: string) => act(() => result.current[1]({ name })),
    forget: () => result.current[2](),
    leave: unmount,
  };
}

test('what was typed is there on the way back, until it is saved or somebody else signs in', () => {
  account.hold(11);
  const step = {};
  const first = open(step);
  first.type('Ginger tea');
  first.leave();
  expect([open({}).name(), open(step, false).name(), open(step).name()]).toEqual([
    '',
    '',
    'Ginger tea',
  ]);

  open(step).forget();
  expect(open(step).name()).toBe('');

  open(step).type('Ginger tea');
  account.hold(12);
  expect(open(step).name()).toBe('');
});
