/*
 * Tests the staff pages for merchants from the screen down to the server call: the review, the
 * form and the list. `read` and `call` are mocks that play the server, so the pages do their own
 * conversion of its snake_case replies. Calling `serve` again in the middle of a test stands for a
 * record that somebody else has changed. Expectations look at the texts on the screen, the
 * parameters sent, the navigation and the alerts.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { bvAlert } from '@/services/alert';
import { comeBack } from '@/services/testing/comeBack';
import { Unconfirmed } from '@/utils/failure';
import AdminMerchant from './AdminMerchant';
import AdminMerchantApproved from './AdminMerchantApproved';
import AdminMerchantForm from './AdminMerchantForm';
import AdminMerchants from './AdminMerchants';

jest.mock('@/api/backend', () => ({ api: { read: jest.fn(), call: jest.fn() } }));
jest.mock('@/services/alert');

/**
 * The same two mocks that the pages use, under short names and typed as mocks.
 */
const [read, call] = [api.read, api.call] as unknown as jest.Mock[];
const go = jest.fn();
const pageProps = { onNavigate: go, onForward: go, onBack: jest.fn() };

const button = (name: string | RegExp) => screen.getByRole('button', { name });
const press = (name: string | RegExp) => fireEvent.press(button(name));
const tick = (name: string | RegExp) => fireEvent.press(screen.getByRole('checkbox', { name }));
/**
 * The parameters are the second argument of the latest call. The first is its path.
 */
const sentParams = () => call?.mock.lastCall?.[1];

/**
 * As the server sends it. The KRA document and its check are missing, so the review starts at 3 of
 * 4 and the form isn't ready to be submitted.
 */
const MERCHANT = {
  id: 3,
  code: 'M3',
  name: 'Duka',
  state: 'pending_review',
  status_label: 'Pending review',
  category_id: 6,
  phone: '+254712345678',
  latitude: -1.28,
  longitude: 36.82,
  owner: { name: 'Wanjiku', phone: '+254712345678', role: 'owner', id_number: '27110022' },
  documents: { registration: { present: true, name: 'permit.pdf' } },
  review: { note: '', checks: { business: true, owner: true, registration: true } },
};

const OPTIONS = { merchant_categories: [{ id: 6, name: 'Bakery' }], owner_roles: [] };

/**
 * Answers reads from now on. The spread is shallow: passing `review` replaces the whole review,
 * including its checks.
 */
function serve(merchant: object = {}) {
  read?.mockImplementation(async (path: string) =>
    path.endsWith('/options') ? OPTIONS : { merchant: { ...MERCHANT, ...merchant } },
  );
}

// Clears recorded calls but not the replies that were set, so a test sets the replies that it
// depends on.
afterEach(() => jest.clearAllMocks());

