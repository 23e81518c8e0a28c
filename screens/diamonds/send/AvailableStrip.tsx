/*
 * Shows the balance that can be sent, with a note on which diamonds count and, if the policy has
 * one, what is left of today's limit. It works from the policy alone and does no sums of its own.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { TransferPolicy } from '@/member-frame/data/diamonds';
import { Gem } from '@/member-frame/kit/Gem';
import { c, radius, space } from '@/theme/tokens';
import { formatCount } from '@/utils/currency';

/** Shows how many diamonds the member can send. */
export function AvailableStrip({ policy }: { policy: TransferPolicy }) {
  const { sendableBalance, remainingToday } = policy;
  // Compares with `undefined` because 0 is a real value: a member who has used up the day must
  // still read that 0 are left. Without a daily figure, the sentence simply ends earlier.
  const todayText =
    remainingToday === undefined ? '' : ` · ${formatCount(remainingToday)} left to send today`;
  return (
    <View style={styles.strip}>
      <Gem size={90} color="rgba(255,255,255,0.12)" style={styles.behind} />
      <Text style={styles.text}>Available to send</Text>
      <View style={styles.line}>
        <Text style={styles.amount}>{formatCount(sendableBalance)}</Text>
        <Gem size={20} color={c.white} />
      </View>
      <Text style={styles.text}>
        {`Earned diamonds only — bonus diamonds cannot be sent${todayText}`}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  strip: {
    gap: 2,
    marginBottom: space.md,
    padding: 16,
    borderRadius: radius.md,
    overflow: 'hidden',
    backgroundColor: c.green,
  },
  behind: { position: 'absolute', top: 12, right: -14 },
  text: { fontSize: 13, lineHeight: 18, color: c.white },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  amount: { fontSize: 30, lineHeight: 37, fontWeight: '800', color: c.white },
});
