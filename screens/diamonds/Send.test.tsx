/*
 * Tests how the send screen deals with a transfer whose reply was lost, and how it shows the fee.
 * Each test opens the page with such a request already kept in unfinishedWork, and the mocked list
 * of transfers decides whether it turns out to have been made. review() then walks through the
 * steps up to the confirmation, and the alerts are read from the collected list.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { diamondRepository, toTransfer, toTransferPolicy } from '@/member-frame/data/diamonds';
import { collectAlerts } from '@/services/testing/alerts';
import { unfinishedWork } from '@/services/unfinishedWork';
import { ReadFailed } from '@/utils/failure';
import V1SendDiamonds from './Send';

const alerts = collectAlerts();

const ann = { userId: 7, name: 'Ann', matchedBy: 'email', maskedContact: 'a•••' } as const;
/**
 * The name and the amount equal those of the kept gift below, which is what the screen compares to
 * recognise a transfer.
 */
const transfer = toTransfer({ id: 1, counterparty_name: 'Ann', amount: 10, direction: 'sent' });
const transfers = jest.spyOn(diamondRepository, 'transfers');

/** Opens the page after the reply to a transfer of 10 diamonds to Ann was lost. */
async function open(rules = {}) {
  const gift = { member: ann, amount: 10, fee: 0, net: 10, days: 3, note: '' };
  // The request was made 10 seconds ago with the key "k", and "before" is empty, so no matching
  // transfer was known at that time.
  const request = { asked: [gift], key: 'k', before: [], at: Date.now() - 10_000 };
  // Has to be kept before the render, so that the page finds it when it opens.
  await unfinishedWork.keep(unfinishedWork.requestName('transfer'), request);
  const policy = toTransferPolicy({ sendable_balance: 50, default_expiry_days: 3, ...rules });
  jest.spyOn(diamondRepository, 'transferPolicy').mockResolvedValue(policy);
  render(<V1SendDiamonds onNavigate={() => {}} onBack={() => {}} />);
  // Lets the promises for the policy and the list settle before a test goes on.
  await act(async () => {});
}

const press = (name: string) =>
  act(async () => fireEvent.press(screen.getByRole('button', { name })));

async function review(amount: string) {
  jest.spyOn(diamondRepository, 'lookupMember').mockResolvedValue(ann);
  fireEvent.changeText(screen.getByLabelText('Recipient email or phone'), 'ann@example.com');
  await press('Find member');
  fireEvent.changeText(screen.getByLabelText('Amount of diamonds to send'), amount);
  await press('Review this transfer');
}

test('shows the right recipient for a transfer that is found later', async () => {
  transfers.mockResolvedValue([transfer]);
  await open();
  expect(alerts.at(-1)?.message).toBe('Your transfer of 10 diamonds to Ann was made.');
  // The first button of the alert opens the final step for the transfer that was found.
  await act(async () => alerts.at(-1)?.buttons[0]?.onPress?.());
  screen.getByText('On its way to Ann');
});

test('takes the fee from what the recipient gets, and says so before the transfer', async () => {
  transfers.mockResolvedValue([]);
  await open({ fee_pct: 10 });
  await review('20');
  // The fee of 10% on 20 is 2, so Ann gets 18, while the full 20 leaves the wallet.
  screen.getByRole('button', { name: 'Send 18 diamonds' });
  screen.getByLabelText(/^Leaves your wallet.*20/);
});

test('tells a member who sends another amount that the first transfer was made', async () => {
  // The list can't be read at first, so the fate of the old transfer is still open when the member
  // enters 12.
  transfers.mockRejectedValue(new ReadFailed('Connection lost.'));
  await open();
  const send = jest.spyOn(diamondRepository, 'sendDiamonds');
  await review('12');
  // Now the list can be read and contains the transfer of 10. Pressing the button reports that one
  // and must not send the 12.
  transfers.mockResolvedValue([transfer]);
  await press('Send 12 diamonds');
  expect(alerts.at(-1)?.message).toBe(
    'Your transfer of 10 diamonds to Ann was made. Your new request was not sent. To send it too, press again.',
  );
  expect(send).not.toHaveBeenCalled();
});

test('retries the same transfer with the same key after a lost reply', async () => {
  transfers.mockResolvedValue([]);
  await open();
  const send = jest.spyOn(diamondRepository, 'sendDiamonds').mockResolvedValue({
    transfer,
    newBalance: 40,
  });
  await review('10');
  await press('Send 10 diamonds');
  await screen.findByText('On its way to Ann');
  // The key "k" comes from the kept request; a fresh one would let the server treat the retry as a
  // second transfer. The outer array also requires exactly one call.
  expect(send.mock.calls).toMatchObject([[{ recipientId: 7, amount: 10, idempotencyKey: 'k' }]]);
});
