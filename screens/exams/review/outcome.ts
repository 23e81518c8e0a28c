import type { ExamAttempt } from '../../../services/examAttempt';
import { list, number, present, text } from '../../../utils/json';
import type { Reply } from '../../../utils/reply';
import type { ExamOutcome } from '../../../utils/routes/careers';

/** The server's verdict as the result page takes it; what it didn't send stays out. */
export function outcomeOf(reply: Reply, attempt: ExamAttempt): ExamOutcome {
  return {
    certId: attempt.certificationId,
    certificationName: attempt.certificationName,
    passed: Boolean(reply.passed),
    score: figure(reply.score),
    total: figure(reply.total),
    scorePct: figure(reply.score_pct),
    passingScore: figure(reply.passing_score),
    certCode: text(reply.certificate_code) || undefined,
    expiresAt: text(reply.expires_at) || undefined,
    cooldownDays: figure(reply.cooldown_days),
    nextAttemptAt: text(reply.next_attempt_at) || undefined,
    retakeUsd: figure(reply.retake_usd),
    retakeLocal: figure(reply.retake_local),
    categories: list(reply.categories),
  };
}

const figure = (sent: unknown): number | undefined =>
  present(sent) === undefined ? undefined : number(sent);
