/*
 * Drives the staff order page and the order queue with a mocked backend: `read` supplies orders,
 * `call` answers actions, and `alert` collects what staff are told. A test usually opens an order,
 * changes what the next `read` returns to imitate a colleague or the server, presses a button by
 * its accessible name, and then checks the alerts, the sent parameters and the visible text. The
 * three mocks are shared by the whole file and nothing here resets them between tests. Tests
 * therefore look at the last call, or clear a mock just before the part they count.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { pendingReply } from '@/api/fakeFetch';
import { onAlert } from '@/services/alert';
import { pageCache } from '@/services/pageCache';
import { ReadFailed, Unconfirmed } from '@/utils/failure';
import AdminOrder from './AdminOrder';
import AdminOrders from './AdminOrders';

// Jest hoists this above the imports, so the screens already receive the mock functions when they
// load `api`.
jest.mock('@/api/backend', () => ({ api: { read: jest.fn(), call: jest.fn() } }));

/**
 * These are the same functions that the screens call. The double cast is needed because TypeScript
 * still sees the types of the real backend.
 */
const [read, call] = [api.read, api.call] as unknown as [jest.Mock, jest.Mock];
const alert = jest.fn();
// No dialog is drawn in these tests. To confirm an alert, a test takes the buttons from the
// recorded call and runs `onPress` itself.
onAlert(alert);

/**
 * An order as the server sends it. The changes are spread last and only one level deep, so a
 * nested object is replaced whole: `{ payment: {} }` drops `paid_at` and makes the order unpaid.
 */
const order = (changes: object = {}) => ({
  id: 7,
  number: 'BV7',
  state: 'ready',
  state_label: 'Ready',
  created_at: '2026-03-01 10:00:00',
  merchant: { name: 'Duka' },
  member: { name: 'Amina' },
  fulfilment: { label: 'Fri 09:00' },
  payment: { paid_at: '2026-03-02 10:00:00' },
  amounts: { total: 1250 },
  pickup_code: '123456',
  actions: ['collected', 'cancel'],
  ...changes,
});

/**
 * The mocked reply stays in force for later reads too. An action that reads the order again before
 * it starts finds it unchanged, unless the test replaces the reply after this.
 */
const openOrder = async (changes?: object) => {
  read.mockResolvedValue({ order: order(changes) });
  render(<AdminOrder params={{ orderId: '7' }} onBack={() => {}} />);
  await screen.findByText('Order BV7');
};
/**
 * The cast hides the `undefined` that an empty list would give. The `getAllBy…` queries throw if
 * they find nothing, so their results always have a last item.
 */
const lastOf = <T,>(items: T[]) => items[items.length - 1] as T;
/** Presses a button, and waits for what follows. */
const press = (name: string) =>
  act(async () => fireEvent.press(screen.getByRole('button', { name })));
/**
 * The second argument of the latest `api.call`, or undefined if there was no call.
 */
const sentParams = () => call.mock.lastCall?.[1];

test('a handover needs a code, which stays in the field after a refusal', async () => {
  await openOrder();
  await press('Collected');
  // The sheet has the same name as the button, so take the last one.
  const type = (code: string) =>
    fireEvent.changeText(lastOf(screen.getAllByLabelText('Pickup code')), code);
  // Looked up again at each use, so that the checks see the button as it is after the latest
  // typing or reply.
  const confirmButton = () => lastOf(screen.getAllByRole('button', { name: 'Collected' }));
  // Spaces alone don't count as a code.
  type('  ');
  expect(confirmButton()).toBeDisabled();
  call.mockResolvedValueOnce({ success: false, message: 'That code is wrong.' });
  // The trailing space must not reach the server: '12345 ' is sent as '12345' below.
  type('12345 ');
  await act(async () => fireEvent.press(confirmButton()));
  expect(alert.mock.lastCall[0]).toMatchObject({
    title: 'Not done',
    message: 'That code is wrong.',
  });
  expect(sentParams()).toEqual({ order_id: 7, action: 'collected', code: '12345' });

  // Forgets the reads made while opening the order, so that the last check covers only the
  // successful handover.
  read.mockClear();
  call.mockResolvedValueOnce({ order: order({ state: 'collected', settled: true, actions: [] }) });
  type('123456');
  fireEvent.press(confirmButton());
  expect(await screen.findByText('Yes, on collection')).toBeOnTheScreen();
  // The reply still carries `pickup_code` 123456 from the fixture, so the page itself has to leave
  // it out once the order is collected.
  expect(screen.queryByText('123456')).toBeNull();
  expect(screen.queryByRole('button', { name: 'Cancel order' })).toBeNull();
  // The page shows the order from the reply, without loading it again.
  expect(read).not.toHaveBeenCalled();
});

