/*
 * Shows one stage of a course through useStage. The hook's load state picks between a loading
 * label and the page, and its course then picks between an error with a retry, the lessons, and an
 * invitation to join. Marks and counts of completed lessons live in the hook, so a tap on a
 * lesson's mark goes to stage.toggleComplete and comes back as a new course. The only state kept
 * here is which lesson is open. The exam row is shown in every loaded state, even after an error.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text } from 'react-native';
import {
  Button,
  Card,
  EmptyState,
  ErrorState,
  Heading,
  LoadingState,
  Progress,
} from '@/member-frame/kit';
import { ListRow } from '@/member-frame/kit/ListRow';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { percent } from '@/screens/courses/times';
import { colors } from '@/theme/colors';
import { number, text } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { slugIn } from './calls';
import { LessonRow } from './LessonRow';
import { type StageCourse, useStage } from './useStage';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** Shows the lessons of one stage, and opens its exam. */
export default function StageStudyScreen({ params, onNavigate: go, onBack }: Props) {
  // A missing or empty slug becomes the default, so a page opened without params is titled "Car
  // Wash".
  const slug = slugIn(params.slug);
  // This stays a string counted from 1. The hook subtracts 1 to find the stage's progress, so "1"
  // reads stages[0].
  const stageN = text(params.stageN) || '1';
  const courseId = number(params.courseId);
  // The hook copies courseId into its state on the first render, so a later change of this param
  // alone does not switch the stage.
  const stage = useStage({ slug, stageN, courseId });
  const { load, course } = stage;
  // titleOf is a const further down, which works because this runs at render time, after the whole
  // module has been evaluated.
  const appName = titleOf(slug);
  // The assessment row and the card for finished lessons share this function, so both open the
  // exam with the same params.
  const openExam = () =>
    go('course-exam', { slug, stageN, certId: number(params.certId), courseId });
  const backLabel = `Back to ${appName} certification`;
  // A failed reload leaves the hook's course as it was. The error needs course to be undefined, so
  // after a failed refresh the lessons from the last good load stay on the page.
  return (
    <MintPage refresh={pullToRefresh(load)}>
      {load.loading ? (
        <LoadingState label="Loading lessons..." />
      ) : (
        <>
          <Pressable role="button" aria-label={backLabel} onPress={onBack} style={styles.back}>
            <Text style={styles.backText}>{`← ${backLabel}`}</Text>
          </Pressable>
          <Text style={styles.stage}>{`Stage ${stageN} · ${appName}`.toUpperCase()}</Text>
          <Heading level={1} style={styles.title}>
            {course?.name || 'Course'}
          </Heading>
          {!course && <ErrorState code={load.error} onRetry={load.reload} />}
          {course?.isJoined && <Lessons course={course} stage={stage} onExam={openExam} />}
          {course && !course.isJoined && (
            <EmptyState
              emoji="📘"
              title="Join the course to read its lessons"
              action={
                <Button
                  title="See the course"
                  onPress={() => go('community-course', { courseId: stage.courseId })}
                />
              }
            />
          )}
          <ListRow emoji="📝" title="Assessment" text="Exam" onPress={openExam} />
        </>
      )}
    </MintPage>
  );
}

interface LessonsProps {
  course: StageCourse;
  stage: ReturnType<typeof useStage>;
  onExam: () => void;
}

/**
 * Mounted only for a joined course. The loading label takes its place while load.loading is true,
 * so a reload that sets it also closes the open lesson.
 */
function Lessons({ course, stage, onExam }: LessonsProps) {
  // Both counts come from the hook's course and not from the length of the sections. With 0
  // lessons, 0 >= 0 would hold, so the exam card also asks for lessonCount > 0.
  const { sections, lessonCount, completedCount } = course;
  // One id means that one lesson at most is open. With 3 open, a tap on 5 opens 5 and closes 3,
  // and a tap on 3 sets undefined, which closes it.
  const [openId, setOpenId] = useState<number>();
  return (
    <>
      <Card>
        <Text
          style={styles.progress}
        >{`${completedCount} of ${lessonCount} lessons complete`}</Text>
        <Progress
          pct={percent(completedCount, lessonCount)}
          accessibilityLabel="Completed lessons"
        />
      </Card>
      {lessonCount > 0 && completedCount >= lessonCount && (
        <Card tone="good" onPress={onExam}>
          <Text style={styles.ready}>✓ All lessons complete — you're ready for the exam</Text>
          <Text style={styles.exam}>Go to exam →</Text>
        </Card>
      )}
      {sections.map((section, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two can have the same name
        <Card key={index}>
          <Text style={styles.section}>{section.name.toUpperCase()}</Text>
          {section.lessons.map((lesson) => (
            <LessonRow
              key={lesson.id}
              l={lesson}
              isOpen={lesson.id === openId}
              busy={stage.isSaving(lesson.id)}
              onToggle={() => setOpenId(lesson.id === openId ? undefined : lesson.id)}
              onMarkDone={() => stage.toggleComplete(lesson.id)}
            />
          ))}
        </Card>
      ))}
    </>
  );
}

/** Turns "car-wash" into "Car Wash". */
const titleOf = (slug: string): string =>
  slug.replace(/-/g, ' ').replace(/\b\w/g, (first) => first.toUpperCase());

const styles = StyleSheet.create({
  back: { minHeight: 44, justifyContent: 'center' },
  backText: { fontSize: 14, fontWeight: '600', color: colors.text2 },
  stage: { marginTop: 8, fontSize: 12, fontWeight: '800', color: colors.goldVal },
  title: { marginTop: 4, marginBottom: 14, fontSize: 23, fontWeight: '800', color: colors.text1 },
  progress: { marginBottom: 8, fontSize: 14, fontWeight: '600', color: colors.text1 },
  ready: { fontSize: 15, fontWeight: '700', color: colors.greenVal },
  exam: { marginTop: 6, fontSize: 14, fontWeight: '700', color: colors.greenVal },
  section: { fontSize: 12, fontWeight: '800', letterSpacing: 0.6, color: colors.text3 },
});
