import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { AppState } from 'react-native';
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

test('who comes back to the app finds the orders that came meanwhile', async () => {
  const turns = jest.spyOn(AppState, 'addEventListener');
  const shop = (orders: number) => toMerchant({ today: { orders }, week: {}, listings: {} });
  const read = jest.spyOn(workspaceApi, 'dashboard').mockResolvedValue(shop(4));
  render(<Dashboard onNavigate={jest.fn()} />);
  await screen.findByText('4');
  read.mockResolvedValue(shop(5));
  await act(async () => {
    for (const [, turned] of turns.mock.calls) turned('active');
  });
  screen.getByText('5');
});
