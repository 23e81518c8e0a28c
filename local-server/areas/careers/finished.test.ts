/** @jest-environment node */

import { playRound } from '@/local-server/areas/rounds';
import { quietWorld } from '@/local-server/testWorld';
import { record } from '@/utils/json';
import { finishedQuizzesOf } from './finished';

/**
 * Two member ids. The second one looks at the public profile of the first.
 */
const [ANNE, BEN] = [11, 12];

test('all pages agree on what a member has played, and a new quiz counts on each', () => {
  const server = quietWorld();
  // Collects the same figures from several pages. Each list holds one figure as the different
  // pages report it.
  const readFigures = () => {
    const ask = (path: string) => server.ask(ANNE, path);
    const passport = ask('/api/skill-passport');
    const { user, stats } = ask('/api/resume');
    const board = ask('/api/dashboard');
    const profile = ask('/api/profile/me');
    const history = ask('/api/my-quizzes');
    const resume = record(stats);
    const publicProfile = server.ask(BEN, '/api/profile/:id', {}, { id: String(ANNE) });
    return {
      played: [
        passport.total_attempts,
        resume.challenges,
        board.quizzes_played,
        profile.quizzes_played,
        publicProfile.quiz_count,
        history.total,
      ],
      won: [passport.total_wins, resume.wins, board.won, profile.won, history.wins],
      rate: [resume.win_rate, board.win_rate, profile.win_rate, history.win_rate],
      level: [record(user).level_code, board.level_code, `L${profile.level}`],
      name: [record(user).level_name, board.level, profile.level_name],
    };
  };
  const before = readFigures();
  // A set keeps equal values once, so a size of 1 means that all pages agree.
  for (const same of Object.values(before)) expect(new Set<unknown>(same).size).toBe(1);

  // A round with ten right answers is a win.
  playRound(server.world, ANNE, 'kenya', 0, 10);
  const { attempt_id } = server.ask(ANNE, '/api/v1/community/quiz/start', { category_id: 1 });
  // Without any answers, the quiz still counts as played, but not as won.
  server.ask(ANNE, '/api/v1/community/quiz/submit', { attempt_id, answers: [] });
  const after = readFigures();
  for (const same of Object.values(after)) expect(new Set<unknown>(same).size).toBe(1);
  // Both quizzes raise the number played by 2, and only the first raises the wins, by 1.
  expect([after.played[0], after.won[0]]).toEqual([
    Number(before.played[0]) + 2,
    Number(before.won[0]) + 1,
  ]);
});

test('a failed test keeps its date when the member buys another try', () => {
  const { world, ask } = quietWorld();
  const before = finishedQuizzesOf(world, ANNE);
  // Makes sure that the purchase went through. Otherwise the comparison below would hold without
  // testing anything.
  expect(ask(ANNE, '/api/badge/purchase', { badge_id: 5 })).toMatchObject({ success: true });
  // Compares the complete entries, so a changed date or a lost attempt would both fail.
  expect(finishedQuizzesOf(world, ANNE)).toEqual(before);
});
