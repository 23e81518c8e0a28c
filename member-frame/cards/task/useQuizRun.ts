import { useState } from 'react';
import { useQuestion } from '../../../platform/tapRule';
import { givesUp, type TaskAnswer, type TaskQuestion } from '../../data/tasks/quiz';
import { useLeave } from '../../kit/forms/useLeave';
import { useWhen } from '../../kit/useWhen';

/** The choice stays in sight for a moment. */
const PAUSE_MS = 800;

interface QuizRun {
  index: number;
  question: TaskQuestion | undefined;
  /** The question takes no answer any more. */
  closed: boolean;
  /** The answer that was given to it, if any. */
  chosen: unknown;
  choose: (answerId: unknown) => void;
  /** Goes on without an answer. */
  pass: () => void;
  /** The way back, which asks first. */
  leave: () => void;
}

interface Stake {
  /** In diamonds, paid for this attempt. */
  fee: number;
  onLeave: () => void;
}

/** One question after the other; each takes one answer, and the last one ends it once. */
export function useQuizRun(
  questions: readonly TaskQuestion[],
  onEnd: (answers: TaskAnswer[]) => void,
  { fee, onLeave }: Stake,
): QuizRun {
  const [index, setIndex] = useState(0);
  /** What became of each question so far: one that was passed has no answer. */
  const [closed, setClosed] = useState<readonly Partial<TaskAnswer>[]>([]);
  const [isOver, setOver] = useState(questions.length === 0);
  const question = questions[index];
  const mark = closed[index];
  useQuestion(question?.text);
  useWhen(
    mark,
    () => {
      if (index + 1 < questions.length) return setIndex(index + 1);
      setOver(true);
      onEnd(closed.filter(isGiven));
    },
    PAUSE_MS,
  );
  const leave = useLeave(!isOver, onLeave, { round: 'quiz', words: givesUp(fee) });

  const close = (one: Partial<TaskAnswer>) =>
    setClosed((before) => (before.length > index || !question ? before : [...before, one]));
  return {
    index,
    question,
    closed: mark !== undefined,
    chosen: mark?.answer_id,
    choose: (answerId) => close({ question_id: question?.id, answer_id: answerId }),
    pass: () => close({}),
    leave,
  };
}

const isGiven = (one: Partial<TaskAnswer>): one is TaskAnswer => 'answer_id' in one;
