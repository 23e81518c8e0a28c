import { useEffect, useRef, useState } from 'react';
import { api } from '../../../api/backend';
import type { Id } from '../../../api/methods/row';
import { type RoundQuestion, toQuestions } from '../../../member-frame/data/rounds';
import { useAsync } from '../../../member-frame/kit/useAsync';
import { useCountdown } from '../../../member-frame/kit/useCountdown';
import { idSent, record } from '../../../utils/json';
import { serverNow } from '../../../utils/time';

const SECONDS = 15;
const PAUSE_MS = 1_200;
const TIMED_OUT = -1;
export const COINS_EACH = 10;

interface GuestScore {
  score: number;
  total: number;
  coins: number;
}

async function readQuestions(referralCode: string): Promise<RoundQuestion[]> {
  await api.guestInit(referralCode);
  return toQuestions(record(await api.guestGetQuestions()).questions);
}

interface Turn {
  at: number;
  endsAt: number | undefined;
  chosenId?: Id;
  correctId?: Id;
  won?: boolean;
}

const newTurn = (at: number): Turn => ({ at, endsAt: serverNow() + SECONDS * 1000 });

/** Plays the questions once. Each has a time limit and is checked by the server. */
export function useGuestQuiz(referralCode: string, onEnd: (score: GuestScore) => void) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: a quiz that has started never loads again
  const load = useAsync(() => readQuestions(referralCode), [], { neverAgain: true });
  const questions = load.data ?? [];
  const [turn, setTurn] = useState<Turn>();
  const [score, setScore] = useState(0);
  const [submitting, setSubmitting] = useState(false);
  const answered = useRef(-1);
  const spent = useRef(0);
  const isOpen = useRef(false);
  const move = useRef<ReturnType<typeof setTimeout>>(undefined);
  const left = useCountdown(turn?.endsAt, () => answer(TIMED_OUT));

  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
      clearTimeout(move.current);
    };
  }, []);

  async function answer(answerId: Id) {
    const question = turn && questions[turn.at];
    if (!question || answered.current === turn.at) return;
    answered.current = turn.at;
    const remaining = (turn.endsAt ?? 0) - serverNow();
    spent.current += Math.min(SECONDS, Math.floor(SECONDS - remaining / 1000));
    setTurn({ ...turn, endsAt: undefined, chosenId: answerId });

    // If a check fails, the answer doesn't count and the quiz continues.
    const checking = api.guestCheckAnswer(question.id, answerId);
    const reply = record(await checking.catch(() => undefined));
    if (!isOpen.current) return;
    const hasWon = reply.correct === true;
    const total = score + (hasWon ? 1 : 0);
    setScore(total);
    setTurn({
      at: turn.at,
      endsAt: undefined,
      chosenId: answerId,
      correctId: idSent(reply.correct_id) || undefined,
      won: hasWon,
    });
    move.current = setTimeout(() => {
      if (turn.at + 1 < questions.length) setTurn(newTurn(turn.at + 1));
      else void submit(total);
    }, PAUSE_MS);
  }

  async function submit(total: number) {
    setSubmitting(true);
    await api.guestSubmit(total, questions.length, spent.current).catch(() => undefined);
    if (isOpen.current) {
      onEnd({ score: total, total: questions.length, coins: total * COINS_EACH });
    }
  }

  return {
    load,
    questions,
    turn,
    left,
    score,
    submitting,
    start: () => setTurn(newTurn(0)),
    answer,
  };
}
