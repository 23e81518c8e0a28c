/*
 * Runs the order pages and `useOrder` against spies on `orderApi`, with a fake clock, and checks
 * what the member reads, which alerts appear and where the app goes. A test first sets the
 * replies, then renders the page, and then moves the clock with `pass` so that replies, countdowns
 * and repeated reads can happen. Replies are built with `toOrder` from the server's field names,
 * so the conversion is tested along the way. The recorded alerts and navigation are shared by the
 * tests and emptied before each one.
 */
import { act, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react-native';
import { pendingReply } from '@/api/fakeFetch';
import { currentIdempotencyKey } from '@/api/request';
import { type Order, OrderError, orderApi, toOrder } from '@/member-frame/data/orders';
import { HistoryStep } from '@/member-frame/kit/historyStep';
import { beginTap, endTap } from '@/platform/tapRule';
import { onAlert } from '@/services/alert';
import { comeBack } from '@/services/testing/comeBack';
import { tappedButton } from '@/services/testing/tappedButton';
import { unfinishedWork } from '@/services/unfinishedWork';
import { ksh } from '@/utils/currency';
import { ReadFailed, Unconfirmed } from '@/utils/failure';
import { pause } from '@/utils/pause';
import { toServerTime } from '@/utils/time';
import Cart from './Cart';
import Confirmed from './Confirmed';
import { dayLabel } from './dayLabel';
import OrderPage from './OrderPage';
import Pay from './Pay';
import PaymentStatus from './PaymentStatus';
import Pickup from './Pickup';
import { useOrder } from './useOrder';

const ID = 7;
/**
 * Titles of the alerts, in the order in which they appeared.
 */
const alerts: string[] = [];
const onNavigate = jest.fn();
const props = {
  params: { orderId: String(ID) },
  onNavigate,
  onForward: onNavigate,
  onBack: () => undefined,
  onBalanceChange: () => undefined,
};

/**
 * Spying on the same method again returns the existing spy, so several calls in one test add to
 * one queue of replies. The loose type allows replies that the real method's type forbids, such as
 * undefined.
 */
const mockCall = (name: keyof typeof orderApi) => jest.spyOn(orderApi, name) as jest.SpyInstance;
/**
 * Takes fields as the server names them, for example `can_cancel`. The id is 7 unless `wire`
 * contains another one.
 */
const order = (wire: object) => toOrder({ id: ID, ...wire });
/**
 * Fails if no button, or more than one, has that name.
 */
const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));
/**
 * Moves the fake clock and lets promises settle inside `act`, so the page has rendered the result
 * afterwards. Even `pass(0)` is enough for a reply that is already there.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

beforeEach(() => {
  // The server sends whole seconds, so start at one, or a countdown could be off by one.
  jest.useFakeTimers({ now: Date.UTC(2026, 11, 23, 9) });
  // Emptied in place, because the listener below keeps pushing into this same array.
  alerts.length = 0;
  onNavigate.mockClear();
});
// Puts the real `orderApi` methods back, so a reply set in one test can't reach the next.
afterEach(() => jest.restoreAllMocks());
// Registered once and never removed, so it also records alerts in tests that add a listener of
// their own.
onAlert(({ title }) => alerts.push(title));

describe('sending the prompt again', () => {
  const waitingOrder = (sentAt: number) =>
    order({
      state: 'pending_payment',
      payment: { phone: '254712345678', sent_at: toServerTime(sentAt) },
    });
  const RESEND = "Didn't get the prompt? Resend";
  // The order as the server has it now. A test assigns a new one to change what the next status
  // read returns.
  let server: Order;

  // Rendering again with the same `step` object stands for coming back to the same entry in the
  // history.
  const pageAt = (step: object) => (
    <HistoryStep value={step}>
      <PaymentStatus {...props} />
    </HistoryStep>
  );

  // Opens the page at a point where the prompt may be sent again.
  async function open(step = {}) {
    // The wait is 90 seconds and 30 have passed, so the button starts at 60.
    server = waitingOrder(Date.now() - 30_000);
    // Reads `server` at each call, so later assignments take effect without a new mock.
    mockCall('status').mockImplementation(async () => server);
    render(pageAt(step));
    await pass(0);
    screen.getByText(`${RESEND} in 60s`);
    // One second more than the countdown, so the button no longer shows a time and can be found by
    // its plain name.
    await pass(61_000);
  }

  test('sends one prompt after two taps, and waits 90 seconds for it', async () => {
    await open();
    // Also moves `server` to the new sending time, or the next status read would bring back the
    // old prompt and its finished countdown.
    const pay = mockCall('pay').mockImplementation(async () => {
      server = waitingOrder(Date.now());
      return server;
    });
    press(RESEND);
    // Comes before the clock moves, so the first request is still under way.
    press(RESEND);
    await pass(100);
    expect(pay.mock.calls).toEqual([[ID, '254712345678', false]]);
    screen.getByText(`${RESEND} in 90s`);
  });

  test('doesn’t say that a prompt wasn’t sent if only the reply was lost', async () => {
    await open();
    // The server has sent the prompt before the error is thrown, and only a later status read can
    // show that.
    mockCall('pay').mockImplementation(async () => {
      server = waitingOrder(Date.now());
      throw new Unconfirmed('Connection lost.');
    });
    press(RESEND);
    await pass(4_000);
    expect(alerts).toEqual([]);
    // About 4 of the 90 seconds have passed, so the rest is in the eighties. A restarted countdown
    // proves that the page found the new prompt.
    screen.getByText(/Resend in 8\ds/);
  });

  test('doesn’t mistake the first prompt, whose reply was lost, for the next one', async () => {
    await open();
    // An earlier request that never got its reply, with a key of its own.
    const request = { asked: ['254712345678', false], key: 'first', before: [], at: Date.now() };
    // Must be the same name as in `paymentOnce`, or the page wouldn't find the kept request.
    const name = unfinishedWork.requestName(`payment of order ${ID}`);
    await act(() => unfinishedWork.keep(name, request));
    const keys: string[] = [];
    mockCall('pay').mockImplementation(async () => {
      keys.push(currentIdempotencyKey());
      server = waitingOrder(Date.now());
      return server;
    });
    press(RESEND);
    await pass(4_000);
    // Exactly one request was sent, and under a new key. With the old key it would count as a
    // repeat of the first prompt.
    expect(keys).toEqual([expect.not.stringMatching('first')]);
  });

  test.each(['late', 'lost'])(
    'doesn’t ask for the PIN if the member has paid before the reply is %s',
    async (how) => {
      await open();
      mockCall('pay').mockImplementation(async () => {
        const reply = waitingOrder(Date.now());
        // The status read already says "paid" while the reply to `pay` still describes a waiting
        // order.
        server = { ...reply, state: 'paid' };
        await pause(20_000);
        if (how === 'lost') throw new Unconfirmed('Connection lost.');
        return reply;
      });
      press(RESEND);
      // The reply takes 20 seconds, so after 15 the page can have learned of the payment only from
      // the status.
      await pass(15_000);
      expect(onNavigate).toHaveBeenCalledWith('community-order-confirmed', { orderId: ID });
      // Goes past the 20 seconds, so the late reply or the error arrives now and must not cause an
      // alert.
      await pass(15_000);
      expect(alerts).toEqual([]);
    },
  );

  test('tells the member not to approve a prompt for items that are sold out, and opens the cart', async () => {
    // Kept in a variable because both renderings need the same object.
    const step = {};
    await open(step);
    mockCall('pay').mockRejectedValue(new OrderError('stock', 'Eggs are sold out.'));
    press(RESEND);
    await pass(20_000);
    expect(alerts).toEqual(['Prompt not sent']);
    // The member looks at another page and comes back.
    screen.unmount();
    // The warning has to survive this new mount, since the first prompt can still be approved on
    // the phone.
    render(pageAt(step));
    await pass(0);
    screen.getByText('Don’t approve the first prompt');
    screen.getByText('Eggs are sold out.');
    mockCall('cancelPayment').mockResolvedValue(order({ state: 'draft' }));
    press('Back to the cart');
    await pass(100);
    // The orders in this test name no shop, which gives the merchant id 0.
    expect(onNavigate).toHaveBeenCalledWith('community-cart', { merchantId: 0 });
  });

  test('sends no new prompt if the payment has arrived', async () => {
    await open();
    const pay = mockCall('pay');
    // Changed after the page has opened, so the press has to look at the order's current state
    // before it sends anything.
    server = order({ state: 'paid' });
    press(RESEND);
    await pass(100);
    expect(pay).not.toHaveBeenCalled();
    expect(onNavigate).toHaveBeenCalledWith('community-order-confirmed', { orderId: ID });
  });
});

test('keeps the newest order if an older reply comes last', async () => {
  // Two replies that the test can answer in an order of its choice.
  const [first, second] = [pendingReply<Order>(), pendingReply<Order>()];
  const { result } = renderHook(() => useOrder(async () => order({ state: 'paid' })));
  await pass(0);
  // Both reads start before either is answered. The second one is therefore the newer, whichever
  // reply comes first.
  for (const { promise } of [first, second]) void result.current.read(() => promise);
  second.answer(order({ state: 'ready' }));
  await pass(0);
  // Arrives last but belongs to the older read, so "ready" has to stay.
  first.answer(order({ state: 'preparing' }));
  await pass(0);
  expect(result.current.order?.state).toBe('ready');
});

test('ignores a late reply from before the order was cancelled', async () => {
  const paidOrder = order({ state: 'paid', can_cancel: true, amounts: { total: 500 } });
  const { promise, answer: answerLate } = pendingReply<Order>();
  mockCall('get').mockResolvedValueOnce(paidOrder);
  // The second read hangs until `answerLate` is called, which happens after the cancelling.
  mockCall('get').mockReturnValueOnce(promise);
  mockCall('cancel').mockResolvedValue(
    order({
      state: 'cancelled',
      refund: { state: 'due', amount: 500 },
      payment: { phone_masked: '0722 ••• 456' },
    }),
  );
  // Presses the last button of each alert, which is "Cancel order" in the question.
  const stop = onAlert(({ buttons }) => buttons.at(-1)?.onPress?.());
  render(<OrderPage {...props} />);
  // Long enough for the page to start its second read, which then waits.
  await pass(20_000);
  press('Cancel order');
  await pass(10);
  stop();
  // This reply still says that the order is paid and can be cancelled. If it were accepted, the
  // button would come back.
  answerLate(paidOrder);
  await pass(10);
  screen.getByText('Refund on its way');
  screen.getByText('The payment came from 0722 ••• 456.');
  expect(screen.queryByRole('button', { name: 'Cancel order' })).toBeNull();
});

test.each([
  ['paid', /has your order/],
  ['ready', 'On its way'],
  ['collected', 'Delivered'],
])('doesn’t mention a pickup for a delivery that is %s', async (state, words) => {
  const fulfilment = { mode: 'delivery', label: 'Today · 09:00–11:00' };
  // The code is set so that its card appears for the "ready" delivery and its wording is checked
  // too.
  mockCall('get').mockResolvedValue(order({ state, pickup_code: '123456', fulfilment }));
  for (const Page of [OrderPage, Confirmed]) {
    const { unmount } = render(<Page {...props} />);
    await pass(10);
    // The expected words are those of the order page, while the check for pickup words below
    // applies to both pages.
    if (Page === OrderPage) screen.getByText(words);
    expect(screen.queryByText(/pickup|collect|counter/i)).toBeNull();
    unmount();
  }
});

test('doesn’t say that diamonds were used while staff are checking the payment', async () => {
  // Diamonds are part of the order, but in this state the text must say what they unlock and not
  // that they were spent.
  mockCall('get').mockResolvedValue(order({ state: 'review', amounts: { diamonds: 15 } }));
  render(<OrderPage {...props} />);
  await pass(10);
  screen.getByText('15 diamonds unlock the member price');
});

test.each([
  ['Cancelled on the phone.', 'Cancelled on the phone. Nothing was taken.'],
  ['Request cancelled by user', 'Request cancelled by user. Nothing was taken.'],
  ['', 'The prompt was cancelled or timed out. Nothing was taken.'],
])('says how a payment has ended: “%s”', async (message, text) => {
  // The three rows cover a message that ends with a full stop, one that needs it added, and an
  // empty one that gets the default reason.
  const unpaidOrder = order({ state: 'draft', payment: { message } });
  mockCall('get').mockResolvedValue(unpaidOrder);
  // Both calls are mocked because one loop opens two pages that read the order through different
  // methods.
  mockCall('status').mockResolvedValue(unpaidOrder);
  for (const Page of [OrderPage, PaymentStatus]) {
    const { unmount } = render(<Page {...props} />);
    await pass(10);
    screen.getByText(text);
    unmount();
  }
});

test.each([
  [{}, 1],
  [{ refund: { state: 'due', amount: 500 } }, 0],
  [{ payment: { paid_at: toServerTime(0) } }, 0],
])(
  'says of a cancelled order that nothing was taken only if that is true: %j',
  async (wire, count) => {
    // The sentence may appear only in the first row. A refund or a payment time proves that money
    // was taken, even if that time is 0.
    mockCall('status').mockResolvedValue(order({ state: 'cancelled', ...wire }));
    render(<PaymentStatus {...props} />);
    await pass(10);
    screen.getByText('Order cancelled');
    // `queryAllByText` returns an empty list instead of failing, so a count of 0 can be checked.
    expect(screen.queryAllByText('Nothing was taken.')).toHaveLength(count);
  },
);

test('an order in a state that the app doesn’t know counts as paid', async () => {
  // "accepted" is in none of the app's lists of states. Neither page may then ask for another
  // payment.
  const acceptedOrder = order({ state: 'accepted', merchant: { name: 'Mama Njeri' } });
  mockCall('get').mockResolvedValue(acceptedOrder);
  mockCall('status').mockResolvedValue(acceptedOrder);
  render(<OrderPage {...props} />);
  await pass(10);
  screen.getByText('Mama Njeri has your order.');
  screen.unmount();
  render(<PaymentStatus {...props} />);
  await pass(10);
  screen.getByText('We are checking your payment');
});

/**
 * A draft that is ready to be paid. `otherFields` comes last, so it can replace the total or the
 * terms.
 */
