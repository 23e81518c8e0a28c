import { account } from '@/api/account';
import { guardPage } from '@/platform/pageGuard';
import { Store } from '@/utils/store';
import { serverNow } from '@/utils/time';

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

type AttemptStart = Pick<
  ExamAttempt,
  'attemptId' | 'certificationId' | 'certificationName' | 'questions' | 'passingScore'
> & { timeLimitSeconds: number };

export const examAttempt = new Store<ExamAttempt | undefined>(undefined);
examAttempt.subscribe((attempt) => guardPage('exam', attempt !== undefined));

/**
 * The member who is taking the exam. If the session ends, the answers wait for them, and nobody
 * else sees them.
 */
let sitterUid: number | undefined;
account.onChange((nextUid) => {
  if (nextUid !== undefined && nextUid !== sitterUid) examAttempt.set(undefined);
});

export function beginExamAttempt({ timeLimitSeconds, ...start }: AttemptStart): void {
  sitterUid = account.uid();
  const deadline = serverNow() + Math.max(0, timeLimitSeconds) * 1000;
  examAttempt.set({ ...start, deadline, answers: {}, flagged: {}, position: 0 });
}

function changeAttempt(changesFor: (attempt: ExamAttempt) => Partial<ExamAttempt>): void {
  const attempt = examAttempt.get();
  if (attempt) examAttempt.set({ ...attempt, ...changesFor(attempt) });
}

export const setExamAnswer = (questionIndex: number, optionIndex: number): void =>
  changeAttempt(({ answers }) => ({ answers: { ...answers, [questionIndex]: optionIndex } }));

export const toggleExamFlag = (questionIndex: number): void =>
  changeAttempt(({ flagged }) => {
    const { [questionIndex]: wasFlagged, ...others } = flagged;
    return { flagged: wasFlagged ? others : { ...flagged, [questionIndex]: true } };
  });

export const setExamPosition = (position: number): void => changeAttempt(() => ({ position }));

/** Does nothing if another attempt has been started since. */
export function markSubmission(
  attemptId: ExamAttempt['attemptId'],
  submission: ExamAttempt['submission'],
): void {
  changeAttempt((attempt) => (attempt.attemptId === attemptId ? { submission } : {}));
}

export const clearExamAttempt = (): void => examAttempt.set(undefined);

export const examSecondsLeft = ({ deadline }: ExamAttempt): number =>
  Math.max(0, Math.round((deadline - serverNow()) / 1000));

export const hasTimeLimit = ({ deadline }: ExamAttempt): boolean => Number.isFinite(deadline);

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
