/*
 * Tests how `useAction` guards a request, reports its outcome and gets the page to load again.
 * Most tests hold the reply back or make it fail, then check `problem`, the `onDone` calls, the
 * alert titles or the number of requests. Hooks are rendered without a real page, so unmounting
 * stands for leaving it. Alerts, taps and the page cache live in modules outside the hooks, which
 * lets a test listen to alerts and lets an action reload data that another hook has read.
 */
import { act, renderHook } from '@testing-library/react-native';
import { account } from '@/api/account';
import { lostReplyError } from '@/api/request';
import { beginTap, endTap } from '@/platform/tapRule';
import { onAlert } from '@/services/alert';
import { tappedButton } from '@/services/testing/tappedButton';
import { Unconfirmed } from '@/utils/failure';
import { Refused, requireSuccess } from '@/utils/reply';
import { HistoryStep, useHistorySteps } from './historyStep';
import { useAction } from './useAction';
import { useAsync } from './useAsync';

/**
 * What `work` may resolve with here: an object is a success or a refusal, `null` a missing reply,
 * and `false` a plain failure.
 */
type Reply = object | boolean | null;

/**
 * A complete tap at one moment. `x` decides whether two taps are near enough to belong to one
 * series.
 */
function tap(x: number): void {
  const touch = { x, y: 0, at: performance.now() };
  beginTap({ ...touch, target: tappedButton });
  endTap(touch);
}

const describePlace = () => ['your place', 'taken'] as const;

/**
 * Each call of `work` adds an entry to `requests` and stays pending until the test calls its
 * `done` or `fail`. This lets a test look at the hook while a request is running.
 */
function renderAction() {
  const requests: { done: (reply: Reply) => void; fail: (error: Error) => void }[] = [];
  const work = jest.fn(
    (_thing: string) => new Promise<Reply>((done, fail) => requests.push({ done, fail })),
  );
  const done = jest.fn();
  const hook = renderHook(() => useAction(work, { failure: 'Not saved.', onDone: done }));
  // `void` keeps `act` from waiting for `run`, which can't finish before the test sends the reply.
  const press = () => act(() => void hook.result.current.run('offer'));
  return { ...hook, requests, work, done, press };
}

it('sends one request for two presses, and calls `onDone` once', async () => {
  const { result, requests, work, done, press } = renderAction();
  press();
  press();
  expect(result.current.busy).toBe(true);
  await act(async () => requests[0]?.done({ success: true }));
  expect(work).toHaveBeenCalledTimes(1);
  expect(done).toHaveBeenCalledTimes(1);
  expect(result.current).toMatchObject({ busy: false, problem: undefined });
});

// Each row has a reply, or an error to reject with, and the `problem` that the member then reads.
// `null` leaves the result unknown, but `false` is a definite failure without a message, so the
// `failure` option fills in.
it.each([
  ['a refusal', { success: false, error: 'The pool is used up.' }, 'The pool is used up.'],
  ['a code', { error: 'self_transfer' }, 'You cannot send diamonds to yourself.'],
  ['a refusal without words', { success: false }, 'Not saved.'],
  ['a code that says nothing', { error: 'request_failed' }, 'Not saved.'],
  ['no reply', null, 'We can’t tell whether this worked. If you see no change, try again.'],
  [
    'a lost reply that has a code',
    new Unconfirmed('request_failed'),
    'We can’t tell whether this worked. If you see no change, try again.',
  ],
  ['`false`', false, 'Not saved.'],
  ['a lost connection', new Error('Connection lost.'), 'Connection lost.'],
])('tells the reason after %s, and can be tried again', async (_, reply, message) => {
  const { result, requests, work, done, press } = renderAction();
  press();
  await act(async () =>
    reply instanceof Error ? requests[0]?.fail(reply) : requests[0]?.done(reply),
  );
  expect(result.current).toMatchObject({ busy: false, problem: message });
  expect(done).not.toHaveBeenCalled();
  // The new try removes the old message at once, while its own request is still pending.
  press();
  expect(result.current.problem).toBeUndefined();
  expect(work).toHaveBeenCalledTimes(2);
});

it('leaves out the press event when a button calls `run` directly', async () => {
  const { result, work } = renderAction();
  // Stands for `onPress={run}`, where the event arrives as the first argument. The cast is needed
  // because `run` takes a string here.
  const press = { nativeEvent: {} } as unknown as string;
  await act(async () => void result.current.run(press));
  expect(work).toHaveBeenCalledWith();
});

it('does not call `onDone` once the member has left the page', async () => {
  const { requests, done, press, unmount } = renderAction();
  press();
  unmount();
  await act(async () => requests[0]?.done({ success: true }));
  expect(done).not.toHaveBeenCalled();
});

