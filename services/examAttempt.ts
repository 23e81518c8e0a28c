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
 * The exam that the member is sitting. Its answers live here alone until they are handed in. By
 * place, both for questions and options, counted from 0.
 */
export interface ExamAttempt {
  attemptId: number | string;
  certificationId: number;
  certificationName: string;
  questions: readonly ExamQuestion[];
  /** Percent. */
  passingScore: number;
  /** By the server's clock: that of the phone may be put right meanwhile. `Infinity` without a limit. */
  deadline: number;
  answers: Readonly<Record<number, number>>;
  flagged: Readonly<Record<number, true>>;
  position: number;
  /** The answers are on their way, or went out without a reply: the server may have them. */
  handedIn?: 'sending' | 'unanswered';
}

type Start = Pick<
  ExamAttempt,
  'attemptId' | 'certificationId' | 'certificationName' | 'questions' | 'passingScore'
> & { timeLimitSeconds: number };

export const examAttempt = new Store<ExamAttempt | undefined>(undefined);
examAttempt.subscribe((held) => guardPage('exam', held !== undefined));

/** A session that ends in the middle of an exam must not cost the answers; the next member's does. */
let sitter: number | undefined;
account.onChange((next) => {
  if (next !== undefined && next !== sitter) examAttempt.set(undefined);
});

export function beginExamAttempt({ timeLimitSeconds, ...start }: Start): void {
  sitter = account.uid();
  const deadline = serverNow() + Math.max(0, timeLimitSeconds) * 1000;
  examAttempt.set({ ...start, deadline, answers: {}, flagged: {}, position: 0 });
}

function change(to: (held: ExamAttempt) => Partial<ExamAttempt>): void {
  const held = examAttempt.get();
  if (held) examAttempt.set({ ...held, ...to(held) });
}

export const setExamAnswer = (question: number, option: number): void =>
  change(({ answers }) => ({ answers: { ...answers, [question]: option } }));

export const toggleExamFlag = (question: number): void =>
  change(({ flagged }) => {
    const { [question]: before, ...others } = flagged;
    return { flagged: before ? others : { ...flagged, [question]: true } };
  });

export const setExamPosition = (position: number): void => change(() => ({ position }));

/** Only of that attempt: another one may stand there by now. */
export function markHandedIn(
  attemptId: ExamAttempt['attemptId'],
  handedIn: ExamAttempt['handedIn'],
): void {
  change((held) => (held.attemptId === attemptId ? { handedIn } : {}));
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
    /** -1 when there is none. */
    firstUnanswered: questions.findIndex((_, place) => answers[place] === undefined),
  };
}

/** Every question is named: a blank counts as wrong. */
export const examSubmission = ({ questions, answers }: ExamAttempt) =>
  questions.map(({ id }, place) => ({ question_id: id, answer_index: answers[place] ?? -1 }));
