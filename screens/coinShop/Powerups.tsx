/*
 * Renders a two-tab shop for power-ups and cosmetics. Both lists are brought into one `SaleItem`
 * shape, so the same card, balance check and purchase path serve both, with `isPowerup` choosing
 * where they differ. Power-ups can be held in numbers and are counted from the stock; cosmetics
 * are owned or not, according to the owned ids. A finished purchase changes the matching local
 * copy at once and then reloads all five loads, so the screen doesn't wait for the server to show
 * the new item.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { readOwnedItems, readShopItems } from '@/member-frame/data/coinShop';
import { type PowerupStock, readPowerupShop, readPowerups } from '@/member-frame/data/powerups';
import { Async, Card, EmptyState } from '@/member-frame/kit';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Tabs } from '@/member-frame/kit/Tabs';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import { FitText } from '@/platform/FitText';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { formatCount } from '@/utils/currency';
import { firstFilled, firstPresent, number, type Wire } from '@/utils/json';
import { lookUp } from '@/utils/lookUp';
import { requireReply } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { type Item, usePurchase } from './usePurchase';

/**
 * Texts for each tab. `as const` keeps the keys and strings literal, and the `emoji` doubles as
 * the fallback icon for items of that tab.
 */
const TABS = {
  powerups: {
    label: 'Power-Ups',
    title: '⚡ Power-ups',
    line: 'Use during quizzes to gain an edge',
    emoji: '⚡',
  },
  cosmetics: {
    label: 'Cosmetics',
    title: '🎨 Cosmetics',
    line: 'Customize your profile and quiz experience',
    emoji: '🎨',
  },
} as const;

/**
 * Derived from `TABS`, so a new key widens this type. The tab options, `readSaleItems` and the
 * choice of `load` name the tabs by hand and need changing along with it.
 */
type Tab = keyof typeof TABS;

/**
 * Icons by power-up code. A code listed here wins over the icon sent by the server; an unlisted
 * one uses the server's icon, then the tab's emoji.
 */
const EMOJIS: Readonly<Record<string, string | undefined>> = {
  fifty_fifty: '🎯',
  time_boost: '❄️',
  hint: '💡',
  skip: '⏩',
  double_points: '✨',
  shield: '🛡️',
  life: '❤️',
  streak_shield: '🛡️',
  freeze: '❄️',
};

/**
 * One shape for both tabs. Cosmetics leave `isPowerup` unset, and every check on it treats that as
 * false.
 */
interface SaleItem extends Item {
  emoji: string;
  /**
   * Empty if there is no description; the card then leaves the line out.
   */
  about: string;
}

/**
 * Loads the goods of one tab and maps them to `SaleItem`, filling in an emoji where the server has
 * none.
 */
async function readSaleItems(tab: Tab): Promise<SaleItem[]> {
  if (tab === 'powerups') {
    const powerups = await readPowerupShop();
    // `code` and `icon` are taken out because they serve only to pick the emoji; the other fields
    // pass through unchanged.
    return powerups.map(({ code, icon, ...one }) => ({
      ...one,
      emoji: lookUp(EMOJIS, code) || icon || TABS.powerups.emoji,
      isPowerup: true,
    }));
  }
  // Here `price` is preferred, and `coin_price` is used if that isn't filled.
  const items = await readShopItems((item) => firstFilled(item.price, item.coin_price), 'cosmetic');
  return items.map(({ id, name, price, icon, about, sub }) => ({
    id,
    name,
    price,
    emoji: icon || TABS.cosmetics.emoji,
    about: about || sub,
  }));
}

/**
 * `diamonds` is what purchases are checked against, and falls back to `balance` if
 * `balance_earned` is absent. `earned` has no such fallback, so the two can differ: with only
 * `balance` at 50, `diamonds` is 50 while `earned` comes from a missing value.
 */
async function readWallet() {
  const { balance_earned, balance, balance_promo }: Wire = requireReply(await api.getCoinWallet());
  return {
    diamonds: number(firstPresent(balance_earned, balance)),
    earned: number(balance_earned),
    promo: number(balance_promo),
  };
}

