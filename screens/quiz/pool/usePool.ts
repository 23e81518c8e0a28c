import { useRef, useState } from 'react';
import type { Id } from '@/api/methods/route';
import { answerPool, type PoolMoment, readPoolMoment } from '@/member-frame/data/pools';
import { usePolling } from '@/member-frame/kit/usePolling';
import { messageOf } from '@/utils/failure';
import { Refused } from '@/utils/reply';
import { sameContent } from '@/utils/same';

const UNREACHED = 'We can’t reach this pool. We will keep trying automatically.';

const PAUSE_MS = 1500;
/** Without a connection, a request would take much longer and delay the next question. */
const PATIENCE_MS = 3000;

interface Choice {
  index: number;
  answerId: Id;
}

/**
 * An answer that is being sent. If a request made after `lostAfter` doesn't return it, it was lost.
 */
interface SentAnswer extends Choice {
  lostAfter: number;
}

/**
 * Follows a pool, whose questions come from the server. Calls `onEnd` once, when the pool is over.
 */
export function usePool(poolId: number, onEnd: () => void) {
  const [moment, setMoment] = useState<PoolMoment>();
  const [problem, setProblem] = useState('');
  const [choice, setChoice] = useState<Choice>();
  const [lostIndex, setLostIndex] = useState<number>();
  // A ref, because replies can come before the next render.
  const pending = useRef<SentAnswer>(undefined);
  const isDone = moment?.phase === 'over' || moment?.phase === 'outside';

  const readMoment = async () => ({ askedAt: Date.now(), latest: await readPoolMoment(poolId) });
  usePolling(readMoment, {
    isOn: poolId > 0 && !isDone,
    firstPause: 0,
    pause: PAUSE_MS,
    timeoutMs: PATIENCE_MS,
    onFailure: (error) => setProblem(error instanceof Refused ? messageOf(error) : UNREACHED),
    onReply({ latest, askedAt }) {
      setMoment((previous) => keepEqualParts(previous, latest));
      if (latest.phase === 'over' && !isDone) onEnd();
      if (latest.phase !== 'question') return;
      const { questionIndex: index, answerId } = latest;
      const sentAnswer = pending.current;
      // Show the answer that the server has, even if sending it seemed to fail.
      if (answerId !== undefined) setChoice({ index, answerId });
      else if (sentAnswer?.index === index && askedAt >= sentAnswer.lostAfter)
        dropAnswer(sentAnswer);
    },
  });

  const turn = moment?.phase === 'question' ? moment : undefined;
  const chosenId = turn && choice?.index === turn.questionIndex ? choice.answerId : undefined;

  async function sendAnswer(answerId: Id): Promise<void> {
    if (!turn?.question || chosenId !== undefined || pending.current?.index === turn.questionIndex)
      return;
    const lostAfter = Date.now() + PATIENCE_MS;
    const sentAnswer = { index: turn.questionIndex, answerId, lostAfter };
    pending.current = sentAnswer;
    setChoice(sentAnswer);
    try {
      await answerPool(poolId, turn.question.id, answerId);
      // Even if the answer was already treated as lost.
      setChoice((previous) =>
        previous && previous.index > sentAnswer.index ? previous : sentAnswer,
      );
      if (pending.current === sentAnswer) pending.current = undefined;
    } catch {
      dropAnswer(sentAnswer);
    }
  }

  function dropAnswer(sentAnswer: SentAnswer): void {
    if (pending.current !== sentAnswer) return;
    pending.current = undefined;
    setLostIndex(sentAnswer.index);
    setChoice((previous) => (previous === sentAnswer ? undefined : previous));
  }

  return {
    moment,
    /** Why the last request failed. Only shown while there is no `moment`. */
    problem,
    chosenId,
    /** The answer to the current question didn't arrive. */
    isAnswerLost: turn !== undefined && lostIndex === turn.questionIndex && chosenId === undefined,
    sendAnswer,
  };
}

/** Returns the earlier object if the content is equal, so that nothing renders again. */
function keepEqualParts<T extends object>(before: object | undefined, latest: T): T {
  const earlier = new Map(Object.entries(before ?? {}));
  const parts = Object.entries(latest).map(([name, part]) => {
    const previous = earlier.get(name);
    return [name, sameContent(previous, part) ? previous : part];
  });
  return Object.fromEntries(parts);
}
