import { useEffect, useRef, useState } from 'react';
import { useQuestion } from '../../../platform/tapRule';
import type { TaskAnswer, TaskQuestion } from '../../data/tasks/quiz';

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
}

/** One question after the other; each takes one answer, and the last one ends it once. */
export function useQuizRun(
  questions: readonly TaskQuestion[],
  onEnd: (answers: TaskAnswer[]) => void,
): QuizRun {
  const [index, setIndex] = useState(0);
  const [mark, setMark] = useState<{ answerId?: unknown }>();
  const answers = useRef<TaskAnswer[]>([]);
  const marked = useRef(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  const question = questions[index];
  useQuestion(question?.text);

  function close(given: { answerId?: unknown }): void {
    if (marked.current || !question) return;
    marked.current = true;
    setMark(given);
    if ('answerId' in given) {
      answers.current.push({ question_id: question.id, answer_id: given.answerId });
    }
    timer.current = setTimeout(() => {
      if (index + 1 >= questions.length) {
        onEnd(answers.current);
        return;
      }
      marked.current = false;
      setMark(undefined);
      setIndex(index + 1);
    }, PAUSE_MS);
  }
  return {
    index,
    question,
    closed: mark !== undefined,
    chosen: mark?.answerId,
    choose: (answerId) => close({ answerId }),
    pass: () => close({}),
  };
}
