/*
 * Lists the shop's orders with a search field, filter chips, three figures and a banner for orders
 * that wait for an answer. The filter and the query are the inputs of one cached load, so changing
 * either asks for another list. The load yields either the orders with their counts or the
 * NOT_MERCHANT marker, and the page splits these before it draws anything. The chips and the
 * banner set the same filter state.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Card, Screen, SearchField } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { List } from '@/member-frame/kit/List';
import { MerchantHead } from '@/member-frame/kit/portal';
import { useAppResume } from '@/member-frame/kit/useAppResume';
import { useCached } from '@/member-frame/kit/useCached';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { Icon, type IconName } from '@/platform/Icon';
import { type OrderFilter, workspaceApi } from '@/screens/merchant/calls';
import { useSearch, withCounts } from '@/screens/merchant/filters';
import { NOT_MERCHANT, NotMerchant, orNotMerchant } from '@/screens/merchant/gate';
import { c, radius, space, type } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { OrderCard } from './OrderCard';

const FILTERS: readonly { key: OrderFilter; label: string }[] = [
  { key: 'all', label: 'All' },
  { key: 'new', label: 'New' },
  { key: 'preparing', label: 'Preparing' },
  { key: 'ready', label: 'Ready' },
  { key: 'completed', label: 'Completed' },
  { key: 'cancelled', label: 'Cancelled' },
];

/** The orders of the shop, from new to complete. */
export default function MerchantOrders({ onNavigate }: Pick<ScreenProps, 'onNavigate'>) {
  const [status, setStatus] = useState<OrderFilter>('all');
  const { query, field } = useSearch();
  // A refusal because the user has no shop arrives as data, not as an error, so the page can show
  // its own explanation. Status and query must both stay in the dependencies, because the request
  // uses both.
  const load = useCached(
    'merchant-orders',
    () => orNotMerchant(workspaceApi.orders(status, query)),
    [status, query],
  );
  // Orders can arrive or change while the app is in the background, so the list is read again when
  // the merchant returns.
  useAppResume(load.reloadQuietly);
  // This is also true while nothing has loaded yet. It says that the user hasn't been refused, not
  // that they are known to be a merchant.
  const isMerchant = load.data !== NOT_MERCHANT;
  // Removing the marker here lets the rest of the page treat the data as a plain reply or nothing.
  const data = load.data === NOT_MERCHANT ? undefined : load.data;
  // Keeps the last counts while the list of another filter loads.
  const latestData = useLastDefined(data);
  // The header tests isMerchant as well as latestData, because latestData still holds the last
  // counts after a refusal. Without that test, somebody removed from the shop would go on seeing
  // its figures. The banner is left out under the new filter, as pressing it would change nothing.
  return (
    <Screen scroll={false}>
      <List
        load={load}
        rows={data?.orders}
        keyOf={({ id }) => id}
        header={
          <>
            <MerchantHead title="Orders" sub="Manage every order from new to complete." />
            <SearchField {...field} placeholder="Search order or customer" />
            <View style={styles.gap} />
            {isMerchant && latestData && (
              <>
                <Chips
                  value={status}
                  options={withCounts(FILTERS, 'cancelled', (key) => latestData.counts[key])}
                  onChange={setStatus}
                />
                <Figures counts={latestData.counts} />
              </>
            )}
            {isMerchant && latestData && status !== 'new' && (
              <UnansweredOrders count={latestData.needsResponse} onPress={() => setStatus('new')} />
            )}
          </>
        }
        empty={
          isMerchant ? (
            <Card>
              <Text style={type.body}>{emptyText(status, query)}</Text>
            </Card>
          ) : (
            <NotMerchant onNavigate={onNavigate} />
          )
        }
      >
        {(order) => <OrderCard order={order} onNavigate={onNavigate} />}
      </List>
    </Screen>
  );
}

/**
 * The search comes first: with the new filter and a query, the text names the query, since "No new
 * orders right now" could be untrue when the search merely found none.
 */
function emptyText(status: OrderFilter, query: string): string {
  if (query) return `No order matches “${query}”.`;
  return status === 'new' ? 'No new orders right now.' : 'No orders here yet.';
}

/**
 * The keys are those of the filters, so each figure reads the same count as its chip. Completed
 * and cancelled orders aren't part of the strip.
 */
const FIGURES: readonly { key: OrderFilter; label: string; icon: IconName; ink: string }[] = [
  { key: 'new', label: 'New', icon: 'document-text-outline', ink: c.green },
  { key: 'preparing', label: 'Preparing', icon: 'restaurant-outline', ink: c.goldDark },
  { key: 'ready', label: 'Ready', icon: 'cube-outline', ink: c.blue },
];

function Figures({ counts }: { counts: Record<string, number> }) {
  // A count that the reply leaves out is shown as 0. Each figure is one accessible element, so a
  // screen reader says "3 New" in one go and doesn't stop at the icon, the number and the label.
  return (
    <View style={styles.strip}>
      {FIGURES.map(({ key, label, icon, ink }) => (
        <View
          key={key}
          accessible
          aria-label={`${counts[key] ?? 0} ${label}`}
          style={styles.figure}
        >
          <Icon name={icon} size={20} color={ink} />
          <Text style={styles.count}>{counts[key] ?? 0}</Text>
          <Text style={type.small}>{label}</Text>
        </View>
      ))}
    </View>
  );
}

/** Says how many paid orders the shop has yet to accept or decline. */
function UnansweredOrders({ count, onPress }: { count: number; onPress: () => void }) {
  // With nothing to answer, the banner takes no space at all. Otherwise 1 gives "1 order needs a
  // response" and 3 gives "3 orders need a response", and the same title starts the spoken label.
  if (count === 0) return null;
  const title = count === 1 ? '1 order needs a response' : `${count} orders need a response`;
  return (
    <Pressable
      role="button"
      aria-label={`${title}. View`}
      onPress={onPress}
      style={({ pressed }) => [styles.banner, pressed && styles.pressed]}
    >
      <Icon name="time-outline" size={20} color={c.goldDark} />
      <Text style={styles.waiting}>{title}</Text>
      <Text style={styles.view}>View ›</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  gap: { height: space.md },
  strip: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-around',
    gap: 8,
    marginBottom: space.md,
    padding: 12,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  figure: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  count: { fontSize: 18, fontWeight: '800', color: c.text },
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 48,
    marginBottom: space.md,
    padding: 12,
    borderRadius: radius.md,
    backgroundColor: c.orangeSoft,
  },
  pressed: { opacity: 0.75 },
  waiting: { flex: 1, fontSize: 14, fontWeight: '700', color: c.goldDark },
  view: { fontSize: 14, fontWeight: '700', color: c.goldDark },
});
