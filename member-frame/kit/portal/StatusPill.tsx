/*
 * Draws a pill with a coloured dot and a word for the state of a merchant or a listing. The state
 * is looked up in one of two tables, and an unknown one gets neutral colours. Listing states bring
 * their own word, but merchant states don't, so the caller has to pass a label for those.
 */
import { StyleSheet, Text, View } from 'react-native';
import { c, radius } from '../../../theme/tokens';

interface Look {
  ground: string;
  ink: string;
  label?: string;
}

const NEUTRAL: Look = { ground: c.chip, ink: c.text };

const MERCHANT: Readonly<Record<string, Look>> = {
  approved: { ground: c.greenSoft, ink: c.greenDark },
  pending_review: { ground: c.orangeSoft, ink: c.goldDark },
  draft: { ground: c.chip, ink: c.textSoft },
  rejected: { ground: c.redSoft, ink: c.red },
  suspended: { ground: c.chip, ink: c.textSoft },
};

const LISTING: Readonly<Record<string, Look>> = {
  active: { ground: c.greenSoft, ink: c.greenDark, label: 'Active' },
  draft: { ground: c.chip, ink: c.textSoft, label: 'Draft' },
  paused: { ground: c.orangeSoft, ink: c.goldDark, label: 'Paused' },
  archived: { ground: c.chip, ink: c.muted, label: 'Archived' },
};

interface StatusPillProps {
  /** A merchant's state; its words come from the server. */
  merchant?: string;
  /** A listing's state. */
  listing?: string;
  /**
   * Wins over the word from the table.
   */
  label?: string;
}

export function StatusPill({ merchant, listing, label }: StatusPillProps) {
  // If both states are given, the merchant's wins. The next line tests it in the same way, so the
  // table and the state belong together.
  const table = merchant ? MERCHANT : LISTING;
  const state = merchant || listing || '';
  // Only the table's own keys count: a state named "constructor" would otherwise find an inherited
  // function instead of a look.
  const look = (Object.hasOwn(table, state) && table[state]) || NEUTRAL;
  const words = label ?? look.label;
  return (
    <View style={[styles.pill, { backgroundColor: look.ground }]}>
      <View style={[styles.dot, { backgroundColor: look.ink }]} />
      {words && <Text style={[styles.label, { color: look.ink }]}>{words}</Text>}
    </View>
  );
}

/**
 * The maximum width and the shrinking label make long words wrap inside the pill.
 */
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
