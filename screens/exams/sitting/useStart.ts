import { useEffect, useState } from 'react';
import { examAttempt } from '../../../services/examAttempt';
import { messageOf } from '../../../utils/failure';
import { runningExam, startExam } from './calls';

interface Start {
  starting: boolean;
  problem?: string;
}

interface Opening {
  certId: number;
  name: string;
  /** The member didn't ask for the exam just now: then none is bought. */
  restored: boolean;
  onEnd: () => void;
}

/** Has the exam opened when its screen opens, unless an attempt is held already. */
export function useStart({ certId, name, restored, onEnd }: Opening): Start {
  const [start, setStart] = useState<Start>(() => {
    const isHeld = examAttempt.get()?.certificationId === certId;
    if (restored || isHeld || runningExam()) return { starting: false };
    return certId ? { starting: true } : { starting: false, problem: 'No exam selected' };
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each opening of the screen
  useEffect(() => {
    if (!start.starting) return;
    let open = true;
    const ended = (problem?: string) => {
      if (!open) return;
      setStart({ starting: false, problem });
      onEnd();
    };
    startExam(certId, name, () => open).then(
      () => ended(),
      (error: unknown) => ended(messageOf(error)),
    );
    return () => {
      open = false;
    };
  }, []);
  return start;
}
