/*
 * Lists today's orders for staff, with search, status filters, sorting and two summary figures.
 * `useChoices` holds what staff have chosen, and each change to it makes `useAsync` ask the server
 * again, so no filtering or sorting is done here. One reply supplies both the rows and the
 * figures. Pressing a card opens the order's own screen, while an action done on the card
 * refreshes the whole list.
 */
import { StyleSheet, View } from 'react-native';
import { AdminHead, StatCard } from '@/member-frame/kit/portal';
import { useAsync } from '@/member-frame/kit/useAsync';
import { adminApi } from '@/screens/staff/calls';
import { StaffList, useChoices } from '@/screens/staff/kit/StaffList';
import { space } from '@/theme/tokens';
import { ksh } from '@/utils/currency';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';
import { OrderCard } from './OrderCard';

export { default as AdminOrder } from './AdminOrder';

/**
 * These keys are sent to the server as `status` and are also matched against the route's `status`
 * parameter, so renaming one affects both.
 */
const FILTERS = [
  { key: 'all', label: 'All' },
  { key: 'needs_action', label: 'Needs action' },
  { key: 'preparing', label: 'Preparing' },
  { key: 'ready', label: 'Ready' },
  { key: 'completed', label: 'Completed' },
  { key: 'cancelled', label: 'Cancelled' },
] as const;

const SORTS = [
  { key: 'newest', label: 'Newest first', spokenLabel: 'newest first' },
  { key: 'oldest', label: 'Oldest first', spokenLabel: 'oldest first' },
] as const;

/**
 * Derived from the arrays, which need `as const` for this: without it both types would widen to
 * `string`.
 */
type Status = (typeof FILTERS)[number]['key'];
type Sort = (typeof SORTS)[number]['key'];

type Props = Pick<ScreenProps, 'params' | 'onNavigate'>;

export default function AdminOrders({ params, onNavigate }: Props) {
  // A route with the status `ready` opens on Ready; a missing or unknown status falls back to
  // `all`.
  const initialStatus = FILTERS.find(({ key }) => key === params.status)?.key ?? 'all';
  const choices = useChoices<Status, Sort>(initialStatus, 'newest');
  const { query, status, sort } = choices;
  // Whatever the request uses must also be in the dependency list, or a new choice would leave the
  // old rows showing. `scope` is constant, so it isn't there.
  const load = useAsync(
    () => adminApi.orders({ q: query, status, sort, scope: 'today' }),
    [query, status, sort],
  );
  // The heading stays empty while the total is undefined, which keeps "not known yet" apart from a
  // real total of 0.
  return (
    <StaffList
      load={load}
      rowsOf={({ orders }) => orders}
      choices={choices}
      head={() => <AdminHead title="Orders" sub="Confirm, prepare and hand over member orders." />}
      placeholder="Order number, shop or member"
      searchLabel="Search orders"
      filters={FILTERS}
      figures={({ summary }) => (
        <View style={styles.figures}>
          <StatCard
            icon="cash-outline"
            value={ksh(summary.settledSalesKes)}
            label="Collected today"
            tone="green"
          />
          <StatCard icon="cube-outline" value={summary.orders} label="Paid today" />
        </View>
      )}
      heading={(total) => (total === undefined ? '' : pluralize(total, 'order'))}
      sorts={SORTS}
      empty={{ icon: 'cube-outline', title: query ? 'No orders match' : 'No orders here' }}
    >
      {(order) => (
        <OrderCard
          order={order}
          onOpen={() => onNavigate('admin-order', { orderId: order.id })}
          onChange={load.refresh}
        />
      )}
    </StaffList>
  );
}

const styles = StyleSheet.create({
  figures: { flexDirection: 'row', gap: space.sm, marginBottom: space.md },
});
