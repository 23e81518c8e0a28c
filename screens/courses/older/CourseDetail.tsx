/*
 * Loads one course by its slug and shows its stages, overall progress and a lesson preview. A
 * press on a stage first looks up whether the member has already passed its exam, then navigates
 * to the stored result or to the exam itself. The screen component owns loading and navigation,
 * while the inner component owns the choice of the previewed stage. Data from the server is
 * converted field by field before it goes to the results screen.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { Async, Heading } from '@/member-frame/kit';
import { usePageWidth } from '@/member-frame/kit/Column';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAction } from '@/member-frame/kit/useAction';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { firstFilled, firstPresent, number, record, text, type Wire } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { type AppCourse, readAppCourse, slugIn } from './calls';
import { Icon } from './kit/Icon';
import { BackLink, Card } from './kit/pieces';
import { BREAK, makeTheme } from './kit/theme';
import { PreviewModal } from './PreviewModal';
import { StageCard } from './StageCard';
import { buildStages, type Stage } from './stages';

type Props = Pick<ScreenProps, 'params' | 'onNavigate'>;

/**
 * Has to be created before the `StyleSheet.create` call at the end, which reads its colors while
 * the module loads.
 */
const theme = makeTheme('light');

/** Shows the stages of the course for one business app. */
export default function CourseDetailScreen({ params, onNavigate: go }: Props) {
  // The slug can arrive directly in the params or nested in `screenParams`, so both places are
  // passed on.
  const slug = slugIn(params.slug, record(params.screenParams).slug);
  // The slug is a dependency, so that a change of course loads the new one.
  const load = useAsync(() => readAppCourse(slug), [slug]);
  // The stage is returned along with the outcome because `onDone` needs its number and ids for the
  // exam route. A stage without a `certId` skips the request and goes to the exam.
  const opening = useAction(
    async (stage: Stage) => ({
      stage,
      outcome: stage.certId ? await readPassedOutcome(stage.certId) : undefined,
    }),
    {
      onDone({ stage: { n, certId, courseId }, outcome }) {
        if (outcome) go('exam-results', outcome);
        else go('course-exam', { slug, stageN: n, certId, courseId });
      },
    },
  );
  return (
    <MintPage refresh={pullToRefresh(load)}>
      <Async
        load={load}
        loadingText="Loading course..."
        failure={{ text: load.error, retryTitle: 'Try Again' }}
      >
        {(course) => (
          <CourseDetail course={course} onBack={() => go('courses')} onStagePress={opening.run} />
        )}
      </Async>
    </MintPage>
  );
}

/**
 * Returns the result of an exam that the member has passed. Returns `undefined` if it can't be
 * loaded, so that the member can still open the exam.
 */
async function readPassedOutcome(certId: number) {
  // The `catch` turns a rejected request into a missing value, so a network failure doesn't reject
  // the whole action.
  const status: Wire = record(await api.certStatus(certId).catch(() => undefined));
  // Both flags must be exactly `true`. Values such as 1 or "true" don't count, and this check is
  // what justifies the fixed `passed: true` below.
  if (status.success !== true || status.has_passed !== true) return undefined;
  // The score of the pass is offered first, and the latest score only stands in for it.
  const scorePct = number(firstPresent(status.passed_score, status.last_score));
  const total = number(status.question_count);
  // `score` is worked back from the percentage: 83% of 30 questions is 24.9, which rounds to 25.
  // If the total is 0, it stays 0.
  return {
    certId,
    certificationName: text(status.certification_name) || undefined,
    passed: true,
    scorePct,
    total,
    score: total > 0 ? Math.round((scorePct * total) / 100) : 0,
    passingScore: maybeNumber(status.passing_score),
    certCode: text(status.certificate_code) || undefined,
    expiresAt: text(status.expires_at) || undefined,
  };
}

/**
 * Keeps a missing value as `undefined` instead of converting it. Only `undefined` counts as
 * missing, so `null` still goes through `number`.
 */
const maybeNumber = (value: unknown) => (value === undefined ? undefined : number(value));

