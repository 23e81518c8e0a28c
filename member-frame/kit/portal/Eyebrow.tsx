import { StyleSheet, Text, View } from 'react-native';
import { c, radius } from '@/theme/tokens';

/** The small label above a title that names the part of the app. */
export function Eyebrow({ text }: { text: string }) {
  return (
    <View style={styles.pill}>
      <Text maxFontSizeMultiplier={1.2} style={styles.text}>
        {text}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  pill: {
    alignSelf: 'flex-start',
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: radius.pill,
    backgroundColor: c.greenSoft,
  },
  text: { fontSize: 12, fontWeight: '800', letterSpacing: 0.4, color: c.greenDark },
});
