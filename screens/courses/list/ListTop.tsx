/*
 * Shows the title of the course list and a banner that leads to the certification. The whole card
 * is the button: “View certification” is plain text styled to look like one and has no press
 * handler of its own. The card's accessibility label sums up the banner for screen readers, and
 * the emoji is hidden from them.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card, Heading } from '@/member-frame/kit';
import { c, radius, space, type } from '@/theme/tokens';

export function ListTop({ onCertification }: { onCertification: () => void }) {
  return (
    <>
      <Heading level={1} style={type.h1}>
        Courses
      </Heading>
      <Text style={styles.sub}>Learn practical skills. Get certified. Earn.</Text>
      <Card
        tone="good"
        accessibilityLabel="Become a certified agent, view certification"
        onPress={onCertification}
        style={styles.banner}
      >
        <View style={styles.words}>
          <Text style={type.h3}>Become a certified agent</Text>
          <Text style={styles.text}>
            Learn how to consult, implement and support Bazelo for local businesses.
          </Text>
          <Text style={styles.pill}>View certification</Text>
        </View>
        <Text aria-hidden allowFontScaling={false} style={styles.glyph}>
          🎓
        </Text>
      </Card>
    </>
  );
}

/**
 * In `pill`, `alignSelf` keeps the background as narrow as the words instead of stretching it, and
 * `overflow` is needed on iOS to clip a text's background to its rounded corners.
 */
const styles = StyleSheet.create({
  sub: { ...type.small, marginTop: 2, marginBottom: space.md },
  banner: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  words: { flex: 1, gap: 6 },
  text: { ...type.small, lineHeight: 19, color: c.textSoft },
  pill: {
    alignSelf: 'flex-start',
    marginTop: 4,
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: radius.sm,
    overflow: 'hidden',
    fontSize: 13,
    fontWeight: '700',
    color: c.white,
    backgroundColor: c.green,
  },
  glyph: { fontSize: 44 },
});
