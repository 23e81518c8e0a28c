import { useEffect } from 'react';
import { StyleSheet, Text } from 'react-native';
import { LoadingState, Screen } from '../../member-frame/kit';
import { TextLink } from '../../member-frame/kit/forms/TextLink';
import { bvAlert } from '../../services/alert';
import {
  clearExamAttempt,
  type ExamAttempt,
  examAttempt,
  hasLimit,
} from '../../services/examAttempt';
import { fetchScreens } from '../../services/screens';
import { type } from '../../theme/tokens';
import { text } from '../../utils/json';
import type { ScreenProps } from '../../utils/routes';
import { useStore } from '../../utils/store';
import { courseIn, examIn } from './params';
import { Footer } from './sitting/Footer';
import { NotStarted, OtherOpen, TimeUp } from './sitting/Instead';
import { positionOf, Question } from './sitting/Question';
import { useStart } from './sitting/useStart';
import { useStillOpen } from './sitting/useStillOpen';

/** The exam itself, with its questions and its clock. */
export default function V1ExamQuestion(props: ScreenProps) {
  const { params, onNavigate: go, onForward, onBack, onBalanceChange, restored } = props;
  const certId = examIn(params);
  const courseId = courseIn(params);
  const { starting, ...outcome } = useStart({
    certId,
    name: text(params.certificationName),
    restored,
    onNavigate: go,
    onEnd: onBalanceChange,
  });
  const attempt = useStore(examAttempt);
  useEffect(() => fetchScreens('community-exam-review', 'exam-results'), []);
  const isOver = useStillOpen(attempt, (outcome) =>
    onForward('exam-results', { ...outcome, courseId }),
  );
  const toDetails = () => go('community-exam-intro', { certificationId: certId, courseId });

  if (starting) {
    return (
      <Screen title="Final exam">
        <LoadingState label="Starting your exam…" />
      </Screen>
    );
  }
  if (attempt?.certificationId !== certId) {
    if (!attempt || isOver)
      return <NotStarted {...outcome} onBack={onBack} onDetails={toDetails} />;
    const toOpen = () => go('exam-quiz', { certId: attempt.certificationId });
    return <OtherOpen attempt={attempt} onBack={onBack} onOpen={toOpen} />;
  }
  if (isOver) {
    const acknowledge = () => {
      clearExamAttempt();
      toDetails();
    };
    return <TimeUp attempt={attempt} onStatus={acknowledge} />;
  }
  return (
    <Screen
      key={positionOf(attempt)}
      title="Final exam"
      right={
        <TextLink
          title="Exit"
          accessibilityLabel="Leave the exam"
          onPress={() => leave(attempt, onBack)}
        />
      }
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

function leave(attempt: ExamAttempt, onLeave: () => void): void {
  const loss = hasLimit(attempt)
    ? 'The clock keeps running while you are away, and the answers you have chosen are not saved anywhere.'
    : 'The answers you have chosen are not saved anywhere.';
  bvAlert('Leave the exam?', `${loss} Coming back reopens the attempt with every question blank.`, [
    { text: 'Stay', style: 'cancel' },
    { text: 'Leave', style: 'destructive', onPress: onLeave },
  ]);
}

const styles = StyleSheet.create({
  note: { ...type.small, lineHeight: 19 },
});
