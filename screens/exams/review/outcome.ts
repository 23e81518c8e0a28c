import type { ExamAttempt } from '../../../services/examAttempt';
import { list, maybeNumber, text } from '../../../utils/json';
import type { Reply } from '../../../utils/reply';
import type { ExamOutcome } from '../../../utils/routes/exams';

/** The server's verdict as the result page takes it; what it didn't send stays out. */
export function outcomeOf(reply: Reply, attempt: ExamAttempt): ExamOutcome {
  return {
    certId: attempt.certificationId,
    certificationName: attempt.certificationName,
    passed: Boolean(reply.passed),
    score: maybeNumber(reply.score),
    total: maybeNumber(reply.total),
    scorePct: maybeNumber(reply.score_pct),
    passingScore: maybeNumber(reply.passing_score),
    certCode: text(reply.certificate_code) || undefined,
    expiresAt: text(reply.expires_at) || undefined,
    cooldownDays: maybeNumber(reply.cooldown_days),
    nextAttemptAt: text(reply.next_attempt_at) || undefined,
    retakeUsd: maybeNumber(reply.retake_usd),
    retakeLocal: maybeNumber(reply.retake_local),
    categories: list(reply.categories),
  };
}
