import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Icon } from '../../../../platform/Icon';
import { c } from '../../../../theme/tokens';
import type { Question } from '../steps/step';
import { Problem } from './Problem';

interface CheckProps extends Question {
  label: string;
}

export function Check({ label, value, onChange, error, ref }: CheckProps) {
  const on = value === true;
  return (
    <View ref={ref}>
      <Pressable role="checkbox" aria-checked={on} onPress={() => onChange(!on)} style={styles.row}>
        <Icon name={on ? 'checkbox' : 'square-outline'} size={24} color={on ? c.green : c.muted} />
        <Text style={styles.label}>{label}</Text>
      </Pressable>
      <Problem error={error} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 44, paddingVertical: 6 },
  label: { flex: 1, fontSize: 15, lineHeight: 21, color: c.text },
});
