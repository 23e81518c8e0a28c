import { api } from '@/api/backend';
import type { Id } from '@/api/methods/route';
import { withIdempotencyKey } from '@/api/request';
import { dropEndedGames, keepGame, newGame } from '@/member-frame/data/crashGames';
import { type RoundQuestion, toQuestions } from '@/member-frame/data/rounds';
import { randomId } from '@/platform/random';
import { rungFor } from '@/utils/crashLadder';
import { Unconfirmed } from '@/utils/failure';
import { isRecord, number, records, toSentId, type Wire } from '@/utils/json';
import { requireReply, requireSuccess } from '@/utils/reply';
import { serverNow } from '@/utils/time';

/**
 * How long the member can open a game again with the same stake. The server allows a little
 * longer, so that a start at the last moment still works.
 */
const OPENS_MS = 120_000;
/** How long a question can take to arrive before the member loses time for it. */
const DELIVERY_MS = 8_000;

/**
 * Takes the stake and starts a game. The phone keeps the game even if the member has left the page.
 */
export async function startCrash(stake: number) {
  const askedAt = Date.now();
  // Each start has its own idempotency key. With an old key, the server would repeat its old reply,
  // and the time for that question may be over.
  const response = withIdempotencyKey(randomId(), () =>
    api.call('/api/crash/start', { stake_usd: stake }),
  );
  const reply: Wire = requireSuccess(await response, 'Could not start');
  dropEndedGames();
  const { questions } = reply;
  const gameId = toSentId(reply.game_id);
  const game = newGame(gameId, stake, questions);
  if (reply.opens_again === true) {
    game.endsAt = endTimeOf(1, askedAt);
    game.opensUntil = serverNow() - (Date.now() - askedAt) + OPENS_MS;
  }
  keepGame(game);
  return { gameId, stake, questions };
}

/** Returns when the server's time for a question ends. */
const endTimeOf = (questionNumber: number, askedAt: number): number =>
  serverNow() -
  Math.max(0, Date.now() - askedAt - DELIVERY_MS) +
  rungFor(questionNumber).seconds * 1000;

const questionIn = (data: unknown): RoundQuestion | undefined =>
  isRecord(data) ? toQuestions([data])[0] : undefined;

export async function answerCrash(gameId: Id, answerId: Id) {
  const reply = await api.crashAnswer(gameId, answerId);
  // A refusal is not a verdict, so the game doesn't change.
  const verdict: Wire = isRecord(reply) && 'correct' in reply ? reply : requireReply(reply);
  return {
    isCorrect: verdict.correct === true,
    /** In US dollars. 0 if the server didn't send it. */
    worth: number(verdict.cashout_amount),
    next: questionIn(verdict.next_question),
  };
}

/** Requests the question with this number. */
export async function pushCrash(gameId: Id, questionNumber: number) {
  const askedAt = Date.now();
  const reply: Wire = requireReply(await api.crashPush(gameId));
  const endsAt = reply.opens_again === true ? endTimeOf(questionNumber, askedAt) : undefined;
  if (endsAt && endsAt < serverNow()) {
    throw new Unconfirmed('Your question came too late. Push again, and you get the full time.');
  }
  return { question: questionIn(reply.question), endsAt };
}

export async function cashOutCrash(gameId: Id): Promise<number> {
  const reply: Wire = requireSuccess(await api.crashCashout(gameId), 'That cash-out was refused.');
  return number(reply.amount);
}

export const DEFAULT_CRASH_CURVE = [
  0.3, 0.5, 0.8, 1, 1.3, 1.6, 2, 2.5, 3, 3.5, 4, 5, 6, 7.5, 9, 11, 14, 18, 23, 30,
];

/**
 * Returns what each question pays, as a multiple of the stake, or `undefined` if the server's curve
 * can't be loaded. Members can play without it.
 */
export async function readCurve(): Promise<number[] | undefined> {
  const reply = await api.read<Wire>('/api/crash/curve').catch(() => null);
  const curve = records(reply?.curve).map(({ multiplier }) => number(multiplier));
  return curve.length > 0 ? curve : undefined;
}

/** Returns today's best cash-outs. */
export async function readCrashers(): Promise<Wire[]> {
  return records(requireReply(await api.read<Wire>('/api/crash/leaderboard')).players);
}
