import { View } from 'react-native';
import { Icon } from '@/platform/Icon';
import { c } from '@/theme/tokens';

/** Marks a shop that was checked. Screen readers also read the date. */
export function CheckedMark({ date, size = 15 }: { date?: string; size?: number }) {
  if (!date) return null;
  return (
    <View accessible role="img" aria-label={`Checked on ${date}`}>
      <Icon name="checkmark-circle" size={size} color={c.green} />
    </View>
  );
}
