import { api } from '../../../api/backend';
import type { ExamInfo } from '../../../member-frame/data/agents';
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
import { kept } from '../../../services/kept';
import { messageOf } from '../../../utils/failure';
import { filled, list, number, records, text } from '../../../utils/json';
import { type Reply, told } from '../../../utils/reply';
import { twice } from '../../../utils/twice';

const NO_ANSWER =
  'The exam could not be started. Check your exam status before trying again, in case an attempt was already opened.';
const NO_QUESTIONS =
  'The exam was opened, but its questions did not arrive. Return to it from the exam details: that costs nothing more.';

/** Another exam whose time is still running, or this one with its answers. */
export function runningExam(): ExamAttempt | undefined {
  const held = examAttempt.get();
  return held && examSecondsLeft(held) > 0 ? held : undefined;
}

/** Answers whose reply was lost arrived all the same when the server has judged the attempt. */
export function dropJudged(certificationId: number, exam: ExamInfo): void {
  const judged = exam.attemptCount > 0 && !exam.inProgress;
  const held = examAttempt.get();
  if (judged && held?.certificationId === certificationId && held.handedIn === 'unanswered') {
    clearExamAttempt();
  }
}

/**
 * Has the server open the exam, which takes the fee. An exam that is open already is given again
 * for nothing, so one without an answer is asked for once more while it is still `wanted`. Fails in
 * words.
 */
export async function startExam(
  certificationId: number,
  name: string,
  wanted: () => boolean,
): Promise<void> {
  let asked = 0;
  const ask = () => {
    if (asked && !wanted()) throw new Error(NO_ANSWER);
    asked = Date.now();
    return api.certStart(certificationId);
  };
  const sent = await twice(ask).catch((error: unknown) => {
    throw new Error(messageOf(error) || NO_ANSWER);
  });
  // What other pages say about the balance is from before the fee.
  kept.drop();
  const reply = told(sent, 'Could not start the exam');
  const questions = records(reply.questions).map(
    (sent): ExamQuestion => ({
      id: typeof sent.id === 'number' ? sent.id : text(sent.id),
      text: text(sent.text),
      options: list(sent.options).map((option) => text(option)),
    }),
  );
  if (questions.length === 0) throw new Error(NO_QUESTIONS);
  // Two openings of the page ask twice, and the answers of the one that began must stay.
  if (runningExam()) return;
  // The server's clock runs since it was asked.
  const waited = (Date.now() - asked) / 1000;
  beginExamAttempt({
    attemptId: typeof reply.attempt_id === 'number' ? reply.attempt_id : text(reply.attempt_id),
    certificationId,
    certificationName: text(reply.certification_name) || name,
    questions,
    passingScore: number(filled(reply.passing_score), 80),
    timeLimitSeconds: number(reply.time_limit_seconds) - waited,
  });
}

/**
 * Hands the answers in and gives the server's verdict; only that ends the attempt here. Fails in
 * words. The same attempt can be handed in again: it has one result.
 */
export async function handInExam(attempt: ExamAttempt): Promise<Reply> {
  const { attemptId, handedIn: before } = attempt;
  markHandedIn(attemptId, 'sending');
  let reply: Reply | null;
  try {
    reply = await twice(() => api.certSubmit(attemptId, examSubmission(attempt)));
  } catch {
    markHandedIn(attemptId, 'unanswered');
    throw new Error('Could not reach the server. Your answers are still here — try again.');
  }
  if (reply?.success !== true) markHandedIn(attemptId, reply ? before : 'unanswered');
  const verdict = told(reply, 'The exam could not be submitted.');
  kept.drop();
  if (examAttempt.get()?.attemptId === attemptId) clearExamAttempt();
  return verdict;
}
