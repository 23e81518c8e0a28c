import { StyleSheet, Text, View } from 'react-native';
import { Badge, Card } from '@/member-frame/kit';
import { space, type } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';

interface CourseLineProps {
  name?: string;
  /** The number of lessons. Hidden if it is 0. */
  lessonCount?: number;
  tag: string;
}

/** Shows the course that the member is joining, on each page until they have paid. */
export function CourseLine({ name, lessonCount = 0, tag }: CourseLineProps) {
  return (
    <Card style={styles.card}>
      <Text aria-hidden allowFontScaling={false} style={styles.glyph}>
        📘
      </Text>
      <View style={styles.words}>
        <Text style={type.h3}>{name || 'This course'}</Text>
        {lessonCount > 0 && <Text style={type.small}>{pluralize(lessonCount, 'lesson')}</Text>}
        <Badge label={tag} />
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  glyph: { fontSize: 30 },
  words: { flex: 1, gap: 4 },
});
