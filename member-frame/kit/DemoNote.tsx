/*
 * Shows a grey strip with an information icon and a short text, which callers can replace.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/platform/Icon';
import { c, radius, space } from '@/theme/tokens';

/**
 * Used just when text is undefined, so an empty string gives a note without words.
 */
const DEFAULT_TEXT = 'Demo data. Real profiles and messages arrive with P4 and Track A.';

/** Says that the page's content isn't real. */
export function DemoNote({ text = DEFAULT_TEXT }: { text?: string }) {
  return (
    <View style={styles.note}>
      <Icon name="information-circle-outline" size={16} color={c.muted} />
      <Text style={styles.text}>{text}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  note: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    padding: 10,
    borderRadius: radius.sm,
    backgroundColor: c.tintGrey,
  },
  text: { flex: 1, fontSize: 12.5, color: c.muted },
});
