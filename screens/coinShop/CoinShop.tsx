/*
 * Renders the coin shop page around one chosen view. It loads the catalogue, the owned item ids
 * and the balance side by side, and shows a loading state until all three have settled once.
 * Featured and the shelf views get the items plus one `buyer` object, which bundles owned ids,
 * balance and purchase state; the daily and gift views report claims back through
 * `refreshBalance`. A finished purchase first changes the local owned ids, then tells the parent,
 * shows an alert and reloads everything.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { readOwnedItems, readShopItems } from '@/member-frame/data/coinShop';
import { Async, LoadingState } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { usePageWidth } from '@/member-frame/kit/Column';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { useKeptState } from '@/member-frame/kit/useKeptState';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import { Icon } from '@/platform/Icon';
import { bvAlert } from '@/services/alert';
import { useBalance } from '@/services/balance';
import { colors } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { firstPresent } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { Catalogue } from './shop/Catalogue';
import { Daily } from './shop/Daily';
import { Featured } from './shop/Featured';
import { Gifts } from './shop/Gifts';
import { Hero } from './shop/Hero';
import { Side } from './shop/Side';
import type { Buyer } from './shop/shelf';
import { SHELVES, VIEWS, type ViewKey } from './shop/views';
import { usePurchase } from './usePurchase';

/**
 * Page width at which the side column moves beside the main one. The test is `>=`, so 1320 is
 * already wide and 1319 still stacks.
 */
const SIDE_FROM = 1320;
/**
 * Stands in for a balance that hasn't loaded. No price is greater than infinity, so a comparison
 * with it never finds the member short of diamonds.
 */
const UNKNOWN = { diamonds: Number.POSITIVE_INFINITY, gold: 0 };

/**
 * The price may arrive under three names. `coin_price` comes first, then `price`, then
 * `coin_cost`, so changing the order can change what an item costs on screen.
 */
const readCatalogue = () =>
  readShopItems(({ coin_price, price, coin_cost }) => firstPresent(coin_price, price, coin_cost));

/** The shop where members spend their diamonds. */
export default function CoinShopScreen({
  onNavigate: go,
  onBalanceChange,
}: Pick<ScreenProps, 'onNavigate' | 'onBalanceChange'>) {
  const [view, setView] = useKeptState<ViewKey>('view', 'featured');
  const catalogue = useAsync(readCatalogue, [], { staysShown: true });
  const ownedLoad = useAsync(readOwnedItems, []);
  // Shows bought items as owned until the server's list has loaded again.
  const [ownedIds = [], changeOwnedIds] = useLocalCopy(ownedLoad.data);
  // An empty list is turned into `undefined` here, so a reload that returns nothing doesn't wipe
  // out items shown earlier. If the very first list is empty, `items` stays undefined and the page
  // falls back to `catalogue.data` below.
  const items = useLastDefined(catalogue.data?.length ? catalogue.data : undefined);
  const balance = useBalance();
  // Decides the row layout here, and is passed to `Side` so that both agree on it.
  const isWide = usePageWidth() >= SIDE_FROM;
  const pull = pullToRefresh(catalogue, ownedLoad);
  // The balance isn't one of the loads behind `pull`, so it has to be refreshed separately. Use
  // this rather than `pull.onRefresh` alone, or the diamonds shown would stay behind.
  const refresh = () => {
    pull.onRefresh();
    void balance.refresh();
  };
  // Used after a claim, which changes the balance but neither the catalogue nor the owned list, so
  // those aren't loaded again.
  const refreshBalance = () => {
    void balance.refresh();
    onBalanceChange();
  };
  const buying = usePurchase({
    refused: 'Not purchased',
    failure: 'That purchase was refused.',
    onDone: ({ id, name, isPowerup }) => {
      // The default covers a purchase made while there is no owned list: item 7 then gives `[7]`.
      // A power-up's id is kept out, so buying one doesn't mark it as owned.
      if (!isPowerup) changeOwnedIds((ids = []) => [...ids, id]);
      onBalanceChange();
      bvAlert('Purchased!', `${name} is now yours.`);
      refresh();
    },
  });
  const { title, line } = VIEWS[view];
  // If the balance is unknown, let the member try: the server refuses if it is too low.
  const buyer: Buyer = { ownedIds, balance: balance.hasLoadedCoins ? balance : UNKNOWN, buying };
  const isLoading = catalogue.loading || ownedLoad.loading || balance.loading;
  // Turns true when no load is running for the first time and then stays true. Without it, each
  // later refresh would replace the whole page, chips included, with the loading state.
  const hasLoaded = useLastDefined(isLoading ? undefined : true);

  return (
    <MintPage
      title={title}
      subtitle={line}
      right={
        <Pressable
          role="button"
          aria-label="Purchase history"
          onPress={() => go('coin-history')}
          style={({ pressed }) => [styles.history, pressed && styles.pressed]}
        >
          <Icon name="receipt-outline" size={20} color={colors.text1} />
        </Pressable>
      }
      refresh={{ ...pull, onRefresh: refresh }}
    >
      {!hasLoaded ? (
        <LoadingState />
      ) : (
        <>
          <Chips
            value={view}
            options={Object.entries(VIEWS).map(([key, { tab }]) => ({
              key: key as ViewKey,
              label: tab,
            }))}
            onChange={setView}
          />
          <View style={isWide && styles.columns}>
            <View style={isWide && styles.main}>
              <Hero balance={balance} onExplain={() => go('what-is-promo')} />
              {view === 'daily' && <Daily onClaimed={refreshBalance} />}
              {view === 'gifts' && (
                <Gifts onBrowse={() => go('community-gifts')} onClaimed={refreshBalance} />
              )}
              {view !== 'daily' && view !== 'gifts' && (
                <Async load={{ ...catalogue, data: items ?? catalogue.data, reload: refresh }}>
                  {(allItems) =>
                    view === 'featured' ? (
                      <Featured items={allItems} buyer={buyer} onSeeAll={setView} />
                    ) : (
                      <Catalogue items={allItems} buyer={buyer} {...SHELVES[view]} />
                    )
                  }
                </Async>
              )}
            </View>
            <Side isWide={isWide} onPlay={() => go('community-quizzes')} />
          </View>
        </>
      )}
    </MintPage>
  );
}

/**
 * `columns` and `main` apply only on wide pages. Otherwise the views keep the default vertical
 * layout, with `Side` below the main content.
 */
const styles = StyleSheet.create({
  history: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.sm,
    backgroundColor: colors.bg1,
  },
  pressed: { opacity: 0.7 },
  columns: { flexDirection: 'row', gap: space.xl },
  main: { flex: 1 },
});