const cart = (total: number, otherFields = {}) =>
  order({ state: 'draft', amounts: { total }, terms: { accepted: true }, ...otherFields });

async function openPay(): Promise<void> {
  render(<Pay {...props} />);
  await pass(10);
  // Typed the way a member would write it, with a leading zero and spaces.
  fireEvent.changeText(screen.getByLabelText('M-Pesa number'), '0712 345 678');
}

test.each([
  [
    'when the terms are accepted',
    () => fireEvent.press(screen.getByRole('checkbox', { name: /terms/ })),
  ],
  ['when the member comes back to the app', comeBack],
])('shows next to the button that the price has risen, %s', async (_, reload) => {
  // The first read says 500 with open terms, and later reads say 600 with accepted terms.
  mockCall('review')
    .mockResolvedValueOnce(cart(500, { terms: { accepted: false } }))
    .mockResolvedValue(cart(600));
  render(<Pay {...props} />);
  await pass(10);
  expect(screen.queryByText(/^The price has changed/)).toBeNull();
  await pass(61_000);
  // Waits for `reload` if it returns a promise, and drops its result so that `act` gets nothing
  // back.
  await act(async () => void (await reload()));
  await pass(10);
  screen.getByText(/^The price has changed/);
});

test.each([
  ['shillings', { total: 2360 }],
  ['diamonds', { total: 1310, diamonds: 40 }],
])('shows that the order now costs more %s before it sends the prompt', async (_, amounts) => {
  const review = mockCall('review').mockResolvedValue(cart(1310));
  const pay = mockCall('pay').mockResolvedValue(order({ state: 'pending_payment' }));
  await openPay();
  // The first round fails to read the price, the second finds a higher one. Neither may send a
  // prompt.
  for (const readError of [new ReadFailed('Connection lost.'), undefined]) {
    // A reply set for one call is used before the standing one, so only the next read fails.
    if (readError) review.mockRejectedValueOnce(readError);
    else review.mockResolvedValue(cart(0, { amounts }));
    press('Send M-Pesa prompt');
    await pass(4_000);
    screen.getByText(readError ? 'Connection lost.' : /^The price has changed/);
  }
  // A failed read after the price change must keep the notice about the price and add the error to
  // it.
  review.mockRejectedValueOnce(new ReadFailed('Connection lost.'));
  press('Send M-Pesa prompt');
  await pass(4_000);
  screen.getByText(/^The price has changed .* Connection lost\.$/);
  // Three presses so far, and no prompt. In the second row the shillings stay at 1310 and only the
  // diamonds rise from 0 to 40, which has to count as well.
  expect(pay).not.toHaveBeenCalled();
  screen.getAllByText(ksh(amounts.total));
  // The member has now seen the new price, so this press sends the prompt.
  press('Send M-Pesa prompt');
  await pass(10);
  expect(pay).toHaveBeenCalledTimes(1);
});

