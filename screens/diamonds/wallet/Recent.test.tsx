/*
 * Checks that a reversed redemption is listed without its figures.
 */
import { render, screen } from '@testing-library/react-native';
import { toRedemption } from '@/member-frame/data/diamonds';
import { Recent } from './Recent';

test('shows no savings and no cost for a reversed discount', () => {
  const row = { id: 1, item_name: 'Duvet', shillings_saved: 180, diamonds_spent: 15 };
  // Both rows carry the same figures and differ only in id and state, so finding each figure
  // exactly once shows that the reversed row leaves it out.
  const redemptions = [row, { ...row, id: 2, state: 'reversed' }].map((data) => toRedemption(data));
  render(<Recent redemptions={redemptions} go={() => {}} />);
  expect(screen.getAllByText('saved KSh 180')).toHaveLength(1);
  expect(screen.getAllByText('−15')).toHaveLength(1);
  expect(screen.getByText('Reversed')).toBeOnTheScreen();
});
