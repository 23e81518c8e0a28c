import { account } from '@/api/account';
import { api } from '@/api/backend';
import {
  flag,
  listOf,
  maybeNumberFrom,
  maybeTextFrom,
  numberFrom,
  recordOf,
  textFrom,
} from '@/api/fields';
import type { Id } from '@/api/methods/route';
import { readStored, writeStored } from '@/services/stored';
import { firstPresent, list, number, record, records, text, type Wire } from '@/utils/json';
import { Refused, refusalOf } from '@/utils/reply';
import { unwrap } from './unwrap';

export type DiamondQuiz = ReturnType<typeof toDiamondQuiz>;
export type DiamondQuizStats = ReturnType<typeof toDiamondQuizStats>;

export const toDiamondQuiz = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  category: textFrom('category'),
  questionCount: numberFrom('question_count', 10),
  diamondsPerCorrect: numberFrom('diamonds_per_correct', 1),
  description: maybeTextFrom('description'),
  icon: maybeTextFrom('icon'),
  plays: numberFrom('plays'),
  played: flag('played'),
});

const toDiamondQuizStats = recordOf({
  attempted: numberFrom('attempted'),
  correctAnswers: numberFrom('correct_answers'),
  diamondsEarned: numberFrom('diamonds_earned'),
  dailyCap: numberFrom('daily_cap'),
  earnedToday: numberFrom('earned_today'),
});

const KEY = 'v1_quiz_attempt';
const RESUMED_FOR_MS = 6 * 3_600_000;
const NOT_FOUND = 'attempt_not_found';
/** Refuses the request, not the answers: the server accepts them a minute later. */
const TOO_OFTEN = 'rate_limit_exceeded';

export interface QuizQuestion {
  id: number;
  text: string;
  choices: { id: string; text: string }[];
  /** From 1. */
  index: number;
  total: number;
}

export interface DiamondQuizResult {
  score: number;
  total: number;
  diamondsAwarded: number;
  newBalance: number;
  /** The daily limit, if it reduced the award. */
  cappedAt?: number;
  secondsTaken: number;
  quizName?: string;
}

interface DiamondQuizAttempt {
  attemptId: Id;
  /** The member who started the attempt. Nobody else can continue it. */
  owner: number | undefined;
  quizId: number;
  quizName: string;
  questions: Wire[];
  /**
   * The ids of the answers by question, in the order in which the questions were first answered.
   */
  chosen: Map<number, number>;
  startedAt: number;
  /** The attempt was submitted, but there was no reply. */
  isSent?: boolean;
}

const quizzesOf = listOf('quizzes', toDiamondQuiz);

const dailyCapIn = maybeNumberFrom('daily_cap');

const runningAttempts = new Map<Id, DiamondQuizAttempt>();

account.onChange(() => runningAttempts.clear());

function questionAt(attempt: DiamondQuizAttempt, index: number): QuizQuestion | undefined {
  const question = attempt.questions[index];
  if (!question) return undefined;
  return {
    id: number(question.id),
    text: text(question.text),
    choices: records(question.answers).map((answer) => ({
      id: text(answer.id),
      text: text(answer.text),
    })),
    index: index + 1,
    total: attempt.questions.length,
  };
}

/**
 * Returns the index of the first unanswered question, or of the last question if all are answered.
 */
function findOpenIndex({ questions, chosen }: DiamondQuizAttempt): number {
  const openIndex = questions.findIndex(({ id }) => !chosen.has(number(id)));
  return openIndex < 0 ? questions.length - 1 : openIndex;
}

/** Saves the latest attempt on the phone. If that fails, it is kept until the app closes. */
const storeAttempt = (attempt: DiamondQuizAttempt): Promise<void> =>
  writeStored(KEY, { ...attempt, chosen: [...attempt.chosen] });

async function readAttempt(): Promise<DiamondQuizAttempt | undefined> {
  const stored = await readStored(KEY);
  if (!stored.attemptId || !Array.isArray(stored.questions)) return undefined;
  if (stored.owner !== account.uid()) return undefined;
  return {
    attemptId: stored.attemptId as Id,
    owner: account.uid(),
    quizId: number(stored.quizId),
    quizName: text(stored.quizName),
    questions: records(stored.questions),
    chosen: new Map(
      list(stored.chosen).map((pair) => [number(list(pair)[0]), number(list(pair)[1])]),
    ),
    startedAt: number(stored.startedAt),
    isSent: stored.isSent === true,
  };
}

