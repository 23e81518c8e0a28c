/*
 * Tests the merchant's order pages through what they show, with the calls to the server replaced
 * by mocks. Most cases render a page, press its buttons by their accessible names and then check
 * the texts, the alerts and the calls made. They concentrate on what goes wrong between two people
 * or two requests: refusals, lost replies, late loads and changes by colleagues. Orders are built
 * from wire data by the app's own converters, so the conversion is exercised as well.
 */
import { act, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react-native';
import { pendingReply } from '@/api/fakeFetch';
import { toOrderDetail, toOrderRow, WorkspaceError, workspaceApi } from '@/screens/merchant/calls';
import { RecentOrders } from '@/screens/merchant/home/RecentOrders';
import { onAlert } from '@/services/alert';
import { comeBack } from '@/services/testing/comeBack';
import { unfinishedWork } from '@/services/unfinishedWork';
import { ReadFailed, Unconfirmed } from '@/utils/failure';
import MerchantOrder from './Order';
import { OrderCard } from './OrderCard';
import MerchantOrders from './Orders';
import OrderUpdate from './OrderUpdate';
import { useShopOrder } from './useShopOrder';

const ID = 7;
/**
 * The least that the tests need of an order in its wire form. The helper below lays a test's own
 * fields over it, and a nested object such as amounts is replaced whole, not merged.
 */
const detail = { id: ID, number: 'BV7', customer_detail: {}, amounts: {}, fulfilment: {} };
const order = (wire: object) => toOrderDetail({ ...detail, ...wire });
/**
 * The id is a string, as it is in a route, so the pages have to convert it themselves.
 */
const pageProps = {
  params: { orderId: String(ID) },
  onNavigate: jest.fn(),
  onForward: jest.fn(),
  onBack: jest.fn(),
};
/**
 * The listener is registered once for the whole run and pushes to these two arrays, which are
 * emptied before each test.
 */
const alerts: string[] = [];
const messages: string[] = [];
onAlert(({ title, message }) => {
  alerts.push(title);
  messages.push(message);
});

const mockCall = (name: 'order' | 'updateOrder') => jest.spyOn(workspaceApi, name);
/**
 * This waits for the button to appear, so it also serves to wait for the first load.
 */
const button = (name: string) => screen.findByRole('button', { name });

beforeEach(() => {
  alerts.length = 0;
  messages.length = 0;
});
// Puts the real calls back, so a reply set up in one test can't leak into the next.
afterEach(() => jest.restoreAllMocks());

/**
 * Two orders on either side of acceptance. Their actions decide which buttons the pages offer.
 */
const NEW_ORDER = order({ state: 'paid', actions: ['accept', 'cant_fulfil'] });
const ACCEPTED_ORDER = order({ state: 'accepted', actions: ['preparing', 'cant_fulfil'] });

test('after a refusal, shows the order as it is now, with its actions', async () => {
  mockCall('order').mockResolvedValue(NEW_ORDER);
  // This stays in wire form, because the error carries the order as the server sent it. The read
  // keeps answering with the new order, so the cancellation can be known only from the refusal.
  const latest = { ...detail, state: 'cancelled', cancel: { reason: 'Changed my mind' } };
  mockCall('updateOrder').mockRejectedValue(
    new WorkspaceError('wrong_state', 'Too late.', { order: latest }),
  );
  render(<MerchantOrder {...pageProps} />);
  fireEvent.press(await button('Accept order'));
  await screen.findByText('Changed my mind');
  expect(alerts).toEqual(['Not updated']);
  expect(screen.queryByRole('button', { name: 'Accept order' })).toBeNull();
});

test('names the order when it reports a step whose reply was lost', async () => {
  // Stands for an accept that was sent in an earlier session and got no reply. It is kept under
  // the name for this order before the page opens.
  const lostRequest = { asked: ['accept'], key: 'k', before: [], at: Date.now() };
  await unfinishedWork.keep(unfinishedWork.requestName(`shop order ${ID}`), lostRequest);
  // Replaced as soon as the promise below is created, which lets the test decide when the first
  // load ends.
  let finishLoading = (_: typeof ACCEPTED_ORDER) => {};
  mockCall('order')
    .mockReturnValueOnce(new Promise((done) => (finishLoading = done)))
    .mockResolvedValue(ACCEPTED_ORDER);
  render(<MerchantOrder {...pageProps} />);
  // Gives the stored request time to be picked up while the order is still loading. The message
  // needs the number BV7, which isn't known until the next line lets the load finish.
  await act(async () => {});
  await act(async () => finishLoading(ACCEPTED_ORDER));
  await waitFor(() => expect(messages).toEqual(['Order BV7 was accepted.']));
});

test('doesn’t cancel an order that somebody has packed since it was shown', async () => {
  const reasons = (...labels: string[]) => ({
    cant_fulfil_reasons: labels.map((label) => ({ key: label, label })),
  });
  const packedOrder = { state: 'ready', actions: ['cant_fulfil'], ...reasons('Nobody came') };
  // The first read shows an order that can be cancelled because it sold out. Every later read
  // finds it packed, with a different reason on offer.
  mockCall('order')
    .mockResolvedValueOnce(order({ ...NEW_ORDER, ...reasons('Sold out') }))
    .mockResolvedValue(order(packedOrder));
  const updateOrder = mockCall('updateOrder').mockResolvedValue(order({ state: 'cancelled' }));
  render(<MerchantOrder {...pageProps} />);
  fireEvent.press(await button("Can't fulfil"));
  fireEvent.press(screen.getByRole('radio', { name: 'Sold out' }));
  fireEvent.press(await button('Cancel order'));
  // The first press leads to a fresh read instead of a cancellation. The old reason no longer
  // applies, so the merchant is told about the change and has to choose again.
  const newReason = await screen.findByRole('radio', { name: 'Nobody came' });
  expect(messages).toEqual(['This order has changed since you opened it. Check it again.']);
  expect(updateOrder).not.toHaveBeenCalled();
  // The reason picked before must not carry over to the changed order, so the button stays
  // disabled until a new one is chosen. The second attempt then makes the single call.
  expect(await button('Cancel order')).toBeDisabled();
  fireEvent.press(newReason);
  fireEvent.press(await button('Cancel order'));
  await waitFor(() => expect(updateOrder).toHaveBeenCalledTimes(1));
});

test('hides the order from somebody who has been removed from the team', async () => {
  const refusal = new WorkspaceError('not_merchant', 'You have no shop.');
  // The order loads once, and from then on both reading and updating are refused. The page has to
  // replace the order it already shows with the explanation for people without a shop.
  mockCall('order').mockResolvedValueOnce(NEW_ORDER).mockRejectedValue(refusal);
  mockCall('updateOrder').mockRejectedValue(refusal);
  render(<MerchantOrder {...pageProps} />);
  fireEvent.press(await button('Accept order'));
  await screen.findByText('This is for Brivano merchants');
});

test('doesn’t accept an order twice if the reply was lost', async () => {
  // The update reaches the server but its reply doesn't, so the read that follows shows the order
  // as accepted. The page must take that as success: it offers the next step and raises no alert.
  mockCall('order').mockResolvedValueOnce(NEW_ORDER).mockResolvedValue(ACCEPTED_ORDER);
  mockCall('updateOrder').mockRejectedValue(new Unconfirmed('Connection lost.'));
  render(<MerchantOrder {...pageProps} />);
  fireEvent.press(await button('Accept order'));
  await button('Update status');
  expect(alerts).toEqual([]);
});

test('doesn’t hand over an order that a colleague has already handed over', async () => {
  mockCall('order').mockResolvedValue(order({ state: 'ready', actions: ['handover'] }));
  // The refusal brings an order that is collected and has no actions left. That removes the
  // confirm button, yet the reason must stay visible in the page.
  mockCall('updateOrder').mockRejectedValue(
    new WorkspaceError('wrong_state', 'Handed over before.', {
      order: { ...detail, state: 'collected' },
    }),
  );
  render(<OrderUpdate {...pageProps} />);
  fireEvent.changeText(await screen.findByLabelText("Customer's code"), '123456');
  fireEvent.press(await button('Complete handover'));
  expect(await screen.findByRole('alert')).toHaveTextContent('Handed over before.');
  expect(screen.queryByRole('button', { name: 'Complete handover' })).toBeNull();
  // An alert here would mean that the page had reported this merchant's own handover as complete.
  expect(alerts).toEqual([]);
});

test('never stores the customer’s code on the phone, even if the reply is lost', async () => {
  mockCall('order').mockResolvedValue(order({ state: 'ready', actions: ['handover'] }));
  const updateOrder = mockCall('updateOrder').mockRejectedValue(
    new Unconfirmed('Connection lost.'),
  );
  render(<OrderUpdate {...pageProps} />);
  fireEvent.changeText(await screen.findByLabelText("Customer's code"), '123456');
  fireEvent.press(await button('Complete handover'));
  await waitFor(() => expect(updateOrder).toHaveBeenCalledWith(ID, 'handover', { code: '123456' }));
  // A step without a reply is kept on the phone so that it can be settled later. Finding
  // "handover" first proves that something was stored, so the missing code isn't just the result
  // of an empty store.
  const storedText = JSON.stringify(unfinishedWork.store.get());
  expect(storedText).toContain('handover');
  expect(storedText).not.toContain('123456');
});

test('ignores a load that began before the last step', async () => {
  const { promise: lateReply, answer } = pendingReply<typeof NEW_ORDER>();
  // The second read stays open until the test answers it, and its answer is the order from before
  // the step.
  mockCall('order').mockResolvedValueOnce(NEW_ORDER).mockReturnValueOnce(lateReply);
  mockCall('updateOrder').mockResolvedValue(ACCEPTED_ORDER);
  const { result } = renderHook(() => useShopOrder(ID));
  await act(async () => {});
  // The sequence is the point: the refresh starts, the step completes, and only then does the old
  // read arrive. Were the late answer used, an accepted order would turn back into a new one.
  act(() => result.current.load.refresh());
  await act(() => result.current.updateOrder('accept'));
  await act(async () => answer(NEW_ORDER));
  // Compares identity, so the hook must still hold the very object that the step returned.
  expect(result.current.order).toBe(ACCEPTED_ORDER);
});

test('shows what colleagues have changed, and keeps the order without a connection', async () => {
  const read = mockCall('order').mockResolvedValue(ACCEPTED_ORDER);
  render(<MerchantOrder {...pageProps} />);
  await button('Update status');
  // Losing the connection must not take the order off the screen, so the first return to the app
  // leaves it as it was. The second one succeeds and shows that a colleague has cancelled it.
  read.mockRejectedValue(new Unconfirmed('Connection lost.'));
  await comeBack();
  screen.getByText('Payment summary');
  read.mockResolvedValue(order({ state: 'cancelled', cancel: { reason: 'Sold out' } }));
  await comeBack();
  screen.getByText('Sold out');
  expect(screen.queryByRole('button', { name: 'Update status' })).toBeNull();
});

test('shows the customer’s note first, also when the order is prepared', async () => {
  const note = 'No nuts, allergic';
  mockCall('order').mockResolvedValue(order({ ...ACCEPTED_ORDER, note }));
  // Both pages get the same check, because a note about an allergy matters at either point.
  for (const Page of [MerchantOrder, OrderUpdate]) {
    render(<Page {...pageProps} />);
    await screen.findByText(note);
    // Skips the first heading on the page and expects the note to be the next one, ahead of all
    // other sections.
    const [, heading] = screen.getAllByRole('heading');
    expect(heading).toHaveTextContent('Customer note');
    // Takes the first page away, so that the searches in the next round can't match it.
    screen.unmount();
  }
});

test('accepts a preparation time of up to a day, and shows next to the button what the customer is told', async () => {
  mockCall('order').mockResolvedValue(ACCEPTED_ORDER);
  const updateOrder = mockCall('updateOrder').mockResolvedValue(order({ state: 'preparing' }));
  render(<OrderUpdate {...pageProps} />);
  fireEvent.press(await button('Custom'));
  const confirmButton = await button('Mark as preparing');
  const typeMinutes = (minutes: string) =>
    fireEvent.changeText(screen.getByLabelText('Minutes until ready'), minutes);
  // An empty field counts as 0 minutes, 0 is below the minimum and 1441 is one over a day. 1440
  // below is the highest value allowed.
  for (const minutes of ['', '0', '1441']) {
    typeMinutes(minutes);
    expect(confirmButton).toBeDisabled();
  }
  typeMinutes('1440');
  // Only the form of the time is checked, since the time itself depends on when the test runs.
  screen.getByText(/^Expected ready time: \d\d:\d\d\.$/);
  fireEvent.press(confirmButton);
  // The order that comes back has no actions, so the page runs out of steps and says so.
  await screen.findByText('There is nothing more to update on this order.');
  expect(updateOrder).toHaveBeenCalledWith(ID, 'preparing', { etaMinutes: 1440 });
});

test.each([
  ['the owner', 475, 'Order BV7 is complete. Your earnings are in your balance.'],
  ['a helper', undefined, 'Order BV7 is complete.'],
])('tells %s about earnings only if they may see them', async (_, net, message) => {
  mockCall('order').mockResolvedValue(order({ state: 'ready', actions: ['handover'] }));
  // The net decides the wording: 475 adds the sentence about earnings, while undefined, as a
  // helper would get, leaves it out.
  mockCall('updateOrder').mockResolvedValue(order({ state: 'collected', amounts: { net } }));
  render(<OrderUpdate {...pageProps} />);
  fireEvent.changeText(await screen.findByLabelText("Customer's code"), '123456');
  fireEvent.press(await button('Complete handover'));
  await waitFor(() => expect(messages).toEqual([message]));
});

test.each([
  ['pending_payment', 0],
  ['cancelled', 0],
  ['paid', 1],
  ['review', 1],
])('says of an order in "%s" that the customer paid: %d', (state, times) => {
  // A row with only an id and a state must be enough to draw the card. The count is 0 or 1, so a
  // payment that is mentioned twice would fail too.
  render(<OrderCard order={toOrderRow({ id: ID, state })} onNavigate={jest.fn()} />);
  expect(screen.queryAllByText(/Customer paid/)).toHaveLength(times);
});

test.each([
  ['preparing', /^Ready by /],
  ['cancelled', 'Sun 8 Mar, 11:00–13:00'],
])('the list shows the time that matters for an order that is %s', (state, text) => {
  // Both times are given in each case, so the card has to choose by state: the estimate while
  // preparing, the agreed slot once cancelled.
  const times = { when: 'Sun 8 Mar, 11:00–13:00', ready_eta: '2026-03-05 10:00:00' };
  render(<OrderCard order={toOrderRow({ id: ID, state, ...times })} onNavigate={jest.fn()} />);
  screen.getByText(text, { includeHiddenElements: true });
});

test.each([
  ['ready', 'You receive KSh 475.50 when the order is complete.', 1],
  ['collected', 'You received KSh 475.50 for this order.', 0],
  ['cancelled', undefined, 0],
])(
  'an order that is %s mentions earnings and the code only if they still apply',
  async (state, earningsText, codeCount) => {
    // The figures agree with each other: 500 less the fee of 24.5 leaves 475.5.
    const amounts = { total: 500, platform_fee: 24.5, net: 475.5 };
    mockCall('order').mockResolvedValue(order({ state, amounts }));
    render(<MerchantOrder {...pageProps} />);
    await screen.findByText('Payment summary');
    // The pattern matches "You received" as well. Without a match the result is undefined, which
    // is what the cancelled case expects.
    expect(screen.queryByText(/^You receive/)?.props.children).toBe(earningsText);
    expect(screen.queryAllByText('Pickup code required at handover.')).toHaveLength(codeCount);
  },
);

test.each([
  ['more than', 621, 1],
  // The last redemption went to somebody else.
  ['just', 541.5, 0],
])(
  'explains the earnings of a shop that gets %s its share of the payment',
  async (_, net, times) => {
    // The shop's share is 570 less 28.5, which is 541.5. A net of 621 is above that and needs the
    // explanation; a net of exactly 541.5 doesn't.
    const amounts = { total: 570, saving: 80, platform_fee: 28.5, net };
    mockCall('order').mockResolvedValue(order({ state: 'ready', amounts }));
    render(<MerchantOrder {...pageProps} />);
    await screen.findByText(/^You receive KSh/);
    expect(
      screen.queryAllByText(/includes the part of the discount that your offer balance pays/),
    ).toHaveLength(times);
  },
);

test('the dashboard shows the state of an order', () => {
  const at = '2026-03-05 10:00:00';
  const acceptedOrder = { id: ID, number: 'BV7', state: 'accepted', total: 500, items: 1, at };
  render(<RecentOrders orders={[acceptedOrder]} onNavigate={jest.fn()} />);
  screen.getByText('Accepted');
});

test('shows new orders when the merchant comes back, and keeps the filter and search', async () => {
  // Timers are faked so that the test itself decides how much time passes, in steps of 100
  // milliseconds.
  jest.useFakeTimers();
  const row = (id: number) => toOrderRow({ id, number: `BV${id}`, state: 'ready', label: 'Ready' });
  // Only the count of ready orders is filled in, so the page also has to cope with counts that are
  // missing.
  const reply = (...orders: ReturnType<typeof toOrderRow>[]) => ({
    counts: { ready: orders.length },
    needsResponse: 0,
    orders,
  });
  const read = jest.spyOn(workspaceApi, 'orders').mockResolvedValue(reply(row(7)));
  render(<MerchantOrders onNavigate={jest.fn()} />);
  const pass = () => act(() => jest.advanceTimersByTimeAsync(100));
  await pass();
  fireEvent.press(screen.getByRole('tab', { name: /^Ready/ }));
  fireEvent.changeText(screen.getByLabelText('Search order or customer'), 'Brian');
  await pass();
  // A new order arrives while the merchant is away. It has to appear on return, without the chosen
  // filter or the typed text being reset.
  read.mockResolvedValue(reply(row(8), row(7)));
  await comeBack();
  screen.getByText('BV8');
  expect(read).toHaveBeenLastCalledWith('ready', '');
  expect(screen.getByLabelText('Search order or customer')).toHaveProp('value', 'Brian');
  // A failed read on return must leave the list in place, so BV8 is still expected.
  read.mockRejectedValue(new ReadFailed('Connection lost.'));
  await comeBack();
  screen.getByText('BV8');
  await pass();
  // Gives the real timers back, which restoring the mocks doesn't do.
  jest.useRealTimers();
});
