/*
 * Shows the metrics as three rows of two cards. Cards with a list behind them take a press handler
 * and open that list unfiltered; redemptions, discounts and sales are for reading only. Amounts in
 * shillings go through `ksh`, plain counts are passed on as numbers.
 */
import { StyleSheet, View } from 'react-native';
import { StatCard } from '@/member-frame/kit/portal';
import type { AdminMetrics } from '@/screens/staff/calls';
import { space } from '@/theme/tokens';
import { ksh } from '@/utils/currency';
import type { Navigate } from '@/utils/routes';

interface FiguresProps {
  metrics: AdminMetrics['metrics'];
  onNavigate: Navigate;
}

export function Figures({ metrics, onNavigate }: FiguresProps) {
  // These two may be missing from the reply, which must look different from zero: sales of 0 show
  // as "KSh 0", missing sales as "—". `??` does the same for orders, where `||` would turn a real
  // 0 into the dash.
  const { orders, salesKes } = metrics;
  return (
    <View style={styles.figures}>
      <View style={styles.pair}>
        <StatCard
          icon="storefront-outline"
          value={metrics.merchants}
          label={`${metrics.merchantsActive} active`}
          onPress={() => onNavigate('admin-merchants')}
        />
        <StatCard
          icon="pricetags-outline"
          value={metrics.listings}
          label={`${metrics.listingsActive} active`}
          onPress={() => onNavigate('admin-listings')}
        />
      </View>
      <View style={styles.pair}>
        <StatCard
          icon="ticket-outline"
          value={metrics.redemptions}
          label="Redemptions"
          tone="green"
        />
        <StatCard
          icon="gift-outline"
          value={ksh(metrics.discountGivenKes)}
          label="Discounts given"
          tone="green"
        />
      </View>
      <View style={styles.pair}>
        <StatCard
          icon="cube-outline"
          value={orders ?? '—'}
          label="Orders"
          onPress={() => onNavigate('admin-orders')}
        />
        <StatCard
          icon="cash-outline"
          value={salesKes === undefined ? '—' : ksh(salesKes)}
          label="Sales"
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  figures: { gap: 10, marginBottom: space.xl },
  pair: { flexDirection: 'row', gap: 10 },
});
