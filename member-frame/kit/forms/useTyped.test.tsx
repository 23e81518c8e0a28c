/*
 * Checks what `useTyped` gives back when a page is left and opened again, with `open` standing in
 * for navigation. A page is a hook rendered under a `HistoryStep` value, so passing the same step
 * object again means going back, and a new object means another page. What was typed outlives a
 * page outside React, so each test signs in with `account.hold` and makes its own step.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { account } from '../../../api/account';
import { HistoryStep } from '../historyStep';
import { useAction } from '../useAction';
import { type IsKept, useTyped } from './useTyped';

const NOTHING = { name: '', town: '' };

/** One page is open at a time. */
let leaveLast = () => {};

/**
 * The cast widens the type taken from the default; with a plain `true`, a caller could not pass
 * 'expiry'.
 */
function open(step: object, { isKept = true as IsKept, saved = NOTHING, as = '' } = {}) {
  leaveLast();
  const wrapper = ({ children }: { children: ReactNode }) => (
    <HistoryStep value={step}>{children}</HistoryStep>
  );
  const { result, unmount } = renderHook(() => useTyped(() => saved, isKept, as), { wrapper });
  leaveLast = unmount;
  return {
    all: () => result.current[0],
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
  // Each `open` unmounts the page before it, but `result.current` keeps the last render, so all
  // three names can still be read afterwards.
  const elsewhere = [open({}), open(step, { isKept: false }), open(step, { as: 'reply' })];
  expect(elsewhere.map(({ name }) => name())).toEqual(['', '', '']);
  expect(open(step).name()).toBe('Ginger tea');

  open(step).forget();
  expect(open(step).name()).toBe('');

  open(step).type('Ginger tea');
  account.hold(12);
  expect(open(step).name()).toBe('');
});

test('what has arrived after the member left does not come back, and what was refused does', async () => {
  account.hold(11);
  for (const [isTaken, left] of [
    [true, ''],
    [false, 'Ginger tea'],
  ] as const) {
    const step = {};
    // The promise callback runs at once, so `answer` is the real resolver before anything is sent.
    let answer = (_reply: object) => {};
    const reply = new Promise<object>((done) => {
      answer = done;
    });
    const wrapper = ({ children }: { children: ReactNode }) => (
      <HistoryStep value={step}>{children}</HistoryStep>
    );
    const { result, unmount } = renderHook(
      () => {
        const [now, change, forget] = useTyped(() => NOTHING);
        return { now, change, sending: useAction(() => reply, { forget }) };
      },
      { wrapper },
    );
    act(() => result.current.change({ name: 'Ginger tea' }));
    // `void` keeps `act` from being handed a promise, so it doesn't wait for a reply that comes
    // only after the unmount.
    act(() => void result.current.sending.run());
    unmount();
    await act(async () => answer({ success: isTaken }));
    expect(open(step).name()).toBe(left);
  }
});

test('one of several drafts is emptied also after the member has left', () => {
  account.hold(11);
  const step = {};
  const first = open(step);
  first.type('Ginger tea');
  first.leave();
  // Calls the `change` of a page that is already unmounted, so the new text can only reach the
  // next page through what is stored.
  first.type('');
  expect(open(step).name()).toBe('');
});

test('what was saved elsewhere since is not overwritten by what was typed before', () => {
  account.hold(11);
  const step = {};
  const first = open(step, { saved: { name: 'Duka', town: 'Nakuru' } });
  first.type('Duka la Juma');
  first.leave();
  expect(open(step, { saved: { name: 'Duka', town: 'Thika' } }).all()).toEqual({
    name: 'Duka la Juma',
    town: 'Thika',
  });
  // The name was typed over "Duka", but "Juma & Sons" is saved now, so the saved name wins.
  expect(open(step, { saved: { name: 'Juma & Sons', town: 'Thika' } }).name()).toBe('Juma & Sons');
});

test('a page that starts anew keeps what was typed over an expired session alone', () => {
  account.hold(11);
  const step = {};
  const isKept = 'expiry';
  const first = open(step, { isKept });
  first.type('Water tank');
  first.leave();
  expect(open(step, { isKept }).name()).toBe('');

  const second = open(step, { isKept });
  second.type('Water tank');
  // The session must expire while the page is still open: the first page was left without that,
  // and its text was gone.
  account.hold(undefined, true);
  second.leave();
  account.hold(11);
  expect(open(step, { isKept }).name()).toBe('Water tank');
});
