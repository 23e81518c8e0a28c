import { useRef, useState } from 'react';
import type { Id } from '@/api/methods/route';
import {
  answerLive,
  type LiveMoment,
  readLiveMoment,
  type Verdict,
} from '@/member-frame/data/liveShows';
import { showFailure } from '@/member-frame/kit/showFailure';
import { usePolling } from '@/member-frame/kit/usePolling';
import { logAndThrow, NoReply } from '@/utils/failure';
import { sameContent } from '@/utils/same';

const PAUSE_MS = 5000;
/** Without a connection, a request would time out long after the question is over. */
const PATIENCE_MS = 3000;

interface Choice {
  questionId: Id;
  answerId: string;
  /** Undefined until the server has marked the answer. */
  verdict?: Verdict;
}

/**
 * An answer that is being sent. If a request made after `lostAfter` doesn't return it, it was lost.
 */
interface SentAnswer extends Choice {
  lostAfter: number;
}

/** A live quiz as a player sees it. The host chooses the questions, and polling brings them. */
export function useLiveRoom(showId: number) {
  const [moment, setMoment] = useState<LiveMoment>();
  const [hasFailed, setHasFailed] = useState(false);
  const [choice, setChoice] = useState<Choice>();
  /** The question that was open when the answer to an earlier one was refused. */
  const [lateQuestionId, setLateQuestionId] = useState<Id>();
  // A ref, because replies can come before the next render.
  const shownQuestion = useRef<LiveMoment['question']>(undefined);
  const pending = useRef<SentAnswer>(undefined);

  const readMoment = async () => ({
    askedAt: Date.now(),
    latest: await readLiveMoment(showId).catch(logAndThrow('Live quiz status error:')),
  });
  const refresh = usePolling(readMoment, {
    isOn: showId > 0,
    subject: showId,
    firstPause: 0,
    pause: PAUSE_MS,
    timeoutMs: PATIENCE_MS,
    onFailure: () => setHasFailed(true),
    onReply({ latest, askedAt }) {
      const { question = shownQuestion.current, answer } = latest;
      // Keeps the same object for the same question, so that it doesn't render again.
      if (question?.questionIndex !== shownQuestion.current?.questionIndex)
        shownQuestion.current = question;
      const next = { ...latest, question: shownQuestion.current };
      setMoment((previous) => (sameContent(previous, next) ? previous : next));
      setHasFailed(false);
      const sentAnswer = pending.current;
      if (!answer && sentAnswer && askedAt >= sentAnswer.lostAfter)
        dropAnswer(sentAnswer, new Error('Network error'));
      if (!answer || !question) return;
      // What the server returns counts, even for an answer that seemed lost.
      const { id: answerId, verdict } = answer;
      const serverChoice = { questionId: question.id, answerId, verdict };
      setChoice((previous) => (sameContent(previous, serverChoice) ? previous : serverChoice));
    },
  });

  const question = moment?.question;
  const ownChoice = choice?.questionId === question?.id ? choice : undefined;

  const isCurrent = ({ questionId }: Choice) => shownQuestion.current?.id === questionId;

  async function sendAnswer(answerId: string): Promise<void> {
    if (!question || ownChoice || pending.current?.questionId === question.id) return;
    const lostAfter = Date.now() + PATIENCE_MS;
    const sentAnswer: SentAnswer = { questionId: question.id, answerId, lostAfter };
    pending.current = sentAnswer;
    setChoice(sentAnswer);
    try {
      const { verdict, score } = await answerLive(showId, question.id, answerId);
      if (pending.current === sentAnswer) pending.current = undefined;
      if (!isCurrent(sentAnswer)) return;
      // Even if the answer was already treated as lost.
      setChoice({ ...sentAnswer, verdict });
      setMoment((previous) => previous && { ...previous, score });
    } catch (error) {
      dropAnswer(sentAnswer, error);
      // An alert would cover the next question.
      if (!isCurrent(sentAnswer) && !(error instanceof NoReply))
        setLateQuestionId(shownQuestion.current?.id);
    }
  }

  function dropAnswer(sentAnswer: SentAnswer, error: unknown): void {
    if (pending.current !== sentAnswer) return;
    pending.current = undefined;
    if (!isCurrent(sentAnswer)) return;
    setChoice((previous) => (previous === sentAnswer ? undefined : previous));
    showFailure('Error', error, 'Network error');
  }

  return {
    moment,
    hasFailed,
    ownChoice,
    isLate: lateQuestionId !== undefined && lateQuestionId === question?.id,
    sendAnswer,
    showJoined: () => setMoment((previous) => previous && { ...previous, hasJoined: true }),
    refresh,
  };
}