test('sends no prompt for a pickup time that has passed, and lets the member go back', async () => {
  const message = 'Choose another pickup time.';
  const pay = mockCall('pay');
  // The time is still valid when the page opens and has passed by the read that follows the press.
  mockCall('review')
    .mockResolvedValueOnce(cart(500))
    .mockResolvedValue(cart(500, { issues: [{ code: 'slot', message }] }));
  await openPay();
  press('Send M-Pesa prompt');
  await pass(10);
  // The message is in the list of issues and above the disabled button.
  expect(screen.getAllByText(message)).toHaveLength(2);
  press('Back to your order');
  expect(onNavigate).toHaveBeenCalledWith('community-checkout-review', { orderId: ID });
  expect(pay).not.toHaveBeenCalled();
});

test('shows a higher price before it sends a second prompt', async () => {
  const review = mockCall('review').mockResolvedValue(cart(500));
  // Each prompt ends without a reply, so the page can't know whether it was sent.
  const pay = mockCall('pay').mockRejectedValue(new Unconfirmed('Connection lost.'));
  await openPay();
  press('Send M-Pesa prompt');
  await pass(4_000);
  review.mockResolvedValue(cart(600));
  // Finds the new price of 600 and stops there, so the number of prompts stays at 1.
  press('Send M-Pesa prompt');
  await pass(4_000);
  expect(pay).toHaveBeenCalledTimes(1);
  screen.getAllByText('KSh 600');
  screen.getByText(/^The price has changed .* We lost the connection/);
  // The price has been shown, so this press does send the second prompt.
  press('Send M-Pesa prompt');
  await pass(4_000);
  expect(pay).toHaveBeenCalledTimes(2);
});

