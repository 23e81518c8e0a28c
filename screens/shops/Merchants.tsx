/*
 * Holds one Search value and shows it in two ways: a map screen, returned early, or a list whose
 * header carries the same controls. Mode, category and the debounced query go to
 * merchantRepository, and a change in them loads the shops again, while the deals filter runs here
 * on shops already loaded. The deals for the banner and the tiles load separately, but they can
 * share a shop request that is still pending, through a ref that holds its promise.
 */
import { useRef, useState } from 'react';
import { type FlatList, type ScrollView, useWindowDimensions, View } from 'react-native';
import { MerchantCard } from '@/member-frame/cards/MerchantCard';
import { DEFAULT_REGION, type MapRegion } from '@/member-frame/cards/MerchantMap';
import { type Merchant, merchantRepository } from '@/member-frame/data/merchants';
import { Button, type EmptyStateProps, ErrorState, Screen } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { getCoords } from '@/member-frame/kit/location';
import { useDebounced } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { space } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { Controls } from './directory/Controls';
import { DealsBanner, DealTiles, QuizBanner } from './directory/Deals';
import { LocationOff, NoDeals, ResultsHead } from './directory/Results';
import { ShopMap } from './directory/ShopMap';
import { NO_SEARCH, type Search } from './directory/search';
import { UpdateCard } from './directory/UpdateCard';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

const MAX_DEALS = 4;
/** On a lower window, the page scrolls instead of making the map smaller. */
const MIN_HEIGHT_FOR_MAP = 730;
const MIN_MAP_HEIGHT = 320;
/** The height that the map leaves free, for the app's bars and a part of the page to scroll by. */
const FREE_HEIGHT = 225;

/** Shows all shops in a list or on a map. */
export default function V1Merchants({ onNavigate: go, onBack }: Props) {
  const [search, setSearch] = useState<Search>(NO_SEARCH);
  const [view, setView] = useState<'list' | 'map'>('list');
  // The map region and area are kept here rather than in ShopMap, which is unmounted in list view.
  // Without this, a switch to the list and back would lose them.
  const [region, setRegion] = useState<MapRegion>(DEFAULT_REGION);
  const [area, setArea] = useState<MapRegion>();
  const { height } = useWindowDimensions();
  // A height of 730 is not low. In map view a low window lets the page scroll and sizes the map
  // from the window: 700 gives 700 - 225 = 475, while 500 gives 275, which is raised to 320.
  const isWindowLow = height < MIN_HEIGHT_FOR_MAP;
  const page = useRef<ScrollView>(null);
  const list = useRef<FlatList>(null);
  // The position of the empty View just above the results heading, inside the list header. It is a
  // ref because it is read on a press and a new layout needs no render.
  const resultsTop = useRef(0);

  const { mode, categoryId, dealsOnly } = search;
  // Blank text becomes undefined, so "  " asks for the same shops as no query at all.
  const q = useDebounced(search.query.trim()) || undefined;
  const categories = useCached('shop categories', merchantRepository.categories, []);
  const unfilteredReading = useRef<Promise<Merchant[]>>(undefined);
  const readShops = () => {
    const reading = merchantRepository.list({ mode, categoryId, q });
    // A list narrowed by category or query would lack some offers, so the ref is cleared for such
    // a request and readDeals makes its own.
    unfilteredReading.current = categoryId || q ? undefined : reading;
    const forgetReading = () => {
      // When the filters change quickly, an older request can settle after a newer one has
      // started. The comparison stops it from clearing the newer promise.
      if (unfilteredReading.current === reading) unfilteredReading.current = undefined;
    };
    // The handler is passed for failure too, so that this side chain does not end in an unhandled
    // rejection. The caller still gets the error from `reading` itself.
    reading.then(forgetReading, forgetReading);
    return reading;
  };
  // dealsOnly is not a dependency, because it is applied to the loaded shops below and needs no
  // request.
  const load = useCached('shops', readShops, [mode, categoryId, q]);
  const lastShops = useLastDefined(load.data);
  // The reader looks at the ref when it runs, so this hook stays below the one for the shops,
  // whose reader fills the ref.
  const deals = useCached('shop deals', () => readDeals(unfilteredReading.current), []);

  // Gives undefined while the categories are loading or if the shop's category is not among them.
  const glyphFor = (merchant: Merchant) =>
    categories.data?.find(({ id }) => id === merchant.categoryId)?.icon;
  const openShop = ({ id }: Merchant) => go('community-merchant', { merchantId: id });
  // Keeps the mode, so clearing the filters does not move the member between nearby and browse.
  const clearFilters = () => setSearch({ ...NO_SEARCH, mode });
  const controls = (
    <Controls
      search={search}
      onSearch={setSearch}
      view={view}
      onView={setView}
      categories={categories.data}
    />
  );

  const screenProps = {
    title: 'Discover merchants',
    sub: 'Save at local businesses near you.',
    step: view,
    onBack,
  };
  if (view === 'map') {
    return (
      <Screen {...screenProps} scroll={isWindowLow} scrollRef={page}>
        {controls}
        <ShopMap
          height={isWindowLow ? Math.max(MIN_MAP_HEIGHT, height - FREE_HEIGHT) : MIN_MAP_HEIGHT}
          scrollToEnd={() => page.current?.scrollToEnd()}
          shops={lastShops}
          dealsOnly={dealsOnly}
          glyphFor={glyphFor}
          region={region}
          onRegion={setRegion}
          area={area}
          onArea={setArea}
          onOpen={openShop}
          onList={() => setView('list')}
        />
      </Screen>
    );
  }

  const shops = load.data ?? [];
  const matches = dealsOnly ? shops.filter(({ bestOffer }) => bestOffer) : shops;
  // The length check is needed because every() is true for an empty array, and an empty result
  // says nothing about the location. One shop with a distance is enough to count the location as
  // on.
  const isLocationOff =
    mode === 'nearby' && shops.length > 0 && shops.every((shop) => !hasDistance(shop));
  // Reads the typed text rather than q, so the heading and the clear action react before the
  // debounced request starts.
  const isFiltered = search.query !== '' || categoryId !== undefined || dealsOnly;

  function showDeals() {
    // Drops the query and category too, otherwise an earlier filter could hide the deals that the
    // banner promises.
    setSearch({ ...NO_SEARCH, mode, dealsOnly: true });
    const offset = Math.max(0, resultsTop.current + space.lg - 8);
    list.current?.scrollToOffset({ offset, animated: true });
  }

  // The `empty` choice depends on its order. An error comes first, since it also empties the rows.
  // If shops did load but no row is left, the deals filter removed them, so NoDeals is shown.
  // Otherwise the request itself found nothing.
  return (
    <Screen {...screenProps} scroll={false}>
      <List
        listRef={list}
        // An error replaces only the rows, because the deals and the update card load separately.
        load={{ ...load, error: undefined }}
        rows={load.error ? [] : matches}
        keyOf={({ id }) => id}
        header={
          <>
            {controls}
            <DealsBanner deals={deals.data} onExplore={showDeals} />
            {isLocationOff && (
              <LocationOff onBrowse={() => setSearch({ ...search, mode: 'browse' })} />
            )}
            <View
              onLayout={({ nativeEvent }) => {
                resultsTop.current = nativeEvent.layout.y;
              }}
            />
            <ResultsHead
              title={titleOf(search, isFiltered, isLocationOff)}
              count={load.loading || load.error ? 0 : matches.length}
              isByDistance={mode === 'nearby' && !isLocationOff}
              onClear={isFiltered ? clearFilters : undefined}
            />
          </>
        }
        empty={
          load.error ? (
            <ErrorState code={load.error} onRetry={load.reload} />
          ) : shops.length > 0 ? (
            <NoDeals onClear={clearFilters} />
          ) : (
            emptyStateFor(isFiltered ? clearFilters : undefined)
          )
        }
        footer={
          <>
            <DealTiles deals={deals} go={go} />
            <QuizBanner onPress={() => go('community-quizzes')} />
            <UpdateCard />
          </>
        }
      >
        {(merchant) => (
          <MerchantCard
            merchant={merchant}
            glyph={glyphFor(merchant)}
            onPress={() => openShop(merchant)}
          />
        )}
      </List>
    </Screen>
  );
}

