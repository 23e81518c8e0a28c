/*
 * Plays WISHES rounds over the connection that `badLine` sets up, and checks that repeated tries
 * neither start a second attempt nor lose a result. Each pass enters until `round` is set, checks
 * the answers one by one, then submits them all. `done` is how a round arrives, whether through
 * the `ends` callbacks, the navigation stub or an alert's button.
 */
import { checkAnswer, submitRound, toQuestions } from '../../member-frame/data/rounds';
import { onAlert } from '../../services/alert';
import { badLine, WISHES } from '../../services/testing/badLine';
import type { Wire } from '../../utils/json';
import type { Navigate } from '../../utils/routes';
import { useEntering } from './entry/useEntering';

afterEach(() => jest.useRealTimers());

test('one fee and one result for each round', async () => {
  const { server, tried, untilDone, page } = badLine();
  const { attempts } = server.world.state.rounds;
  // Kept as a number, because `attempts` itself is read again after the rounds and must have grown
  // by exactly WISHES.
  const before = attempts.length;
  let round: Wire | undefined;
  const done = ({ sent }: { sent: Wire }) => {
    round = sent;
  };
  const go = (_: string, { quizData }: { quizData: Wire }) => done({ sent: quizData });
  // What an earlier page had asked for is told by an alert, whose last button leads into it.
  const end = onAlert(({ title, buttons }) => title === 'Done' && buttons.at(-1)?.onPress?.());
  const ends = { alert: { refused: 'No', failed: 'Error' }, failure: 'Not started', done };
  const entry = page(() => useEntering(go as Navigate, ends));
  for (let wish = 0; wish < WISHES; wish += 1) {
    while (!round) {
      await tried(() => entry.now().run({ code: 'kenya', name: 'Kenyan History', fee: 1 }));
      if (!round) entry.leave();
    }
    // The cast is needed because `round` is assigned inside a callback, which TypeScript's
    // narrowing doesn't follow.
    const { attempt_id, questions } = round as Wire;
    const attemptId = Number(attempt_id);
    const answers = toQuestions(questions).map(({ id }) => ({ question_id: id, answer_id: 1 }));
    for (const one of answers) await tried(() => checkAnswer(attemptId, one.question_id, 1));
    await untilDone(() => submitRound({ attemptId, answers, seconds: 9 }));
    // Cleared so that the next pass enters again instead of replaying this round.
    round = undefined;
  }
  end();
  expect(attempts).toHaveLength(before + WISHES);
  expect(attempts.every(({ result }) => result)).toBe(true);
});
