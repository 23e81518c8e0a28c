import { StyleSheet, Text, View } from 'react-native';
import { Badge, Card } from '../../../member-frame/kit';
import { space, type } from '../../../theme/tokens';
import { counting } from '../../../utils/counting';

interface CourseLineProps {
  name?: string;
  /** 0 leaves them out. */
  lessons?: number;
  tag: string;
}

/** What the member is about to join, on every page of the way there. */
export function CourseLine({ name, lessons = 0, tag }: CourseLineProps) {
  return (
    <Card style={styles.card}>
      <Text aria-hidden allowFontScaling={false} style={styles.glyph}>
        📘
      </Text>
      <View style={styles.words}>
        <Text style={type.h3}>{name || 'This course'}</Text>
        {lessons > 0 && <Text style={type.small}>{counting(lessons, 'lesson')}</Text>}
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
