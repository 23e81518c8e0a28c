import { useState } from 'react';
import { agentRepository } from '@/member-frame/data/agents';
import { useAppResume } from '@/member-frame/kit/useAppResume';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { usePolling } from '@/member-frame/kit/usePolling';
import { type ExamAttempt, examSecondsLeft } from '@/services/examAttempt';
import type { ExamOutcome } from '@/utils/routes/exams';
import { isTimeKnown } from '@/utils/time';
import { closeIfSubmitted } from './calls';
import { useEverySecond } from './useEverySecond';

/**
 * Returns whether the time of an exam is up. Reads the exam again when the member comes back to the
 * app, as they may have submitted it on another phone, and when the phone's clock was changed,
 * because the reply corrects the time.
 */
export function useExamEnd(
  attempt: ExamAttempt | undefined,
  onEnd: (outcome: ExamOutcome) => void,
): boolean {
  const isTimeSure = useEverySecond(isTimeKnown);
  const hasRunOut = useEverySecond(() => attempt !== undefined && examSecondsLeft(attempt) === 0);
  const [hasCheckedExam, setCheckedExam] = useState(false);
  const attemptId = attempt?.attemptId;
  const readExam = usePolling(() => agentRepository.examInfo(attempt?.certificationId ?? 0), {
    isOn: attempt !== undefined && !isTimeSure,
    subject: attemptId,
    // `useAppResume` already checks when the phone wakes up, so the first poll can wait.
    firstPause: 1_000,
    pause: 10_000,
    onReply(exam) {
      const outcome = closeIfSubmitted(attemptId, exam);
      if (outcome) onEnd(outcome);
    },
  });
  const checkNow = () => (attempt ? readExam().catch(() => undefined) : undefined);
  useAppResume(checkNow);
  useEffectWhen(hasRunOut, async () => {
    await checkNow();
    setCheckedExam(true);
  });
  useEffectWhen(!hasRunOut, () => setCheckedExam(false));
  return hasRunOut && hasCheckedExam && isTimeSure;
}
