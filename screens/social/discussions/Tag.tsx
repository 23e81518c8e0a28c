/*
 * Draws a small pill that holds either the category of a discussion or a fixed solved mark.
 */
import { StyleSheet, Text } from 'react-native';
import { colors } from '@/theme/colors';
import { radius } from '@/theme/tokens';
import { backgroundOf } from './records';

interface TagProps {
  tag: string;
  color?: string;
  isSolved?: boolean;
}

/** The category of a discussion, or that it is solved. */
export function Tag({ tag, color = colors.text2, isSolved }: TagProps) {
  // Solved wins over the category for the text and the background, but the text colour still comes
  // from the caller. Without a `color` it is colors.text2.
  const backgroundColor = isSolved ? colors.greenBg : backgroundOf(tag);
  return (
    <Text numberOfLines={1} style={[styles.tag, { color, backgroundColor }]}>
      {isSolved ? '✓ Solved' : tag}
    </Text>
  );
}

const styles = StyleSheet.create({
  tag: {
    alignSelf: 'flex-start',
    flexShrink: 1,
    paddingHorizontal: 10,
    paddingVertical: 3,
    borderRadius: radius.pill,
    overflow: 'hidden',
    fontSize: 12,
    fontWeight: '700',
  },
});
