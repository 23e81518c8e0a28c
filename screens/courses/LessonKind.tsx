/*
 * Draws a single line with an icon, the duration and the format's label, such as "12 min · "
 * followed by the label.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Lesson } from '@/member-frame/data/courses';
import { Icon } from '@/platform/Icon';
import { c, type } from '@/theme/tokens';
import { LESSON_FORMATS } from './formats';

/** Shows the length and format of a lesson. */
export function LessonKind({ lesson: { format, durationMin } }: { lesson: Lesson }) {
  // Every format needs an entry in the table, because destructuring a missing one would throw.
  const { label, glyph } = LESSON_FORMATS[format];
  return (
    <View style={styles.line}>
      <Icon name={glyph} size={14} color={c.muted} />
      <Text style={type.small}>{`${durationMin} min · ${label}`}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 5 },
});
