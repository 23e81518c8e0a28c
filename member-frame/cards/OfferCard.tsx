/*
 * Draws one featured offer as a card, either narrow for a rail or as wide as its parent. The
 * offer's category picks a palette, which colours the avatar, the badge and the picture area,
 * while `isRail` picks the sizes throughout. The card keeps no state: the offer comes in as a
 * prop, and a press hands the same object back through `onPress`. The rail's height is exported as
 * separate numbers that must agree with the styles at the end.
 */
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import type { FeaturedOffer } from '@/member-frame/data/featured';
import { Gem } from '@/member-frame/kit/Gem';
import { usePictureHeight } from '@/member-frame/kit/metrics';
import type { RailHeight } from '@/member-frame/kit/Rail';
import { Icon } from '@/platform/Icon';
import { c } from '@/theme/tokens';
import { ksh } from '@/utils/currency';
import { offerPaletteFor } from './palettes';
import { CardFrame, CardPicture, type CardVariant } from './parts';

/** At the normal text size. The card is wider if the text is larger. */
const RAIL_WIDTH = 106;

/**
 * `text` is the sum of the rail's line heights: two name lines (26), category (12), discount (15),
 * two item lines (24) and cost (13) make 90. `fixed` covers what isn't text: picture 68, body
 * padding 10, two gaps 12 and badge padding 12 make 102 of the 104. If one of those styles
 * changes, change these numbers too, or the rail no longer fits its cards.
 */
export const OFFER_RAIL_HEIGHT: RailHeight = { fixed: 104, text: 90 };

interface OfferCardProps {
  offer: FeaturedOffer;
  variant?: CardVariant;
  /**
   * Gets the whole offer, not an id. If it is left out, the frame gets no press handler either.
   */
  onPress?: (offer: FeaturedOffer) => void;
  /** The member has too few diamonds, so the price is grey. */
  isTooExpensive?: boolean;
}

/**
 * `isTooExpensive` changes only the cost's colour and the label; the card can still be pressed.
 */
export function OfferCard({ offer, variant = 'rail', onPress, isTooExpensive }: OfferCardProps) {
  const { merchantName, category, itemName, diamondCost, isDemo } = offer;
  const palette = offerPaletteFor(category);
  const isRail = variant === 'rail';
  // Widens the rail card with the text: a scale of 1.5 gives 159, but 0.85 still gives 106,
  // because the factor never falls below 1.
  const { fontScale } = useWindowDimensions();
  // Called for the rail too, though that uses 68, because hooks must run in the same order on
  // every render.
  const fullHeight = usePictureHeight(150);
  // `||` rather than `??`, so that an empty label also falls back to the amount in shillings.
  const discount = offer.discountLabel || `${ksh(offer.discountKes)} OFF`;
  const costColor = isTooExpensive ? c.muted : c.green;
  // Parts that don't apply are false or undefined and are filtered out before joining, so no stray
  // commas remain. A sample that the member can afford ends in “diamonds, sample”.
  const labelParts = [
    `${merchantName}, ${discount} ${itemName}, use ${diamondCost} diamonds`,
    isTooExpensive && 'not enough diamonds yet',
    isDemo && 'sample',
  ];

  return (
    <CardFrame
      label={labelParts.filter(Boolean).join(', ')}
      onPress={onPress && (() => onPress(offer))}
      style={isRail ? [styles.rail, { width: RAIL_WIDTH * Math.max(1, fontScale) }] : styles.full}
    >
      <CardPicture
        photo={offer.photo}
        photoUrl={offer.photoUrl}
        palette={palette}
        height={isRail ? 68 : fullHeight}
        iconSize={isRail ? 30 : 34}
      >
        {isDemo && <Text style={styles.sample}>Sample</Text>}
      </CardPicture>
      <View style={isRail ? styles.narrowBody : styles.body}>
        <View style={styles.merchant}>
          <View style={[styles.avatar, isRail && styles.small, { backgroundColor: palette.chip }]}>
            <Icon name={palette.icon} size={isRail ? 11 : 14} color={c.white} />
          </View>
          <View style={styles.names}>
            <Text numberOfLines={2} style={[styles.name, isRail && styles.smallName]}>
              {merchantName}
            </Text>
            <Text numberOfLines={1} style={[styles.category, isRail && styles.smallText]}>
              {category}
            </Text>
          </View>
        </View>
        <View style={[styles.badge, { backgroundColor: palette.tint }]}>
          <Text
            numberOfLines={1}
            style={[styles.discount, isRail && styles.smallDiscount, { color: palette.accent }]}
          >
            {discount}
          </Text>
          <Text numberOfLines={2} style={[styles.item, isRail && styles.smallItem]}>
            {itemName}
          </Text>
        </View>
        <View style={styles.cost}>
          <Gem size={isRail ? 11 : 13} color={costColor} />
          <Text
            numberOfLines={1}
            style={[styles.costText, isRail && styles.smallCost, { color: costColor }]}
          >
            Use {diamondCost} Diamonds
          </Text>
        </View>
      </View>
    </CardFrame>
  );
}

/**
 * The small styles come after the base styles in each array, so they override only what they name.
 * In the rail their line heights are explicit, as the exported height counts on them. `marginTop:
 * 'auto'` on the cost row pushes it to the bottom of the body, whatever the length of the texts
 * above.
 */
const styles = StyleSheet.create({
  rail: { marginRight: 8 },
  full: { width: '100%', marginBottom: 12 },
  sample: {
    position: 'absolute',
    top: 4,
    left: 4,
    paddingHorizontal: 6,
    paddingVertical: 2,
    borderRadius: 6,
    overflow: 'hidden',
    fontSize: 11,
    fontWeight: '700',
    color: c.text,
    backgroundColor: c.white,
  },
  body: { flex: 1, gap: 10, padding: 12 },
  narrowBody: { flex: 1, gap: 6, padding: 5 },
  merchant: { flexDirection: 'row', gap: 6 },
  avatar: {
    width: 26,
    height: 26,
    borderRadius: 13,
    alignItems: 'center',
    justifyContent: 'center',
  },
  small: { width: 18, height: 18, borderRadius: 9 },
  names: { flex: 1 },
  name: { fontSize: 15, fontWeight: '700', color: c.text },
  smallName: { fontSize: 11, lineHeight: 13, letterSpacing: -0.3 },
  category: { fontSize: 12, color: c.muted },
  smallText: { fontSize: 10, lineHeight: 12 },
  badge: { padding: 6, borderRadius: 8 },
  discount: { fontSize: 16, fontWeight: '800' },
  smallDiscount: { fontSize: 12, lineHeight: 15, textAlign: 'center' },
  item: { fontSize: 13, color: c.textSoft },
  smallItem: { fontSize: 10, lineHeight: 12, textAlign: 'center' },
  cost: { flexDirection: 'row', alignItems: 'center', gap: 3, marginTop: 'auto' },
  costText: { flex: 1, marginLeft: 2, fontSize: 13, fontWeight: '700' },
  smallCost: {
    marginLeft: 0,
    fontSize: 10,
    lineHeight: 13,
    fontWeight: '600',
    letterSpacing: -0.3,
  },
});
