/*
 * Confirms that a lesson is done, shows the progress of the whole course and offers the way on.
 * Progress is derived from the course on each render, so it follows the `course` that the caller
 * passes in. Both ways on are callbacks: one opens the next lesson by its id, the other leads to
 * the certification.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Course, Lesson } from '@/member-frame/data/courses';
import { Button, Card, Progress } from '@/member-frame/kit';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { Icon } from '@/platform/Icon';
import { LessonKind } from '@/screens/courses/LessonKind';
import { doneCountIn, percent, remainingText } from '@/screens/courses/times';
import { c, space, type } from '@/theme/tokens';

interface CompletedProps {
  course: Course;
  /** The next lesson. Undefined after the last one. `nextNumber` is its number in the course. */
  next?: Lesson;
  /**
   * Starts at 1 and only shows together with `next`, so its value has no effect after the last
   * lesson.
   */
  nextNumber: number;
  onOpen: (lessonId: number) => void;
  onCertification: () => void;
}

/** Shown below a lesson that is complete. */
export function Completed({ course, next, nextNumber, onOpen, onCertification }: CompletedProps) {
  const lessonCount = course.lessons.length;
  const doneCount = doneCountIn(course);
  // Counts completed lessons, whereas the bar at the top of Reader shows the place of the open
  // lesson. The two can differ when lessons are done out of order.
  const pct = percent(doneCount, lessonCount);
  // The last card depends on `next` alone, not on the progress. Completing lesson 5 of 5 first
  // therefore shows the certification button, even while the count says "1 of 5 lessons complete".
  return (
    <>
      <Card tone="good" style={styles.line}>
        <Icon name="checkmark-circle" size={22} color={c.green} />
        <Text style={type.h3}>Lesson completed</Text>
      </Card>
      <Card tone="good">
        <View style={styles.between}>
          <Text style={type.h3}>Course progress</Text>
          <Text style={styles.pct}>{`${pct}%`}</Text>
        </View>
        <Progress pct={pct} accessibilityLabel="Course progress" />
        <View style={styles.between}>
          <Text style={styles.small}>{`${doneCount} of ${lessonCount} lessons complete`}</Text>
          <Text style={styles.small}>{remainingText(course)}</Text>
        </View>
        <View style={styles.line}>
          <Icon name="cloud-done-outline" size={15} color={c.greenDark} />
          <Text style={styles.small}>Progress saved</Text>
        </View>
      </Card>
      {next ? (
        <Card>
          <StatusPill dot={false} tone="full" label={`UP NEXT · LESSON ${nextNumber}`} />
          <Text style={styles.name}>{next.name}</Text>
          <LessonKind lesson={next} />
          <Button
            title={`Continue to lesson ${nextNumber}`}
            onPress={() => onOpen(next.id)}
            style={styles.button}
          />
        </Card>
      ) : (
        <Button title="See certification status" onPress={onCertification} />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  between: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    columnGap: space.sm,
    marginVertical: 6,
  },
  pct: { fontSize: 16, fontWeight: '800', color: c.greenDark },
  small: { ...type.small, color: c.textSoft },
  name: { ...type.h3, marginTop: space.sm, marginBottom: 4 },
  button: { marginTop: space.md },
});
