/*
 * Renders one skills course as a card that can be pressed as a whole, and hands the course id to
 * the parent. All its texts come from the `course` prop.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Course } from '@/member-frame/data/courses';
import { Badge, Card } from '@/member-frame/kit';
import { c, space, type } from '@/theme/tokens';

interface SkillCardProps {
  course: Course;
  onOpen: (courseId: number) => void;
}

export function SkillCard({ course, onOpen }: SkillCardProps) {
  const { id, name, description, priceUsd, lessons, minutes } = course;
  // The length is left out if it is missing or 0. With 6 lessons and 40 minutes, the last line
  // reads "6 written lessons · about 40 min".
  const lengthText = minutes ? ` · about ${minutes} min` : '';
  return (
    <Card onPress={() => onOpen(id)} style={styles.card}>
      <Text aria-hidden allowFontScaling={false} style={styles.glyph}>
        📘
      </Text>
      <View style={styles.words}>
        <View style={styles.head}>
          <Text style={styles.name}>{name}</Text>
          <Badge label={priceUsd === 0 ? 'Free' : `$${priceUsd}`} />
        </View>
        {description !== '' && <Text style={styles.about}>{description}</Text>}
        <Text style={type.small}>{`${lessons.length} written lessons${lengthText}`}</Text>
      </View>
    </Card>
  );
}

/**
 * `flex: 1` with `minWidth: 0` lets the words shrink to the space beside the glyph.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', gap: 12 },
  glyph: { fontSize: 28 },
  words: { flex: 1, minWidth: 0, gap: 5 },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: space.sm },
  name: { ...type.h3, flex: 1, minWidth: 0 },
  about: { ...type.small, lineHeight: 19, color: c.textSoft },
});
