/*
 * Shows a shop under three tabs and keeps the member's cart for it in a bar at the bottom. The
 * shop and the cart load separately, so the shop can appear before its cart. Tab and filter are
 * held here and not in the tabs, because switching unmounts a tab's content and other tabs also
 * change them. Adding an item refreshes the cart, which updates the bar.
 */
import { StyleSheet, Text, View } from 'react-native';
import { type MerchantDetail, merchantRepository } from '@/member-frame/data/merchants';
import { type Order, orderApi } from '@/member-frame/data/orders';
import { Async, Button, Screen } from '@/member-frame/kit';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { useKeptState } from '@/member-frame/kit/useKeptState';
import { space, type } from '@/theme/tokens';
import { ksh } from '@/utils/currency';
import { pluralize } from '@/utils/pluralize';
import type { Navigate, ScreenProps } from '@/utils/routes';
import { idIn, orGone } from './parts/shop';
import { useAddItem } from './parts/useAddItem';
import { About } from './storefront/About';
import { CompactHeader, FullHeader, ShopTabs, tabIn } from './storefront/Header';
import { Items, NO_FILTER } from './storefront/Items';
import { Overview } from './storefront/Overview';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** Shows one shop, and the member's cart there. */
export default function V1Merchant({ params, onNavigate: go, onBack }: Props) {
  const id = idIn(params, 'merchantId', 'merchant_id');
  // The route's tab is only the starting value. A tab that was kept from an earlier visit to this
  // step takes its place.
  const [tab, setTab] = useKeptState('tab', tabIn(params.tab));
  const [filter, setFilter] = useKeptState('filter', NO_FILTER);
  const load = useCached('shop', () => orGone(readShop(id)), [id]);
  // Without a shop id there is nothing to ask for, so the cart stays undefined and the bar hidden.
  const cart = useAsync(async () => (id ? orderApi.cart(id) : undefined), [id]);

  // Load the cart again after each item, so that it is right even if several are being added.
  const addItem = useAddItem(go, cart.refresh);
  // Lets the overview open the items with or without the offers filter. Other filter choices are
  // kept by the spread.
  const showItems = (offersOnly: boolean) => {
    setTab('items');
    setFilter({ ...filter, offersOnly });
  };

  // Counts units and not lines: 2 of one item and 1 of another give 3. It is 0 until the cart has
  // loaded.
  const unitCount = cart.data ? unitCountOf(cart.data) : 0;
  const tabs = <ShopTabs value={tab} onChange={setTab} />;
  // On the items tab of a loaded shop the screen doesn't scroll, so Items has to do it. If the
  // shop failed to load, a pull reloads only the shop, and the cart bar is hidden.
  return (
    <Screen
      onBack={onBack}
      step={tab}
      scroll={tab !== 'items' || !load.data}
      refresh={load.error ? pullToRefresh(load) : pullToRefresh(load, cart)}
      footer={!load.error && unitCount > 0 && cart.data && <CartBar cart={cart.data} go={go} />}
    >
      <Async load={load}>
        {(shop: MerchantDetail) => {
          const { merchant } = shop;
          const head = <CompactHeader merchant={merchant} onInfo={() => setTab('overview')} />;
          // Items gets the header and tabs as children, so that it can place them with its own
          // list.
          if (tab === 'items') {
            return (
              <Items
                shop={shop}
                load={load}
                filter={filter}
                onFilter={setFilter}
                onAdd={addItem}
                go={go}
              >
                {head}
                {tabs}
              </Items>
            );
          }
          return tab === 'overview' ? (
            <>
              <FullHeader shop={shop} />
              {tabs}
              <Overview shop={shop} onBrowse={showItems} go={go} />
            </>
          ) : (
            <>
              {head}
              {tabs}
              <About merchant={merchant} onChanged={load.refresh} />
            </>
          );
        }}
      </Async>
    </Screen>
  );
}

async function readShop(id?: number): Promise<MerchantDetail> {
  // A missing id or an id of 0 skips the request and ends in the same error as a shop that isn't
  // found.
  const shop = id ? await merchantRepository.get(id) : undefined;
  if (!shop?.merchant.id) throw new Error('merchant_not_found');
  return shop;
}

/**
 * The sum starts at 0, so a cart without lines gives 0 and shows no bar.
 */
const unitCountOf = ({ lines }: Order): number => lines.reduce((sum, { qty }) => sum + qty, 0);

/**
 * Rendered only for a cart with at least one unit. The total is the one in the order, not a sum
 * made here.
 */
function CartBar({ cart, go }: { cart: Order; go: Navigate }) {
  return (
    <View style={styles.cart}>
      <View style={styles.words}>
        <Text style={type.h3}>
          {pluralize(unitCountOf(cart), 'item')} · {ksh(cart.amounts.total)}
        </Text>
        <Text style={type.small}>
          {cart.fulfilment.mode === 'delivery' ? 'Delivered by the shop' : 'Pickup from the shop'}
        </Text>
      </View>
      <Button
        title="View cart"
        icon="cart-outline"
        onPress={() => go('community-cart', { merchantId: cart.merchant.id })}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  cart: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  words: { flex: 1 },
});
