/*
 * Runs `usePolling` on a fake clock against a server that replies only when told to. The tests
 * compare the times of the requests, counted from the first render, with what reached `onReply`
 * and `onFailure`.
 */
import { act, renderHook } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { pageCache } from '@/services/pageCache';
import { usePolling } from './usePolling';

type Options = Partial<Parameters<typeof usePolling<string>>[1]>;

/** A server whose replies the test sends itself, and the times of the requests. */
function renderPolling(firstOptions: Options) {
  const started = Date.now();
  const requestTimes: number[] = [];
  const calls: { answer: (news: string) => void; fail: () => void }[] = [];
  const onReply = jest.fn();
  const ask = () => {
    requestTimes.push(Date.now() - started);
    return new Promise<string>((answer, fail) => {
      calls.push({ answer, fail: () => fail(new Error('No line')) });
    });
  };
  const hook = renderHook(
    (newOptions: Options) => usePolling(ask, { onReply, pause: 3000, ...newOptions }),
    {
      initialProps: firstOptions,
    },
  );
  const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
  // An index without a request does nothing, so a request that was never sent shows up only in the
  // expectations.
  const answer = (index: number, news = 'pending') => act(async () => calls[index]?.answer(news));
  const fail = (index: number) => act(async () => calls[index]?.fail());
  return { ...hook, requestTimes, onReply, pass, answer, fail };
}

let reportState: (state: string) => void;
function goTo(state: 'active' | 'background') {
  // The state has to change before the listener runs, because `sendNext` reads
  // `AppState.currentState` itself.
  AppState.currentState = state;
  reportState(state);
}

beforeEach(() => {
  jest.useFakeTimers();
  AppState.currentState = 'active';
  // Keeps the listener that was added last, so that `goTo` can call it by hand.
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    reportState = listener as typeof reportState;
    return { remove: () => {} } as ReturnType<typeof AppState.addEventListener>;
  });
});

it('waits for each reply, and then longer after several', async () => {
  const { requestTimes, pass, answer, fail } = renderPolling({
    firstPause: 1000,
    pause: (requestCount) => (requestCount < 2 ? 3000 : 10_000),
  });
  // The request at 1000 stays open for 60 seconds and fails at 61,000. A failure counts like a
  // reply: the next one follows 3000 later, at 64,000. Its answer makes the count 2, so the pause
  // grows to 10,000 and the third goes out at 74,000.
  await pass(1000);
  await pass(60_000);
  expect(requestTimes).toEqual([1000]);
  await fail(0);
  await pass(3000);
  await answer(1);
  await pass(10_000);
  expect(requestTimes).toEqual([1000, 64_000, 74_000]);
});

it('stops when `on` is false, and when the member leaves the screen', async () => {
  const { requestTimes, onReply, pass, answer, rerender, unmount } = renderPolling({ isOn: true });
  await pass(3000);
  rerender({ isOn: false });
  await answer(0, 'ready');
  await pass(60_000);
  expect(requestTimes).toHaveLength(1);
  // The request was sent in time, so its reply still counts.
  expect(onReply).toHaveBeenCalledWith('ready');

  rerender({ isOn: true });
  await pass(3000);
  // Unmounting raises `subjectNumber`, unlike turning `isOn` off, so this reply no longer counts.
  unmount();
  await answer(1, 'late');
  await pass(60_000);
  expect(requestTimes).toHaveLength(2);
  expect(onReply).toHaveBeenCalledTimes(1);
});

it('ignores replies about an earlier subject', async () => {
  const { onReply, pass, answer, rerender } = renderPolling({ subject: 1 });
  await pass(3000);
  // The new subject starts its own timer at once, without waiting for the open request.
  rerender({ subject: 2 });
  await answer(0, 'of the first');
  await pass(3000);
  await answer(1, 'of the second');
  expect(onReply.mock.calls).toEqual([['of the second']]);
});

it('ignores replies and failures that are older than the last reply', async () => {
  const onFailure = jest.fn();
  const { result, onReply, pass, answer, fail } = renderPolling({ onFailure });
  await pass(3000);
  // Sends a second request beside the one from the timer. Its reply comes first and sets
  // `lastReply` to 2, so request 1 is too old when it is answered.
  void result.current();
  await answer(1, 'paid');
  // Though ignored, this reply ends the wait of the polling loop; without it, the timer would send
  // no further request.
  await answer(0, 'pending');
  await pass(3000);
  void result.current();
  await answer(3, 'paid');
  await fail(2);
  expect(onReply.mock.calls).toEqual([['paid'], ['paid']]);
  expect(onFailure).not.toHaveBeenCalled();
});

it('asks again if something was changed before the reply arrived', async () => {
  const { onReply, pass, answer } = renderPolling({});
  await pass(3000);
  // The clear count changes while the request is open, so `loadFresh` drops the first reply and
  // asks again.
  act(() => pageCache.clear());
  await answer(0, 'Book for $5');
  await answer(1, 'Booked');
  expect(onReply.mock.calls).toEqual([['Booked']]);
});

it('pauses in the background, and asks as soon as the member comes back', async () => {
  const { requestTimes, pass } = renderPolling({});
  goTo('background');
  // The timer fires at 3000 but returns without sending or setting another, and `dueAt` stays in
  // the past. That is why coming back at 20,000 sends at once.
  await pass(20_000);
  expect(requestTimes).toEqual([]);
  await act(async () => goTo('active'));
  expect(requestTimes).toEqual([20_000]);
});

it('goes on in the background with `runsInBackground`', async () => {
  const { requestTimes, pass } = renderPolling({ runsInBackground: true });
  goTo('background');
  await pass(3000);
  expect(requestTimes).toEqual([3000]);
});

it('asks at once if a request was due while the phone slept', async () => {
  const { requestTimes } = renderPolling({});
  // Moves the clock without firing timers, like a sleeping phone.
  jest.setSystemTime(Date.now() + 3_600_000);
  await act(async () => goTo('active'));
  expect(requestTimes).toEqual([3_600_000]);
});
