/*
 * Draws a table of what each score pays, with a hint below it. The fee decides the whole mode:
 * above 0 the table shows Diamonds and a jackpot column, otherwise Silver and no jackpot. The
 * amounts come from `quizPay`, and this component multiplies the pay per answer by the score.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card, Section } from '@/member-frame/kit';
import { colors } from '@/theme/colors';
import { useMoney } from '@/utils/currency';
import { diamondsForFee, jackpotFor, SILVER_PER_ANSWER } from '@/utils/quizPay';

/**
 * The rows below the top one, in falling order. Scores between them, such as 6 and 4, are skipped
 * to keep the table short.
 */
const SCORES = [9, 8, 7, 5, 3];

/** What each score pays, for a fee in US dollars. A free quiz pays Silver. */
export function Rewards({ fee, questionCount }: { fee: number; questionCount: number }) {
  const { fmtWalletUSD } = useMoney();
  const isPaid = fee > 0;
  const perAnswer = isPaid ? diamondsForFee(fee) : SILVER_PER_ANSWER;
  // Computed for free quizzes too, but shown just in the paid branches.
  const jackpot = fmtWalletUSD(jackpotFor(fee));
  // Quizzes that members created can be shorter.
  const max = Math.min(questionCount, 10);
  // The filter drops scores that the quiz can't reach and keeps `max` from appearing twice, which
  // would also duplicate a React key. With 10 questions the rows are 10, 9, 8, 7, 5, 3; with 8
  // they are 8, 7, 5, 3; with 5 they are 5 and 3.
  const scores = [max, ...SCORES.filter((score) => score < max)];
  // The top row is tinted at `max`, but the jackpot cell compares with 10 itself, so a quiz of 8
  // questions shows a dash even at 8/8. For the Diamonds, a score of 7 at 20 per answer would show
  // 140.
  return (
    <Section title="Rewards" cards>
      <Card style={styles.table}>
        <View style={styles.row}>
          <Text style={styles.head}>Score</Text>
          <Text style={styles.head}>{isPaid ? 'Diamonds' : 'Silver'}</Text>
          {isPaid && <Text style={styles.head}>Jackpot</Text>}
        </View>
        {scores.map((score) => (
          <View key={score} accessible style={[styles.row, score === max && styles.perfect]}>
            <Text style={styles.cell}>{`${score}/${max}`}</Text>
            <Text style={[styles.cell, isPaid ? styles.gold : styles.muted]}>
              {`${isPaid ? '💎' : '🥈'} ${score * perAnswer}`}
            </Text>
            {isPaid && (
              <Text style={[styles.cell, score === 10 && styles.green]}>
                {score === 10 ? jackpot : '—'}
              </Text>
            )}
          </View>
        ))}
      </Card>
      {isPaid ? (
        <Text style={styles.hint}>
          💡 Every correct answer earns <Text style={styles.gold}>{`${perAnswer} Diamonds`}</Text>.
          Score 10/10 to win the <Text style={styles.green}>{`${jackpot} jackpot`}</Text> paid
          instantly to your Pool Wallet!
        </Text>
      ) : (
        <Text style={styles.hint}>
          💡 Practice mode: earn <Text style={styles.bold}>1,000 Silver</Text> per correct answer.
          Silver is practice-only — no cash value. Play paid quizzes to earn Diamonds!
        </Text>
      )}
    </Section>
  );
}

/**
 * `table` has no padding and clips its content, so that the tinted top row reaches the card's
 * edges without spilling over its corners.
 */
const styles = StyleSheet.create({
  table: { padding: 0, overflow: 'hidden' },
  row: {
    flexDirection: 'row',
    paddingHorizontal: 14,
    paddingVertical: 10,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  perfect: { backgroundColor: colors.greenBg },
  head: { flex: 1, fontSize: 13, fontWeight: '700', color: colors.text2 },
  cell: { flex: 1, fontSize: 15, fontWeight: '600', color: colors.text1 },
  gold: { fontWeight: '800', color: colors.goldVal },
  green: { fontWeight: '800', color: colors.greenVal },
  muted: { color: colors.text2 },
  bold: { fontWeight: '800' },
  hint: { marginBottom: 20, fontSize: 14, lineHeight: 21, color: colors.text2 },
});