test('says only once that the price has changed if the server refuses the payment for it', async () => {
  const review = mockCall('review').mockResolvedValue(cart(500));
  const reply = {
    error: 'price_changed',
    order: { id: ID, state: 'draft', amounts: { total: 600 } },
  };
  // The price rises at the moment of paying: the read before it still says 500, while the refusal
  // and the next read both say 600.
  mockCall('pay').mockImplementation(async () => {
    review.mockResolvedValue(cart(600));
    throw new OrderError('price_changed', 'You now pay KSh 600.', reply);
  });
  await openPay();
  press('Send M-Pesa prompt');
  await pass(4_000);
  // The text has to match as a whole and exactly once, so an added error message or a second
  // notice would fail here.
  screen.getByText('The price has changed since you opened this page.');
});

test.each([
  ['pending_payment', 'Enter your PIN on your phone.'],
  ['paid', 'The payment has arrived.'],
  ['review', 'The payment has arrived.'],
  ['accepted', 'The payment has arrived.'],
])('after a lost reply, tells what to do about an order in the state “%s”', async (state, hint) => {
  const review = mockCall('review').mockResolvedValue(cart(500));
  mockCall('pay').mockImplementation(async () => {
    // Also breaks the reads after the lost reply, so for now the page can't find out what became
    // of the prompt.
    review.mockRejectedValue(new ReadFailed());
    throw new Unconfirmed('Connection lost.');
  });
  const messages: string[] = [];
  const stop = onAlert(({ message }) => messages.push(message));
  await openPay();
  press('Send M-Pesa prompt');
  await pass(4_000);
  // While the outcome is unknown, the page must not claim anything.
  expect(messages).toEqual([]);
  // From here on a read succeeds and settles the question by the order's state.
  review.mockResolvedValue(order({ state }));
  await pass(10_000);
  stop();
  // Built from the parts in `paymentOnce`. The request for the PIN remains only while the payment
  // is pending, and the unknown state "accepted" counts as paid.
  expect(messages).toEqual([`The M-Pesa prompt for your order was sent. ${hint}`]);
});

