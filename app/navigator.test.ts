import {
  atStart,
  type Destination,
  hardwareBack,
  type NavigatorState,
  navigate,
} from './navigator';

const START = atStart();
const go = (state: NavigatorState, target: Destination, params?: object) =>
  navigate(state, { type: 'go', target, params: { ...params } });
const back = (state: NavigatorState) => navigate(state, { type: 'back' });
const at = (...keys: Destination[]) => keys.reduce((state, key) => go(state, key), START);

test.each<[Destination, string]>([
  ['tasks', 'tasks-marketplace'],
  ['find-tasks', 'tasks-marketplace'],
  ['test', 'explore'],
  ['shop', 'coin-shop'],
  ['creator', 'studio'],
  ['employer', 'employer-dashboard'],
  ['help', 'faq'],
  ['blog', 'news-page'],
  ['home', 'community-home'],
  ['wallet', 'wallet'],
])('%p opens %p', (target, key) => {
  expect(at(target).current.key).toBe(key);
});

test('back returns to the screens and params before, and ends at the home', () => {
  const opened = go(go(START, 'wallet'), 'community-order', { orderId: 3 });
  const again = go(opened, 'community-order', { orderId: 4 });
  expect(again.current.params).toEqual({ orderId: 4 });
  expect(back(again).current).toEqual({ key: 'community-order', params: { orderId: 3 } });
  expect(back(back(again)).current.key).toBe('wallet');
  expect(back(back(back(back(again)))).current).toEqual({ key: 'community-home', params: {} });
});

test.each<Destination>(['home', 'community-inbox', 'admin-orders', 'merchant-more'])(
  'the tab %p starts the history afresh',
  (tab) => {
    expect(at('wallet', 'topup', tab).history).toEqual([]);
  },
);

test('a tab that a card opens leads back to the chat of the card', () => {
  const chat = go(START, 'community-thread', { conversationId: 4 });
  const opened = go(chat, 'community-explore', { targetId: 3 });
  const key = 'community-search';
  const search = navigate(opened, { type: 'forward', key, from: opened.current });
  expect(back(search).current).toBe(chat.current);
});

test('a tab stays the place that it was, and is read anew when it is chosen once more', () => {
  const chat = at('community-inbox');
  const back = go(go(chat, 'home'), 'community-inbox');
  expect(back.current).toBe(chat.current);
  expect(go(go(back, 'wallet'), 'home').current).toBe(START.current);
  const anew = go(back, 'community-inbox');
  expect(anew.current).not.toBe(chat.current);
  expect(go(go(anew, 'home'), 'community-inbox').current).toBe(anew.current);
});

test('who opens the page that is on show again leaves it with one step back', () => {
  const opened = go(at('wallet'), 'community-order', { orderId: 3 });
  const again = go(opened, 'community-order', { orderId: 3 });
  expect(again.current).not.toBe(opened.current);
  expect(back(again).current.key).toBe('wallet');
});

test('"more" shows the profile and leaves the history as it is', () => {
  const before = at('wallet', 'topup');
  const more = go(before, 'more', { ignored: true });
  expect(more).toEqual({ ...before, current: { key: 'profile', params: {} } });
});

test('a screen that leads on leaves its place to the next one', () => {
  const replaced = navigate(at('wallet', 'raffle'), { type: 'forward', key: 'coin-shop' });
  expect(replaced.current).toEqual({ key: 'coin-shop', params: {} });
  expect(back(replaced).current.key).toBe('wallet');
});

test('who is led back to what they changed leaves it with one step back', () => {
  const editing = go(
    go(at('admin-listings'), 'admin-listing', { itemId: 4 }),
    'admin-listing-edit',
  );
  const led = (itemId: number) =>
    navigate(editing, { type: 'forward', key: 'admin-listing', params: { itemId } });
  expect(back(led(4)).current.key).toBe('admin-listings');
  expect(back(led(5)).current.params).toEqual({ itemId: 4 });
});

test('a page that was left takes the place of no other', () => {
  const { current: from } = at('wallet', 'withdraw');
  const forward = { type: 'forward', key: 'withdraw-success', from } as const;
  expect(back(navigate(at('wallet', 'withdraw'), forward)).current.key).toBe('wallet');
  expect(back(navigate(at('wallet', 'support'), forward)).current.key).toBe('support');
});

test('the history keeps the latest 50 places', () => {
  const ids = Array.from({ length: 60 }, (_, id) => id);
  const far = ids.reduce((state, id) => go(state, 'community-order', { id }), START);
  expect(far.history).toHaveLength(50);
  expect(back(far).current.params).toEqual({ id: 58 });
  expect(far.history[0]?.params).toEqual({ id: 9 });
});

test('hardware back steps back, then goes home, then leaves the app', () => {
  expect(hardwareBack(at('wallet'))).toEqual({ type: 'back' });
  expect(hardwareBack(at('community-inbox'))).toEqual({ type: 'go', target: 'community-home' });
  expect(hardwareBack(START)).toBeUndefined();
});

test('a screen that does not exist can not be linked to', () => {
  // @ts-expect-error: the type check is the test
  expect(at('no-such-screen').current.key).toBe('no-such-screen');
});
