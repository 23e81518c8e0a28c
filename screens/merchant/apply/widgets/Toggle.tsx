/*
 * Shows a yes-or-no question as a row with words on the left and a switch on the right. An answer
 * other than `true`, also a missing one, shows as off.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Toggle as Switch } from '@/platform/Toggle';
import type { Question } from '@/screens/merchant/apply/steps/step';
import { c, radius, space, type } from '@/theme/tokens';

interface ToggleProps extends Question {
  label: string;
  sub?: string;
}

/**
 * The visible label is hidden from screen readers because the switch carries the same text;
 * otherwise it would be read twice. `sub` isn't in the switch's label, so it stays readable.
 */
export function Toggle({ label, sub, value, onChange, ref }: ToggleProps) {
  return (
    <View ref={ref} style={styles.row}>
      <View style={styles.words}>
        <Text aria-hidden style={styles.label}>
          {label}
        </Text>
        {sub && <Text style={type.small}>{sub}</Text>}
      </View>
      <Switch value={value === true} onChange={onChange} accessibilityLabel={label} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    marginTop: space.md,
    padding: space.md,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
    backgroundColor: c.white,
  },
  words: { flex: 1, gap: 2 },
  label: { fontSize: 15, fontWeight: '600', color: c.text },
});
