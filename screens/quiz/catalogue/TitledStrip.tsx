/*
 * Puts a heading, with an optional hint at its right, above a strip of cards that the caller
 * passes as children. The category rail and the related quizzes are both built on it.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Heading } from '@/member-frame/kit/Heading';
import { Strip } from '@/member-frame/kit/Strip';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';

interface TitledStripProps {
  title: string;
  /**
   * Left out of the layout when missing or empty.
   */
  hint?: string;
  children: ReactNode;
}

/** A few cards side by side under a heading, from edge to edge of the page. */
export function TitledStrip({ title, hint, children }: TitledStripProps) {
  return (
    <View style={styles.section}>
      <View style={styles.head}>
        <Heading style={styles.title}>{title}</Heading>
        {hint && <Text style={styles.hint}>{hint}</Text>}
      </View>
      <Strip gap={10}>{children}</Strip>
    </View>
  );
}

/**
 * `flex: 1` on the title takes the spare width and so pushes the hint to the far end.
 */
const styles = StyleSheet.create({
  section: { marginVertical: space.md },
  head: { flexDirection: 'row', alignItems: 'center', marginBottom: 10 },
  title: { ...mintType.h2, flex: 1 },
  hint: { fontSize: 13, fontWeight: '600', color: colors.text2 },
});
