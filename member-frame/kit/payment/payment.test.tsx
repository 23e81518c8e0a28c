import { act, renderHook } from '@testing-library/react-native';
import { currentIdempotencyKey, withIdempotencyKey } from '@/api/request';
import { collectAlerts } from '@/services/testing/alerts';
import { comeBack } from '@/services/testing/comeBack';
import { unfinishedWork } from '@/services/unfinishedWork';
import { Unconfirmed } from '@/utils/failure';
import { pause } from '@/utils/pause';
import { serverNow, setServerTime } from '@/utils/time';
import { outcomeReader } from './paymentState';
import { storePendingPayment, usePendingPayment } from './pendingPayment';
import { usePayment } from './usePayment';

const UNSURE =
  'We lost the connection and can’t tell yet whether your prompt was sent. Try again in a moment.';
const OFFLINE = new Unconfirmed('Connection lost.');
const alerts = collectAlerts();
const outcomeOf = outcomeReader(['done', 'paid'], ['failed', 'cancelled']);

interface Setup {
  promptedPaymentId?: number;
  /** The server shows whether a prompt was sent. */
  canFind?: boolean;
  /** The page is about the payments that are found. */
  isForPage?: boolean;
}

/** A page with a payment, and a server whose replies the test sets. */
function openPage({ promptedPaymentId, canFind = true, isForPage = true }: Setup = {}) {
  const server = {
    start: jest.fn<Promise<number>, [string]>(async () => 7),
    find: jest.fn<Promise<number | undefined>, []>(async () => undefined),
    check: jest.fn<Promise<{ status: string }>, [number]>(async () => ({ status: 'pending' })),
    resend: jest.fn<Promise<number | undefined>, [number]>(async () => undefined),
  };
  const { start, find, check, resend } = server;
  const hook = renderHook(
    (props: { promptedPaymentId?: number }) =>
      usePayment({
        ...props,
        start,
        once: {
          name: 'payment',
          describe: () => ['your prompt', 'sent'],
          check: canFind ? find : undefined,
        },
        isForPage: () => isForPage,
        check,
        resend,
        outcomeOf: ({ status }) => outcomeOf(status),
        giveUp: ({ ms }) => ms > 30_000,
        pause: 3000,
      }),
    { initialProps: { promptedPaymentId } },
  );
  const passTime = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
  const setStatus = (status: string) => check.mockResolvedValue({ status });
  const pay = async () => {
    act(() => void hook.result.current.start('0712 345 678'));
    await passTime(0);
  };
  return { ...hook, ...server, passTime, setStatus, pay, latest: () => hook.result.current };
}

/** Presses the last button of the latest alert. */
const agree = () => act(async () => void alerts.at(-1)?.buttons.at(-1)?.onPress?.());

beforeEach(() => {
  jest.useFakeTimers();
  unfinishedWork.store.set({});
});

describe('a prompt that was approved or cancelled', () => {
  it.each([
    ['done', 'paid'],
    ['cancelled', 'failed'],
  ])('with the status %s is %s, and is not checked again', async (status, phase) => {
    const { latest, pay, passTime, setStatus, check, start } = openPage();
    expect(latest().phase).toBe('ready');
    await pay();
    expect(start).toHaveBeenCalledWith('0712 345 678');
    await passTime(3000);
    expect(latest().phase).toBe('waiting');
    setStatus(status);
    await passTime(3000);
    expect(latest()).toMatchObject({ phase, answer: { status } });
    await passTime(60_000);
    expect(check).toHaveBeenCalledTimes(2);
  });

  it('stays paid, whatever an older reply says', async () => {
    const { latest, passTime, setStatus, check } = openPage({ promptedPaymentId: 7 });
    let late = (_: { status: string }) => {};
    check.mockReturnValueOnce(new Promise((done) => (late = done)));
    await passTime(3000);
    setStatus('paid');
    await act(async () => void (await latest().check()));
    await act(async () => late({ status: 'failed' }));
    expect(latest().phase).toBe('paid');
  });

  it('is checked again when the screen opens on another payment', async () => {
    const { latest, passTime, setStatus, check, rerender } = openPage({ promptedPaymentId: 7 });
    setStatus('paid');
    await passTime(3000);
    setStatus('pending');
    rerender({ promptedPaymentId: 8 });
    expect(latest()).toMatchObject({ phase: 'waiting', paymentId: 8 });
    expect(latest().answer).toBeUndefined();
    await passTime(3000);
    expect(check).toHaveBeenLastCalledWith(8);
  });
});

