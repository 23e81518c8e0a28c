/*
 * Runs the redeem screen against mocked server calls and an in-memory store, to check that
 * diamonds are used once, at a price the member has seen, and that a receipt survives leaving the
 * screen. Each test sets the server's replies, opens the screen and usually confirms. State lives
 * in three places that a test may change separately: the stored map, the store of unfinished work,
 * and the mocked replies. Timers are fake, so time passes only when a test advances it or a query
 * waits.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { unfinishedWork } from '@/services/unfinishedWork';
import { ReadFailed, Unconfirmed } from '@/utils/failure';
import { setServerTime } from '@/utils/time';
import V1Redeem from './Redeem';

/**
 * Jest moves `jest.mock` above the imports and lets its factory use outer variables only if their
 * names start with `mock`.
 */
const mockStored = new Map<string, string>();
jest.mock('@/platform/storage', () => {
  const get = async (key: string) => mockStored.get(key) ?? null;
  const set = async (key: string, value: string) => void mockStored.set(key, value);
  return { storage: { get, set } };
});

const item = { id: 7, name: 'Braids', price: 2500 };
/**
 * Uses the server's field names, so the tests also cover how replies are read. `item_id` links the
 * offer to the item that gives the price.
 */
const offer = { id: 5, item_id: 7, item_name: 'Braids', discount_kes: 400, diamond_cost: 50 };
const redemption = { id: 90, state: 'confirmed' };

const shop = jest.spyOn(api, 'communityMerchant');
const wallet = jest.spyOn(api, 'getCoinWallet');
const redeem = jest.spyOn(api, 'communityRedeem');
const list = jest.spyOn(api, 'communityRedemptions');
jest.spyOn(api, 'communityGoldExpiry').mockResolvedValue({});

/**
 * Opens with a scan token by default, which skips the scanner step. Passing `{}` leaves the token
 * out.
 */
function open(params: object = { scanToken: 'proof' }) {
  const onBalanceChange = jest.fn();
  render(
    <V1Redeem
      params={{ offerId: 5, merchantId: 2, ...params }}
      onNavigate={() => {}}
      onBack={() => {}}
      onBalanceChange={onBalanceChange}
    />,
  );
  return onBalanceChange;
}

/**
 * Waits for the button, so it also waits for the offer to load. The name holds the cost: it finds
 * nothing once the price differs from 50.
 */
async function confirm() {
  const button = await screen.findByRole('button', { name: 'Confirm and use 50 diamonds' });
  await act(async () => fireEvent.press(button));
}

// Both the map and the store must be emptied, or a receipt from one test would open in the next.
// `mockReset` also drops one-time replies that a test has queued but not used.
beforeEach(() => {
  jest.useFakeTimers();
  mockStored.clear();
  unfinishedWork.store.set({});
  shop.mockResolvedValue({ merchant: { id: 2, name: 'Nyota', items: [item], offers: [offer] } });
  wallet.mockResolvedValue({ balance_earned: 80 });
  redeem.mockReset().mockResolvedValue({ redemption_id: 90, shillings_saved: 400 });
  list.mockReset().mockResolvedValue({ redemptions: [redemption] });
});

test('doesn’t offer a discount that the member has just used on another phone', async () => {
  redeem.mockResolvedValue({ success: false, error: 'already_redeemed' });
  open();
  await confirm();
  expect(await screen.findByText('You have used this offer')).toBeTruthy();
});

test('shows a higher price before it takes any diamonds', async () => {
  open();
  await screen.findByRole('button', { name: 'Confirm and use 50 diamonds' });
  const dearer = { ...offer, diamond_cost: 70 };
  // Set after the first load, so the screen still shows 50 and only the check before payment sees
  // 70.
  shop.mockResolvedValue({ merchant: { id: 2, name: 'Nyota', items: [item], offers: [dearer] } });
  await confirm();
  expect(await screen.findByText(/^The price has changed/)).toBeTruthy();
  expect(redeem).not.toHaveBeenCalled();
  const button = await screen.findByRole('button', { name: 'Confirm and use 70 diamonds' });
  await act(async () => fireEvent.press(button));
  expect(await screen.findByText('Offer redeemed!')).toBeTruthy();
});

test('says that it failed if there is no connection at the counter', async () => {
  // Without a stored receipt, loading the page doesn't read the list, so this failure first
  // matters when the member confirms.
  list.mockRejectedValue(new ReadFailed('Connection lost.'));
  open();
  await confirm();
  expect(await screen.findByText('Something went wrong. Please try again.')).toBeTruthy();
  expect(redeem).not.toHaveBeenCalled();
});

