/*
 * Drives `useOnce` through `useAction` with a `send` that always loses its answer. One `told` list
 * takes both alert messages and finished payments, so its order shows what the member learned and
 * when.
 */
import { act, renderHook } from '@testing-library/react-native';
import { account } from '../../api/account';
import { CONNECTION_LOST } from '../../api/request';
import { onAlert } from '../../services/alert';
import { Unanswered } from '../../utils/failure';
import { useAction } from './useAction';
import { useOnce } from './useOnce';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

function paying() {
  const made: string[] = [];
  const send = jest.fn(async (): Promise<string> => {
    throw new Unanswered('Connection lost.');
  });
  // Gives `undefined` while `made` is empty, which `useOnce` takes as not there yet.
  const find = jest.fn(async () => made[0]);
  const told: string[] = [];
  const end = onAlert(({ message }) => told.push(message));
  const { result } = renderHook(() =>
    useAction(useOnce(send, find, 'Nobody knows.'), {
      alert: 'Not paid',
      done: (payment) => told.push(payment),
    }),
  );
  const press = () => act(async () => void result.current.run());
  return { made, send, find, told, press, end };
}

test('what reaches the server after a look for it is found before anything is sent again', async () => {
  const { made, send, told, press, end } = paying();
  await press();
  // Passes the whole `SETTLE_MS` pause, after which `find` runs for the first time and finds
  // nothing.
  await pass(3_000);
  expect(told).toEqual([CONNECTION_LOST]);
  made.push('payment 1');
  await press();
  // No pause is due here: the second press looks for the earlier payment first and returns it.
  await pass(0);
  expect(told).toEqual([CONNECTION_LOST, 'payment 1']);
  expect(send).toHaveBeenCalledTimes(1);
  end();
});

test('who signs in meanwhile is neither asked nor told', async () => {
  const { find, told, press, end } = paying();
  await press();
  // The session changes during the pause, before `find` would run.
  account.sessionChanged();
  await pass(3_000);
  expect(find).not.toHaveBeenCalled();
  expect(told).toEqual([]);
  end();
});
