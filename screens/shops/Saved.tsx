/*
 * Reads everything the member has saved in one load, then derives the visible items and shops on
 * each render from that data, the removed keys and the search text. A removal therefore hides its
 * row at once, without a new load, and the footer offers to undo the last one. The "All" tab
 * combines both kinds: items in a rail inside the list header, and a few shops as the rows. The
 * other two tabs give the whole list to one kind.
 */
import { useRef, useState } from 'react';
import { type FlatList, StyleSheet, Text, View } from 'react-native';
import { MerchantCard } from '@/member-frame/cards/MerchantCard';
import type { Merchant } from '@/member-frame/data/merchants';
import { socialRepository } from '@/member-frame/data/social';
import { Button, Card, ErrorState, Rail, Screen, SearchField } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { SectionHead } from '@/member-frame/kit/SectionHead';
import { Tabs } from '@/member-frame/kit/Tabs';
import { useCached } from '@/member-frame/kit/useCached';
import { LiveRegionText } from '@/platform/LiveRegion';
import { c, radius, space, type } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { RoundButton } from './parts/RoundButton';
import { type SavedCard, toCards } from './saved/cards';
import { SavedTile } from './saved/SavedTile';
import { useRemovals } from './saved/useRemovals';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;
/**
 * These values are also the keys of the Tabs options and the `step` of Screen.
 */
type Tab = 'all' | 'items' | 'merchants';

/** The number of shops on the "All" tab. */
const MAX_SHOPS = 3;
const SPACES = { gutter: space.lg, gap: 12 };
/** The shops have loaded before the row is rendered, so it needs no placeholder height. */
const NO_HEIGHT = { fixed: 0, text: 0 };