test('shows no receipt if the reply was lost, and retries with the same key', async () => {
  list.mockResolvedValue({ redemptions: [] });
  // Two kinds of lost reply: one without any content, then a failed request. The third call gets
  // the normal reply from `beforeEach`.
  redeem.mockResolvedValueOnce({}).mockRejectedValueOnce(new Unconfirmed('Connection lost.'));
  const onBalanceChange = open();
  for (const _ of [1, 2]) {
    await confirm();
    await act(() => jest.advanceTimersByTimeAsync(3_000));
    expect(screen.getByText('You may have redeemed this already')).toBeTruthy();
    expect(screen.queryByText('Offer redeemed!')).toBeNull();
  }
  expect(onBalanceChange).not.toHaveBeenCalled();
  await confirm();
  expect(await screen.findByText('Offer redeemed!')).toBeTruthy();
  expect(onBalanceChange).toHaveBeenCalledTimes(1);
  const [first, ...others] = redeem.mock.calls;
  // All three calls must have the same arguments, the key included. A new key on a retry could pay
  // a second time.
  expect(others).toEqual([first, first]);
});

test('shows the receipt again to members who come back, instead of a second payment', async () => {
  setServerTime(new Date().toUTCString(), 0);
  open();
  await confirm();
  screen.unmount();
  open();
  expect(await screen.findByText('Verified online')).toBeTruthy();
  screen.unmount();
  // Android closed the app while the member was paying, and now there is no connection.
  unfinishedWork.store.set({});
  list.mockRejectedValue(new ReadFailed('Connection lost.'));
  open();
  await act(() => jest.advanceTimersByTimeAsync(1_000));
  expect(await screen.findByText('#RD-90')).toBeTruthy();
  screen.unmount();
  // The receipt is still stored, but the server now says that it was reversed, so the offer must
  // be open again.
  list.mockResolvedValue({ redemptions: [{ ...redemption, state: 'reversed' }] });
  open();
  expect(await screen.findByRole('button', { name: 'Confirm and use 50 diamonds' })).toBeTruthy();
  screen.unmount();
  unfinishedWork.store.set({});
  shop.mockResolvedValue({
    merchant: { id: 2, name: 'Nyota', items: [item], offers: [{ ...offer, is_used: true }] },
  });
  list.mockResolvedValue({ redemptions: [redemption] });
  // Moves the clock 25 hours on. The old receipt is no longer expected then, and the used offer
  // must not show a confirm button.
  await act(() => jest.advanceTimersByTimeAsync(25 * 3_600_000));
  open();
  expect(await screen.findByText('You have used this offer')).toBeTruthy();
  expect(screen.queryByRole('button', { name: /^Confirm/ })).toBeNull();
});

test('says how long ago an open receipt was checked', async () => {
  open();
  await confirm();
  expect(await screen.findByText('Verified online')).toBeTruthy();
  expect(screen.getByText('Checked just now')).toBeTruthy();
  // Later checks fail from here on, so the receipt's age keeps growing: 40 s is less than a
  // minute, and 40 + 100 = 140 s is 2 full minutes.
  list.mockRejectedValue(new Error('Connection lost.'));
  await act(() => jest.advanceTimersByTimeAsync(40_000));
  expect(screen.getByText('Checked <1 min ago')).toBeTruthy();
  await act(() => jest.advanceTimersByTimeAsync(100_000));
  expect(screen.getByText('Checked 2 min ago')).toBeTruthy();
  list.mockResolvedValue({ redemptions: [{ ...redemption, state: 'reversed' }] });
  await act(() => jest.advanceTimersByTimeAsync(30_000));
  expect(screen.getByText('Reversed — this discount no longer stands')).toBeTruthy();
});

test('shows no price if the offer’s item is missing', async () => {
  shop.mockResolvedValue({ merchant: { id: 2, name: 'Nyota', items: [], offers: [offer] } });
  open();
  await confirm();
  expect(await screen.findByText('Pay at the counter')).toBeTruthy();
  // The word boundary limits the pattern to a price of exactly 0, which is what a missing item
  // could otherwise turn into.
  expect(screen.queryByText(/KSh 0\b/)).toBeNull();
});

test('keeps the scanner closed if only bonus diamonds would cover the cost', async () => {
  // The cost is 50 and only the 40 earned diamonds count, so 10 are missing despite the 100 bonus
  // ones.
  wallet.mockResolvedValue({ balance_earned: 40, balance_promo: 100 });
  open({});
  expect(await screen.findByText('10 more earned diamonds needed first.')).toBeTruthy();
  expect(screen.getByText('Only earned diamonds count')).toBeTruthy();
  expect(screen.getByRole('button', { name: 'Open scanner' })).toBeDisabled();
});
