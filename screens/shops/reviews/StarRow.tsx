/*
 * Draws a value as five stars that are hidden from screen readers, so callers must label the
 * rating.
 */
import { StyleSheet, View } from 'react-native';
import { Icon, type IconName } from '@/platform/Icon';
import { c } from '@/theme/tokens';

export function StarRow({ value, size }: { value: number; size: number }) {
  return (
    <View aria-hidden style={styles.row}>
      {[1, 2, 3, 4, 5].map((position) => (
        <Icon key={position} name={starIcon(position, value)} size={size} color={c.orange} />
      ))}
    </View>
  );
}

/**
 * Rounds down to half stars: 3.4 gives three full ones, and 3.5 adds a half.
 */
function starIcon(position: number, value: number): IconName {
  if (value >= position) return 'star';
  return value >= position - 0.5 ? 'star-half' : 'star-outline';
}

const styles = StyleSheet.create({ row: { flexDirection: 'row', gap: 1 } });
