/*
 * Draws one payout of the history: its number, state, day, receipt and amount. The state is looked
 * up in a table that gives the wording and colours, so a row has no conditions of its own for each
 * state.
 */
import { StyleSheet, Text, View } from 'react-native';
import { StatusPill, type Tone } from '@/member-frame/kit/StatusPill';
import type { IconName } from '@/platform/Icon';
import type { MerchantPayout } from '@/screens/merchant/calls';
import { IconDisc } from '@/screens/merchant/kit';
import { dayOf, shillings } from '@/screens/merchant/texts';
import { c, type } from '@/theme/tokens';

/**
 * The tone colours the pill, while ink and background colour the disc with the icon.
 */
interface State {
  label: string;
  tone: Tone;
  icon: IconName;
  ink: string;
  background: string;
}

/**
 * Also the fallback for a state that isn't in the table, so this entry must not claim an outcome.
 */
const PENDING: State = {
  label: 'Processing',
  tone: 'warn',
  icon: 'time-outline',
  ink: c.goldDark,
  background: c.orangeSoft,
};

/**
 * 'pending' is left out on purpose of the lookup: it gets PENDING by not being found.
 */
const STATES = new Map<string, State>([
  [
    'paid',
    {
      label: 'Paid',
      tone: 'good',
      icon: 'wallet-outline',
      ink: c.greenDark,
      background: c.greenSoft,
    },
  ],
  [
    'failed',
    {
      label: 'Not sent',
      tone: 'bad',
      icon: 'alert-circle-outline',
      ink: c.red,
      background: c.redSoft,
    },
  ],
]);

interface PayoutRowProps {
  payout: MerchantPayout['withdrawals'][number];
  /**
   * Drops the line under the row, which would otherwise separate it from nothing.
   */
  last: boolean;
}

export function PayoutRow({ payout, last }: PayoutRowProps) {
  // Empty parts are filtered out before joining, so a payout without a receipt ends at "M-Pesa"
  // with no loose dot after it.
  const { id, amountKes, state, at, receipt } = payout;
  const { label, tone, icon, ink, background } = STATES.get(state) ?? PENDING;
  return (
    <View style={[styles.row, last && styles.last]}>
      <IconDisc icon={icon} ink={ink} background={background} />
      <View style={styles.words}>
        <View style={styles.head}>
          <Text style={styles.bold}>{`Payout #${id}`}</Text>
          <StatusPill tone={tone} label={label} />
        </View>
        <Text style={type.small}>{[dayOf(at), 'M-Pesa', receipt].filter(Boolean).join(' · ')}</Text>
      </View>
      <Text style={styles.bold}>{shillings(amountKes)}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 68,
    paddingVertical: 10,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: c.border,
  },
  last: { borderBottomWidth: 0 },
  words: { flex: 1, gap: 3 },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  bold: { fontSize: 15, fontWeight: '700', color: c.text },
});
