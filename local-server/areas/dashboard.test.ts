/** @jest-environment node */

import { signInAs } from '@/local-server/testClient';
import { newServer } from '@/local-server/testServer';
import { number, records } from '@/utils/json';
import { bucketBalance } from './diamonds';
import { attemptOf } from './rounds/attempts';
import { signUpMember } from './signup';
import { addCash } from './wallet';

/**
 * Tests the dashboard routes against a server in memory, signed in as the member with id 17. Most
 * tests play rounds through the same routes as the app, then compare the figures in the replies.
 * Where a route would be a detour, they change the server's world directly, for example to add
 * cash, and they move its clock to reach the next day.
 */
const { server, pass, verify: player } = newServer('verify');

/** Plays a free round, and returns its id. */
async function play(right: number): Promise<number> {
  const { attempt_id } = await player('/api/mobile/quiz/start', { category_code: 'kenya' });
  // Reads the right answers from the server's own record of the round, so that the score is exact.
  // A wrong answer is the next id, wrapping at the end: with four answers, 2 becomes 3 and 4
  // becomes 1.
  const answers = attemptOf(server.world, 17, number(attempt_id)).asked.map((question, index) => ({
    question_id: question.id,
    answer_id: index < right ? question.right : (question.right % question.answers.length) + 1,
  }));
  await player('/api/mobile/quiz/submit', { attempt_id, answers });
  return number(attempt_id);
}

test('the dashboard counts the rounds that were played', async () => {
  expect(await player('/api/dashboard')).toMatchObject({ quizzes_played: 0, rank: 0, streak: 0 });
  await play(9);
  await player('/api/daily-rewards/claim');
  // The second claim must fall on the following day for the streak to reach 2.
  await pass(24 * 3600_000);
  await play(4);
  await player('/api/daily-rewards/claim');
  const figures = await player('/api/dashboard');
  // Nine right answers of ten win the round and four don't, so one win in two rounds gives 50%.
  // The latest round comes first.
  expect(figures).toMatchObject({
    quizzes_played: 2,
    won: 1,
    win_rate: 50,
    streak: 2,
    best_streak: 2,
    recent_attempts: [
      { score: 4, total: 10, passed: false },
      { score: 9, passed: true },
    ],
    top_categories: [{ name: 'Kenyan History', count: 2 }],
  });
  const { leaderboard } = await player('/api/leaderboard');
  // The leaderboard must place the member at the rank that the dashboard gave. The score of 13 is
  // the sum of both rounds, 9 + 4.
  const ownRow = records(leaderboard).find(({ rank }) => rank === figures.rank);
  expect(ownRow).toMatchObject({ score: 13, win_rate: 50 });
});

test('the progress towards a withdrawal is 100% only if the member can withdraw something', async () => {
  const progress = async () => {
    const { min_withdrawal, withdrawal_progress_pct } = await player('/api/dashboard');
    return [min_withdrawal, withdrawal_progress_pct];
  };
  expect(await progress()).toEqual(['40.00', 0]);
  // Amounts are in cents: 10.00 of the 40.00 needed is 25%.
  addCash(server.world, 17, 'task', 1_000, 'Test');
  expect(await progress()).toEqual(['40.00', 25]);
  // The small deposit makes some cash withdrawable, so the minimum drops to the cash that the
  // member has, 10.00 + 3.00.
  addCash(server.world, 17, 'deposit', 300, 'Test');
  expect(await progress()).toEqual(['13.00', 100]);
});

test('the history links to the quizzes that can be played again', async () => {
  await play(5);
  const { attempt_id } = await player('/api/quiz/practice/start');
  const answers = [{ question_id: 1, answer_id: 1 }];
  await player('/api/mobile/quiz/submit', { attempt_id, answers });
  // The history starts with the latest round, so the practice round comes before the Kenyan one.
  const [daily, kenya] = records((await player('/api/my-quizzes')).quizzes);
  expect(daily).toMatchObject({ name: 'Daily Challenge', config_id: 0 });
  const { config_id } = kenya ?? {};
  // The id from the history must open a quiz, which shows that the link works.
  expect(await player('/api/challenge/detail', { config_id })).toMatchObject({ entry_fee: 0 });
});

test('the learning path adds up the right answers of a category', async () => {
  await play(10);
  await play(8);
  const attempt_id = await play(5);
  // The score is that of the last round alone, but the XP covers all three: 10 + 8 + 5 = 23 right
  // answers make 230 XP, which is level 2 with 30 XP towards the next.
  expect(await player('/api/learning-path', { attempt_id })).toMatchObject({
    score: 5,
    total: 10,
    category_name: 'Kenyan History',
    xp: { current_xp: 30, max_xp: 200, level: 2 },
  });
  const other = await signInAs(server, 'friend');
  // A round can be looked up only by the member who played it.
  expect(await other('/api/learning-path', { attempt_id })).toMatchObject({ success: false });
});

test('only the first answer to a boss question counts', async () => {
  const boss = `/challenge/${await play(3)}/boss-level/submit`;
  expect(await player(boss, { answer_index: 2 })).toMatchObject({ success: true, correct: false });
  // Index 0 is the right answer, but the wrong one above was stored first and still decides the
  // result.
  expect(await player(boss, { answer_index: 0 })).toMatchObject({ success: true, correct: false });
});

test('new members get Silver and Gold, and see a message about the Gold until they close it', async () => {
  const { id } = signUpMember(server.world, { name: 'Zawadi' });
  expect([
    bucketBalance(server.world, id, 'silver'),
    bucketBalance(server.world, id, 'promo'),
  ]).toEqual([3_000, 50]);
  const newcomer = await signInAs(server, 'new');
  const popup = async () => (await newcomer('/api/dashboard')).show_signup_popup;
  expect(await popup()).toBe(true);
  await newcomer('/dashboard/dismiss-signup-popup');
  expect(await popup()).toBe(false);
});
