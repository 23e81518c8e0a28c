/*
 * Shows one saved card as an item tile with separate actions: pressing the tile opens the item,
 * the heart calls `onUnsave`, and the button below leads to the offer or the item. It holds no
 * state, so the tile stays until the owner stops passing the card.
 */
import { StyleSheet } from 'react-native';
import { memberPrice } from '@/member-frame/data/merchants';
import { Button } from '@/member-frame/kit';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { ItemTile } from '@/screens/shops/parts/ItemTile';
import { c } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';
import type { SavedCard } from './cards';

interface SavedTileProps {
  item: SavedCard;
  go: Navigate;
  onUnsave: () => void;
}

/** Shows an item that the member has saved, or whose offer they have saved. */
export function SavedTile({ item, go, onUnsave }: SavedTileProps) {
  const { name, merchantId, merchantName, itemId, offer } = item;
  // Shared by the tile and the "View" button. A card with an offer gets "Use offer" instead, which
  // needs `offer.id` rather than `itemId`; the merchant's id goes along in both cases.
  const openItem = () => go('community-item', { itemId, merchantId });
  return (
    <ItemTile
      name={name}
      shop={merchantName}
      photoUrl={item.photoUrl}
      pricedItem={item}
      label={`${name} from ${merchantName}, KSh ${memberPrice({ item, offer })}`}
      onPress={openItem}
      corner={
        <Touch
          role="button"
          aria-label={`Remove ${name} from saved`}
          hitSlop={8}
          onPress={onUnsave}
          style={styles.heart}
        >
          <Icon name="heart" size={20} color={c.green} />
        </Touch>
      }
    >
      {offer ? (
        <Button
          title="Use offer"
          onPress={() => go('community-offer', { offerId: offer.id, merchantId })}
        />
      ) : (
        <Button title="View" variant="secondary" onPress={openItem} />
      )}
    </ItemTile>
  );
}

const styles = StyleSheet.create({
  heart: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
});
