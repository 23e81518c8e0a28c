import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { titleRef } from '@/platform/focus';
import { c, space, type } from '@/theme/tokens';
import { BackArrow } from './BackArrow';

interface PageTitleProps {
  title: string;
  /** A line right under the title. */
  sub?: string;
  onBack?: () => void;
  right?: ReactNode;
}

/** The row at the top of a screen: the back button, the title, and buttons at the right. */
export function PageTitle({ title, sub, onBack, right }: PageTitleProps) {
  return (
    <View style={[styles.row, !title && !right && styles.bare]}>
      {onBack && <BackArrow onPress={onBack} />}
      <View style={styles.words}>
        {/* Grows only a little in large type, or longer words wouldn't fit. */}
        <Text
          ref={title ? titleRef : undefined}
          role={title ? 'heading' : undefined}
          numberOfLines={3}
          maxFontSizeMultiplier={1.1}
          style={styles.title}
        >
          {title}
        </Text>
        {sub ? <Text style={type.small}>{sub}</Text> : null}
      </View>
      {right && <View style={styles.right}>{right}</View>}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 56,
    gap: space.xs,
    paddingHorizontal: space.lg,
    paddingVertical: space.sm,
    backgroundColor: c.white,
  },
  // Without a title, the page's own heading follows and needs no second margin above it.
  bare: { minHeight: 44, paddingVertical: 0 },
  words: { flex: 1 },
  right: { flexShrink: 1 },
  title: { fontSize: 30, fontWeight: '800', letterSpacing: -0.8, color: c.text },
});
