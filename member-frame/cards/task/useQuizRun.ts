import { useState } from 'react';
import { quitWarning, type TaskAnswer, type TaskQuestion } from '@/member-frame/data/tasks/quiz';
import { useLeave } from '@/member-frame/kit/forms/useLeave';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { useNewHeading } from '@/platform/tapRule';

/** How long the chosen answer is shown before the next question. */
const PAUSE_MS = 800;

interface QuizRun {
  index: number;
  question: TaskQuestion | undefined;
  /** The question is answered or skipped. */
  isClosed: boolean;
  /** The id of the chosen answer, if any. */
  chosenId: unknown;
  choose: (answerId: unknown) => void;
  /** Skips the question. */
  skip: () => void;
  /** Asks the member before leaving the quiz. */
  leave: () => void;
}

interface LeavingOptions {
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
  { fee, onLeave }: LeavingOptions,
): QuizRun {
  const [index, setIndex] = useState(0);
  /** One entry for each question so far. Skipped questions have no answer. */
  const [entries, setEntries] = useState<readonly Partial<TaskAnswer>[]>([]);
  const [isOver, setOver] = useState(questions.length === 0);
  const question = questions[index];
  const currentEntry = entries[index];
  useNewHeading(question?.text);
  useEffectWhen(
    currentEntry,
    () => {
      if (index + 1 < questions.length) return setIndex(index + 1);
      setOver(true);
      onEnd(entries.filter(isAnswer));
    },
    PAUSE_MS,
  );
  const leave = useLeave(!isOver, onLeave, { round: 'quiz', message: quitWarning(fee) });

  const closeQuestion = (entry: Partial<TaskAnswer>) =>
    setEntries((previous) =>
      previous.length > index || !question ? previous : [...previous, entry],
    );
  return {
    index,
    question,
    isClosed: currentEntry !== undefined,
    chosenId: currentEntry?.answer_id,
    choose: (answerId) => closeQuestion({ question_id: question?.id, answer_id: answerId }),
    skip: () => closeQuestion({}),
    leave,
  };
}

const isAnswer = (one: Partial<TaskAnswer>): one is TaskAnswer => 'answer_id' in one;
