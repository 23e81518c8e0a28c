/*
 * Shows one lesson of a course and lets the member complete it or move on. The lesson's format
 * picks the component for its content, and its `completed` flag picks between the complete button
 * and the Completed cards. Saving, opening and closing are left to the caller, which passes the
 * results back as `lesson`, `busy` and `problem`. State that has to outlast a lesson lives in
 * Reader itself, above the keyed Screen.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Course, Lesson } from '@/member-frame/data/courses';
import { Button, Heading, LoadingState, Progress, Screen } from '@/member-frame/kit';
import { loadable } from '@/member-frame/kit/loadable';
import { Notice } from '@/member-frame/kit/Notice';
import { useNewHeading } from '@/platform/tapRule';
import { percent } from '@/screens/courses/times';
import { c, space, type } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';
import { Completed } from './Completed';
import type { useLessonPrefs } from './lessonPrefs';
import { useSleepTimer } from './play/useSleepTimer';
import { WrittenLesson } from './WrittenLesson';

// Loaded only when needed, because each of these uses a large package.
const PdfLesson = loadable(() => import('./pdf/PdfLesson'), LoadingState);
const AudioLesson = loadable(() => import('./play/AudioLesson'), LoadingState);
const VideoLesson = loadable(() => import('./play/VideoLesson'), LoadingState);

interface ReaderProps {
  course: Course;
  lesson: Lesson;
  /**
   * The whole result of useLessonPrefs, held by the caller and only used for written lessons.
   */
  lessonPrefs: ReturnType<typeof useLessonPrefs>;
  busy: boolean;
  /**
   * A message for the member, shown in red above the complete button or the Completed cards.
   */
  problem?: string;
  onComplete: () => void;
  onOpen: (lessonId: number) => void;
  onClose: () => void;
  onNavigate: Navigate;
}

export function Reader(props: ReaderProps) {
  const { course, lesson, lessonPrefs, busy, problem, onClose } = props;
  const { lessons } = course;
  // Kept here, so that these settings also apply to the next lesson.
  const [isTextMode, setTextMode] = useState(false);
  // Runs above the keyed Screen, which is built anew for each lesson. Called inside AudioLesson,
  // the timer would lose its state at every change of lesson.
  const timer = useSleepTimer();
  // Counts from 1, so it is also the index of the next lesson in the array. For lesson 3 of 5,
  // lessons[3] is the fourth lesson and nextNumber is 4; for lesson 5, lessons[5] is undefined and
  // Completed shows the way to the certification. The lesson has to be an object from
  // `course.lessons`, because indexOf compares by identity.
  const lessonNumber = lessons.indexOf(lesson) + 1;
  const pct = percent(lessonNumber, lessons.length);
  // The page's title is the course, so a screen reader has to read out the name of a new lesson.
  useNewHeading(lesson.name);
  return (
    // The key makes each lesson start at the top of the page.
    <Screen key={lesson.id} title={course.name} onBack={onClose}>
      <Text style={styles.eyebrow}>{`LESSON ${lessonNumber} OF ${lessons.length}`}</Text>
      <Heading level={1} style={styles.name}>
        {lesson.name}
      </Heading>
      <View style={styles.line}>
        <Text style={type.small}>{`${lesson.durationMin} min read`}</Text>
        <Text style={type.small}>{`${pct}% complete`}</Text>
      </View>
      <View style={styles.bar}>
        <Progress pct={pct} accessibilityLabel="Place in the course" />
      </View>
      {lesson.format === 'pdf' && (
        <PdfLesson lesson={lesson} isTextMode={isTextMode} onTextMode={setTextMode} />
      )}
      {lesson.format === 'video' && <VideoLesson lesson={lesson} />}
      {lesson.format === 'audio' && <AudioLesson course={course} lesson={lesson} timer={timer} />}
      {lesson.format === 'written' && (
        <WrittenLesson body={lesson.body} lessonPrefs={lessonPrefs} />
      )}
      {problem && <Notice tone="red" text={problem} />}
      {lesson.completed ? (
        <Completed
          course={course}
          next={lessons[lessonNumber]}
          nextNumber={lessonNumber + 1}
          onOpen={props.onOpen}
          onCertification={() => props.onNavigate('community-certification')}
        />
      ) : (
        <Button
          title={busy ? 'Saving…' : 'Mark lesson complete'}
          icon="checkmark-circle-outline"
          disabled={busy}
          onPress={props.onComplete}
        />
      )}
      <Button title="Back to course" variant="secondary" onPress={onClose} style={styles.back} />
    </Screen>
  );
}

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    columnGap: space.sm,
    marginVertical: 6,
  },
  eyebrow: { fontSize: 12, fontWeight: '800', letterSpacing: 0.6, color: c.green },
  name: { ...type.h1, marginTop: 4 },
  bar: { marginBottom: space.md },
  back: { marginTop: space.sm },
});
