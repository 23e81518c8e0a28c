/*
 * Lists the member's orders under three tabs, with a search field, and lets an earlier order be
 * put in the cart again. The tab and the delayed search text together select what `useCached`
 * loads, and the answer supplies both the rows and the counts on the tabs. The cards only report
 * presses; navigation and reordering happen here.
 */
import { useState } from 'react';
import { type OrderTab, orderApi } from '@/member-frame/data/orders';
import { Button, Screen } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import type { EmptyStateProps } from '@/member-frame/kit/states';
import { useAction } from '@/member-frame/kit/useAction';
import { useDebounced } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import type { ScreenProps } from '@/utils/routes';
import { OrderCard } from './OrderCard';

type OrdersProps = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

const TABS: readonly { key: OrderTab; label: string }[] = [
  { key: 'active', label: 'Active' },
  { key: 'completed', label: 'Completed' },
  { key: 'cancelled', label: 'Cancelled' },
];

/**
 * The `Record` type makes the compiler ask for a title whenever `OrderTab` gains a value. `TABS`
 * is a plain array and gets no such check.
 */
const EMPTY_TITLES: Record<OrderTab, string> = {
  active: 'No active orders',
  completed: 'No completed orders yet',
  cancelled: 'No cancelled orders',
};

export default function Orders({ onNavigate, onBack }: OrdersProps) {
  const [tab, setTab] = useState<OrderTab>('active');
  const [search, setSearch] = useState('');
  // Trimming comes before the delay, so typing only spaces leaves the query empty, and a trailing
  // space doesn't change it. The field itself keeps showing the untrimmed `search`.
  const query = useDebounced(search.trim());
  const load = useCached('orders', () => orderApi.list(tab, query), [tab, query]);
  // Keeps the last counts while another tab loads.
  const counts = useLastDefined(load.data?.counts);

  // One action serves the whole list. While it runs, `busy` reaches every card, so no second
  // reorder can be started from another card.
  const reordering = useAction(
    async (orderId: number) => (await orderApi.reorder(orderId)) ?? null,
    {
      alert: 'Could not reorder',
      // The cart is opened by the merchant in the server's answer, not by the one on the pressed
      // card.
      onDone: ({ merchant }) => onNavigate('community-cart', { merchantId: merchant.id }),
      once: {
        name: 'cart of an earlier order',
        describe: () => ['your earlier order', 'added to your cart'],
        awayButton: 'Open the cart',
      },
    },
  );

  // The object is built anew on each render, so the assignments below never carry over to another
  // tab or search.
  const emptyState: EmptyStateProps = { icon: 'bag-outline', title: EMPTY_TITLES[tab] };
  // A search replaces the title and skips the branch for the active tab. With the tab on `active`
  // and the query "milk", an empty result says "No orders match", with neither the hint nor the
  // "Find shops" button.
  if (query) emptyState.title = 'No orders match';
  else if (tab === 'active') {
    emptyState.hint = 'Order from a shop and collect it when it suits you.';
    emptyState.action = (
      <Button
        title="Find shops"
        variant="secondary"
        onPress={() => onNavigate('community-merchants')}
      />
    );
  }
  return (
    <Screen title="My orders" onBack={onBack} scroll={false}>
      <List
        load={load}
        rows={load.data?.orders}
        keyOf={({ id }) => id}
        search={{ value: search, onChange: setSearch, placeholder: 'Order number or shop' }}
        filters={{
          value: tab,
          onChange: setTab,
          options: TABS.map((one) => ({ ...one, count: counts?.[one.key] })),
        }}
        empty={emptyState}
      >
        {(order) => (
          <OrderCard
            order={order}
            isActive={tab === 'active'}
            busy={reordering.busy}
            onOpen={() => onNavigate('community-order', { orderId: order.id })}
            onReorder={() => reordering.run(order.id)}
          />
        )}
      </List>
    </Screen>
  );
}