// Both renders get the same step object, so they count as two visits to one page. The second visit
// has already read its data when the reply to the first one arrives, so that data may be out of
// date.
it('reloads the page if the member came back to it before the reply', async () => {
  const step = {};
  const visit = <T,>(use: () => T) =>
    renderHook(
      () => {
        useHistorySteps(step);
        return use();
      },
      { wrapper: ({ children }) => <HistoryStep value={step}>{children}</HistoryStep> },
    );
  // Replaced as soon as `run` calls `work`, which happens before `run` waits for anything. The
  // placeholder only satisfies the type.
  let sendReply = (_: object) => {};
  const work = () => new Promise<object>((done) => (sendReply = done));
  const first = visit(() => useAction(work));
  act(() => void first.result.current.run());
  first.unmount();
  const read = jest.fn(async () => 'as it is');
  visit(() => useAsync(read, []));
  // Lets the first load finish, so that the second call of `read` can only come from the reply.
  await act(async () => {});
  expect(read).toHaveBeenCalledTimes(1);
  await act(async () => sendReply({ success: true }));
  expect(read).toHaveBeenCalledTimes(2);
});

it.each([
  ['on the page while it is open', false, []],
  ['in an alert once the member has left the page', true, ['Your changes were not saved']],
])('reports a failure %s', async (_, hasLeft, alertTitles) => {
  const titles: string[] = [];
  const stopListening = onAlert(({ title }) => titles.push(title));
  let fail = (_: Error) => {};
  const work = () => new Promise<void>((_done, failed) => (fail = failed));
  const alertAway = 'Your changes were not saved';
  // Without `alert` and `once`, an open page shows the failure only in `problem`. `alertAway`
  // takes effect once the hook is unmounted.
  const { result, unmount } = renderHook(() => useAction(work, { alertAway }));
  act(() => void result.current.run());
  if (hasLeft) unmount();
  await act(async () => fail(new Error('Not now.')));
  expect(titles).toEqual(alertTitles);
  stopListening();
});

// No reply and an empty object both count as success. Work that needs an explicit confirmation has
// to throw by itself, which `requireSuccess` does inside `work`.
it.each([
  ['without a reply', async () => undefined, true],
  ['with an empty reply', async () => ({}), true],
  ['that lacks the confirmation it needs', async () => requireSuccess({}), false],
  ['with a confirmation', async () => requireSuccess({ success: true }), true],
])('knows whether work %s has succeeded', async (_, work, isDone) => {
  const done = jest.fn();
  const { result } = renderHook(() => useAction(work as () => Promise<object>, { onDone: done }));
  await act(() => result.current.run());
  expect(done).toHaveBeenCalledTimes(isDone ? 1 : 0);
});

// Every request is answered before the next tap, so `busy` can't be what stops a press. The clock
// stands still at 0: the second tap at 0 belongs to the first one's series and is ignored, while
// the tap at 100 starts a new series. That makes two requests for three taps.
it('starts once for quick taps on one button, however fast the replies are', async () => {
  const clock = jest.spyOn(performance, 'now').mockReturnValue(0);
  const { requests, work, press } = renderAction();
  for (const x of [0, 0, 100]) {
    tap(x);
    press();
    await act(async () => requests.at(-1)?.done({ success: true }));
  }
  expect(work).toHaveBeenCalledTimes(2);
  // A second later, a press counts again even without a new tap, which makes the third request.
  clock.mockReturnValue(1_000);
  press();
  expect(work).toHaveBeenCalledTimes(3);
  clock.mockRestore();
});

