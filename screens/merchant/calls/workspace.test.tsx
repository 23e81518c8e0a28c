/*
 * Checks the merchant calls against faked replies, from the request they send to the value or
 * error that the caller gets. The first tests cover refusals, lost or incomplete replies, the
 * parameters of a save and the values that stand in for absent fields. The later ones cover the
 * page for people without access and the texts that describe prices, times and stock. Each fake
 * has to be set up before the call that uses it, and a test that needs another reply sets up a new
 * one.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { fakeFetch } from '@/api/fakeFetch';
import { NOT_MERCHANT, NotMerchant, orNotMerchant } from '@/screens/merchant/gate';
import { fulfilLine, prepLabel, priceText, shillings, stockLine } from '@/screens/merchant/texts';
import { Unconfirmed } from '@/utils/failure';
import { staffInvites, WorkspaceError, workspaceApi } from './workspace';

const SHOP_PATH = '/api/v1/community/merchant/me';
/**
 * Wraps the result as the server does and returns the recorded requests, so that a test can also
 * check what was sent.
 */
const fakeReply = (path: string, result: unknown) => fakeFetch({ [path]: { result } });
/**
 * `toMerchant` throws without these two records. They can be empty, as the figures inside them
 * have fallbacks.
 */
const figures = { today: {}, week: {} };
/**
 * The three records that `toOrderDetail` requires, for the same reason.
 */
const detail = { customer_detail: {}, amounts: {}, fulfilment: {} };

test('a refused order action returns the order as it is now', async () => {
  const order = { ...detail, id: 7, state: 'collected' };
  fakeReply(`${SHOP_PATH}/order/action`, { success: false, error: 'wrong_state', order });
  // Catching the error turns it into a value, so that its class, code and reply can be checked
  // together. If the call succeeded, `refusal` would be an order and the class check would fail.
  const refusal = await workspaceApi.updateOrder(7, 'accept').catch((error) => error);
  expect(refusal).toBeInstanceOf(WorkspaceError);
  // The server sent no message, so a general one is used. The reply stays on the error, which lets
  // a screen show the order's present state without another request.
  expect(refusal).toMatchObject({
    code: 'wrong_state',
    message: 'That could not be done.',
    reply: { order: { id: 7, state: 'collected' } },
  });
});

test('a missing reply is not a refusal, and an incomplete one is not a shop', async () => {
  fakeReply(SHOP_PATH, null);
  await expect(workspaceApi.dashboard()).rejects.toBeInstanceOf(Unconfirmed);
  // "today" is there but "week" isn't, so reading stops at "week" although the rest could be read.
  fakeReply(SHOP_PATH, { merchant: { id: 1, today: {} } });
  await expect(workspaceApi.dashboard()).rejects.toThrow('could not be loaded');
  // An `error` is enough for a refusal here, even without `success: false`.
  fakeReply('/api/v1/community/merchant/staff-invites/respond', { error: 'gone' });
  await expect(staffInvites.respond(4, true)).rejects.toThrow('That could not be done.');
});

test('saves a listing under its own id, and only the fields it was given', async () => {
  const requests = fakeReply(`${SHOP_PATH}/listing/save`, { listing: {}, created: true });
  await workspaceApi.saveListing(undefined, { name: 'Pilau' });
  // The values carry another id and ask to publish, but the arguments win: 5 replaces 9, and
  // `publish` keeps its default of false.
  await workspaceApi.saveListing(5, { item_id: 9, publish: true });
  expect(requests.map(({ body }) => body.params)).toEqual([
    { name: 'Pilau', publish: false },
    { item_id: 5, publish: false },
  ]);
});

