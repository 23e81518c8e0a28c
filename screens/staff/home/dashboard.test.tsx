/*
 * Renders the whole dashboard against a mocked backend and checks it by the labels a screen reader
 * would get. Only `api.read` is replaced, so the conversion of the server's field names, the
 * loading and the child components run for real. The tests share one reply and one navigation
 * mock, and look at the latest call rather than at how many there were.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import AdminDashboard from './AdminDashboard';

jest.mock('@/api/backend', () => ({ api: { read: jest.fn() } }));

const read = api.read as unknown as jest.Mock;
const go = jest.fn();

/**
 * Each value covers a case. Discounts of 99.5 must round to "KSh 100", sales of 0 must stay "KSh
 * 0", and the absent orders figure must become a dash. In the activity, 'tidied' has no label, and
 * the last entry has `false` for its record id.
 */
const reply = {
  as_of: '2026-03-05 10:00:00',
  metrics: { merchants: 3, merchants_active: 2, discount_given_kes: 99.5, sales_kes: 0 },
  attention: { pending_merchants: 1 },
  activity: [
    { id: 1, action: 'listing_publish', res_model: 'community.item', res_id: 7, res_name: 'Ribs' },
    { id: 2, action: 'order_ready', res_model: 'community.order', res_id: 8, res_name: 'BV8' },
    { id: 3, action: 'tidied', res_model: 'community.merchant', res_id: 9, res_name: 'Duka' },
    { id: 4, action: 'merchant_edited', res_id: false, res_name: 'Gone' },
  ],
};

beforeEach(() => read.mockResolvedValue(reply));

test('shows the figures, and what staff have to deal with', async () => {
  render(<AdminDashboard onNavigate={go} />);
  expect(await screen.findByRole('button', { name: '3 2 active' })).toBeOnTheScreen();
  for (const label of ['KSh 100 Discounts given', 'KSh 0 Sales', '— Orders']) {
    expect(screen.getByLabelText(label)).toBeOnTheScreen();
  }
  // The row for orders is hidden if none is waiting. The other queues always have their row.
  expect(screen.queryByText(/orders need action/)).toBeNull();
  fireEvent.press(screen.getByRole('button', { name: '0 items low or out of stock' }));
  expect(go).toHaveBeenLastCalledWith('admin-listings', { status: 'low_stock' });
});

test('loads the figures again when the period changes', async () => {
  render(<AdminDashboard onNavigate={go} />);
  // Each pair holds the label on the button before the press and the period the press must
  // request. The third press returns to 'today', which proves that the periods go round.
  for (const [label, next] of [
    ['Today', '7d'],
    ['7 days', '30d'],
    ['30 days', 'today'],
  ]) {
    fireEvent.press(await screen.findByRole('button', { name: `Showing ${label}. Change` }));
    await screen.findByText('Needs attention');
    expect(read).toHaveBeenLastCalledWith(expect.any(String), { scope: next });
  }
});

test('an activity opens the record that was changed', async () => {
  render(<AdminDashboard onNavigate={go} />);
  // Collects the arguments after each press, because `lastCall` keeps only the newest. The three
  // entries cover the listing, order and merchant branches of `openRecord`.
  const destinations = [];
  for (const label of [
    /^Listing published · Ribs/,
    /^Order marked ready · BV8/,
    /^tidied · Duka/,
  ]) {
    fireEvent.press(await screen.findByRole('button', { name: label }));
    destinations.push(go.mock.lastCall);
  }
  expect(destinations).toEqual([
    ['admin-listing', { itemId: 7 }],
    ['admin-order', { orderId: 8 }],
    ['admin-merchant', { merchantId: 9 }],
  ]);
  // The entry without a record id must not be a button, as it has nothing to open.
  expect(screen.queryByRole('button', { name: /^Merchant edited/ })).toBeNull();
});
