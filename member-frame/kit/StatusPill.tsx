import { StyleSheet, Text, View } from 'react-native';
import { type HexColor, readableInk, tintOf } from '@/theme/palettes';
import { radius } from '@/theme/tokens';
import { withSpaces } from '@/utils/pluralize';
import { usePalette } from './palette';

/**
 * What a status means, or the colour that the page gives it. `full` is for what the member has to
 * act on.
 */
export type Tone = 'full' | 'good' | 'warn' | 'bad' | 'quiet' | 'off' | HexColor;

interface StatusPillProps {
  tone?: Tone;
  /** A text, or the server's own word for a status. Without a label, only the dot shows. */
  label?: string;
  /** False if the text is enough. */
  dot?: boolean;
  /** The label is a code, and is shown unchanged. */
  isCode?: boolean;
}

export function StatusPill({ tone = 'quiet', label, dot = true, isCode }: StatusPillProps) {
  const palette = usePalette();
  const looks = {
    full: { ground: palette.fill, ink: palette.onFill },
    good: { ground: palette.goodSoft, ink: palette.good },
    warn: { ground: palette.warnSoft, ink: palette.warn },
    bad: { ground: palette.badSoft, ink: palette.bad },
    quiet: { ground: palette.sunken, ink: palette.soft },
    off: { ground: palette.sunken, ink: palette.muted },
  };
  const { ground, ink } = isHex(tone)
    ? { ground: tintOf(tone), ink: readableInk(tone) }
    : looks[tone];
  return (
    <View style={[styles.pill, { backgroundColor: ground }]}>
      {dot && <View style={[styles.dot, { backgroundColor: ink }]} />}
      {label && (
        <Text style={[styles.label, { color: ink }]}>{isCode ? label : withSpaces(label)}</Text>
      )}
    </View>
  );
}

const isHex = (tone: Tone): tone is HexColor => tone.startsWith('#');

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignSelf: 'flex-start',
    alignItems: 'center',
    gap: 6,
    maxWidth: '100%',
    minHeight: 24,
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: radius.pill,
  },
  dot: { width: 7, height: 7, borderRadius: 4 },
  label: { flexShrink: 1, fontSize: 12, fontWeight: '700' },
});
