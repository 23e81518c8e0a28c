/*
 * Puts a label and an optional second line beside a toggle. The caller owns the state: onChange
 * reports a new value, which has to come back as isOn.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Toggle } from '@/platform/Toggle';
import { type } from '@/theme/tokens';

interface SwitchRowProps {
  label: string;
  sub?: string;
  isOn: boolean;
  onChange: (isOn: boolean) => void;
}

export function SwitchRow({ label, sub, isOn, onChange }: SwitchRowProps) {
  // The visible label is hidden from screen readers because the toggle has the same name and it
  // would be heard twice.
  return (
    <View style={styles.row}>
      <View style={styles.words}>
        <Text aria-hidden style={styles.label}>
          {label}
        </Text>
        {sub && <Text style={type.small}>{sub}</Text>}
      </View>
      <Toggle accessibilityLabel={label} value={isOn} onChange={onChange} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 52, paddingVertical: 6 },
  words: { flex: 1, gap: 2 },
  label: { ...type.body, fontWeight: '600' },
});
