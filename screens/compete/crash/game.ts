import { AccountChanged } from '../../../api/account';
import { api } from '../../../api/backend';
import { type RoundQuestion, toQuestions } from '../../../member-frame/data/rounds';
import { unanswered } from '../../../services/unanswered';
import { Unanswered } from '../../../utils/failure';
import { isRecord, number, records, type Wire } from '../../../utils/json';
import { answered, succeeded } from '../../../utils/reply';
import { twice } from '../../../utils/twice';

/**
 * The server does each step of a game once, however often it is asked. So what got lost is done
 * again by the next tap, and the member is told that it costs nothing.
 */
async function told<T>(asking: Promise<T>, words: string): Promise<T> {
  try {
    return await asking;
  } catch (error) {
    throw error instanceof Unanswered ? new Unanswered(words) : error;
  }
}

/**
 * The name in `unanswered` of a stake that may have been taken already: the game waits for who
 * starts it again, also when nothing is left in their wallet.
 */
export const stakeAs = (stake: number): string => unanswered.nameOf(`crash quiz ${stake}`);

export async function startCrash(stake: number) {
  const note = (isOpen: true | undefined) => void unanswered.keep(stakeAs(stake), isOpen);
  note(true);
  try {
    const start = api.call('/api/crash/start', { stake_usd: stake }, { soon: true });
    const reply: Wire = await told(
      start.then((sent) => succeeded(sent, 'Could not start')),
      'We lost the connection. Tap the same stake again: it is taken only once.',
    );
    note(undefined);
    return { gameId: number(reply.game_id), stake, questions: reply.questions };
  } catch (error) {
    if (!(error instanceof Unanswered || error instanceof AccountChanged)) note(undefined);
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
  const askedAt = Date.now();
  const asking = api.crashPush(gameId).then((sent) => {
    const reply = answered(sent);
    // Its time has run out on the way, as if it had been lost.
    if (Date.now() - askedAt > seconds * 1000) throw new Unanswered();
    return reply;
  });
  const reply: Wire = await told(
    asking,
    'We lost the connection. Push again to see your question: its time begins anew.',
  );
  return { question: questionIn(reply.question), askedAt };
}

export async function cashOutCrash(gameId: number) {
  const reply: Wire = await told(
    twice(() => api.crashCashout(gameId)).then((sent) =>
      succeeded(sent, 'That cash-out was refused.'),
    ),
    'We lost the connection. Bank again: you are paid exactly once.',
  );
  return { amount: number(reply.amount) };
}

const DEFAULT_CRASH_CURVE = [
  ...[0.3, 0.5, 0.8, 1, 1.3, 1.6, 2, 2.5, 3, 3.5],
  ...[4, 5, 6, 7.5, 9, 11, 14, 18, 23, 30],
];

/** What each question pays, as a multiple of the stake. */
export async function readCurve(): Promise<number[]> {
  const reply = await api.read<Wire>('/api/crash/curve').catch(() => null);
  const curve = records(reply?.curve).map(({ multiplier }) => number(multiplier));
  return curve.length > 0 ? curve : DEFAULT_CRASH_CURVE;
}

/** The best of today. */
export async function readCrashers(): Promise<Wire[]> {
  const reply = await api.read<Wire>('/api/crash/leaderboard').catch(() => null);
  return records(reply?.players);
}
