import { useState } from 'react';
import { agentRepository } from '../../../member-frame/data/agents';
import { usePolling } from '../../../member-frame/kit/usePolling';
import { useReturn } from '../../../member-frame/kit/useReturn';
import { useWhen } from '../../../member-frame/kit/useWhen';
import { type ExamAttempt, examSecondsLeft } from '../../../services/examAttempt';
import type { ExamOutcome } from '../../../utils/routes/exams';
import { isClockMoved } from '../../../utils/time';
import { takeEnd } from './calls';
import { useEverySecond } from './useEverySecond';

/**
 * Asks the server about the attempt when the phone may be wrong: after the member was away, for they
 * may have submitted it on another phone, and when the phone's clock was set, which the reply
 * corrects. Returns whether the time is up.
 */
export function useStillOpen(
  attempt: ExamAttempt | undefined,
  onEnd: (outcome: ExamOutcome) => void,
): boolean {
  const isMoved = useEverySecond(isClockMoved);
  const isLate = useEverySecond(() => attempt !== undefined && examSecondsLeft(attempt) === 0);
  const [isAsked, setAsked] = useState(false);
  const id = attempt?.attemptId;
  const ask = usePolling(() => agentRepository.examInfo(attempt?.certificationId ?? 0), {
    on: attempt !== undefined && isMoved,
    of: id,
    // After a sleep the same reply serves for the return.
    first: 1_000,
    pause: 10_000,
    heard(exam) {
      const outcome = takeEnd(id, exam);
      if (outcome) onEnd(outcome);
    },
  });
  const look = () => (attempt ? ask().catch(() => undefined) : undefined);
  useReturn(look);
  useWhen(isLate, async () => {
    await look();
    setAsked(true);
  });
  useWhen(!isLate, () => setAsked(false));
  return isLate && isAsked && !isMoved;
}