test('fills in what the server leaves out', async () => {
  // "boss" is no known role and counts as the owner. `wallet_kes` is left out and has to stay
  // undefined.
  fakeReply(SHOP_PATH, { merchant: { ...figures, role: 'boss' } });
  const dashboard = await workspaceApi.dashboard();
  expect(dashboard).toMatchObject({
    role: 'owner',
    store: { fulfilPickup: false, deliveryAreas: '' },
  });
  expect(dashboard.walletKes).toBeUndefined();
  // A wallet with 0 in it must not be mistaken for one that the reply leaves out.
  fakeReply(SHOP_PATH, { merchant: { ...figures, role: 'staff', wallet_kes: 0 } });
  expect(await workspaceApi.dashboard()).toMatchObject({ role: 'staff', walletKes: 0 });
  fakeReply(`${SHOP_PATH}/store`, { store: { hold_until: '' } });
  const { store } = await workspaceApi.store();
  expect(store).toMatchObject({ deliveryAreaMode: 'radius', deliveryFeeMode: 'flat' });
  expect(store.payoutHoldUntil).toBeUndefined();
  // Without a balance record the list still loads. The 30-day figures have to be there, if only as
  // an empty record.
  fakeReply(`${SHOP_PATH}/offers`, { last_30_days: {} });
  expect((await workspaceApi.offers()).balanceDiamonds).toBeUndefined();
  // The reply to a deletion has no offer, and that must not count as an incomplete reply.
  fakeReply(`${SHOP_PATH}/offer/state`, { deleted: true });
  expect(await workspaceApi.setOfferState(3, 'delete')).toBeUndefined();
});

test('tells members why they can’t see a page, and lets other failures through', async () => {
  const refuse = (code: string) => orNotMerchant(Promise.reject(new WorkspaceError(code, 'No.')));
  const onNavigate = jest.fn();
  // `NotMerchant` isn't told the code, so its button depends on the refusal before it. Each render
  // has to follow its own refusal.
  expect(await refuse('owner_only')).toBe(NOT_MERCHANT);
  render(<NotMerchant onNavigate={onNavigate} />);
  fireEvent.press(screen.getByRole('button', { name: 'Back to dashboard' }));
  await expect(refuse('request_failed')).rejects.toThrow('No.');
  expect(await orNotMerchant(Promise.resolve(1))).toBe(1);
  expect(await refuse('not_merchant')).toBe(NOT_MERCHANT);
  render(<NotMerchant onNavigate={onNavigate} />);
  fireEvent.press(screen.getByRole('button', { name: 'Sell on Brivano' }));
  // Both pages share one mock, so this also checks the order: the dashboard for "owner_only", then
  // the application for "not_merchant".
  expect(onNavigate.mock.calls).toEqual([['merchant-dashboard'], ['merchant-apply-intro']]);
});

// A price of 0 is a price, while an absent one is "not set". A preparation time of 0 counts as not
// set, 45 is written as a range and 25 as a single figure.
test.each([
  [shillings(1234.5), 'KSh 1,235'],
  [shillings(), 'KSh 0'],
  [priceText(0), 'KSh 0'],
  [priceText(), 'Price not set'],
  [prepLabel(0), 'No preparation time set'],
  [prepLabel(45), 'Usually ready in 30–45 min'],
  [prepLabel(25), 'Usually ready in 25 min'],
  [fulfilLine(true, true), 'Pickup · Delivery'],
  [fulfilLine(false, false), 'No fulfilment chosen'],
])('writes %s', (text, expected) => expect(text).toBe(expected));

// The stock state decides the wording, not the quantity: "out" wins over a quantity of 2, and a
// service shows no quantity. 12.4 is written as 12.
test.each([
  ['service', 'ok', 4, 'Available'],
  ['product', 'ok', 12.4, 'In stock · 12 available'],
  ['product', 'low', 2, 'Low stock · 2 available'],
  ['product', 'out', 2, 'Out of stock'],
])(
  'says how many there are of a %s with the stock state "%s" (%d)',
  (type, stockState, stockQty, text) => {
    expect(stockLine({ type, trackStock: true, stockState, stockQty })).toBe(text);
  },
);
