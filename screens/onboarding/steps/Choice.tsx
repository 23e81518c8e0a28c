/*
 * Draws one answer as a pressable radio row and keeps no state of its own. The parent passes
 * `selected` and must change it in `onPress`, so keeping a single row chosen within a group is the
 * parent's job.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { colors, mintType } from '@/theme/colors';

interface ChoiceProps {
  /** An emoji or icon before the text. */
  mark?: ReactNode;
  title: string;
  text?: string;
  selected: boolean;
  onPress: () => void;
}

/** A radio button with a text. */
export function Choice({ mark, title, text, selected, onPress }: ChoiceProps) {
  // The accessible name joins title and text. `filter(Boolean)` drops a missing text, so a title
  // alone is read without a trailing comma.
  return (
    <Pressable
      role="radio"
      aria-label={[title, text].filter(Boolean).join(', ')}
      aria-checked={selected}
      style={[styles.row, selected && styles.chosen]}
      onPress={onPress}
    >
      {mark}
      <View style={styles.words}>
        <Text style={styles.title}>{title}</Text>
        {text && <Text style={styles.text}>{text}</Text>}
      </View>
      {selected && <Text style={styles.tick}>✓</Text>}
    </Pressable>
  );
}

/**
 * `chosen` follows `row` in the style array, so its border and background colours win.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 54,
    marginTop: 10,
    paddingHorizontal: 14,
    paddingVertical: 10,
    borderWidth: 1.5,
    borderColor: colors.border,
    borderRadius: 14,
    backgroundColor: colors.bg1,
  },
  chosen: { borderColor: colors.green, backgroundColor: colors.greenBg },
  words: { flex: 1 },
  title: { fontSize: 16, fontWeight: '600', color: colors.text1 },
  text: { ...mintType.small, marginTop: 2 },
  tick: { fontSize: 18, fontWeight: '800', color: colors.greenVal },
});
