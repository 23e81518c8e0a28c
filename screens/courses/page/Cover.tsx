/*
 * Shows the artwork at the top of a course page. The bundled picture is looked up by course name
 * and topic; without one, a fixed panel with a book glyph takes its place and is hidden from
 * screen readers.
 */
import { Image, StyleSheet, Text, View } from 'react-native';
import type { Course } from '@/member-frame/data/courses';
import { usePageWidth } from '@/member-frame/kit/Column';
import { bundledCourseCover } from '@/screens/courses/cover';
import { c, radius, space } from '@/theme/tokens';

export function Cover({ course: { name, topic } }: { course: Course }) {
  const width = usePageWidth();
  const picture = bundledCourseCover(name, topic);
  if (!picture) {
    return (
      <View aria-hidden style={styles.panel}>
        <Text allowFontScaling={false} style={styles.glyph}>
          📘
        </Text>
      </View>
    );
  }
  // The height is worked out in points, since the width is only "100%". One space.md comes off at
  // each side, then 16:9 applies: 320 points of content give a height of 180.
  return (
    <Image
      source={picture}
      accessible
      aria-label={`${name} course artwork`}
      resizeMode="cover"
      style={[styles.picture, { height: Math.round(((width - 2 * space.md) * 9) / 16) }]}
    />
  );
}

const styles = StyleSheet.create({
  panel: {
    height: 130,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: space.md,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  glyph: { fontSize: 56 },
  picture: { width: '100%', marginBottom: space.md, borderRadius: radius.md },
});
