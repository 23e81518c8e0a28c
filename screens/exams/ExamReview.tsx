/*
 * Lists the answers of the exam in progress and submits them after a confirmation. The attempt
 * comes from the `examAttempt` store, so this page and the question page share one state, and
 * picking a question means storing its position and then navigating. Two paths lead to the result:
 * `submitting`, when the member submits here, and `useExamEnd`, when the attempt ends in another
 * way. Once the store is empty, a card with a link to the exam's details takes the page's place.
 */
import { Button, Screen } from '@/member-frame/kit';
import { useAction } from '@/member-frame/kit/useAction';
import { LiveRegion } from '@/platform/LiveRegion';
import { bvAlert } from '@/services/alert';
import { examAttempt, examCounts, setExamPosition } from '@/services/examAttempt';
import type { ScreenProps } from '@/utils/routes';
import { useStore } from '@/utils/store';
import { courseIdIn, examIdIn } from './params';
import { AllQuestions, BlankQuestions, Counts, FlaggedQuestions, Head } from './review/Parts';
import { submitExam } from './sitting/calls';
import { useExamEnd } from './sitting/useExamEnd';
import { TextCard } from './TextCard';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onForward' | 'onBack'>;

/** Shows what is answered, and submits the exam. */
export default function V1ExamReview({ params, onNavigate: go, onForward, onBack }: Props) {
  const certId = examIdIn(params);
  const courseId = courseIdIn(params);
  const attempt = useStore(examAttempt);
  // This hook and the next one stand above the early return, because React needs the same hooks in
  // the same order on every render, also when the attempt disappears while the page is open.
  useExamEnd(attempt, (outcome) => onForward('exam-results', { ...outcome, courseId }));
  const submitting = useAction(submitExam, {
    onDone: (outcome) => go('exam-results', { ...outcome, courseId }),
    once: {
      name: 'exam answers',
      describe: () => ['your exam', 'submitted'],
      isHarmless: true,
      retryHint: 'Your answers are still here — try again.',
      awayButton: 'See the result',
    },
  });

  if (!attempt) {
    return (
      <Screen title="Review answers" onBack={onBack}>
        <TextCard
          title="No exam in progress"
          text="This attempt has already been submitted, or it was not started on this device."
        />
        <Button
          title="See your exam status"
          onPress={() => go('community-exam-intro', { certificationId: certId, courseId })}
        />
      </Screen>
    );
  }

  // Not from the params: they may be about an earlier exam.
  const { certificationId, attemptId } = attempt;
  const examParams = { certId: certificationId, courseId };
  const openQuestions = () => go('exam-quiz', examParams);
  const openQuestion = (questionIndex: number) => {
    // The position has to be stored before the question page opens, since the route's params carry
    // only the exam and the course.
    setExamPosition(questionIndex);
    openQuestions();
  };
  const confirmSubmit = () => {
    // Counted when the member presses the button, so the dialog names the numbers of that moment.
    // "Keep checking" has no handler and changes nothing.
    const { answered, unanswered } = examCounts(attempt);
    bvAlert(
      'Submit the exam?',
      `${answered} answered, ${unanswered} unanswered. Submitting cannot be undone, and there is no second chance on this attempt.`,
      [
        { text: 'Keep checking', style: 'cancel' },
        { text: 'Submit', style: 'destructive', onPress: () => submitting.run(attemptId) },
      ],
    );
  };

  // Back leads to the questions here, not to `onBack`, which only the page without an attempt
  // uses. The live region below stays mounted while its cards come and go, so that screen readers
  // can announce a new one.
  return (
    <Screen title="Review answers" onBack={openQuestions}>
      <Head attempt={attempt} />
      <Counts attempt={attempt} />
      <BlankQuestions attempt={attempt} onPick={openQuestion} />
      <FlaggedQuestions attempt={attempt} onPick={openQuestion} />
      <AllQuestions attempt={attempt} onPick={openQuestion} />
      <LiveRegion>
        {submitting.problem && <TextCard tone="warn" text={submitting.problem} />}
        {attempt.submission === 'unconfirmed' && (
          <TextCard
            tone="warn"
            text="We may already have your first answers. If so, they count, and your changes don’t."
          />
        )}
      </LiveRegion>
      <Button
        title={submitting.busy ? 'Submitting…' : 'Submit exam'}
        disabled={submitting.busy}
        onPress={confirmSubmit}
      />
      <Button
        title="Return to the exam"
        variant="secondary"
        disabled={submitting.busy}
        onPress={openQuestions}
        style={{ marginTop: 8 }}
      />
    </Screen>
  );
}
