import { StyleSheet, Text } from 'react-native';
import { colors } from '../../../theme/colors';
import { radius } from '../../../theme/tokens';

const LOOKS = {
  live: { label: 'LIVE', color: colors.red, ground: colors.redBg },
  scheduled: { label: 'SCHEDULED', color: colors.greenVal, ground: colors.greenBg },
  ended: { label: 'ENDED', color: colors.text2, ground: colors.bg3 },
};

interface StateBadgeProps {
  state: string;
  /** Replaces the usual text for the state. */
  label?: string;
}

/** Says whether a live quiz is scheduled, live or over. Hidden for any other state. */
export function StateBadge({ state, label }: StateBadgeProps) {
  if (!Object.hasOwn(LOOKS, state)) return null;
  const look = LOOKS[state as keyof typeof LOOKS];
  return (
    <Text style={[styles.badge, { color: look.color, backgroundColor: look.ground }]}>
      {label ?? look.label}
    </Text>
  );
}

const styles = StyleSheet.create({
  badge: {
    alignSelf: 'flex-start',
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: radius.pill,
    overflow: 'hidden',
    fontSize: 12,
    fontWeight: '800',
  },
});
