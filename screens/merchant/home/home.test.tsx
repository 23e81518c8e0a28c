import { fireEvent, render, screen } from '@testing-library/react-native';
import { comeBack } from '../../../services/testing/comeBack';
import { toMerchant, workspaceApi } from '../calls';
import Dashboard from './Dashboard';

test('a shop that staff paused can write to support from its first page', async () => {
  const onNavigate = jest.fn();
  jest
    .spyOn(workspaceApi, 'dashboard')
    .mockResolvedValue(toMerchant({ state: 'suspended', today: {}, week: {}, listings: {} }));
  render(<Dashboard onNavigate={onNavigate} />);
  fireEvent.press(await screen.findByRole('button', { name: 'Contact Brivano support' }));
  expect(onNavigate).toHaveBeenCalledWith('support');
});

test('orders that came while the phone was away show on coming back to the app', async () => {
  const shop = (orders: number) => toMerchant({ today: { orders }, week: {}, listings: {} });
  const read = jest.spyOn(workspaceApi, 'dashboard').mockResolvedValue(shop(4));
  render(<Dashboard onNavigate={jest.fn()} />);
  await screen.findByText('4');
  read.mockResolvedValue(shop(5));
  await comeBack();
  screen.getByText('5');
});
