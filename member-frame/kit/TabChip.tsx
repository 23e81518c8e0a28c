/*
 * Draws a rounded chip that either selects a tab or opens a page. The parent decides whether it is
 * on; the chip only reports presses. Its role follows opensPage, so screen readers announce a
 * button or a tab to match.
 */
import { StyleSheet, Text } from 'react-native';
import { Icon, type IconName } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { c, radius } from '@/theme/tokens';
import { CountBadge } from './CountBadge';

interface TabChipProps {
  label: string;
  icon?: IconName;
  /** Shown after the label. */
  endIcon?: IconName;
  /**
   * Sets the colours in both cases, but is announced as selected only for a tab.
   */
  isOn?: boolean;
  /** How many items need attention. 0 isn't shown. */
  badge?: number | string;
  onPress: () => void;
  /** The chip opens another page instead of selecting a tab. */
  opensPage?: boolean;
}

/** Chips are close together, so their touch areas mustn't overlap. */
const TOUCH_MARGINS = { top: 8, bottom: 8, left: 2, right: 2 };

export function TabChip(props: TabChipProps) {
  const { label, icon, endIcon, isOn = false, badge, onPress, opensPage } = props;
  // Shared by the label and both icons, to keep them readable on the green or white ground.
  const ink = isOn ? c.white : c.text;
  return (
    <Touch
      role={opensPage ? 'button' : 'tab'}
      aria-selected={opensPage ? undefined : isOn}
      aria-label={badge ? `${label}, ${badge}` : label}
      hitSlop={TOUCH_MARGINS}
      onPress={onPress}
      style={({ pressed }) => [styles.chip, isOn && styles.on, pressed && styles.pressed]}
    >
      {icon && <Icon name={icon} size={16} color={ink} />}
      <Text style={[styles.label, { color: ink }]}>{label}</Text>
      <CountBadge count={badge} />
      {endIcon && <Icon name={endIcon} size={14} color={ink} />}
    </Touch>
  );
}

/**
 * With the touch margins of 8 above and below, a chip 40 high can be pressed over a height of 56.
 */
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
