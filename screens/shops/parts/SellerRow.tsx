/*
 * Draws a pressable row for one merchant: initials, the name with a check mark, one line of
 * details and a chevron. The whole row is a single button, so screen readers get `label` rather
 * than the separate texts, and the caller decides through `onPress` where it leads. The details
 * line starts with the distance text, followed by either the address or the rating and category.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { CheckedMark } from '@/member-frame/cards/CheckedMark';
import { Initials } from '@/member-frame/cards/Initials';
import { distanceText } from '@/member-frame/cards/MerchantCard';
import type { Merchant } from '@/member-frame/data/merchants';
import { Icon } from '@/platform/Icon';
import { c, radius, space, type } from '@/theme/tokens';

interface SellerRowProps {
  merchant: Merchant;
  label: string;
  /** Shown before the name. */
  prefix?: string;
  /** Shows the address instead of the rating and category. */
  showsAddress?: boolean;
  onPress: () => void;
}

/** Shows the shop that sells an item or has an offer. */
export function SellerRow({ merchant, label, prefix = '', showsAddress, onPress }: SellerRowProps) {
  const { name, rating, category, addressText } = merchant;
  // Parts may be false or undefined here; `filter(Boolean)` drops them before the join, so no
  // stray separator appears. With no distance text, a rating of 4 in the category "Cafe" gives "★
  // 4.0 · Cafe", and an unrated shop gives just "Cafe".
  const details = showsAddress
    ? [addressText]
    : [rating !== undefined && `★ ${rating.toFixed(1)}`, category];
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <Initials name={name} />
      <View style={styles.words}>
        <View style={styles.line}>
          <Text numberOfLines={2} style={styles.name}>
            {prefix}
            {name}
          </Text>
          <CheckedMark date={merchant.verifiedOn} />
        </View>
        <Text numberOfLines={2} style={type.small}>
          {[distanceText(merchant), ...details].filter(Boolean).join(' · ')}
        </Text>
      </View>
      <Icon name="chevron-forward" size={18} color={c.muted} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginBottom: space.lg,
    padding: 12,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
  },
  pressed: { opacity: 0.7 },
  words: { flex: 1, minWidth: 0, gap: 2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  name: { flexShrink: 1, fontSize: 15, fontWeight: '700', color: c.text },
});
