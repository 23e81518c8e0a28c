import { api } from '@/api/backend';
import { agentRepository, type ExamInfo } from '@/member-frame/data/agents';
import { findStoredSitting, type Sitting, storeSitting } from '@/member-frame/data/sittings';
import { lastOutcome, outcomeOf } from '@/screens/exams/review/outcome';
import {
  beginExamAttempt,
  clearExamAttempt,
  type ExamAttempt,
  type ExamQuestion,
  examAttempt,
  examSecondsLeft,
  examSubmission,
  markSubmission,
} from '@/services/examAttempt';
import { messageOf, NoReply, Unconfirmed } from '@/utils/failure';
import { firstFilled, list, number, records, text, toSentId } from '@/utils/json';
import { refusalOf, requireSuccessOr } from '@/utils/reply';
import { retryOnce } from '@/utils/retryOnce';
import type { ExamOutcome } from '@/utils/routes/exams';

/**
 * The name of the `once` action that starts an exam. All exams share it, so only one can start at a
 * time.
 */
export const START_ACTION = 'exam';

const NO_QUESTIONS =
  'The exam was opened, but its questions did not arrive. Open it again from the exam details. You won’t pay again.';

/** Returns the attempt on this phone, of any exam, unless its time is up. */
export function runningExam(): ExamAttempt | undefined {
  const attempt = examAttempt.get();
  return attempt && examSecondsLeft(attempt) > 0 ? attempt : undefined;
}

/** With less time left than this, send the answers without checking anything first. */
const LAST_SECONDS = 60;

/**
 * Returns the result of an attempt if it was submitted, from this phone or another. Undefined while
 * the attempt is open, and if its time ran out.
 */
function submittedOutcomeOf(attempt: ExamAttempt, exam: ExamInfo): ExamOutcome | undefined {
  const { certificationId: certId, questions, submission } = attempt;
  // An attempt whose time ran out has a score of 0.
  const isSubmitted = submission || exam.lastScore || examSecondsLeft(attempt) > LAST_SECONDS;
  if (!exam.isClosed || exam.attemptCount === 0 || !isSubmitted) return undefined;
  const questionCount = exam.questionCount || questions.length;
  return { certId, ...lastOutcome({ ...exam, questionCount }), elsewhere: !submission };
}

/**
 * Returns the same as `submittedOutcomeOf` for the attempt on this phone, and then deletes its
 * answers. `attemptId` is the attempt that was on the phone when `exam` was requested.
 */
export function closeIfSubmitted(
  attemptId: ExamAttempt['attemptId'] | undefined,
  exam: ExamInfo,
): ExamOutcome | undefined {
  const attempt = examAttempt.get();
  // While answers are being sent, `submitExam` handles the result.
  if (!attempt || attempt.attemptId !== attemptId || attempt.submission === 'sending')
    return undefined;
  const outcome = submittedOutcomeOf(attempt, exam);
  if (outcome) closeAttempt(attempt);
  return outcome;
}

function closeAttempt({ attemptId }: ExamAttempt): void {
  if (examAttempt.get()?.attemptId === attemptId) clearExamAttempt();
  void storeSitting(undefined);
}

/**
 * Starts the exam, for which the server takes the fee. For an open attempt it sends the questions
 * again and takes nothing. Returns the exam's id.
 */
export async function startExam(exam: Sitting): Promise<number> {
  const { certificationId, name } = exam;
  const previousSitting = findStoredSitting();
  void storeSitting(exam);
  const requestedAt = Date.now();
  const data = await api.certStart(certificationId).catch((error: unknown) => {
    // The request has a short timeout, so the exam may have been started anyway.
    throw error instanceof NoReply ? new Unconfirmed(messageOf(error)) : error;
  });
  // If this exam is refused, the one noted before may still be running.
  if (refusalOf(data) !== undefined) void storeSitting(previousSitting);
  const reply = requireSuccessOr(data, 'Could not start the exam');
  const questions = records(reply.questions).map(
    (question): ExamQuestion => ({
      id: toSentId(question.id),
      text: text(question.text),
      options: list(question.options).map((option) => text(option)),
    }),
  );
  if (questions.length === 0) throw new Error(NO_QUESTIONS);
  // After a lost reply this can run twice. Answers given since the first time must stay.
  if (runningExam()) return certificationId;
  // The server may have started the clock as soon as the request was sent.
  const waitedSeconds = (Date.now() - requestedAt) / 1000;
  const limitSeconds = number(reply.time_limit_seconds);
  beginExamAttempt({
    attemptId: toSentId(reply.attempt_id),
    certificationId,
    certificationName: text(reply.certification_name) || name,
    questions,
    passingScore: number(firstFilled(reply.passing_score), 80),
    timeLimitSeconds: limitSeconds ? limitSeconds - waitedSeconds : Number.POSITIVE_INFINITY,
  });
  return certificationId;
}

/**
 * Submits the answers and returns the server's verdict. Without one, the attempt stays on the
 * phone. After a lost reply the answers are sent again: the server marks each attempt only once,
 * and if they never arrived, the fee would be lost. First checks that the attempt is still open: if
 * it was submitted on another phone, the server may reply with that result, as if it were about
 * these answers.
 */
export async function submitExam(attemptId: ExamAttempt['attemptId']): Promise<ExamOutcome> {
  const attempt = examAttempt.get();
  if (attempt?.attemptId !== attemptId) throw new Error('This attempt has already been submitted.');
  let mayBeJudged = attempt.submission !== undefined;
  markSubmission(attemptId, 'sending');
  const sendAnswers = () =>
    api.certSubmit(attemptId, examSubmission(attempt)).catch((error: unknown) => {
      mayBeJudged = true;
      throw error;
    });
  const submit = async (): Promise<ExamOutcome> => {
    const reply = await retryOnce(sendAnswers).catch((error: unknown) => {
      throw new Unconfirmed(messageOf(error));
    });
    mayBeJudged ||= refusalOf(reply) === undefined;
    const earlierOutcome =
      mayBeJudged &&
      reply?.success !== true &&
      (await readEarlierOutcome({ ...attempt, submission: 'unconfirmed' }));
    return (
      earlierOutcome ||
      outcomeOf(requireSuccessOr(reply, 'The exam could not be submitted.'), attempt)
    );
  };
  try {
    const hasTime = !mayBeJudged && examSecondsLeft(attempt) > LAST_SECONDS;
    const earlierOutcome = hasTime && (await readEarlierOutcome(attempt).catch(() => undefined));
    const outcome = earlierOutcome || (await submit());
    closeAttempt(attempt);
    return outcome;
  } catch (error) {
    markSubmission(attemptId, mayBeJudged ? 'unconfirmed' : undefined);
    throw error;
  }
}

/**
 * Returns the result if the attempt was already submitted: by a request without a reply, or on
 * another phone.
 */
async function readEarlierOutcome(attempt: ExamAttempt): Promise<ExamOutcome | undefined> {
  const exam = await agentRepository.examInfo(attempt.certificationId).catch(() => {
    throw new Unconfirmed();
  });
  return submittedOutcomeOf(attempt, exam);
}
