import { StyleSheet, Text, View } from 'react-native';
import { Badge, Card } from '../../../member-frame/kit';
import { space, type } from '../../../theme/tokens';
import { pluralize } from '../../../utils/pluralize';

interface CourseLineProps {
  name?: string;
  /** The number of lessons. Hidden if it is 0. */
  lessons?: number;
  tag: string;
}

/** Shows the course that the member is joining, on each page until they have paid. */
export function CourseLine({ name, lessons = 0, tag }: CourseLineProps) {
  return (
    <Card style={styles.card}>
      <Text aria-hidden allowFontScaling={false} style={styles.glyph}>
        📘
      </Text>
      <View style={styles.words}>
        <Text style={type.h3}>{name || 'This course'}</Text>
        {lessons > 0 && <Text style={type.small}>{pluralize(lessons, 'lesson')}</Text>}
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
