/*
 * Runs the whole earnings screen against a mocked workspaceApi, from the typed amount to the
 * message about the result. The alert service is listened to in place of a real dialog, so a test
 * confirms by calling the handler of the alert's button. Each test lines up the answers to the
 * screen's reads in order, which is how the shop's data changes while it runs.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { toPayout, WorkspaceError, workspaceApi } from '@/screens/merchant/calls';
import { type AlertRequest, onAlert } from '@/services/alert';
import { pageCache } from '@/services/pageCache';
import MerchantEarnings from './Earnings';

/**
 * In the server's own field names, which toPayout converts. The half shilling shows that the limit
 * is rounded down.
 */
const PAYOUT = {
  available_kes: 902.5,
  min_kes: 100,
  can_withdraw: true,
  has_payout_phone: true,
  payout_phone_masked: '•••• 014',
};
const pageProps = { onNavigate: jest.fn(), onBack: jest.fn() };
let alert: AlertRequest | undefined;
// Registered once for the file, so the variable keeps the latest alert, even one from an earlier
// test.
onAlert((request) => {
  alert = request;
});

/**
 * Each argument answers one read, in order, with its fields laid over PAYOUT. There must be one
 * for every read that a test causes, because the spy calls the real method once they run out.
 */
const openEarnings = (...wires: object[]) => {
  const read = jest.spyOn(workspaceApi, 'payout');
  for (const wire of wires) read.mockResolvedValueOnce(toPayout({ ...PAYOUT, ...wire }));
  render(<MerchantEarnings {...pageProps} />);
};
/**
 * Waits for the button, which appears only after the first read has come back.
 */
const typeAmount = async (amount: string) => {
  fireEvent.press(await screen.findByRole('button', { name: 'Request payout' }));
  fireEvent.changeText(screen.getByLabelText('Amount to withdraw in shillings'), amount);
};

beforeEach(() => jest.useFakeTimers());
// Also removes the spies, so that answers left unused don't reach the next test.
afterEach(() => jest.restoreAllMocks());

test.each([
  ['99', 'The smallest M-Pesa payout is KSh 100.'],
  ['903', 'You can withdraw up to KSh 902.'],
  ['100', undefined],
  ['KSh 902', undefined],
  // As M-Pesa writes it in its messages.
  ['Ksh902.00', undefined],
])('lets the owner withdraw %s of KSh 902.50, or says why not', async (amount, problem) => {
  openEarnings({});
  await typeAmount(amount);
  const send = screen.getByRole('button', { name: 'Withdraw' });
  // The disabled state may be on either prop, depending on how the button is rendered.
  expect(send.props.accessibilityState?.disabled ?? send.props['aria-disabled']).toBe(
    Boolean(problem),
  );
  if (problem) screen.getByText(problem);
});

test('says until when payouts are paused after the number has changed', async () => {
  // The payouts are also read before a new one, so that it can be found if the reply is lost.
  openEarnings({}, {}, { hold_until: '2026-03-05 14:05:00' });
  const refusal = new WorkspaceError('hold', 'Payouts are paused.');
  const withdraw = jest.spyOn(workspaceApi, 'withdraw').mockRejectedValue(refusal);
  // Leaves the field empty, so the amount can only come from the "Withdraw all" link.
  await typeAmount('');
  fireEvent.press(screen.getByRole('button', { name: 'Withdraw all KSh 902' }));
  fireEvent.press(screen.getByRole('button', { name: 'Withdraw' }));
  expect(alert).toMatchObject({
    title: 'Withdraw KSh 902?',
    message: expect.stringContaining('number ending 014.'),
  });
  // The second button is "Withdraw"; the first is "Cancel". The async act lets the payout and the
  // reads around it settle.
  await act(async () => alert?.buttons[1]?.onPress?.());
  await screen.findByText(/^Payouts start again 5 Mar/);
  expect(withdraw).toHaveBeenCalledWith(902);
  // The hold in the third answer takes the form away, while the refusal's own text stays in view.
  expect(screen.queryByRole('button', { name: 'Withdraw' })).toBeNull();
  screen.getByText('Payouts are paused.');
});

test('says that a payout was not sent once M-Pesa has rejected it', async () => {
  const payout = (state: string) => ({ withdrawals: [{ id: 4, amount_kes: 902, state }] });
  // The four answers are for opening the page, the read before sending, the one after it, and the
  // one that the invalidated cache brings about.
  openEarnings({}, {}, payout('pending'), payout('failed'));
  const reply = { isSent: false, payout: toPayout({ ...PAYOUT, ...payout('pending') }) };
  jest.spyOn(workspaceApi, 'withdraw').mockResolvedValue(reply);
  await typeAmount('902');
  fireEvent.press(screen.getByRole('button', { name: 'Withdraw' }));
  await act(async () => alert?.buttons[1]?.onPress?.());
  await screen.findByText(/^KSh 902 is being sent\./);
  await act(async () => pageCache.invalidate());
  await screen.findByText('KSh 902 was not sent.');
});
