/*
 * Renders the whole dashboard with a mocked API call, so that loading, the gate and the page are
 * tested together.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { toMerchant, workspaceApi } from '@/screens/merchant/calls';
import { comeBack } from '@/services/testing/comeBack';
import Dashboard from './Dashboard';

test('the owner of a paused shop can contact support from the dashboard', async () => {
  const onNavigate = jest.fn();
  jest
    .spyOn(workspaceApi, 'dashboard')
    .mockResolvedValue(toMerchant({ state: 'suspended', today: {}, week: {}, listings: {} }));
  render(<Dashboard onNavigate={onNavigate} />);
  // The page loads asynchronously, so the button must be awaited. The search by role also checks
  // that it is announced as a button.
  fireEvent.press(await screen.findByRole('button', { name: 'Contact Brivano support' }));
  expect(onNavigate).toHaveBeenCalledWith('support');
});

test('shows new orders when the owner comes back to the app', async () => {
  const shop = (orders: number) => toMerchant({ today: { orders }, week: {}, listings: {} });
  const read = jest.spyOn(workspaceApi, 'dashboard').mockResolvedValue(shop(4));
  render(<Dashboard onNavigate={jest.fn()} />);
  // Waits for the first load to be on the page before the data changes.
  await screen.findByText('4');
  // Must come before comeBack, because the return to the app starts the load that reads this
  // value.
  read.mockResolvedValue(shop(5));
  await comeBack();
  screen.getByText('5');
});
