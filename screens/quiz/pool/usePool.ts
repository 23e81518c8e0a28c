import { useRef, useState } from 'react';
import type { Id } from '../../../api/methods/row';
import { answerPool, type PoolMoment, readPoolMoment } from '../../../member-frame/data/pools';
import { usePolling } from '../../../member-frame/kit/usePolling';
import { messageOf } from '../../../utils/failure';
import { sameContent } from '../../../utils/same';

const PAUSE_MS = 1500;
/** A dead line holds a call for much longer, and the next question with it. */
const PATIENCE_MS = 3000;

interface Choice {
  place: number;
  answer: Id;
}

/** On its way: whoever asks from then on hears of it, unless it got lost. */
interface Sent extends Choice {
  knownFrom: number;
}

/** One pool on the server's clock. `onEnd` runs once, when it is over. */
export function usePool(poolId: number, onEnd: () => void) {
  const [moment, setMoment] = useState<PoolMoment>();
  const [problem, setProblem] = useState('');
  const [choice, setChoice] = useState<Choice>();
  const [lostAt, setLostAt] = useState<number>();
  // What must hold at once, before anything is drawn anew.
  const sending = useRef<Sent>(undefined);
  const isDone = moment?.phase === 'over' || moment?.phase === 'outside';

  const look = async () => ({ askedAt: Date.now(), now: await readPoolMoment(poolId) });
  usePolling(look, {
    on: poolId > 0 && !isDone,
    first: 0,
    pause: PAUSE_MS,
    patience: PATIENCE_MS,
    missed: (error) => setProblem(messageOf(error)),
    heard({ now, askedAt }) {
      setMoment((before) => keeping(before, now));
      if (now.phase === 'over' && !isDone) onEnd();
      if (now.phase !== 'question') return;
      const { place, answer } = now;
      const sent = sending.current;
      // The server's word holds, also about an answer that seemed lost.
      if (answer !== undefined) setChoice({ place, answer });
      else if (sent?.place === place && askedAt >= sent.knownFrom) lose(sent);
    },
  });

  const turn = moment?.phase === 'question' ? moment : undefined;
  const chosen = turn && choice?.place === turn.place ? choice.answer : undefined;

  async function answer(answerId: Id): Promise<void> {
    if (!turn?.question || chosen !== undefined || sending.current?.place === turn.place) return;
    const knownFrom = Date.now() + PATIENCE_MS;
    const mine = { place: turn.place, answer: answerId, knownFrom };
    sending.current = mine;
    setChoice(mine);
    try {
      await answerPool(poolId, turn.question.id, answerId);
      // Also one that was given up as lost.
      setChoice((now) => (now && now.place > mine.place ? now : mine));
      if (sending.current === mine) sending.current = undefined;
    } catch {
      lose(mine);
    }
  }

  function lose(sent: Sent): void {
    if (sending.current !== sent) return;
    sending.current = undefined;
    setLostAt(sent.place);
    setChoice((now) => (now === sent ? undefined : now));
  }

  return {
    moment,
    /** Why the last look failed; it matters only while there is no moment. */
    problem,
    chosen,
    /** The answer to the question on show did not get through. */
    isLost: turn !== undefined && lostAt === turn.place && chosen === undefined,
    answer,
  };
}

/** What says the same as before stays the same object, so that it isn't drawn again. */
function keeping<T extends object>(before: object | undefined, now: T): T {
  const earlier = new Map(Object.entries(before ?? {}));
  const parts = Object.entries(now).map(([name, part]) => {
    const held = earlier.get(name);
    return [name, sameContent(held, part) ? held : part];
  });
  return Object.fromEntries(parts);
}
