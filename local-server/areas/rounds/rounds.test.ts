/** @jest-environment node */

import { balanceOf, bucketBalance } from '@/local-server/areas/diamonds';
import { balance } from '@/local-server/areas/money';
import { signInAs } from '@/local-server/testClient';
import { newServer } from '@/local-server/testServer';
import { list, records } from '@/utils/json';
import { attemptOf } from './attempts';

/**
 * The tests call the same routes as the phone: one starts a round, one checks a single answer and
 * one submits the whole round.
 */
const START = '/api/mobile/quiz/start';
const CHECK = '/api/mobile/quiz/check';
const SUBMIT = '/api/mobile/quiz/submit';

/**
 * All tests here share one server and one signed-in member, whose id is 11. Balances and rounds
 * carry over from test to test, so most checks compare with a value read beforehand.
 */
const { server, pass, member: player } = newServer('member');

/**
 * Both balances are in cents, while fees and prizes in requests and replies are in shillings.
 */
const deposits = () => balance(server.world, 'cash deposit 11');
const winnings = () => balance(server.world, 'cash pool 11');
const start = (entry_fee: number) => player(START, { category_code: 'kenya', entry_fee });

/** Returns answers to all questions, of which this many are right. */
function answersFor(attemptId: unknown, rightCount: number) {
  // A wrong answer is the one after the right one, wrapping round at the end. With four answers,
  // right answer 2 gives 3 % 4 style wrapping only at the end: 2 becomes 3, and 4 becomes 1. This
  // needs answer ids that count from 1.
  return attemptOf(server.world, 11, Number(attemptId)).asked.map((question, index) => ({
    question_id: question.id,
    answer_id: index < rightCount ? question.right : (question.right % question.answers.length) + 1,
  }));
}

test('each start is a new round, with a new fee', async () => {
  const before = deposits();
  const firstRound = await start(1);
  // The whole reply is searched as text, so the solution can't slip through in a nested field
  // either.
  expect(JSON.stringify(firstRound.questions)).not.toContain('right');
  expect(firstRound).toMatchObject({ fee_deducted: 1 });
  expect((await start(1)).attempt_id).not.toBe(firstRound.attempt_id);
  // Two starts at 1 shilling each take 200 cents.
  expect(deposits()).toBe(before - 200);
});

test('only the first answer to a question counts, and a round is paid once', async () => {
  const { attempt_id } = await start(0.5);
  // All ten answers are wrong here. The first is checked at once, and the other nine are kept for
  // the second submission.
  const [wrongAnswer, ...otherAnswers] = answersFor(attempt_id, 0);
  const rightAnswers = answersFor(attempt_id, 10);
  expect(await player(CHECK, { attempt_id, ...wrongAnswer })).toMatchObject({ correct: false });
  // The right answer comes too late, because the wrong one above has already been counted.
  expect(await player(CHECK, { attempt_id, ...rightAnswers[0] })).toMatchObject({ correct: false });
  const result = await player(SUBMIT, { attempt_id, answers: rightAnswers, time_spent: 1 });
  // Ten right answers are submitted, but the first question stays wrong, so the score is 9 and
  // there is no jackpot.
  expect(result).toMatchObject({ score: 9, jackpot_won: false, kes_won: 0 });
  // Submitting again returns the stored result, although these answers are all wrong.
  expect(await player(SUBMIT, { attempt_id, answers: otherAnswers })).toEqual(result);
  const { transactions } = await player('/api/coin/transactions', { limit: 50 });
  const payments = records(transactions).filter(({ description }) => description === 'Quiz round');
  // A second payment would make this list longer. The check counts on no earlier round of this
  // member having been submitted.
  expect(payments.map(({ amount }) => amount)).toEqual([result.coins_earned]);
});

