/*
 * Keeps the live region on the page even without an error, since screen readers announce text that
 * appears inside a region they already know.
 */
import { StyleSheet, Text } from 'react-native';
import { LiveRegion } from '@/platform/LiveRegion';
import type { Question } from '@/screens/merchant/apply/steps/step';
import { c } from '@/theme/tokens';

/** Shows an error about something other than a text field. */
export function Problem({ error, ref }: Pick<Question, 'error'> & Partial<Pick<Question, 'ref'>>) {
  return <LiveRegion ref={ref}>{error && <Text style={styles.words}>{error}</Text>}</LiveRegion>;
}

const styles = StyleSheet.create({
  words: { marginTop: 6, fontSize: 13, lineHeight: 18, color: c.red },
});
