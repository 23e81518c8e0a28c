/*
 * Draws the top of a shop's page in two sizes, and the tabs below it. The full header has the
 * cover picture, the largest discount, the rating and the address; the compact one has a single
 * line of details and a button to the shop's information. Both use the same name and save button,
 * so these stay alike. The selected tab is held by the caller, and `tabIn` turns an outside value
 * into a valid one for it.
 */
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { CheckedMark } from '@/member-frame/cards/CheckedMark';
import { Initials } from '@/member-frame/cards/Initials';
import { distanceText } from '@/member-frame/cards/MerchantCard';
import { SaveButton } from '@/member-frame/cards/SaveButton';
import {
  type Merchant,
  type MerchantDetail,
  storeUrl,
  unusedOffer,
} from '@/member-frame/data/merchants';
import { Button, Heading } from '@/member-frame/kit';
import { usePictureHeight } from '@/member-frame/kit/metrics';
import { offerToShare } from '@/member-frame/kit/share';
import { Tabs } from '@/member-frame/kit/Tabs';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { RoundButton } from '@/screens/shops/parts/RoundButton';
import { checkedDateOf } from '@/screens/shops/parts/shop';
import { c, radius, space, type } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';

/**
 * The order here is the order on the screen. `as const` keeps the keys as literal types, from
 * which `Tab` is derived, so a new entry extends the type as well.
 */
const TABS = [
  { key: 'overview', label: 'Overview' },
  { key: 'items', label: 'Items' },
  { key: 'about', label: 'About & Reviews' },
] as const;

type Tab = (typeof TABS)[number]['key'];

/**
 * Accepts anything, such as a route parameter, and falls back to the first tab unless it equals a
 * key exactly: "items" gives "items", but "Items" or undefined gives "overview".
 */
export const tabIn = (value: unknown): Tab =>
  TABS.find(({ key }) => key === value)?.key ?? 'overview';

export function ShopTabs({ value, onChange }: { value: Tab; onChange: (tab: Tab) => void }) {
  return <Tabs value={value} options={TABS} onChange={onChange} />;
}

/** Returns the largest discount in this shop, in shillings. */
export const bestDiscount = ({ offers }: MerchantDetail): number =>
  Math.max(0, ...offers.filter(unusedOffer).map(({ discountAmountKes }) => discountAmountKes));

/**
 * The parts without data are left out one by one, so a shop with only a name still gets its cover,
 * with an icon in place of the photo, and its buttons.
 */
export function FullHeader({ shop }: { shop: MerchantDetail }) {
  const { merchant } = shop;
  const { name, category, photoUrl, addressText } = merchant;
  // Offers that are used up for the member don't count: with 150 unused and 200 used, this is 150.
  // Without unused offers it is 0, thanks to the 0 given to `Math.max`, and the label on the cover
  // is hidden.
  const discount = bestDiscount(shop);
  const height = usePictureHeight(150);
  return (
    <View style={styles.full}>
      <Picture
        source={mediaSource(photoUrl)}
        accessibilityLabel={photoUrl && `${name} storefront`}
        style={[styles.cover, { height }]}
        fallback={<Icon name="storefront-outline" size={44} color={c.muted} />}
      />
      {discount > 0 && <Text style={styles.best}>Up to KSh {discount} off</Text>}
      <View style={styles.bar}>
        <View style={styles.logo}>
          <Initials name={name} size={64} />
        </View>
        <SaveShopButton merchant={merchant} />
        <RoundButton icon="share-social-outline" label={`Share ${name}`} onPress={share} />
      </View>
      <Name merchant={merchant} />
      {category !== '' && <Text style={type.small}>{category}</Text>}
      <RatingAndPlace merchant={merchant} />
      {addressText && (
        <View style={styles.line}>
          <Icon name="location-outline" size={15} color={c.muted} />
          <Text style={styles.detail}>{addressText}</Text>
        </View>
      )}
    </View>
  );

  // Declared after the return, which works because function declarations are hoisted.
  function share() {
    const message = `${name} on Brivano — member savings with diamonds.`;
    offerToShare({ title: name, message, url: storeUrl(merchant.id) });
  }
}

