/*
 * Checks how the member repositories turn backend replies into data or errors, with `api` and the
 * phone's position replaced by mocks. Apart from the `unwrap` table, a test sets a reply, calls a
 * repository or hook, and inspects the result or the arguments that reached the mock. The modules
 * under test are loaded once, so what the featured offers remember lasts from one call to the
 * next.
 */
import { act, renderHook } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { getCoords } from '@/member-frame/kit/location';
import type { Reply } from '@/utils/reply';
import { diamondRepository } from './diamonds';
import { publicRepository, useFeatured } from './featured';
import { merchantRepository } from './merchants';
import { socialRepository } from './social';
import { unwrap } from './unwrap';

jest.mock('@/member-frame/kit/location', () => ({ getCoords: jest.fn() }));
// Both module names give the same mock object, so a reply set through `backend` also holds for
// code that imports `api` from the visitor module.
jest.mock('@/api/visitor', () => jest.requireMock('@/api/backend'));
jest.mock('@/api/backend', () => ({
  api: {
    getCoinWallet: jest.fn(),
    communityGoldExpiry: jest.fn(),
    communityMerchants: jest.fn(),
    communityScan: jest.fn(),
    communityReviewSubmit: jest.fn(),
    communityFeatured: jest.fn(),
    communityRedeem: jest.fn(),
    diamondLookup: jest.fn(),
  },
}));

const backend = jest.mocked(api);

// Resetting also removes queued replies and implementations, so a mock without a reply set in the
// test returns `undefined`.
beforeEach(() => jest.resetAllMocks());

// An `error` code counts even beside `success: true`, and a `message` isn't used as the code:
// without `error` the result is `request_failed`.
test.each([
  [undefined, 'request_failed'],
  [{ success: false }, 'request_failed'],
  [{ success: false, message: 'A sentence' }, 'request_failed'],
  [{ success: true, error: 'insufficient_diamonds' }, 'insufficient_diamonds'],
])('%j fails with %s', (reply, code) => {
  expect(() => unwrap(reply)).toThrow(new Error(code));
});

test('the balance loads even if the expiry date doesn’t', async () => {
  backend.getCoinWallet.mockResolvedValue({ balance_earned: 248, balance_promo: 100 });
  backend.communityGoldExpiry.mockRejectedValue(new Error('Connection lost'));
  expect(await diamondRepository.wallet()).toMatchObject({ total: 348, earned: 248 });
  backend.getCoinWallet.mockResolvedValue({ success: false });
  await expect(diamondRepository.wallet()).rejects.toThrow('request_failed');
});

test('a review that the server refuses fails', async () => {
  // The reply has no `success` flag and even contains a review, yet its `error` must win.
  backend.communityReviewSubmit.mockResolvedValue({ error: 'not_a_customer', review: { id: 1 } });
  await expect(socialRepository.submitReview(1, 5, 'Tamu')).rejects.toThrow('not_a_customer');
});

test('without the member’s position, “nearby” returns the plain list', async () => {
  backend.communityMerchants.mockResolvedValue({ merchants: [{ id: 1 }] });
  const lastRequest = async () => {
    const [merchant] = await merchantRepository.list({ mode: 'nearby', q: 'tea' });
    expect(merchant).toMatchObject({ id: 1 });
    return backend.communityMerchants.mock.lastCall;
  };
  jest.mocked(getCoords).mockResolvedValue({ status: 'ok', coords: { lat: -1, lng: 36 } });
  expect(await lastRequest()).toEqual(['nearby', { lat: -1, lng: 36, q: 'tea' }]);
  jest.mocked(getCoords).mockResolvedValue({ status: 'denied' });
  expect(await lastRequest()).toEqual(['browse', { q: 'tea' }]);
});

