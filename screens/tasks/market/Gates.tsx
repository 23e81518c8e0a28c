/*
 * Explains three requirements for doing tasks and shows how many diamonds the member has
 * available. The rows come from a fixed table, and the diamond count is the one value that varies
 * between members.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card } from '@/member-frame/kit';
import { Gem } from '@/member-frame/kit/Gem';
import { colors, mintType } from '@/theme/colors';
import { formatCount } from '@/utils/currency';

/**
 * Names double as React keys and must stay unique. An entry without isMet counts as not met and
 * keeps the neutral sign colours.
 */
const GATES = [
  { sign: '✓', name: 'Skill badge', note: 'Pass a skill quiz to unlock task tiers', isMet: true },
  { sign: '◇', name: 'Entry fee', note: 'Pay the diamond entry to apply' },
  { sign: '⚑', name: 'Verification', note: 'ID or portfolio check for higher tiers' },
];

/** Explains what members generally need before they can do a task. */
export function Gates({ diamonds }: { diamonds: number }) {
  // The sign is hidden from screen readers because the name and note already carry the meaning.
  // Its font doesn't scale, since a larger glyph would outgrow the fixed circle.
  return (
    <Card>
      <View style={styles.row}>
        <Text style={styles.title}>Your gates</Text>
        <Gem size={15} color={colors.greenVal} />
        <Text style={styles.small}>{`${formatCount(diamonds)} available`}</Text>
      </View>
      {GATES.map(({ sign, name, note, isMet }) => (
        <View key={name} style={[styles.row, styles.gate]}>
          <Text aria-hidden allowFontScaling={false} style={[styles.sign, isMet && styles.met]}>
            {sign}
          </Text>
          <View style={styles.words}>
            <Text style={styles.name}>{name}</Text>
            <Text style={styles.small}>{note}</Text>
          </View>
        </View>
      ))}
    </Card>
  );
}

/**
 * Order matters where styles are combined: gate widens the row's gap from 6 to 12, and met
 * replaces the colours of sign. The sign is a circle because its radius, 15, is half its size, and
 * a line height equal to the height of 30 centres the glyph vertically.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  title: { flex: 1, fontSize: 16, fontWeight: '800', color: colors.text1 },
  small: mintType.small,
  gate: { gap: 12, marginTop: 10 },
  sign: {
    width: 30,
    height: 30,
    borderRadius: 15,
    overflow: 'hidden',
    fontSize: 15,
    lineHeight: 30,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.text2,
    backgroundColor: colors.bg3,
  },
  met: { color: colors.btnInk, backgroundColor: colors.greenVal },
  words: { flex: 1 },
  name: { fontSize: 14, fontWeight: '700', color: colors.text1 },
});
