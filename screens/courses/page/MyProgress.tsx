/*
 * Shows how far the member is in a course, as a percentage, a bar, a lesson count and the
 * remaining time. Once isFinished accepts the course, a button to the summary appears too.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Course } from '@/member-frame/data/courses';
import { Button, Card, Progress } from '@/member-frame/kit';
import { doneCountIn, isFinished, remainingText } from '@/screens/courses/times';
import { c, space, type } from '@/theme/tokens';

interface MyProgressProps {
  course: Course;
  onSummary: () => void;
}

export function MyProgress({ course, onSummary }: MyProgressProps) {
  // The percentage comes from the course itself, while the lesson count below it is worked out by
  // doneCountIn. Only the text is rounded: for 66.6 it reads "67%", but the bar still gets 66.6.
  const { lessons, progressPct } = course;
  return (
    <Card>
      <View style={styles.line}>
        <Text style={type.h3}>Your progress</Text>
        <Text style={styles.pct}>{`${Math.round(progressPct)}%`}</Text>
      </View>
      <Progress pct={progressPct} accessibilityLabel="Your progress" />
      <View style={styles.line}>
        <Text style={type.small}>{`${doneCountIn(course)} of ${lessons.length} lessons`}</Text>
        <Text style={type.small}>{remainingText(course)}</Text>
      </View>
      <Text style={type.small}>Start where you left off on any device.</Text>
      {isFinished(course) && (
        <Button
          title="See your course summary"
          variant="secondary"
          onPress={onSummary}
          style={styles.button}
        />
      )}
    </Card>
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
  pct: { fontSize: 16, fontWeight: '800', color: c.green },
  button: { marginTop: space.md },
});
