/*
 * Draws a quiz as a tappable card and words the prize for a perfect round. describeReward turns
 * the fee and the question count into one line, using the pay rules from quizPay, and CategoryCard
 * shows it beneath the name, price and level. The visible texts and the spoken label are built
 * from the same strings, so a change to one reaches the other.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { CategoryQuiz } from '@/member-frame/data/quizCategory';
import { Card } from '@/member-frame/kit';
import { colors, mintType } from '@/theme/colors';
import { formatWhole, useMoney } from '@/utils/currency';
import { lookUp } from '@/utils/lookUp';
import { pluralize, withSpaces } from '@/utils/pluralize';
import { diamondsForFee, ENTRY_LADDER, jackpotFor, SILVER_PER_ANSWER } from '@/utils/quizPay';

/**
 * Keys are the raw difficulty values, before they are reworded for display. A value that isn't
 * listed here is shown in colors.text2.
 */
const LEVEL_COLORS: Readonly<Record<string, string | undefined>> = {
  easy: colors.greenVal,
  very_easy: colors.greenVal,
  medium: colors.goldVal,
  hard: colors.red,
  very_hard: colors.red,
  killer: colors.red,
};

/** Returns what a perfect round pays, by the highest entry tier that the fee reaches. */
export function describeReward(fee: number, questionCount = 10): string {
  // at(-1) takes the last match, which is the highest only while ENTRY_LADDER is in ascending
  // order. A fee below the whole ladder gives undefined, and so the practice text.
  const tier = ENTRY_LADDER.filter((one) => fee >= one).at(-1);
  if (!tier) {
    // Counts at most ten answers: 7 questions pay for 7, 15 pay for 10, and 0 is treated as 10.
    const silver = SILVER_PER_ANSWER * Math.min(questionCount || 10, 10);
    return `🥈 Win ${formatWhole(silver)} Silver (practice)`;
  }
  const diamonds = diamondsForFee(tier) * 10;
  return `💎 Win ${diamonds} Diamonds · Jackpot $${jackpotFor(tier).toFixed(2)}`;
}

export function CategoryCard({ quiz, onPress }: { quiz: CategoryQuiz; onPress: () => void }) {
  const { fmtWalletUSD } = useMoney();
  const { name, difficulty, questions, seconds, fee = 0, rating, plays, bonus } = quiz;
  const isPaid = fee > 0;
  const price = isPaid ? fmtWalletUSD(fee) : 'FREE';
  const level = difficulty.charAt(0).toUpperCase() + withSpaces(difficulty.slice(1));
  const sizeText = `${questions} Q · ${seconds}s`;
  const reward = describeReward(fee, questions);
  // A rating, play count or bonus of 0 becomes false and is filtered out. If nothing is left, the
  // card has no such line at all.
  const details = [
    rating > 0 && `★ ${rating.toFixed(1)}`,
    plays > 0 && pluralize(plays, 'play'),
    bonus > 0 && `🏆 ${fmtWalletUSD(bonus)}`,
  ].filter(Boolean);
  const label = [name, price, level, sizeText, reward, ...details].filter(Boolean).join(', ');
  return (
    <Card onPress={onPress} accessibilityLabel={label}>
      <View style={styles.head}>
        <Text numberOfLines={2} style={styles.name}>
          {name}
        </Text>
        <Text style={[styles.price, isPaid && styles.gold]}>{price}</Text>
      </View>
      <Text style={styles.facts}>
        <Text style={{ color: lookUp(LEVEL_COLORS, difficulty) ?? colors.text2 }}>{level}</Text>
        {` · ${sizeText}`}
      </Text>
      <Text style={[styles.reward, isPaid && styles.gold]}>{reward}</Text>
      {details.length > 0 && <Text style={styles.facts}>{details.join('   ')}</Text>}
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 10 },
  name: { flex: 1, fontSize: 16, fontWeight: '700', lineHeight: 22, color: colors.text1 },
  price: { fontSize: 16, fontWeight: '800', color: colors.greenVal },
  gold: { color: colors.goldVal },
  facts: { ...mintType.small, marginTop: 4 },
  reward: { marginTop: 6, fontSize: 14, fontWeight: '600', lineHeight: 20, color: colors.text3 },
});
