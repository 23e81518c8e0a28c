/*
 * Renders a fresh banner before each test, presses its button and lets a mocked reply decide what
 * must appear next.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { EmailVerifyBanner } from './EmailVerifyBanner';

const request = jest.spyOn(api, 'requestEmailVerify');
const onDismiss = jest.fn();

beforeEach(() => {
  jest.clearAllMocks();
  render(<EmailVerifyBanner email="amina@example.com" onDismiss={onDismiss} />);
});

/**
 * The async `act` waits until the mocked reply has been handled, so the tests can check the result
 * directly.
 */
const verify = () => act(async () => void fireEvent.press(screen.getByLabelText('Verify')));

it('says that the link was sent', async () => {
  request.mockResolvedValueOnce({ success: true });
  await verify();
  expect(screen.getByText('We sent a link to amina@example.com. Check your inbox.')).toBeTruthy();
  expect(screen.queryByLabelText('Verify')).toBeNull();
  fireEvent.press(screen.getByText('OK'));
  expect(onDismiss).toHaveBeenCalled();
});

it.each([
  ['a refusal', async () => ({ success: false })],
  ['an error', async () => ({ error: 'Too many links' })],
  ['a lost connection', () => Promise.reject(new Error('Connection lost'))],
])('offers the link again after %s', async (_, reply) => {
  request.mockImplementationOnce(reply);
  await verify();
  expect(screen.queryByText(/^We sent a link/)).toBeNull();
  // `onDismiss` can only be called here if the second press really sent a request, which proves
  // that the button works again after the failure.
  request.mockResolvedValueOnce({ already_verified: true });
  await verify();
  expect(onDismiss).toHaveBeenCalled();
});
