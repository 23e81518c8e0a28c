/*
 * Prepares the member for an exam: terms, warnings, past results, and a button to start, resume or
 * find the money. Starting takes several steps, because the fee is charged on the next page. A tap
 * on the start button first fetches the exam again, `confirmStart` then asks with the fee from
 * that reply, and only the confirmation opens the quiz page. Resuming skips the question, since it
 * costs nothing. The locally saved attempt is shared with the quiz page through the `examAttempt`
 * store, and a change of its id makes this page load again.
 */
import { StyleSheet, View } from 'react-native';
import { LockedRest } from '@/member-frame/cards/LockedRest';
import {
  agentRepository,
  type ExamInfo,
  FEE_NOT_LOADED,
  isExamRunning,
  timeLeftText,
} from '@/member-frame/data/agents';
import { toSubWallets } from '@/member-frame/data/cash';
import { Async, Button, EmptyState, Screen } from '@/member-frame/kit';
import { Notice } from '@/member-frame/kit/Notice';
import { useAction } from '@/member-frame/kit/useAction';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useIsSending } from '@/member-frame/kit/useLostRequest';
import { isBlindTap } from '@/platform/tapRule';
import { bvAlert } from '@/services/alert';
import { balance } from '@/services/balance';
import { clearExamAttempt, examAttempt } from '@/services/examAttempt';
import { space } from '@/theme/tokens';
import { kes } from '@/utils/currency';
import { text } from '@/utils/json';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';
import { useStore } from '@/utils/store';
import { PastResults } from './intro/PastResults';
import { Preparation, Terms, Warnings } from './intro/Terms';
import { timeUntil } from './intro/timeUntil';
import { courseIdIn, examIdIn } from './params';
import { closeIfSubmitted, runningExam, START_ACTION } from './sitting/calls';
import { TextCard } from './TextCard';

export { default as ExamQuestion } from './ExamQuestion';
export { default as ExamReview } from './ExamReview';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/**
 * The id is checked here, outside `Intro`, because hooks cannot be skipped by a condition. Without
 * a positive id `Intro` is not mounted, so no request is sent for an exam that does not exist.
 */
export default function V1ExamIntro(props: Props) {
  if (examIdIn(props.params) > 0) return <Intro {...props} />;
  return (
    <Screen title="Final exam" onBack={props.onBack}>
      <EmptyState icon="time-outline" title="This exam is not open yet." />
    </Screen>
  );
}

/**
 * Shows an exam's terms and the member's last results. No later page asks before the fee is taken.
 */