describe('a prompt without a response', () => {
  it('is checked again when the member comes back from M-Pesa', async () => {
    const { latest, pay, passTime, setStatus } = openPage();
    await pay();
    await passTime(60_000);
    expect(latest().phase).toBe('overdue');
    setStatus('paid');
    await comeBack();
    await passTime(3000);
    expect(latest().phase).toBe('paid');
  });

  it('is no longer checked, does not count as failed, and can still be paid', async () => {
    const { latest, passTime, setStatus, check } = openPage({ promptedPaymentId: 7 });
    check.mockRejectedValueOnce(OFFLINE);
    await passTime(60_000);
    expect(latest().phase).toBe('overdue');
    const checkCount = check.mock.calls.length;
    await passTime(60_000);
    expect(check).toHaveBeenCalledTimes(checkCount);
    setStatus('paid');
    await act(async () => void (await latest().check()));
    expect(latest().phase).toBe('paid');
  });

  it('is checked once more if the phone slept past the end', async () => {
    const { latest, passTime, setStatus } = openPage({ promptedPaymentId: 7 });
    jest.setSystemTime(Date.now() + 3_600_000);
    setStatus('paid');
    await passTime(3000);
    expect(latest().phase).toBe('paid');
  });
});

describe('starting a payment', () => {
  it('tells why it was refused, and can be tried again', async () => {
    const { latest, start, pay } = openPage();
    start.mockRejectedValueOnce(new Error('Not an M-Pesa number.'));
    await pay();
    expect(latest()).toMatchObject({ phase: 'failed', problem: 'Not an M-Pesa number.' });
    await pay();
    expect(latest()).toMatchObject({ phase: 'waiting', problem: undefined });
  });

  it('sends one prompt for two presses, and none while a payment is open', async () => {
    const { latest, start, pay } = openPage();
    act(() => void latest().start('0712 345 678'));
    await pay();
    await pay();
    expect(start).toHaveBeenCalledTimes(1);
  });

  it('continues after a lost reply if the server has the payment', async () => {
    const { latest, start, find, pay } = openPage();
    start.mockRejectedValueOnce(OFFLINE);
    find.mockResolvedValueOnce(9);
    await pay();
    expect(latest()).toMatchObject({ phase: 'waiting', paymentId: 9 });
    expect(start).toHaveBeenCalledTimes(1);
  });

  it('is unsure after a lost reply if the server has no payment', async () => {
    const { latest, start, pay, passTime } = openPage();
    start.mockRejectedValueOnce(OFFLINE);
    await pay();
    await passTime(3000);
    expect(latest()).toMatchObject({ phase: 'unsure', problem: UNSURE });
  });

  it('sends no second prompt until the server could be asked about the first', async () => {
    const { latest, start, find, pay, passTime } = openPage();
    start.mockRejectedValueOnce(OFFLINE);
    find.mockRejectedValueOnce(OFFLINE).mockRejectedValueOnce(OFFLINE).mockResolvedValueOnce(9);
    await pay();
    await passTime(3000);
    expect(latest()).toMatchObject({ phase: 'unsure', problem: UNSURE });
    await pay();
    expect(latest().phase).toBe('unsure');
    await pay();
    expect(latest()).toMatchObject({ phase: 'waiting', paymentId: 9 });
    expect(start).toHaveBeenCalledTimes(1);
  });

  it('warns of a second payment if the server cannot be asked about the first', async () => {
    const { latest, start, pay } = openPage({ canFind: false });
    start.mockRejectedValueOnce(OFFLINE);
    await pay();
    expect(latest().phase).toBe('unsure');
    await pay();
    expect(start).toHaveBeenCalledTimes(1);
    expect(latest().problem).toMatch(/Check before you try again/);
  });

  it.each([
    ['waits for a payment of its own', true, 'waiting'],
    ['doesn’t wait for a payment for something else', false, 'ready'],
  ])('%s that was found after a lost reply', async (_, isForPage, phase) => {
    const first = openPage();
    first.start.mockRejectedValueOnce(OFFLINE);
    await first.pay();
    await first.passTime(3000);
    first.unmount();
    const { latest, find, passTime } = openPage({ isForPage });
    find.mockResolvedValue(7);
    await passTime(10_000);
    expect(alerts.at(-1)).toMatchObject({ title: 'Done', message: 'Your prompt was sent.' });
    await agree();
    expect(latest().phase).toBe(phase);
  });

  it('asks before it sends another prompt while the last one may still be paid', async () => {
    const { latest, start, setStatus, pay, passTime } = openPage();
    await pay();
    await passTime(60_000);
    await pay();
    expect(start).toHaveBeenCalledTimes(1);
    await agree();
    expect(start).toHaveBeenCalledTimes(2);
    await passTime(60_000);
    setStatus('paid');
    await pay();
    await agree();
    expect(latest().phase).toBe('paid');
    expect(start).toHaveBeenCalledTimes(2);
    // The first payment is finished, so the next press starts another.
    await pay();
    expect(start).toHaveBeenCalledTimes(3);
  });
});

