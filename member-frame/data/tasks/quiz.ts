import { api } from '../../../api/backend';
import { count, countOr, flag, maybeCount, recordOf, words } from '../../../api/fields';
import { CONNECTION_LOST } from '../../../api/request';
import { Holding } from '../../../services/holding';
import { counting } from '../../../utils/counting';
import { Unanswered } from '../../../utils/failure';
import { isRecord, record, records, text, type Wire } from '../../../utils/json';
import { Refused } from '../../../utils/reply';
import type { Navigate } from '../../../utils/routes';
import type { Once } from '../../kit/once';
import { readPlace } from './mine';

const option = recordOf({ id: ({ id }) => id, text: words(['text', 'label']) });

const question = recordOf({
  id: ({ id }) => id,
  text: words(['text', 'question']),
  answers: ({ answers, options }) => records(answers ?? options).map(option),
});

export type TaskQuestion = ReturnType<typeof question>;

/** An attempt at the quiz of a task. Its fee is paid: it must not get lost. */
export interface TaskAttempt {
  taskId: number;
  attemptId: unknown;
  questions: TaskQuestion[];
}

/**
 * Those that came after their page was left, by task: another application would take another fee. One
 * that shows is dropped: who leaves it now gives it up.
 */
export const waitingQuizzes = new Holding<TaskAttempt>('task quiz');

/** The questions of an apply reply; none when the member got in without a quiz. */
function questionsIn(reply: Wire): TaskQuestion[] | undefined {
  const quiz = isRecord(reply.quiz) ? reply.quiz : undefined;
  const sent = quiz?.questions ?? reply.questions;
  return quiz || sent ? records(sent).map(question) : undefined;
}

/** What an application led to: a quiz, or a place at once. */
interface TaskEntry {
  attempt?: TaskAttempt;
  message: string;
}

/** Pays the fee. Done again, it may cost it once more. */
export async function applyTo(taskId: number): Promise<TaskEntry> {
  const reply: Wire = record(await api.applyToTask(taskId));
  const { success, auto_qualified, error_code, error } = reply;
  // An answer that says nothing may stand for a fee that is paid.
  if (!(success || auto_qualified || error_code || error || 'success' in reply)) {
    throw new Unanswered();
  }
  if (!success && !auto_qualified) throw new Refused(text(error_code), text(error));
  const questions = questionsIn(reply);
  const attempt = questions && { taskId, attemptId: reply.attempt_id || 0, questions };
  if (attempt?.questions.length) void waitingQuizzes.hold(taskId, attempt);
  return { attempt, message: text(reply.message) };
}

/** Stands beside every way to apply again. */
export const MAY_BE_PAID =
  'You may have paid already. If you apply again, you may pay the fee twice.';

/** Applied for once, from whatever page. */
export const taskEntry = (
  taskId: number,
  name: string,
  go: Navigate,
): Once<[taskId: number], TaskEntry> => ({
  name: `task ${taskId}`,
  told: () => [`your application for ${named(name)}`, 'made'],
  // Of a quiz that was begun the questions are lost; without one the member is in.
  ask: async () => {
    const place = await readPlace(taskId);
    return place && place.labelled !== 'qualifying' ? { message: '' } : undefined;
  },
  again: 'See “My tasks” before you apply again.',
  open: { title: 'See the task', lead: () => go('task-detail', { taskId }) },
});

/** What got lost may be found before the page knows its task. */
const named = (task: string): string => (task ? `“${task}”` : 'this task');

/** Said before the fee is paid, and before the quiz is left. */
export const givesUp = (fee: number): string =>
  `Leaving gives up this quiz${fee > 0 ? ` and the ${counting(fee, 'diamond')}` : ''}.`;

export interface TaskAnswer {
  question_id: unknown;
  answer_id: unknown;
}

/** All that a member answered in an attempt. */
interface TaskQuizEnd {
  attemptId: unknown;
  taskId: number;
  answers: TaskAnswer[];
  /** How many were asked. */
  questions: number;
}

const toVerdict = recordOf({
  /** Whether the server said who passed; else the score has to tell. */
  isJudged: ({ passed }) => typeof passed === 'boolean',
  passed: ({ success, passed }) => Boolean(success && passed),
  /** None where only the outcome is known. */
  score: maybeCount('score'),
  total: count('total'),
  queued: flag('queued'),
  position: countOr('queue_position', 1),
  error: words('error'),
});

export type TaskVerdict = ReturnType<typeof toVerdict> & Pick<TaskQuizEnd, 'questions'>;

const toTaskQueueStatus = recordOf({
  queued: flag('queued'),
  position: count('queue_position'),
  total: count('queue_total'),
  isActive: ({ enrolled, state }) => Boolean(enrolled) && state === 'active',
});

export type TaskQueueStatus = ReturnType<typeof toTaskQueueStatus>;

/** Hands in a quiz, which is judged once. */
export async function judgeQuiz(end: TaskQuizEnd): Promise<TaskVerdict> {
  const { taskId, attemptId, answers, questions } = end;
  const reply = await api.call('/api/tasks/quiz-complete', {
    task_id: taskId,
    attempt_id: attemptId,
    answers,
  });
  // A verdict has to be told: the fee is paid, and the answers can be sent again.
  if (!['success', 'passed', 'error'].some((name) => name in record(reply))) {
    throw new Unanswered(CONNECTION_LOST);
  }
  const verdict = toVerdict(reply);
  if (verdict.isJudged || !verdict.error) return { ...verdict, questions };
  // They may have arrived by a call whose answer was lost.
  const before = await findVerdict(end).catch(() => {
    throw new Unanswered(CONNECTION_LOST);
  });
  if (before) return before;
  throw new Refused('', `${verdict.error}\n\nYou have no place on this task.`);
}

/** What became of answers whose verdict got lost: whoever passed is in, or waits for a place. */
async function findVerdict({ taskId, questions }: TaskQuizEnd): Promise<TaskVerdict | undefined> {
  const state = (await readPlace(taskId))?.labelled;
  if (state === undefined || state === 'qualifying') return undefined;
  return { ...toVerdict({ success: true, passed: true, queued: state === 'queued' }), questions };
}

/** A quiz is handed in once, from whatever page. */
export const taskQuizOnce = (
  taskId: number,
  name: string,
  go: Navigate,
): Once<[end: TaskQuizEnd], TaskVerdict> => ({
  name: `answers for task ${taskId}`,
  told: () => [`the quiz of ${named(name)}`, 'submitted'],
  ask: findVerdict,
  open: { title: 'See the task', lead: () => go('task-detail', { taskId }) },
});

export const readQueueStatus = async (taskId: number): Promise<TaskQueueStatus> =>
  toTaskQueueStatus(await api.read('/api/tasks/queue-status', { task_id: taskId }));
