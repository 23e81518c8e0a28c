/*
 * Draws a card with an icon, a figure and its label in one of three colour schemes. The whole card
 * is one MaybeButton, which gets the optional onPress and a name joined from value and label, such
 * as "3 Orders". Inside, useHasRoom decides whether the icon stands beside the figure or above it.
 */
import { StyleSheet, Text, View } from 'react-native';
import { MaybeButton } from '@/member-frame/kit/MaybeButton';
import { useHasRoom } from '@/member-frame/kit/metrics';
import { FitText } from '@/platform/FitText';
import { Icon, type IconName } from '@/platform/Icon';
import { c, radius, type } from '@/theme/tokens';

/**
 * The ink colours only the icon; the figure has the normal text colour in each tone. A key added
 * here becomes a valid tone at once, since the prop's type is derived from this table.
 */
const TONES = {
  plain: { fill: c.white, ink: c.green },
  green: { fill: c.greenSoft, ink: c.green },
  amber: { fill: c.orangeSoft, ink: c.goldDark },
} as const;

interface StatCardProps {
  icon: IconName;
  value: string | number;
  label: string;
  tone?: keyof typeof TONES;
  onPress?: () => void;
}

/** A card with a figure and its name. Several share a row. */
export function StatCard({ icon, value, label, tone = 'plain', onPress }: StatCardProps) {
  const { fill, ink } = TONES[tone];
  // Without room, both styles below are false, which React Native ignores, so the views fall back
  // to a column.
  const hasRoom = useHasRoom(300);
  return (
    <MaybeButton
      label={`${value} ${label}`}
      onPress={onPress}
      pressedOpacity={0.85}
      style={[styles.card, { backgroundColor: fill }]}
    >
      <View style={hasRoom && styles.line}>
        <Icon name={icon} size={22} color={ink} />
        <View style={hasRoom && styles.value}>
          <FitText size={22} style={styles.figure}>
            {value}
          </FitText>
        </View>
      </View>
      <Text numberOfLines={2} style={type.small}>
        {label}
      </Text>
    </MaybeButton>
  );
}

/**
 * With flex, cards in the same row share its width equally.
 */
const styles = StyleSheet.create({
  card: {
    flex: 1,
    justifyContent: 'center',
    gap: 2,
    minHeight: 72,
    paddingVertical: 12,
    paddingHorizontal: 10,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: c.border,
    borderRadius: radius.md,
  },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  value: { flex: 1 },
  figure: { fontWeight: '800', color: c.text },
});
