/*
 * Renders a gift shop whose list is split into one section per rarity. The balance and the gifts
 * load separately, and the list stays hidden while the balance is loading. Pressing a card asks
 * for confirmation, and confirming hands the gift to `usePurchase`, whose current item comes back
 * down as `buyingId` to label the right card. After a purchase the balance is refreshed and the
 * parent told, but the gift list isn't reloaded.
 */
import { StyleSheet, Text, View } from 'react-native';
import { readShopItems, type ShopItem } from '@/member-frame/data/coinShop';
import { Async, Button, Card, EmptyState, Heading, LoadingState } from '@/member-frame/kit';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAsync } from '@/member-frame/kit/useAsync';
import { bvAlert } from '@/services/alert';
import { useBalance } from '@/services/balance';
import { colors, mintType } from '@/theme/colors';
import { type HexColor, tintOf } from '@/theme/palettes';
import { c, radius, space } from '@/theme/tokens';
import { formatCount } from '@/utils/currency';
import { lookUp } from '@/utils/lookUp';
import type { ScreenProps } from '@/utils/routes';
import { usePurchase } from './usePurchase';

/**
 * Section name for gifts that come without a category. It has no entry in `RARITY_COLORS`, so it
 * gets the neutral text colour.
 */
const USUAL_RARITY = 'Common';
/**
 * The `undefined` in the type makes callers handle a rarity that isn't listed. Values must be hex
 * colours, because `RarityGroup` tints them and appends an alpha suffix.
 */
const RARITY_COLORS: Readonly<Record<string, HexColor | undefined>> = {
  Rare: c.blue,
  Epic: c.purple,
  Legendary: colors.goldVal,
};

/** Sells gifts that members buy for themselves, grouped by rarity. */
export default function GiftShopScreen({
  onNavigate,
  onBack,
  onBalanceChange,
}: Pick<ScreenProps, 'onNavigate' | 'onBack' | 'onBalanceChange'>) {
  // Requests the shop items of the `gift` kind and takes their cost from `price` alone.
  const gifts = useAsync(() => readShopItems(({ price }) => price, 'gift'), []);
  const balance = useBalance();
  const buying = usePurchase({
    refused: 'Not bought',
    failure: 'That gift could not be bought.',
    onDone: ({ name }) => {
      bvAlert('Bought!', `${name} gift bought.`);
      void balance.refresh();
      onBalanceChange();
    },
  });
  // Nothing is bought until the second button is pressed; Cancel has no handler. The price appears
  // in both the question and the button, so the member sees it right before agreeing.
  const askToBuy = ({ id, name, price }: ShopItem) =>
    bvAlert('Buy Gift', `Buy "${name}" for ${price} Diamonds?`, [
      { text: 'Cancel', style: 'cancel' },
      { text: `Buy (${price})`, onPress: () => buying.run({ id, name, price }) },
    ]);

  return (
    <MintPage onBack={onBack} backLabel="‹ Back">
      <Headline symbol="🎁" title="Gift Shop" text="Virtual gifts for your own collection" />
      <Card style={styles.balance}>
        <Text style={styles.label}>💎 Your Diamonds</Text>
        <Text style={styles.total}>
          {balance.hasLoadedCoins ? formatCount(balance.diamonds) : '—'}
        </Text>
      </Card>
      {balance.loading ? (
        <LoadingState />
      ) : (
        <Async load={gifts}>
          {(items) =>
            items.length === 0 ? (
              <EmptyState
                emoji="🎁"
                title="No gifts available yet. Check back soon!"
                hint="You can already send gifts in a chat."
                action={
                  <Button title="Browse gifts" onPress={() => onNavigate('community-gifts')} />
                }
              />
            ) : (
              groupByRarity(items).map(([rarity, group]) => (
                <RarityGroup
                  key={rarity}
                  name={rarity}
                  gifts={group}
                  buyingId={buying.item?.id}
                  onPress={askToBuy}
                />
              ))
            )
          }
        </Async>
      )}
    </MintPage>
  );
}

