/*
 * Runs rounds, payouts and top-ups against an in-memory server through API methods that sometimes
 * lose the request or the reply. overBadLine replaces the methods before each test; tried runs one
 * attempt while moving the fake clock, untilDone repeats it, and page remounts the hook now and
 * then. Each test ends by counting the server's records, since only those show whether a repeated
 * press cost the member twice.
 */
import { act, renderHook } from '@testing-library/react-native';
import { api } from '../../api/backend';
import { addCash } from '../../local-server/areas/wallet';
import { dice, quietWorld } from '../../local-server/testWorld';
import {
  checkAnswer,
  findStarted,
  startRound,
  submitRound,
  toQuestions,
} from '../../member-frame/data/rounds';
import { askForTopup, topupSteps } from '../../member-frame/data/topups';
import { usePrompt } from '../../member-frame/kit/payment/usePrompt';
import { useOnce } from '../../member-frame/kit/useOnce';
import { onAlert } from '../../services/alert';
import { readDeposits } from '../../services/balance';
import { Unanswered, Unread } from '../../utils/failure';
import { usePayout } from './withdraw/usePayout';

/**
 * A member on a line that loses every fifth request and every fifth reply, who presses again until
 * it works and leaves the page in between: each wish must cost once.
 */
const MEMBER = 11;
const WISHES = 30;

let server: ReturnType<typeof quietWorld>;
let roll: ReturnType<typeof dice>;

/**
 * With `never[]` as parameters, functions with any parameter list fit this type, so one helper can
 * replace them all.
 */
type Method = (...given: never[]) => Promise<unknown>;

/**
 * Replaces one API method with a lossy call to the server. The names turn positional arguments
 * into request fields: topUp(200, '254712345678') is sent as an amount of 200 and that phone.
 * `reads` picks the error a loss throws, Unread or Unanswered.
 */
function overBadLine(name: keyof typeof api, path: string, names: string[], reads = false): void {
  const isLost = () => roll(5) === 0;
  const send = async (...given: unknown[]) => {
    const lost = reads ? new Unread() : new Unanswered();
    // Lost on the way out: the server never sees the request, so repeating it is harmless.
    if (isLost()) throw lost;
    const params = Object.fromEntries(names.map((param, at) => [param, given[at]]));
    // The fields of details are also spread beside the others, so a mobile payout carries `method`
    // at the top level. Methods without details spread undefined, which adds nothing.
    const reply = server.ask(MEMBER, path, { ...params, ...(params.details as object) });
    // Lost on the way back: the server has already done the work, and a blind repeat would do it
    // twice. With a fifth lost each way, about 0.8 × 0.8 = 64% of calls get through.
    if (isLost()) throw lost;
    return reply;
  };
  jest.spyOn(api as unknown as Record<string, Method>, name).mockImplementation(send);
}

beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockReturnValue(undefined);
  server = quietWorld();
  roll = dice(5);
  addCash(server.world, MEMBER, 'deposit', 100_000, 'Test');
  overBadLine('getWalletBalance', '/api/wallet/balance', [], true);
  overBadLine('getTransactions', '/api/wallet/transactions', ['limit', 'offset'], true);
  overBadLine('startQuiz', '/api/mobile/quiz/start', ['category_code', 'entry_fee']);
  const answer = ['attempt_id', 'question_id', 'answer_id'];
  overBadLine('checkAnswer', '/api/mobile/quiz/check', answer, true);
  overBadLine('submitQuiz', '/api/mobile/quiz/submit', ['attempt_id', 'answers', 'time_spent']);
  const payout = ['amount', 'phone', 'wallet_source', 'details'];
  overBadLine('withdraw', '/api/wallet/withdraw', payout);
  overBadLine('topUp', '/wallet/topup', ['amount', 'phone']);
  overBadLine('topUpStatus', '/wallet/topup/status', ['payment_id'], true);
});
afterEach(() => jest.useRealTimers());

