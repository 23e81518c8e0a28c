/*
 * Provides three full screens that take the place of the questions: the exam did not start, a
 * different exam is open, or the time has run out. None of them checks whether it applies; the
 * caller chooses one and supplies the handlers. The first two take an `onBack`, while `TimeUp`
 * offers only the button to the exam's status.
 */
import { Button, Screen } from '@/member-frame/kit';
import { TextCard } from '@/screens/exams/TextCard';
import { type ExamAttempt, examCounts, hasTimeLimit } from '@/services/examAttempt';

/** What the exam's page shows when there is no question to answer. */

const NOTHING_RUNS = 'No exam in progress.';

interface NotStartedProps {
  problem: string | undefined;
  /** There was no reply: the exam may have been started. */
  isLost: boolean;
  onBack: () => void;
  onDetails: () => void;
}

/**
 * `isLost` changes the title only, from a plain failure to an open question. The advice to look at
 * the details screen is the same in both cases. An empty `problem` is replaced by the general
 * text, as a missing one is.
 */
export function NotStarted({ problem, isLost, onBack, onDetails }: NotStartedProps) {
  return (
    <Screen title="Final exam" onBack={onBack}>
      <TextCard
        tone="warn"
        title={isLost ? 'Not confirmed yet' : 'The exam did not start'}
        text={[
          problem || NOTHING_RUNS,
          'The exam details screen shows whether an attempt was opened and what your balance is.',
        ]}
      />
      <Button title="Back to the exam details" variant="secondary" onPress={onDetails} />
    </Screen>
  );
}

interface OtherExamOpenProps {
  attempt: ExamAttempt;
  onBack: () => void;
  onOpen: () => void;
}

export function OtherExamOpen({ attempt, onBack, onOpen }: OtherExamOpenProps) {
  // The quotation marks belong to the name, so the fallback reads naturally: "You are in the
  // middle of another exam".
  const name = attempt.certificationName ? `“${attempt.certificationName}”` : 'another exam';
  // Added only for a timed exam, where waiting costs the member time.
  const clockText = hasTimeLimit(attempt) ? ', and your time is running' : '';
  return (
    <Screen title="Final exam" onBack={onBack}>
      <TextCard
        tone="warn"
        title="Another exam is still open"
        text={`You are in the middle of ${name}${clockText}. Finish it before you start this one.`}
      />
      <Button title="Go to the open exam" onPress={onOpen} />
    </Screen>
  );
}

interface TimeUpProps {
  attempt: ExamAttempt;
  onStatus: () => void;
}

export function TimeUp({ attempt, onStatus }: TimeUpProps) {
  // Counts the questions that have an answer, not the correct ones.
  const { answered, total } = examCounts(attempt);
  // Says only that the attempt is over, which holds whether or not answers were sent.
  const endedText = `The ${attempt.certificationName || 'exam'} attempt has ended.`;
  // States a definite fail, so it may be shown only while `attempt.submission` is not set.
  const reason =
    'Answers cannot be submitted after the time limit, so this attempt is recorded as a fail and the fee is not returned.';
  return (
    <Screen title="Final exam">
      <TextCard
        tone="warn"
        title="Time is up"
        text={[
          // The member may have passed with answers that were sent, even without a reply.
          attempt.submission ? endedText : `${endedText} ${reason}`,
          `You answered ${answered} of ${total} questions.`,
        ]}
      />
      <Button title="See your exam status" onPress={onStatus} />
    </Screen>
  );
}
