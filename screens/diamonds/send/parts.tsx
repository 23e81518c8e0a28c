/*
 * Holds two stateless display pieces: an error line that is announced through an urgent live
 * region, and a row that pairs a label with a value. `FieldError` has no empty case, so a caller
 * has to leave it out when there is no text.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Gem } from '@/member-frame/kit/Gem';
import { Icon } from '@/platform/Icon';
import { LiveRegion } from '@/platform/LiveRegion';
import { c, type } from '@/theme/tokens';

/** Shows an error next to its field. */
export function FieldError({ text }: { text: string }) {
  return (
    <LiveRegion urgent style={styles.warn}>
      <Icon name="alert-circle" size={16} color={c.red} />
      <Text style={styles.warning}>{text}</Text>
    </LiveRegion>
  );
}

interface ConfirmLineProps {
  label: string;
  value: string | number;
  /** The value is an amount of diamonds. */
  gem?: boolean;
  /**
   * Leaves out the line below the row, so that a list does not end in a divider.
   */
  last?: boolean;
}

export function ConfirmLine({ label, value, gem, last }: ConfirmLineProps) {
  // The row is a single element to a screen reader, which reads the label below instead of the
  // separate texts. The word "diamonds" stands in for the gem icon: label "Fee", value 5 and `gem`
  // give "Fee: 5 diamonds".
  return (
    <View
      accessible
      aria-label={`${label}: ${value}${gem ? ' diamonds' : ''}`}
      style={[styles.line, !last && styles.ruled]}
    >
      <Text style={[type.body, styles.label]}>{label}</Text>
      <Text style={styles.value}>{value}</Text>
      {gem && <Gem size={13} />}
    </View>
  );
}

const styles = StyleSheet.create({
  warn: { flexDirection: 'row', gap: 6, marginBottom: 10 },
  warning: { flex: 1, fontSize: 13, lineHeight: 18, color: c.red },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 44,
    paddingVertical: 8,
  },
  ruled: { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: c.border },
  label: { marginRight: 10, color: c.muted },
  value: {
    flex: 1,
    minWidth: 0,
    fontSize: 15,
    fontWeight: '700',
    textAlign: 'right',
    color: c.text,
  },
});
