import { StyleSheet, Text, View } from 'react-native';
import { api } from '../../api/backend';
import { readShopItems } from '../../member-frame/data/coinShop';
import { Button, Card, Heading } from '../../member-frame/kit';
import { Headline } from '../../member-frame/kit/mint/Headline';
import { MintPage } from '../../member-frame/kit/mint/MintPage';
import { useAsync } from '../../member-frame/kit/useAsync';
import { colors } from '../../theme/colors';
import { space } from '../../theme/tokens';
import { firstFilled, number, type Wire } from '../../utils/json';
import { requireReply } from '../../utils/reply';
import type { ScreenProps } from '../../utils/routes';

const CARDS = [
  [
    '⚡',
    'What promo IS',
    'The currency that gets you seen. Boost your profile, dress it up, and pay for the badge tests that open better tasks.',
  ],
  [
    '🚫',
    "What promo ISN'T",
    "Promo can't be withdrawn as cash. It's not a consolation prize. It's your competitive edge.",
  ],
  [
    '🌟',
    'How you earn promo',
    'Signing up, friends who play, daily rewards and streaks, surveys, videos, clips and gift links. It lasts for 30 days.',
  ],
] as const;

/** Loads the current prices from the shop. `cosmetics` is `undefined` if it sells none. */
async function readPrices() {
  const [items, quote] = await Promise.all([
    readShopItems((item) => firstFilled(item.price, item.coin_price), 'cosmetic'),
    api.checkProfileBoost().then(requireReply),
  ]);
  const prices = items.map(({ price }) => price).sort((a, b) => a - b);
  const [min, max] = [prices[0], prices.at(-1)];
  return {
    boost: number((quote as Wire).cost),
    cosmetics: min === max ? min : `${min}–${max}`,
  };
}

const priceText = (price: number | string | undefined) => (price ? `${price} promo` : 'variable');

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/** Explains what promo diamonds are for. */
export default function WhatIsPromoScreen({ onNavigate: go, onBack }: Props) {
  const prices = useAsync(readPrices, []).data;
  const costs = [
    ['Profile Boost (get seen first)', priceText(prices?.boost)],
    ['Cosmetics (borders, frames, flair)', priceText(prices?.cosmetics)],
    ['Badge tests', 'variable'],
    ['Gifts that accept bonus diamonds', 'variable'],
  ];
  return (
    <MintPage onBack={onBack}>
      <Headline title="Your Advantage Currency" text="Promo gets you SEEN and gets you AHEAD." />
      {CARDS.map(([emoji, title, text]) => (
        <Card key={title} style={styles.card}>
          <Text aria-hidden allowFontScaling={false} style={styles.sign}>
            {emoji}
          </Text>
          <View style={styles.words}>
            <Heading style={styles.title}>{title}</Heading>
            <Text style={styles.text}>{text}</Text>
          </View>
        </Card>
      ))}
      <Card>
        <Heading style={styles.title}>How you spend promo</Heading>
        {costs.map(([label, cost], index) => (
          <View key={label} accessible style={[styles.row, index > 0 && styles.ruled]}>
            <Text style={styles.label}>{label}</Text>
            <Text style={styles.cost}>{cost}</Text>
          </View>
        ))}
      </Card>
      <Card tone="good">
        <Text style={styles.motto}>Promo is a power move, not a runner-up prize.</Text>
      </Card>
      <Button title="Go to Coin Shop" onPress={() => go('coin-shop')} />
    </MintPage>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', gap: space.md },
  sign: { fontSize: 30 },
  words: { flex: 1 },
  title: { fontSize: 16, fontWeight: '800', color: colors.text1 },
  text: { marginTop: 4, fontSize: 14, lineHeight: 20, color: colors.text2 },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingVertical: 11 },
  ruled: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
  label: { flex: 1, fontSize: 14, lineHeight: 19, color: colors.text1 },
  cost: { fontSize: 14, fontWeight: '700', color: colors.greenVal },
  motto: { fontSize: 15, fontWeight: '700', textAlign: 'center', color: colors.greenVal },
});
