import { useState } from 'react';
import { Button, Screen } from '../../member-frame/kit';
import { bvAlert } from '../../services/alert';
import {
  type ExamAttempt,
  examAttempt,
  examCounts,
  setExamPosition,
} from '../../services/examAttempt';
import { messageOf } from '../../utils/failure';
import type { ScreenProps } from '../../utils/routes';
import { useStore } from '../../utils/store';
import { courseIn, examIn } from './params';
import { outcomeOf } from './review/outcome';
import { Blanks, Counts, Everything, Flagged, Head } from './review/Parts';
import { handInExam } from './sitting/calls';
import { Told } from './Told';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** The last stop before the answers leave the phone. */
export default function V1ExamReview({ params, onNavigate: go, onBack }: Props) {
  const certId = examIn(params);
  const courseId = courseIn(params);
  const attempt = useStore(examAttempt);
  const [problem, setProblem] = useState<string>();

  if (!attempt) {
    return (
      <Screen title="Review answers" onBack={onBack}>
        <Told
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

  // The attempt knows best whose exam it is: the params may come from an older page.
  const exam = { certId: attempt.certificationId, courseId };
  const toQuestions = () => go('exam-quiz', exam);
  const toQuestion = (position: number) => {
    setExamPosition(position);
    toQuestions();
  };
  const sending = attempt.handedIn === 'sending';

  async function submit(final: ExamAttempt) {
    if (examAttempt.get()?.handedIn === 'sending') return;
    setProblem(undefined);
    try {
      const reply = await handInExam(final);
      go('exam-results', { ...outcomeOf(reply, final), courseId });
    } catch (error) {
      setProblem(messageOf(error));
    }
  }

  function confirm(final: ExamAttempt) {
    const { answered, unanswered } = examCounts(final);
    bvAlert(
      'Submit the exam?',
      `${answered} answered, ${unanswered} unanswered. Submitting cannot be undone, and there is no second chance on this attempt.`,
      [
        { text: 'Keep checking', style: 'cancel' },
        { text: 'Submit', style: 'destructive', onPress: () => void submit(final) },
      ],
    );
  }

  return (
    <Screen title="Review answers" onBack={toQuestions}>
      <Head attempt={attempt} />
      <Counts attempt={attempt} />
      <Blanks attempt={attempt} onPick={toQuestion} />
      <Flagged attempt={attempt} onPick={toQuestion} />
      <Everything attempt={attempt} onPick={toQuestion} />
      {problem && <Told tone="warn" text={problem} />}
      <Button
        title={sending ? 'Submitting…' : 'Submit exam'}
        disabled={sending}
        onPress={() => confirm(attempt)}
      />
      <Button
        title="Return to the exam"
        variant="secondary"
        disabled={sending}
        onPress={toQuestions}
        style={{ marginTop: 8 }}
      />
    </Screen>
  );
}
