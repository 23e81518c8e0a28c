/*
 * Tests the offer screens and hooks against spies on workspaceApi, with a fake clock in place of
 * real waiting. They cover converting times between the server and Kenya, the messages after
 * publishing, the actions in the offer menu, the price quotes and top-ups whose result comes late
 * or gets lost. A typical test sets the replies, acts, moves the clock on with pass and then looks
 * at the hook's result, the alerts or the recorded calls.
 */
import { act, fireEvent, render, renderHook, screen } from '@testing-library/react-native';
import {
  type OfferBalance,
  toBalance,
  toOffer,
  toQuote,
  workspaceApi,
} from '@/screens/merchant/calls';
import { orNotMerchant } from '@/screens/merchant/gate';
import { paysText } from '@/screens/merchant/texts';
import { useUpdatable } from '@/screens/merchant/useUpdatable';
import { onAlert } from '@/services/alert';
import { answerAlert, collectAlerts } from '@/services/testing/alerts';
import { Unconfirmed } from '@/utils/failure';
import { toServerTime } from '@/utils/time';
import { createEntries, draftOf } from './entries';
import Offers from './Offers';
import { Review } from './Review';
import { useOfferMenu } from './useOfferMenu';
import { useQuote } from './useQuote';
import { useTopUp } from './useTopUp';

beforeEach(() => jest.useFakeTimers());
// The spies sit on the shared workspaceApi object, so they have to be removed or their replies
// would carry over into the next test.
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

/**
 * Shared by the tests in this file, which look at the newest alert with at(-1).
 */