test('asks for the terms first, and waits until they are saved', async () => {
  const draftOrder = (hasAccepted: boolean) =>
    order({ state: 'draft', terms: { accepted: hasAccepted } });
  mockCall('review').mockResolvedValue(draftOrder(false));
  mockCall('answerTerms').mockImplementation(async () => {
    // Keeps the saving under way long enough to look at the button before and after it.
    await pause(3_000);
    return draftOrder(true);
  });
  render(<Pay {...props} params={{ orderId: '8' }} />);
  await pass(10);
  press('Send M-Pesa prompt');
  await pass(10);
  screen.getByText('Accept the order terms first.');
  fireEvent.press(screen.getByRole('checkbox', { name: /^I accept/ }));
  await pass(10);
  // Only 10 ms of the 3 seconds have passed. A prompt sent now could reach the server before the
  // accepted terms.
  expect(screen.getByRole('button', { name: 'Send M-Pesa prompt' })).toBeDisabled();
  await pass(3_000);
  expect(screen.getByRole('button', { name: 'Send M-Pesa prompt' })).toBeEnabled();
  expect(screen.queryByText('Accept the order terms first.')).toBeNull();
});

test('doesn’t say that an order was cancelled if the reply is empty', async () => {
  mockCall('get').mockResolvedValue(order({ state: 'paid', can_cancel: true }));
  // A reply without an order is no proof that the order was cancelled.
  mockCall('cancel').mockResolvedValue(undefined);
  // The second alert may come without buttons, hence the optional chaining.
  const stop = onAlert(({ buttons }) => buttons?.at(-1)?.onPress?.());
  render(<OrderPage {...props} />);
  await pass(10);
  press('Cancel order');
  await pass(10);
  stop();
  // The question comes first, and then an alert that leaves the outcome open.
  expect(alerts).toEqual(['Cancel this order?', 'Not confirmed yet']);
});

