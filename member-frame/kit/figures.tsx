/*
 * Draws figures and states from props alone, without any state of its own. `Stat` and `Progress`
 * take their colours from the current palette, while `Badge` and the amount in `Diamonds` use
 * fixed ones. Where a figure consists of several texts, the outer view is a single accessible
 * element with one label, so a screen reader reads it in one go.
 */
import { StyleSheet, Text, View } from 'react-native';
import { FitText } from '@/platform/FitText';
import { WHITE } from '@/theme/palettes';
import { c, radius, type } from '@/theme/tokens';
import { formatCount, useMoney } from '@/utils/currency';
import { Gem } from './Gem';
import { usePalette } from './palette';

/** Small components that show a figure or a status. */

interface StatProps {
  label: string;
  value: string | number;
  /**
   * `green` and `purple` both give the palette's accent colour; only `text` differs.
   */
  tone?: 'text' | 'green' | 'purple';
}

/**
 * The label puts the value first: a value of 12 with the label "Quizzes" is read as "12 Quizzes".
 */
export function Stat({ label, value, tone = 'text' }: StatProps) {
  const { text, accent, muted } = usePalette();
  return (
    <View accessible aria-label={`${value} ${label}`} style={styles.stat}>
      <FitText size={19} style={[styles.value, { color: tone === 'text' ? text : accent }]}>
        {value}
      </FitText>
      <Text style={[type.tiny, styles.centred, { color: muted }]}>{label}</Text>
    </View>
  );
}

interface ProgressProps {
  /**
   * A percentage from 0 to 100, not a fraction: 0.5 fills half a percent of the bar.
   */
  pct: number;
  /** The bar's colour. */
  color?: string;
  /** What the bar measures. Leave this out if a text beside it says the same. */
  accessibilityLabel?: string;
}

export function Progress({ pct, color, accessibilityLabel }: ProgressProps) {
  const { accent, track } = usePalette();
  // `pct || 0` turns NaN, as from 0 divided by 0, into an empty bar. The limits then keep the
  // width valid: -5 becomes 0 and 130 becomes 100. A value of 66.6 is drawn as it is but announced
  // as 67.
  const width = Math.min(100, Math.max(0, pct || 0));
  return (
    <View
      accessible
      aria-hidden={!accessibilityLabel}
      role="progressbar"
      aria-label={accessibilityLabel}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={Math.round(width)}
      style={[styles.track, { backgroundColor: track }]}
    >
      <View style={[styles.bar, { width: `${width}%`, backgroundColor: color ?? accent }]} />
    </View>
  );
}

/**
 * `ground` is the colour behind the label and `ink` the colour of its letters. `purple` looks the
 * same as `green`.
 */
const TONES = {
  green: { ground: c.greenSoft, ink: c.greenDark },
  /** For green cards, on which a green badge has no edge. */
  white: { ground: c.white, ink: c.greenDark },
  purple: { ground: c.greenSoft, ink: c.greenDark },
  orange: { ground: c.orangeSoft, ink: c.goldDark },
  red: { ground: WHITE.badSoft, ink: WHITE.bad },
  blue: { ground: c.blueSoft, ink: c.blue },
  grey: { ground: c.surface, ink: c.muted },
} as const;

/**
 * Follows the keys of `TONES`, so a new tone needs only an entry there.
 */
export type BadgeTone = keyof typeof TONES;

export function Badge({ label, tone = 'green' }: { label: string; tone?: BadgeTone }) {
  const { ground, ink } = TONES[tone];
  return (
    <View style={[styles.badge, { backgroundColor: ground }]}>
      <Text style={[styles.badgeLabel, { color: ink }]}>{label}</Text>
    </View>
  );
}

/**
 * Font sizes of the amount. The gem is scaled from them: at `lg`, 30 * 0.8 makes it 24 wide.
 */
const SIZES = { lg: 30, md: 17, sm: 13 } as const;

interface DiamondsProps {
  amount: number;
  size?: keyof typeof SIZES;
  /** Adds the value in local money. */
  showWorth?: boolean;
}

export function Diamonds({ amount, size = 'md', showWorth = false }: DiamondsProps) {
  const { fmtDiamondWorth } = useMoney();
  const fontSize = SIZES[size];
  // Stays empty without `showWorth`, which also leaves out the second text. The label below is
  // trimmed because it would then end in a space.
  const worth = showWorth ? `≈ ${fmtDiamondWorth(amount)}` : '';
  const countText = formatCount(amount);
  return (
    <View accessible aria-label={`${countText} diamonds ${worth}`.trim()} style={styles.diamonds}>
      <Text style={[styles.amount, { fontSize }]}>{countText}</Text>
      <Gem size={fontSize * 0.8} style={styles.gem} />
      {worth !== '' && <Text style={[type.small, styles.worth]}>{worth}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  stat: { flex: 1, paddingHorizontal: 2 },
  value: { fontWeight: '800', textAlign: 'center' },
  centred: { textAlign: 'center' },
  track: {
    height: 7,
    borderRadius: radius.pill,
    overflow: 'hidden',
  },
  bar: { height: 7 },
  badge: {
    alignSelf: 'flex-start',
    paddingHorizontal: 9,
    paddingVertical: 3,
    borderRadius: radius.pill,
  },
  badgeLabel: { fontSize: 11, fontWeight: '700' },
  diamonds: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline' },
  amount: { fontWeight: '800', color: c.green },
  gem: { alignSelf: 'baseline', marginLeft: 3 },
  worth: { marginLeft: 7 },
});
