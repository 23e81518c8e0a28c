/*
 * Renders one pathway as a card that opens its courses. Under the title and a one-line summary,
 * the parts become rows in the order given, and each row passes its own course id to the parent
 * through `onOpen`. The card keeps no state, so progress shown here changes only when the parent
 * passes new data.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Course } from '@/member-frame/data/courses';
import { Badge, Button, Card, Heading, Progress } from '@/member-frame/kit';
import { ListRow } from '@/member-frame/kit/ListRow';
import { space, type } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import type { Pathway } from './rows';

interface PathwayCardProps {
  pathway: Pathway;
  onOpen: (courseId: number) => void;
}

export function PathwayCard({ pathway, onOpen }: PathwayCardProps) {
  const { title, parts } = pathway;
  // This is the part that the button at the foot opens. Its press handler checks for `undefined`
  // first, so an empty `parts` makes the press do nothing.
  const [firstPart] = parts;
  return (
    <Card>
      <View style={styles.head}>
        <Text aria-hidden allowFontScaling={false} style={styles.glyph}>
          🎓
        </Text>
        <Heading level={3} style={styles.title}>
          {title}
        </Heading>
        <Badge label="Included" />
      </View>
      <Text style={type.small}>{summaryOf(parts)}</Text>
      {parts.map((course) => (
        <ListRow
          key={course.id}
          title={course.part ?? course.name}
          text={progressText(course)}
          right={
            course.enrolled &&
            course.progressPct > 0 && (
              <View style={styles.bar}>
                <Progress pct={course.progressPct} />
              </View>
            )
          }
          onPress={() => onOpen(course.id)}
        />
      ))}
      <Button
        title={parts.some(({ enrolled }) => enrolled) ? 'Continue' : 'View pathway'}
        onPress={() => firstPart && onOpen(firstPart.id)}
        style={styles.button}
      />
    </Card>
  );
}

function summaryOf(parts: readonly Course[]): string {
  const doneCount = parts.filter(({ progressPct }) => progressPct >= 100).length;
  if (doneCount > 0) return `${doneCount} of ${parts.length} parts complete`;
  // Reached only while no part is complete. A part without a length adds 0, so lengths of 30, none
  // and 45 give 75 min.
  const minutes = parts.reduce((total, part) => total + (part.minutes ?? 0), 0);
  return `${pluralize(parts.length, 'part')} · ${minutes} min`;
}

function progressText({ enrolled, progressPct, minutes }: Course): string {
  // 42.6 is shown as "43% complete".
  const state = enrolled ? `${Math.round(progressPct)}% complete` : 'Not started';
  return minutes ? `${state} · ${minutes} min` : state;
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: space.sm, marginBottom: 4 },
  glyph: { fontSize: 24 },
  title: { ...type.h3, flex: 1 },
  bar: { width: 54 },
  button: { marginTop: space.md },
});