const alerts = collectAlerts();
/**
 * The async version also lets promise callbacks run between timers. That is why pass(0) is enough
 * to deliver a mocked reply.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

test('keeps the times of a scheduled offer when something else is changed', () => {
  const offer = toOffer({
    item: { id: 5 },
    discount_type: 'pct',
    discount_value: 20,
    max_redemptions: 8,
    starts_at: '2026-03-05 21:30:00',
    ends_at: '2026-03-20 20:59:59',
  });
  // Kenya is three hours ahead of UTC, so a stored start of 21:30 on 5 March is typed as 00:30 on
  // 6 March. The end, 20:59:59, is 23:59:59 in Kenya and stays on 20 March.
  expect(draftOf(createEntries(offer, [], 0))).toEqual({
    itemId: 5,
    discountType: 'pct',
    discountValue: 20,
    maxRedemptions: 8,
    startMode: 'schedule',
    startsAt: '2026-03-06T00:30',
    endsAt: '2026-03-20',
  });
});

test('suggests the next day in Kenya as the start, also after midnight there', () => {
  // Months count from 0, so this is 22:00 UTC on 5 March, which is 01:00 on 6 March in Kenya. The
  // next day there is the 7th; counting from the UTC date would give the 6th.
  jest.setSystemTime(Date.UTC(2026, 2, 5, 22));
  expect(createEntries(undefined, [], 5).startDay).toBe('2026-03-07');
});

test.each([
  [false, 'Members can now unlock it with diamonds.'],
  [true, 'Members can unlock it once your shop is open again.'],
])('tells the owner when members can use a new offer (shop paused: %s)', async (isPaused, text) => {
  // The price, the end and the 8 redemptions are there to meet the checks in Review; without them
  // the publish button would stay disabled.
  const [ends_at, item] = ['2026-03-20 20:59:59', { id: 5, price: 100 }];
  const offer = toOffer({ id: 3, item, ends_at, max_redemptions: 8, shop_paused: isPaused });
  jest.spyOn(workspaceApi, 'publishOffer').mockResolvedValue(offer);
  const messages: string[] = [];
  // Listens only while this test runs, so that messages holds just the alert from publishing.
  const stop = onAlert(({ message }) => messages.push(message));
  render(<Review offer={offer} balanceDiamonds={10} onNavigate={jest.fn()} />);
  fireEvent.press(screen.getByRole('checkbox'));
  fireEvent.press(screen.getByRole('button', { name: 'Publish offer' }));
  await pass(0);
  stop();
  expect(messages).toEqual([text]);
});

test('asks before it deletes the draft of an offer', async () => {
  const offer = toOffer({ id: 3, item: { id: 5 }, status: 'draft' });
  const setState = jest.spyOn(workspaceApi, 'setOfferState').mockResolvedValue(offer);
  const { result } = renderHook(() => useOfferMenu(offer, jest.fn(), jest.fn()));
  act(() => result.current());
  // The first answer picks the menu entry, the second confirms it. Nothing may be sent between the
  // two.
  await answerAlert(alerts, 'Delete draft');
  expect(setState).not.toHaveBeenCalled();
  await answerAlert(alerts, 'Delete draft');
  expect(setState).toHaveBeenCalledWith(3, 'delete');
});

test('ends a second offer while the first one is still being ended', async () => {
  const offers = [3, 4].map((id) => toOffer({ id, item: { id: 5 }, status: 'active' }));
  // Holds only part of a real reply, which the cast to never lets past the type check.
  const list = { offers, counts: {}, last30: {}, balanceDiamonds: 9 };
  jest.spyOn(workspaceApi, 'offers').mockResolvedValue(list as never);
  // This promise never settles, so the first request is still open when the second offer is ended.
  // A lock shared by all offers would swallow the second call.
  const setState = jest
    .spyOn(workspaceApi, 'setOfferState')
    .mockReturnValue(new Promise(() => undefined));
  render(<Offers onNavigate={jest.fn()} />);
  await pass(0);
  for (const menu of screen.getAllByRole('button', { name: 'Offer actions' })) {
    fireEvent.press(menu);
    await answerAlert(alerts, 'End now');
  }
  expect(setState.mock.calls).toEqual([
    [3, 'end'],
    [4, 'end'],
  ]);
});

// A total from the server is shown as it is, with VAT included. Without one, the text depends on
// whether the listing's price already contains VAT.
test.each([
  [undefined, true, 'KSh 239'],
  [undefined, false, 'KSh 239 + VAT'],
  [277, false, 'KSh 277 with VAT'],
])(
  'with a total of %p and VAT in the price %s, customers pay %s',
  (customerTotal, vatInclusive, text) => {
    expect(paysText({ customerPrice: 239, customerTotal }, { vatInclusive })).toBe(text);
  },
);

test('gets a quote once typing stops, and ignores replies to older requests', async () => {
  // Keeps a way to answer each request later, in the order they were sent, so the test can reply
  // out of order.
  const answers: ((price: number) => void)[] = [];
  const quoteOffer = jest.spyOn(workspaceApi, 'quoteOffer').mockImplementation(
    () =>
      new Promise((resolve) => {
        answers.push((price) =>
          resolve({ quote: toQuote({ customer_price: price }), balanceDiamonds: 0 }),
        );
      }),
  );
  const { result, rerender } = renderHook(
    ({ typed }: { typed: string }) =>
      useQuote(
        { itemId: 5, discountType: 'kes', discountValue: Number(typed), maxRedemptions: 0 },
        typed !== '',
      ),
    { initialProps: { typed: '1' } },
  );
  const customerPrice = () => result.current.quote?.customerPrice;
  // Here 340 ms is too short a pause to send anything, and the next change starts the wait again.
  // After a further 350 ms only 150 is requested; 1 and 15 never are.
  rerender({ typed: '15' });
  await pass(340);
  rerender({ typed: '150' });
  await pass(350);
  expect(quoteOffer.mock.calls.map(([{ discountValue }]) => discountValue)).toEqual([150]);
  rerender({ typed: '160' });
  await pass(350);
  // The reply for 160 arrives before the older one for 150. The price has to stay at 40 and not
  // jump to 50.
  await act(async () => answers[1]?.(40));
  await act(async () => answers[0]?.(50));
  expect(customerPrice()).toBe(40);
  rerender({ typed: '170' });
  await pass(350);
  // Emptying the field drops the quote, and the late reply for 170 must not bring it back.
  rerender({ typed: '' });
  await act(async () => answers[2]?.(30));
  expect(customerPrice()).toBeUndefined();
});

describe('a top-up by M-Pesa', () => {
  const balanceWith = (diamonds: number): OfferBalance => toBalance({ diamonds });
  // In these tests the balance is 5 before the top-up of 100 diamonds and 105 after it.
  const replyWith = (state: string, diamonds: number) => ({
    topUp: { id: 7, state, diamonds: 100 },
    balance: balanceWith(diamonds),
  });

  // Mounts the hook and sends a top-up of KSh 130. The state is what the first reply says, so a
  // test can start with a payment that is still open or already decided. Calling it twice in one
  // test is fine, as spying again only replaces the mocked reply.
  async function startTopUp(state = 'pending') {
    jest.spyOn(workspaceApi, 'topUp').mockResolvedValue(replyWith(state, 5));
    jest.spyOn(workspaceApi, 'offerBalance').mockResolvedValue(balanceWith(5));
    const read = () => orNotMerchant(workspaceApi.offerBalance());
    const { result } = renderHook(() => useTopUp(useUpdatable(read, []), () => {}));
    await act(() => result.current.send(130, 'mpesa', '0712 345 678'));
    await pass(1_000);
    return result;
  }

  test.each([
    ['done', '100 diamonds added.', true],
    ['failed', 'The M-Pesa payment did not go through. Nothing was charged.', false],
  ])('that is %s is reported, even if that is known immediately', async (state, text, isOk) => {
    // Covers both ways to learn the result: first from the reply to the top-up itself, then from a
    // later status request after a pending start.
    expect((await startTopUp(state)).current.message).toEqual({ text, ok: isOk });
    const result = await startTopUp();
    expect(result.current.isWaiting).toBe(true);
    jest.spyOn(workspaceApi, 'topUpStatus').mockResolvedValue(replyWith(state, 105));
    await pass(5_000);
    expect(result.current).toMatchObject({ isWaiting: false, message: { text, ok: isOk } });
    expect(result.current.balance?.diamonds).toBe(105);
  });

  test('is followed until it ends, and the owner has to ask for another one', async () => {
    const result = await startTopUp();
    const read = jest.spyOn(workspaceApi, 'topUpStatus').mockResolvedValue(replyWith('pending', 5));
    // After 105 seconds without a result the hook still waits, but now says so in a message. It
    // must also keep asking, or the result that comes next would be missed.
    await pass(105_000);
    const message = { text: expect.stringContaining('Still waiting for M-Pesa.'), ok: true };
    expect(result.current).toMatchObject({ isWaiting: true, message });
    read.mockResolvedValue(replyWith('done', 105));
    await pass(30_000);
    expect(result.current).toMatchObject({ isWaiting: false, balance: { diamonds: 105 } });

    read.mockResolvedValue(replyWith('pending', 5));
    const otherTopUp = await startTopUp();
    // Starting over only asks at first. The wait goes on until the last button of the alert is
    // pressed, which then clears the message too.
    await act(async () => otherTopUp.current.startOver());
    expect(otherTopUp.current.isWaiting).toBe(true);
    act(() => void alerts.at(-1)?.buttons.at(-1)?.onPress?.());
    expect(otherTopUp.current).toMatchObject({ isWaiting: false, message: undefined });
  });

  // Nothing is sent here. The pending entry in the history alone has to start the wait, and the
  // balance is read again until that entry is done.
  test('that was started before the app was closed is followed in the history', async () => {
    const balanceAfter = (state: string) =>
      toBalance({ history: [{ id: 7, kind: 'topup', method: 'mpesa', state, diamonds: 9 }] });
    const readBalance = jest
      .spyOn(workspaceApi, 'offerBalance')
      .mockResolvedValue(balanceAfter('pending'));
    const read = () => orNotMerchant(workspaceApi.offerBalance());
    const { result } = renderHook(() => useTopUp(useUpdatable(read, []), () => {}));
    await pass(5_000);
    expect(result.current.isWaiting).toBe(true);
    readBalance.mockResolvedValue(balanceAfter('done'));
    await pass(5_000);
    expect(result.current).toMatchObject({
      isWaiting: false,
      message: { text: '9 diamonds added.' },
    });
  });

  test('that has expired doesn’t block another one', async () => {
    const prompt = { id: 7, kind: 'topup', method: 'mpesa', state: 'pending' };
    const isWaitingSince = async (at: number) => {
      const balance = toBalance({ history: [{ ...prompt, at: toServerTime(at) }] });
      jest.spyOn(workspaceApi, 'offerBalance').mockResolvedValue(balance);
      const load = () => orNotMerchant(workspaceApi.offerBalance());
      const { result } = renderHook(() => useTopUp(useUpdatable(load, []), () => {}));
      await pass(0);
      return result.current.isWaiting;
    };
    // A prompt from a minute ago still counts as open, while one from a week ago no longer does.
    expect(await isWaitingSince(Date.now() - 60_000)).toBe(true);
    expect(await isWaitingSince(Date.now() - 7 * 24 * 3_600_000)).toBe(false);
  });

  test('whose reply was lost is found by its amount, even if the page has shown it', async () => {
    // The amount is what tells these entries apart, since kind, method, state and diamonds are the
    // same.
    const entry = (id: number, amount_kes: number) =>
      ({ id, kind: 'topup', method: 'mpesa', state: 'done', amount_kes, diamonds: 100 }) as const;
    const send = jest.spyOn(workspaceApi, 'topUp').mockRejectedValue(new Unconfirmed('Lost.'));
    const readBalance = jest.spyOn(workspaceApi, 'offerBalance').mockResolvedValue(balanceWith(5));
    const read = () => orNotMerchant(workspaceApi.offerBalance());
    // Also returns refresh, so the test can reload the balance as the page would, apart from the
    // top-up.
    const { result } = renderHook(() => {
      const load = useUpdatable(read, []);
      return { ...useTopUp(load, () => {}), refresh: load.refresh };
    });
    const press = async () => {
      // The promise is dropped on purpose: the press returns at once, and the 4 seconds that
      // follow let the work go on under the fake clock.
      await act(async () => void result.current.send(130, 'mpesa', '0712 345 678'));
      await pass(4_000);
    };
    await pass(0);
    // A top-up from the owner's other phone.
    readBalance.mockResolvedValue(toBalance({ history: [entry(8, 500)] }));
    // The new entry is for KSh 500 and not 130, so it must not be taken for the lost top-up. The
    // hook can only say that it doesn't know.
    await press();
    expect(result.current.message).toEqual({
      text: expect.stringMatching(/can’t tell yet whether the M-Pesa prompt for KSh 130 was sent/),
      ok: false,
    });

    // Entry 9 has the right amount. The page loads it before the next press, and it must still be
    // recognised as the lost top-up and not be passed over as already known.
    readBalance.mockResolvedValue(toBalance({ history: [entry(9, 130), entry(8, 500)] }));
    act(() => result.current.refresh());
    await pass(0);
    expect(result.current.balance?.history).toHaveLength(2);
    await press();
    expect(result.current.message).toEqual({ text: '100 diamonds added.', ok: true });
    // The second press found the first top-up, so no second payment was requested.
    expect(send).toHaveBeenCalledTimes(1);
  });

  test('whose reply was lost is reported before one of another amount is sent', async () => {
    const send = jest.spyOn(workspaceApi, 'topUp').mockRejectedValue(new Unconfirmed('Lost.'));
    const readBalance = jest.spyOn(workspaceApi, 'offerBalance').mockResolvedValue(balanceWith(5));
    const read = () => orNotMerchant(workspaceApi.offerBalance());
    const { result } = renderHook(() => useTopUp(useUpdatable(read, []), () => {}));
    const press = async (amount: number) => {
      await act(async () => void result.current.send(amount, 'earnings', ''));
      await pass(4_000);
    };
    await press(130);
    const entry = { id: 9, kind: 'topup', method: 'earnings', state: 'done', amount_kes: 130 };
    readBalance.mockResolvedValue(toBalance({ history: [entry] }));
    // The amount is now 200, but the lost 130 has turned up in the history. The owner is told
    // about that first, and the 200 is not sent until they press again.
    await press(200);
    expect(alerts.at(-1)?.message).toMatch(/^Your top-up of KSh 130 was made\. .* press again/);
    expect(send).toHaveBeenCalledTimes(1);
  });
});
