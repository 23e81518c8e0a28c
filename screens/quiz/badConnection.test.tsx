/*
 * Buys and plays many rounds over a simulated connection that fails, then compares the server's
 * attempts with what the member received. Each purchase is pressed until a round arrives, through
 * navigation, onDone or an alert. The round is then answered and submitted before the next one
 * begins.
 */
import { checkAnswer, submitRound, toQuestions } from '@/member-frame/data/rounds';
import { collectAlerts } from '@/services/testing/alerts';
import { badConnection, PURCHASE_COUNT } from '@/services/testing/badConnection';
import type { Wire } from '@/utils/json';
import type { Navigate } from '@/utils/routes';
import { useEntering } from './entry/useEntering';

const alerts = collectAlerts();
afterEach(() => jest.useRealTimers());

test('on a bad connection, each fee pays for a round, or the member gets a reference for support', async () => {
  const { server, attempt, untilDone, openPage } = badConnection();
  // The array is the server's own, so it grows during the test. The starting length has to be kept
  // as a number.
  const { attempts } = server.world.state.rounds;
  const before = attempts.length;
  const entry = { code: 'kenya', name: 'Kenyan History', fee: 1 };
  let round: Wire | undefined;
  const saveRound = (newRound: Wire) => {
    round = newRound;
  };
  const go = (_: string, { quizData }: { quizData: Wire }) => saveRound(quizData);
  const options = {
    alert: { refused: 'No', failed: 'Error' },
    failure: 'Not started',
    onDone: saveRound,
  };
  const entering = openPage(() => useEntering(entry, go as Navigate, options));
  // A set, so a reference that is shown twice counts as one lost fee.
  const lostFees = new Set<string>();
  /** An alert shows the result of an earlier page's request. Its last button opens the round. */
  const readAlerts = () => {
    // Empties the queue, because several results can be waiting. An alert with a reference stands
    // for a fee without a round.
    for (let alert = alerts.shift(); alert; alert = alerts.shift()) {
      const [, reference] = /this reference: (\w+)\./.exec(alert.message) ?? [];
      if (reference) lostFees.add(reference);
      else if (alert.title === 'Done') alert.buttons.at(-1)?.onPress?.();
    }
  };
  let presses = 0;
  for (let wish = 0; wish < PURCHASE_COUNT; wish += 1) {
    while (!round) {
      presses += 1;
      await attempt(() => entering.current().run(entry));
      readAlerts();
      // Leaving the page lets a late result arrive as an alert, which the next pass reads.
      if (!round) entering.leave();
    }
    // The cast is needed because TypeScript doesn't see that the callbacks assign round.
    const { attempt_id, questions } = round as Wire;
    const attemptId = Number(attempt_id);
    const answers = toQuestions(questions).map(({ id }) => ({ question_id: id, answer_id: 1 }));
    for (const { question_id } of answers)
      await attempt(() => checkAnswer(attemptId, question_id, 1));
    await untilDone(() => submitRound({ attemptId, answers, seconds: 9 }));
    round = undefined;
  }
  // Each attempt is either played or has a reference: with 20 purchases and 3 references, 23 new
  // attempts.
  expect(attempts).toHaveLength(before + PURCHASE_COUNT + lostFees.size);
  // Without a lost fee, the test wouldn't have covered that case.
  expect(lostFees.size).toBeGreaterThan(0);
  // One press may start one attempt at most, even if its request is repeated.
  expect(attempts.length - before).toBeLessThanOrEqual(presses);
  expect(attempts.filter(({ result }) => !result)).toHaveLength(lostFees.size);
});
