/*
 * Draws a pill-shaped button with the current period between a calendar and a chevron. It doesn't
 * know the periods: the caller supplies the label and has to change it when onPress is called.
 */
import { StyleSheet, Text } from 'react-native';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { c, radius } from '@/theme/tokens';

interface PeriodButtonProps {
  label: string;
  /** Read out instead of "Showing" and the label. */
  spokenLabel?: string;
  /** Switches to the next period. */
  onPress: () => void;
}

/** Shows the period that a page covers. */
export function PeriodButton({
  label,
  spokenLabel = `Showing ${label}`,
  onPress,
}: PeriodButtonProps) {
  // The label "This week" alone is read as "Showing This week. Change". A spokenLabel replaces
  // only the first part; "Change" is still added.
  return (
    <Touch
      role="button"
      aria-label={`${spokenLabel}. Change`}
      onPress={onPress}
      style={styles.period}
    >
      <Icon name="calendar-outline" size={17} color={c.green} />
      <Text maxFontSizeMultiplier={1.2} style={styles.label}>
        {label}
      </Text>
      <Icon name="chevron-down" size={15} color={c.muted} />
    </Touch>
  );
}

/**
 * The minimum height lets the pill grow with larger type.
 */
const styles = StyleSheet.create({
  period: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 44,
    paddingHorizontal: 12,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: c.border,
    borderRadius: radius.pill,
    backgroundColor: c.white,
  },
  label: { fontSize: 14, fontWeight: '700', color: c.text },
});