/** What the work comes to; none when it fails. */
async function tried<T>(work: () => Promise<T>): Promise<T | undefined> {
  // Wrapped in an object so that work that resolves to undefined still counts as ended.
  let ended: { made?: T } | undefined;
  // Not awaited: the work may wait for a fake timer, which moves only in the loop below. `act`
  // lets React apply the state updates each step causes.
  work().then(
    (made) => {
      ended = { made };
    },
    () => {
      ended = {};
    },
  );
  while (!ended) await act(() => jest.advanceTimersByTimeAsync(500));
  server.pass(1_000);
  return ended.made;
}

/**
 * Repeats without a limit until the work gives a value. Undefined means "not yet", so callers
 * return it on purpose to be called again.
 */
async function untilDone<T>(work: () => Promise<T>, between = () => {}): Promise<T> {
  for (;;) {
    const made = await tried(work);
    if (made !== undefined) return made;
    between();
  }
}

const fail = () => {
  throw new Error('The payout was refused.');
};

/** The page's hook; now and then the member leaves the page and opens it again. */
function page<T>(hook: () => T) {
  let open = renderHook(hook);
  const leave = () => {
    // Stays on the page unless the roll is 0, about two times in three.
    if (roll(3) > 0) return;
    open.unmount();
    open = renderHook(hook);
  };
  // `now` is a function because a render or a remount replaces the current value; a stored one
  // would go stale.
  return { now: () => open.result.current, leave };
}

test('one fee and one result for each round', async () => {
  const { attempts } = server.world.state.rounds;
  const before = attempts.length;
  // start has no use for the third argument. It is in the signature so that the deposits read
  // before the payment can pass through useOnce.
  const start = (code: string, fee: number, _before: number) => startRound(code, fee);
  const entry = page(() => useOnce(start, findStarted));
  for (let wish = 0; wish < WISHES; wish += 1) {
    const pay = async () => entry.now()('kenya', 1, await readDeposits());
    const sent = await untilDone(pay, entry.leave);
    const attemptId = Number(sent.attempt_id);
    const answers = toQuestions(sent.questions).map(({ id }) => ({
      question_id: id,
      answer_id: 1,
    }));
    // Tried once each, so some checks stay lost; the submission below sends all the answers
    // anyway.
    for (const one of answers) await tried(() => checkAnswer(attemptId, one.question_id, 1));
    await untilDone(async () => {
      const { state } = await submitRound({ attemptId, answers, seconds: 9 });
      // False becomes undefined, which makes untilDone submit the same attempt again.
      return state === 'saved' || undefined;
    });
  }
  // Exactly 30 new attempts: more would mean that a repeated press paid a second fee.
  expect(attempts).toHaveLength(before + WISHES);
  expect(attempts.every(({ result }) => result)).toBe(true);
});

test('one payout for each wish', async () => {
  const paid = await untilDone(() => startRound('kenya', 1));
  await untilDone(() => checkAnswer(Number(paid.attempt_id), 1, 1));
  let told = 0;
  const done = () => {
    told += 1;
  };
  const end = onAlert(({ title }) => title === 'Done' && done());
  const form = page(() => usePayout({ done, refused: fail, forget: () => undefined }));
  for (let wish = 1; wish <= WISHES; wish += 1) {
    const details = { method: 'mobile' } as const;
    const request = {
      amount: 1 + roll(3),
      source: 'deposit',
      phone: '0712345678',
      details,
    } as const;
    while (told < wish) {
      await tried(() => form.now().run(request));
      if (told < wish) form.leave();
    }
    // A wish that reports success twice would pass the loop but fail here.
    expect(told).toBe(wish);
  }
  end();
  const payouts = server.world.state.cashouts.filter(({ userId }) => userId === MEMBER);
  expect(payouts).toHaveLength(WISHES);
});

test('one M-Pesa prompt for each top-up', async () => {
  const form = page(() => usePrompt(askForTopup));
  for (let wish = 0; wish < WISHES; wish += 1) {
    const { paymentId } = await untilDone(() => form.now()(200, '254712345678'), form.leave);
    await untilDone(async () => topupSteps.outcome(await topupSteps.check(paymentId)));
  }
  const prompts = server.world.state.prompts.filter(({ kind }) => kind === 'topup');
  // Compares number and state at once: an extra prompt or an unpaid one breaks the match.
  expect(prompts.map(({ state }) => state)).toEqual(Array(WISHES).fill('paid'));
});