describe('the review of a merchant', () => {
  test('needs all four checks', async () => {
    serve();
    render(<AdminMerchant params={{ merchantId: 3 }} {...pageProps} />);
    expect(await screen.findByText('3 of 4 checks complete')).toBeOnTheScreen();
    expect(button('Approve merchant')).toBeDisabled();
    // The label says that the document is missing, yet staff can tick the check and complete the
    // review.
    tick('KRA PIN certificate: Missing');
    const answer = { merchant: MERCHANT, merchant_token: 'K7-SECRET' };
    call?.mockResolvedValueOnce(answer);
    await act(async () => press('Approve merchant'));
    const result = expect.objectContaining({ merchantToken: 'K7-SECRET' });
    expect(go).toHaveBeenCalledWith('admin-merchant-approved', { result, merchantId: 3 });
  });

  const ALL_CHECKS = { business: true, owner: true, registration: true, kra: true };

  test('starts again if the merchant has changed since it was opened, even while staff read its documents', async () => {
    serve({ review: { checks: ALL_CHECKS } });
    render(<AdminMerchant params={{ merchantId: 3 }} {...pageProps} />);
    await screen.findByText('4 of 4 checks complete');
    // Changes the merchant on the server while the page still shows the old name.
    serve({ review: { checks: ALL_CHECKS }, name: 'Duka Jipya' });
    await comeBack();
    await act(async () => press('Approve merchant'));
    // The approval must not be sent, because staff checked details that no longer apply.
    expect(call).not.toHaveBeenCalled();
    expect(bvAlert).toHaveBeenCalledWith('Not approved', expect.stringContaining('has changed'));
    expect(screen.getByText('Duka Jipya')).toBeOnTheScreen();
    // The new record comes with four checks set, but staff start from none because they haven't
    // seen the changed details.
    expect(screen.getByText('0 of 4 checks complete')).toBeOnTheScreen();
  });

  test('approves a merchant if only the signatures in its file addresses have changed', async () => {
    // The addresses differ in their query alone, as they do when the server signs the same files
    // again for each read.
    const signedWith = (signature: string) => ({
      review: { checks: ALL_CHECKS },
      photo_url: `/media/shop.jpg?signature=${signature}`,
      papers: [{ check: 'kra', label: 'KRA', url: `/papers/7?signature=${signature}` }],
    });
    serve(signedWith('first'));
    render(<AdminMerchant params={{ merchantId: 3 }} {...pageProps} />);
    await screen.findByText('4 of 4 checks complete');
    serve(signedWith('second'));
    call?.mockResolvedValueOnce({ merchant: MERCHANT, merchant_token: 'K7-SECRET' });
    await act(async () => press('Approve merchant'));
    expect(go).toHaveBeenCalledWith('admin-merchant-approved', expect.anything());
  });

  test('doesn’t send a merchant back if the owner has changed it since it was opened', async () => {
    serve();
    render(<AdminMerchant params={{ merchantId: 3 }} {...pageProps} />);
    await screen.findByText('Review note');
    press('Request changes');
    tick('Location wrong');
    // Differs from the loaded number in its last digit, which is enough to stop the request.
    serve({ phone: '+254712345679' });
    await act(async () => press('Send back'));
    expect(call).not.toHaveBeenCalled();
    expect(bvAlert).toHaveBeenCalledWith('Not sent', expect.stringContaining('has changed'));
  });

  // Only the active one may be counted as published, so the result below has just id 1.
  const listings = [
    { id: 1, status: 'active' },
    { id: 2, status: 'draft' },
  ];

  test.each([
    ['was lost', () => Promise.reject(new Unconfirmed('Connection lost.'))],
    ['says that it was already approved', async () => ({ already: true, merchant: MERCHANT })],
  ])(
    'approves once, and says that the access code is missing, if the reply %s',
    async (_, answer) => {
      serve({ review: { checks: ALL_CHECKS } });
      render(<AdminMerchant params={{ merchantId: 3 }} {...pageProps} />);
      await screen.findByText('4 of 4 checks complete');
      // The server approves first and then the reply fails or repeats, so the next read already
      // shows an approved merchant.
      call?.mockImplementationOnce(() => {
        serve({ state: 'approved', is_listed: true, listings });
        return answer();
      });
      await act(async () => press('Approve merchant'));
      // One call in total: the page finds out what happened by reading, not by approving again.
      expect(call).toHaveBeenCalledTimes(1);
      const [, params] = go.mock.lastCall;
      expect(params.result).toMatchObject({ published: [{ id: 1 }], listed: true });
      // The params may be stored on the phone, with the history of pages.
      expect(params.result.merchant).not.toHaveProperty('owner');
      render(<AdminMerchantApproved params={params} onNavigate={go} />);
      expect(
        screen.getByText(/^The access code did not arrive\. Issue a new one/),
      ).toBeOnTheScreen();
      expect(screen.getByText('1 listing published')).toBeOnTheScreen();
      // Without a normal reply, nothing is known about a failed notification, so the page must not
      // claim one.
      expect(screen.queryByText(/could not be notified/)).toBeNull();
    },
  );

  test('shows the access code to staff who have left the page', async () => {
    serve({ review: { checks: ALL_CHECKS } });
    const { unmount } = render(<AdminMerchant params={{ merchantId: 3 }} {...pageProps} />);
    await screen.findByText('4 of 4 checks complete');
    let answer = (_reply: object) => {};
    // Keeps the approval waiting until the test calls `answer`.
    call?.mockReturnValue(new Promise((done) => (answer = done)));
    await act(async () => press('Approve merchant'));
    // The page that would have shown the code is gone before the reply, so the alert has to carry
    // it.
    unmount();
    await act(async () => answer({ merchant: MERCHANT, merchant_token: 'K7-SECRET' }));
    const message = expect.stringMatching(/^Duka was approved\. .* K7-SECRET\./);
    expect(bvAlert).toHaveBeenCalledWith('Done', message, expect.anything());
  });

  test('sends the reasons for changes in the order in which they were selected', async () => {
    serve();
    render(<AdminMerchant params={{ merchantId: 3 }} {...pageProps} />);
    await screen.findByText('Review note');
    press('Request changes');
    // "Location wrong" is ticked twice, which takes it off the list again.
    for (const reason of ['Location wrong', 'Owner identity unclear', 'Location wrong']) {
      tick(reason);
    }
    tick('Business details incomplete');
    call?.mockResolvedValue({ merchant: MERCHANT });
    await act(async () => press('Send back'));
    // The reasons are in the order of the ticks, without the one that was taken back.
    expect(sentParams()).toMatchObject({
      reasons: ['Owner identity unclear', 'Business details incomplete'],
    });
  });
});

