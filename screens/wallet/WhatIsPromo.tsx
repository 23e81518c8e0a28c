/*
 * Renders a fixed page about promo from two constant tables, one of explanatory cards and one of
 * example prices. It loads nothing and keeps no state, so a change of wording is made in the
 * tables and not in the markup. The button at the end leads on to the coin shop.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Heading } from '@/member-frame/kit';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';

/**
 * Each entry is read by position: emoji, title, text. The titles double as React keys, so they
 * have to differ from one another. The order here is the order on the page.
 */
const CARDS = [
  [
    '⚡',
    'What promo IS',
    'The currency that helps you EARN cash. Get featured for tasks. Boost your visibility. Extend your reach. Power up your play.',
  ],
  [
    '🚫',
    "What promo ISN'T",
    "Promo can't be withdrawn as cash. It's not a consolation prize. It's your competitive edge.",
  ],
  [
    '🌟',
    'How you earn promo',
    'Referrals, gift quizzes, creating content (polls, quizzes, spills, dares), jackpots.',
  ],
] as const;

/** Only examples: the pages that sell these ask the server for the price. */
const COSTS = [
  ['1-Hour Boost (3x visibility)', '100 promo'],
  ['24-Hour Boost (featured all day)', '400 promo'],
  ['Weekly Spotlight (top of category 7d)', '2,000 promo'],
  ['Profile Boost (get seen first)', 'variable'],
  ['Basic cosmetics (borders, colors)', '150–300 promo'],
  ['Premium cosmetics (themes, flair)', '400–500 promo'],
  ['Power-ups (quiz advantages)', 'variable'],
] as const;

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/** Explains what promo diamonds are for. */
export default function WhatIsPromoScreen({ onNavigate: go, onBack }: Props) {
  // A price is plain text, which lets "variable" stand beside an amount. Each price row is one
  // accessible element, so a screen reader speaks the label and its cost together. The line is
  // drawn above each row but the first, so seven rows get six lines.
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
        {COSTS.map(([label, cost], index) => (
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

/**
 * `words` and `label` take the width that their neighbors leave, so long text wraps instead of
 * pushing the price or the card's edge outwards. `ruled` is apart from `row` because the first row
 * goes without a line.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', gap: space.md },
  sign: { fontSize: 30 },
  words: { flex: 1 },
  title: { fontSize: 16, fontWeight: '800', color: colors.text1 },
  text: { ...mintType.body, marginTop: 4 },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingVertical: 11 },
  ruled: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
  label: { flex: 1, fontSize: 14, lineHeight: 19, color: colors.text1 },
  cost: { fontSize: 14, fontWeight: '700', color: colors.greenVal },
  motto: { fontSize: 15, fontWeight: '700', textAlign: 'center', color: colors.greenVal },
});
