import { api } from '../../../api/backend';
import { agentRepository, type ExamInfo } from '../../../member-frame/data/agents';
import { notedSitting, noteSitting, type Sitting } from '../../../member-frame/data/sittings';
import {
  beginExamAttempt,
  clearExamAttempt,
  type ExamAttempt,
  type ExamQuestion,
  examAttempt,
  examSecondsLeft,
  examSubmission,
  markHandedIn,
} from '../../../services/examAttempt';
import { messageOf, Unanswered } from '../../../utils/failure';
import { filled, list, number, records, text } from '../../../utils/json';
import { refusalOf, succeededOr } from '../../../utils/reply';
import type { ExamOutcome } from '../../../utils/routes/exams';
import { twice } from '../../../utils/twice';
import { lastOutcome, outcomeOf } from '../review/outcome';

/** By this name one exam starts at a time. */
export const STARTING = 'exam';

const NO_QUESTIONS =
  'The exam was opened, but its questions did not arrive. Return to it from the exam details: that costs nothing more.';

/** Another exam whose time is still running, or this one with its answers. */
export function runningExam(): ExamAttempt | undefined {
  const held = examAttempt.get();
  return held && examSecondsLeft(held) > 0 ? held : undefined;
}

const isJudged = ({ attemptCount, inProgress }: ExamInfo): boolean =>
  attemptCount > 0 && !inProgress;

/** Answers whose reply was lost arrived all the same when the server has judged the attempt. */
export function dropJudged(certificationId: number, exam: ExamInfo): void {
  const held = examAttempt.get();
  if (
    isJudged(exam) &&
    held?.certificationId === certificationId &&
    held.handedIn === 'unanswered'
  ) {
    clearExamAttempt();
  }
}

/**
 * Has the server open the exam, which takes the fee; one that is open already it gives again for
 * nothing. Tells which one.
 */
export async function startExam(exam: Sitting): Promise<number> {
  const { certificationId, name } = exam;
  const before = notedSitting();
  void noteSitting(exam);
  const askedAt = Date.now();
  const sent = await api.certStart(certificationId).catch((error: unknown) => {
    // It is given up soon, and may have been started all the same.
    throw error instanceof Unanswered ? new Unanswered(messageOf(error)) : error;
  });
  // Another one may still be running.
  if (refusalOf(sent) !== undefined) void noteSitting(before);
  const reply = succeededOr(sent, 'Could not start the exam');
  const questions = records(reply.questions).map(
    (sent): ExamQuestion => ({
      id: typeof sent.id === 'number' ? sent.id : text(sent.id),
      text: text(sent.text),
      options: list(sent.options).map((option) => text(option)),
    }),
  );
  if (questions.length === 0) throw new Error(NO_QUESTIONS);
  // The search for a lost start may ask a second time, and the answers that are given must stay.
  if (runningExam()) return certificationId;
  // The server's clock runs since it was asked.
  const waited = (Date.now() - askedAt) / 1000;
  beginExamAttempt({
    attemptId: typeof reply.attempt_id === 'number' ? reply.attempt_id : text(reply.attempt_id),
    certificationId,
    certificationName: text(reply.certification_name) || name,
    questions,
    passingScore: number(filled(reply.passing_score), 80),
    timeLimitSeconds: number(reply.time_limit_seconds) - waited,
  });
  return certificationId;
}

/**
 * Hands the answers in and gives the server's verdict; only that ends the attempt here. After a lost
 * answer they are handed in again: the attempt is named and judged once, and one that never arrived
 * would lose its fee.
 */
export async function handInExam(attemptId: ExamAttempt['attemptId']): Promise<ExamOutcome> {
  const attempt = examAttempt.get();
  if (attempt?.attemptId !== attemptId) throw new Error('This attempt has already been submitted.');
  let mayBeJudged = attempt.handedIn !== undefined;
  markHandedIn(attemptId, 'sending');
  const handIn = () =>
    api.certSubmit(attemptId, examSubmission(attempt)).catch((error: unknown) => {
      mayBeJudged = true;
      throw error;
    });
  try {
    const reply = await twice(handIn).catch((error: unknown) => {
      throw new Unanswered(messageOf(error));
    });
    mayBeJudged ||= !reply;
    const outcome =
      (mayBeJudged && reply?.success !== true && (await judgedBefore(attempt))) ||
      outcomeOf(succeededOr(reply, 'The exam could not be submitted.'), attempt);
    if (examAttempt.get()?.attemptId === attemptId) clearExamAttempt();
    void noteSitting(undefined);
    return outcome;
  } catch (error) {
    markHandedIn(attemptId, mayBeJudged ? 'unanswered' : undefined);
    throw error;
  }
}

/** Refused answers may have arrived by a call whose own answer was lost. */
async function judgedBefore({ certificationId }: ExamAttempt): Promise<ExamOutcome | undefined> {
  const exam = await agentRepository.examInfo(certificationId).catch(() => {
    throw new Unanswered();
  });
  return isJudged(exam) ? { certId: certificationId, ...lastOutcome(exam) } : undefined;
}