describe('the form of a merchant', () => {
  const openForm = async (merchant: object) => {
    serve(merchant);
    render(<AdminMerchantForm params={{ merchantId: 3 }} {...pageProps} />);
    // The field appears once the merchant and the options are loaded, so the test can't act too
    // early.
    await screen.findByLabelText('Business name');
  };

  test('goes back to the first step to show the server’s error at its field', async () => {
    await openForm({ state: 'rejected', review: { changes_requested: 'Location wrong' } });
    expect(screen.getByText('Changes requested: Location wrong')).toBeOnTheScreen();
    call?.mockResolvedValue({ merchant_id: 3 });
    // Saves the first step and opens the second, where the button says "Resubmit" because changes
    // were requested.
    await act(async () => press('Continue'));
    // Disabled because nothing is confirmed yet and the KRA document is missing.
    expect(button('Resubmit')).toBeDisabled();
    call?.mockResolvedValue({ error: 'duplicate_phone', message: 'Taken already.' });
    // Saves from step 2, so the error is about a field that isn't on the screen at that moment.
    await act(async () => press('Save draft'));
    expect(screen.getByLabelText('Business name')).toBeOnTheScreen();
    expect(screen.getByText('Taken already.')).toBeOnTheScreen();
    // An error shown at its field must not also open an alert.
    expect(bvAlert).not.toHaveBeenCalled();
  });

  test('says why members can’t find an approved merchant', async () => {
    await openForm({ state: 'approved' });
    // Written for the owner, with "your". The alert for staff says "its".
    call?.mockResolvedValue({ merchant_id: 3, listing_problem: 'add a photo of your shop' });
    await act(async () => press('Save changes'));
    // `expect.anything()` matches neither null nor undefined, so the key may exist as long as it
    // has no value.
    expect(sentParams()).not.toHaveProperty('owner_name', expect.anything());
    expect(bvAlert).toHaveBeenCalledWith(
      'Changes saved',
      'Duka is updated. Not shown to members yet: add a photo of its shop.',
      expect.anything(),
    );
  });

  test.each([
    ['approved', 'Save changes'],
    ['rejected', 'Save draft'],
  ])(
    'keeps what the owner of a shop that is %s has changed since, and can undo a change',
    async (state, save) => {
      await openForm({ state });
      fireEvent.changeText(screen.getByLabelText('Business name'), 'Duka Mpya');
      // The owner adds a description after the form was loaded. Staff didn't touch that field, so
      // the save must carry the new text instead of the empty one they loaded.
      serve({ state, about: 'Open on Sundays' });
      call?.mockResolvedValue({ merchant_id: 3 });
      await act(async () => press(save));
      expect(sentParams()).toMatchObject({ name: 'Duka Mpya', about: 'Open on Sundays' });

      // Back to the name that was loaded at first. It must still be sent as a change, because the
      // server has "Duka Mpya" by now.
      fireEvent.changeText(screen.getByLabelText('Business name'), 'Duka');
      serve({ state, about: 'Open on Sundays', name: 'Duka Mpya' });
      await act(async () => press(save));
      expect(sentParams()).toMatchObject({ name: 'Duka', about: 'Open on Sundays' });
    },
  );

  test('keeps what is typed during a save', async () => {
    await openForm({ state: 'draft' });
    let answer = (_reply: object) => {};
    call?.mockReturnValue(new Promise((done) => (answer = done)));
    await act(async () => press('Save draft'));
    // Typed after the draft was sent, so the reply must neither overwrite it nor mark it as saved.
    fireEvent.changeText(screen.getByLabelText('Business name'), 'Duka Mpya');
    await act(async () => answer({ merchant_id: 3 }));
    expect(screen.getByLabelText('Business name')).toHaveProp('value', 'Duka Mpya');
    press('Go back');
    // The new name was not part of the save, so leaving has to ask first.
    expect(bvAlert).toHaveBeenLastCalledWith(
      'Discard changes?',
      'What you entered since the last save will be lost.',
      expect.anything(),
    );
  });

  test('keeps its text if the reply to saving the draft was lost', async () => {
    await openForm({ state: 'draft' });
    fireEvent.changeText(screen.getByLabelText('Business name'), 'Duka Mpya');
    // The draft may or may not have been saved, so the alert can't report success or failure.
    call?.mockRejectedValue(new Unconfirmed());
    await act(async () => press('Save draft'));
    const message = expect.stringContaining('whether Duka Mpya was saved as a draft');
    expect(bvAlert).toHaveBeenCalledWith('Not confirmed yet', message);
    expect(screen.getByLabelText('Business name')).toHaveProp('value', 'Duka Mpya');
  });
});

