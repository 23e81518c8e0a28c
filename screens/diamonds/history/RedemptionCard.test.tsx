/*
 * Renders the card for a confirmed and a reversed redemption, and checks that the saving shows
 * only for the first.
 */
import { render, screen } from '@testing-library/react-native';
import { toRedemption } from '@/member-frame/data/diamonds';
import { RedemptionCard } from './RedemptionCard';

test.each([
  ['confirmed', 1],
  ['reversed', 0],
])('a redemption that is %s shows %d savings, and what it cost', (state, count) => {
  // Uses the server's field names, so the test covers `toRedemption` too.
  const data = { id: 1, item_name: 'Duvet', shillings_saved: 180, diamonds_spent: 15, state };
  render(<RedemptionCard redemption={toRedemption(data)} onReport={jest.fn()} />);
  expect(screen.queryAllByText('KSh 180')).toHaveLength(count);
  expect(screen.getByText('15')).toBeOnTheScreen();
});
