/*
 * Shows a card of label and value rows, followed by links to the earnings and the insights.
 * Figures that are undefined lose their row, so the card gets shorter instead of showing gaps. The
 * live listings are the exception to the weekly figures: they are a count of the moment, passed in
 * by the dashboard.
 */
import { StyleSheet, Text } from 'react-native';
import { Card } from '@/member-frame/kit';
import type { WorkspaceMerchant } from '@/screens/merchant/calls';
import { balanceText, shillings } from '@/screens/merchant/texts';
import { c } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';
import { DashboardRow } from './DashboardRow';

interface WeekProps {
  shop: WorkspaceMerchant;
  /** How many listings are on sale. */
  liveCount: number;
  onNavigate: Navigate;
}

/** The figures of the last seven days, with a link to the earnings. */
export function Week({ shop, liveCount, onNavigate }: WeekProps) {
  // walletKes can be undefined, and then the row with the balance and its link is left out.
  const { week, walletKes } = shop;
  // Sales are turned into text just when they exist, so that undefined survives for the check
  // below. A figure of 0 passes that check and keeps its row. `as const` keeps each entry a pair,
  // which gives `label` and `value` their own types.
  const rows = [
    ['Store views', week.views],
    ['Listing views', week.itemViews],
    ['Orders', week.orders],
    ['Sales', week.salesKes === undefined ? undefined : shillings(week.salesKes)],
    ['Live listings', liveCount],
  ] as const;
  // The labels serve as keys, so they must differ. The figure rows have no onPress. Both link rows
  // are marked `last`, so no line is drawn between the balance and "View insights".
  return (
    <Card style={styles.list}>
      {rows.map(
        ([label, value]) =>
          value !== undefined && (
            <DashboardRow key={label} label={`${label}: ${value}`}>
              <Text style={styles.label}>{label}</Text>
              <Text style={styles.bold}>{value}</Text>
            </DashboardRow>
          ),
      )}
      {walletKes !== undefined && (
        <DashboardRow
          last
          label={`Earnings balance ${balanceText(walletKes)}. Withdraw`}
          onPress={() => onNavigate('merchant-earnings')}
        >
          <Text style={styles.label}>Earnings balance</Text>
          <Text style={[styles.bold, styles.green]}>{`${balanceText(walletKes)} ›`}</Text>
        </DashboardRow>
      )}
      <DashboardRow last label="View insights" onPress={() => onNavigate('merchant-insights')}>
        <Text style={[styles.bold, styles.green, styles.underlined]}>View insights</Text>
        <Text style={[styles.bold, styles.green]}>›</Text>
      </DashboardRow>
    </Card>
  );
}

/**
 * `label` may shrink, so a long label gives way to the value beside it.
 */
const styles = StyleSheet.create({
  list: { paddingVertical: 2 },
  label: { flexShrink: 1, fontSize: 14, color: c.textSoft },
  bold: { fontSize: 15, fontWeight: '700', color: c.text },
  green: { color: c.green },
  underlined: { textDecorationLine: 'underline' },
});
