import { act, renderHook } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { pageCache } from '../../services/pageCache';
import { usePolling } from './usePolling';

type Options = Partial<Parameters<typeof usePolling<string>>[1]>;

/** A server that is answered by hand, and the times at which it was asked. */
function polling(first: Options) {
  const started = Date.now();
  const asked: number[] = [];
  const calls: { answer: (news: string) => void; fail: () => void }[] = [];
  const heard = jest.fn();
  const ask = () => {
    asked.push(Date.now() - started);
    return new Promise<string>((answer, fail) => {
      calls.push({ answer, fail: () => fail(new Error('No line')) });
    });
  };
  const hook = renderHook((more: Options) => usePolling(ask, { heard, pause: 3000, ...more }), {
    initialProps: first,
  });
  const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
  const answer = (at: number, news = 'pending') => act(async () => calls[at]?.answer(news));
  const fail = (at: number) => act(async () => calls[at]?.fail());
  return { ...hook, asked, heard, pass, answer, fail };
}

let back: (state: string) => void;
function goTo(state: 'active' | 'background') {
  AppState.currentState = state;
  back(state);
}

beforeEach(() => {
  jest.useFakeTimers();
  AppState.currentState = 'active';
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    back = listener as typeof back;
    return { remove: () => {} } as ReturnType<typeof AppState.addEventListener>;
  });
});

it('waits for each answer, and longer after more of them', async () => {
  const { asked, pass, answer, fail } = polling({
    first: 1000,
    pause: (looks) => (looks < 2 ? 3000 : 10_000),
  });
  await pass(1000);
  await pass(60_000);
  expect(asked).toEqual([1000]);
  await fail(0);
  await pass(3000);
  await answer(1);
  await pass(10_000);
  expect(asked).toEqual([1000, 64_000, 74_000]);
});

it('ends with its reason and with the screen', async () => {
  const { asked, heard, pass, answer, rerender, unmount } = polling({ on: true });
  await pass(3000);
  rerender({ on: false });
  await answer(0, 'ready');
  await pass(60_000);
  expect(asked).toHaveLength(1);
  // It was asked in time, so it is still news.
  expect(heard).toHaveBeenCalledWith('ready');

  rerender({ on: true });
  await pass(3000);
  unmount();
  await answer(1, 'late');
  await pass(60_000);
  expect(asked).toHaveLength(2);
  expect(heard).toHaveBeenCalledTimes(1);
});

it('drops what was asked about something else', async () => {
  const { heard, pass, answer, rerender } = polling({ of: 1 });
  await pass(3000);
  rerender({ of: 2 });
  await answer(0, 'of the first');
  await pass(3000);
  await answer(1, 'of the second');
  expect(heard.mock.calls).toEqual([['of the second']]);
});

it('never goes back to an older answer, nor tells of an older failure', async () => {
  const missed = jest.fn();
  const { result, heard, pass, answer, fail } = polling({ missed });
  await pass(3000);
  void result.current();
  await answer(1, 'paid');
  await answer(0, 'pending');
  await pass(3000);
  void result.current();
  await answer(3, 'paid');
  await fail(2);
  expect(heard.mock.calls).toEqual([['paid'], ['paid']]);
  expect(missed).not.toHaveBeenCalled();
});

it('asks again where something was changed before the answer came', async () => {
  const { heard, pass, answer } = polling({});
  await pass(3000);
  act(() => pageCache.drop());
  await answer(0, 'Book for $5');
  await answer(1, 'Booked');
  expect(heard.mock.calls).toEqual([['Booked']]);
});

it('rests behind another app, and looks as soon as it is in front again', async () => {
  const { asked, pass } = polling({});
  goTo('background');
  await pass(20_000);
  expect(asked).toEqual([]);
  await act(async () => goTo('active'));
  expect(asked).toEqual([20_000]);
});

it('looks on behind another app where that is wanted', async () => {
  const { asked, pass } = polling({ isBehind: true });
  goTo('background');
  await pass(3000);
  expect(asked).toEqual([3000]);
});

it('makes up for a look that fell due while the phone slept', async () => {
  const { asked } = polling({});
  jest.setSystemTime(Date.now() + 3_600_000);
  await act(async () => goTo('active'));
  expect(asked).toEqual([3_600_000]);
});
