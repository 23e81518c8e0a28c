import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { api } from '../../api/backend';
import { readOwnedItems, readShopItems } from '../../member-frame/data/coinShop';
import { type PowerupStock, readPowerupShop, readPowerups } from '../../member-frame/data/powerups';
import { Async, Card, EmptyState } from '../../member-frame/kit';
import { MintPage } from '../../member-frame/kit/mint/MintPage';
import { Tabs } from '../../member-frame/kit/Tabs';
import { pullToRefresh, useAsync } from '../../member-frame/kit/useAsync';
import { useLocalCopy } from '../../member-frame/kit/useLocalCopy';
import { FitText } from '../../platform/FitText';
import { bvAlert } from '../../services/alert';
import { colors } from '../../theme/colors';
import { space } from '../../theme/tokens';
import { formatCount } from '../../utils/currency';
import { firstFilled, firstPresent, number, type Wire } from '../../utils/json';
import { lookUp } from '../../utils/lookUp';
import { requireReply } from '../../utils/reply';
import type { ScreenProps } from '../../utils/routes';
import { type Item, usePurchase } from './usePurchase';

const TABS = {
  powerups: {
    label: 'Power-Ups',
    title: '⚡ Power-ups',
    line: 'Use during quizzes to gain an edge',
    sign: '⚡',
  },
  cosmetics: {
    label: 'Cosmetics',
    title: '🎨 Cosmetics',
    line: 'Customize your profile and quiz experience',
    sign: '🎨',
  },
} as const;

type Tab = keyof typeof TABS;

const SIGNS: Readonly<Record<string, string | undefined>> = {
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

interface OnSale extends Item {
  sign: string;
  about: string;
}

async function readOnSale(tab: Tab): Promise<OnSale[]> {
  if (tab === 'powerups') {
    const powerups = await readPowerupShop();
    return powerups.map(({ code, icon, ...one }) => ({
      ...one,
      sign: lookUp(SIGNS, code) || icon || TABS.powerups.sign,
      isPowerup: true,
    }));
  }
  const items = await readShopItems((item) => firstFilled(item.price, item.coin_price), 'cosmetic');
  return items.map(({ id, name, price, icon, about, sub }) => ({
    ...{ id, name, price },
    sign: icon || TABS.cosmetics.sign,
    about: about || sub,
  }));
}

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
  const owning = useAsync(readOwnedItems, []);
  const powerups = useAsync(() => readOnSale('powerups'), [], { staysShown: true });
  const cosmetics = useAsync(() => readOnSale('cosmetics'), [], { staysShown: true });
  const [ownPowerups = [], changeOwnPowerups] = useLocalCopy(stock.data);
  const [owned = [], changeOwned] = useLocalCopy(owning.data);
  // If the balance is unknown, let the member try: the server refuses if it is too low.
  const { diamonds, promo } = wallet.data ?? { diamonds: Number.POSITIVE_INFINITY, promo: 0 };
  /** Gold can pay for cosmetics, but not for power-ups. */
  const spendable = ({ isPowerup }: OnSale) => diamonds + (isPowerup ? 0 : promo);
  const pull = pullToRefresh(wallet, stock, owning, powerups, cosmetics);

  const buying = usePurchase({
    refused: 'Failed',
    failure: 'Purchase failed',
    onDone: ({ id, name, isPowerup, message }) => {
      if (isPowerup) changeOwnPowerups((before = []) => [...before, { id, code: '', quantity: 1 }]);
      else changeOwned((before = []) => [...before, id]);
      bvAlert(
        'Purchased!',
        isPowerup ? message || `${name} added!` : `${name} added to your inventory`,
      );
      pull.onRefresh();
      onBalanceChange();
    },
  });

  function ask(item: OnSale) {
    const { id, name, price, isPowerup } = item;
    if (spendable(item) < price) {
      bvAlert(
        'Not Enough Diamonds',
        `You need ${price} Diamonds but have ${spendable(item)}. Play paid quizzes to earn more!`,
      );
      return;
    }
    const unit = isPowerup ? 'Diamonds' : 'Diamonds, Gold first,';
    bvAlert(`Buy ${name}`, `Spend ${price} ${unit} on ${name}?`, [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Buy', onPress: () => buying.run({ id, name, price, isPowerup }) },
    ]);
  }

  const { title, line, sign, label } = TABS[tab];
  const load = tab === 'powerups' ? powerups : cosmetics;
  return (
    <MintPage title={title} line={line} onBack={onBack} refresh={pull}>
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
            <EmptyState emoji={sign} title={`No ${label.toLowerCase()} available`} />
          ) : (
            <View style={styles.grid}>
              {list.map((item) => (
                <View key={item.id} style={styles.cell}>
                  <SaleCard
                    item={item}
                    short={item.price - spendable(item)}
                    count={item.isPowerup ? countOf(ownPowerups, item.id) : 0}
                    isOwned={!item.isPowerup && owned.includes(item.id)}
                    isBuying={buying.item?.id === item.id}
                    onPress={() => ask(item)}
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

const countOf = (stock: readonly PowerupStock[], itemId: number): number =>
  stock.reduce((sum, { id, quantity }) => (id === itemId ? sum + quantity : sum), 0);

interface SaleCardProps {
  item: OnSale;
  /** How many diamonds the member still needs. 0 or less if they have enough. */
  short: number;
  /** How many of this item the member has. */
  count: number;
  /** The member owns it already. It can only be bought once. */
  isOwned: boolean;
  isBuying: boolean;
  onPress: () => void;
}

function SaleCard({ item, short, count, isOwned, isBuying, onPress }: SaleCardProps) {
  const { sign, name, about, price } = item;
  const cost = short > 0 ? `Need ${short} more` : `💎 ${price}`;
  const foot = isBuying ? 'Buying…' : cost;
  const labels = [
    name,
    about.replace(/\.$/, ''),
    count > 0 && `Owned: ${count}`,
    isOwned && 'Owned',
    `${price} Diamonds`,
    short > 0 && cost,
    isBuying && foot,
  ];
  return (
    <Card
      style={styles.card}
      onPress={isOwned ? undefined : onPress}
      accessibilityLabel={labels.filter(Boolean).join('. ')}
    >
      <Text allowFontScaling={false} style={styles.sign}>
        {sign}
      </Text>
      <Text style={styles.name}>{name}</Text>
      {about !== '' && <Text style={styles.about}>{about}</Text>}
      {count > 0 && <Text style={styles.owned}>{`Owned: ${count}`}</Text>}
      <View style={styles.foot}>
        <Text style={[styles.price, (short > 0 || isOwned) && styles.off]}>
          {isOwned ? 'Owned' : foot}
        </Text>
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  balance: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  main: { flex: 1, minWidth: 0 },
  label: { fontSize: 12, fontWeight: '700', letterSpacing: 1, color: colors.goldVal },
  total: { fontWeight: '800', color: colors.text1 },
  part: { fontSize: 13, lineHeight: 20, textAlign: 'right', color: colors.text2 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', marginHorizontal: -5 },
  cell: { width: '50%', paddingHorizontal: 5, paddingBottom: 10 },
  card: { flex: 1, marginBottom: 0 },
  sign: { fontSize: 30, textAlign: 'center' },
  name: { marginTop: 6, fontSize: 15, fontWeight: '700', textAlign: 'center', color: colors.text1 },
  about: { marginTop: 2, fontSize: 13, lineHeight: 18, textAlign: 'center', color: colors.text2 },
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
