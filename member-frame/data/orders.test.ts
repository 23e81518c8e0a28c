/*
 * Runs the order functions against a mocked backend and a mocked alert, to check what is sent, how
 * refusals and lost replies become errors, and what the member is told. Mocks lose their replies
 * before each test, so a test has to set those it needs before it calls.
 */
import { api } from '@/api/backend';
import { bvAlert } from '@/services/alert';
import { Unconfirmed } from '@/utils/failure';
import { addToCart, OrderError, orderApi, orderOf } from './orders';

jest.mock('@/services/alert', () => ({ bvAlert: jest.fn() }));
// The factory replaces the whole module, so `api` has only these five methods. A test that reaches
// another one has to add it here.
jest.mock('@/api/backend', () => ({
  api: {
    orderCart: jest.fn(),
    orderCarts: jest.fn(),
    orderCartAdd: jest.fn(),
    orderPay: jest.fn(),
    orderFulfilment: jest.fn(),
  },
}));

const backend = jest.mocked(api);
const alert = jest.mocked(bvAlert);

beforeEach(() => jest.resetAllMocks());

test('a refusal contains the server’s message and the current order', async () => {
  // A function, so that each call sends a new request and meets the reply that was set last.
  const pay = () => orderApi.pay(1, '0712345678', true);
  backend.orderPay.mockResolvedValue({
    error: 'stock',
    message: 'Sold out.',
    order: { id: 1 },
  });
  // Turns the rejection into a value, so that several checks can look at the same error. If `pay`
  // succeeded, the first check would fail.
  const failure = await pay().catch((error) => error);
  expect(failure).toBeInstanceOf(OrderError);
  expect(failure).toMatchObject({ code: 'stock', message: 'Sold out.' });
  expect(orderOf(failure.reply)).toMatchObject({ id: 1 });
  // A numeric code becomes text, and a refusal without a message gets the general one.
  backend.orderPay.mockResolvedValue({ error: 7 });
  await expect(pay()).rejects.toMatchObject({ code: '7', message: 'That could not be done.' });
  backend.orderPay.mockResolvedValue(null);
  // Nobody knows whether a prompt was sent.
  await expect(pay()).rejects.toBeInstanceOf(Unconfirmed);
});

test('a pickup sends no address', async () => {
  backend.orderFulfilment.mockResolvedValue({});
  // `wayOf` keeps only the mode for a pickup, even if the form still holds a delivery address.
  await orderApi.quoteFulfilment(1, { mode: 'pickup', address: 'Home', latitude: 1, longitude: 2 });
  expect(backend.orderFulfilment).toHaveBeenCalledWith(1, { mode: 'pickup' });
});

test('a double tap adds only one item, and the alert says what is in the cart', async () => {
  const order = { merchant: { id: 4, name: 'Duka' }, lines: [{ qty: 2 }, { qty: 1 }] };
  backend.orderCartAdd.mockResolvedValue({ order });
  const go = jest.fn();
  // The first call adds the id to `addingIds` before it waits, so the second returns at once
  // without a request or an alert. The lines hold 2 + 1 = 3 items.
  await Promise.all([addToCart(5, 'Eggs', go), addToCart(5, 'Eggs', go)]);
  expect(backend.orderCartAdd).toHaveBeenCalledTimes(1);
  expect(alert.mock.calls).toMatchObject([
    ['Eggs added', '3 items in your cart from Duka.', [{}, { text: 'View cart' }]],
  ]);
  // The alert is a mock, so the test presses its second button itself.
  alert.mock.lastCall?.[2]?.[1]?.onPress?.();
  expect(go).toHaveBeenCalledWith('community-cart', { merchantId: 4 });

  // The same item can be added again because `finally` released its id. A reply without an order
  // counts as a failure.
  backend.orderCartAdd.mockResolvedValue({ success: true });
  await addToCart(5, 'Eggs', go);
  expect(alert).toHaveBeenLastCalledWith('Not added', 'That could not be done.');
});

test('after a lost reply, checks the carts before saying that the item wasn’t added', async () => {
  const add = () => addToCart(5, 'Eggs', jest.fn());
  backend.orderCartAdd.mockRejectedValue(new Unconfirmed('Connection lost.'));
  backend.orderCarts.mockResolvedValue({ carts: [{ merchant_id: 3 }, { merchant_id: 4 }] });
  // The carts are requested in the order of the summaries, so this first reply belongs to shop 3,
  // which lacks the item, and the next to shop 4.
  backend.orderCart.mockResolvedValueOnce({ order: { lines: [{ item_id: 8, qty: 1 }] } });
  const order = { merchant: { id: 4, name: 'Duka' }, lines: [{ item_id: 5, qty: 2 }] };
  backend.orderCart.mockResolvedValueOnce({ order });
  await expect(add()).resolves.toMatchObject({ merchant: { id: 4 } });
  expect(alert.mock.lastCall?.slice(0, 2)).toEqual([
    'Check your cart',
    expect.stringContaining('Your cart from Duka holds 2 × Eggs.'),
  ]);
  // With no cart to prove that the item arrived, the alert leaves the outcome open.
  backend.orderCarts.mockResolvedValue({ carts: [] });
  await add();
  expect(alert).toHaveBeenLastCalledWith('Not confirmed yet', 'Connection lost.');
});
