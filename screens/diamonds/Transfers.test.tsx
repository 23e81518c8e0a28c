/*
 * Tests claiming, paging and cancelling on the list of transfers, and the sentence that
 * statusDetail gives for a transfer. The repository is replaced by spies, so each test decides
 * what the list returns and when or how an action ends. Several cases leave the list outdated or
 * lose a reply on purpose, to check what the screen shows in between.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { diamondRepository, toTransfer } from '@/member-frame/data/diamonds';
import { Unconfirmed } from '@/utils/failure';
import V1Transfers from './Transfers';
import { statusDetail } from './transfers/status';

jest.mock('@/services/alert', () => ({ bvAlert: jest.fn() }));

/**
 * The id is also the amount, so the label "Claim 10 diamonds" points to exactly one transfer.
 */
const waitingTransfer = (id: number) =>
  toTransfer({ id, counterparty_name: `Member ${id}`, amount: id, can_claim: true });

test('claims each transfer separately, and only once', async () => {
  // Holds a function for each claim that completes it, so the test decides when each reply
  // arrives.
  const answers = new Map<number, () => void>();
  const list = jest.spyOn(diamondRepository, 'transfers');
  list.mockResolvedValue([waitingTransfer(10), waitingTransfer(20)]);
  const claim = jest.spyOn(diamondRepository, 'claimTransfer').mockImplementation(
    (id) =>
      new Promise((done) => {
        answers.set(id, () => done({ transfer: waitingTransfer(id), newBalance: 0, claimed: id }));
      }),
  );
  render(<V1Transfers onNavigate={() => {}} onBack={() => {}} />);
  const button = (id: number) => screen.queryByRole('button', { name: `Claim ${id} diamonds` });
  fireEvent.press(await screen.findByRole('button', { name: 'Claim 10 diamonds' }));
  fireEvent.press(await screen.findByRole('button', { name: 'Claim 20 diamonds' }));
  // Both claims are still running. Starting the second must not bring back the button of the
  // first.
  expect([button(10), button(20)]).toEqual([null, null]);

  // The next list may have been requested before the claim.
  await act(async () => answers.get(10)?.());
  // The mocked list still offers both transfers for claiming after the reload, so the button for
  // 10 stays away only because the screen remembers that it was claimed.
  expect([button(10), button(20)]).toEqual([null, null]);
  expect(list.mock.calls.length).toBeGreaterThan(1);
  expect(claim).toHaveBeenCalledTimes(2);
});

test('lets members claim diamonds that are behind 50 newer transfers', async () => {
  // The ids run from 60 down to 10. Only the last one, at index 50, can be claimed, and it is the
  // first row of the second page.
  const transfers = Array.from({ length: 51 }, (_, index) =>
    toTransfer({ id: 60 - index, amount: 5, can_claim: index === 50 }),
  );
  const list = jest
    .spyOn(diamondRepository, 'transfers')
    .mockImplementation(async (_, offset = 0) => transfers.slice(offset, offset + 50));
  render(<V1Transfers onNavigate={() => {}} onBack={() => {}} />);
  // The event is fired on a text inside the list, and bubbles up to the nearest onEndReached
  // handler.
  fireEvent(await screen.findByText('Send diamonds'), 'endReached');
  await waitFor(() => expect(list).toHaveBeenLastCalledWith('all', 50));
  expect(await screen.findByText(/You have diamonds waiting/)).toBeOnTheScreen();
});

test('shows whether a transfer was cancelled after the reply was lost', async () => {
  // Cancelling is possible only while pending, so the cancelled version has no button.
  const transfer = (state: string) =>
    toTransfer({ id: 10, direction: 'sent', amount: 10, state, can_cancel: state === 'pending' });
  const list = jest.spyOn(diamondRepository, 'transfers').mockResolvedValue([transfer('pending')]);
  jest.spyOn(diamondRepository, 'cancelTransfer').mockRejectedValue(new Unconfirmed('Lost.'));
  render(<V1Transfers onNavigate={() => {}} onBack={() => {}} />);
  const cancel = async () => {
    const button = await screen.findByText('Cancel and get them back');
    await act(async () => fireEvent.press(button));
  };
  await cancel();
  expect(await screen.findByText(/^Not confirmed yet/)).toBeOnTheScreen();
  // The second reply is lost as well, but the reloaded list now shows the cancellation. That has
  // to replace the "Not confirmed yet" text.
  list.mockResolvedValue([transfer('cancelled')]);
  await cancel();
  expect(await screen.findByText(/^You cancelled this/)).toBeOnTheScreen();
  expect(screen.queryByText(/^Not confirmed yet/)).toBeNull();
});

// Hours are rounded down to whole days: 48 and 49 give 2 days, 47 gives 1. Below a day the hours
// are named, and 0 becomes "less than an hour". The last case has no date of return, so a dash
// takes its place.
test.each([
  [{ hours_left: 48 }, 'Claim within 2 days or it goes back to Ann.'],
  [{ hours_left: 47 }, 'Claim within 1 day or it goes back to Ann.'],
  [{ hours_left: 23, direction: 'sent' }, 'Returns to you in 23 hours if Ann does not claim.'],
  [{ hours_left: 0 }, 'Claim within less than an hour or it goes back to Ann.'],
  [
    { state: 'claimed', archive_at: '2026-03-09 09:00:00', archive_hours_left: 49 },
    'In your wallet. Use them within 2 days or they are archived.',
  ],
  [
    {
      state: 'claimed',
      direction: 'sent',
      archive_at: '2026-03-09 09:00:00',
      claimed_at: '2026-03-05 09:00:00',
    },
    'Ann claimed these on 5 Mar.',
  ],
  [
    { state: 'expired', direction: 'sent', amount: 40 },
    'Ann did not claim. All 40 came back to you on —.',
  ],
])('%j is described as “%s”', (data, words) => {
  expect(statusDetail(toTransfer({ counterparty_name: 'Ann', ...data }))).toBe(words);
});
