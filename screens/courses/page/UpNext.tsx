/*
 * Shows the lesson to take next, with its place in the course and a button to open it. The
 * button's words depend on whether any lesson of the course is done.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Course, Lesson } from '@/member-frame/data/courses';
import { Button, Card } from '@/member-frame/kit';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { doneCountIn } from '@/screens/courses/times';
import { space, type } from '@/theme/tokens';

interface UpNextProps {
  course: Course;
  /**
   * Has to be the same object as in `course.lessons`, because indexOf compares by identity. A copy
   * would give -1 and the label "LESSON 0 OF 5". A durationMin of 0 hides the time.
   */
  lesson: Lesson;
  onOpen: () => void;
}

export function UpNext({ course, lesson, onOpen }: UpNextProps) {
  const { lessons } = course;
  return (
    <Card tone="good">
      <View style={styles.line}>
        <Text style={type.small}>Up next</Text>
        <StatusPill
          tone="full"
          dot={false}
          label={`LESSON ${lessons.indexOf(lesson) + 1} OF ${lessons.length}`}
        />
      </View>
      <Text style={type.h3}>{lesson.name}</Text>
      {lesson.durationMin !== 0 && <Text style={type.small}>{`${lesson.durationMin} min`}</Text>}
      <Button
        title={doneCountIn(course) > 0 ? 'Continue lesson' : 'Start first lesson'}
        onPress={onOpen}
        style={styles.button}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginBottom: 6,
  },
  button: { marginTop: space.md },
});
