/*
 * Draws a small card with a label, an amount in shillings and the number of payouts behind it. It
 * adds nothing up: the amount and the count both come from the caller, who must see that they
 * belong together.
 */
import { StyleSheet, Text } from 'react-native';
import { Card } from '../../../member-frame/kit';
import { FitText } from '../../../platform/FitText';
import { c, type } from '../../../theme/tokens';
import { counting } from '../../../utils/counting';
import { shillings } from '../texts';

/** What the payouts of one kind come to. */
export function Total({ label, amount, count }: { label: string; amount: number; count: number }) {
  return (
    <Card style={styles.card}>
      <Text style={type.small}>{label}</Text>
      <FitText size={20} style={styles.amount}>
        {shillings(amount)}
      </FitText>
      <Text style={type.tiny}>{counting(count, 'payout')}</Text>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { flex: 1, gap: 2 },
  amount: { fontWeight: '800', color: c.text },
});
