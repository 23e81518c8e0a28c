import { StyleSheet, Text, View } from 'react-native';
import { FitText } from '../../../platform/FitText';
import { Icon, type IconName } from '../../../platform/Icon';
import { c, radius, type } from '../../../theme/tokens';
import { MaybeButton } from '../MaybeButton';
import { useRoom } from '../metrics';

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

/** A figure with its name; several share a row. */
export function StatCard({ icon, value, label, tone = 'plain', onPress }: StatCardProps) {
  const { fill, ink } = TONES[tone];
  const room = useRoom(300);
  return (
    <MaybeButton
      label={`${value} ${label}`}
      onPress={onPress}
      pressedOpacity={0.85}
      style={[styles.card, !room && styles.tall, { backgroundColor: fill }]}
    >
      <Icon name={icon} size={24} color={ink} />
      <View style={room && styles.words}>
        <FitText size={22} style={styles.value}>
          {value}
        </FitText>
        <Text numberOfLines={1} style={type.small}>
          {label}
        </Text>
      </View>
    </MaybeButton>
  );
}

const styles = StyleSheet.create({
  card: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 72,
    padding: 12,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: c.border,
    borderRadius: radius.md,
  },
  tall: { flexDirection: 'column', alignItems: 'stretch', gap: 6 },
  words: { flex: 1 },
  value: { fontWeight: '800', color: c.text },
});
