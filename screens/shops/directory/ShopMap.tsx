/*
 * Narrows the loaded shops step by step, by offer, by known position and by searched area, then
 * draws what is left on a map with a card for one selected shop. The visible region and the
 * searched area both belong to the caller: moving the map reports a region, and only the search
 * button turns that region into the area that filters. The one piece of state here is the id of
 * the pressed shop, and the selection is worked out from it on each render. If no shop has a
 * position, a card that leads back to the list replaces the map.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { MerchantCard } from '@/member-frame/cards/MerchantCard';
import { DEFAULT_REGION, type MapRegion, MerchantMap } from '@/member-frame/cards/MerchantMap';
import type { Merchant } from '@/member-frame/data/merchants';
import { Button, Card } from '@/member-frame/kit';
import { Touch } from '@/platform/Touch';
import { c, radius, space, type } from '@/theme/tokens';
import { isWithin, type PlacedShop, withPlace } from './area';

interface ShopMapProps {
  /** The minimum height. */
  height: number;
  /** The last shops that have loaded. */
  shops?: readonly Merchant[];
  /**
   * Must be the same filter as in the list, or the counts under the map won't match it.
   */
  dealsOnly: boolean;
  glyphFor: (merchant: Merchant) => string | undefined;
  /** The region that the map shows. */
  region: MapRegion;
  /**
   * Called as the map moves. The caller has to pass the new value back as `region`, because that
   * is what "Search this area" uses.
   */
  onRegion: (region: MapRegion) => void;
  /** Only shows the shops in this region. */
  area?: MapRegion;
  /**
   * Called with a region to filter by, or with `undefined` to show every placed shop again.
   */
  onArea: (area?: MapRegion) => void;
  /** Scrolls to the bottom of the map, which shows the selected shop or that none was found. */
  scrollToEnd: () => void;
  onOpen: (merchant: Merchant) => void;
  onList: () => void;
}

/** Shows the shops that have an address on a map, with the selected one at the bottom. */
export function ShopMap(props: ShopMapProps) {
  const { shops = [], dealsOnly, glyphFor, region, area, onArea, onOpen } = props;
  const [chosenId, setChosenId] = useState<number>();
  const matches = dealsOnly ? shops.filter(({ bestOffer }) => bestOffer) : shops;
  // Drops shops without both coordinates. A latitude or longitude of 0 still counts as a place.
  const placedShops = withPlace(matches);
  const mappedShops = area ? placedShops.filter((shop) => isWithin(area, shop)) : placedShops;
  // Falls back to the first mapped shop when nothing was pressed or a filter removed the pressed
  // one, so no effect has to reset the id. It is `undefined` only if the map has no shops, and
  // then the card is hidden.
  const selectedShop = mappedShops.find(({ id }) => id === chosenId) ?? mappedShops[0];
  // Taken from the shops before the area filter. An area without shops therefore keeps the map and
  // its "Show all" button, instead of ending in `NoPlaces`.
  const [firstShop] = placedShops;
  if (!firstShop) return <NoPlaces hasShops={matches.length > 0} onList={props.onList} />;

  // Counts shops without a position, not those outside the area. With 10 matches, 7 of them placed
  // and 4 of those in the area, the line reads "4 on the map · 3 online-only, in the list".
  const unplacedCount = matches.length - placedShops.length;
  const showAll = () => onArea(undefined);
  return (
    <View style={styles.fill}>
      <View style={[styles.frame, { minHeight: props.height }]}>
        <MerchantMap
          merchants={mappedShops}
          selectedId={selectedShop?.id}
          onSelect={(id) => {
            setChosenId(id);
            props.scrollToEnd();
          }}
          glyphFor={glyphFor}
          onRegionChange={props.onRegion}
          initialRegion={regionAround(firstShop)}
        />
        <View style={styles.search}>
          <Button
            title="Search this area"
            icon="locate"
            variant="secondary"
            onPress={() => {
              // Copies the region at the moment of the press, so later map moves don't change the
              // filter until the next search.
              onArea(region);
              // Forgets the earlier choice, so the card shows the first shop of the new area even
              // if the old one is inside it too.
              setChosenId(undefined);
            }}
          />
        </View>
        {selectedShop && (
          <View style={styles.card}>
            <MerchantCard
              merchant={selectedShop}
              glyph={glyphFor(selectedShop)}
              ctaLabel="View shop"
              onPress={() => onOpen(selectedShop)}
            />
          </View>
        )}
      </View>
      <View style={styles.line}>
        <Text style={[type.small, styles.count]}>
          {mappedShops.length} on the map
          {unplacedCount > 0 && ` · ${unplacedCount} online-only, in the list`}
        </Text>
        {area && (
          <Touch role="button" hitSlop={12} onPress={showAll}>
            <Text style={styles.all}>Show all</Text>
          </Touch>
        )}
      </View>
      {area && mappedShops.length === 0 && (
        <View onLayout={props.scrollToEnd}>
          <Card>
            <Text style={type.h3}>No merchants in this area.</Text>
            <Text style={[type.small, styles.text]}>
              Move the map and search again, or show every merchant.
            </Text>
            <Button title="Show all" variant="secondary" onPress={showAll} />
          </Card>
        </View>
      )}
    </View>
  );
}

/**
 * Keeps the default spans and moves only the centre. The coordinates must come after the spread,
 * or the default ones would win.
 */
const regionAround = ({ lat, lng }: PlacedShop): MapRegion => ({ ...DEFAULT_REGION, lat, lng });

/**
 * `hasShops` tells the two empty cases apart: shops matched but none has a position, or no shop
 * matched at all.
 */
function NoPlaces({ hasShops, onList }: { hasShops: boolean; onList: () => void }) {
  return (
    <Card>
      <Text style={type.h3}>Nothing to show on the map yet.</Text>
      <Text style={[type.small, styles.text]}>
        {hasShops
          ? 'Every merchant matching these filters is online-only, so none has a place to pin.'
          : 'No merchants matched these filters.'}
      </Text>
      <Button title="Back to the list" variant="secondary" onPress={onList} />
    </Card>
  );
}

/**
 * The search button and the shop card are positioned absolutely over the map, inside `frame`,
 * whose hidden overflow clips them and the map to the rounded border.
 */
const styles = StyleSheet.create({
  // Removes the page's bottom margin, which only pages that scroll need.
  fill: { flex: 1, marginBottom: -36 },
  frame: {
    flex: 1,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
    overflow: 'hidden',
  },
  search: { position: 'absolute', top: 8, right: 8 },
  card: { position: 'absolute', right: 8, bottom: 8, left: 8, marginBottom: -12 },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 34,
  },
  count: { flex: 1 },
  all: { fontSize: 13, fontWeight: '700', color: c.greenDark },
  text: { marginTop: 4, marginBottom: space.md },
});
