/*
 * Builds the shop's front page from one list of items. Each preview takes the first matches of a
 * shelf and links to its tab, and whatever belongs to no shelf is listed in full below, grouped by
 * category. Both parts rely on `SHELVES`, so a category added there moves from the lower part to
 * its tab.
 */
import { StyleSheet, View } from 'react-native';
import type { ShopItem } from '@/member-frame/data/coinShop';
import { Section, SeeAll } from '@/member-frame/kit';
import { usePageWidth } from '@/member-frame/kit/Column';
import { lookUp } from '@/utils/lookUp';
import { type Buyer, Grid, LineCard, useColumns } from './shelf';
import { SHELVES, type ViewKey } from './views';

const TWO_COLUMNS_FROM = 1080;

/**
 * `as const` keeps each `view` a literal type, so it can be used as a key of `SHELVES` and passed
 * to `onSeeAll`.
 */
const PREVIEWS = [
  { title: 'Popular power-ups', view: 'powerups' },
  { title: 'Learn with diamonds', view: 'learning' },
  { title: 'Make it yours', view: 'cosmetics' },
] as const;

/**
 * A category without a title here appears under “More”. Two such categories give two sections with
 * that title.
 */
const TITLES: Readonly<Record<string, string | undefined>> = {
  free_play: 'Free plays',
  voucher: 'Vouchers',
  airtime: 'Airtime',
  data: 'Data',
};

interface FeaturedProps {
  items: readonly ShopItem[];
  buyer: Buyer;
  onSeeAll: (view: ViewKey) => void;
}

/** Shows the first few items of each kind, and all items that have no tab. */
export function Featured({ items, buyer, onSeeAll }: FeaturedProps) {
  // The number of grid columns is also the number of items in a preview, so each preview fills one
  // row at most.
  const columns = useColumns();
  const width = usePageWidth();
  const halfStyle = width >= TWO_COLUMNS_FROM && styles.half;
  return (
    <>
      {PREVIEWS.map(({ title, view }) => {
        const { categories, withBonus } = SHELVES[view];
        const matches = items.filter(({ category }) => categories.includes(category));
        if (matches.length === 0) return null;
        const seeAll = <SeeAll listName={title} onPress={() => onSeeAll(view)} />;
        return (
          <Section key={view} title={title} action={seeAll} cards>
            <Grid items={matches.slice(0, columns)} buyer={buyer} withBonus={withBonus} />
          </Section>
        );
      })}
      {groupOthers(items).map(([category, group]) => (
        <Section key={category} title={lookUp(TITLES, category) ?? 'More'}>
          <View style={styles.group}>
            {group.map((item, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: an item may have no id.
              <View key={`${item.id} ${index}`} style={[styles.whole, halfStyle]}>
                <LineCard item={item} buyer={buyer} />
              </View>
            ))}
          </View>
        </Section>
      ))}
    </>
  );
}

/** Groups the other items by category, in the server's order. */
function groupOthers(items: readonly ShopItem[]): [category: string, items: ShopItem[]][] {
  // Takes in all shelves, not just the previewed ones, so an item that has a tab isn't repeated
  // here.
  const shelfCategories = Object.values(SHELVES).flatMap(({ categories }) => categories);
  const groups = new Map<string, ShopItem[]>();
  for (const item of items) {
    // A missing or empty category becomes “other”, so the item isn't lost.
    const category = item.category || 'other';
    if (shelfCategories.includes(category)) continue;
    groups.set(category, [...(groups.get(category) ?? []), item]);
  }
  // A `Map` keeps the order in which its keys were added, so a group stands where its first item
  // came in the list.
  return [...groups];
}

const styles = StyleSheet.create({
  group: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 10, marginHorizontal: -5 },
  whole: { width: '100%', paddingHorizontal: 5 },
  half: { width: '50%' },
});
