import { api } from '../../api/backend';
import { readCash } from '../../services/balance';
import { messageOf, Unanswered } from '../../utils/failure';
import { filled, isRecord, number, records, text, type Wire } from '../../utils/json';
import { answered, succeeded } from '../../utils/reply';
import { twice } from '../../utils/twice';

export interface RoundQuestion {
  id: number;
  text: string;
  picture: string;
  answers: { id: number; text: string }[];
}

export interface AttemptAnswer {
  question_id: number;
  answer_id: number;
}

/** A round that was played to its end. */
export interface PlayedRound {
  attemptId: number;
  answers: readonly AttemptAnswer[];
  seconds: number;
}

export interface RoundResult {
  /** As the server counted; none where it sent no score. */
  score: number | undefined;
  diamonds: number;
  /** In US dollars. */
  cash: number;
  jackpot: boolean;
  jackpotCoins: number;
  average: number | undefined;
  trend: string;
  streakBonus: number;
}

/** What became of a round that was handed in. */
export type Submission =
  | { state: 'saved'; result: RoundResult }
  | { state: 'refused'; why: string }
  /** No answer: the server may have it or not. Handing it in again does no harm. */
  | { state: 'unsure' };

export function toQuestions(sent: unknown): RoundQuestion[] {
  return records(sent).map((question) => ({
    id: number(question.id),
    text: text(question.text),
    picture: text(question.image_url),
    answers: records(question.answers).map((answer) => ({
      id: number(answer.id),
      text: text(answer.text),
    })),
  }));
}

function toResult(reply: Wire): RoundResult {
  const figure = (value: unknown) => (typeof value === 'number' ? value : undefined);
  return {
    score: figure(reply.score),
    diamonds: number(reply.coins_earned),
    cash: number(reply.kes_won),
    jackpot: reply.jackpot_won === true,
    jackpotCoins: number(reply.jackpot_coins),
    average: figure(reply.avg_score),
    trend: text(reply.trend),
    streakBonus: number(reply.streak_bonus),
  };
}

/**
 * Begins a round; the server takes the entry fee with it, from US dollars. Its reply is what the
 * ready room and the play page are opened with.
 */
export async function startRound(category: string, fee: number): Promise<Wire> {
  const reply = await api.startQuiz(category, fee);
  return succeeded(answered(reply, 'That quiz could not be started.'));
}

/**
 * Begins a practice round of everything. The first one of a day is free; whoever starts one again
 * that is unplayed gets the same.
 */
export async function startPractice() {
  const reply: Wire = answered(await api.call('/api/quiz/practice/start'));
  const attemptId = number(reply.attempt_id);
  const { questions } = reply;
  if (reply.success !== true || !attemptId || !Array.isArray(questions)) throw new Error();
  return { attemptId, questions };
}

/**
 * For `useAction`: the round of a start whose answer was lost, if its fee is gone from the `cash`
 * that was there before. The server gives a paid round that is unplayed again without another fee.
 */
export async function findStarted(category: string, fee: number, cash: number) {
  const isPaid = fee > 0 && (await readCash()) < cash;
  return isPaid ? startRound(category, fee) : undefined;
}

/** Judges one answer; the first one given for a question is the one that counts. */
export async function checkAnswer(attemptId: number, question: number, answer: number) {
  const reply = answered(await api.checkAnswer(attemptId, question, answer));
  const right = filled(reply.correct_answer_id, reply.correct_id);
  return { correct: reply.correct === true, right: right ? number(right) : undefined };
}

/** Hands a round in. The server judges it once and gives the same result to whoever asks again. */
export async function submitRound(round: PlayedRound): Promise<Submission> {
  const { attemptId, answers, seconds } = round;
  try {
    const reply = answered(await twice(() => api.submitQuiz(attemptId, answers, seconds)));
    return { state: 'saved', result: toResult(isRecord(reply) ? reply : {}) };
  } catch (error) {
    const why = messageOf(error);
    if (error instanceof Unanswered) {
      console.warn('[quiz] submit failed for attempt %s: %s', attemptId, why);
      return { state: 'unsure' };
    }
    console.warn('[quiz] submit refused for attempt %s: %s', attemptId, why);
    return { state: 'refused', why };
  }
}
