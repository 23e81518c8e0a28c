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
  chosen?: Id;
  correctId?: Id;
  won?: boolean;
}

const turn = (at: number): Turn => ({ at, endsAt: serverNow() + SECONDS * 1000 });

/** Plays the questions once. Each has a time limit and is checked by the server. */
export function useGuestQuiz(referralCode: string, onEnd: (score: GuestScore) => void) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: a quiz that has started never loads again
  const load = useAsync(() => readQuestions(referralCode), [], { neverAgain: true });
  const questions = load.data ?? [];
  const [now, setNow] = useState<Turn>();
  const [score, setScore] = useState(0);
  const [submitting, setSubmitting] = useState(false);
  const answered = useRef(-1);
  const spent = useRef(0);
  const open = useRef(false);
  const move = useRef<ReturnType<typeof setTimeout>>(undefined);
  const left = useCountdown(now?.endsAt, () => answer(TIMED_OUT));

  useEffect(() => {
    open.current = true;
    return () => {
      open.current = false;
      clearTimeout(move.current);
    };
  }, []);

  async function answer(answerId: Id) {
    const question = now && questions[now.at];
    if (!question || answered.current === now.at) return;
    answered.current = now.at;
    const remaining = (now.endsAt ?? 0) - serverNow();
    spent.current += Math.min(SECONDS, Math.floor(SECONDS - remaining / 1000));
    setNow({ ...now, endsAt: undefined, chosen: answerId });

    // If a check fails, the answer doesn't count and the quiz continues.
    const checking = api.guestCheckAnswer(question.id, answerId);
    const reply = record(await checking.catch(() => undefined));
    if (!open.current) return;
    const won = reply.correct === true;
    const total = score + (won ? 1 : 0);
    setScore(total);
    setNow({
      at: now.at,
      endsAt: undefined,
      chosen: answerId,
      correctId: idSent(reply.correct_id) || undefined,
      won,
    });
    move.current = setTimeout(() => {
      if (now.at + 1 < questions.length) setNow(turn(now.at + 1));
      else void submit(total);
    }, PAUSE_MS);
  }

  async function submit(total: number) {
    setSubmitting(true);
    await api.guestSubmit(total, questions.length, spent.current).catch(() => undefined);
    if (open.current) {
      onEnd({ score: total, total: questions.length, coins: total * COINS_EACH });
    }
  }

  return {
    load,
    questions,
    now,
    left,
    score,
    submitting,
    start: () => setNow(turn(0)),
    answer,
  };
}