/** Shows the items, offers and shops that the member has saved. */
export default function V1Saved({ onNavigate: go, onBack }: Props) {
  const [tab, setTab] = useState<Tab>('all');
  // Undefined means that the search field is closed, and an empty string that it is open without
  // text. Closing it sets undefined, which also ends the filtering.
  const [search, setSearch] = useState<string>();
  const load = useCached('saved', socialRepository.readSaved, []);
  const removals = useRemovals();
  const list = useRef<FlatList>(null);

  const query = search?.trim().toLowerCase() ?? '';
  // Every string includes the empty string, so nothing is filtered out without a query. The query
  // is already in lower case, and a match in one of the texts is enough.
  const isMatch = (...texts: string[]) => texts.some((text) => text.toLowerCase().includes(query));
  // Removed cards are dropped by key. An item is also found by the name of its merchant, so a
  // shop's name brings up the things saved from it.
  const items = toCards(load.data)
    .filter(({ key }) => !removals.removedKeys.has(key))
    .filter(({ name, merchantName }) => isMatch(name, merchantName));
  // The key has the form `merchant:12` for id 12. It must stay the same as in removeShop, or a
  // removed shop would remain visible.
  const shops = (load.data?.merchants ?? [])
    .filter(({ id }) => !removals.removedKeys.has(`merchant:${id}`))
    .filter(({ name, category }) => isMatch(name, category));

  // Returns a handler, so it can be called while rendering: showAll('items') changes nothing until
  // the press. The list goes back to the top without animation, because the old offset has no
  // meaning in the rows of the new tab.
  const showAll = (tabToOpen: Tab) => () => {
    setTab(tabToOpen);
    list.current?.scrollToOffset({ offset: 0, animated: false });
  };
  // Takes the same path as an item tile: a key that hides the row, the saves to undo on the server
  // side of the hook, and a label for the undo bar.
  const removeShop = ({ id, name: label }: Merchant) => {
    // `as const` keeps the kind as the literal 'merchant' instead of widening it to string.
    const saves = [{ kind: 'merchant', id } as const];
    void removals.remove({ key: `merchant:${id}`, saves, label });
  };

  // The space is part of the text, so 4 items give "Items 4", and before the data arrives the
  // label is just "Items" instead of a false 0. The counts follow the search and removals: 4 items
  // and 2 shops give "All 6".
  const countText = (count: number) => (load.data ? ` ${count}` : '');
  const renderTile = (item: SavedCard) => (
    <SavedTile
      item={item}
      go={go}
      onUnsave={() => void removals.remove({ key: item.key, saves: item.saves, label: item.name })}
    />
  );
  // The error is tested first, because a failed load also leaves the lists empty, and a hint to
  // save something would then mislead.
  const emptyStateFor = (hint: string) =>
    load.error ? (
      <ErrorState code={load.error} onRetry={load.reload} />
    ) : (
      <Card>
        <Text style={type.small}>{hint}</Text>
      </Card>
    );
  // Used in two places: as the empty state of the items tab, and in the header of the "All" tab,
  // where the list's own empty state is about the shops.
  const noItems = emptyStateFor(
    query ? 'No saved item matches that.' : 'Tap the heart on an item to keep it here.',
  );
  // Common to both lists below, so the header with the search field and tabs, the footer and the
  // ref are the same on every tab.
  const listProps = {
    listRef: list,
    load: {
      ...load,
      // An error replaces only the rows, so that the button for more deals stays.
      error: undefined,
      // Refreshing has to deal with both sources of the rows: the removals are forgotten first,
      // then the saved data is loaded again.
      refresh() {
        removals.forget();
        load.refresh();
      },
    },
    header: (
      <View style={styles.head}>
        {search !== undefined && (
          <SearchField
            value={search}
            onChange={setSearch}
            placeholder="Search saved items and shops"
            autoFocus
          />
        )}
        <Tabs
          value={tab}
          onChange={setTab}
          options={[
            { key: 'all', label: `All${countText(items.length + shops.length)}` },
            { key: 'items', label: `Items${countText(items.length)}` },
            { key: 'merchants', label: `Merchants${countText(shops.length)}` },
          ]}
        />
        {load.data && tab !== 'merchants' && (
          <SectionHead
            title="Saved items"
            onSeeAll={tab === 'all' && items.length > 2 ? showAll('items') : undefined}
          />
        )}
        {load.data && tab === 'all' && (
          <Rail load={load} list={items} height={NO_HEIGHT} spaces={SPACES}>
            {(item) => (
              <View key={item.key} style={styles.item}>
                {renderTile(item)}
              </View>
            )}
          </Rail>
        )}
        {load.data && tab === 'all' && items.length === 0 && noItems}
        {load.data && tab !== 'items' && (
          <SectionHead
            title="Saved merchants"
            onSeeAll={tab === 'all' && shops.length > MAX_SHOPS ? showAll('merchants') : undefined}
          />
        )}
      </View>
    ),
    footer: <MoreDeals onPress={() => go('community-merchants')} />,
  };
  // The items tab uses two columns of tiles, the other tabs rows of shops. On "All", 5 shops give
  // 3 rows and a link to the rest, while exactly 3 give no link. A shop card reports both saving
  // and unsaving, and just the unsaving leads to removeShop.
  return (
    <Screen
      title="Saved"
      sub="Your favourite items and local businesses."
      step={tab}
      onBack={onBack}
      scroll={false}
      right={
        <RoundButton
          icon={search === undefined ? 'search' : 'close'}
          label={search === undefined ? 'Search saved' : 'Close search'}
          onPress={() => setSearch(search === undefined ? '' : undefined)}
        />
      }
      footer={
        removals.lastRemoval && (
          <View style={styles.undo}>
            <LiveRegionText role="status" numberOfLines={1} style={styles.removed}>
              {`Removed ${removals.lastRemoval.label}`}
            </LiveRegionText>
            <Button title="Undo" variant="secondary" onPress={() => void removals.undo()} />
          </View>
        )
      }
    >
      {tab === 'items' ? (
        <List {...listProps} rows={items} keyOf={({ key }) => key} columns={2} empty={noItems}>
          {renderTile}
        </List>
      ) : (
        <List
          {...listProps}
          rows={tab === 'all' ? shops.slice(0, MAX_SHOPS) : shops}
          keyOf={({ id }) => id}
          empty={emptyStateFor(
            query ? 'No saved shop matches that.' : 'Tap the bookmark on a shop to keep it here.',
          )}
        >
          {(shop) => (
            <MerchantCard
              merchant={shop}
              onPress={() => go('community-merchant', { merchantId: shop.id })}
              onSavedChange={(isSaved) => !isSaved && removeShop(shop)}
            />
          )}
        </List>
      )}
    </Screen>
  );
}

/**
 * Part of the footer on every tab, so there is a way on to the shops even when nothing is saved or
 * the load failed.
 */
const MoreDeals = ({ onPress }: { onPress: () => void }) => (
  <View style={styles.more}>
    <Text style={type.h3}>🧭 Find more nearby deals</Text>
    <Text style={type.small}>Discover offers from local businesses.</Text>
    <Button title="Explore" variant="secondary" onPress={onPress} />
  </View>
);

/**
 * The fixed width of `item` applies in the rail, where a tile has no column to take its width
 * from.
 */
const styles = StyleSheet.create({
  head: { gap: space.sm, marginBottom: space.sm },
  item: { width: 168 },
  undo: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  removed: { flex: 1, fontSize: 14, color: c.text },
  more: {
    marginTop: space.md,
    gap: space.sm,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
});
