/*
 * Checks how the staff calls judge a reply and what they send, with a mocked backend in place of
 * the server. `answer` sets one reply for both `api.call` and `api.read`, and it stays in force
 * until the next `answer`, so several calls can follow one. The refusal tests look at the error
 * that the returned promise rejects with. The last test uses `lastRequest` to look at the path and
 * params that reached the mocked `api.call`.
 */
import { api } from '@/api/backend';
import { auth } from '@/services/auth';
import { Unconfirmed } from '@/utils/failure';
import { adminApi, newAdminRef } from '.';

// Jest moves this call above the imports, so the factory has to create its mocks itself and can't
// use the constants below.
jest.mock('@/api/backend', () => ({ api: { call: jest.fn(), read: jest.fn() } }));

const [call, read] = [api.call, api.read] as unknown as jest.Mock[];
const answer = (reply: unknown) => {
  call?.mockResolvedValue(reply);
  read?.mockResolvedValue(reply);
};
/** Returns the path and params of the last call. */
const lastRequest = () => JSON.parse(JSON.stringify(call?.mock.lastCall?.slice(0, 2)));

test.each([
  [{ error: true }, '', 'That could not be done.'],
  [{ success: false, message: 'Too late.' }, '', 'Too late.'],
  [{ success: false }, '', 'That could not be done.'],
  [{ error: 'duplicate_phone', message: 'Taken.' }, 'duplicate_phone', 'Taken.'],
])('treats %j as a refusal', async (reply, code, message) => {
  answer(reply);
  const failure = { name: 'Refused', code, message };
  // One reply is tried on an action and on a read, as both have to turn it into the same
  // `Refused`.
  await expect(adminApi.reviewStoreChange(1, 'approve')).rejects.toMatchObject(failure);
  await expect(adminApi.contentReports()).rejects.toMatchObject(failure);
});

test('a missing reply is not a refusal, because the action may have been done', async () => {
  answer(null);
  await expect(adminApi.reviewStoreChange(1, 'approve')).rejects.toBeInstanceOf(Unconfirmed);
});

test('checks the account again if the server says that the member isn’t staff', async () => {
  const refresh = jest.spyOn(auth, 'refresh').mockResolvedValue();
  answer({ success: false, error: 'not_found' });
  await expect(adminApi.merchant(3)).rejects.toThrow();
  expect(refresh).not.toHaveBeenCalled();
  answer({ success: false, error: 'access_denied', message: 'Staff only.' });
  await expect(adminApi.merchant(3)).rejects.toThrow('Staff only.');
  expect(refresh).toHaveBeenCalledTimes(1);
});

test('rejects a reply without its main parts', async () => {
  // This one reply fails three checks: the order has no `fulfilment`, the metrics come without
  // `attention`, and there is no `merchant` to hold an `owner`.
  answer({ success: true, order: { id: 3, merchant: {}, payment: {} }, metrics: {} });
  await expect(adminApi.order(3)).rejects.toThrow('fulfilment');
  await expect(adminApi.dashboard()).rejects.toThrow('attention');
  await expect(adminApi.merchant(3)).rejects.toThrow('owner');
});

test('sends only what a save changes', async () => {
  // The null price has to come back as 0, and the 1 in `created` as true.
  answer({ listing: { id: 5, price: null, offer: null }, created: 1 });
  const result = await adminApi.saveListing({ itemId: 5, offer: { enabled: false } });
  expect(result).toMatchObject({ created: true, listing: { id: 5, price: 0, offer: null } });
  // The offer price and the diamond cost weren't given, so they are missing here, while the dates
  // become null and `auto_publish` becomes true.
  const offer = { enabled: false, starts_at: null, ends_at: null, auto_publish: true };
  expect(lastRequest()).toEqual(['/api/v1/admin/community/listing/save', { item_id: 5, offer }]);
  // A null offer has to reach the server as null. If it were dropped, it would look the same as an
  // offer that the save doesn't touch.
  await adminApi.saveListing({ itemId: 5, offer: null });
  expect(lastRequest()[1]).toEqual({ item_id: 5, offer: null });
  const adminRef = newAdminRef('merchant');
  // `Date.now()` gives 13 digits, and the random part is below 1,000,000,000, so it has one to
  // nine digits.
  expect(adminRef).toMatch(/^merchant-\d{13}-\d{1,9}$/);
  await adminApi.saveMerchant({ adminRef, name: 'Duka' });
  expect(lastRequest()[1]).toEqual({ admin_ref: adminRef, name: 'Duka' });
});
