/*
 * Shows side by side what is on its way to the owner and what has been paid out. The sums come
 * ready-made in the payout data, while the counts are taken from its list of withdrawals with the
 * same filter as the history.
 */
import { StyleSheet, Text } from 'react-native';
import { Card, Row } from '@/member-frame/kit';
import { FitText } from '@/platform/FitText';
import type { MerchantPayout } from '@/screens/merchant/calls';
import { shillings } from '@/screens/merchant/texts';
import { c, type } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import { filterWithdrawals } from './filters';

/**
 * Failed payouts appear in neither card.
 */
export function Totals({ payout }: { payout: MerchantPayout }) {
  return (
    <Row style={styles.figures}>
      <Total
        label="Being sent"
        amount={payout.pendingKes}
        count={filterWithdrawals(payout, 'pending').length}
      />
      <Total
        label="Paid out so far"
        amount={payout.withdrawnKes}
        count={filterWithdrawals(payout, 'paid').length}
      />
    </Row>
  );
}

/** The sum and number of the payouts of one kind. */
function Total({ label, amount, count }: { label: string; amount: number; count: number }) {
  // Doesn't check the count against the amount. Equal flex gives both cards the same width,
  // whatever their figures.
  return (
    <Card style={styles.card}>
      <Text style={type.small}>{label}</Text>
      <FitText size={20} style={styles.amount}>
        {shillings(amount)}
      </FitText>
      <Text style={type.tiny}>{pluralize(count, 'payout')}</Text>
    </Card>
  );
}

const styles = StyleSheet.create({
  figures: { alignItems: 'stretch', gap: 10 },
  card: { flex: 1, gap: 2 },
  amount: { fontWeight: '800', color: c.text },
});
