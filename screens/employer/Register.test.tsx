import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '../../api/backend';
import { collectAlerts } from '../../services/testing/alerts';
import EmployerRegisterScreen from './Register';

const alerts = collectAlerts();

test('keeps the form until the server has accepted it', async () => {
  const send = jest.spyOn(api, 'employerRegisterSubmit');
  const { unmount } = render(<EmployerRegisterScreen onBack={jest.fn()} />);
  const company = () => screen.getByLabelText('Company Name');
  const submit = () =>
    act(async () => fireEvent.press(screen.getByRole('button', { name: 'Submit Registration' })));
  fireEvent.changeText(company(), 'Baraka Foods');

  send.mockRejectedValue(new Error('Connection lost.'));
  await submit();
  expect(alerts.at(-1)).toMatchObject({ title: 'Not submitted', message: 'Connection lost.' });
  send.mockResolvedValue({ success: false });
  await submit();
  screen.getByText('Launching Soon');
  screen.getByText(/launches in V2/);
  unmount();
  render(<EmployerRegisterScreen onBack={jest.fn()} />);
  expect(company().props.value).toBe('Baraka Foods');

  send.mockResolvedValue({ success: true });
  await submit();
  screen.getByText('Application Received');
});
