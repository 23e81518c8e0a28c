/*
 * Lists the orders it is given in one card, in the order they arrive, without sorting or cutting
 * them. An empty list gives a short explanation instead, and then the "see all" link is left out
 * too. Pressing a row leads to the same place as that link, the page with all orders.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card, Row, Section, SeeAll } from '@/member-frame/kit';
import { dayAndTime } from '@/member-frame/kit/portal';
import { Icon } from '@/platform/Icon';
import type { WorkspaceMerchant } from '@/screens/merchant/calls';
import { ORDER_STATE_LABEL, shillings } from '@/screens/merchant/texts';
import { c, type } from '@/theme/tokens';
import { lookUp } from '@/utils/lookUp';
import { pluralize } from '@/utils/pluralize';
import type { Navigate } from '@/utils/routes';
import { DashboardRow } from './DashboardRow';

interface RecentOrdersProps {
  orders: WorkspaceMerchant['recentOrders'];
  onNavigate: Navigate;
}

/**
 * `orders` must be an array, since its length is read at once. Both the explanation and the rows
 * stand in the card, but an empty array maps to no rows, so they don't appear together.
 */
export function RecentOrders({ orders, onNavigate }: RecentOrdersProps) {
  // Shared by the link and the rows. It passes no order id, so a press on a row does not open that
  // particular order.
  const openAll = () => onNavigate('merchant-orders');
  return (
    <Section
      cards
      title="Recent orders"
      action={orders.length > 0 && <SeeAll listName="orders" onPress={openAll} />}
    >
      <Card style={styles.list}>
        {orders.length === 0 && (
          <Row style={styles.none}>
            <Icon name="receipt-outline" size={26} color={c.muted} />
            <View style={styles.words}>
              <Text style={styles.bold}>No orders yet</Text>
              <Text style={type.small}>
                New orders will appear here after you publish listings.
              </Text>
            </View>
          </Row>
        )}
        {orders.map(({ id, number, state, total, items, at }, index) => {
          // A state without an entry in ORDER_STATE_LABEL is shown as its raw code, so the row
          // still says something.
          const label = lookUp(ORDER_STATE_LABEL, state) ?? state;
          // The last row drops its border: with 3 orders that is index 2. The spoken label holds
          // the number, state and total, while the item count and the time are just in the visible
          // text.
          return (
            <DashboardRow
              key={id}
              last={index === orders.length - 1}
              label={`Order ${number}, ${label}, ${shillings(total)}`}
              onPress={openAll}
            >
              <View style={styles.words}>
                <Text style={styles.bold}>{number}</Text>
                <Text style={type.small}>{`${pluralize(items, 'item')} · ${dayAndTime(at)}`}</Text>
              </View>
              <View style={styles.right}>
                <Text style={styles.bold}>{shillings(total)}</Text>
                <Text style={type.small}>{label}</Text>
              </View>
            </DashboardRow>
          );
        })}
      </Card>
    </Section>
  );
}

/**
 * `words` takes the free width, which pushes the total and the state to the right edge.
 */
const styles = StyleSheet.create({
  list: { paddingVertical: 2 },
  none: { gap: 12, paddingVertical: 14 },
  words: { flex: 1, gap: 2 },
  bold: { fontSize: 15, fontWeight: '700', color: c.text },
  right: { alignItems: 'flex-end', gap: 2 },
});
