import { View } from 'react-native';
import { Icon } from '../../platform/Icon';
import { c } from '../../theme/tokens';

/** Marks a shop that was checked. Screen readers also read the date. */
export function Checked({ on, size = 15 }: { on?: string; size?: number }) {
  if (!on) return null;
  return (
    <View accessible role="img" aria-label={`Checked on ${on}`}>
      <Icon name="checkmark-circle" size={size} color={c.green} />
    </View>
  );
}
