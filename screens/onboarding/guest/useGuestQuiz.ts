/*
 * Runs a guest through a timed quiz: a session is opened with the referral code, the questions are
 * loaded, and `start` puts the first one on a 15-second countdown. An answer, whether chosen or
 * forced by the countdown, goes through `answer`, which has the server check it, shows the result
 * for a moment and then opens the next question or submits the total. State drives what the screen
 * shows, while refs hold what late callbacks must read at once. `start` needs loaded questions,
 * since `answer` returns without effect when there is none at the current index.
 */
import { useEffect, useRef, useState } from 'react';
import { api } from '@/api/backend';
import type { Id } from '@/api/methods/route';
import { type RoundQuestion, toQuestions } from '@/member-frame/data/rounds';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useCountdown } from '@/member-frame/kit/useCountdown';
import { record, toSentId } from '@/utils/json';
import { serverNow } from '@/utils/time';

const SECONDS_EACH = 15;
const PAUSE_MS = 1_200;
const TIMED_OUT = -1;
export const COINS_EACH = 10;

interface GuestScore {
  score: number;
  total: number;
  coins: number;
}

async function readQuestions(referralCode: string): Promise<RoundQuestion[]> {
  // The guest session must be set up before the questions are asked for, so the two calls run one
  // after the other.
  await api.guestInit(referralCode);
  return toQuestions(record(await api.guestGetQuestions()).questions);
}

interface Turn {
  index: number;
  endsAt: number | undefined;
  chosenId?: Id;
  correctId?: Id;
  isCorrect?: boolean;
}

const newTurn = (index: number): Turn => ({ index, endsAt: serverNow() + SECONDS_EACH * 1000 });

/** Plays the questions once. Each has a time limit and is checked by the server. */
export function useGuestQuiz(referralCode: string, onEnd: (score: GuestScore) => void) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: a quiz that has started never loads again
  const load = useAsync(() => readQuestions(referralCode), [], { neverAgain: true });
  const questions = load.data ?? [];
  const [turn, setTurn] = useState<Turn>();
  const [score, setScore] = useState(0);
  const [isSubmitting, setSubmitting] = useState(false);
  const answeredIndex = useRef(-1);
  const spentSeconds = useRef(0);
  const isOpen = useRef(false);
  const nextTimer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const secondsLeft = useCountdown(turn?.endsAt, () => answer(TIMED_OUT));

  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
      clearTimeout(nextTimer.current);
    };
  }, []);

  async function answer(answerId: Id) {
    const question = turn && questions[turn.index];
    // Tapping an answer and running out of time can both happen before the next render. The ref
    // changes at once, so the second call for the same question stops here.
    if (!question || answeredIndex.current === turn.index) return;
    answeredIndex.current = turn.index;
    const remainingMs = (turn.endsAt ?? 0) - serverNow();
    // Counts whole seconds used: with 9,500 ms left, 15 - 9.5 = 5.5 becomes 5. An answer handled
    // after the deadline would give more than 15, so it is capped.
    spentSeconds.current += Math.min(SECONDS_EACH, Math.floor(SECONDS_EACH - remainingMs / 1000));
    setTurn({ ...turn, endsAt: undefined, chosenId: answerId });

    // If a check fails, the answer doesn't count and the quiz continues.
    const checking = api.guestCheckAnswer(question.id, answerId);
    const reply = record(await checking.catch(() => undefined));
    // The screen may have closed during the request, and a timer set after the cleanup would never
    // be cleared.
    if (!isOpen.current) return;
    const isCorrect = reply.correct === true;
    // `score` keeps this render's value inside the closure, so the new total is passed on to
    // `submit` by hand.
    const newScore = score + (isCorrect ? 1 : 0);
    setScore(newScore);
    setTurn({
      index: turn.index,
      endsAt: undefined,
      chosenId: answerId,
      correctId: toSentId(reply.correct_id) || undefined,
      isCorrect,
    });
    nextTimer.current = setTimeout(() => {
      if (turn.index + 1 < questions.length) setTurn(newTurn(turn.index + 1));
      else void submit(newScore);
    }, PAUSE_MS);
  }

  async function submit(endScore: number) {
    setSubmitting(true);
    await api.guestSubmit(endScore, questions.length, spentSeconds.current).catch(() => undefined);
    if (isOpen.current) {
      onEnd({ score: endScore, total: questions.length, coins: endScore * COINS_EACH });
    }
  }

  return {
    load,
    questions,
    turn,
    secondsLeft,
    score,
    isSubmitting,
    start: () => setTurn(newTurn(0)),
    answer,
  };
}
