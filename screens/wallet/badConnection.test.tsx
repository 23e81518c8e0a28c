/*
 * Checks that a member who keeps trying over a failing connection gets each payout and each top-up
 * exactly once. Each test repeats a wish until the form reports success, calling leave on the form
 * after every attempt that didn't get there. The proof is then read from the simulated server's
 * own records, not from what the form claimed.
 */
import { checkAnswer, startRound } from '@/member-frame/data/rounds';
import {
  ARRIVED_TOPUP,
  askForTopup,
  type Topup,
  topupOnce,
  topupSteps,
} from '@/member-frame/data/topups';
import { useAction } from '@/member-frame/kit/useAction';
import { onAlert } from '@/services/alert';
import { badConnection, MEMBER, PURCHASE_COUNT } from '@/services/testing/badConnection';
import { useWithdrawal } from './withdraw/useWithdrawal';

afterEach(() => jest.useRealTimers());

const fail = () => {
  throw new Error('The payout was refused.');
};

test('makes each payout once, even if replies are lost', async () => {
  const { server, roll, attempt, untilDone, openPage } = badConnection();
  const paid = await untilDone(() => startRound('kenya', 1));
  await untilDone(() => checkAnswer(Number(paid.attempt_id), 1, 1));
  let doneCount = 0;
  const done = () => {
    doneCount += 1;
  };
  // Success can arrive through onDone or as an alert titled "Done", so both raise the same count.
  const end = onAlert(({ title }) => title === 'Done' && done());
  const forget = () => undefined;
  const form = openPage(() => useWithdrawal({ onDone: done, onRefused: fail, forget }));
  for (let wish = 1; wish <= PURCHASE_COUNT; wish += 1) {
    const details = { method: 'mobile' } as const;
    const request = {
      amount: 1 + roll(3),
      source: 'deposit',
      phone: '0712345678',
      details,
    } as const;
    while (doneCount < wish) {
      await attempt(() => form.current().run(request));
      if (doneCount < wish) form.leave();
    }
    // Catches a wish that reports success twice: a count that jumps from 2 to 4 would end the loop
    // above but fail here.
    expect(doneCount).toBe(wish);
  }
  end();
  const payouts = server.world.state.withdrawals.filter(({ userId }) => userId === MEMBER);
  expect(payouts).toHaveLength(PURCHASE_COUNT);
});

test('sends one M-Pesa prompt for each top-up, even if replies are lost', async () => {
  const { server, attempt, untilDone, openPage } = badConnection();
  let result: Topup | undefined;
  const done = (topup: Topup) => {
    result = topup;
  };
  // A member who presses again after a lost reply has to confirm it.
  const end = onAlert(({ title, buttons }) => {
    if (title === 'Not confirmed yet') buttons.at(-1)?.onPress?.();
  });
  const form = openPage(() =>
    useAction(askForTopup, { onDone: done, once: topupOnce(jest.fn(), ARRIVED_TOPUP) }),
  );
  for (let wish = 0; wish < PURCHASE_COUNT; wish += 1) {
    while (!result) {
      await attempt(() => form.current().run({ shillings: 200 }, '254712345678'));
      if (!result) form.leave();
    }
    // The cast is needed because result is set in a callback, which TypeScript's narrowing doesn't
    // follow.
    const { paymentId } = result as Topup;
    // ARRIVED_TOPUP stands for a top-up that is already paid, so there is no outcome left to wait
    // for.
    if (result !== ARRIVED_TOPUP) {
      await untilDone(async () => topupSteps.outcomeOf(await topupSteps.check(paymentId)));
    }
    // Without this reset, the next wish would find the old result and skip its own attempts.
    result = undefined;
  }
  end();
  const prompts = server.world.state.prompts.filter(({ kind }) => kind === 'topup');
  expect(prompts.map(({ state }) => state)).toEqual(Array(PURCHASE_COUNT).fill('paid'));
});
