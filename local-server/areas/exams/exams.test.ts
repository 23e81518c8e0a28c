/** @jest-environment node */

import { movesOf } from '@/local-server/areas/money';
import { DAY, kenyanDay, kenyanMidnight } from '@/local-server/kernel/days';
import { type LocalServer, startLocalServer } from '@/local-server/start';
import { type Ask, post, signInAs } from '@/local-server/testClient';
import { number, records, type Wire } from '@/utils/json';
import { certificationById } from './sittings';

/** The member has never taken this exam, and can pay for it. */
const EXAM = { certification_id: 5 };

/**
 * Both variables are replaced before each test, so no payment or attempt carries over from one
 * test to the next.
 */
let server: LocalServer;
let member: Ask;

beforeEach(async () => {
  // Port 0 lets the system choose a free port, so that parallel runs don't collide.
  server = await startLocalServer({ port: 0, print: () => {} });
  member = await signInAs(server, 'member');
});

afterEach(() => server.stop());

/**
 * Moves the server's clock forward instead of waiting, then signs in again. The helpers below read
 * `member` when they are called, so they use the new sign-in without being rebuilt.
 */
async function pass(ms: number) {
  await post(server, '/_local', JSON.stringify({ advanceMs: ms }));
  member = await signInAs(server, 'member');
}

const status = () => member('/api/cert/status', EXAM);
const start = () => member('/api/cert/start', EXAM);
/** Returns what was paid for the exam, in cents. It may come from several pots. */
const paid = () =>
  movesOf(server.world, 'fees usd')
    .filter(({ why }) => why.includes('software'))
    .reduce((total, { amount }) => total + amount, 0);

/** Returns this many right answers, and leaves the other questions blank. */
function answers({ questions }: Wire, right: number) {
  // The reply doesn't tell which option is right, so the helper looks up the question's first
  // option in the bank and searches for its text among the options shown.
  const bank = certificationById(EXAM.certification_id).questions;
  return records(questions).map(({ id, options }, index) => {
    const first = bank.find((question) => question.id === id)?.options[0];
    return {
      question_id: id,
      answer_index: index < right ? (options as string[]).indexOf(String(first)) : -1,
    };
  });
}

/**
 * Grades follow from `right`: 8 of 10 gives 80 and just passes, while 7 would fail.
 */
const submit = (sitting: Wire, right: number) =>
  member('/api/cert/submit', {
    attempt_id: sitting.attempt_id,
    answers: answers(sitting, right),
  });

test('one fee opens one attempt, which is graded once', async () => {
  const before = await status();
  // Two starts at the same time, as after a double tap, must share one attempt and one fee.
  const [first, second] = await Promise.all([start(), start()]);
  expect(second).toEqual(first);
  expect(paid()).toBe(certificationById(5).fee);
  const during = await status();
  expect(during).toMatchObject({ in_progress: true, attempt_count: 1 });
  // The fee comes from `before`, because once an attempt exists, the status already quotes the fee
  // for a retake.
  expect(number(before.cash_balance) - number(during.cash_balance)).toBe(before.next_fee_local);

  const result = await submit(first, 8);
  expect(result).toMatchObject({ success: true, passed: true, score: 8, total: 10 });
  // The second submission has no right answers, so an equal reply proves that it wasn't graded.
  expect(await submit(first, 0)).toEqual(result);
  expect(await status()).toMatchObject({
    has_passed: true,
    certificate_code: result.certificate_code,
    cooldown_active: true,
    in_progress: false,
  });
  // An attempt belongs to the member who started it, so another member's submission has to fail.
  const friend = await signInAs(server, 'friend');
  const stolen = await friend('/api/cert/submit', { attempt_id: first.attempt_id, answers: [] });
  expect(stolen.success).toBe(false);
});

test('answers that come too late count as a fail, and the next attempt is open after a week', async () => {
  const sitting = await start();
  // Lands on the end of the time limit, which already counts as too late.
  await pass(number(sitting.time_limit_seconds) * 1000);
  const { notifications } = await member('/api/v1/community/notifications');
  expect(records(notifications).map(({ title }) => title)).toContain(
    'You ran out of time for an exam',
  );
  // Even ten right answers can't replace the result that was recorded when the time ran out.
  expect(await submit(sitting, 10)).toMatchObject({ success: false });
  expect(await status()).toMatchObject({ last_state: 'failed', last_score: 0, is_retake: true });
  // Less than seven full days remain until that midnight, but the message rounds up to whole days.
  expect(await start()).toMatchObject({ success: false, error: expect.stringContaining('7 days') });
  expect(paid()).toBe(certificationById(5).fee);

  const { world } = server;
  // The member would win enough money to pay for the next attempt.
  world.state.studio.contests = [];
  // Jumps to the midnight that ends the wait, not a full 168 hours ahead.
  await pass(kenyanMidnight(kenyanDay(world.now()) + 7) - world.now());
  const poorStatus = await status();
  expect(poorStatus).toMatchObject({ cooldown_active: false, can_afford: false });
  expect(await start()).toMatchObject({ success: false });
  // Topping up exactly the gap between the two figures shown must be enough to start, with nothing
  // to spare.
  const missing = number(poorStatus.next_fee_local) - number(poorStatus.cash_balance);
  const topUp = await member('/wallet/topup', { amount: missing, phone: ' 0712 345 678' });
  expect(topUp).toMatchObject({ success: true, amount: missing, total: missing + 5 });
  const check = () => member('/wallet/topup/status', { payment_id: topUp.payment_id });
  // The first check finds the payment pending and the second finds it done, so the order of these
  // two lines matters.
  expect(await check()).toMatchObject({ status: 'pending', balance: poorStatus.cash_balance });
  expect(await check()).toMatchObject({ status: 'done', balance: poorStatus.next_fee_local });
  expect(await start()).toMatchObject({ success: true });
});

test('members cannot pay for a second exam while one is running', async () => {
  await member('/wallet/topup', { amount: 9_000, phone: '0712 345 678' });
  await pass(11_000);
  await start();
  const other = () => member('/api/cert/start', { certification_id: 6 });
  // The refusal names the exam that is running, not the one that was asked for.
  expect(await other()).toMatchObject({ error: expect.stringMatching(/^Finish “Setting up/) });
  // Seven days go far beyond the 20 minutes of the running exam, so it has ended and no longer
  // blocks another.
  await pass(7 * DAY);
  expect(await other()).toMatchObject({ success: true });
});
