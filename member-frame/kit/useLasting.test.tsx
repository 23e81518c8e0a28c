/*
 * Runs `useLasting` against a pretend server: `send` adds a squad to `made` after a second, and
 * `list` returns a copy of it. The tests count how often `send` runs when pages share a wish, or
 * when an earlier page's request is still open.
 */
import { act, renderHook } from '@testing-library/react-native';
import { unanswered } from '../../services/unanswered';
import { useLasting } from './useLasting';

interface Squad {
  id: number;
  fee: number;
}

const ANSWER_MS = 1_000;
const made: Squad[] = [];
const send = jest.fn(async (fee: number) => {
  const squad = { id: made.length + 1, fee };
  await new Promise((done) => setTimeout(done, ANSWER_MS));
  made.push(squad);
  return squad;
});

const openPage = () =>
  renderHook(() =>
    useLasting<number, Squad, Squad>({
      kind: 'squad',
      send,
      list: async () => [...made],
      find: (fee, fresh) => fresh.find((squad) => squad.fee === fee),
      unsure: 'Nobody knows.',
    }),
  ).result;

const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  made.length = 0;
});
afterEach(() => jest.useRealTimers());

test('two pages that want the same at the same moment make one, and two that differ make two', async () => {
  const [one, other] = [openPage(), openPage()];
  const same = Promise.all([one.current.send(5), other.current.send(5)]);
  await pass(3 * ANSWER_MS);
  expect(await same).toEqual([made[0], made[0]]);
  expect(send).toHaveBeenCalledTimes(1);

  // The first page didn't have to wait, so its 5 is a new wish and makes a second squad. The other
  // page waits, finds no new squad with fee 9, and sends its own.
  const different = Promise.all([one.current.send(5), other.current.send(9)]);
  await pass(3 * ANSWER_MS);
  await different;
  expect(made.map(({ fee }) => fee)).toEqual([5, 5, 9]);
  expect(one.current.waits).toBeUndefined();
});

test('what a page had sent before it was loaded anew is waited for, not sent again', async () => {
  await unanswered.keep(unanswered.nameOf('squad'), { given: 5, before: [], at: Date.now() });
  // The request must be older than the page, as `ended` waits only for what was sent before
  // `openedAt`.
  await pass(100);
  const page = openPage();
  await pass(0);
  const pressed = page.current.send(5);
  await pass(ANSWER_MS);
  made.push({ id: 1, fee: 5 });
  await pass(3_000);
  expect(await pressed).toBe(made[0]);
  expect(send).not.toHaveBeenCalled();
});
