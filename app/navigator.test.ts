/*
 * Sends series of actions through `navigate` and checks the state that comes out. Each call
 * returns a new state and leaves the old one as it was, so the tests can share `START` and branch
 * off from any state. Whether a step is the same object matters, as a page's content is cached by
 * it: `toBe` means that the content is kept, `not.toBe` that it loads again.
 */
import {
  type Destination,
  hardwareBack,
  type NavigatorState,
  navigate,
  startState,
} from './navigator';

const START = startState();
const go = (state: NavigatorState, target: Destination, params?: object) =>
  navigate(state, { type: 'go', target, params: { ...params } });
const back = (state: NavigatorState) => navigate(state, { type: 'back' });
/**
 * Opens the screens one after the other from the home page, without params.
 */
const stateAfter = (...keys: Destination[]) => keys.reduce((state, key) => go(state, key), START);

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
  expect(stateAfter(target).current.key).toBe(key);
});

test('goes back to earlier screens with their params, and then to the home page', () => {
  const first = go(go(START, 'wallet'), 'community-order', { orderId: 3 });
  const second = go(first, 'community-order', { orderId: 4 });
  expect(second.current.params).toEqual({ orderId: 4 });
  expect(back(second).current).toEqual({ key: 'community-order', params: { orderId: 3 } });
  expect(back(back(second)).current.key).toBe('wallet');
  // The first three steps lead to order 3, the wallet and the home page. The history is then
  // empty, so the fourth opens the home page again.
  expect(back(back(back(back(second)))).current).toEqual({ key: 'community-home', params: {} });
});

test.each<Destination>(['home', 'community-inbox', 'admin-orders', 'merchant-more'])(
  'the tab %p starts the history afresh',
  (tab) => {
    expect(stateAfter('wallet', 'topup', tab).history).toEqual([]);
  },
);

test('goes back to the chat from a tab that a card has opened', () => {
  const chat = go(START, 'community-thread', { conversationId: 4 });
  const opened = go(chat, 'community-explore', { targetId: 3 });
  const key = 'community-search';
  // `from` matches the open page, so the search replaces it. The `targetId` had kept the chat in
  // the history, and it is still the last entry.
  const search = navigate(opened, { type: 'forward', key, from: opened.current });
  expect(back(search).current).toBe(chat.current);
});

test('keeps the content of a tab, and loads it again if the open tab is pressed', () => {
  const chat = stateAfter('community-inbox');
  const back = go(go(chat, 'home'), 'community-inbox');
  // The step comes from `tabs`, where it stayed while the home tab was open.
  expect(back.current).toBe(chat.current);
  expect(go(go(back, 'wallet'), 'home').current).toBe(START.current);
  // Pressing the open tab puts a new step in place of the saved one, and later visits return to
  // that new step.
  const reopened = go(back, 'community-inbox');
  expect(reopened.current).not.toBe(chat.current);
  expect(go(go(reopened, 'home'), 'community-inbox').current).toBe(reopened.current);
});

test('leaves a page with one step back, even if it was opened twice', () => {
  const first = go(stateAfter('wallet'), 'community-order', { orderId: 3 });
  const second = go(first, 'community-order', { orderId: 3 });
  // The key and the params are equal, so the page gets a new step but no further entry in the
  // history.
  expect(second.current).not.toBe(first.current);
  expect(back(second).current.key).toBe('wallet');
});

test('shows the profile for "more" without changing the history', () => {
  const before = stateAfter('wallet', 'topup');
  const more = go(before, 'more', { ignored: true });
  // The params given with `more` are dropped.
  expect(more).toEqual({ ...before, current: { key: 'profile', params: {} } });
});

test('replaces a screen that forwards with the next one', () => {
  const replaced = navigate(stateAfter('wallet', 'raffle'), { type: 'forward', key: 'coin-shop' });
  expect(replaced.current).toEqual({ key: 'coin-shop', params: {} });
  expect(back(replaced).current.key).toBe('wallet');
});

test('leaves a page with one step back after a form has returned to it', () => {
  const listing = go(stateAfter('admin-listings'), 'admin-listing', { itemId: 4 });
  const editing = go(listing, 'admin-listing-edit');
  const forwardTo = (itemId: number) =>
    navigate(editing, { type: 'forward', key: 'admin-listing', params: { itemId } });
  // The step stays the same, or what was typed there would be lost.
  expect(forwardTo(4).current).toBe(listing.current);
  // The form forwards to the page that was right before it, so that entry moves from the history
  // to `current`. Order matters for the params too: with item 5 the content differs, and the page
  // of item 4 stays in the history.
  expect(back(forwardTo(4)).current.key).toBe('admin-listings');
  expect(back(forwardTo(5)).current.params).toEqual({ itemId: 4 });
});

test('does not replace the current page if a page that was left forwards', () => {
  // This step comes from a separate state, so it can only match the open page by content, not as
  // an object. In the first case it matches, and the new page replaces `withdraw`. In the second,
  // the member is on `support`, so the new page opens on top of it.
  const { current: from } = stateAfter('wallet', 'withdraw');
  const forward = { type: 'forward', key: 'withdraw-success', from } as const;
  expect(back(navigate(stateAfter('wallet', 'withdraw'), forward)).current.key).toBe('wallet');
  expect(back(navigate(stateAfter('wallet', 'support'), forward)).current.key).toBe('support');
});

test('keeps the last 50 places in the history', () => {
  const ids = Array.from({ length: 60 }, (_, id) => id);
  // Page 59 is open at the end. Before it came the home page and pages 0 to 58, which is 60 steps,
  // so the home page and pages 0 to 8 drop out and page 9 is the oldest.
  const far = ids.reduce((state, id) => go(state, 'community-order', { id }), START);
  expect(far.history).toHaveLength(50);
  expect(back(far).current.params).toEqual({ id: 58 });
  expect(far.history[0]?.params).toEqual({ id: 9 });
});

test('goes back with the hardware button, then to the home page, then closes the app', () => {
  expect(hardwareBack(stateAfter('wallet'))).toEqual({ type: 'back' });
  // Opening a tab has emptied the history, so there is nothing to go back to, but the app isn't on
  // its home page yet.
  expect(hardwareBack(stateAfter('community-inbox'))).toEqual({
    type: 'go',
    target: 'community-home',
  });
  expect(hardwareBack(START)).toBeUndefined();
});

// The type check fails if the marked line ever becomes valid. When the code runs, a name that is
// not an alias is used as the key unchanged.
test('does not allow links to screens that do not exist', () => {
  // @ts-expect-error: the type check is the test
  expect(stateAfter('no-such-screen').current.key).toBe('no-such-screen');
});
