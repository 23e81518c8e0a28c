import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { Id } from '@/api/methods/route';
import {
  type AttemptAnswer,
  checkAnswer,
  type OpenRound,
  playedPartOf,
  questionsLeft,
  storeRound,
  updateStoredRound,
  type Verdicts,
} from '@/member-frame/data/rounds';
import { serverNow } from '@/utils/time';

interface Rules {
  /** For each question. */
  seconds: number;
  /** Milliseconds between the verdict, or a failed request for it, and the next question. */
  afterAnswer: number;
  afterTimeout: number;
}

export interface GivenAnswer {
  /** Undefined if the time ran out. */
  answerId?: Id;
  /** Undefined until the server has marked the answer, and if the request failed. */
  isCorrect?: boolean;
  /** There is a verdict, or the request for it failed. */
  isSettled?: boolean;
  /** The right answer, once it is known. */
  rightId?: Id;
}

interface RoundOptions extends Omit<OpenRound, 'answers' | 'seconds' | 'verdicts'> {
  rules: Rules;
  /** Called once, after the last question. */
  onEnd: (answers: readonly AttemptAnswer[], seconds: number, verdicts: Verdicts) => void;
}

/** By the server's clock, because the phone's may be corrected during the round. */
const timeIn = (seconds: number): number => serverNow() + seconds * 1000;

/** Plays the questions of an attempt one by one. The server marks each answer at once. */
export function useRound({ rules, onEnd, ...round }: RoundOptions) {
  const { attemptId, questions } = round;
  const [savedRound] = useState(() => playedPartOf(attemptId));
  const [index, setIndex] = useState(
    () => questions.length - (savedRound.isOver ? 0 : questionsLeft({ ...savedRound, questions })),
  );
  /** Includes verdicts that arrived after the next question had opened. */
  const [verdicts, setVerdicts] = useState(savedRound.verdicts);
  const [givenAnswer, setGivenAnswer] = useState<GivenAnswer>();
  const [endsAt, setEndsAt] = useState(() => timeIn(rules.seconds));
  // A ref, because a second tap can come before the next render.
  const progress = useRef({ index, isClosed: false, isOver: false });
  const answers = useRef<AttemptAnswer[]>([...savedRound.answers]);
  /** Milliseconds spent waiting for verdicts. On a slow connection that is a lot. */
  const waitedMs = useRef(0);
  const nextTimer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const question = questions[index];
  const [secondsBefore] = useState(() => {
    // Counts towards the jackpot's limit: a player who leaves an open question could look it up.
    const awayMs = question && savedRound.leftAt ? serverNow() - savedRound.leftAt : 0;
    return savedRound.seconds + awayMs / 1000;
  });
  const [startedAt] = useState(() => serverNow() - secondsBefore * 1000);

  const roundSoFar = (): OpenRound => ({
    ...round,
    verdicts,
    answers: [...answers.current],
    seconds: Math.max(0, Math.round((serverNow() - startedAt - waitedMs.current) / 1000)),
  });
  // Called by timers that outlive the render in which they were started.
  const endRound = useEffectEvent(() => {
    progress.current.isOver = true;
    const { answers, seconds } = roundSoFar();
    onEnd(answers, seconds, verdicts);
  });
  const saveOrEnd = useEffectEvent(() => {
    // The member left after the last answer, or was away for too long.
    if (question) updateStoredRound(roundSoFar());
    else endRound();
  });
  const saveOnLeave = useEffectEvent(() => {
    if (!progress.current.isOver) updateStoredRound(roundSoFar());
  });
  useEffect(() => {
    progress.current.isOver = false;
    saveOrEnd();
    return () => {
      saveOnLeave();
      progress.current.isOver = true;
      clearTimeout(nextTimer.current);
    };
  }, []);

  const saveVerdicts = useEffectEvent((latest: Verdicts) => {
    if (latest !== savedRound.verdicts && !progress.current.isOver) storeRound(roundSoFar());
  });
  useEffect(() => saveVerdicts(verdicts), [verdicts]);

  /** Goes to the next question. Does nothing if `from` is no longer the current one. */
  function moveOn(from: number): void {
    if (progress.current.isOver || progress.current.index !== from) return;
    clearTimeout(nextTimer.current);
    if (from + 1 < questions.length) {
      progress.current = { ...progress.current, index: from + 1, isClosed: false };
      setIndex(from + 1);
      setGivenAnswer(undefined);
      setEndsAt(timeIn(rules.seconds));
      return;
    }
    endRound();
  }

  function moveOnAfter(ms: number, from: number): void {
    if (progress.current.isOver || progress.current.index !== from) return;
    nextTimer.current = setTimeout(() => moveOn(from), ms);
  }

  async function giveAnswer(answerId: Id): Promise<void> {
    if (!question || progress.current.isClosed || progress.current.isOver) return;
    progress.current.isClosed = true;
    setGivenAnswer({ answerId });
    if (question.id) answers.current.push({ question_id: question.id, answer_id: answerId });
    storeRound(roundSoFar());
    const askedAt = Date.now();
    const verdict = await checkAnswer(attemptId, question.id, answerId).catch(() => undefined);
    // Only count the wait if the player hasn't pressed “Next” meanwhile.
    if (progress.current.index === index) waitedMs.current += Date.now() - askedAt;
    if (verdict) setVerdicts((previous) => ({ ...previous, [index]: verdict.isRight }));
    if (progress.current.index === index) {
      const rightId = verdict?.isRight ? answerId : verdict?.rightId;
      setGivenAnswer({ answerId, isSettled: true, isCorrect: verdict?.isRight, rightId });
    }
    moveOnAfter(rules.afterAnswer, index);
  }

  function onTimeUp(): void {
    if (progress.current.isClosed || progress.current.isOver) return;
    progress.current.isClosed = true;
    setGivenAnswer({ isSettled: true });
    moveOnAfter(rules.afterTimeout, index);
  }

  return {
    /** Seconds played before this page was opened. */
    secondsBefore,
    index,
    question,
    verdicts,
    givenAnswer,
    /** When the time for the current question runs out. */
    endsAt,
    giveAnswer,
    onTimeUp,
    /** Goes to the next question at once. */
    skip: () => moveOn(index),
  };
}