// `paid_at` makes the difference: the fixture is paid with a total of 1250, which gives "KSh
// 1,250", while the second case replaces `payment` with an empty object.
test.each([
  ['paid', {}, 'A refund of KSh 1,250 becomes due. The member reads your reason.'],
  ['unpaid', { payment: {} }, 'Nothing was paid. The member reads your reason.'],
])('says what cancelling a %s order means', async (_, changes, hint) => {
  await openOrder(changes);
  await press('Cancel order');
  expect(screen.getByText(hint)).toBeOnTheScreen();
});

// This action asks for confirmation in an alert, so the reason has to be in that alert's message
// before anything is sent.
test('says why the order was held before staff approve it', async () => {
  const review_reason = 'The M-Pesa name is not the member’s.';
  await openOrder({ state: 'review', actions: ['resolve', 'cancel'], review_reason });
  await press('Checked: proceed');
  expect(alert.mock.lastCall[0]).toMatchObject({ message: review_reason });
});

// The two phones differ only in the last digit. Showing the contact's number would give 0700 000
// 012 and fail the checks.
test('tells staff to refund the phone that paid, not the person who collects', async () => {
  await openOrder({
    fulfilment: { label: 'Fri 09:00', contact_name: 'Otieno', contact_phone: '254700000012' },
    payment: { phone: '254700000011', paid_at: '2026-03-02 10:00:00' },
    refund: { state: 'due', amount: 1250 },
    actions: ['refunded'],
  });
  expect(screen.getByLabelText('Paid from: 0700 000 011')).toBeOnTheScreen();
  await press('Record refund');
  expect(screen.getByText(/^Send KSh 1,250 .* paid from 0700 000 011\.$/)).toBeOnTheScreen();
});

/**
 * Changes for `order()`. `refunded` keeps the cancelled state but replaces the whole `refund`, so
 * no amount is left in it.
 */
const cancelled = { state: 'cancelled', refund: { state: 'due', amount: 1250 } };
const refunded = { ...cancelled, refund: { state: 'refunded' }, refund_reference: 'SJK4X1' };

const DOUBLE_REFUND =
  'This refund was already recorded with the M-Pesa reference SJK4X1. If you sent it too, ask M-Pesa to reverse yours.';

// The cases cover both halves of the comparison in `readUnchanged`. In the first, the state stays
// 'cancelled' and only the missing 'refunded' action shows the change. In the second, 'cancel' is
// still offered, but the state went from 'review' to the fixture's 'ready'.
test.each([
  [
    'sends',
    'Record refund',
    { ...cancelled, actions: ['refunded'] },
    { ...refunded, actions: [] },
    'Refunded (SJK4X1)',
    DOUBLE_REFUND,
  ],
  [
    'cancels',
    'Cancel order',
    { state: 'review' },
    { state_label: 'Preparing' },
    'Preparing',
    'This order has changed since you opened it. Check it again.',
  ],
])(
  'nobody %s an order that a colleague has already dealt with',
  async (_, action, before, after, label, message) => {
    await openOrder({ actions: ['cancel'], ...before });
    // The colleague's change arrives after the page was drawn and before the press, so only a
    // fresh read can reveal it.
    read.mockResolvedValue({ order: order({ actions: ['cancel'], ...after }) });
    await press(action);
    expect(alert.mock.lastCall[0].message).toBe(message);
    expect(await screen.findByText(label)).toBeOnTheScreen();
    // Neither the refund sheet nor the cancelling sheet may open.
    expect(screen.queryByText(/^Send KSh|refund of KSh/)).toBeNull();
  },
);

