/*
 * Checks receipts directly through `receiptOf`, and the list and detail screens by rendering them
 * against spied `api` methods. The spies are shared by the whole module, so a test queues its
 * replies with the `Once` variants before the render or press that uses them. `settle` then has to
 * run before the assertions, because the screens load their data asynchronously.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { toTransaction } from '@/member-frame/data/cash';
import TransactionDetail from '@/screens/wallet/TransactionDetail';
import Transactions from '@/screens/wallet/Transactions';
import { receiptOf } from './receipt';

const list = jest.spyOn(api, 'getTransactions');
const detail = jest.spyOn(api, 'getTransactionDetail');
/**
 * Fails by default, so a test that needs a cash balance has to queue one itself.
 */
const cash = jest.spyOn(api, 'getWalletBalance').mockRejectedValue(new Error('Connection lost.'));
// The coins add up to 1200 + 50, which is the "1,250" expected on the list screen.
jest.spyOn(api, 'getCoinWallet').mockResolvedValue({ balance_earned: 1200, balance_promo: 50 });

/**
 * Lets the callbacks of settled promises run inside `act`, so that their state updates are
 * rendered before the next step.
 */
const settle = () => act(async () => {});
const expectText = (text: string | RegExp) => expect(screen.getByText(text)).toBeOnTheScreen();
const row = (id: number, more = {}) => ({ id, name: `Row ${id}`, amount: 1, ...more });
/**
 * The ids run on from `first`: `page(1, 20)` gives 1 to 20, so `row(21)` can follow without a
 * duplicate.
 */
const page = (first: number, length: number) =>
  Array.from({ length }, (_, index) => row(first + index));

describe('a receipt', () => {
  // Returns the rows as an object keyed by label, plus the lines of the shared text as `words`.
  // The formatted amount is fixed, so the amount in `data` affects just the sign.
  const read = (data: object, view: 'dialog' | 'page') => {
    const { rows, shareText } = receiptOf(toTransaction({ ...data }), view);
    return { ...Object.fromEntries(rows), words: shareText('$12.50').split('\n') };
  };

  it.each([
    [
      {},
      'page',
      { Type: 'Deposit', Description: '—', Date: '—', Reference: '—', Status: 'Completed' },
    ],
    [{ id: 42, type: 'TopUp' }, 'dialog', { Type: 'Top-Up', Reference: 'TXN-42' }],
    [{ type: '' }, 'dialog', { Type: 'Transaction' }],
    [
      { transaction_type: 'reward', rank: 2, wallet: 'Tasks' },
      'page',
      { Type: 'Reward', Rank: '2' },
    ],
    [{ rank: 2, wallet: 'Tasks' }, 'dialog', { Wallet: 'Tasks' }],
    [{ status: 'CANCELLED' }, 'page', { Status: 'Cancelled' }],
    [{ status: 'reversed' }, 'page', { Status: 'reversed' }],
  ] as const)('shows the right rows for %j on the %s', (data, view, expected) => {
    // Compares the listed rows and ignores others, so a case needs to name only what it is about.
    expect(read(data, view)).toMatchObject(expected);
  });

  it('is shared as text', () => {
    // An outgoing amount is shared without a sign. The date pattern leaves the hour open but fixes
    // the minutes, so a time zone that differs by whole hours still matches.
    const data = { type: 'withdrawal', amount: -12.5, ref: 'W7', date: '2026-03-05 14:05:00' };
    expect(read(data, 'dialog').words).toEqual([
      'Brivano Receipt',
      'Withdrawal: $12.50',
      expect.stringMatching(/^5 March 2026 at \d\d:05$/),
      'Ref: W7',
      'Status: Completed',
    ]);
    expect(read({ amount: 12.5 }, 'page').words).toEqual(
      expect.arrayContaining(['Deposit: +$12.50', 'Ref: N/A']),
    );
  });
});

