/*
 * Turns the dashboard's attention counts into rows that lead to lists already filtered to the
 * matching records. The status sent with each route is what ties a count to its list, so the two
 * have to change together. `AttentionRow` gives the rows one form and leaves the pressing and
 * layout to `PanelRow`.
 */
import { StyleSheet, Text } from 'react-native';
import { Card } from '@/member-frame/kit';
import type { IconName } from '@/platform/Icon';
import type { AdminMetrics } from '@/screens/staff/calls';
import { PanelRow } from '@/screens/staff/kit/PanelRow';
import { c } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';

interface AttentionProps {
  counts: AdminMetrics['attention'];
  onNavigate: Navigate;
}

/** What staff have to deal with. Each row opens its queue. */
export function Attention({ counts, onNavigate }: AttentionProps) {
  const { ordersNeedingAction, pendingMerchants, draftListings, lowStock } = counts;
  // The comparison with 0 gives `false`, which React draws as nothing. Writing
  // `ordersNeedingAction && …` instead would leave a bare 0 inside the card, and React Native
  // accepts text only within `Text`.
  return (
    <Card style={styles.panel}>
      {ordersNeedingAction !== 0 && (
        <AttentionRow
          icon="cube-outline"
          ink={c.goldDark}
          count={ordersNeedingAction}
          text="orders need action"
          onPress={() => onNavigate('admin-orders', { status: 'needs_action' })}
        />
      )}
      <AttentionRow
        icon="time-outline"
        ink={c.goldDark}
        count={pendingMerchants}
        text="merchants waiting for review"
        onPress={() => onNavigate('admin-merchants', { status: 'pending' })}
      />
      <AttentionRow
        icon="document-text-outline"
        ink={c.text}
        count={draftListings}
        text="draft listings"
        onPress={() => onNavigate('admin-listings', { status: 'draft' })}
      />
      <AttentionRow
        icon="alert-circle-outline"
        ink={c.red}
        count={lowStock}
        text="items low or out of stock"
        onPress={() => onNavigate('admin-listings', { status: 'low_stock' })}
      />
    </Card>
  );
}

interface AttentionRowProps {
  icon: IconName;
  /**
   * Colours both the icon and the number.
   */
  ink: string;
  count: number;
  text: string;
  onPress: () => void;
}

/**
 * The spoken label repeats the visible words, such as "0 items low or out of stock", because the
 * number sits in a nested `Text` of its own. The space before `text` keeps the two apart.
 */
function AttentionRow({ icon, ink, count, text, onPress }: AttentionRowProps) {
  return (
    <PanelRow label={`${count} ${text}`} icon={icon} ink={ink} onPress={onPress}>
      <Text style={styles.text}>
        <Text style={[styles.count, { color: ink }]}>{count}</Text>
        {` ${text}`}
      </Text>
    </PanelRow>
  );
}

const styles = StyleSheet.create({
  panel: { paddingVertical: 4 },
  text: { fontSize: 15, color: c.text },
  count: { fontWeight: '800' },
});
