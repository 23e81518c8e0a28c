import { useState } from 'react';
import {
  type PlayedRound,
  type RoundResult,
  roundAction,
  submitRound,
} from '../../../member-frame/data/rounds';
import { useAction } from '../../../member-frame/kit/useAction';
import { useEffectWhen } from '../../../member-frame/kit/useEffectWhen';
import { mayBeDone, messageOf } from '../../../utils/failure';
import type { Navigate } from '../../../utils/routes';

interface Counted {
  /** Includes an extra life. */
  score: number;
  /** The right answers without an extra life. */
  right: number;
  /** The number of answers without a verdict. */
  open: number;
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
  counted: Counted,
  go: Navigate,
  onSaved: () => void,
) {
  const [result, setResult] = useState<RoundResult>();
  const [refused, setRefused] = useState<string>();
  const { run, busy, problem } = useAction(submitRound, {
    onRefused(error) {
      if (!mayBeDone(error)) setRefused(messageOf(error));
      return !mayBeDone(error);
    },
    onDone(judged) {
      setResult(judged);
      onSaved();
    },
    once: {
      name: roundAction(round?.attemptId),
      describe: () => [`your round of ${counted.categoryName}`, 'submitted'],
      isHarmless: true,
      open: {
        title: 'See the result',
        openPage: (_, submitted) => go('quiz-result', { ...counted, round: submitted }),
      },
    },
  });
  useEffectWhen(round?.attemptId, () => round && void run(round));
  const score = result?.score ?? counted.score;
  const isPaid = Boolean(round?.entryFee);
  return {
    result,
    /** All answers may be right. Then there is a jackpot, if they arrive in time. */
    mayWin: isPaid && counted.right + counted.open === counted.total,
    /** The round was perfect, but there was no jackpot. */
    lacksJackpot: isPaid && result?.noJackpot === true && score === counted.total,
    withLife: counted.score > counted.right,
    score,
    /**
     * The number of answers without a verdict that can change the score; 0 if the server has sent
     * it.
     */
    open: result?.score === undefined ? Math.min(counted.open, counted.total - counted.score) : 0,
    refused,
    busy,
    /** Set while it is unknown whether the server has the round. */
    retry: problem && round ? () => void run(round) : undefined,
  };
}
