/*
 * Plays 200 seeded stories of up to ten steps against `usePayment` and `usePendingPayment`, with a
 * simulated server and phone storage. `start` and `check` play the server and share `prompts` and
 * `connection` with the step loop. Each step picks a connection and an action, lets fake time
 * pass, then compares the phase on the page with the prompt's real state. A fault is a prompt sent
 * while an earlier one may still cost the member money unnoticed, or an end on the page that the
 * prompt hasn't reached.
 */
import { act, renderHook } from '@testing-library/react-native';
import { dice } from '@/local-server/testWorld';
import { type AlertRequest, onAlert } from '@/services/alert';
import { comeBack } from '@/services/testing/comeBack';
import { unfinishedWork } from '@/services/unfinishedWork';
import { ReadFailed, Unconfirmed } from '@/utils/failure';
import { pause } from '@/utils/pause';
import { Refused } from '@/utils/reply';
import { setServerTime } from '@/utils/time';
import { outcomeReader } from './paymentState';
import { storePendingPayment, usePendingPayment } from './pendingPayment';
import { usePayment } from './usePayment';

/**
 * Random stories of a member who pays with M-Pesa prompts, on a bad connection and with an app that
 * Android closes. If one goes wrong, the test prints it.
 */

const mockPhone = new Map<string, string>();
// Jest hoists this call above the imports and lets the factory use `mockPhone` only because its
// name starts with `mock`.
jest.mock('@/platform/storage', () => ({
  storage: {
    get: async (key: string) => mockPhone.get(key) ?? null,
    set: async (key: string, value: string) => void mockPhone.set(key, value),
  },
}));

interface Prompt {
  id: number;
  /** Until then, the member may still enter the PIN. */
  until: number;
  end: 'paid' | 'cancelled';
  /** The member knows how it ended, or agreed to pay twice. */
  isKnown?: boolean;
}

const stateOf = ({ until, end }: Prompt) => (Date.now() < until ? 'pending' : end);
const outcomeOf = outcomeReader(['paid'], ['cancelled']);
const passTime = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

/** Tells a story. Returns it if something goes wrong. */
async function tellStory(seed: number): Promise<string | undefined> {
  mockPhone.clear();
  unfinishedWork.store.set({});
  const roll = dice(seed);
  const oneOf = <T,>(all: readonly T[]) => all[roll(all.length)] as T;
  const story = [`Story ${seed}`];
  const faults: string[] = [];
  const prompts: Prompt[] = [];
  let connection = 'good';
  let question: AlertRequest | undefined;
  const stop = onAlert((alert) => {
    question = alert;
    story.push(`“${alert.title}”`);
  });

  async function start(): Promise<number> {
    if (connection === 'no server') throw new Unconfirmed();
    if (connection === 'refused') throw new Refused('', 'Wait a minute.');
    // A pending prompt counts even if it will be cancelled, as nobody can know that yet.
    if (prompts.some((one) => !one.isKnown && stateOf(one) !== 'cancelled')) faults.push('twice');
    const until = Date.now() + oneOf([5, 20, 50, 200]) * 1000;
    const prompt: Prompt = { id: prompts.length, until, end: oneOf(['paid', 'paid', 'cancelled']) };
    prompts.push(prompt);
    story.push(`Prompt ${prompt.id} will be ${prompt.end}`);
    // The prompt exists by now, yet the error is the same as for `no server`, where none was made.
    // The page can't tell the two apart.
    if (connection === 'no reply') throw new Unconfirmed();
    storePendingPayment(`story ${seed}`, { paymentId: prompt.id });
    return prompt.id;
  }
  async function check(id: number) {
    const prompt = prompts.find((one) => one.id === id);
    if (!prompt || connection === 'no server') throw new ReadFailed();
    // Read before the pause, so a reply can be outdated: asked 1 second before the end, it still
    // says `pending` 7 seconds after it.
    const state = stateOf(prompt);
    await pause(oneOf([0, 0, 8]) * 1000);
    return state;
  }
  const open = () =>
    renderHook(() =>
      usePayment({
        pending: usePendingPayment<{ paymentId: number }>(`story ${seed}`),
        start,
        once: { name: `story ${seed}`, describe: () => ['your prompt', 'sent'] },
        check,
        outcomeOf,
        // Prompts that last 200 seconds outlive this limit, so an overdue payment can still be
        // paid.
        giveUp: ({ ms }) => ms > 60_000,
        pause: 3_000,
      }),
    );

  let page = open();
  for (let step = 0; step < 10 && faults.length === 0; step += 1) {
    connection = oneOf(['good', 'good', 'good', 'no reply', 'no server', 'refused']);
    const action = oneOf(['pay', 'pay', 'wait', 'start over', 'come back', 'restart']);
    story.push(`${action}, ${connection}`);
    question = undefined;
    if (action === 'pay') act(() => void page.result.current.start());
    if (action === 'start over') act(() => page.result.current.startOver());
    if (action === 'come back') await comeBack();
    if (action === 'restart') {
      page.unmount();
      // Empties only the memory. `mockPhone` keeps its entries, as a phone does when the app is
      // closed.
      unfinishedWork.store.set({});
      page = open();
    }
    await passTime(100);
    if (question && oneOf([true, false])) {
      story.push('goes on anyway');
      // Must come before the button is pressed, which may call `start` at once.
      for (const one of prompts) one.isKnown = true;
      await act(async () => void question?.buttons.at(-1)?.onPress?.());
    }
    await passTime(oneOf([2, 10, 80]) * 1000);

    const { phase, paymentId } = page.result.current;
    const prompt = prompts.find((one) => one.id === paymentId);
    story.push(`The page says: ${phase}`);
    // A refused start also reads as `failed`, but without a payment id there is no prompt to
    // compare.
    if (!prompt) continue;
    const isOver = phase === 'paid' || phase === 'failed';
    // While the prompt is pending, `outcomeOf` gives undefined, so an end shown too early is a
    // fault too.
    if (isOver && outcomeOf(stateOf(prompt)) !== phase)
      faults.push(`Prompt ${prompt.id} is ${prompt.end}`);
    if (isOver) prompt.isKnown = true;
  }
  stop();
  page.unmount();
  return faults.length > 0 ? [...story, ...faults].join('\n') : undefined;
}

beforeEach(() => {
  jest.useFakeTimers();
  setServerTime(new Date().toUTCString(), 0);
});

test('members never get a second prompt without being asked, and only read what is true', async () => {
  for (let seed = 1; seed <= 200; seed += 1) expect(await tellStory(seed)).toBeUndefined();
});
