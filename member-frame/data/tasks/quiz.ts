import { api } from '@/api/backend';
import { flag, maybeNumberFrom, numberFrom, numberOr, recordOf, textFrom } from '@/api/fields';
import { CONNECTION_LOST } from '@/api/request';
import type { Once } from '@/member-frame/kit/once';
import { UnfinishedItems } from '@/services/unfinishedItems';
import { Unconfirmed } from '@/utils/failure';
import { isRecord, record, records, text, type Wire } from '@/utils/json';
import { pluralize } from '@/utils/pluralize';
import { Refused } from '@/utils/reply';
import type { Navigate } from '@/utils/routes';
import { readParticipation } from './mine';

const toTaskOption = recordOf({ id: ({ id }) => id, text: textFrom(['text', 'label']) });

const toTaskQuestion = recordOf({
  id: ({ id }) => id,
  text: textFrom(['text', 'question']),
  answers: ({ answers, options }) => records(answers ?? options).map(toTaskOption),
});

export type TaskQuestion = ReturnType<typeof toTaskQuestion>;

/** An attempt at the quiz of a task. The member has paid the fee, so it must not get lost. */
export interface TaskAttempt {
  taskId: number;
  attemptId: unknown;
  questions: TaskQuestion[];
}

/**
 * Paid quizzes that no page has shown yet, by task id. Without them, the member would have to apply
 * and pay again. A quiz is removed when a page shows it, as members who leave it then give it up.
 */
export const waitingQuizzes = new UnfinishedItems<TaskAttempt>('task quiz');

/**
 * Returns the questions in the reply to an application, or `undefined` if the member got a place
 * without a quiz.
 */
function questionsIn(reply: Wire): TaskQuestion[] | undefined {
  const quiz = isRecord(reply.quiz) ? reply.quiz : undefined;
  const data = quiz?.questions ?? reply.questions;
  return quiz || data ? records(data).map(toTaskQuestion) : undefined;
}

interface ApplicationResult {
  attempt?: TaskAttempt;
  /** The member has a place without a quiz. */
  isQualified: boolean;
  message: string;
}

/** Applies for a task and pays the fee. Calling it again may cost another fee. */
export async function applyForTask(taskId: number): Promise<ApplicationResult> {
  const reply: Wire = record(await api.applyToTask(taskId));
  const { success, auto_qualified, error_code, error } = reply;
  // If the reply says nothing, the fee may have been paid.
  if (!(success || auto_qualified || error_code || error || 'success' in reply)) {
    throw new Unconfirmed();
  }
  if (!success && !auto_qualified) throw new Refused(text(error_code), text(error));
  const questions = questionsIn(reply);
  const attempt = questions && { taskId, attemptId: reply.attempt_id || 0, questions };
  if (attempt?.questions.length) void waitingQuizzes.store(taskId, attempt);
  const isQualified = Boolean(auto_qualified);
  return { attempt, isQualified, message: text(isQualified ? reply.message : error) };
}

/** Shown next to every button that applies again. */
export const MAY_BE_PAID =
  'You may have paid already. If you apply again, you may pay the fee twice.';

/** Applies for a task only once, no matter from which page. */
export const applicationOnce = (
  taskId: number,
  name: string,
  go: Navigate,
): Once<[taskId: number], ApplicationResult> => ({
  name: `task ${taskId}`,
  describe: () => [`your application for ${quoteTask(name)}`, 'sent'],
  // A member with a place needed no quiz. If there is a quiz, its questions were lost with the
  // reply.
  check: async () => {
    const participation = await readParticipation(taskId);
    return participation && participation.shownState !== 'qualifying'
      ? { isQualified: true, message: '' }
      : undefined;
  },
  retryHint: 'Check “My tasks” before you apply again.',
  awayButton: { title: 'See the task', openPage: () => go('task-detail', { taskId }) },
});

/** The name is empty if a lost request is looked up before the page has loaded its task. */
const quoteTask = (task: string): string => (task ? `“${task}”` : 'this task');

/** Shown before the member pays the fee, and before they leave the quiz. */
export const quitWarning = (fee: number): string =>
  `If you leave the quiz, you can’t come back to it${fee > 0 ? `, and you lose the ${pluralize(fee, 'diamond')}` : ''}.`;

export interface TaskAnswer {
  question_id: unknown;
  answer_id: unknown;
}

/** The member's answers in an attempt. */
interface TaskQuizEnd {
  attemptId: unknown;
  taskId: number;
  answers: TaskAnswer[];
  /** How many questions the quiz had. */
  questions: number;
}

const toVerdict = recordOf({
  /** The server said whether the member passed. If it didn't, the score decides. */
  isJudged: ({ passed }) => typeof passed === 'boolean',
  passed: ({ success, passed }) => Boolean(success && passed),
  /** Undefined if only the outcome is known. */
  score: maybeNumberFrom('score'),
  total: numberFrom('total'),
  queued: flag('queued'),
  position: numberOr('queue_position', 1),
  error: textFrom('error'),
});

export type TaskVerdict = ReturnType<typeof toVerdict> & Pick<TaskQuizEnd, 'questions'>;

const toTaskQueueStatus = recordOf({
  queued: flag('queued'),
  position: numberFrom('queue_position'),
  total: numberFrom('queue_total'),
  isActive: ({ enrolled, state }) => Boolean(enrolled) && state === 'active',
});

export type TaskQueueStatus = ReturnType<typeof toTaskQueueStatus>;

/** Submits a quiz and returns the verdict. Each attempt is marked only once. */
export async function judgeQuiz(end: TaskQuizEnd): Promise<TaskVerdict> {
  const { taskId, attemptId, answers, questions } = end;
  const reply = await api.call('/api/tasks/quiz-complete', {
    task_id: taskId,
    attempt_id: attemptId,
    answers,
  });
  // A reply without a verdict counts as lost: the fee is paid, and the answers can be sent again.
  if (!['success', 'passed', 'error'].some((name) => name in record(reply))) {
    throw new Unconfirmed(CONNECTION_LOST);
  }
  const verdict = toVerdict(reply);
  if (verdict.isJudged || !verdict.error) return { ...verdict, questions };
  // The answers may have arrived with an earlier call whose reply was lost.
  const earlierVerdict = await findVerdict(end).catch(() => {
    throw new Unconfirmed(CONNECTION_LOST);
  });
  if (earlierVerdict) return earlierVerdict;
  throw new Refused('', verdict.error);
}

/** Finds the verdict if its reply was lost. Members who passed have a place or are in the queue. */
async function findVerdict({ taskId, questions }: TaskQuizEnd): Promise<TaskVerdict | undefined> {
  const state = (await readParticipation(taskId))?.shownState;
  if (state === undefined || state === 'qualifying') return undefined;
  return { ...toVerdict({ success: true, passed: true, queued: state === 'queued' }), questions };
}

/** Submits a quiz only once, no matter from which page. */
export const taskQuizOnce = (
  taskId: number,
  name: string,
  go: Navigate,
): Once<[end: TaskQuizEnd], TaskVerdict> => ({
  name: `answers for task ${taskId}`,
  describe: () => [`the quiz for ${quoteTask(name)}`, 'submitted'],
  check: findVerdict,
  awayButton: { title: 'See the task', openPage: () => go('task-detail', { taskId }) },
});

export const readQueueStatus = async (taskId: number): Promise<TaskQueueStatus> =>
  toTaskQueueStatus(await api.read('/api/tasks/queue-status', { task_id: taskId }));
