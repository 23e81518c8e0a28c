import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { Id } from '../../../api/methods/row';
import {
  type AttemptAnswer,
  checkAnswer,
  holdOn,
  holdRound,
  type OpenRound,
  playedBefore,
  questionsLeft,
  type Verdicts,
} from '../../../member-frame/data/rounds';
import { serverNow } from '../../../utils/time';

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
  correct?: boolean;
  /** There is a verdict, or the request for it failed. */
  settled?: boolean;
  /** The right answer, once it is known. */
  right?: Id;
}

interface Round extends Omit<OpenRound, 'answers' | 'seconds' | 'verdicts'> {
  rules: Rules;
  /** Called once, after the last question. */
  onEnd: (answers: readonly AttemptAnswer[], seconds: number, verdicts: Verdicts) => void;
}

/** By the server's clock, because the phone's may be corrected during the round. */
const later = (seconds: number): number => serverNow() + seconds * 1000;

/** Plays the questions of an attempt one by one. The server marks each answer at once. */
export function useRound({ rules, onEnd, ...round }: Round) {
  const { attemptId, questions } = round;
  const [before] = useState(() => playedBefore(attemptId));
  const [place, setPlace] = useState(
    () => questions.length - (before.isOver ? 0 : questionsLeft({ ...before, questions })),
  );
  /** Includes verdicts that arrived after the next question had opened. */
  const [verdicts, setVerdicts] = useState(before.verdicts);
  const [givenAnswer, setGivenAnswer] = useState<GivenAnswer>();
  const [endsAt, setEndsAt] = useState(() => later(rules.seconds));
  // A ref, because a second tap can come before the next render.
  const progress = useRef({ place, isClosed: false, isOver: false });
  const answers = useRef<AttemptAnswer[]>([...before.answers]);
  /** Milliseconds spent waiting for verdicts. On a slow connection that is a lot. */
  const waited = useRef(0);
  const pause = useRef<ReturnType<typeof setTimeout>>(undefined);
  const question = questions[place];
  const [secondsBefore] = useState(() => {
    // Counts towards the jackpot's limit: a player who leaves an open question could look it up.
    const away = question && before.leftAt ? serverNow() - before.leftAt : 0;
    return before.seconds + away / 1000;
  });
  const [startedAt] = useState(() => serverNow() - secondsBefore * 1000);

  const roundSoFar = (): OpenRound => ({
    ...round,
    verdicts,
    answers: [...answers.current],
    seconds: Math.max(0, Math.round((serverNow() - startedAt - waited.current) / 1000)),
  });
  // Called by timers that outlive the render in which they were started.
  const end = useEffectEvent(() => {
    progress.current.isOver = true;
    const { answers, seconds } = roundSoFar();
    onEnd(answers, seconds, verdicts);
  });
  const begin = useEffectEvent(() => {
    // The member left after the last answer, or was away for too long.
    if (question) holdOn(roundSoFar());
    else end();
  });
  const leave = useEffectEvent(() => {
    if (!progress.current.isOver) holdOn(roundSoFar());
  });
  useEffect(() => {
    progress.current.isOver = false;
    begin();
    return () => {
      leave();
      progress.current.isOver = true;
      clearTimeout(pause.current);
    };
  }, []);

  const saveVerdicts = useEffectEvent((latest: Verdicts) => {
    if (latest !== before.verdicts && !progress.current.isOver) holdRound(roundSoFar());
  });
  useEffect(() => saveVerdicts(verdicts), [verdicts]);

  /** Goes to the next question. Does nothing if `from` is no longer the current one. */
  function moveOn(from: number): void {
    if (progress.current.isOver || progress.current.place !== from) return;
    clearTimeout(pause.current);
    if (from + 1 < questions.length) {
      progress.current = { ...progress.current, place: from + 1, isClosed: false };
      setPlace(from + 1);
      setGivenAnswer(undefined);
      setEndsAt(later(rules.seconds));
      return;
    }
    end();
  }

  function moveOnIn(ms: number, from: number): void {
    if (progress.current.isOver || progress.current.place !== from) return;
    pause.current = setTimeout(() => moveOn(from), ms);
  }

  async function answer(answerId: Id): Promise<void> {
    if (!question || progress.current.isClosed || progress.current.isOver) return;
    progress.current.isClosed = true;
    setGivenAnswer({ answerId });
    if (question.id) answers.current.push({ question_id: question.id, answer_id: answerId });
    holdRound(roundSoFar());
    const askedAt = Date.now();
    const verdict = await checkAnswer(attemptId, question.id, answerId).catch(() => undefined);
    // Only count the wait if the player hasn't pressed “Next” meanwhile.
    if (progress.current.place === place) waited.current += Date.now() - askedAt;
    if (verdict) setVerdicts((previous) => ({ ...previous, [place]: verdict.correct }));
    if (progress.current.place === place) {
      const right = verdict?.correct ? answerId : verdict?.right;
      setGivenAnswer({ answerId, settled: true, correct: verdict?.correct, right });
    }
    moveOnIn(rules.afterAnswer, place);
  }

  function timeUp(): void {
    if (progress.current.isClosed || progress.current.isOver) return;
    progress.current.isClosed = true;
    setGivenAnswer({ settled: true });
    moveOnIn(rules.afterTimeout, place);
  }

  return {
    /** Seconds played before this page was opened. */
    secondsBefore,
    place,
    question,
    verdicts,
    givenAnswer,
    /** When the time for the current question runs out. */
    endsAt,
    answer,
    timeUp,
    /** Goes to the next question at once. */
    skip: () => moveOn(place),
  };
}
