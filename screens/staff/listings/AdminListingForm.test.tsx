/*
 * Checks that saving a listing survives lost replies, sales in the meantime and a restart. The
 * backend is mocked: `read` answers from the variable `left`, which plays the stock on the server,
 * and `call` takes the saves. Tests change `left` between steps to act as customers who buy, then
 * look at the body of the last call.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { account } from '@/api/account';
import { api } from '@/api/backend';
import { HistoryStep } from '@/member-frame/kit/historyStep';
import { answerAlert, collectAlerts } from '@/services/testing/alerts';
import { timestamp, unfinishedWork } from '@/services/unfinishedWork';
import { formCopyKey, unsentForms } from '@/services/unsentForms';
import { Unconfirmed } from '@/utils/failure';
import AdminListingForm from './AdminListingForm';
import { valuesOf } from './form';

jest.mock('@/api/backend', () => ({ api: { read: jest.fn(), call: jest.fn() } }));

/**
 * The cast gives access to the mock methods of the functions that `jest.mock` put in place above.
 */
const [read, call] = [api.read, api.call] as unknown as [jest.Mock, jest.Mock];

const alerts = collectAlerts();
/**
 * Shared by the tests and read by `listing()` at the time of each call, so a new value shows up in
 * the next reply. `openForm` sets it back to 12.
 */
let left: number;
const listing = () => ({
  id: 7,
  merchant_id: 1,
  merchant_name: 'Duka',
  name: 'Crisps',
  category: 'Groceries',
  price: 100,
  track_stock: true,
  stock_qty: left,
  status: 'active',
});
/**
 * The async `act` waits for promises that the press sets going, so state is up to date before the
 * next step.
 */
const press = (name: string) =>
  act(async () => fireEvent.press(screen.getByRole('button', { name })));
/**
 * The second argument of the last call is the body that was sent.
 */
const sentStock = () => call.mock.lastCall?.[1].stock_qty;

/** Opens a listing with 12 in stock, and types 20. */
async function openForm(): Promise<void> {
  left = 12;
  read.mockImplementation(async (path: string) =>
    path.endsWith('/options') ? { item_categories: ['Groceries'] } : { listing: listing() },
  );
  const pageProps = { onNavigate: jest.fn(), onForward: jest.fn(), onBack: jest.fn() };
  render(<AdminListingForm params={{ itemId: '7' }} {...pageProps} />);
  fireEvent.changeText(await screen.findByLabelText('In stock'), '20');
}

// Staff raised 12 to 20, which means 8 more. Customers have left 9, so the first save must send 9
// + 8 = 17. The server stores it, but the reply is lost. By the second save 2 more are sold, and
// no stock may be sent: sending 17 would bring those 2 back, and 15 + 8 would add the delivery
// twice.
test('adds new stock once, on top of what customers have left', async () => {
  await openForm();
  await press('Continue');
  left = 9;
  call.mockImplementationOnce(async () => {
    left = 17;
    throw new Unconfirmed('Connection lost.');
  });
  await press('Save changes');
  expect(sentStock()).toBe(17);
  // The form goes back to its first step, where the field shows what is left.
  screen.getByText('Your change may have been saved.');
  expect(screen.getByLabelText('In stock')).toHaveProp('value', '17');
  left = 15;
  call.mockImplementation(async () => ({ listing: listing() }));
  await press('Continue');
  await press('Save changes');
  expect(sentStock()).toBeUndefined();
});

// With tracking off there is nothing to add up, so the sale in between must not stop the save, and
// the stock goes out as 0.
test('saves a listing without tracked stock, even if its stock has changed', async () => {
  await openForm();
  fireEvent(screen.getByLabelText('Track stock'), 'valueChange', false);
  await press('Continue');
  left = 15;
  call.mockImplementation(async () => ({ listing: listing() }));
  await press('Save changes');
  expect(call.mock.lastCall?.[1]).toMatchObject({ track_stock: false, stock_qty: 0 });
});

// Stages what a closed app leaves behind: a kept form with “Soap ” and an unfinished request with
// “Soap”. `before` is empty, so listing 8 counts as new and matches by name. The space must not
// make the form look like a different one, or it would stay open.
test('goes on after a restart if the listing was created, also with a space after its name', async () => {
  const empty = valuesOf(undefined);
  await unsentForms.keep(formCopyKey('listing new of merchant 1', account.lastUid()), {
    first: empty,
    now: { ...empty, name: 'Soap ' },
  });
  await unfinishedWork.keep(unfinishedWork.requestName('listing for merchant 1'), {
    ...timestamp(),
    asked: [{ ...empty, name: 'Soap' }],
    key: 'k',
    before: [],
  });
  read.mockImplementation(async (path: string) =>
    path.endsWith('/options') ? {} : { listings: [{ id: 8, name: 'Soap' }] },
  );
  const onForward = jest.fn();
  const pageProps = { onNavigate: jest.fn(), onForward, onBack: jest.fn() };
  render(
    <HistoryStep value={{}}>
      <AdminListingForm params={{ merchantId: 1, merchantName: 'Duka' }} {...pageProps} />
    </HistoryStep>,
  );
  // Lets the kept data and the mocked replies come through, so that the alert is there to be
  // answered.
  await act(async () => {});
  await answerAlert(alerts, 'OK');
  expect(onForward).toHaveBeenCalledWith('admin-listing-created', { itemId: 8 });
});
