/*
 * Combines the kit's heading with a line of explanation, so that the steps of posting a task open
 * with the same sizes and spacing.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Heading } from '@/member-frame/kit/Heading';
import { colors } from '@/theme/colors';

/** The heading and text at the top of each step. */
export function StepHeading({ title, text }: { title: string; text: string }) {
  return (
    <View style={styles.heading}>
      <Heading style={styles.title}>{title}</Heading>
      <Text style={styles.text}>{text}</Text>
    </View>
  );
}

/**
 * The gap separates title and text, and the margin keeps both clear of the step's content.
 */
const styles = StyleSheet.create({
  heading: { gap: 4, marginBottom: 12 },
  title: { fontSize: 20, lineHeight: 26, fontWeight: '800', color: colors.text1 },
  text: { fontSize: 15, lineHeight: 21, color: colors.text2 },
});