describe('a payment that is stored for the account', () => {
  /** Opens a page that asks for this payment. */
  function openGiftPage() {
    const start = jest.fn(async () => {
      storePendingPayment('gift', { paymentId: 7 });
      return 7;
    });
    const check = jest.fn(async (_: number) => ({ status: 'pending' }));
    const { result, unmount } = renderHook(() => {
      const pending = usePendingPayment<{ paymentId: number }>('gift');
      return {
        pending,
        ...usePayment({
          pending,
          start,
          check,
          outcomeOf: ({ status }) => outcomeOf(status),
          pause: 3000,
        }),
      };
    });
    return { latest: () => result.current, start, check, leave: unmount };
  }
  const passTime = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

  it('is there when the page opens again, and no second prompt is sent until it has ended', async () => {
    const first = openGiftPage();
    await act(() => first.latest().start());
    first.leave();

    const second = openGiftPage();
    await passTime(3000);
    expect(second.check).toHaveBeenCalledWith(7);
    await act(() => second.latest().start());
    expect(second.start).not.toHaveBeenCalled();
    second.check.mockResolvedValue({ status: 'paid' });
    await passTime(3000);
    expect(second.latest()).toMatchObject({
      phase: 'paid',
      pending: { payment: { paymentId: 7 } },
    });
    second.leave();
    expect(openGiftPage().latest()).toMatchObject({
      phase: 'ready',
      pending: { payment: undefined },
    });
  });

  it('is only replaced by a new one if the member accepts that they may pay twice', async () => {
    storePendingPayment('gift', { paymentId: 6 });
    const { latest, start } = openGiftPage();
    const onStart = jest.fn();
    await act(async () => latest().startOver(onStart));
    expect(alerts.at(-1)?.message).toMatch(/you would pay twice/);
    expect(latest().phase).toBe('waiting');
    await agree();
    expect(latest().phase).toBe('ready');
    expect(onStart).toHaveBeenCalledTimes(1);
    await act(() => latest().start());
    expect(start).toHaveBeenCalledTimes(1);
    expect(latest()).toMatchObject({ phase: 'waiting', paymentId: 7 });
  });

  it('stays paid if the money arrives while the member reads that question', async () => {
    storePendingPayment('gift', { paymentId: 6 });
    const { latest, check } = openGiftPage();
    check.mockResolvedValue({ status: 'paid' });
    await act(async () => latest().startOver());
    await agree();
    expect(latest().phase).toBe('paid');
  });

  it('is replaced without a question once it has failed', async () => {
    storePendingPayment('gift', { paymentId: 6 });
    const { latest, check } = openGiftPage();
    check.mockResolvedValue({ status: 'failed' });
    await passTime(3000);
    act(() => latest().startOver());
    expect(alerts).toEqual([]);
    expect(latest().phase).toBe('ready');
  });

  it('is kept when an earlier payment ends', async () => {
    storePendingPayment('gift', { paymentId: 6 });
    const { latest, leave } = openGiftPage();
    act(() => latest().pending.forget());
    await act(() => latest().start());
    act(() => latest().pending.markEnded(6));
    leave();
    expect(openGiftPage().latest()).toMatchObject({ phase: 'waiting', paymentId: 7 });
  });

  it('is forgotten after a day, when it can no longer be approved, but not by a clock that may be wrong', () => {
    const learnTime = () => setServerTime(new Date().toUTCString(), 0);
    learnTime();
    storePendingPayment('gift', { paymentId: 6 });
    jest.setSystemTime(Date.now() + 86_400_000);
    expect(openGiftPage().latest().phase).toBe('waiting');
    learnTime();
    expect(openGiftPage().latest().phase).toBe('ready');
  });

  it('stays open on a phone whose clock is a day ahead', () => {
    setServerTime(new Date(Date.now() - 86_400_000).toUTCString(), 0);
    storePendingPayment('gift', { paymentId: 6 });
    expect(openGiftPage().latest()).toMatchObject({ phase: 'waiting', paymentId: 6 });
    setServerTime(new Date().toUTCString(), 0);
  });

  it('stays open when a clock that was a day behind is corrected', () => {
    const now = Date.now() + 86_400_000;
    const learnTime = () => setServerTime(new Date(now).toUTCString(), 0);
    learnTime();
    storePendingPayment('gift', { paymentId: 6 });
    jest.setSystemTime(now);
    learnTime();
    expect(openGiftPage().latest()).toMatchObject({ phase: 'waiting', paymentId: 6 });
  });
});