interface CompactHeaderProps {
  merchant: Merchant;
  onInfo: () => void;
}

export function CompactHeader({ merchant, onInfo }: CompactHeaderProps) {
  // Empty parts are removed before joining, so a category without a known distance has no
  // separator dangling after it.
  const details = [merchant.category, distanceText(merchant)].filter(Boolean).join(' · ');
  return (
    <View style={styles.compact}>
      <Initials name={merchant.name} />
      <View style={styles.words}>
        <Name merchant={merchant} small />
        <Text style={type.small}>{details}</Text>
        <Button title="Store info" variant="secondary" onPress={onInfo} style={styles.info} />
      </View>
      <SaveShopButton merchant={merchant} />
    </View>
  );
}

/**
 * Stays a level 1 heading in both sizes; `small` changes only the look. The name may shrink and
 * wrap to two lines, which leaves room for the mark.
 */
function Name({ merchant, small }: { merchant: Merchant; small?: boolean }) {
  return (
    <View style={styles.line}>
      <Heading level={1} numberOfLines={2} style={[small ? type.h3 : type.h1, styles.name]}>
        {merchant.name}
      </Heading>
      <CheckedMark date={checkedDateOf(merchant)} size={small ? 16 : 20} />
    </View>
  );
}

/**
 * Takes the saved state from the merchant, and the name serves as the label that tells the button
 * apart for screen readers.
 */
function SaveShopButton({ merchant: { id, name, isSaved } }: { merchant: Merchant }) {
  return <SaveButton kind="merchant" id={id} isSaved={isSaved} label={name} hasBorder />;
}

function RatingAndPlace({ merchant }: { merchant: Merchant }) {
  // Only an undefined rating means "not rated"; a rating of 0 would be shown as 0.0. A rating
  // without a count is shown with a count of 0.
  const { rating, ratingCount = 0, isOnlineOnly } = merchant;
  // For an online-only shop this text takes the place of the distance, even if one could be worked
  // out.
  const placeText = isOnlineOnly ? 'Online — order any time' : distanceText(merchant);
  // Returning null, not an empty row, avoids an extra gap in the header's column. If only one of
  // the two is known, it stands without the separating dot.
  if (rating === undefined && !placeText) return null;
  return (
    <View style={styles.line}>
      {rating !== undefined && (
        <>
          <Icon name="star" size={15} color={c.orange} />
          <Text style={styles.rating}>
            {rating.toFixed(1)} ({pluralize(ratingCount, 'review')}){placeText && ' ·'}
          </Text>
        </>
      )}
      {placeText !== '' && <Text style={styles.detail}>{placeText}</Text>}
    </View>
  );
}

/**
 * The negative top margin of `logo` pulls it up over the cover, and its automatic right margin
 * pushes the buttons to the far side. Its frame measures 64 + 2 × 3 = 70, so a radius of 40 is
 * more than half and makes it fully round. `best` is placed relative to `full`.
 */
const styles = StyleSheet.create({
  full: { gap: 5, marginBottom: space.md },
  cover: { borderRadius: radius.md, backgroundColor: c.surface },
  best: {
    position: 'absolute',
    top: 10,
    right: 10,
    paddingHorizontal: 10,
    paddingVertical: 5,
    borderRadius: radius.pill,
    overflow: 'hidden',
    fontSize: 13,
    fontWeight: '700',
    color: c.white,
    backgroundColor: c.green,
  },
  bar: { flexDirection: 'row', alignItems: 'center', gap: space.sm, marginBottom: 2 },
  logo: {
    marginTop: -36,
    marginLeft: 10,
    marginRight: 'auto',
    borderWidth: 3,
    borderColor: c.white,
    borderRadius: 40,
  },
  line: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  name: { flexShrink: 1 },
  rating: { fontSize: 14, fontWeight: '600', color: c.text },
  detail: { flexShrink: 1, fontSize: 14, color: c.muted },
  compact: { flexDirection: 'row', gap: 12, marginBottom: space.md },
  words: { flex: 1, minWidth: 0, gap: 3 },
  info: { alignSelf: 'flex-start', minHeight: 40, marginTop: 4 },
});