test.each(['Remove', 'Clear'])(
  '%s: shows an empty cart if the reply contains no order',
  async (how) => {
    const line = { id: 3, name: 'Eggs', qty: 1 };
    const getCart = mockCall('cart').mockResolvedValue(order({ state: 'draft', lines: [line] }));
    // The two mocks cover both shapes of a reply without an order: nothing at all, and an object
    // that only reports success.
    mockCall('remove').mockResolvedValue(undefined);
    mockCall('clear').mockResolvedValue({ success: true });
    // The alert's button has the same text as the test case, so `how` picks the right one.
    const stop = onAlert(({ buttons }) => buttons.find(({ text }) => text === how)?.onPress?.());
    render(<Cart {...props} />);
    await screen.findByText('Eggs');
    press(how === 'Clear' ? 'Clear cart' : 'Remove Eggs');
    await screen.findByText('Your cart is empty');
    // Only the first load has read the cart, so the empty page follows from the reply itself.
    expect(getCart).toHaveBeenCalledTimes(1);
    stop();
  },
);

test('shows an empty cart if it is gone after a lost reply', async () => {
  const lines = [{ id: 3, name: 'Eggs', qty: 1 }];
  // The cart has its line on the first read and is gone on later ones.
  mockCall('cart')
    .mockResolvedValueOnce(order({ state: 'draft', lines }))
    .mockResolvedValue(undefined);
  // The reply is lost, so only reading the cart again can show that it was cleared.
  mockCall('clear').mockRejectedValue(new Unconfirmed('Connection lost.'));
  const stop = onAlert(({ buttons }) => buttons.find(({ text }) => text === 'Clear')?.onPress?.());
  render(<Cart {...props} />);
  await screen.findByText('Eggs');
  press('Clear cart');
  await screen.findByText('Your cart is empty');
  stop();
});

