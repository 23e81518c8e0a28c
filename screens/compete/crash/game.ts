import { AccountChanged } from '../../../api/account';
import { api } from '../../../api/backend';
import { underKey } from '../../../api/request';
import { type RoundQuestion, toQuestions } from '../../../member-frame/data/rounds';
import { randomId } from '../../../platform/random';
import { unanswered } from '../../../services/unanswered';
import { rungOf } from '../../../utils/crashLadder';
import { Unanswered } from '../../../utils/failure';
import { isRecord, number, records, type Wire } from '../../../utils/json';
import { answered, type Reply, succeeded } from '../../../utils/reply';
import { twice } from '../../../utils/twice';

/**
 * The server does each step of a game once, however often it is asked. So what got lost is done
 * again by the next tap, and the member is told that it costs nothing.
 */
async function told<T>(asking: Promise<T>, words?: string): Promise<T> {
  try {
    return await asking;
  } catch (error) {
    throw error instanceof Unanswered ? new Unanswered(words) : error;
  }
}

/** The server waits a minute longer, which is left for going back in. */
const OPENS_MS = 120_000;

/** The server times a question from the moment it sends it: one that came too late is as good as lost. */
async function inTime(asking: Promise<Reply>, seconds: number) {
  const askedAt = Date.now();
  const reply: Wire = await asking;
  if (Date.now() - askedAt > seconds * 1000) throw new Unanswered();
  return { reply, askedAt };
}

/**
 * The name in `unanswered` of a stake that may have been taken and has no answer yet: the game
 * waits for who starts it again, also when nothing is left in their wallet.
 */
export const stakeAs = (stake: number): string => unanswered.nameOf(`crash quiz ${stake}`);

const note = (stake: number, waits: true | undefined) =>
  void unanswered.keep(stakeAs(stake), waits);

/** Its first question is answered or over: the same stake begins another game. */
export const notePlayed = (stake: number) => note(stake, undefined);

export async function startCrash(stake: number) {
  note(stake, true);
  try {
    // Each try opens the same game anew: the first reply would hold a question whose time is over.
    const start = underKey(randomId(), () =>
      api.call('/api/crash/start', { stake_usd: stake }, { soon: true }),
    );
    const started = start.then((sent) => succeeded(sent, 'Could not start'));
    const { reply, askedAt } = await told(inTime(started, rungOf(1).seconds));
    return {
      gameId: number(reply.game_id),
      stake,
      questions: reply.questions,
      askedAt,
      opensUntil: reply.opens_again === true ? askedAt + OPENS_MS : 0,
    };
  } catch (error) {
    if (!(error instanceof Unanswered || error instanceof AccountChanged)) notePlayed(stake);
    throw error;
  }
}

const questionIn = (sent: unknown): RoundQuestion | undefined =>
  isRecord(sent) ? toQuestions([sent])[0] : undefined;

export const firstQuestion = (questions: unknown): RoundQuestion | undefined =>
  toQuestions(questions)[0];

export async function answerCrash(gameId: number, answerId: number) {
  const reply = await twice(() => api.crashAnswer(gameId, answerId));
  // A refusal judges nothing: the game stands as it stood.
  const verdict: Wire = isRecord(reply) && 'correct' in reply ? reply : answered(reply);
  return {
    correct: verdict.correct === true,
    /** In US dollars; 0 when the server names none. */
    worth: number(verdict.cashout_amount),
    next: questionIn(verdict.next_question),
  };
}

/** Goes on to the next question, which has so many seconds. */
export async function pushCrash(gameId: number, seconds: number) {
  const { reply, askedAt } = await told(
    inTime(api.crashPush(gameId).then(answered), seconds),
    'We lost the connection. Push again to see your question: its time begins anew.',
  );
  return { question: questionIn(reply.question), askedAt };
}

export async function cashOutCrash(gameId: number) {
  const reply: Wire = await told(
    twice(() => api.crashCashout(gameId)).then((sent) =>
      succeeded(sent, 'That cash-out was refused.'),
    ),
  );
  return { amount: number(reply.amount) };
}

const DEFAULT_CRASH_CURVE = [
  ...[0.3, 0.5, 0.8, 1, 1.3, 1.6, 2, 2.5, 3, 3.5],
  ...[4, 5, 6, 7.5, 9, 11, 14, 18, 23, 30],
];

/** What each question pays, as a multiple of the stake. */
export async function readCurve(): Promise<number[]> {
  const reply = answered(await api.read<Wire>('/api/crash/curve'));
  const curve = records(reply.curve).map(({ multiplier }) => number(multiplier));
  return curve.length > 0 ? curve : DEFAULT_CRASH_CURVE;
}

/** The best of today. */
export async function readCrashers(): Promise<Wire[]> {
  return records(answered(await api.read<Wire>('/api/crash/leaderboard')).players);
}
