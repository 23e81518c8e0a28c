import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { type AlertRequest, onAlert } from '../../../services/alert';
import { pageCache } from '../../../services/pageCache';
import { toPayout, WorkspaceError, workspaceApi } from '../calls';
import MerchantEarnings from './Earnings';

const READY = {
  available_kes: 902.5,
  min_kes: 100,
  can_withdraw: true,
  has_payout_phone: true,
  payout_phone_masked: '•••• 014',
};
const page = { onNavigate: jest.fn(), onBack: jest.fn() };
let alert: AlertRequest | undefined;
onAlert((request) => {
  alert = request;
});

const shows = (...wires: object[]) => {
  const read = jest.spyOn(workspaceApi, 'payout');
  for (const wire of wires) read.mockResolvedValueOnce(toPayout({ ...READY, ...wire }));
  render(<MerchantEarnings {...page} />);
};
const type = async (amount: string) => {
  fireEvent.press(await screen.findByRole('button', { name: 'Request payout' }));
  fireEvent.changeText(screen.getByLabelText('Amount to withdraw in shillings'), amount);
};

afterEach(() => jest.restoreAllMocks());

test.each([
  ['99', 'The smallest M-Pesa payout is KSh 100.'],
  ['903', 'You can withdraw up to KSh 902.'],
  ['100', undefined],
  ['KSh 902', undefined],
  // As M-Pesa writes it in its messages.
  ['Ksh902.00', undefined],
])('of KSh 902.50, %s can be withdrawn unless there is a reason', async (amount, problem) => {
  shows({});
  await type(amount);
  const send = screen.getByRole('button', { name: 'Withdraw' });
  expect(send.props.accessibilityState?.disabled ?? send.props['aria-disabled']).toBe(
    Boolean(problem),
  );
  if (problem) screen.getByText(problem);
});

test('a refusal for a changed number closes the way and says until when', async () => {
  // Also read before the payout, so that a lost answer to it can be looked for.
  shows({}, {}, { hold_until: '2026-03-05 14:05:00' });
  const refusal = new WorkspaceError('hold', 'Payouts are paused.');
  const withdraw = jest.spyOn(workspaceApi, 'withdraw').mockRejectedValue(refusal);
  await type('');
  fireEvent.press(screen.getByRole('button', { name: 'Withdraw all KSh 902' }));
  fireEvent.press(screen.getByRole('button', { name: 'Withdraw' }));
  expect(alert).toMatchObject({
    title: 'Withdraw KSh 902?',
    message: expect.stringContaining('number ending 014.'),
  });
  await act(async () => alert?.buttons[1]?.onPress?.());
  await screen.findByText(/^Payouts start again 5 Mar/);
  expect(withdraw).toHaveBeenCalledWith(902);
  expect(screen.queryByRole('button', { name: 'Withdraw' })).toBeNull();
  screen.getByText('Payouts are paused.');
});

test('a payout that M-Pesa did not take is no longer said to be on its way', async () => {
  const payout = (state: string) => ({ withdrawals: [{ id: 4, amount_kes: 902, state }] });
  shows({}, {}, payout('pending'), payout('failed'));
  const made = { sent: false, payout: toPayout({ ...READY, ...payout('pending') }) };
  jest.spyOn(workspaceApi, 'withdraw').mockResolvedValue(made);
  await type('902');
  fireEvent.press(screen.getByRole('button', { name: 'Withdraw' }));
  await act(async () => alert?.buttons[1]?.onPress?.());
  await screen.findByText(/^KSh 902 is being sent\./);
  await act(async () => pageCache.doubt());
  await screen.findByText('KSh 902 was not sent.');
});
