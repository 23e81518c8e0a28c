import { act, render, screen } from '@testing-library/react-native';
import { diamondRepository, toTransfer, toTransferPolicy } from '../../member-frame/data/diamonds';
import { heardAlerts } from '../../services/testing/alerts';
import { unanswered } from '../../services/unanswered';
import V1SendDiamonds from './Send';

const told = heardAlerts();

test('a transfer that is found later stands under its own name, whatever the page shows by then', async () => {
  const gift = {
    member: { userId: 7, name: 'Ann' },
    amount: 10,
    fee: 0,
    net: 10,
    days: 3,
    note: '',
  };
  await unanswered.keep(unanswered.wishOf('transfer'), {
    ...{ asked: [gift], key: 'k', before: [], at: Date.now() },
  });
  jest.spyOn(diamondRepository, 'transferPolicy').mockResolvedValue(toTransferPolicy({}));
  const made = { id: 1, counterparty_name: 'Ann', amount: 10, direction: 'sent' };
  jest.spyOn(diamondRepository, 'transfers').mockResolvedValue([toTransfer(made)]);
  render(<V1SendDiamonds onNavigate={() => {}} onBack={() => {}} />);
  await act(async () => {});
  expect(told.at(-1)?.message).toBe('Your transfer of 10 diamonds to Ann was made.');
  await act(async () => told.at(-1)?.buttons[0]?.onPress?.());
  screen.getByText('On its way to Ann');
});
