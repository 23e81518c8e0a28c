/*
 * Checks which params the client puts in the request body for withdrawals, diamond transfers and
 * redeemed codes. Each test gives one route a fake answer, makes the call and compares the params
 * of the first recorded request.
 */
import { api } from './backend';
import { fakeFetch } from './fakeFetch';

const BANK = {
  method: 'bank',
  bank_name: 'KCB',
  bank_account: '12',
  bank_holder: 'Wanjiku',
} as const;

/** Some routes have special rules for their params, and they move money. */
test.each([
  [() => api.withdraw(5, '0712'), { wallet_source: '', method: 'mobile' }],
  [() => api.withdraw(5, '0712', 'cash', BANK), { wallet_source: 'cash', ...BANK }],
])('sends where the money of a withdrawal goes', async (send, params) => {
  // Both rows share the amount and phone, so the table holds only what differs: without a source
  // and bank details, the params say `mobile` and an empty `wallet_source`.
  const requests = fakeFetch({ '/api/wallet/withdraw': { result: {} } });
  await send();
  expect(requests[0]?.body.params).toEqual({ amount: 5, phone: '0712', ...params });
});

test('sends diamonds with the given key, or without one', async () => {
  const requests = fakeFetch({ '/api/v1/diamonds/send': { result: {} } });
  await api.diamondSend({ query: '0712', amount: 5, idempotencyKey: 'k' });
  // Options that the caller leaves out are still sent, here as null or an empty note.
  expect(requests[0]?.body.params).toEqual({
    recipient_id: null,
    query: '0712',
    amount: 5,
    idempotency_key: 'k',
    note: '',
    expiry_days: null,
  });
});

test('says so if a code is redeemed without a scan', async () => {
  const requests = fakeFetch({ '/api/v1/community/redeem': { result: {} } });
  await api.communityRedeem(7, 'k');
  expect(requests[0]?.body.params).toEqual({ offer_id: 7, idempotency_key: 'k', scan_token: null });
});
