/*
 * Builds the sections for saved items and saved merchants, each with a title, an optional link to
 * see all, and a hint when the list is empty. `isWhole` switches between the full list and a
 * shorter form, and `isSearch` picks the wording of the hint. Navigation and removal are left to
 * the functions that the caller passes in.
 */
import { Text } from 'react-native';
import { MerchantCard } from '../../../member-frame/cards/MerchantCard';
import type { Merchant } from '../../../member-frame/data/merchants';
import { Card, Section, SeeAll } from '../../../member-frame/kit';
import { type } from '../../../theme/tokens';
import type { Navigate } from '../../../utils/routes';
import type { SavedCard } from './cards';
import { SavedItems } from './SavedItems';

interface SectionProps<Thing> {
  /** Off on the tab that shows a few of everything. */
  isWhole: boolean;
  isSearch: boolean;
  go: Navigate;
  onAll: () => void;
  onUnsave: (thing: Thing) => void;
}

/**
 * The short form still passes on all the items, in a rail, so the link depends on the count alone:
 * it appears from three items on.
 */
export function ItemsSection(props: SectionProps<SavedCard> & { items: SavedCard[] }) {
  const { items, isWhole, isSearch, go, onAll, onUnsave } = props;
  return (
    <Section
      title="Saved items"
      action={!isWhole && items.length > 2 && <SeeAll of="saved items" onPress={onAll} />}
    >
      {items.length > 0 ? (
        <SavedItems items={items} isRail={!isWhole} go={go} onUnsave={onUnsave} />
      ) : (
        <Nothing>
          {isSearch ? 'No saved item matches that.' : 'Tap the heart on an item to keep it here.'}
        </Nothing>
      )}
    </Section>
  );
}

/**
 * A card's `onSavedChange` leads to `onUnsave` only when it reports false; true is ignored.
 */
export function ShopsSection(props: SectionProps<Merchant> & { shops: readonly Merchant[] }) {
  const { shops, isWhole, isSearch, go, onAll, onUnsave } = props;
  // With five shops, the short form shows three and the link appears. With three or fewer, or in
  // the full list, nothing is cut off and there is no link.
  const few = isWhole ? shops : shops.slice(0, 3);
  return (
    <Section
      title="Saved merchants"
      action={shops.length > few.length && <SeeAll of="saved merchants" onPress={onAll} />}
    >
      {shops.length === 0 && (
        <Nothing>
          {isSearch ? 'No saved shop matches that.' : 'Tap the bookmark on a shop to keep it here.'}
        </Nothing>
      )}
      {few.map((merchant) => (
        <MerchantCard
          key={merchant.id}
          merchant={merchant}
          onPress={() => go('community-merchant', { merchantId: merchant.id })}
          onSavedChange={(kept) => !kept && onUnsave(merchant)}
        />
      ))}
    </Section>
  );
}

function Nothing({ children }: { children: string }) {
  return (
    <Card>
      <Text style={type.small}>{children}</Text>
    </Card>
  );
}