describe('sending the prompt again', () => {
  it('waits again, for the new payment if there is one', async () => {
    const { latest, passTime, check, resend } = openPage({ promptedPaymentId: 7 });
    resend.mockResolvedValueOnce(8);
    await passTime(60_000);
    await act(async () => {
      const presses = [latest().resend(), latest().resend()];
      expect(await Promise.all(presses)).toEqual(['sent', 'sent']);
    });
    expect(resend).toHaveBeenCalledTimes(1);
    expect(latest()).toMatchObject({ phase: 'waiting', promptedAt: serverNow() });
    await passTime(3000);
    expect(check).toHaveBeenLastCalledWith(8);
  });

  it('uses the idempotency key of its press, although the payment is checked first', async () => {
    const { latest, resend } = openPage({ promptedPaymentId: 7 });
    const keys: string[] = [];
    resend.mockImplementation(async () => {
      keys.push(currentIdempotencyKey());
      return undefined;
    });
    await act(() => withIdempotencyKey('k', latest().resend));
    expect(keys).toEqual(['k']);
  });

  it('sends nothing if the money has arrived, or if the server cannot be asked', async () => {
    const { latest, setStatus, check, resend } = openPage({ promptedPaymentId: 7 });
    check.mockRejectedValueOnce(OFFLINE);
    await act(() => expect(latest().resend()).rejects.toThrow('Connection lost.'));
    setStatus('paid');
    await act(async () => expect(await latest().resend()).toBe('paid'));
    expect(latest().phase).toBe('paid');
    expect(resend).not.toHaveBeenCalled();
  });

  it.each([
    ['late', async () => 8],
    ['lost', () => Promise.reject(OFFLINE)],
  ])('stays paid if the first prompt is paid before the reply is %s', async (_, finish) => {
    const { latest, passTime, setStatus, resend } = openPage({ promptedPaymentId: 7 });
    resend.mockImplementation(() => pause(20_000).then(finish));
    const onResult = jest.fn();
    await act(
      async () =>
        void latest()
          .resend()
          .then(onResult, () => undefined),
    );
    setStatus('paid');
    await passTime(3000);
    expect(latest().phase).toBe('paid');
    await passTime(20_000);
    expect(latest().phase).toBe('paid');
    expect(onResult).not.toHaveBeenCalledWith('sent');
  });

  it('keeps checking the payment when the reply is lost', async () => {
    const { latest, passTime, setStatus, resend } = openPage({ promptedPaymentId: 7 });
    await passTime(60_000);
    resend.mockRejectedValueOnce(OFFLINE);
    await act(() => expect(latest().resend()).rejects.toThrow('Connection lost.'));
    setStatus('paid');
    await passTime(3000);
    expect(latest().phase).toBe('paid');
  });
});
