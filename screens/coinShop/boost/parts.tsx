/*
 * Presentational pieces for the boost screen: a round avatar, a banner with the boost status, and
 * a row of tiles that describe the quote. They hold no state and load nothing, so whatever they
 * show follows from their props.
 */
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { Gem } from '@/member-frame/kit/Gem';
import { Heading } from '@/member-frame/kit/Heading';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { c, radius, space, type } from '@/theme/tokens';
import type { BoostQuote } from './boosts';

/**
 * Everything scales from `size`: at 72 the corner radius is 36, which makes a circle, and the
 * fallback icon is 36 wide. The icon stands in when there is no picture to show.
 */
export function Face({ avatar, size }: { avatar: string | undefined; size: number }) {
  return (
    <Picture
      source={mediaSource(avatar)}
      style={{ width: size, height: size, borderRadius: size / 2, backgroundColor: c.greenCircle }}
      fallback={<Icon name="person" size={size / 2} color={c.green} />}
    />
  );
}

/**
 * Shows the member's own face above a status pill. `boosted` follows `pill` in the style list so
 * that its green replaces the dark background.
 */
export function Hero({ avatar, isBoosted }: { avatar: string | undefined; isBoosted: boolean }) {
  return (
    <View style={styles.hero}>
      <View style={styles.words}>
        <Heading style={styles.title}>Stand out in Explore</Heading>
        <Text style={styles.line}>Put your profile where more people can find it.</Text>
      </View>
      <View style={styles.self}>
        <Face avatar={avatar} size={72} />
        <Text maxFontSizeMultiplier={1.2} style={[styles.pill, isBoosted && styles.boosted]}>
          {isBoosted ? 'BOOSTED' : 'NOT BOOSTED'}
        </Text>
      </View>
    </View>
  );
}

/**
 * Explains the boost from the quote's own placement, hours and cost, so the tiles can't disagree
 * with a confirmation that uses the same quote.
 */
export function Effects({ quote: { placement, hours, cost } }: { quote: BoostQuote }) {
  // Titles also serve as React keys, so they must differ. Their fixed wording ensures that even
  // with equal numbers: "24 hours" and "24 to boost".
  const tiles = [
    {
      symbol: <Icon name="compass-outline" size={22} color={c.green} />,
      title: 'Explore feature',
      text: placement,
    },
    {
      symbol: <Icon name="time-outline" size={22} color={c.green} />,
      title: `${hours} hours`,
      text: 'Duration set by the system',
    },
    {
      symbol: <Gem size={20} style={styles.gem} />,
      title: `${cost} to boost`,
      text: 'Gold first, then Diamonds',
    },
  ];
  return (
    <>
      <Heading style={styles.heading}>What your boost does</Heading>
      <View style={styles.tiles}>
        {tiles.map(({ symbol, title, text }) => (
          <View key={title} style={styles.tile}>
            {symbol}
            <Text maxFontSizeMultiplier={1.1} style={styles.name}>
              {title}
            </Text>
            <Text maxFontSizeMultiplier={1.1} style={styles.text}>
              {text}
            </Text>
          </View>
        ))}
      </View>
    </>
  );
}

/**
 * Tiles share the row equally. `minWidth: 0` lets them shrink below the width of their content, so
 * a long placement wraps instead of widening its tile. `overflow: 'hidden'` on the pill clips its
 * background to the rounded corners, which text on iOS needs.
 */
const styles = StyleSheet.create({
  hero: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    marginBottom: space.md,
    padding: space.lg,
    borderRadius: radius.lg,
    backgroundColor: c.greenDark,
  },
  words: { flex: 1, gap: 6 },
  title: { fontSize: 20, fontWeight: '800', color: c.white },
  line: { fontSize: 14, lineHeight: 20, color: c.greenSoft },
  self: { alignItems: 'center', gap: 8 },
  pill: {
    paddingHorizontal: 9,
    paddingVertical: 4,
    borderRadius: radius.sm,
    overflow: 'hidden',
    fontSize: 11,
    fontWeight: '800',
    color: c.white,
    backgroundColor: 'rgba(0,0,0,0.35)',
  },
  boosted: { backgroundColor: c.green },
  heading: { ...type.h3, marginBottom: space.sm },
  tiles: { flexDirection: 'row', gap: 8, marginBottom: space.md },
  tile: {
    flex: 1,
    minWidth: 0,
    gap: 4,
    padding: 10,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  gem: { alignSelf: 'flex-start', marginVertical: 2 },
  name: { fontSize: 13, fontWeight: '700', color: c.text },
  text: { fontSize: 12, lineHeight: 16, color: c.muted },
});