test('loads more after a full page, and loads the transactions of each tab', async () => {
  // Twenty rows make a full page, which is what keeps the "Load more" button on the screen.
  list.mockResolvedValueOnce({ transactions: page(1, 20) });
  render(<Transactions onBack={jest.fn()} />);
  await settle();
  // The balance could not be loaded, so the page must not show $0.00.
  expect(screen.queryByText('$0.00')).toBeNull();
  expectText('1,250');
  list.mockResolvedValueOnce({ transactions: [row(21, { status: 'pending' })] });
  fireEvent.press(screen.getByRole('button', { name: 'Load more' }));
  await settle();
  // The second argument follows the number of loaded rows: 20 after the first page, and 0 again
  // after the change of tab below.
  expect(list).toHaveBeenLastCalledWith(20, 20, 'all');
  // One row is less than a full page, so there is nothing more to ask for.
  expect(screen.queryByRole('button', { name: 'Load more' })).toBeNull();
  // The spaces and capitals show that the search trims the query and ignores case. It matches the
  // status of row 21, not its name.
  fireEvent.changeText(screen.getByPlaceholderText('Search loaded transactions'), ' PENDING ');
  await settle();
  expectText('Row 21');
  expect(screen.queryByText('Row 1')).toBeNull();

  list.mockRejectedValueOnce(new Error('Connection lost.'));
  fireEvent.press(screen.getByRole('tab', { name: 'Withdrawals' }));
  await settle();
  expect(list).toHaveBeenLastCalledWith(20, 0, 'withdraw');
  // The rows of the previous tab must go even though loading the new tab failed.
  expect(screen.queryByText('Row 21')).toBeNull();
  expectText('Something went wrong');
});

test('loads more transactions for a search without a match only if the member asks for them', async () => {
  // Clears the calls counted in earlier tests, so that the count of 1 below covers this test
  // alone.
  list.mockClear().mockResolvedValueOnce({ transactions: page(1, 20) });
  render(<Transactions onBack={jest.fn()} />);
  await settle();
  fireEvent.changeText(screen.getByPlaceholderText('Search loaded transactions'), 'Row 21');
  // The list is as high as the screen, so its end is in view.
  const empty = screen.getByText('No transactions match');
  fireEvent(empty, 'contentSizeChange', 390, 800);
  fireEvent.scroll(empty, {
    nativeEvent: {
      contentOffset: { y: 0 },
      contentSize: { height: 800 },
      layoutMeasurement: { height: 800 },
    },
  });
  await settle();
  // Still just the first request: neither the size change nor the scroll event loaded another
  // page.
  expect(list).toHaveBeenCalledTimes(1);
  list.mockResolvedValueOnce({ transactions: [row(21)] });
  fireEvent.press(screen.getByRole('button', { name: 'Load more' }));
  await settle();
  expectText('Row 21');
});

test('doesn’t count deposits and prizes as task earnings', async () => {
  // The total of 36.7 is 24.2 + 12.5, and only the 12.5 of the task wallet may appear as earnings.
  cash.mockResolvedValueOnce({
    balance: 36.7,
    wallets: { deposit_wallet: 24.2, task_wallet: 12.5 },
  });
  list.mockResolvedValueOnce({ transactions: [row(1, { wallet: 'My Deposits' }), row(2)] });
  render(<Transactions onBack={jest.fn()} />);
  await settle();
  expectText('$12.50');
  expectText('My Deposits');
  // Nobody knows which wallet the other one is in.
  expect(screen.queryByText(/wallet/i)).toBeNull();
});

test('loads a receipt by its id only if the params don’t contain the transaction', async () => {
  const open = async (params: object) => {
    render(<TransactionDetail params={{ ...params }} onBack={jest.fn()} />);
    await settle();
  };
  await open({ txId: 7, tx: row(7) });
  expectText('Row 7');
  // Has to be checked before the next `open`, which does call the spy.
  expect(detail).not.toHaveBeenCalled();
  // This reply resolves rather than rejects, so the screen must look at `success` to show the
  // error. The id is passed as `tx_id` this time, the other accepted spelling.
  detail.mockResolvedValueOnce({ success: false, error: 'That is not yours.' });
  await open({ tx_id: 8 });
  expectText('That is not yours.');
  detail.mockResolvedValueOnce({ success: true, transaction: row(9) });
  await open({ txId: 9 });
  expectText('Row 9');
});
