/*
 * Turns the loaded statistics into three counts, a progress bar and a sentence. `Async` takes the
 * load state and passes the statistics on to the function inside it, which leaves the choice of
 * the sentence to `progressText`.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { CourseStats } from '@/member-frame/data/courses';
import { Async, Card, Progress, Row, Stat } from '@/member-frame/kit';
import type { AsyncState } from '@/member-frame/kit/useAsync';
import { percent } from '@/screens/courses/times';
import { c, space, type } from '@/theme/tokens';

/** Shows the member's progress in all courses. */
export function Figures({ load }: { load: AsyncState<CourseStats> }) {
  return (
    <Async load={load}>
      {(stats) => {
        const { enrolled, completed, lessonsDone } = stats;
        // The share of started courses that are complete, so 1 of 3 gives 33. The bar and the text
        // both use this value and can't disagree.
        const pct = percent(completed, enrolled);
        return (
          <Card>
            <Text style={type.h3}>Your learning</Text>
            <Row style={styles.figures}>
              <Stat value={enrolled} label="Enrolled" />
              <Stat value={completed} label="Completed" />
              <Stat value={lessonsDone} label="Lessons done" />
            </Row>
            <Progress pct={pct} accessibilityLabel="Completed courses" />
            <View style={styles.line}>
              <Text style={styles.words}>{progressText(stats)}</Text>
              <Text style={styles.pct}>{`${pct}%`}</Text>
            </View>
          </Card>
        );
      }}
    </Async>
  );
}

/**
 * The check for 0 has to come first: with nothing started, both counts are 0, and the second line
 * would claim that every course is complete.
 */
function progressText({ enrolled, completed }: CourseStats): string {
  if (enrolled === 0) return 'Start a course to begin your journey';
  if (completed === enrolled) return 'Every course you started is complete';
  return `${completed} of ${enrolled} started courses complete`;
}

const styles = StyleSheet.create({
  figures: { marginVertical: space.md },
  line: { flexDirection: 'row', gap: space.sm, marginTop: space.sm },
  words: { ...type.small, flex: 1 },
  pct: { fontSize: 13, fontWeight: '700', color: c.green },
});
