import { useState } from 'react';
import { agentRepository, isExamRunning } from '@/member-frame/data/agents';
import type { Sitting } from '@/member-frame/data/sittings';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { examAttempt } from '@/services/examAttempt';
import type { Navigate } from '@/utils/routes';
import { runningExam, START_ACTION, startExam } from './calls';

const UNCONFIRMED =
  'The exam could not be started. Check your exam status before trying again, in case an attempt was already opened.';

/** Opens the exam again if it is running, which costs nothing. */
async function reopenIfRunning(exam: Sitting): Promise<number | typeof NOTHING_DONE> {
  const latest = await agentRepository.examInfo(exam.certificationId);
  return isExamRunning(latest) ? startExam(exam) : NOTHING_DONE;
}

interface StartOptions {
  certId: number;
  name: string;
  /**
   * The page was opened with Back or a link, not with the Start button. It must not pay for an
   * exam then.
   */
  restored: boolean;
  onNavigate: Navigate;
  onEnd: () => void;
}

/** Starts the exam when its page opens, unless the phone already holds an attempt. */
export function useStart({ certId, name, restored, onNavigate: go, onEnd }: StartOptions) {
  const [isStartDue, setStartDue] = useState(() => {
    const hasAttempt = examAttempt.get()?.certificationId === certId;
    return certId > 0 && !restored && !hasAttempt && !runningExam();
  });
  const { run, busy, problem, lostArgs } = useAction(startExam, {
    failure: UNCONFIRMED,
    onDone: onEnd,
    once: {
      name: START_ACTION,
      describe: (exam) => [
        `your exam${exam.name && ` “${exam.name}”`}`,
        'started',
        'Your time is running.',
      ],
      check: reopenIfRunning,
      retryHint: 'If it was, your time is running.',
      awayButton: { title: 'Go to the exam', openPage: (id) => go('exam-quiz', { certId: id }) },
    },
  });
  useEffectWhen(isStartDue, () => {
    void run({ certificationId: certId, name });
    setStartDue(false);
  });
  return {
    isStarting: isStartDue || busy,
    isLost: lostArgs !== undefined,
    problem: problem ?? (certId ? undefined : 'No exam selected'),
  };
}