test('after a scan, the offers use the prices of the shop’s items and the member’s balance', async () => {
  const offers = [{ id: 5, item_id: 2, discount_kes: 30, diamond_cost: 40 }];
  const merchant = { id: 1, name: 'Duka', items: [{ id: 2, price: 100 }], offers };
  backend.communityScan.mockResolvedValue({ merchant, member_balance: 40, scan_token: 't' });
  const { offers: found, scanToken } = await merchantRepository.scan('qr');
  // The price is 100 − 30 = 70. The balance of 40 equals the cost of 40, which still counts as
  // affordable. The offer names no shop, so `merchantId` comes from the merchant around it.
  expect(found).toMatchObject([{ id: 5, merchantId: 1, memberPriceKes: 70, affordable: true }]);
  expect(scanToken).toBe('t');
});

test('the redemption is read from the reply that confirms it', async () => {
  backend.communityRedeem.mockResolvedValue({
    redemption_id: 8,
    merchant_name: 'Duka',
    diamonds_spent: 30,
    new_balance: 12,
  });
  // The reply contains no time, so `redeemedAt` is checked against the clock before and after the
  // call.
  const startedAt = Date.now();
  const { redemption, newBalance } = await diamondRepository.redeem({
    offerId: 5,
    idempotencyKey: 'rdm_1',
  });
  expect(backend.communityRedeem).toHaveBeenCalledWith(5, 'rdm_1', null);
  expect(redemption).toMatchObject({ id: 8, diamondsSpent: 30, state: 'confirmed' });
  expect(Date.parse(redemption.redeemedAt)).toBeGreaterThanOrEqual(startedAt);
  expect(Date.parse(redemption.redeemedAt)).toBeLessThanOrEqual(Date.now());
  expect(newBalance).toBe(12);
});

test('an unknown address returns undefined, and any other refusal fails', async () => {
  backend.diamondLookup.mockResolvedValue({ success: false, error: 'member_not_found' });
  expect(await diamondRepository.lookupMember('x@y.z')).toBeUndefined();
  backend.diamondLookup.mockResolvedValue({ error: 'rate_limit_exceeded' });
  await expect(diamondRepository.lookupMember('x@y.z')).rejects.toThrow('rate_limit_exceeded');
});

test('samples are shown only until real offers have been loaded', async () => {
  const offers = async (reply: Reply) => {
    backend.communityFeatured.mockResolvedValue(reply);
    const { result, unmount } = renderHook(useFeatured);
    // Lets the mocked reply resolve and the hook take it in before its data is read.
    await act(async () => {});
    const { data } = result.current;
    unmount();
    return [data?.offers[0]?.id, data?.starterDiamonds];
  };
  // These calls share remembered state, so their order matters. A refused reply is ignored whole:
  // its 50 is not used, and the sample id −1 appears with 100 diamonds.
  expect(await offers({ success: false, starter_diamonds: 50 })).toEqual([-1, 100]);
  expect(await offers({ offers: [], starter_diamonds: 50 })).toEqual([-1, 50]);
  // A starter amount of 0 is a real value and must not fall back to the earlier 50 or 100.
  expect(await offers({ offers: [{ id: 3 }], starter_diamonds: 0 })).toEqual([3, 0]);
  expect(await offers({ success: false })).toEqual([3, 0]);
  expect(await offers({ offers: [] })).toEqual([3, 0]);
});

test('offers that were requested early are used once, and a failed request is sent again', async () => {
  const replyWith = (id: number) => ({ offers: [{ id }] });
  const firstId = async () => (await publicRepository.featured()).offers[0]?.id;
  // The first reply goes to `prepare`, the second to the later call. `[1, 1]` would mean that the
  // early reply was used twice.
  backend.communityFeatured.mockResolvedValueOnce(replyWith(1)).mockResolvedValueOnce(replyWith(2));
  publicRepository.prepare();
  expect([await firstId(), await firstId()]).toEqual([1, 2]);

  // The rejection is used up by `prepare`, so `firstId` gets 3 only if another request is sent.
  backend.communityFeatured.mockRejectedValueOnce(new Error()).mockResolvedValueOnce(replyWith(3));
  publicRepository.prepare();
  expect(await firstId()).toBe(3);
});