describe('when the reply is lost', () => {
  /**
   * A page with an action whose alert is titled "Not saved", and a form that is filled by a load.
   */
  async function openPage(failure: Error) {
    const read = jest.fn(async () => 'as it was');
    const fill = jest.fn(async () => 'as it was');
    const titles: string[] = [];
    const stopListening = onAlert(({ title }) => titles.push(title));
    // One render holds all three hooks, like a real page. `neverAgain` keeps the form from being
    // filled again, which would overwrite what the member has typed.
    const { result } = renderHook(() => ({
      page: useAsync(read, []),
      form: useAsync(fill, [], { neverAgain: true }),
      action: useAction(() => Promise.reject(failure), { alert: 'Not saved' }),
    }));
    await act(async () => {});
    // Set only after the first load, so "as it is now" in `page.data` proves that the page was
    // read again.
    read.mockResolvedValue('as it is now');
    return { result, read, fill, titles, stopListening };
  }

  it('says that nobody knows, and reloads the page, but not its form', async () => {
    // `false` marks a lost request that may have changed something. With `true`, it only read
    // data, so nothing can be in doubt.
    const { result, fill, titles, stopListening } = await openPage(lostReplyError(false));
    await act(() => result.current.action.run());
    expect(titles).toEqual(['Not confirmed yet']);
    expect(result.current.page.data).toBe('as it is now');
    expect(fill).toHaveBeenCalledTimes(1);
    stopListening();
  });

  // A refusal is a certain answer, so the alert keeps its own title. The page cache is invalidated
  // all the same.
  it('reloads the page after a refusal too, as somebody else may have been faster', async () => {
    const { result, fill, titles, stopListening } = await openPage(
      new Refused('', 'Claimed already.'),
    );
    await act(() => result.current.action.run());
    expect(titles).toEqual(['Not saved']);
    expect(result.current.page.data).toBe('as it is now');
    expect(fill).toHaveBeenCalledTimes(1);
    stopListening();
  });

  it('keeps the content if the page cannot be reloaded either', async () => {
    const { result, read, stopListening } = await openPage(lostReplyError(false));
    // The reload fails too. The old data has to stay without an `error`, or the page would lose
    // its content after a failed action.
    read.mockRejectedValue(lostReplyError(true));
    await act(() => result.current.action.run());
    expect(result.current.page).toMatchObject({ data: 'as it was', error: undefined });
    stopListening();
  });

  it('sends the next quiet request, although the lost one was done after all', async () => {
    jest.useFakeTimers();
    const joined: number[] = [];
    // Plays a server that does the work for 1 but loses the reply: the id is recorded before the
    // error is thrown. For 2, the reply arrives.
    const join = jest.fn(async (id: number) => {
      joined.push(id);
      if (id === 1) throw lostReplyError(false);
      return { id };
    });
    // The first lookup is lost as well, so it can't tell that 1 was done.
    const ask = jest
      .fn(async (id: number) => (joined.includes(id) ? { id } : undefined))
      .mockRejectedValueOnce(lostReplyError(true));
    const done = jest.fn();
    const once = { name: 'place', describe: describePlace, check: ask, isQuiet: true };
    const { result } = renderHook(() => useAction(join, { once, onDone: done }));
    const press = (id: number) =>
      act(async () => {
        void result.current.run(id);
        await jest.advanceTimersByTimeAsync(5_000);
      });
    await press(1);
    expect(done).not.toHaveBeenCalled();
    await press(2);
    // `onDone` gets only the second result, with its own arguments. `joined` shows that each id
    // was sent once: the open question about 1 neither blocks 2 nor sends 1 again.
    expect(done.mock.calls).toEqual([[{ id: 2 }, [2]]]);
    expect(joined).toEqual([1, 2]);
    jest.useRealTimers();
  });

  it.each([
    ['finds the result before it sends the request again', () => {}, 1],
    [
      'does not look for the result once another member has signed in',
      account.noteSessionChange,
      0,
    ],
  ])('%s', async (_, meanwhile, lookups) => {
    jest.useFakeTimers();
    // Stays empty until the test adds the id, so the lookup during the five seconds finds nothing.
    const joined: number[] = [];
    const join = jest.fn(
      async (_: number): Promise<object> => Promise.reject(lostReplyError(false)),
    );
    const ask = jest.fn(async (id: number) => (joined.includes(id) ? { id } : undefined));
    const done = jest.fn();
    const { result } = renderHook(() =>
      useAction(join, {
        once: { name: 'place', describe: describePlace, check: ask },
        onDone: done,
      }),
    );
    await act(async () => void result.current.run(1));
    // Only lookups after the first press count. The last column of the table has their number,
    // which is also how often `onDone` runs.
    ask.mockClear();
    meanwhile();
    await act(() => jest.advanceTimersByTimeAsync(5_000));
    expect(ask).toHaveBeenCalledTimes(lookups);
    // Now the server has done the first request after all. The second press finds this through
    // `check` and passes the result to `onDone`, so `join` is still called only once.
    joined.push(1);
    if (lookups) await act(async () => void result.current.run(1));
    expect(done).toHaveBeenCalledTimes(lookups);
    expect(join).toHaveBeenCalledTimes(1);
    jest.useRealTimers();
  });

  it('keeps the title of the alert if the request only reads data', async () => {
    const { result, read, titles, stopListening } = await openPage(lostReplyError(true));
    await act(() => result.current.action.run());
    expect(titles).toEqual(['Not saved']);
    // The one call is the first load: a lost read leaves the page cache as it is.
    expect(read).toHaveBeenCalledTimes(1);
    stopListening();
  });
});
