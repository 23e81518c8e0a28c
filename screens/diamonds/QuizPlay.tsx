/*
 * Plays one attempt at a quiz. Opening the screen starts the attempt, which brings the first
 * question; after that, each press of the button sends the chosen answer and gets either the next
 * question or nothing, which means that the quiz can be completed and judged. `progress` holds the
 * latest outcome and takes precedence over the attempt's first question. The choice is kept apart
 * from it and is cleared only when an answer has gone through.
 */
import { useState } from 'react';
import {
  type DiamondQuizResult,
  type QuizQuestion,
  quizRepository,
} from '@/member-frame/data/quizzes';
import { Async, Button, Screen } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { Notice } from '@/member-frame/kit/Notice';
import { useAsync } from '@/member-frame/kit/useAsync';
import { refreshDiamonds } from '@/services/balance';
import { number } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { Question } from './play/Question';
import { Result } from './play/Result';
import { useCodedAction } from './useCodedAction';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/**
 * Empty until the first answer has been accepted. Each later value replaces the whole object, so
 * it holds a question or a result, not both.
 */
interface Progress {
  question?: QuizQuestion;
  result?: DiamondQuizResult;
}

/** Shows one question at a time. The answers are only sent after the last one. */
export default function V1QuizPlay({ params, onNavigate: go, onBack }: Props) {
  const quizId = number(params.quizId);
  const attempt = useAsync(
    async () => {
      // Without a usable id there is nothing to start, so the load fails here and no attempt is
      // made on the server.
      if (!quizId) throw new Error('request_failed');
      return quizRepository.start(quizId);
    },
    [quizId],
    { neverAgain: true },
  );
  const [progress, setProgress] = useState<Progress>({});
  const [chosenId, setChosenId] = useState<string>();

  const answering = useCodedAction(
    async (question: QuizQuestion, choiceId: string): Promise<Progress> => {
      // The button appears only with a question, and the first question comes from `attempt.data`,
      // so the 0 isn't expected in practice.
      const attemptId = attempt.data?.attemptId ?? 0;
      const nextQuestion = await quizRepository.answer(attemptId, question.id, choiceId);
      if (nextQuestion) return { question: nextQuestion };
      // Refresh the diamonds even if the reply was lost: they may have been paid.
      const judging = quizRepository.complete(attemptId).finally(() => void refreshDiamonds());
      // `finally` passes on the result or the error unchanged, and the refresh isn't awaited, so
      // it can't delay the result.
      return { result: await judging };
    },
    (newProgress) => {
      // Runs only after success. If sending fails, the question and the choice both stay, and the
      // member can press again.
      setProgress(newProgress);
      setChosenId(undefined);
    },
  );

  if (progress.result) return <Result result={progress.result} go={go} />;
  // The outcome is unknown here, so the question and its button give way to a link to the diamond
  // history, where the member can look for the payment.
  if (answering.code === 'maybe_judged') {
    return (
      <Screen title="Quiz" onBack={onBack}>
        <Notice tone="orange" icon="information-circle" text={answering.problem} />
        <Button title="Diamonds earned and spent" onPress={() => go('coin-history')} />
      </Screen>
    );
  }
  const question = progress.question ?? attempt.data?.question;
  // Compares positions counted from 1: question 5 of 5 is the last. Without a question both sides
  // are undefined and this is true, but then no button is shown.
  const isLast = question?.index === question?.total;
  // The question's id is the key, so React builds a new `Screen` for each question and no state
  // inside it carries over from the one before.
  return (
    <Screen
      key={question?.id}
      title="Quiz"
      onBack={onBack}
      footer={
        question && (
          <>
            {answering.problem && (
              <Notice tone="red" icon="alert-circle" text={answering.problem} />
            )}
            <Button
              title={answering.busy ? 'Submitting…' : isLast ? 'Finish' : 'Next question'}
              disabled={chosenId === undefined || answering.busy}
              onPress={() => chosenId !== undefined && answering.run(question, chosenId)}
            />
          </>
        )
      }
    >
      <Async load={attempt}>
        {({ question: firstQuestion }) => (
          <>
            <Question
              question={question ?? firstQuestion}
              chosenId={chosenId}
              onChoose={setChosenId}
            />
            {chosenId !== undefined && !answering.busy && (
              <TextLink muted title="Clear selection" onPress={() => setChosenId(undefined)} />
            )}
          </>
        )}
      </Async>
    </Screen>
  );
}
