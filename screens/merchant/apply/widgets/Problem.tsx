import { StyleSheet, Text } from 'react-native';
import { Live } from '../../../../platform/Live';
import { c } from '../../../../theme/tokens';
import type { Question } from '../steps/step';

/** Shows an error about something other than a text field. */
export function Problem({ error, ref }: Pick<Question, 'error'> & Partial<Pick<Question, 'ref'>>) {
  return <Live ref={ref}>{error && <Text style={styles.words}>{error}</Text>}</Live>;
}

const styles = StyleSheet.create({
  words: { marginTop: 6, fontSize: 13, lineHeight: 18, color: c.red },
});
