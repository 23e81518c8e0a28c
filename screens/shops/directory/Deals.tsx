/*
 * Presents the deals of the directory in two forms, a banner with the largest discount and tiles
 * that open an offer, plus a link to the quizzes. Both forms get the same deals from the parent,
 * but the banner takes the bare data and the tiles the whole load state. The banner can therefore
 * be shown at once, while the tiles leave loading, errors and the empty case to Async. Navigation
 * is left to the callbacks passed in.
 */
import { Image, StyleSheet, Text, View } from 'react-native';
import picture from '@/assets/offers/restaurant.webp';
import { Banner } from '@/member-frame/cards/Banner';
import type { Merchant } from '@/member-frame/data/merchants';
import { Async, Button, Card, Diamonds, Heading, Section } from '@/member-frame/kit';
import type { AsyncState } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { c, radius, space, type } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';

interface DealsBannerProps {
  /**
   * Undefined while the deals are loading or if they failed. The banner then appears without its
   * discount badge.
   */
  deals?: readonly Merchant[];
  onExplore: () => void;
}

export function DealsBanner({ deals = [], onExplore }: DealsBannerProps) {
  // The largest discount among the given deals. Discounts of 200 and 350 and a shop without an
  // offer give 350. The leading 0 matters for an empty list, where Math.max() alone would return
  // -Infinity; the badge is hidden at 0.
  const discount = Math.max(0, ...deals.map(({ bestOffer }) => bestOffer?.discountAmountKes ?? 0));
  // The badge lies over the picture, which has a fixed size, so its text does not grow with the
  // font setting of the device and can't cover the image.
  return (
    <View style={styles.banner}>
      <View style={styles.words}>
        <Heading>Best deals near you</Heading>
        <Text style={type.small}>Great savings at top local businesses.</Text>
        <Button
          title="Explore deals"
          icon="arrow-forward"
          onPress={onExplore}
          style={styles.explore}
        />
      </View>
      <View>
        <Image
          source={picture}
          aria-label="A shared meal at a local restaurant"
          style={styles.picture}
        />
        {discount > 0 && (
          <Text maxFontSizeMultiplier={1} style={styles.best}>
            {`Up to\nKSh ${discount} off`}
          </Text>
        )}
      </View>
    </View>
  );
}

interface DealTilesProps {
  /**
   * The full load state and not just the data, because Async needs it to tell loading, failed and
   * empty apart.
   */
  deals: AsyncState<Merchant[]>;
  go: Navigate;
}

/**
 * A merchant without a best offer gets no tile, as there would be nothing to open. The press
 * passes both ids, because the offer screen looks the offer up among those of its merchant and
 * fails without either.
 */
export function DealTiles({ deals, go }: DealTilesProps) {
  return (
    <View style={styles.section}>
      <Section title="Deals worth diamonds">
        <Async load={deals} empty={{ icon: 'pricetag-outline', title: 'No live offers yet' }}>
          {(merchants: Merchant[]) => (
            <View style={styles.tiles}>
              {merchants.map(
                ({ id, name, bestOffer }) =>
                  bestOffer && (
                    <Card
                      key={id}
                      style={styles.tile}
                      onPress={() =>
                        go('community-offer', { offerId: bestOffer.id, merchantId: id })
                      }
                    >
                      <Text numberOfLines={1} style={styles.item}>
                        {bestOffer.itemName}
                      </Text>
                      <Text numberOfLines={1} style={type.small}>
                        {name}
                      </Text>
                      <Diamonds amount={bestOffer.diamondCost} size="sm" />
                      <Text style={styles.off}>KSh {bestOffer.discountAmountKes} off</Text>
                    </Card>
                  ),
              )}
            </View>
          )}
        </Async>
      </Section>
    </View>
  );
}

export function QuizBanner({ onPress }: { onPress: () => void }) {
  // One constant for the visible text and the label of the banner, so what is spoken can't drift
  // from what is shown.
  const text = 'Earn more diamonds from quizzes';
  return (
    <Banner label={text} onPress={onPress} style={styles.quiz}>
      <Icon name="help-circle-outline" size={22} color={c.green} />
      <Text style={styles.quizText}>{text}</Text>
      <Icon name="chevron-forward" size={18} color={c.muted} />
    </Banner>
  );
}

/**
 * Two tiles of 48.3% fill 96.6% of a row, and space-between puts the remaining 3.4% between them.
 * A wider tile or an added column gap could push the second tile onto its own row. `best` is
 * positioned against the View around the picture, and its hidden overflow lets the rounded corners
 * clip the background of the text.
 */
const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    gap: 10,
    marginBottom: 12,
    padding: 8,
    paddingLeft: 12,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  words: { flex: 1, minWidth: 0, gap: 3 },
  explore: { minHeight: 40, marginTop: 3, paddingVertical: 4 },
  picture: { width: 96, height: 96, borderRadius: radius.sm },
  best: {
    position: 'absolute',
    right: 6,
    bottom: 6,
    paddingHorizontal: 8,
    paddingVertical: 4,
    borderRadius: radius.sm,
    overflow: 'hidden',
    fontSize: 12,
    lineHeight: 15,
    fontWeight: '800',
    textAlign: 'center',
    color: c.white,
    backgroundColor: c.green,
  },
  section: { marginTop: space.lg },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between' },
  tile: { width: '48.3%', gap: 3, marginBottom: 12 },
  item: { fontSize: 14, fontWeight: '700', color: c.text },
  off: { fontSize: 13, fontWeight: '700', color: c.greenDark },
  quiz: { marginBottom: space.md },
  quizText: { flex: 1, fontSize: 15, fontWeight: '600', color: c.text },
});
