import { StyleSheet, Text } from 'react-native';
import { Touch } from '../../platform/Touch';
import { c, radius, space } from '../../theme/tokens';
import { pressedState } from './pressed';

interface ChipProps {
  label: string;
  /** Leave it out where a press only does something. */
  selected?: boolean;
  onPress?: () => void;
  /** A short text before the label, such as an emoji. */
  icon?: string;
}

export function Chip({ label, selected, onPress, icon }: ChipProps) {
  return (
    <Touch
      role="button"
      aria-label={label}
      {...pressedState(selected)}
      hitSlop={4}
      onPress={onPress}
      style={({ pressed }) => [styles.chip, selected && styles.selected, pressed && styles.pressed]}
    >
      {icon && <Text style={styles.icon}>{icon}</Text>}
      <Text style={[styles.label, selected && styles.selectedLabel]}>{label}</Text>
    </Touch>
  );
}

const styles = StyleSheet.create({
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    maxWidth: '100%',
    minHeight: 38,
    marginRight: space.sm,
    marginBottom: space.sm,
    paddingHorizontal: space.md,
    paddingVertical: 6,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: c.border,
    borderRadius: radius.pill,
    backgroundColor: c.white,
  },
  selected: { borderColor: c.green, backgroundColor: c.greenSoft },
  pressed: { opacity: 0.8 },
  icon: { marginRight: 5, fontSize: 13 },
  label: { flexShrink: 1, fontSize: 13, color: c.text },
  selectedLabel: { fontWeight: '700', color: c.greenDark },
});