test('a perfect round pays the jackpot only if it was played in time', async () => {
  // `seconds` is how far the server's clock moves during the round, and `time_spent` is what the
  // phone reports. Without the second argument, the phone reports nothing.
  const playPerfectly = async (seconds: number, time_spent?: number) => {
    const { attempt_id } = await start(0.5);
    await pass(seconds * 1000);
    return player(SUBMIT, { attempt_id, answers: answersFor(attempt_id, 10), time_spent });
  };
  const before = winnings();
  const jackpotReply = { jackpot_won: true, kes_won: 50 };
  const lateReply = { score: 10, jackpot_won: false, kes_won: 0 };
  // The limit lies between these two times: 170 seconds still win, and 200 don't.
  expect(await playPerfectly(170)).toMatchObject(jackpotReply);
  expect(await playPerfectly(200)).toMatchObject(lateReply);
  // Waiting for replies on a bad connection doesn't count, but only up to a limit.
  expect(await playPerfectly(300, 140)).toMatchObject(jackpotReply);
  // The phone itself reports too long a time here, so a slow connection is no excuse.
  expect(await playPerfectly(300, 200)).toMatchObject(lateReply);
  // The phone reports one second, but 400 seconds have passed on the server, which is more than
  // waiting can explain.
  expect(await playPerfectly(400, 1)).toMatchObject(lateReply);
  // The phone's clock jumped by five minutes during the round.
  expect(await playPerfectly(60, 360)).toMatchObject(jackpotReply);
  // Three of the six rounds won 50 shillings each, which makes 15,000 cents.
  expect(winnings()).toBe(before + 15_000);
});

test('free rounds pay Silver instead of diamonds or money', async () => {
  const before = {
    diamonds: balanceOf(server.world, 11),
    silver: bucketBalance(server.world, 11, 'silver'),
  };
  const { attempt_id } = await start(0);
  const result = await player(SUBMIT, { attempt_id, answers: answersFor(attempt_id, 4) });
  expect(result).toMatchObject({ score: 4, coins_earned: 0, kes_won: 0 });
  expect(balanceOf(server.world, 11)).toEqual(before.diamonds);
  // Four right answers add 4,000 in the unit of this balance, while the diamonds stay as they
  // were.
  expect(bucketBalance(server.world, 11, 'silver')).toBe(before.silver + 4_000);
});

test('a round that the member cannot pay for fails with a message', async () => {
  const poorMember = await signInAs(server, 'new');
  // Here the client throws, so the test expects a rejected promise and not a reply with `success:
  // false`.
  await expect(poorMember(START, { entry_fee: 0.5 })).rejects.toThrow(
    'Insufficient balance in My Deposits',
  );
});

test('only its player can see the right answers of a round, and only when it is over', async () => {
  const { attempt_id } = await start(0);
  const replay = `/challenge/replay/${attempt_id}/json`;
  // The round is still open, so even its own player gets no replay.
  expect(await player(replay)).toMatchObject({ success: false });
  await player(SUBMIT, { attempt_id, answers: answersFor(attempt_id, 4) });
  // The replay covers all ten questions, not just the four that were answered right.
  expect(list((await player(replay)).replay_data)).toHaveLength(10);
  const friend = await signInAs(server, 'friend');
  expect(await friend(replay)).toMatchObject({ success: false });
  expect(await friend(SUBMIT, { attempt_id, answers: [] })).toMatchObject({ success: false });
});

test('each power-up works once in a round: a life adds a point, and a skip keeps the streak', async () => {
  const { attempt_id, config_id } = await start(0.5);
  // This route takes the id of the quiz in `attempt_id`, and not the id of the round. The index
  // counts from 0, so 4 is the fifth question.
  const use = (powerup_code: string) =>
    player('/api/powerups/use', { powerup_code, attempt_id: config_id, question_index: 4 });
  // The second skip gets a success reply too, so a repeated request is no error.
  for (const code of ['skip', 'skip', 'life']) {
    expect(await use(code)).toMatchObject({ success: true });
  }
  expect(server.world.state.powerups[11]).toEqual({ life: 1, skip: 2 });
  // The fifth question is left out. Four right answers come before it and five after it, and they
  // only make a streak of nine because the skip bridges the gap.
  const rightAnswers = answersFor(attempt_id, 10).filter((_, index) => index !== 4);
  // Nine right answers in a row pay seven extra diamonds. The life pays none, and no jackpot.
  expect(await player(SUBMIT, { attempt_id, answers: rightAnswers })).toMatchObject({
    score: 10,
    coins_earned: 9 + 7,
    streak_bonus: 7,
    jackpot_won: false,
    kes_won: 0,
  });
  // The member still has a life, but the round is over.
  expect(await use('life')).toMatchObject({ success: false });
});
