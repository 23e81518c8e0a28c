import { fireEvent, render, screen } from '@testing-library/react-native';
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
