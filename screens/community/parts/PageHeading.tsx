import { StyleSheet, Text, View } from 'react-native';
import { Heading } from '@/member-frame/kit/Heading';
import { c } from '@/theme/tokens';

interface PageHeadingProps {
  title: string;
  /** The rest of the title, in green. */
  accent?: string;
  description: string;
  /** The heading is directly below the "Back" button. */
  isBelowBack?: boolean;
}

/** The large title at the top of a page, with a description. */
export function PageHeading({ title, accent, description, isBelowBack }: PageHeadingProps) {
  return (
    <View style={[styles.heading, isBelowBack && styles.under]}>
      <Heading level={1} maxFontSizeMultiplier={1.2} style={styles.title}>
        {title}
        {accent && <Text style={styles.accent}> {accent}</Text>}
      </Heading>
      <Text style={styles.about}>{description}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  heading: { gap: 2, marginBottom: 16 },
  under: { marginTop: -14 },
  title: { fontSize: 33, fontWeight: '800', letterSpacing: -0.8, color: c.text },
  accent: { color: c.green },
  about: { fontSize: 15, lineHeight: 21, color: c.textSoft },
});
