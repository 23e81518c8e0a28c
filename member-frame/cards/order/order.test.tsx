/*
 * Renders the parts of the order pages with orders built by `toOrder`, so the tests also rely on
 * the defaults it gives to absent fields. Many `getBy` calls stand without an `expect`: they are
 * checks themselves, because they throw when nothing matches. `openOutside` is mocked, so a test
 * can see which address would open.
 */
import { render, screen } from '@testing-library/react-native';
import { toOrder } from '@/member-frame/data/orders';
import { openOutside } from '@/member-frame/kit/openOutside';
import { DiamondPanel } from './DiamondPanel';
import { LineRow } from './LineRow';
import { openDirections, PickupCard } from './PickupCard';
import { PriceSummary } from './PriceSummary';
import { TotalBar } from './TotalBar';

jest.mock('@/member-frame/kit/openOutside', () => ({ openOutside: jest.fn() }));

/**
 * State and fulfilment are left to the defaults of `toOrder`, which is how the first summary comes
 * to read as an unpaid pickup.
 */
const pricedOrder = (amounts: object, balance = {}) => toOrder({ amounts, balance });

test('the summary shows the saving, the VAT and a free pickup, and leaves out rows that are 0', () => {
  const { rerender } = render(
    <PriceSummary order={pricedOrder({ regular: 1430, saving: 120, vat: 200, total: 1510 })} />,
  );
  for (const row of [
    'Items at regular price: KSh 1,430',
    'Member saving: \u2212 KSh 120',
    'VAT (16%): KSh 200',
    'Pickup: Free',
    'You pay with M-Pesa: KSh 1,510',
  ]) {
    screen.getByLabelText(row);
  }
  // This order has a fee but no total. The summary doesn't add one up, so the paid row below reads
  // KSh 0.
  const delivery = toOrder({ amounts: { fee: 80 }, fulfilment: { mode: 'delivery' } });
  rerender(<PriceSummary order={delivery} isPaid />);
  screen.getByLabelText('Delivery: KSh 80');
  screen.getByLabelText('Paid with M-Pesa: KSh 0');
  expect(screen.queryByLabelText(/saving|VAT/)).toBeNull();
  rerender(<PriceSummary order={toOrder({ state: 'cancelled' })} />);
  screen.getByLabelText('Not paid: KSh 0');
});

test('diamonds are shown as used only after the payment, and never fall below 0', () => {
  // The two balances differ clearly, so each text shows which one it used: -5 must read as 0, and
  // 1200 gets its thousands separator.
  const order = pricedOrder({ diamonds: 35 }, { current: 1_200, projected: -5 });
  const { rerender } = render(<DiamondPanel order={order} />);
  screen.getByText('Taken only when your payment is confirmed. You will have 0 left.');
  rerender(<DiamondPanel order={order} isPaid />);
  screen.getByText('You have 1,200 diamonds left.');
  // Without diamonds nothing is drawn, even for a paid order.
  rerender(<DiamondPanel order={pricedOrder({})} isPaid />);
  expect(screen.toJSON()).toBeNull();
});

test('the total comes with the diamonds to pay, or else with the saving', () => {
  const { rerender } = render(
    <TotalBar order={pricedOrder({ diamonds: 15, saving: 120 })}>{null}</TotalBar>,
  );
  screen.getByText('+ 15 diamonds');
  rerender(<TotalBar order={pricedOrder({ saving: 120 })}>{null}</TotalBar>);
  screen.getByText('You save KSh 120');
});

test('a line says why the regular price applies', () => {
  const [line] = toOrder({
    lines: [{ name: 'Ribs', qty: 2, unit_regular: 1100, unit: 'kg', offer_note: 'used' }],
  }).lines;
  // An order without lines would skip the render, and the lookups below would then fail the test.
  if (line) render(<LineRow line={line} />);
  screen.getByText('2 \u00d7 KSh 1,100 · kg');
  screen.getByText(/You have used this member offer already/);
});

test('a delivery shows its place, and directions need the exact position of the shop', () => {
  const fulfilment = { mode: 'delivery', area: 'CBD', distance_km: 2.4, contact_phone: '1' };
  // Only the latitude is known, which isn't enough for directions.
  const shop = { name: 'Duka', latitude: -1.28 };
  render(<PickupCard order={toOrder({ fulfilment, merchant: shop })} />);
  screen.getByText('CBD · 2.4 km');
  expect(screen.queryByText('Directions')).toBeNull();
  openDirections(toOrder({ merchant: shop }));
  // A longitude that is text must not reach the address, as it could add its own query parameters.
  openDirections(toOrder({ merchant: { ...shop, longitude: '36.8&q=elsewhere' } }));
  // This check has to come before the valid call below, because the mock keeps count of every call
  // in the test.
  expect(openOutside).not.toHaveBeenCalled();
  openDirections(toOrder({ merchant: { ...shop, longitude: 36.8 } }));
  expect(openOutside).toHaveBeenCalledWith('https://maps.test/search/?api=1&query=-1.28,36.8');
});
