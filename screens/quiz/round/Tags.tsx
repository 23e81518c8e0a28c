/*
 * Lays out short texts as centred pills that wrap onto further lines when the row is full.
 */
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { colors } from '@/theme/colors';
import { radius } from '@/theme/tokens';

interface TagsProps {
  tags: readonly string[];
  /**
   * Applied after the own style of the row, so it can override the layout.
   */
  style?: StyleProp<ViewStyle>;
}

/** A few words side by side that describe the round. */
export function Tags({ tags, style }: TagsProps) {
  // Each text is also its React key, so the tags in one list must differ.
  return (
    <View style={[styles.tags, style]}>
      {tags.map((tag) => (
        <Text key={tag} style={styles.tag}>
          {tag}
        </Text>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  tags: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 8 },
  tag: {
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: radius.pill,
    overflow: 'hidden',
    fontSize: 13,
    fontWeight: '600',
    color: colors.greenVal,
    backgroundColor: colors.greenBg,
  },
});
