import { StyleSheet, Text } from 'react-native';
import { c } from '@/theme/tokens';

/** A label for something other than a text field, in the same style. */
export const Label = ({ text }: { text: string }) => <Text style={styles.label}>{text}</Text>;

const styles = StyleSheet.create({
  label: { marginTop: 14, marginBottom: 6, fontSize: 14, fontWeight: '700', color: c.textSoft },
});
