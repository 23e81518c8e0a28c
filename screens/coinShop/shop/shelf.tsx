/*
 * Draws the coin shop's items as cards and starts a purchase once the member confirms it. Grid
 * lays out GridCards in one to three columns, and LineCard shows one item as a row. Both read the
 * same Buyer, so owned items, the balance and a running purchase affect them alike. A press goes
 * to askToBuy, which asks first and then calls buying.run. While buying.item is set, the buttons
 * of both kinds of card are disabled, so a second purchase can't start from here.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { ShopItem } from '@/member-frame/data/coinShop';
import { Button, Card, Row } from '@/member-frame/kit';
import { usePageWidth } from '@/member-frame/kit/Column';
import { Gem } from '@/member-frame/kit/Gem';
import type { Buying } from '@/screens/coinShop/usePurchase';
import { bvAlert } from '@/services/alert';
import type { Balance } from '@/services/balance';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { formatCount } from '@/utils/currency';
import { isCode } from '@/utils/reply';

/** What each item's card needs to know. */
export interface Buyer {
  /** The ids of the items that the member owns. */
  ownedIds: readonly number[];
  /**
   * Gold is the bonus balance. GridCard adds it to the diamonds only if withBonus is set, and
   * LineCard ignores it.
   */
  balance: Pick<Balance, 'diamonds' | 'gold'>;
  buying: Buying;
}

/**
 * Both limits are inclusive: a page width of 1080 gives three columns, 1079 gives two and 339
 * gives one.
 */
const THREE_COLUMNS_FROM = 1080;
const TWO_COLUMNS_FROM = 340;

export function useColumns(): number {
  const width = usePageWidth();
  if (width >= THREE_COLUMNS_FROM) return 3;
  return width >= TWO_COLUMNS_FROM ? 2 : 1;
}

/** Returns the description, or an empty text if it is only an internal code. */
const descriptionOf = ({ about }: ShopItem): string => (isCode(about.trim()) ? '' : about);

/**
 * The unit is only wording for the question. It doesn't decide which balance pays.
 */
function askToBuy({ id, name, price }: ShopItem, buying: Buyer['buying'], unit: string): void {
  // Items without a usable id can still be listed, so they are stopped here, before the question
  // is asked.
  if (id <= 0) {
    bvAlert(
      'Cannot buy this item',
      'This item has no catalogue id, so it cannot be purchased. Nothing has been charged.',
    );
    return;
  }
  // Nothing is bought until Buy is pressed. The object has no isPowerup, so buyItem sends it with
  // api.redeemItem.
  bvAlert('Confirm purchase', `Buy ${name} for ${price} ${unit}?`, [
    { text: 'Cancel', style: 'cancel' },
    { text: 'Buy', onPress: () => buying.run({ id, name, price }) },
  ]);
}

interface GridProps {
  items: readonly ShopItem[];
  buyer: Buyer;
  withBonus?: boolean;
}

export function Grid({ items, buyer, withBonus }: GridProps) {
  // The cells divide the whole width: two columns give 50% each. The space between cards is
  // padding inside the cells, so it doesn't make a row overflow.
  const columns = useColumns();
  return (
    <View style={styles.grid}>
      {items.map((item, index) => (
        <View
          // biome-ignore lint/suspicious/noArrayIndexKey: an item may have no id.
          key={`${item.id} ${index}`}
          style={[styles.cell, { width: `${100 / columns}%` }]}
        >
          <GridCard item={item} buyer={buyer} withBonus={withBonus} />
        </View>
      ))}
    </View>
  );
}

function GridCard({ item, buyer, withBonus }: Omit<GridProps, 'items'> & { item: ShopItem }) {
  const { ownedIds, balance, buying } = buyer;
  const { id, name, icon, price } = item;
  // What the member still lacks. With a price of 500, 300 diamonds and 150 gold, it is 50 with the
  // bonus and 200 without. Zero or less means that the balance is enough.
  const shortBy = price - balance.diamonds - (withBonus ? balance.gold : 0);
  const isOwned = ownedIds.includes(id);
  const description = descriptionOf(item);
  const label = shortBy > 0 ? `Need ${formatCount(shortBy)} more` : 'Buy';
  return (
    <Card style={styles.card}>
      <Text aria-hidden allowFontScaling={false} style={styles.icon}>
        {icon || '🎁'}
      </Text>
      <Text style={styles.name}>{name}</Text>
      {description !== '' && <Text style={styles.words}>{description}</Text>}
      <Row style={styles.price}>
        <Gem size={15} color={colors.greenVal} />
        <Text style={styles.amount}>{formatCount(price)}</Text>
        <Text style={styles.unit}>{withBonus ? 'diamonds or bonus' : 'diamonds'}</Text>
      </Row>
      <Button
        title={isOwned ? 'Owned' : label}
        accessibilityLabel={`${isOwned ? 'Owned' : label}: ${name}`}
        variant={isOwned || shortBy > 0 ? 'secondary' : 'primary'}
        busy={buying.item?.id === id}
        disabled={isOwned || shortBy > 0 || buying.item !== undefined}
        onPress={() =>
          askToBuy(
            item,
            buying,
            withBonus ? 'diamonds (bonus diamonds are used first)' : 'Diamonds',
          )
        }
      />
    </Card>
  );
}

/** For items that have no tab. */
export function LineCard({ item, buyer }: { item: ShopItem; buyer: Buyer }) {
  const { ownedIds, balance, buying } = buyer;
  const { id, name, icon, price } = item;
  const isOwned = ownedIds.includes(id);
  // An exact match is enough: 100 diamonds pay for a price of 100.
  const canPay = balance.diamonds >= price;
  const description = descriptionOf(item);
  const label = canPay ? 'Buy' : 'Not enough';
  return (
    <Card style={styles.line}>
      <Text aria-hidden allowFontScaling={false} style={styles.icon}>
        {icon || '🎁'}
      </Text>
      <View style={styles.about}>
        <Text style={styles.name}>{name}</Text>
        {description !== '' && <Text style={styles.words}>{description}</Text>}
        <Text style={styles.amount}>{formatCount(price)}</Text>
      </View>
      <Button
        title={isOwned ? 'Owned' : label}
        accessibilityLabel={`${isOwned ? 'Owned' : label}: ${name}`}
        variant={isOwned || !canPay ? 'secondary' : 'primary'}
        busy={buying.item?.id === id}
        disabled={isOwned || !canPay || buying.item !== undefined}
        onPress={() => askToBuy(item, buying, 'Diamonds')}
      />
    </Card>
  );
}

/**
 * The grid's margin of -5 cancels the cells' padding of 5, so change them together. The automatic
 * top margin of the price row keeps the buttons of neighbouring cards level.
 */
const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', marginHorizontal: -5, marginBottom: space.sm },
  cell: { paddingHorizontal: 5, paddingBottom: 10 },
  card: { flex: 1, marginBottom: 0 },
  icon: { fontSize: 30 },
  name: { ...mintType.label, marginTop: 6 },
  words: { ...mintType.small, marginTop: 2 },
  price: { flexWrap: 'wrap', gap: 5, marginTop: 'auto', paddingVertical: 10 },
  amount: { fontSize: 15, fontWeight: '800', color: colors.text1 },
  unit: { fontSize: 12, color: colors.text2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 12, marginBottom: 0 },
  about: { flex: 1, gap: 2 },
});
