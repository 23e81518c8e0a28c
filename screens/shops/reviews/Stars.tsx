/*
 * Turns a number into five icons that screen readers skip, so the rating needs a label elsewhere.
 */
import { StyleSheet, View } from 'react-native';
import { Icon, type IconName } from '../../../platform/Icon';
import { c } from '../../../theme/tokens';

export function StarRow({ value, size }: { value: number; size: number }) {
  return (
    <View aria-hidden style={styles.row}>
      {[1, 2, 3, 4, 5].map((place) => (
        <Icon key={place} name={starAt(place, value)} size={size} color={c.orange} />
      ))}
    </View>
  );
}

/**
 * With 4.7, places 1 to 4 are full and the fifth is half, since 4.7 is at least 4.5.
 */
function starAt(place: number, value: number): IconName {
  if (value >= place) return 'star';
  return value >= place - 0.5 ? 'star-half' : 'star-outline';
}

const styles = StyleSheet.create({ row: { flexDirection: 'row', gap: 1 } });