interface CourseDetailProps {
  course: AppCourse;
  onBack: () => void;
  onStagePress: (stage: Stage) => void;
}

function CourseDetail({ course, onBack, onStagePress }: CourseDetailProps) {
  // This one flag switches both the container and the cards, which have to agree for the cards to
  // stand side by side.
  const isWide = usePageWidth() >= BREAK.sidebar;
  // Holds the stage shown in the preview. `undefined` means closed, so no separate open flag can
  // get out of step with it.
  const [previewStage, setPreviewStage] = useState<Stage>();
  const stages = buildStages(course);
  const passedCount = stages.filter(({ status }) => status === 'passed').length;
  // The fallback gives the heading "Certification certification", but keeps it from starting with
  // a blank.
  const name = firstFilled(course.name, 'Certification');
  return (
    <>
      <BackLink theme={theme} label="Back to courses" onPress={onBack} />
      <View style={styles.head}>
        <Text style={styles.tag}>{course.tag}</Text>
        <Heading level={1} style={styles.title}>
          {`${name} certification`}
        </Heading>
      </View>
      <Text style={styles.price}>{`${course.price} app`}</Text>
      <Text style={styles.text}>{course.introText}</Text>
      <Card theme={theme} style={styles.overall}>
        <Text style={styles.label}>OVERALL PROGRESS</Text>
        <Text style={styles.passed}>{`${passedCount} of ${stages.length}`}</Text>
      </Card>
      <View style={styles.segments}>
        {stages.map(({ n, status }) => (
          <View key={n} style={[styles.segment, { backgroundColor: segmentColor(status) }]} />
        ))}
      </View>
      <View style={[styles.stages, isWide && styles.wide]}>
        {stages.map((stage) => (
          <StageCard
            key={stage.n}
            theme={theme}
            s={stage}
            wide={isWide}
            onStagePress={() => onStagePress(stage)}
            onPreview={() => setPreviewStage(stage)}
          />
        ))}
      </View>
      <Card theme={theme} style={styles.badge}>
        <Icon name="award" size={26} color={theme.greenVal} />
        <View style={styles.grow}>
          <Text style={styles.unlocks}>{`Passing all three unlocks the ${name} badge`}</Text>
          <Text style={styles.text}>
            Shown on your profile, and you can list yourself to set the app up for real businesses —
            50% of every subscription you bring on, monthly, for as long as it runs.
          </Text>
        </View>
      </Card>
      <PreviewModal theme={theme} stage={previewStage} onClose={() => setPreviewStage(undefined)} />
    </>
  );
}

/**
 * Every status other than "passed" and "current" gets the neutral line color.
 */
function segmentColor(status: string): string {
  if (status === 'passed') return theme.greenVal;
  return status === 'current' ? theme.goldVal : theme.line;
}

/**
 * `segment` has no color of its own, because the color depends on the status and is added during
 * rendering.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: 10, marginTop: 4 },
  tag: {
    paddingHorizontal: 10,
    paddingVertical: 8,
    borderRadius: 10,
    overflow: 'hidden',
    fontWeight: '800',
    color: theme.greenVal,
    backgroundColor: theme.greenBg,
  },
  title: { flex: 1, fontSize: 23, fontWeight: '800', color: theme.t1 },
  price: { marginTop: 6, fontSize: 14, fontWeight: '700', color: theme.greenVal },
  text: { marginTop: 6, fontSize: 14, lineHeight: 21, color: theme.t2 },
  overall: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginTop: 16,
  },
  label: { fontSize: 12, fontWeight: '700', letterSpacing: 0.9, color: theme.t3 },
  passed: { fontSize: 19, fontWeight: '700', color: theme.greenVal },
  segments: { flexDirection: 'row', gap: 6, marginVertical: 14 },
  segment: { flex: 1, height: 7, borderRadius: 4 },
  stages: { gap: 14 },
  wide: { flexDirection: 'row', flexWrap: 'wrap' },
  badge: { flexDirection: 'row', gap: 14, marginTop: 14 },
  grow: { flex: 1 },
  unlocks: { fontSize: 16, fontWeight: '700', color: theme.t1 },
});
