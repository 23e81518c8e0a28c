/*
 * Builds the `ExamOutcome` that the result page reads, from one of three sources: the reply to a
 * submission, the last attempt in the exam's status, or the pass that is held. The last two know
 * only a percentage, so they share `scoredOutcome`, which works out the number of correct answers.
 */
import type { ExamInfo } from '@/member-frame/data/agents';
import type { ExamAttempt } from '@/services/examAttempt';
import { list, maybeNumber, text } from '@/utils/json';
import type { Reply } from '@/utils/reply';
import type { ExamOutcome } from '@/utils/routes/exams';

/**
 * Reverses a percentage into whole answers: 67% of 12 is 8.04, so 8.
 */
const correctCountOf = (pct: number, total: number): number => Math.round((pct / 100) * total);

/**
 * Returns the server's verdict for the result page. Missing figures come from the attempt itself.
 */
export function outcomeOf(reply: Reply, attempt: ExamAttempt): ExamOutcome {
  // `||` makes a total of 0 fall back to the attempt's question count too, and the pass mark below
  // does the same. The score uses `??` instead, because 0 correct is a real result that must be
  // kept.
  const total = maybeNumber(reply.total) || attempt.questions.length;
  // If the reply has no score, this stands in for it. The `&&` below lets 0 through as a score of
  // 0, and leaves the score undefined when the percentage is missing as well.
  const scorePct = maybeNumber(reply.score_pct);
  return {
    certId: attempt.certificationId,
    certificationName: attempt.certificationName,
    passed: Boolean(reply.passed),
    score: maybeNumber(reply.score) ?? (scorePct && correctCountOf(scorePct, total)),
    total,
    scorePct,
    passingScore: maybeNumber(reply.passing_score) || attempt.passingScore,
    certCode: text(reply.certificate_code) || undefined,
    expiresAt: text(reply.expires_at) || undefined,
    cooldownDays: maybeNumber(reply.cooldown_days),
    nextAttemptAt: text(reply.next_attempt_at) || undefined,
    retakeUsd: maybeNumber(reply.retake_usd),
    retakeLocal: maybeNumber(reply.retake_local),
    categories: list(reply.categories),
  };
}

const scoredOutcome = (
  { name, questionCount, passingScore }: ExamInfo,
  pct: number,
): ExamOutcome => ({
  certificationName: name,
  scorePct: pct,
  total: questionCount,
  score: correctCountOf(pct, questionCount),
  passingScore,
});

/** Returns the result of the last attempt from the exam's status; empty if that has no score. */
export function lastOutcome(exam: ExamInfo): ExamOutcome {
  // Compares with `undefined`, so that a last score of 0 still gives a full result.
  if (exam.lastScore === undefined) return {};
  // Taken from the last attempt, not from `exam.hasPassed`, so a failed resit is not shown with
  // the certificate of an earlier pass. Spreading `false` below adds no fields.
  const hasPassed = exam.lastState === 'passed';
  return {
    ...scoredOutcome(exam, exam.lastScore),
    passed: hasPassed,
    ...(hasPassed && { certCode: exam.certificateCode, expiresAt: exam.certificateExpiresAt }),
    cooldownDays: exam.cooldownDays,
    nextAttemptAt: exam.cooldownEnd,
    retakeUsd: exam.retakeUsd,
    retakeLocal: exam.retakeLocal,
    categories: exam.lastCategories,
  };
}

/** Returns the result of the pass that the member holds. */
export const passOutcome = (exam: ExamInfo): ExamOutcome => ({
  ...scoredOutcome(exam, exam.passedScore ?? 0),
  passed: true,
  certCode: exam.certificateCode,
  expiresAt: exam.certificateExpiresAt,
});
