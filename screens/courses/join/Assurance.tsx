/*
 * Centres a lock icon and the caller's text as one row; `flexShrink` lets a long text wrap beside
 * the icon instead of running out of the row.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/platform/Icon';
import { c, space, type } from '@/theme/tokens';

/** Shows a short note about safe payment. */
export function Assurance({ text }: { text: string }) {
  return (
    <View style={styles.line}>
      <Icon name="lock-closed-outline" size={15} color={c.muted} />
      <Text style={styles.text}>{text}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    marginVertical: space.sm,
  },
  text: { ...type.small, flexShrink: 1 },
});
