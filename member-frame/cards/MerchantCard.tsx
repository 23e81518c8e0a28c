/*
 * Shows a shop as a pressable card with a photo, a line of facts, its best offer and a save
 * button. The card passes the merchant down to small helpers, which each pick the fields they
 * need. Opening the shop and saving it are separate: `onPress` belongs to the card's inner area,
 * while the save button reports through `onSavedChange`. The distance text is exported, so other
 * places can word it in the same way.
 */
import { Image, StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import type { Merchant } from '@/member-frame/data/merchants';
import { Badge, Diamonds } from '@/member-frame/kit/figures';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { Touch } from '@/platform/Touch';
import { c, radius } from '@/theme/tokens';
import { CheckedMark } from './CheckedMark';
import { SaveButton } from './SaveButton';
import { bundledMerchantPhoto } from './shopPhoto';

interface MerchantCardProps {
  merchant: Merchant;
  onPress: () => void;
  /** The emoji of its category, for shops without a photo. */
  glyph?: string;
  /**
   * Only the wording at the card's lower right. It is plain text, so a press on it counts as a
   * press on the card.
   */
  ctaLabel?: string;
  onSavedChange?: (isSaved: boolean) => void;
}

/** A shop with its best offer, as wide as the page. */
export function MerchantCard(props: MerchantCardProps) {
  const { merchant, onPress, glyph, ctaLabel = 'View', onSavedChange } = props;
  // Without `bestOffer`, the badge, the price and the "not enough yet" note all drop out, and only
  // the action text remains in the last row.
  const { id, name, category, bestOffer, isSaved } = merchant;
  // The save button is a sibling of the pressable area and not its child, so saving doesn't also
  // open the shop. It comes after that area so that it lies on top of it.
  return (
    <View style={styles.card}>
      <Touch
        role="button"
        onPress={onPress}
        style={({ pressed }) => [styles.inner, pressed && styles.pressed]}
      >
        <Photo merchant={merchant} glyph={glyph} />
        <View style={styles.words}>
          <View style={styles.head}>
            <Text numberOfLines={2} style={styles.name}>
              {name}
            </Text>
            <CheckedMark date={merchant.verifiedOn} />
          </View>
          {category !== '' && (
            <Text numberOfLines={1} style={styles.category}>
              {category}
            </Text>
          )}
          <Meta merchant={merchant} />
          {bestOffer && (
            <Badge label={`KSh ${bestOffer.discountAmountKes} off ${bestOffer.itemName}`} />
          )}
          <View style={styles.foot}>
            {bestOffer && <Diamonds amount={bestOffer.diamondCost} size="sm" />}
            <Text style={styles.short}>
              {bestOffer && !bestOffer.affordable ? 'not enough yet' : ''}
            </Text>
            <Text style={styles.action}>{ctaLabel}</Text>
          </View>
        </View>
      </Touch>
      <View style={styles.save}>
        <SaveButton
          kind="merchant"
          id={id}
          isSaved={isSaved}
          label={name}
          onChange={onSavedChange}
        />
      </View>
    </View>
  );
}

/**
 * Tries the sources in order: the shop's own photo, a bundled photo found by name, then a tile
 * with the category's emoji. An empty `glyph` also gives the default emoji, because of `||`.
 */
function Photo({ merchant, glyph }: Pick<MerchantCardProps, 'merchant' | 'glyph'>) {
  const { name, photoUrl } = merchant;
  // The lookup is skipped when the shop has a photo of its own, so a bundled one can't replace it.
  const bundledPhoto = photoUrl ? undefined : bundledMerchantPhoto(name);
  const label = `${name} shopfront`;
  // The bundled image is a local asset, so it needs neither `mediaSource` nor a fallback. Below,
  // the label is set only with a photo URL, since an emoji tile isn't a shopfront.
  if (bundledPhoto) return <Image source={bundledPhoto} aria-label={label} style={styles.photo} />;
  return (
    <Picture
      source={mediaSource(photoUrl)}
      accessibilityLabel={photoUrl && label}
      style={[styles.photo, styles.tile]}
      fallback={
        <Text allowFontScaling={false} style={styles.glyph}>
          {glyph || '🏬'}
        </Text>
      }
    />
  );
}

/** "4.6 · 1.2 km · Moi Avenue" */
function Meta({ merchant }: { merchant: Merchant }) {
  // Only `undefined` hides the star. A rating of 0 would be shown as "0.0", and 4.56 is rounded to
  // "4.6".
  const { rating, addressText } = merchant;
  // Empty parts are removed before joining, so a shop without a known distance shows just its
  // address, with no separator in front.
  const place = [distanceText(merchant), addressText].filter(Boolean).join(' · ');
  return (
    <View style={styles.meta}>
      {rating !== undefined && (
        <>
          <Icon name="star" size={13} color={c.orange} />
          <Text style={styles.rating}>{rating.toFixed(1)} ·</Text>
        </>
      )}
      <Text numberOfLines={1} style={styles.place}>
        {place}
      </Text>
    </View>
  );
}

/** Returns "Online", the distance to the shop, or "" if that is unknown. */
export function distanceText({
  isOnlineOnly,
  distanceKm,
}: Pick<Merchant, 'isOnlineOnly' | 'distanceKm'>): string {
  // Being online-only wins, even if a distance is given.
  if (isOnlineOnly) return 'Online';
  // Compares with `undefined` so that a distance of 0 still gives "0 km".
  return distanceKm === undefined ? '' : `${distanceKm} km`;
}

/**
 * `short` is rendered even when its text is empty, because its `flex: 1` pushes the action text to
 * the right edge. The 34 on `head` and `category` belongs to the corner position in `save`, so
 * change them together.
 */
const styles = StyleSheet.create({
  card: {
    marginBottom: 12,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
    backgroundColor: c.white,
  },
  inner: { flexDirection: 'row', gap: 12, padding: 12 },
  pressed: { opacity: 0.7 },
  photo: { width: 74, height: 74, borderRadius: radius.sm },
  tile: { backgroundColor: c.greenSoft },
  glyph: { fontSize: 30 },
  words: { flex: 1, minWidth: 0, gap: 3 },
  // Leaves room for the button in the corner.
  head: { flexDirection: 'row', alignItems: 'center', gap: 5, paddingRight: 34 },
  name: { flexShrink: 1, fontSize: 16, fontWeight: '700', color: c.text },
  category: { paddingRight: 34, fontSize: 13, color: c.muted },
  meta: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  rating: { fontSize: 13, fontWeight: '600', color: c.text },
  place: { flex: 1, fontSize: 13, color: c.muted },
  foot: { flexDirection: 'row', alignItems: 'center', gap: 6, marginTop: 2 },
  short: { flex: 1, fontSize: 12, color: c.muted },
  action: { fontSize: 14, fontWeight: '700', color: c.greenDark },
  save: { position: 'absolute', top: 2, right: 2 },
});
