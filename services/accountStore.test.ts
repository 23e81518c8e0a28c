/*
 * Checks which replies an `AccountStore` accepts when they overlap with other reads, changes,
 * failures and a change of account. Replies are held back with `pendingReply`, so each test
 * chooses the order in which they arrive. The `account` object is shared with the stores, and its
 * changes empty them.
 */
import { account } from '@/api/account';
import { pendingReply } from '@/api/fakeFetch';
import { AccountStore } from './accountStore';

const merge = (answer: number) => answer;

/** Makes a store whose reads get their replies one by one, in any order. */
function storeWithReads(readCount: number) {
  const store = new AccountStore(0);
  const replies = Array.from({ length: readCount }, () => pendingReply<number>());
  // All reads begin here, so a lower index means an older read, whatever the order of the answers.
  const reading = replies.map(({ promise }) => store.read(() => promise, merge));
  const answer = async (index: number, value: number) => {
    replies[index]?.answer(value);
    await reading[index];
    return store.get();
  };
  return { store, answer };
}

test('ignores an older read that ends later', async () => {
  const { answer } = storeWithReads(3);
  // The reads have turns 1, 2 and 3. Once turn 2 has shown 20, the reply 10 of turn 1 is dropped;
  // turn 3 is newer and shows 30.
  expect([await answer(1, 20), await answer(0, 10), await answer(2, 30)]).toEqual([20, 20, 30]);
});

test('ignores a read that began before a change', async () => {
  const { store, answer } = storeWithReads(1);
  // This change takes turn 2, after the read's turn 1.
  store.set(5);
  expect(await answer(0, 10)).toBe(5);
});

test('keeps the value after a failure, and still accepts an older reply', async () => {
  const { store, answer } = storeWithReads(1);
  // This read has the newer turn, but as it fails, the turn isn't noted as shown.
  await store.read(() => Promise.reject(new Error('Connection lost')), merge);
  expect(store.get()).toBe(0);
  expect(await answer(0, 10)).toBe(10);
});

test('accepts all replies if several calls fill one value', async () => {
  const store = new AccountStore({ cash: 0, name: '' });
  const cashReply = pendingReply<number>();
  // Each part has its own turn. With a shared one, the later read of the name would make this
  // reply outdated.
  const slow = store.read(
    () => cashReply.promise,
    (read, previous) => ({ ...previous, cash: read }),
    'cash',
  );
  await store.read(
    async () => 'Amina',
    (read, previous) => ({ ...previous, name: read }),
    'name',
  );
  expect(store.get()).toEqual({ cash: 0, name: 'Amina' });
  cashReply.answer(12);
  await slow;
  expect(store.get()).toEqual({ cash: 12, name: 'Amina' });
});

test('is empty for another account, and ignores replies to the last one', async () => {
  account.setMember(3);
  const { store, answer } = storeWithReads(2);
  expect(await answer(0, 10)).toBe(10);
  account.noteSessionChange();
  account.setMember(4);
  expect(store.get()).toBe(0);
  expect(await answer(1, 20)).toBe(0);
});

// The columns are whether the session expired, who signs in next, and what is left of the work.
// The store that isn't marked as work is emptied in each case.
test.each([
  ['an expired session, for the same member', true, 3, 7],
  ['an expired session, for another member', true, 4, 0],
  ['a sign-out', false, 3, 0],
])("a member's own work after %s", (_, hasExpired, nextUid, value) => {
  account.setMember(3);
  const work = new AccountStore(0, true);
  const read = new AccountStore(0);
  for (const store of [work, read]) store.set(7);
  account.setMember(undefined, hasExpired);
  account.setMember(nextUid);
  expect([work.get(), read.get()]).toEqual([value, 0]);
});
