import { useState } from 'react';
import {
  type PlayedRound,
  type RoundResult,
  roundActionName,
  submitRound,
} from '@/member-frame/data/rounds';
import { useAction } from '@/member-frame/kit/useAction';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { mayBeDone, messageOf } from '@/utils/failure';
import type { Navigate } from '@/utils/routes';

interface PhoneCount {
  /** Includes an extra life. */
  score: number;
  /** The right answers without an extra life. */
  rightCount: number;
  /** The number of answers without a verdict. */
  openCount: number;
  total: number;
  categoryName: string;
  configId?: unknown;
}

/**
 * Submits a round when its result page opens. Until the server has marked it, the result is what
 * the phone counted.
 */
export function useSubmitRound(
  round: PlayedRound | undefined,
  phoneCount: PhoneCount,
  go: Navigate,
  onSaved: () => void,
) {
  const [result, setResult] = useState<RoundResult>();
  const [refusal, setRefusal] = useState<string>();
  const { run, busy, problem } = useAction(submitRound, {
    onFailure(error) {
      if (!mayBeDone(error)) setRefusal(messageOf(error));
      return !mayBeDone(error);
    },
    onDone(serverResult) {
      setResult(serverResult);
      onSaved();
    },
    once: {
      name: roundActionName(round?.attemptId),
      describe: () => [`your round of ${phoneCount.categoryName}`, 'submitted'],
      isHarmless: true,
      awayButton: {
        title: 'See the result',
        openPage(_, submittedRound) {
          const { rightCount: right, openCount: open, ...others } = phoneCount;
          go('quiz-result', { ...others, right, open, round: submittedRound });
        },
      },
    },
  });
  useEffectWhen(round?.attemptId, () => round && void run(round));
  const score = result?.score ?? phoneCount.score;
  const isPaid = Boolean(round?.entryFee);
  return {
    result,
    /** All answers may be right. Then there is a jackpot, if they arrive in time. */
    mayWin: isPaid && phoneCount.rightCount + phoneCount.openCount === phoneCount.total,
    /** The round was perfect, but there was no jackpot. */
    lacksJackpot: isPaid && result?.hasMissedJackpot === true && score === phoneCount.total,
    hasExtraLife: phoneCount.score > phoneCount.rightCount,
    score,
    /**
     * The number of answers without a verdict that can change the score; 0 if the server has sent
     * it.
     */
    openCount:
      result?.score === undefined
        ? Math.min(phoneCount.openCount, phoneCount.total - phoneCount.score)
        : 0,
    refusal,
    busy,
    /** Set while it is unknown whether the server has the round. */
    retry: problem && round ? () => void run(round) : undefined,
  };
}
