import { Store } from './store';

test('a subscriber hears the value of now, each change, and nothing after it has left', () => {
  const store = new Store(1);
  const heard: number[] = [];
  const hear = (value: number) => heard.push(value);
  const [leave] = [store.subscribe(hear), store.subscribe(hear)];
  store.set(2);
  leave?.();
  leave?.();
  store.set(3);
  expect(heard).toEqual([1, 1, 2, 2, 3]);
  expect(store.watched).toBe(true);
});

test('one that is sent away by another hears no more, even of the change under way', () => {
  const store = new Store(1);
  const heard: number[] = [];
  store.subscribe((value) => {
    if (value === 2) leave();
  });
  const leave = store.subscribe((value) => heard.push(value));
  store.set(2);
  expect(heard).toEqual([1]);
});

test('a subscriber that fails keeps the news from nobody', () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation(() => undefined);
  const store = new Store(1);
  const heard = jest.fn();
  store.subscribe(() => {
    throw new Error('No');
  });
  store.subscribe(heard);
  expect(() => store.set(2)).not.toThrow();
  expect(heard).toHaveBeenLastCalledWith(2);
  warn.mockRestore();
});
