/*
 * Shows a shop's items as a grid that can be searched, limited to offers and sorted. The filter
 * belongs to the caller: each control sends a complete new filter through `onFilter`, the caller
 * passes it back, and `rowsOf` works out the rows again. The same rows feed the grid and the count
 * above it, so the two agree. Tiles open the item's page, and their button depends on whether the
 * item is sold out and whether the shop is online-only.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { SaveButton } from '@/member-frame/cards/SaveButton';
import {
  type Item,
  type MerchantDetail,
  type Offer,
  USED_OFFER,
} from '@/member-frame/data/merchants';
import { Button, Card, Chip, SearchField } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { useHasRoom } from '@/member-frame/kit/metrics';
import type { AsyncState } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { ItemTile } from '@/screens/shops/parts/ItemTile';
import { c, space, type } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import type { Navigate } from '@/utils/routes';
import { AtCounter } from './AtCounter';
import { type Filter, rowsOf, SORTS } from './filter';

export { NO_FILTER } from './filter';

interface ItemsProps {
  shop: MerchantDetail;
  /**
   * Passed straight to the list; nothing here looks at its content.
   */
  load: AsyncState<unknown>;
  filter: Filter;
  /**
   * Receives the whole filter, not just the changed field, so the caller can store it as it is.
   */
  onFilter: (filter: Filter) => void;
  /**
   * Offered only for items that are not sold out, in shops that are not online-only.
   */
  onAdd: (itemId: number, name: string) => void;
  go: Navigate;
  /** Shown above the search field. */
  children: ReactNode;
}

/**
 * The tile's button is chosen in a fixed order. Sold out comes first and removes the button, even
 * if there is an offer. Next, a shop with a counter gets "Add", with or without an offer. An
 * online-only shop gets "Use offer" if there is one, and otherwise no button.
 */
export function Items({ shop, load, filter, onFilter, onAdd, go, children }: ItemsProps) {
  // `items` is the unfiltered list. It tells a shop without items, where a reset would be
  // pointless, from a filter that matches nothing, where "Show all items" is offered.
  const { merchant, items } = shop;
  // "Show all items" clears the search and the offers limit but keeps the sort order, since
  // sorting can't hide anything.
  const { q, offersOnly, sort } = filter;
  const rows = rowsOf(shop, filter);
  // Each sort order names its successor, so one button steps through them. It shows the current
  // order, not the one that a press will bring.
  const { label, next } = SORTS[sort];
  const hasRoom = useHasRoom(600);
  return (
    <List
      load={load}
      rows={rows}
      keyOf={({ item }) => item.id}
      columns={hasRoom ? 3 : 2}
      header={
        <>
          {children}
          <SearchField
            value={q}
            onChange={(value) => onFilter({ ...filter, q: value })}
            placeholder={`Search items in ${merchant.name}`}
          />
          <View style={styles.chips}>
            <Chip
              label="All"
              selected={!offersOnly}
              onPress={() => onFilter({ ...filter, offersOnly: false })}
            />
            <Chip
              label="Offers"
              selected={offersOnly}
              onPress={() => onFilter({ ...filter, offersOnly: true })}
            />
          </View>
          <View style={styles.line}>
            <Text style={type.small}>{pluralize(rows.length, 'item')}</Text>
            <Pressable
              role="button"
              aria-label={`Sorted by ${label}. Change sort`}
              onPress={() => onFilter({ ...filter, sort: next })}
              style={styles.sort}
            >
              <Icon name="swap-vertical" size={16} color={c.greenDark} />
              <Text style={styles.sortLabel}>{label}</Text>
            </Pressable>
          </View>
        </>
      }
      empty={
        <Card>
          <Text style={type.body}>
            {items.length > 0 ? noItemsText(q) : 'No items listed yet.'}
          </Text>
          {items.length > 0 && (
            <Button
              title="Show all items"
              variant="secondary"
              onPress={() => onFilter({ ...filter, q: '', offersOnly: false })}
              style={styles.all}
            />
          )}
        </Card>
      }
      footer={<AtCounter shop={shop} go={go} />}
    >
      {({ item, offer, isUsed }) => (
        <ItemTile
          name={item.name}
          photoUrl={item.photoUrl}
          pricedItem={{ ...item, offer }}
          label={itemLabel(item, offer)}
          onPress={() => go('community-item', { itemId: item.id, merchantId: merchant.id })}
          corner={
            <SaveButton
              kind="item"
              id={item.id}
              isSaved={item.isSaved}
              label={item.name}
              icon="heart"
            />
          }
        >
          {isUsed && <Text style={styles.used}>{USED_OFFER}</Text>}
          {item.isSoldOut ? (
            <Text style={type.small}>Sold out</Text>
          ) : !merchant.isOnlineOnly ? (
            <Button
              title="Add"
              accessibilityLabel={`Add ${item.name} to your cart`}
              onPress={() => onAdd(item.id, item.name)}
            />
          ) : (
            offer && (
              <Button
                title="Use offer"
                accessibilityLabel={`Use the offer on ${item.name}`}
                onPress={() =>
                  go('community-offer', { offerId: offer.id, merchantId: merchant.id })
                }
              />
            )
          )}
        </ItemTile>
      )}
    </List>
  );
}

/**
 * Called only if the shop has items. A search of nothing but spaces counts as no search, so the
 * limit to offers must have emptied the list. If both are set, the search is the one that is
 * named.
 */
const noItemsText = (q: string) =>
  q.trim() ? `Nothing matches “${q.trim()}”.` : 'No items on offer right now.';

/**
 * Puts the prices into one sentence for screen readers. An item of KSh 500 with an offer at 350
 * for 50 diamonds reads "Goat ribs, KSh 350 with 50 diamonds, was KSh 500".
 */
function itemLabel({ name, priceKes }: Item, offer?: Offer): string {
  // Without an offer the regular price stands alone, with no "was".
  if (!offer) return `${name}, KSh ${priceKes}`;
  const { memberPriceKes, diamondCost } = offer;
  return `${name}, KSh ${memberPriceKes} with ${diamondCost} diamonds, was KSh ${priceKes}`;
}

/**
 * The minimum height of 44 gives the small sort label a touch area that is easy to hit.
 */
const styles = StyleSheet.create({
  used: { ...type.tiny, marginBottom: 6 },
  chips: { flexDirection: 'row', marginTop: space.md },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginBottom: space.sm,
  },
  sort: { flexDirection: 'row', alignItems: 'center', gap: 5, minHeight: 44 },
  sortLabel: { fontSize: 13, fontWeight: '700', color: c.greenDark },
  all: { marginTop: space.md },
});
