import { account } from '../api/account';
import { guardPage } from '../platform/pageGuard';
import { Store } from '../utils/store';
import { serverNow } from '../utils/time';

export interface ExamQuestion {
  id: number | string;
  text: string;
  options: readonly string[];
}

/**
 * The exam that the member is taking. Its answers are only here until they are submitted. Questions
 * and options are identified by their index.
 */
export interface ExamAttempt {
  attemptId: number | string;
  certificationId: number;
  certificationName: string;
  questions: readonly ExamQuestion[];
  /** Percent. */
  passingScore: number;
  /**
   * By the server's clock, as the phone's may be corrected during the exam. `Infinity` without a
   * limit.
   */
  deadline: number;
  answers: Readonly<Record<number, number>>;
  flagged: Readonly<Record<number, true>>;
  position: number;
  /**
   * Set while the answers are being submitted, and after a lost reply: the server may have them.
   */
  submission?: 'sending' | 'unconfirmed';
}

type Start = Pick<
  ExamAttempt,
  'attemptId' | 'certificationId' | 'certificationName' | 'questions' | 'passingScore'
> & { timeLimitSeconds: number };

export const examAttempt = new Store<ExamAttempt | undefined>(undefined);
examAttempt.subscribe((held) => guardPage('exam', held !== undefined));

/**
 * The member who is taking the exam. If the session ends, the answers wait for them, and nobody
 * else sees them.
 */
let sitter: number | undefined;
account.onChange((next) => {
  if (next !== undefined && next !== sitter) examAttempt.set(undefined);
});

export function beginExamAttempt({ timeLimitSeconds, ...start }: Start): void {
  sitter = account.uid();
  const deadline = serverNow() + Math.max(0, timeLimitSeconds) * 1000;
  examAttempt.set({ ...start, deadline, answers: {}, flagged: {}, position: 0 });
}

function change(changesTo: (attempt: ExamAttempt) => Partial<ExamAttempt>): void {
  const attempt = examAttempt.get();
  if (attempt) examAttempt.set({ ...attempt, ...changesTo(attempt) });
}

export const setExamAnswer = (question: number, option: number): void =>
  change(({ answers }) => ({ answers: { ...answers, [question]: option } }));

export const toggleExamFlag = (question: number): void =>
  change(({ flagged }) => {
    const { [question]: before, ...others } = flagged;
    return { flagged: before ? others : { ...flagged, [question]: true } };
  });

export const setExamPosition = (position: number): void => change(() => ({ position }));

/** Does nothing if another attempt has been started since. */
export function markSubmission(
  attemptId: ExamAttempt['attemptId'],
  submission: ExamAttempt['submission'],
): void {
  change((held) => (held.attemptId === attemptId ? { submission } : {}));
}

export const clearExamAttempt = (): void => examAttempt.set(undefined);

export const examSecondsLeft = ({ deadline }: ExamAttempt): number =>
  Math.max(0, Math.round((deadline - serverNow()) / 1000));

export const hasLimit = ({ deadline }: ExamAttempt): boolean => Number.isFinite(deadline);

export function examCounts({ questions, answers, flagged }: ExamAttempt) {
  const answered = Object.keys(answers).length;
  return {
    total: questions.length,
    answered,
    unanswered: questions.length - answered,
    flagged: Object.keys(flagged).length,
    /** -1 if all are answered. */
    firstUnanswered: questions.findIndex((_, index) => answers[index] === undefined),
  };
}

/** Returns all questions, also those without an answer, which count as wrong. */
export const examSubmission = ({ questions, answers }: ExamAttempt) =>
  questions.map(({ id }, index) => ({ question_id: id, answer_index: answers[index] ?? -1 }));
