/*
 * Draws one attempt as a row with a coloured dot, the quiz name, the score and a pill for the
 * result. The passed flag alone decides the colours and the word; the score isn't compared to
 * anything here.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { DashboardAttempt } from '@/member-frame/data/dashboard';
import { Card } from '@/member-frame/kit';
import { colors, mintType } from '@/theme/colors';
import { radius } from '@/theme/tokens';
import { longDate } from '@/utils/dates';

/** One played quiz. */
export function AttemptRow({ attempt, hasDate }: { attempt: DashboardAttempt; hasDate?: boolean }) {
  const { name, score, total, passed, payout, date } = attempt;
  // Without a payout nothing is added: 7 of 10 reads "Score: 7/10", and with a payout of 50
  // "Score: 7/10 · Earned 50".
  const earnedText = payout > 0 ? ` · Earned ${payout}` : '';
  const look = passed ? styles.won : styles.lost;
  return (
    <Card style={styles.row}>
      <View aria-hidden style={[styles.dot, passed && styles.good]} />
      <View style={styles.words}>
        <Text style={styles.name}>{name}</Text>
        <Text style={styles.facts}>{`Score: ${score}/${total}${earnedText}`}</Text>
        {hasDate && date !== '' && <Text style={styles.facts}>{longDate(date)}</Text>}
      </View>
      <Text style={[styles.pill, look]}>{passed ? 'Won' : 'Lost'}</Text>
    </Card>
  );
}

/**
 * The pill is a Text, and iOS rounds the corners of its background only with overflow set to
 * hidden.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  dot: { width: 10, height: 10, borderRadius: 5, backgroundColor: colors.red },
  good: { backgroundColor: colors.green },
  words: { flex: 1, minWidth: 0 },
  name: mintType.label,
  facts: { marginTop: 2, fontSize: 13, color: colors.text2 },
  pill: {
    paddingHorizontal: 11,
    paddingVertical: 4,
    borderRadius: radius.pill,
    overflow: 'hidden',
    fontSize: 13,
    fontWeight: '700',
  },
  won: { color: colors.greenVal, backgroundColor: colors.greenBg },
  lost: { color: colors.red, backgroundColor: colors.redBg },
});