/** Groups the gifts by rarity, in the server's order. */
function groupByRarity(items: readonly ShopItem[]): [rarity: string, gifts: ShopItem[]][] {
  // A Map keeps its keys in the order they were first added, and this sets the order of the
  // sections. Gifts with rarities Rare, Common, Rare give Rare with gifts 1 and 3, then Common
  // with gift 2.
  const groups = new Map<string, ShopItem[]>();
  for (const item of items) {
    // `||` rather than `??`, so that an empty category also lands in the usual group instead of a
    // section without a name.
    const rarity = item.category || USUAL_RARITY;
    // Setting a key that exists keeps its place in the Map, so a later gift never moves its
    // section.
    groups.set(rarity, [...(groups.get(rarity) ?? []), item]);
  }
  // Spreading the Map yields `[rarity, gifts]` pairs, ready for `map` in the screen. No items give
  // an empty array.
  return [...groups];
}

interface RarityProps {
  name: string;
  /**
   * Never empty when it comes from `groupByRarity`, which creates a group only when it has a gift
   * to put in it.
   */
  gifts: readonly ShopItem[];
  /** The id of the gift that is being bought. */
  buyingId: number | undefined;
  /**
   * Receives the whole gift, since the confirmation needs its name and price as well as its id.
   */
  onPress: (gift: ShopItem) => void;
}

/**
 * Draws one rarity section: a badge with the name, then the gifts in a grid. The rarity colour is
 * worked out once and reused for the heading, the card borders and the prices.
 */
function RarityGroup({ name, gifts, buyingId, onPress }: RarityProps) {
  // The card border below adds `40` to this string as a hex alpha, 64 of 255 or about a quarter
  // opaque. That works only with a six-digit hex colour, so the fallback must be one too.
  const color = lookUp(RARITY_COLORS, name) ?? colors.text2;
  const badge = { color, backgroundColor: tintOf(color) };
  return (
    <View style={styles.group}>
      <Heading style={[styles.badge, badge]}>{name}</Heading>
      <View style={styles.grid}>
        {gifts.map((gift) => (
          <View key={gift.id} style={styles.cell}>
            <Card
              onPress={() => onPress(gift)}
              accessibilityLabel={`${gift.name}, ${gift.price} Diamonds`}
              style={[styles.card, { borderColor: `${color}40` }]}
            >
              <Text allowFontScaling={false} style={styles.icon}>
                {gift.icon || '🎁'}
              </Text>
              <Text style={styles.name}>{gift.name}</Text>
              <Text style={[styles.badge, styles.price, badge]}>
                {gift.id === buyingId ? 'Buying…' : gift.price}
              </Text>
            </Card>
          </View>
        ))}
      </View>
    </View>
  );
}

/**
 * Cells are a third of the row wide, and the grid's margin of -4 cancels their side padding of 4,
 * so the outer cards line up with the page edge. In `price`, the automatic top margin pushes the
 * price to the bottom of its card, which keeps prices level when names wrap differently. `price`
 * must follow `badge` in the style list, or its alignment and margins would be overridden.
 */
const styles = StyleSheet.create({
  balance: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', gap: 8 },
  label: { fontSize: 15, fontWeight: '600', color: colors.text2 },
  total: mintType.h3,
  group: { marginBottom: space.md },
  badge: {
    alignSelf: 'flex-start',
    marginBottom: 8,
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: radius.pill,
    overflow: 'hidden',
    fontSize: 13,
    fontWeight: '800',
  },
  grid: { flexDirection: 'row', flexWrap: 'wrap', marginHorizontal: -4 },
  cell: { width: `${100 / 3}%`, paddingHorizontal: 4, paddingBottom: 8 },
  card: { flex: 1, alignItems: 'center', marginBottom: 0, paddingHorizontal: 6, borderWidth: 1 },
  icon: { fontSize: 32 },
  name: {
    marginVertical: 6,
    fontSize: 13,
    fontWeight: '600',
    textAlign: 'center',
    color: colors.text1,
  },
  price: { alignSelf: 'center', marginTop: 'auto', marginBottom: 0 },
});
