/*
 * Checks that a registration that failed or was refused doesn't lose what was typed. A single test
 * submits the form three times with different replies and opens the page anew in between.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import EmployerRegisterScreen from './Register';

test('keeps the form until the server has accepted it', async () => {
  const send = jest.spyOn(api, 'employerRegisterSubmit');
  const page = <EmployerRegisterScreen onBack={jest.fn()} />;
  render(page);
  const company = () => screen.getByLabelText('Company Name');
  const submit = () =>
    act(async () => fireEvent.press(screen.getByRole('button', { name: 'Submit Registration' })));
  fireEvent.changeText(company(), 'Baraka Foods');

  // An ordinary error leads to the general text, unlike the refusal further down, which has its
  // own.
  send.mockRejectedValue(new Error('Connection lost.'));
  await submit();
  screen.getByText('Employer Portal is launching soon');
  screen.unmount();
  render(page);
  send.mockResolvedValue({ success: false });
  await submit();
  screen.getByText(/launches in V2/);
  screen.unmount();
  render(page);
  // The name was typed only once, two visits ago, so it must come from the kept draft.
  expect(company().props.value).toBe('Baraka Foods');

  send.mockResolvedValue({ success: true });
  await submit();
  screen.getByText('Application Received');
});
