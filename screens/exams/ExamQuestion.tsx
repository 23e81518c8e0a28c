/*
 * Runs a sitting from start to end. `useStart` begins the exam, the attempt arrives through the
 * `examAttempt` store, and `useExamEnd` watches it and forwards the outcome to the result page.
 * The order of the early returns matters: starting, then no attempt for this exam, then time over,
 * and only then the questions.
 */
import { useEffect } from 'react';
import { StyleSheet, Text } from 'react-native';
import { LoadingState, Screen } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { bvAlert } from '@/services/alert';
import {
  clearExamAttempt,
  type ExamAttempt,
  examAttempt,
  hasTimeLimit,
} from '@/services/examAttempt';
import { fetchScreens } from '@/services/screens';
import { space, type } from '@/theme/tokens';
import { text } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { useStore } from '@/utils/store';
import { courseIdIn, examIdIn } from './params';
import { Footer } from './sitting/Footer';
import { NotStarted, OtherExamOpen, TimeUp } from './sitting/Instead';
import { Question, QuestionTop, questionIndexOf } from './sitting/Question';
import { useExamEnd } from './sitting/useExamEnd';
import { useStart } from './sitting/useStart';

/** The exam itself, with its questions and its clock. */
export default function V1ExamQuestion(props: ScreenProps) {
  const { params, onNavigate: go, onForward, onBack, onBalanceChange, isRestored } = props;
  const certId = examIdIn(params);
  const courseId = courseIdIn(params);
  // Everything but `isStarting` describes why a start failed and is passed on unchanged to
  // `NotStarted`.
  const { isStarting, ...failure } = useStart({
    certId,
    name: text(params.certificationName),
    restored: isRestored,
    onNavigate: go,
    onEnd: onBalanceChange,
  });
  const attempt = useStore(examAttempt);
  useEffect(() => fetchScreens('community-exam-review', 'exam-results'), []);
  const isTimeUp = useExamEnd(attempt, (outcome) =>
    onForward('exam-results', { ...outcome, courseId }),
  );
  const openDetails = () => go('community-exam-intro', { certificationId: certId, courseId });

  // Comes first because the store may still be empty or hold an older attempt while the request
  // runs. There is no back button or exit during the start.
  if (isStarting) {
    return (
      <Screen title="Final exam">
        <LoadingState label="Starting your exam…" />
      </Screen>
    );
  }
  // A missing attempt lands here too, since `undefined` never equals the id. Past this block the
  // attempt is known to belong to this exam.
  if (attempt?.certificationId !== certId) {
    // An attempt at another exam matters only while its time lasts; then the member is offered the
    // way to it.
    if (!attempt || isTimeUp)
      return <NotStarted {...failure} onBack={onBack} onDetails={openDetails} />;
    const openOtherExam = () => go('exam-quiz', { certId: attempt.certificationId });
    return <OtherExamOpen attempt={attempt} onBack={onBack} onOpen={openOtherExam} />;
  }
  if (isTimeUp) {
    // The attempt is kept until the member responds, because `TimeUp` displays it.
    const acknowledge = () => {
      clearExamAttempt();
      openDetails();
    };
    return <TimeUp attempt={attempt} onStatus={acknowledge} />;
  }
  // The key changes with the question, so React builds the screen anew and no scroll position or
  // local state carries over.
  return (
    <Screen
      key={questionIndexOf(attempt)}
      title="Final exam"
      right={
        <TextLink
          title="Exit"
          accessibilityLabel="Leave the exam"
          onPress={() => confirmLeave(attempt, onBack)}
        />
      }
      top={<QuestionTop attempt={attempt} />}
      footer={
        <Footer
          attempt={attempt}
          onReview={() => go('community-exam-review', { certId, courseId })}
        />
      }
    >
      <Question attempt={attempt} />
      <Text style={styles.note}>
        Your answers stay on this device until you submit. Nothing is saved to the server before
        then.
      </Text>
    </Screen>
  );
}

/**
 * Leaving neither submits nor clears the attempt; it only calls `onLeave`. The clock is mentioned
 * only for exams that have a limit.
 */
function confirmLeave(attempt: ExamAttempt, onLeave: () => void): void {
  const loss = hasTimeLimit(attempt)
    ? 'The clock keeps running while you are away, and the answers you have chosen are not saved anywhere.'
    : 'The answers you have chosen are not saved anywhere.';
  bvAlert('Leave the exam?', `${loss} Coming back reopens the attempt with every question blank.`, [
    { text: 'Stay', style: 'cancel' },
    { text: 'Leave', style: 'destructive', onPress: onLeave },
  ]);
}

const styles = StyleSheet.create({
  note: { ...type.small, marginTop: space.sm, lineHeight: 19 },
});
