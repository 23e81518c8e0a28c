import { StyleSheet, Text, View } from 'react-native';
import type { Course, Lesson } from '../../../member-frame/data/courses';
import { Button, Card, Progress } from '../../../member-frame/kit';
import { StatusPill } from '../../../member-frame/kit/StatusPill';
import { Icon } from '../../../platform/Icon';
import { c, space, type } from '../../../theme/tokens';
import { LessonKind } from '../LessonKind';
import { doneIn, percent, remaining } from '../times';

interface CompletedProps {
  course: Course;
  /** The next lesson. Undefined after the last one. `place` is its number in the course. */
  next?: Lesson;
  place: number;
  onOpen: (lessonId: number) => void;
  /** Called if the member continues after the last lesson. */
  onEnd: () => void;
}

/** Shown below a lesson that is complete. */
export function Completed({ course, next, place, onOpen, onEnd }: CompletedProps) {
  const total = course.lessons.length;
  const done = doneIn(course);
  const pct = percent(done, total);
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
          <Text style={styles.small}>{`${done} of ${total} lessons complete`}</Text>
          <Text style={styles.small}>{remaining(course)}</Text>
        </View>
        <View style={styles.line}>
          <Icon name="cloud-done-outline" size={15} color={c.greenDark} />
          <Text style={styles.small}>Progress saved</Text>
        </View>
      </Card>
      {next ? (
        <Card>
          <StatusPill dot={false} tone="full" label={`UP NEXT · LESSON ${place}`} />
          <Text style={styles.name}>{next.name}</Text>
          <LessonKind lesson={next} />
          <Button
            title={`Continue to lesson ${place}`}
            onPress={() => onOpen(next.id)}
            style={styles.button}
          />
        </Card>
      ) : (
        <Button
          title={course.isAgentTrack ? 'See certification status' : 'See your course summary'}
          onPress={onEnd}
        />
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