async function findAttempt(attemptId: Id): Promise<DiamondQuizAttempt> {
  const runningAttempt = runningAttempts.get(attemptId);
  if (runningAttempt) return runningAttempt;
  const stored = await readAttempt();
  if (stored?.attemptId !== attemptId) throw new Error(NOT_FOUND);
  runningAttempts.set(attemptId, stored);
  return stored;
}

const isStored = async (attemptId: Id) => (await readAttempt())?.attemptId === attemptId;

async function forgetAttempt(attemptId: Id): Promise<void> {
  runningAttempts.delete(attemptId);
  if (await isStored(attemptId)) await writeStored(KEY, undefined);
}

/** Deletes the stored attempt when the member's account is deleted. */
export async function forgetDiamondQuiz(): Promise<void> {
  const owner = account.lastUid();
  if ((await readStored(KEY)).owner === owner) await writeStored(KEY, undefined);
}

function openAttempt(attempt: DiamondQuizAttempt) {
  const question = questionAt(attempt, findOpenIndex(attempt));
  if (!question) throw new Error('no_questions');
  runningAttempts.set(attempt.attemptId, attempt);
  return { attemptId: attempt.attemptId, question };
}

export const quizRepository = {
  list: async () => quizzesOf(unwrap(await api.communityQuizList())),
  stats: async () => toDiamondQuizStats(unwrap(await api.communityQuizStats())),

  /** Continues the stored attempt, or starts a new one on the server. */
  async start(quizId: number) {
    const stored = await readAttempt();
    const isSameQuiz = stored?.quizId === quizId && stored.questions.length > 0;
    if (isSameQuiz && Date.now() - stored.startedAt < RESUMED_FOR_MS) return openAttempt(stored);
    const reply = unwrap(await api.communityQuizStart(quizId));
    const attempt: DiamondQuizAttempt = {
      attemptId: reply.attempt_id as Id,
      owner: account.uid(),
      quizId,
      quizName: text(reply.category),
      questions: records(reply.questions),
      chosen: new Map(),
      startedAt: Date.now(),
    };
    const firstStep = openAttempt(attempt);
    await storeAttempt(attempt);
    return firstStep;
  },

  /** Saves an answer on the phone, and returns the next question or `undefined` after the last. */
  async answer(attemptId: Id, questionId: number, choiceId: string) {
    const attempt = await findAttempt(attemptId);
    attempt.chosen.set(questionId, Number(choiceId));
    await storeAttempt(attempt);
    const answeredIndex = attempt.questions.findIndex(({ id }) => number(id) === questionId);
    return questionAt(attempt, answeredIndex + 1);
  },

  /** Submits all answers. They stay on the phone until the server has marked them. */
  async complete(attemptId: Id): Promise<DiamondQuizResult> {
    const attempt = await findAttempt(attemptId);
    const answers = attempt.questions.flatMap(({ id }) => {
      const answer = attempt.chosen.get(number(id));
      return answer === undefined ? [] : [{ question_id: number(id), answer_id: answer }];
    });
    const { isSent = false } = attempt;
    const storeIsSent = async (isNowSent: boolean) => {
      attempt.isSent = isNowSent;
      // Another quiz may have been started since.
      if (await isStored(attemptId)) await storeAttempt(attempt);
    };
    await storeIsSent(true);
    const response = await api.communityQuizSubmit(attemptId, answers);
    if (refusalOf(response) !== undefined) {
      const { error } = record(response);
      const mayBeJudged = isSent && error !== TOO_OFTEN;
      // Otherwise, the member would get an attempt that the server refuses, for up to six hours.
      if (mayBeJudged || error === NOT_FOUND) await forgetAttempt(attemptId);
      else await storeIsSent(isSent);
      if (mayBeJudged) throw new Refused('maybe_judged', 'maybe_judged');
    }
    const reply = unwrap(response);
    const secondsTaken = Math.round((Date.now() - attempt.startedAt) / 1000);
    await forgetAttempt(attemptId);
    return {
      score: number(reply.correct),
      total: number(firstPresent(reply.total, attempt.questions.length)),
      diamondsAwarded: number(reply.diamonds_awarded),
      newBalance: number(reply.new_balance),
      cappedAt: reply.capped ? dailyCapIn(reply) : undefined,
      secondsTaken,
      quizName: attempt.quizName || undefined,
    };
  },
};
