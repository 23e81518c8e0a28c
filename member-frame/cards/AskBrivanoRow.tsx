/*
 * Draws a promotional row that works as one button and opens the `community-ask` route through the
 * `go` callback it is given. `Banner` supplies the press handling and the base look. The "AI" tag
 * and the "Ask" pill inside it are plain text without handlers of their own.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Disc } from '@/member-frame/kit/Disc';
import { Icon } from '@/platform/Icon';
import { c, radius, space } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';
import { Banner } from './Banner';

/**
 * Used for both the visible text and the spoken label, so the two can't drift apart. The text is
 * cut after two lines, but the label has all of it.
 */
const DESCRIPTION = 'Ask about Brivano, Diamonds, merchants and more';

export function AskBrivanoRow({ go }: { go: Navigate }) {
  return (
    <Banner
      label={`Ask Brivano AI. ${DESCRIPTION}`}
      onPress={() => go('community-ask')}
      style={styles.card}
    >
      <Disc size={42} background={c.green}>
        <Icon name="sparkles" size={20} color={c.white} />
        <Text allowFontScaling={false} style={styles.tag}>
          AI
        </Text>
      </Disc>
      <View style={styles.words}>
        <Text style={styles.title}>Ask Brivano AI</Text>
        <Text numberOfLines={2} style={styles.text}>
          {DESCRIPTION}
        </Text>
      </View>
      <Text style={styles.ask}>Ask</Text>
    </Banner>
  );
}

/**
 * `tag` hangs over the disc's lower right edge through its negative offsets. `words` takes the
 * free width, which pushes the "Ask" pill to the end.
 */
const styles = StyleSheet.create({
  card: {
    marginHorizontal: space.lg,
    marginTop: 6,
    paddingVertical: 6,
    borderColor: c.greenSoft,
    backgroundColor: c.greenSoft,
  },
  tag: {
    position: 'absolute',
    right: -6,
    bottom: -4,
    paddingHorizontal: 4,
    borderWidth: 1.5,
    borderColor: c.white,
    borderRadius: 7,
    overflow: 'hidden',
    fontSize: 9,
    fontWeight: '800',
    color: c.white,
    backgroundColor: c.greenDark,
  },
  words: { flex: 1 },
  title: { fontSize: 15, fontWeight: '700', color: c.text },
  text: { fontSize: 13, lineHeight: 17, color: c.textSoft },
  ask: {
    paddingHorizontal: 16,
    paddingVertical: 7,
    borderRadius: radius.pill,
    overflow: 'hidden',
    fontSize: 13,
    fontWeight: '700',
    color: c.white,
    backgroundColor: c.green,
  },
});
