import { StyleSheet, Text } from 'react-native';
import { Icon, type IconName } from '../../platform/Icon';
import { Touch } from '../../platform/Touch';
import { c, radius } from '../../theme/tokens';
import { CountBadge } from './CountBadge';

interface TabChipProps {
  label: string;
  icon?: IconName;
  /** Shown after the label. */
  trailing?: IconName;
  on?: boolean;
  /** How many items need attention. 0 isn't shown. */
  badge?: number | string;
  onPress: () => void;
  /** The chip opens another page instead of selecting a tab. */
  leads?: boolean;
}

/** Chips are close together, so their touch areas mustn't overlap. */
const BESIDE = { top: 8, bottom: 8, left: 2, right: 2 };

export function TabChip(props: TabChipProps) {
  const { label, icon, trailing, on: isOn = false, badge, onPress, leads } = props;
  const ink = isOn ? c.white : c.text;
  return (
    <Touch
      role={leads ? 'button' : 'tab'}
      aria-selected={leads ? undefined : isOn}
      aria-label={badge ? `${label}, ${badge}` : label}
      hitSlop={BESIDE}
      onPress={onPress}
      style={({ pressed }) => [styles.chip, isOn && styles.on, pressed && styles.pressed]}
    >
      {icon && <Icon name={icon} size={16} color={ink} />}
      <Text style={[styles.label, { color: ink }]}>{label}</Text>
      <CountBadge count={badge} />
      {trailing && <Icon name={trailing} size={14} color={ink} />}
    </Touch>
  );
}

const styles = StyleSheet.create({
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 40,
    paddingHorizontal: 15,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.pill,
    backgroundColor: c.white,
  },
  on: { borderColor: c.green, backgroundColor: c.green },
  pressed: { opacity: 0.8 },
  label: { fontSize: 14, fontWeight: '600' },
});
