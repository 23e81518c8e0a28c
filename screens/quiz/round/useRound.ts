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

export interface Given {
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
  const [given, setGiven] = useState<Given>();
  const [endsAt, setEndsAt] = useState(() => later(rules.seconds));
  // A ref, because a second tap can come before the next render.
  const now = useRef({ place, taken: false, over: false });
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

  const played = (): OpenRound => ({
    ...round,
    verdicts,
    answers: [...answers.current],
    seconds: Math.max(0, Math.round((serverNow() - startedAt - waited.current) / 1000)),
  });
  // Called by timers that outlive the render in which they were started.
  const end = useEffectEvent(() => {
    now.current.over = true;
    const { answers, seconds } = played();
    onEnd(answers, seconds, verdicts);
  });
  const opened = useEffectEvent(() => {
    // The member left after the last answer, or was away for too long.
    if (question) holdOn(played());
    else end();
  });
  const left = useEffectEvent(() => {
    if (!now.current.over) holdOn(played());
  });
  useEffect(() => {
    now.current.over = false;
    opened();
    return () => {
      left();
      now.current.over = true;
      clearTimeout(pause.current);
    };
  }, []);

  const judged = useEffectEvent((known: Verdicts) => {
    if (known !== before.verdicts && !now.current.over) holdRound(played());
  });
  useEffect(() => judged(verdicts), [verdicts]);

  /** Goes to the next question. Does nothing if `from` is no longer the current one. */
  function moveOn(from: number): void {
    if (now.current.over || now.current.place !== from) return;
    clearTimeout(pause.current);
    if (from + 1 < questions.length) {
      now.current = { ...now.current, place: from + 1, taken: false };
      setPlace(from + 1);
      setGiven(undefined);
      setEndsAt(later(rules.seconds));
      return;
    }
    end();
  }

  function moveOnIn(ms: number, from: number): void {
    if (now.current.over || now.current.place !== from) return;
    pause.current = setTimeout(() => moveOn(from), ms);
  }

  async function answer(answerId: Id): Promise<void> {
    if (!question || now.current.taken || now.current.over) return;
    now.current.taken = true;
    setGiven({ answerId });
    if (question.id) answers.current.push({ question_id: question.id, answer_id: answerId });
    holdRound(played());
    const askedAt = Date.now();
    const verdict = await checkAnswer(attemptId, question.id, answerId).catch(() => undefined);
    // Only count the wait if the player hasn't pressed “Next” meanwhile.
    if (now.current.place === place) waited.current += Date.now() - askedAt;
    if (verdict) setVerdicts((known) => ({ ...known, [place]: verdict.correct }));
    if (now.current.place === place) {
      const right = verdict?.correct ? answerId : verdict?.right;
      setGiven({ answerId, settled: true, correct: verdict?.correct, right });
    }
    moveOnIn(rules.afterAnswer, place);
  }

  function timeUp(): void {
    if (now.current.taken || now.current.over) return;
    now.current.taken = true;
    setGiven({ settled: true });
    moveOnIn(rules.afterTimeout, place);
  }

  return {
    /** Seconds played before this page was opened. */
    secondsBefore,
    place,
    question,
    verdicts,
    given,
    /** When the time for the current question runs out. */
    endsAt,
    answer,
    timeUp,
    /** Goes to the next question at once. */
    skip: () => moveOn(place),
  };
}
