/*
 * Checks how `Store` treats its listeners: double subscriptions, unsubscribing during a change,
 * and errors.
 */
import { Store } from './store';

test('a subscriber gets the current value and each change, until it unsubscribes', () => {
  const store = new Store(1);
  const values: number[] = [];
  const hear = (value: number) => values.push(value);
  // Keeps only the first of two unsubscribe functions. Calling it twice must not remove the second
  // subscription, so 3 arrives once.
  const [unsubscribe] = [store.subscribe(hear), store.subscribe(hear)];
  store.set(2);
  unsubscribe?.();
  unsubscribe?.();
  store.set(3);
  expect(values).toEqual([1, 1, 2, 2, 3]);
  expect(store.isWatched).toBe(true);
});

test('a listener that another one unsubscribes doesn’t get the current change either', () => {
  const store = new Store(1);
  const values: number[] = [];
  store.subscribe((value) => {
    // The first call comes with 1, before `unsubscribe` is initialised, so the condition also
    // keeps this listener from reading it too early.
    if (value === 2) unsubscribe();
  });
  const unsubscribe = store.subscribe((value) => values.push(value));
  store.set(2);
  expect(values).toEqual([1]);
});

test('if one subscriber throws, the others still get the change', () => {
  // `Store` logs what a listener throws, here on subscribing and again on the change.
  const warn = jest.spyOn(console, 'warn').mockImplementation(() => undefined);
  const store = new Store(1);
  const listener = jest.fn();
  store.subscribe(() => {
    throw new Error('No');
  });
  store.subscribe(listener);
  expect(() => store.set(2)).not.toThrow();
  expect(listener).toHaveBeenLastCalledWith(2);
  warn.mockRestore();
});