// The order is read once before the sheet opens and again before the cancellation is sent. This
// test changes it between the two, from 'pending_payment' to the paid 'ready' order of the
// fixture, which still offers 'cancel'.
test('doesn’t cancel an order that was paid while staff wrote their reason', async () => {
  await openOrder({ state: 'pending_payment', payment: {} });
  await press('Cancel order');
  fireEvent.changeText(lastOf(screen.getAllByLabelText('Why is it cancelled?')), 'Never paid');
  read.mockResolvedValue({ order: order({ state_label: 'New' }) });
  call.mockClear();
  alert.mockClear();
  await act(async () => fireEvent.press(lastOf(screen.getAllByText('Cancel order'))));
  expect(await screen.findByText('New')).toBeOnTheScreen();
  const warning = {
    title: 'Not done',
    message: 'This order has changed since you opened it. Check it again.',
  };
  // `toMatchObject` also compares the lengths of arrays, so this proves that there was exactly one
  // alert.
  expect(alert.mock.calls).toMatchObject([[warning]]);
  expect(call).not.toHaveBeenCalled();
});

describe('a refund that a colleague has already recorded', () => {
  const reply = { order: order({ ...refunded, actions: [] }) };
  // Clears the alerts once the sheet is open, so `messages()` holds only what staff are told
  // afterwards.
  const openRefundSheet = async () => {
    await openOrder({ ...cancelled, actions: ['refunded'] });
    await press('Record refund');
    expect(screen.getByText(/^Send KSh 1,250/)).toBeOnTheScreen();
    alert.mockClear();
  };
  const messages = () => alert.mock.calls.map(([{ message }]) => message);

  test('closes the sheet, and says why', async () => {
    await openRefundSheet();
    // A failed read says nothing about the order, so the sheet has to survive it. Only the second
    // read, which shows the refund as recorded, may close it.
    read.mockRejectedValue(new ReadFailed('Connection lost.'));
    await act(async () => pageCache.invalidate());
    expect(screen.getByText(/^Send KSh 1,250/)).toBeOnTheScreen();
    read.mockResolvedValue(reply);
    await act(async () => pageCache.invalidate());
    await waitFor(() => expect(screen.queryByText(/^Send KSh/)).toBeNull());
    expect(messages()).toEqual([DOUBLE_REFUND]);
  });

  // Names the recorded reference SJK4X1, so `runAction` keeps this message instead of putting its
  // own warning in its place.
  const explanation = 'Grace did, with SJK4X1. Did you too?';

  // The answers are functions because a promise rejected while the table is built would count as
  // an unhandled rejection before its test starts.
  test.each([
    ['refused', async () => ({ success: false, message: 'No refund is due.' }), DOUBLE_REFUND],
    [
      'refused with more about it',
      async () => ({ success: false, message: explanation }),
      explanation,
    ],
    ['lost', () => Promise.reject(new Unconfirmed('Connection lost.')), DOUBLE_REFUND],
  ])(
    'is reported to the second person who sent it, if the reply is %s',
    async (_, answer, message) => {
      await openRefundSheet();
      // The order turns into a refunded one only when the request goes out. The sheet could
      // therefore still open, and the typed SJK9Z9 meets a recorded SJK4X1.
      call.mockImplementationOnce(() => {
        read.mockResolvedValue(reply);
        return answer();
      });
      fireEvent.changeText(lastOf(screen.getAllByLabelText('M-Pesa refund reference')), 'SJK9Z9');
      await act(async () => fireEvent.press(lastOf(screen.getAllByText('Record refund'))));
      await waitFor(() => expect(screen.queryByText(/^Send KSh/)).toBeNull());
      expect(messages()).toEqual([message]);
      expect(await screen.findByText('Refunded (SJK4X1)')).toBeOnTheScreen();
    },
  );
});

// 87.50 and 1,662.50 make 1,750. Rounded to whole shillings they would read 88 and 1,663, which
// make 1,751.
test('shows the parts of a payment with cents, so that they add up', async () => {
  await openOrder({ amounts: { total: 1750 }, platform_fee: 87.5, merchant_net: 1662.5 });
  for (const share of ['KSh 87.50', 'KSh 1,662.50'])
    expect(screen.getByText(share)).toBeOnTheScreen();
});