/** Sells power-ups for quizzes, and cosmetics, for diamonds. */
export default function PowerupsScreen({
  onBack,
  onBalanceChange,
}: Pick<ScreenProps, 'onBack' | 'onBalanceChange'>) {
  const [tab, setTab] = useState<Tab>('powerups');
  const wallet = useAsync(readWallet, [], { staysShown: true });
  const stock = useAsync(readPowerups, []);
  const ownedLoad = useAsync(readOwnedItems, []);
  // Both tabs load up front, each with its own state, so switching tabs only picks which result to
  // show.
  const powerups = useAsync(() => readSaleItems('powerups'), [], { staysShown: true });
  const cosmetics = useAsync(() => readSaleItems('cosmetics'), [], { staysShown: true });
  // Local copies of what the member has. They let `onDone` add a purchase before the server's
  // lists arrive.
  const [ownPowerups = [], changeOwnPowerups] = useLocalCopy(stock.data);
  const [ownedIds = [], changeOwnedIds] = useLocalCopy(ownedLoad.data);
  // If the balance is unknown, let the member try: the server refuses if it is too low.
  const { diamonds, promo } = wallet.data ?? { diamonds: Number.POSITIVE_INFINITY, promo: 0 };
  /** Gold can pay for cosmetics, but not for power-ups. */
  const balanceFor = ({ isPowerup }: SaleItem) => diamonds + (isPowerup ? 0 : promo);
  // Covers all five loads. Pulling down, retrying a list and finishing a purchase all go through
  // it, so balance, stock and goods are renewed together.
  const pull = pullToRefresh(wallet, stock, ownedLoad, powerups, cosmetics);

  const buying = usePurchase({
    refused: 'Failed',
    failure: 'Purchase failed',
    onDone: ({ id, name, isPowerup, message }) => {
      // Adds a row of one instead of raising an existing quantity. `countOf` sums the rows for an
      // id, so a stock of 2 plus this row shows 3. The empty `code` does no harm there, as only
      // `id` and `quantity` are read.
      if (isPowerup) changeOwnPowerups((items = []) => [...items, { id, code: '', quantity: 1 }]);
      else changeOwnedIds((ids = []) => [...ids, id]);
      bvAlert(
        'Purchased!',
        isPowerup ? message || `${name} added!` : `${name} added to your inventory`,
      );
      // Runs after the local change, so the card already shows the purchase while the lists load.
      pull.onRefresh();
      onBalanceChange();
    },
  });

  // Stops early if the balance is too low, otherwise asks before buying. Both paths use
  // `balanceFor`, so the amount in the message is the one that was compared.
  function askToBuy(item: SaleItem) {
    const { id, name, price, isPowerup } = item;
    // An exact match is enough. With 40 diamonds and 20 promo, a cosmetic for 50 passes because 60
    // counts, while a power-up for 50 stops here because only 40 does.
    if (balanceFor(item) < price) {
      bvAlert(
        'Not Enough Diamonds',
        `You need ${price} Diamonds but have ${balanceFor(item)}. Play paid quizzes to earn more!`,
      );
      return;
    }
    // Names what will be spent, in line with `balanceFor`, which adds Gold for cosmetics alone.
    const unit = isPowerup ? 'Diamonds' : 'Diamonds, Gold first,';
    bvAlert(`Buy ${name}`, `Spend ${price} ${unit} on ${name}?`, [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Buy', onPress: () => buying.run({ id, name, price, isPowerup }) },
    ]);
  }

  const { title, line, emoji, label } = TABS[tab];
  // Only the visible tab's load drives the list, so a failure in the other tab doesn't show here.
  const load = tab === 'powerups' ? powerups : cosmetics;
  return (
    <MintPage title={title} subtitle={line} onBack={onBack} refresh={pull}>
      <Card tone="warn" style={styles.balance}>
        <View style={styles.main}>
          <Text style={styles.label}>YOUR DIAMONDS</Text>
          <FitText size={30} style={styles.total}>
            {wallet.data ? formatCount(diamonds) : '—'}
          </FitText>
        </View>
        <View>
          <Text style={styles.part}>{`Earned: ${wallet.data?.earned ?? '—'}`}</Text>
          <Text style={styles.part}>{`Promo: ${wallet.data?.promo ?? '—'}`}</Text>
        </View>
      </Card>
      <Tabs
        value={tab}
        options={(['powerups', 'cosmetics'] as const).map((key) => ({
          key,
          label: TABS[key].label,
        }))}
        onChange={setTab}
      />
      <Async load={{ ...load, reload: pull.onRefresh }}>
        {(list) =>
          list.length === 0 ? (
            <EmptyState emoji={emoji} title={`No ${label.toLowerCase()} available`} />
          ) : (
            <View style={styles.grid}>
              {list.map((item) => (
                <View key={item.id} style={styles.cell}>
                  <SaleCard
                    item={item}
                    shortBy={item.price - balanceFor(item)}
                    count={item.isPowerup ? countOf(ownPowerups, item.id) : 0}
                    isOwned={!item.isPowerup && ownedIds.includes(item.id)}
                    isBuying={buying.item?.id === item.id}
                    onPress={() => askToBuy(item)}
                  />
                </View>
              ))}
            </View>
          )
        }
      </Async>
    </MintPage>
  );
}

