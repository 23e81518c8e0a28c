/*
 * Narrows the shop's items to the categories of one shelf and shows them in a grid, or shows that
 * shelf's own empty state if nothing matches.
 */
import { StyleSheet, Text } from 'react-native';
import type { ShopItem } from '@/member-frame/data/coinShop';
import { Card, EmptyState } from '@/member-frame/kit';
import { mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { type Buyer, Grid } from './shelf';
import type { ShelfTexts } from './views';

interface CatalogueProps extends ShelfTexts {
  items: readonly ShopItem[];
  buyer: Buyer;
}

/** Lists all items of one kind. */
export function Catalogue({ items, buyer, categories, withBonus, intro, empty }: CatalogueProps) {
  // Items of other categories are dropped silently here. Those that belong to no shelf are still
  // listed by `Featured`.
  const matches = items.filter(({ category }) => categories.includes(category));
  return (
    <>
      {intro && <Text style={styles.intro}>{intro}</Text>}
      {matches.length > 0 ? (
        <Grid items={matches} buyer={buyer} withBonus={withBonus} />
      ) : (
        <Card>
          <EmptyState icon="pricetags-outline" {...empty} />
        </Card>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  intro: { ...mintType.body, marginBottom: space.md },
});