test('the list searches once typing has paused, and keeps its figures until then', async () => {
  // Lets the test pass the pause after typing without waiting for it.
  jest.useFakeTimers();
  read?.mockResolvedValue({ counts: { all: 5_000 }, total: 1, merchants: [MERCHANT] });
  render(<AdminMerchants params={{ status: 'pending' }} {...pageProps} />);
  expect(await screen.findByText('Pending merchants')).toBeOnTheScreen();
  await screen.findByText('Duka');
  // Drops the reads made on opening, so that the expectation below counts those of the search.
  read?.mockClear();
  const search = screen.getByLabelText('Search merchants');
  // Three changes in a row without a pause. The last one has spaces around it to show that the
  // text is trimmed.
  for (const typed of ['m', 'ma', ' mam ']) fireEvent.changeText(search, typed);
  read?.mockResolvedValue({ counts: { all: 5_000 }, total: 0, merchants: [] });
  await act(async () => jest.advanceTimersByTime(300));
  // A single read for "mam" means that "m" and "ma" were never searched.
  expect(read?.mock.calls).toEqual([
    [expect.any(String), { q: 'mam', status: 'pending', sort: 'newest' }],
  ]);
  expect(screen.getByText('Nothing matches “mam”.')).toBeOnTheScreen();
  // The figure counts all merchants, so it stays at 5000 although the search finds none.
  expect(screen.getByLabelText('5000 Total')).toBeOnTheScreen();
  jest.useRealTimers();
});