/**
 * Adds up the quantities of every row with this id, since one item can have several. Rows of 2 and
 * 1 for item 5 give 3, and an id without rows gives 0.
 */
const countOf = (stock: readonly PowerupStock[], itemId: number): number =>
  stock.reduce((sum, { id, quantity }) => (id === itemId ? sum + quantity : sum), 0);

interface SaleCardProps {
  item: SaleItem;
  /** How many diamonds the member still needs. 0 or less if they have enough. */
  shortBy: number;
  /** How many of this item the member has. */
  count: number;
  /** The member owns it already. It can only be bought once. */
  isOwned: boolean;
  /**
   * True for the item whose purchase is running, so one card at most says so when ids are unique.
   */
  isBuying: boolean;
  onPress: () => void;
}

/**
 * Draws one item for sale. An owned item gets no press handler, while one the member can't afford
 * stays pressable, so that `askToBuy` can explain what is missing.
 */
function SaleCard({ item, shortBy, count, isOwned, isBuying, onPress }: SaleCardProps) {
  const { emoji, name, about, price } = item;
  // With a price of 50 and a balance of 40, `shortBy` is 10 and the text is "Need 10 more". An
  // unknown balance makes it minus infinity, so the plain price appears.
  const priceText = shortBy > 0 ? `Need ${shortBy} more` : `💎 ${price}`;
  const footText = isBuying ? 'Buying…' : priceText;
  // Parts of the spoken label, joined with full stops. Conditions that fail leave `false` and a
  // missing description leaves an empty string; both are filtered out. The description loses its
  // final full stop so that the join doesn't double it.
  const labels = [
    name,
    about.replace(/\.$/, ''),
    count > 0 && `Owned: ${count}`,
    isOwned && 'Owned',
    `${price} Diamonds`,
    shortBy > 0 && priceText,
    isBuying && footText,
  ];
  return (
    <Card
      style={styles.card}
      onPress={isOwned ? undefined : onPress}
      accessibilityLabel={labels.filter(Boolean).join('. ')}
    >
      <Text allowFontScaling={false} style={styles.emoji}>
        {emoji}
      </Text>
      <Text style={styles.name}>{name}</Text>
      {about !== '' && <Text style={styles.about}>{about}</Text>}
      {count > 0 && <Text style={styles.owned}>{`Owned: ${count}`}</Text>}
      <View style={styles.foot}>
        <Text style={[styles.price, (shortBy > 0 || isOwned) && styles.off]}>
          {isOwned ? 'Owned' : footText}
        </Text>
      </View>
    </Card>
  );
}

/**
 * Two cells fill a row, and the grid's margin of -5 cancels their side padding. `foot` is pushed
 * to the bottom so that the price bars in a row line up. `off` has to come after `price` in the
 * style list, because it replaces that style's colours.
 */
const styles = StyleSheet.create({
  balance: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  main: { flex: 1, minWidth: 0 },
  label: { fontSize: 12, fontWeight: '700', letterSpacing: 1, color: colors.goldVal },
  total: { fontWeight: '800', color: colors.text1 },
  part: { fontSize: 13, lineHeight: 20, textAlign: 'right', color: colors.text2 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', marginHorizontal: -5 },
  cell: { width: '50%', paddingHorizontal: 5, paddingBottom: 10 },
  card: { flex: 1, marginBottom: 0 },
  emoji: { fontSize: 30, textAlign: 'center' },
  name: { ...mintType.label, marginTop: 6, textAlign: 'center' },
  about: { ...mintType.small, marginTop: 2, textAlign: 'center' },
  owned: {
    marginTop: 6,
    fontSize: 13,
    fontWeight: '700',
    textAlign: 'center',
    color: colors.greenVal,
  },
  foot: { marginTop: 'auto', paddingTop: 10 },
  price: {
    paddingVertical: 10,
    borderRadius: 10,
    overflow: 'hidden',
    fontSize: 14,
    fontWeight: '700',
    textAlign: 'center',
    color: colors.btnInk,
    backgroundColor: colors.btnBg,
  },
  off: { color: colors.text2, backgroundColor: colors.bg3 },
});