/**
 * Compares with undefined because a distance of 0 is a valid distance.
 */
const hasDistance = ({ distanceKm }: Merchant) => distanceKm !== undefined;

/**
 * Returns shops with offers. Without a position, the list that is already loading has all shops, so
 * use it and save data.
 */
async function readDeals(reading?: Promise<Merchant[]>): Promise<Merchant[]> {
  // The position is asked for only if there is a reading to reuse. With a position, a nearby list
  // may not hold all shops, so a browse request is made instead.
  const isWhole = reading && (await getCoords()).status !== 'ok';
  const shops = await (isWhole ? reading : merchantRepository.list({ mode: 'browse' }));
  // Filters before cutting: if the first four shops had no offer, cutting first would return
  // nothing.
  return shops.filter(({ bestOffer }) => bestOffer).slice(0, MAX_DEALS);
}

/**
 * The deals check comes first because dealsOnly also makes isFiltered true, which would give the
 * title "Results".
 */
function titleOf({ mode, dealsOnly }: Search, isFiltered: boolean, isLocationOff: boolean): string {
  if (dealsOnly) return 'Deals near you';
  if (isFiltered) return 'Results';
  return mode === 'nearby' && !isLocationOff ? 'Nearest to you' : 'Popular merchants';
}

/**
 * The caller passes onClear only when a filter is set, so the button appears just where clearing
 * can change the result.
 */
const emptyStateFor = (onClear?: () => void): EmptyStateProps =>
  onClear
    ? {
        icon: 'storefront-outline',
        title: 'Nothing matched that',
        hint: 'Try a different category or search term.',
        action: <Button title="Clear filters" onPress={onClear} />,
      }
    : {
        icon: 'storefront-outline',
        title: 'No merchants listed yet',
        hint: 'Merchants are being added. Check back shortly.',
      };
