/*
 * Draws a coloured, pressable tile with a large count, a label and optional extras: a change in
 * percent, a call to action and a note. The change is worked out once as a direction and a size
 * without its sign, which then feed both the visible arrow and the spoken label. Nothing is loaded
 * or kept here.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Icon, type IconName } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { c, radius, type } from '@/theme/tokens';
import { shortCount } from './figures';

/**
 * The ink colours only the leading icon. The change has its own green or red, so a rise stays
 * green on a red tile.
 */
const TONES = {
  green: { background: c.greenSoft, ink: c.greenDark },
  orange: { background: c.orangeSoft, ink: c.goldDark },
  blue: { background: c.blueSoft, ink: c.blue },
  red: { background: c.redSoft, ink: c.red },
} as const;

interface TileProps {
  icon: IconName;
  tone: keyof typeof TONES;
  count: number;
  label: string;
  /** The change from the previous period, in percent. */
  change?: number;
  /** What staff should do, shown next to the figure. */
  actionText?: string;
  /**
   * A line of small print under the label, left out when empty or missing.
   */
  note?: string;
  onPress: () => void;
}

/** A figure that opens the list of the members it counts. */
export function Tile({ icon, tone, count, label, change, actionText, note, onPress }: TileProps) {
  const { background, ink } = TONES[tone];
  // No change counts as up: 0 is shown as "▲ 0%", while a missing change shows nothing at all.
  // That is why the checks here compare with undefined and don't rely on the number being truthy.
  const isUp = change !== undefined && change >= 0;
  // The arrow or the word carries the direction, so the sign is dropped: -4 becomes "▼ 4%".
  const difference = Math.abs(change ?? 0);
  // The spoken form of the same change: -4 adds ", down 4 percent" after the label, and a missing
  // change adds nothing.
  const trendText = change === undefined ? '' : `, ${isUp ? 'up' : 'down'} ${difference} percent`;
  return (
    <Touch
      role="button"
      aria-label={`${shortCount(count)} ${label}${trendText}`}
      onPress={onPress}
      style={({ pressed }) => [
        styles.tile,
        { backgroundColor: background },
        pressed && styles.pressed,
      ]}
    >
      <View style={styles.head}>
        <Icon name={icon} size={20} color={ink} />
        <Icon name="chevron-forward" size={16} color={c.muted} />
      </View>
      <View style={styles.line}>
        <Text style={styles.value}>{shortCount(count)}</Text>
        {change !== undefined && (
          <Text style={[styles.word, { color: isUp ? c.greenDark : c.red }]}>
            {`${isUp ? '▲' : '▼'} ${difference}%`}
          </Text>
        )}
        {actionText && <Text style={[styles.word, { color: c.red }]}>{actionText}</Text>}
      </View>
      <Text style={styles.label}>{label}</Text>
      {note && <Text style={type.small}>{note}</Text>}
    </Touch>
  );
}

const styles = StyleSheet.create({
  tile: { flexGrow: 1, flexBasis: '45%', gap: 4, padding: 12, borderRadius: radius.md },
  pressed: { opacity: 0.85 },
  head: { flexDirection: 'row', justifyContent: 'space-between' },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', gap: 6 },
  value: { fontSize: 22, fontWeight: '800', color: c.text },
  word: { fontSize: 13, fontWeight: '700' },
  label: { fontSize: 13, fontWeight: '600', color: c.textSoft },
});
