import { useRef, useState } from 'react';
import {
  answerLive,
  type LiveMoment,
  readLiveMoment,
  type Verdict,
} from '../../../member-frame/data/liveShows';
import { tellFailure } from '../../../member-frame/kit/tellFailure';
import { usePolling } from '../../../member-frame/kit/usePolling';
import { sameContent } from '../../../utils/same';
import { within } from '../../../utils/within';

const PAUSE_MS = 5000;
/** A question is over before a dead line gives up a call. */
const PATIENCE_MS = 5000;

interface Choice {
  questionId: number;
  answer: number;
  /** None before the server has judged it. */
  verdict?: Verdict;
}

/** One live quiz as a player sees it. Its host says what is asked, and each look tells. */
export function useLiveRoom(showId: number) {
  const [moment, setMoment] = useState<LiveMoment>();
  const [isMissed, setMissed] = useState(false);
  const [choice, setChoice] = useState<Choice>();
  // What must hold at once, before anything is drawn anew.
  const onShow = useRef<LiveMoment['question']>(undefined);
  const sending = useRef<Choice>(undefined);

  const look = usePolling(() => readLiveMoment(showId), {
    on: showId > 0,
    of: showId,
    first: 0,
    pause: PAUSE_MS,
    missed: () => setMissed(true),
    heard(now) {
      const { question = onShow.current, answer } = now;
      // The same question stays the same object, so that it isn't drawn again.
      if (question?.place !== onShow.current?.place) onShow.current = question;
      const next = { ...now, question: onShow.current };
      setMoment((before) => (sameContent(before, next) ? before : next));
      setMissed(false);
      if (!answer || !question) return;
      // The server's word holds, also about an answer that seemed lost.
      const given = { questionId: question.id, answer: answer.id, verdict: answer.verdict };
      setChoice((before) => (sameContent(before, given) ? before : given));
    },
  });

  const question = moment?.question;
  const own = choice?.questionId === question?.id ? choice : undefined;

  async function answer(answerId: number): Promise<void> {
    if (!question || own || sending.current?.questionId === question.id) return;
    const mine: Choice = { questionId: question.id, answer: answerId };
    const isUp = () => onShow.current?.id === mine.questionId;
    sending.current = mine;
    setChoice(mine);
    try {
      const reply = await within(answerLive(showId, question.id, answerId), PATIENCE_MS, undefined);
      if (!reply) throw new Error('Network error');
      if (!isUp()) return;
      setChoice((now) => (now === mine ? { ...mine, verdict: reply.verdict } : now));
      setMoment((now) => now && { ...now, score: reply.score });
    } catch (error) {
      if (!isUp()) return;
      setChoice((now) => (now === mine ? undefined : now));
      tellFailure('Error', error, 'Network error');
    } finally {
      if (sending.current === mine) sending.current = undefined;
    }
  }

  return { moment, isMissed, own, answer, look };
}
