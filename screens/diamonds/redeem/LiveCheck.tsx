/*
 * Shows the current state of a redemption together with the text about when it was last checked.
 * The hook supplies both, and this component turns the state into words and colours. A state that
 * has no entry in the table is shown as still being verified, so an unfamiliar value can't pass
 * for a confirmed discount.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/platform/Icon';
import { LiveRegion } from '@/platform/LiveRegion';
import { c, radius, space } from '@/theme/tokens';
import { lookUp } from '@/utils/lookUp';
import { useLiveCheck } from './useLiveCheck';

/**
 * Keyed by the state that the hook returns. A new state needs an entry here, or the cashier keeps
 * seeing "Verifying".
 */
const STATES: Readonly<Record<string, { text: string; color: string }>> = {
  confirmed: { text: 'Verified online', color: c.greenDark },
  reversed: { text: 'Reversed — this discount no longer stands', color: c.red },
  missing: { text: 'Not found — report it below', color: c.muted },
};
const UNKNOWN = { text: 'Verifying', color: c.muted };

/** Shows the cashier whether the discount is valid right now. */
export function LiveCheck({ redemptionId }: { redemptionId: number }) {
  // The state is undefined when the hook has none to give; the empty string then finds no entry
  // and leads to UNKNOWN.
  const { state = '', checkedText } = useLiveCheck(redemptionId);
  const { text, color } = lookUp(STATES, state) ?? UNKNOWN;
  // Just this one state turns the icon and the dot green and the text bold. A reversed discount
  // gets a red dot and red text, but its icon stays muted.
  const isVerified = state === 'confirmed';
  return (
    <View style={styles.row}>
      <Icon name="radio-outline" size={22} color={isVerified ? c.green : c.muted} />
      <View style={styles.words}>
        <Text style={styles.age}>{checkedText}</Text>
        <LiveRegion role="status" style={styles.state}>
          <View style={[styles.dot, { backgroundColor: isVerified ? c.green : color }]} />
          <Text style={[styles.text, { color }, isVerified && styles.verified]}>{text}</Text>
        </LiveRegion>
      </View>
      <View style={styles.shield}>
        <Icon name="shield-checkmark-outline" size={18} color={c.green} />
        <Text style={styles.note}>A screenshot cannot show this.</Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    marginBottom: space.md,
    padding: 12,
    borderWidth: 1,
    borderColor: c.greenCircle,
    borderRadius: radius.md,
  },
  words: { flex: 1, gap: 3 },
  age: { fontSize: 13, fontWeight: '600', color: c.text },
  state: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  dot: { width: 8, height: 8, borderRadius: 4 },
  text: { flex: 1, fontSize: 13, lineHeight: 17 },
  verified: { fontWeight: '700' },
  shield: { width: 96, alignItems: 'center', gap: 2 },
  note: { fontSize: 11, lineHeight: 14, textAlign: 'center', color: c.muted },
});