describe('choosing pickup or delivery', () => {
  const options = { available: true, pickup_available: true };
  // Builds a list with a single day that offers the given times.
  const days = (...slots: string[]) => [{ date: '2030-01-04', slots }];

  async function open(wire: object) {
    mockCall('review').mockResolvedValue(order({ state: 'draft', ...wire }));
    mockCall('slots').mockResolvedValue(days('09:00-11:00', '11:00-13:00'));
    render(<Pickup {...props} />);
    await pass(10);
  }

  test('keeps everything the member typed if the chosen time is no longer available', async () => {
    await open({ fulfilment: { mode: 'pickup', options } });
    fireEvent.changeText(screen.getByLabelText('Name of the person collecting'), 'Amina');
    fireEvent.changeText(screen.getByLabelText('Note to the shop'), 'Ripe ones');
    fireEvent.press(screen.getByRole('radio', { name: '09:00–11:00' }));
    // The list that the page gets after the refusal no longer has the earlier time.
    mockCall('slots').mockResolvedValue(days('11:00-13:00'));
    const save = mockCall('setFulfilment');
    // Refuses only the first attempt, so the second one can succeed with the new time.
    save.mockRejectedValueOnce(new OrderError('slot_expired', 'That time is gone.'));
    press('Continue to payment');
    await pass(10);
    screen.getByText('That time is gone.');
    // The label has an en dash, while the server's value has a hyphen. That is why the saved slot
    // below is written differently.
    expect(screen.queryByRole('radio', { name: '09:00–11:00' })).toBeNull();
    fireEvent.press(screen.getByRole('radio', { name: '11:00–13:00' }));
    save.mockResolvedValueOnce(order({}));
    press('Continue to payment');
    await pass(10);
    // The name and the note were typed before the refusal and never again, so they must have
    // survived the new list of times.
    expect(save).toHaveBeenLastCalledWith(
      ID,
      expect.objectContaining({ slot: '11:00-13:00', contactName: 'Amina', note: 'Ripe ones' }),
    );
    expect(onNavigate).toHaveBeenCalledWith('community-checkout-review', { orderId: ID });
  });

  test('switches back to pickup on the server after the member has looked at a delivery', async () => {
    const quotedOrder = order({ state: 'draft', fulfilment: { options } });
    const quote = mockCall('quoteFulfilment').mockResolvedValue(quotedOrder);
    await open({ fulfilment: { mode: 'pickup', options } });
    // Looks at delivery first and then returns to pickup, the mode that the order started with.
    for (const way of [/^Delivery/, /^Pickup/]) {
      fireEvent.press(screen.getByRole('radio', { name: way }));
      await pass(10);
      // A screen reader must not read out the chosen option as disabled.
      expect(screen.getByRole('radio', { name: way })).toBeEnabled();
    }
    // The second request matters: without it, the server would keep the delivery that was only
    // looked at.
    expect(quote.mock.calls.map(([, { mode }]) => mode)).toEqual(['delivery', 'pickup']);
  });

  test('offers pickup if the shop no longer delivers', async () => {
    const quote = mockCall('quoteFulfilment').mockResolvedValue(
      order({ fulfilment: { mode: 'pickup' }, amounts: { total: 90 } }),
    );
    // The order arrives with delivery already chosen and an issue saying that it isn't possible.
    await open({
      fulfilment: { mode: 'delivery', slot: '09:00-11:00', date: '2030-01-04' },
      issues: [{ code: 'no_delivery', message: 'No riders.' }],
    });
    // Nothing was pressed, so the page asked for the pickup quote by itself, and only once.
    expect(quote.mock.calls).toEqual([[ID, { mode: 'pickup' }]]);
    // The total comes from the quote, as the first order had none.
    screen.getByText('KSh 90');
    await waitFor(() =>
      expect(screen.getByRole('button', { name: 'Continue to payment' })).toBeEnabled(),
    );
  });
});

test('names days in Kenyan time', () => {
  // 21:30 UTC is 00:30 on the next day in Kenya, which is three hours ahead. The 6th is therefore
  // "Today", although it is still the 5th in UTC.
  const at = Date.parse('2026-03-05T21:30:00Z');
  expect(['2026-03-05', '2026-03-06', '2026-03-07'].map((day) => dayLabel(day, at))).toEqual([
    'Thu 5 Mar',
    'Today',
    'Tomorrow',
  ]);
});

test('counts the steady taps of a slow finger on “+”', async () => {
  const cartOf = (qty: number) => order({ lines: [{ id: 1, name: 'Flour', qty }] });
  mockCall('cart').mockResolvedValue(cartOf(1));
  // Answers with the quantity that was asked for, as if the server had saved it.
  const setQty = mockCall('setQty').mockImplementation(async (_, qty) => cartOf(qty));
  render(<Cart {...props} params={{ merchantId: '4' }} />);
  await pass(0);
  // The finger stays on one spot, and only the time differs between its start and its end.
  const touch = () => ({ x: 20, y: 20, at: performance.now() });
  // Each tap holds for 200 ms and is followed by a gap of 300 ms, so the taps are half a second
  // apart.
  for (let tapCount = 1; tapCount <= 4; tapCount += 1) {
    beginTap({ ...touch(), target: tappedButton });
    await pass(200);
    endTap(touch());
    press('One more Flour');
    await pass(300);
  }
  // Gives the page time to send the quantity after the last tap.
  await pass(1_000);
  expect(setQty.mock.calls).toEqual([[1, 5]]);
});
