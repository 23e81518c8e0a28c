/*
 * Draws a title with a line of text below it, using plain text elements instead of the kit's
 * heading.
 */
import { StyleSheet, Text, View } from 'react-native';
import { colors } from '../../../theme/colors';

/** The words with which each step begins. */
export function Heading({ title, text }: { title: string; text: string }) {
  // The role and level make the title a second-level heading for assistive technology, which plain
  // text would not be.
  return (
    <View style={styles.heading}>
      <Text role="heading" aria-level={2} style={styles.title}>
        {title}
      </Text>
      <Text style={styles.text}>{text}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  heading: { gap: 4, marginBottom: 12 },
  title: { fontSize: 20, lineHeight: 26, fontWeight: '800', color: colors.text1 },
  text: { fontSize: 15, lineHeight: 21, color: colors.text2 },
});
