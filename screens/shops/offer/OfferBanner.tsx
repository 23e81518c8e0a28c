/*
 * Presents an offer in two separate parts: a banner with the discount, the item's name, an
 * optional end date and a photo, and a row of three cells that compares the prices. Both only read
 * the offer and keep no state. The amounts are shown as they arrive, without any arithmetic here.
 */
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import type { Offer } from '@/member-frame/data/merchants';
import { Heading } from '@/member-frame/kit/Heading';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { c, radius, space, type } from '@/theme/tokens';
import { kes } from '@/utils/currency';

/**
 * `endText` is shown word for word, so the caller words the date. Without it, the row with the
 * clock is left out.
 */
export function OfferBanner({ offer, endText }: { offer: Offer; endText?: string }) {
  // The name comes from the offer itself and the photo from its item. The photo is labelled only
  // if it has an address, so the fallback icon isn't announced as a picture of the item.
  const { itemName, discountAmountKes, item } = offer;
  return (
    <View style={styles.banner}>
      <View style={styles.words}>
        <Text style={styles.chip}>Bazelo member offer</Text>
        <Text style={styles.discount}>KSh {discountAmountKes} OFF</Text>
        <Heading level={1} numberOfLines={2}>
          {itemName}
        </Heading>
        {endText && (
          <View style={styles.ends}>
            <Icon name="time-outline" size={14} color={c.goldDark} />
            <Text style={styles.date}>{endText}</Text>
          </View>
        )}
      </View>
      <Picture
        source={mediaSource(item.photoUrl)}
        fit="contain"
        accessibilityLabel={item.photoUrl && itemName}
        style={styles.photo}
        fallback={<Icon name="pricetag-outline" size={36} color={c.green} />}
      />
    </View>
  );
}

/** Shows the prices. Empty if the shop doesn't list the item, because then its price is unknown. */
export function Prices({ offer }: { offer: Offer }) {
  // The three figures come from separate fields. They agree only if the data does, for example 500
  // regular, 400 with the offer and 100 saved.
  const { item, memberPriceKes, discountAmountKes } = offer;
  if (item.priceKes <= 0) return null;
  return (
    <View style={styles.prices}>
      <Cell label="Regular price" value={kes(item.priceKes)} struck />
      <Cell label="Offer price" value={kes(memberPriceKes)} strong />
      <Cell label="You save" value={`KSh ${discountAmountKes}`} />
    </View>
  );
}

interface CellProps {
  label: string;
  value: string;
  /**
   * Draws a line through the value, for a price that the offer replaces.
   */
  struck?: boolean;
  /**
   * Stresses the value. Its style comes last, so its weight and colour would win if both flags
   * were set, while the line through the text would stay.
   */
  strong?: boolean;
}

/**
 * `accessible` joins both texts into one element, so a screen reader says "You save: KSh 100" in
 * one go. The styles for struck and strong values aren't spoken, so the label has to tell the
 * prices apart.
 */
function Cell({ label, value, struck, strong }: CellProps) {
  return (
    <View accessible aria-label={`${label}: ${value}`} style={styles.cell}>
      <Text style={[type.tiny, styles.centred]}>{label}</Text>
      <Text style={[styles.value, struck && styles.struck, strong && styles.strong]}>{value}</Text>
    </View>
  );
}

/**
 * The words take the width that the photo and the gap leave: of 300 points inside the padding, 300
 * - 104 - 12 = 184. The chip hides its overflow so that its background follows the rounded
 * corners.
 */
const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginBottom: space.md,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  words: { flex: 1, minWidth: 0, gap: 4 },
  chip: {
    alignSelf: 'flex-start',
    paddingHorizontal: 9,
    paddingVertical: 3,
    borderRadius: radius.pill,
    overflow: 'hidden',
    fontSize: 11,
    fontWeight: '700',
    color: c.greenDark,
    backgroundColor: c.white,
  },
  discount: { fontSize: 26, fontWeight: '800', color: c.greenDark },
  ends: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  date: { fontSize: 13, fontWeight: '600', color: c.goldDark },
  photo: { width: 104, height: 104, borderRadius: radius.sm, backgroundColor: c.white },
  prices: {
    flexDirection: 'row',
    marginBottom: space.sm,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
  },
  cell: { flex: 1, alignItems: 'center', gap: 3, paddingVertical: 12, paddingHorizontal: 4 },
  centred: { textAlign: 'center' },
  value: { fontSize: 15, fontWeight: '700', textAlign: 'center', color: c.text },
  struck: { fontWeight: '500', color: c.muted, textDecorationLine: 'line-through' },
  strong: { fontWeight: '800', color: c.greenDark },
});
