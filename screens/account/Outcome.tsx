import { StyleSheet, Text, View } from 'react-native';
import { colors } from '../../theme/colors';

/** How the last try to save ended; read out when it changes. */
export function Outcome({ problem, success }: { problem?: string; success?: string | false }) {
  return (
    <View aria-live="polite">
      {problem && <Text style={[styles.text, styles.bad]}>{problem}</Text>}
      {success && <Text style={[styles.text, styles.good]}>{success}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  text: { marginVertical: 12, fontSize: 14, lineHeight: 20, fontWeight: '600' },
  bad: { color: colors.red },
  good: { color: colors.greenVal },
});
