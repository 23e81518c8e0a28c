/*
 * Draws a poll's two options as a row of buttons that share the width, with "VS" between them. A
 * press reports the side as 'a' or 'b' and not the option's text, so two options with the same
 * wording stay distinct. Without a handler the buttons still draw, but a press does nothing.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Choice } from '@/member-frame/data/polls';
import { Button } from '@/member-frame/kit';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';

interface OptionsProps {
  a: string;
  b: string;
  /** Undefined in the preview of a new poll. */
  onPress?: (choice: Choice) => void;
}

export function Options({ a, b, onPress }: OptionsProps) {
  return (
    <View style={styles.options}>
      <Button title={a} color={colors.green} onPress={() => onPress?.('a')} style={styles.option} />
      <Text style={styles.versus}>VS</Text>
      <Button
        title={b}
        color={colors.purple}
        onPress={() => onPress?.('b')}
        style={styles.option}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  options: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  option: { flex: 1, minWidth: 0 },
  versus: { fontSize: 13, fontWeight: '800', color: colors.text2 },
});
