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

/** With less than this left, nothing may delay the answers. */
const LAST_SECONDS = 60;

/**
 * Returns the result of an attempt that this phone holds and the server has marked; none while it runs,
 * and none when its time ran out.
 */
function endOf(attempt: ExamAttempt, exam: ExamInfo): ExamOutcome | undefined {
  const { certificationId: certId, questions, handedIn } = attempt;
  // One that was too late has a score of 0.
  const isElsewhere = exam.isClosed && (exam.lastScore || examSecondsLeft(attempt) > LAST_SECONDS);
  if (!isJudged(exam) || !(handedIn || isElsewhere)) return undefined;
  const questionCount = exam.questionCount || questions.length;
  return { certId, ...lastOutcome({ ...exam, questionCount }), elsewhere: !handedIn };
}

/** The same for the attempt that was held when the server was asked; then its answers are dropped. */
export function takeEnd(
  attemptId: ExamAttempt['attemptId'] | undefined,
  exam: ExamInfo,
): ExamOutcome | undefined {
  const held = examAttempt.get();
  // Its own submission tells about one that is being sent.
  if (!held || held.attemptId !== attemptId || held.handedIn === 'sending') return undefined;
  const outcome = endOf(held, exam);
  if (outcome) drop(held);
  return outcome;
}

function drop({ attemptId }: ExamAttempt): void {
  if (examAttempt.get()?.attemptId === attemptId) clearExamAttempt();
  void noteSitting(undefined);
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
  const limit = number(reply.time_limit_seconds);
  beginExamAttempt({
    attemptId: typeof reply.attempt_id === 'number' ? reply.attempt_id : text(reply.attempt_id),
    certificationId,
    certificationName: text(reply.certification_name) || name,
    questions,
    passingScore: number(filled(reply.passing_score), 80),
    timeLimitSeconds: limit > 0 ? limit - waited : Number.POSITIVE_INFINITY,
  });
  return certificationId;
}

/**
 * Submits the answers and returns the server's verdict; only that ends the attempt here. After a lost
 * reply they are submitted again: the attempt is named and marked once, and one that never arrived would
 * lose its fee. A server may also give the verdict on answers from another phone as if it were about
 * these, so it is asked first whether the attempt is still open.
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
  const submit = async (): Promise<ExamOutcome> => {
    const reply = await twice(handIn).catch((error: unknown) => {
      throw new Unanswered(messageOf(error));
    });
    mayBeJudged ||= !reply;
    const isRefused = mayBeJudged && reply?.success !== true;
    return (
      (isRefused && (await judgedBefore({ ...attempt, handedIn: 'unanswered' }))) ||
      outcomeOf(succeededOr(reply, 'The exam could not be submitted.'), attempt)
    );
  };
  try {
    const hasTime = !mayBeJudged && examSecondsLeft(attempt) > LAST_SECONDS;
    const before = hasTime && (await judgedBefore(attempt).catch(() => undefined));
    const outcome = before || (await submit());
    drop(attempt);
    return outcome;
  } catch (error) {
    markHandedIn(attemptId, mayBeJudged ? 'unanswered' : undefined);
    throw error;
  }
}

/** Refused answers may have arrived by a call whose own reply was lost, or from another phone. */
async function judgedBefore(attempt: ExamAttempt): Promise<ExamOutcome | undefined> {
  const exam = await agentRepository.examInfo(attempt.certificationId).catch(() => {
    throw new Unanswered();
  });
  return endOf(attempt, exam);
}