test('finds out whether a step was done if the reply was lost', async () => {
  await openOrder({ actions: ['ready', 'cancel'] });
  await press('Mark ready');
  const [{ title, message, buttons }] = alert.mock.lastCall;
  expect(title).toBe('Mark ready: BV7?');
  expect(message).toMatch(/^The member is told/);
  alert.mockClear();
  // After the lost reply, `check` reads the order again. It no longer offers 'ready' and isn't
  // cancelled, so the step counts as done and no failure is shown.
  call.mockRejectedValueOnce(new Unconfirmed('Connection lost.'));
  read.mockResolvedValue({ order: order({ state_label: 'Waiting at the counter' }) });
  // The first button is "Back" and the second one confirms.
  await act(async () => buttons[1].onPress());
  expect(await screen.findByText('Waiting at the counter')).toBeOnTheScreen();
  expect(alert).not.toHaveBeenCalled();
  expect(sentParams()).toEqual({ order_id: 7, action: 'ready' });
});

test('shows the newest order if a step came too late', async () => {
  await openOrder({ actions: ['ready', 'cancel'] });
  await press('Mark ready');
  const [{ buttons }] = alert.mock.lastCall;
  // Unlike a lost reply, this is a definite refusal: staff see the server's message, and the page
  // still has to move on to the newest order.
  call.mockResolvedValueOnce({ success: false, error: 'wrong_state', message: 'It moved on.' });
  read.mockResolvedValue({ order: order({ state: 'cancelled', actions: [] }) });
  await act(async () => buttons[1].onPress());
  expect(alert.mock.lastCall[0]).toMatchObject({ title: 'Not done', message: 'It moved on.' });
  expect(screen.queryByRole('button', { name: 'Mark ready' })).toBeNull();
});

test('the queue has a button for the next step of each order, but never for cancelling', async () => {
  const orders = [order(), order({ id: 8, number: 'BV8', actions: ['cancel'] })];
  read.mockResolvedValue({ total: 2, counts: { all: 2 }, summary: {}, orders });
  const go = jest.fn();
  render(<AdminOrders params={{ status: 'needs_action' }} onNavigate={go} />);
  expect(await screen.findByText('2 orders')).toBeOnTheScreen();
  // Only `status` comes from the route. The other two are the values that the queue starts with.
  const filter = { status: 'needs_action', sort: 'newest', scope: 'today' };
  expect(read).toHaveBeenLastCalledWith('/api/v1/admin/community/orders', filter);
  expect(screen.getByRole('button', { name: 'Collected: BV7' })).toBeOnTheScreen();
  // Step buttons end in ": BV8", while the row itself is named "Order BV8, Duka, Ready" and
  // doesn't match.
  expect(screen.queryByRole('button', { name: /: BV8$/ })).toBeNull();
  fireEvent.press(screen.getByRole('button', { name: 'Order BV8, Duka, Ready' }));
  expect(go).toHaveBeenCalledWith('admin-order', { orderId: 8 });
  await press('Sorted newest first. Change');
  await waitFor(() => expect(read.mock.lastCall[1]).toMatchObject({ sort: 'oldest' }));
});

// The first button opens another sheet after a read of its own. The second shows an alert without
// reading, so it has to cancel the pending sheet itself.
test.each(['Record refund: BV8', 'Mark ready: BV9'])(
  'a late refund sheet doesn’t cover what staff have opened since with "%s"',
  async (nextButton) => {
    const late = order({ ...cancelled, actions: ['refunded'] });
    // The amount of 900 tells the sheets apart: "Send KSh 1,250" could only come from the late
    // BV7.
    const next = { ...late, id: 8, number: 'BV8', refund: { state: 'due', amount: 900 } };
    const orders = [late, next, order({ id: 9, number: 'BV9', actions: ['ready'] })];
    read.mockResolvedValue({ summary: {}, orders });
    render(<AdminOrders params={{}} onNavigate={jest.fn()} />);
    await screen.findByText('BV9');
    const lateReply = pendingReply<object>();
    // The first read hangs until the test answers it, and a second one is answered at once. This
    // makes the replies arrive in the opposite order to the presses.
    read.mockReturnValueOnce(lateReply.promise).mockResolvedValueOnce({ order: next });
    await press('Record refund: BV7');
    await press(nextButton);
    await act(async () => lateReply.answer({ order: late }));
    expect(screen.queryByText(/^Send KSh 1,250/)).toBeNull();
  },
);
