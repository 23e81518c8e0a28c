/*
 * Checks what `refreshFigures` leaves in the shared `figures` store when replies come late, fail
 * or arrive in the wrong order. The tests decide the order themselves: a promise from `later`
 * stays open until its `answer` is called. One-time replies go before the defaults from
 * `beforeEach`.
 */
import { account } from '../api/account';
import { api } from '../api/backend';
import { later } from '../api/fakeFetch';
import type { Reply } from '../utils/reply';
import { figures, refreshFigures } from './figures';

const getWalletBalance = jest.spyOn(api, 'getWalletBalance');

beforeEach(() => {
  account.hold(3);
  getWalletBalance.mockResolvedValue({ balance: 12 });
  jest.spyOn(api, 'getUnreadCount').mockResolvedValue({ count: 2 });
  jest.spyOn(api, 'call').mockRejectedValue(new Error('Connection lost'));
});
afterEach(() => account.hold(undefined));

test('each figure shows as soon as it is known, and stays when it can not be read', async () => {
  const slow = later<Reply>();
  getWalletBalance.mockReturnValueOnce(slow.promise);
  const reading = refreshFigures();
  // Lets replies that are already there reach the store while the balance is still open.
  await new Promise(process.nextTick);
  expect(figures.get()).toMatchObject({ notifications: 2, deposits: undefined });
  slow.answer({ balance: 12 });
  await reading;
  getWalletBalance.mockResolvedValueOnce({ success: false, balance: 0 });
  await refreshFigures();
  expect(figures.get()).toMatchObject({ notifications: 2, deposits: 12 });
});

test('the balance from before a payment does not come back', async () => {
  const before = later<Reply>();
  getWalletBalance.mockReturnValueOnce(before.promise);
  const reading = refreshFigures();
  getWalletBalance.mockResolvedValueOnce({ balance: 4 });
  await refreshFigures();
  // The older request answers last: its 12 must not replace the 4 that was asked for later.
  before.answer({ balance: 12 });
  await reading;
  expect(figures.get().deposits).toBe(4);
});
