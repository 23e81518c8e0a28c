import { useState } from 'react';
import {
  type PlayedRound,
  type RoundResult,
  roundAs,
  submitRound,
} from '../../../member-frame/data/rounds';
import { useAction } from '../../../member-frame/kit/useAction';
import { useWhen } from '../../../member-frame/kit/useWhen';
import { mayBeDone, messageOf } from '../../../utils/failure';
import type { Navigate } from '../../../utils/routes';

interface Counted {
  score: number;
  /** Answers without a verdict. */
  open: number;
  total: number;
  categoryName: string;
  configId?: unknown;
}

/**
 * Hands a round in when its result opens: until the server has judged it, the result is what was
 * counted here.
 */
export function useHandingIn(
  round: PlayedRound | undefined,
  counted: Counted,
  go: Navigate,
  onSaved: () => void,
) {
  const [result, setResult] = useState<RoundResult>();
  const [refused, setRefused] = useState<string>();
  const { run, busy, problem } = useAction(submitRound, {
    refused(error) {
      if (!mayBeDone(error)) setRefused(messageOf(error));
      return !mayBeDone(error);
    },
    done(judged) {
      setResult(judged);
      onSaved();
    },
    once: {
      name: roundAs(round?.attemptId),
      told: () => [`your round of ${counted.categoryName}`, 'submitted'],
      isHarmless: true,
      open: {
        title: 'See the result',
        lead: (_, handedIn) => go('quiz-result', { ...counted, round: handedIn }),
      },
    },
  });
  useWhen(round?.attemptId, () => round && void run(round));
  const score = result?.score ?? counted.score;
  const isPaid = Boolean(round?.entryFee);
  return {
    result,
    /** All may be right, which pays a jackpot in time alone. */
    mayWin: isPaid && counted.score + counted.open === counted.total,
    /** All counts as right, and no jackpot came. */
    isLate: isPaid && result?.noJackpot === true && score === counted.total,
    score,
    /** The same once the server has judged the round. */
    open: result?.score === undefined ? counted.open : 0,
    refused,
    busy,
    /** While nobody knows whether it was judged. */
    retry: problem && round ? () => void run(round) : undefined,
  };
}
