import { useState } from 'react';
import { useQuestion } from '../../../platform/tapRule';
import { givesUp, type TaskAnswer, type TaskQuestion } from '../../data/tasks/quiz';
import { useLeave } from '../../kit/forms/useLeave';
import { useEffectWhen } from '../../kit/useEffectWhen';

/** How long the chosen answer is shown before the next question. */
const PAUSE_MS = 800;

interface QuizRun {
  index: number;
  question: TaskQuestion | undefined;
  /** The question is answered or skipped. */
  closed: boolean;
  /** The id of the chosen answer, if any. */
  chosen: unknown;
  choose: (answerId: unknown) => void;
  /** Skips the question. */
  pass: () => void;
  /** Asks the member before leaving the quiz. */
  leave: () => void;
}

interface Stake {
  /** What the member paid for this attempt, in diamonds. */
  fee: number;
  onLeave: () => void;
}

/**
 * Shows one question after the other. Each can be answered once, and `onEnd` is called once after
 * the last.
 */
export function useQuizRun(
  questions: readonly TaskQuestion[],
  onEnd: (answers: TaskAnswer[]) => void,
  { fee, onLeave }: Stake,
): QuizRun {
  const [index, setIndex] = useState(0);
  /** One entry for each question so far. Skipped questions have no answer. */
  const [closed, setClosed] = useState<readonly Partial<TaskAnswer>[]>([]);
  const [isOver, setOver] = useState(questions.length === 0);
  const question = questions[index];
  const mark = closed[index];
  useQuestion(question?.text);
  useEffectWhen(
    mark,
    () => {
      if (index + 1 < questions.length) return setIndex(index + 1);
      setOver(true);
      onEnd(closed.filter(isGiven));
    },
    PAUSE_MS,
  );
  const leave = useLeave(!isOver, onLeave, { round: 'quiz', words: givesUp(fee) });

  const close = (entry: Partial<TaskAnswer>) =>
    setClosed((previous) =>
      previous.length > index || !question ? previous : [...previous, entry],
    );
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