function Intro({ params, onNavigate: go, onBack }: Props) {
  const certId = examIdIn(params);
  const courseId = courseIdIn(params);
  // Only the id is selected, as a dependency of the load below. When an attempt is saved, replaced
  // or cleared, the id changes and the page fetches the exam's new state.
  const attemptId = useStore(examAttempt, (saved) => saved?.attemptId);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the reply to a start may come after the member returned to this page
  const load = useAsync(async () => {
    // Read before the request goes out. An attempt saved while the reply is on its way is then not
    // judged by a reply that may be older than it.
    const savedAttempt = examAttempt.get();
    const exam = await agentRepository.examInfo(certId);
    // The saved attempt may belong to another exam, about which this reply says nothing, so it is
    // passed on only when the ids match.
    if (savedAttempt?.certificationId === certId) closeIfSubmitted(savedAttempt.attemptId, exam);
    return exam;
  }, [certId, attemptId]);
  // True while a start request is still being sent, even if the member has come back to this page
  // meanwhile. Both the start and the return button show as busy then.
  const isStarting = useIsSending(START_ACTION);
  const wallets = useStore(balance, (latest) => latest.wallets);
  // The next page starts the exam at once, and would ignore a blind tap.
  const openExam = () => !isBlindTap() && go('exam-quiz', { ...params, certId });
  // The fee may have changed since the page was loaded, or the exam may run on another phone.
  const checkingExam = useAction(() => agentRepository.examInfo(certId), {
    alert: 'The exam did not start',
    // This action only reads the exam, so it reports that nothing was changed.
    hasChanged: () => false,
    // The order of the checks matters. A running exam also fails `canStart`, so it has to be
    // caught first to get the full reload that brings up its card. The dialog opens only after the
    // fresh reply has passed both checks.
    onDone(latest) {
      const fee = latest.nextFeeLocal;
      // A running exam is shown at the top of the page, and other reasons above the button.
      if (isExamRunning(latest)) return load.reload();
      // No dialog in this case. The quiet reload brings the page up to date, so that it shows the
      // reason itself: a missing fee, a waiting period or too little cash.
      if (fee === undefined || !canStart(latest)) return load.reloadQuietly();
      // A changed fee does not stop the start. If the page shows 500 and the reply says 650, the
      // page is refreshed behind the dialog and the dialog already asks for 650.
      if (fee !== load.data?.nextFeeLocal) load.reloadQuietly();
      confirmStart(latest, fee);
    },
  });

  function confirmStart({ isRetake, durationMinutes }: ExamInfo, fee: number) {
    // This is `false` when the exam has no time limit, and the `|| ''` below keeps the word
    // "false" out of the message. With 45 minutes the sentence ends in "and the 45-minute clock
    // starts immediately".
    const clockWarning =
      durationMinutes > 0 && ` and the ${durationMinutes}-minute clock starts immediately`;
    bvAlert(
      isRetake ? 'Start the retake?' : 'Start the exam?',
      `${kes(fee)} will be taken from your cash balance${clockWarning || ''}.`,
      [
        { text: 'Not yet', style: 'cancel' },
        {
          text: 'Start',
          // Clearing has to come before `openExam`, because the quiz page reads the same store and
          // would find the finished attempt there. An attempt at another exam is left alone.
          onPress: () => {
            // Keep an attempt that is still running, because it contains the answers.
            if (examAttempt.get()?.certificationId === certId && !runningExam()) clearExamAttempt();
            openExam();
          },
        },
      ],
    );
  }

  return (
    <Screen title="Final exam" onBack={onBack}>
      <Async load={load}>
        {(exam) => {
          // Narrower than `exam.inProgress`: an attempt can still be marked as in progress after
          // its time has run out. The card then says so and has no return button, and the start
          // button can appear again.
          const canResume = isExamRunning(exam);
          // The fee is undefined when it could not be loaded. A notice with "Try again" then takes
          // the place of the start button, since the member must not be asked to pay an unknown
          // amount.
          const { nextFeeLocal: fee, canAfford } = exam;
          // While an exam can be resumed, the parts about paying stay hidden. Otherwise the
          // missing amount is the fee less the cash balance, so 650 against 400 asks for 250 more.
          // `Math.max` keeps that amount from going below zero when `canAfford` and the two
          // figures disagree.
          return (
            <>
              <TextCard
                title={exam.name || text(params.certificationName) || 'Certification exam'}
                text="Passing this is one part of becoming certified. You also need to sign your first merchant, so a pass here is progress rather than the certificate itself."
              />
              {exam.inProgress && (
                <TextCard
                  tone="good"
                  title="You have an exam in progress"
                  text={
                    canResume
                      ? `${timeLeftText(exam)}Going back in does not charge you again, and the answers you had chosen are not kept.`
                      : 'Its time has run out, so it is already recorded as a fail.'
                  }
                >
                  {canResume && (
                    <Button
                      title="Return to the exam"
                      busy={isStarting}
                      // Once its time is over, this would start and pay for the next attempt.
                      onPress={() => (isExamRunning(exam) ? openExam() : load.reload())}
                      style={styles.inside}
                    />
                  )}
                </TextCard>
              )}
              <Terms exam={exam} />
              <Preparation exam={exam} />
              <Warnings exam={exam} />
              <PastResults
                exam={exam}
                canResume={canResume}
                onOpen={(outcome) => go('exam-results', { ...outcome, certId, courseId })}
              />
              {exam.cooldownActive && (
                <TextCard
                  title={`Your next attempt opens ${timeUntil(exam.cooldownEnd)}.`}
                  text={`${exam.cooldownDays} days pass between attempts${
                    exam.attemptCount > 0
                      ? ` — you have sat this exam ${pluralize(exam.attemptCount, 'time')}`
                      : ''
                  }.`}
                />
              )}
              {!canAfford && !canResume && fee !== undefined && (
                <TextCard
                  tone="warn"
                  title={`You need ${kes(Math.max(0, fee - exam.cashBalance))} more to sit this exam.`}
                  text={`Cash balance ${kes(exam.cashBalance)} against a fee of ${kes(fee)}. Diamonds cannot pay a fee.`}
                >
                  <Button
                    title="Add money with M-Pesa"
                    variant="secondary"
                    onPress={() => go('community-exam-retake', { certId, courseId })}
                    style={styles.inside}
                  />
                </TextCard>
              )}
              {canAfford && !canResume && (
                <LockedRest dollars={exam.nextFeeUsd ?? 0} wallets={toSubWallets(wallets)} />
              )}
              <View style={styles.buttons}>
                {!canResume && fee === undefined && (
                  <Notice tone="red" text={FEE_NOT_LOADED}>
                    <Button title="Try again" variant="secondary" onPress={load.reload} />
                  </Notice>
                )}
                {!canResume && fee !== undefined && (
                  <Button
                    title={`Start ${exam.isRetake ? 'retake' : 'exam'} · ${kes(fee)}`}
                    busy={isStarting || checkingExam.busy}
                    disabled={!canStart(exam)}
                    onPress={() => checkingExam.run()}
                  />
                )}
                {courseId !== undefined && (
                  <Button
                    title="Review the course first"
                    variant="secondary"
                    onPress={() => go('community-course', { courseId })}
                  />
                )}
              </View>
            </>
          );
        }}
      </Async>
    </Screen>
  );
}

/**
 * Applied twice: to the loaded exam, to disable the button, and to the fresh reply before the
 * dialog. A running exam is excluded because it is to be resumed, not paid for again.
 */
const canStart = (exam: ExamInfo): boolean =>
  exam.canAfford && !exam.cooldownActive && !isExamRunning(exam);

const styles = StyleSheet.create({
  inside: { marginTop: space.sm },
  buttons: { gap: space.sm },
});
