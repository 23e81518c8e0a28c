/*
 * Shows each of the member's wallets as a card with its balance, its lock state and the progress
 * towards unlocking it. `SubWallets` arranges the cards by page width, and `Wallet` derives the
 * whole content of one card from its data.
 */
import { StyleSheet, Text, View } from 'react-native';
import { isUnlocked, NEEDS_PAID_QUIZ, type SubWallet } from '@/member-frame/data/cash';
import { Card, Progress } from '@/member-frame/kit';
import { usePageWidth } from '@/member-frame/kit/Column';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { FitText } from '@/platform/FitText';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { useMoney } from '@/utils/currency';

/**
 * Also used by the withdrawal form, so its wallet choices change to two columns at the same width
 * as these cards.
 */
export const TWO_ABREAST_WIDTH = 760;

export function SubWallets({ wallets }: { wallets: readonly SubWallet[] }) {
  const isWide = usePageWidth() >= TWO_ABREAST_WIDTH;
  return (
    <View style={styles.cards}>
      {wallets.map((wallet) => (
        <Card key={wallet.key} style={[styles.card, isWide && styles.half]}>
          <Wallet wallet={wallet} />
        </Card>
      ))}
    </View>
  );
}

function Wallet({ wallet }: { wallet: SubWallet }) {
  const { fmtWalletUSD } = useMoney();
  const { key, label, amount, floor, needsPaidQuiz } = wallet;
  const isOpen = isUnlocked(wallet);
  // Gold marks a wallet that is still locked. The `plendo` wallet is the exception and stays green
  // even then.
  const tone = isOpen || key === 'plendo' ? colors.greenVal : colors.goldVal;
  // “Instant” is for an open wallet without a floor, while “Unlocked” is for one that had a floor
  // to reach.
  const tag = !isOpen ? 'Locked' : floor === 0 ? 'Instant' : 'Unlocked';
  // An open wallet shows a full bar whatever it holds, and checking that first avoids dividing by
  // a floor of 0. A wallet waiting for a paid quiz shows an empty bar, because money doesn't
  // unlock it. Otherwise 10 of 40 fills 25%.
  return (
    <>
      <View style={styles.head}>
        <Text style={styles.name}>{label}</Text>
        <StatusPill dot={false} tone={isOpen ? 'good' : 'warn'} label={tag.toUpperCase()} />
      </View>
      <FitText size={24} style={[styles.amount, { color: tone }]}>
        {fmtWalletUSD(amount)}
      </FitText>
      <Progress
        pct={isOpen ? 100 : needsPaidQuiz ? 0 : (amount / floor) * 100}
        color={tone}
        accessibilityLabel={label}
      />
      <Text style={styles.note}>
        {NOTES[key] ??
          `Unlocks at ${fmtWalletUSD(floor)}. ${fmtWalletUSD(Math.max(0, floor - amount))} to go.`}
      </Text>
      {!isOpen && (
        <Text style={styles.locked}>
          {(needsPaidQuiz ? NEEDS_PAID_QUIZ : `Locked until ${fmtWalletUSD(floor)}`).toUpperCase()}
        </Text>
      )}
    </>
  );
}

/**
 * A wallet listed here shows this text instead of its unlocking amount. For the others, a floor of
 * 40 and a balance of 12.50 leave 27.50 to go.
 */
const NOTES: { [Key in SubWallet['key']]?: string } = {
  deposit: 'Money you added. Entry fees are taken from here.',
  pool: 'Prizes from pools, battles and crash rounds.',
};

/**
 * Two cards at 48% leave 4% for the gap between them. A last card without a neighbour grows to
 * fill its row.
 */
const styles = StyleSheet.create({
  cards: { flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginBottom: space.md },
  card: { width: '100%', marginBottom: 0 },
  half: { width: '48%', flexGrow: 1 },
  head: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', gap: 6 },
  name: mintType.label,
  amount: { marginVertical: 4, fontWeight: '800' },
  note: { ...mintType.small, marginTop: 8 },
  locked: { marginTop: 6, fontSize: 12, fontWeight: '700', color: colors.goldVal },
});
