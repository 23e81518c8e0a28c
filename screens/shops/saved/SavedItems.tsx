/*
 * Lays out saved cards as tiles, in a sideways strip or in a wrapped grid of two columns. A tile
 * opens its item, its heart asks for removal, and its button leads to the offer if there is one.
 * Nothing is removed here: `onUnsave` hands the whole card to the owner, which has to pass a new
 * list for the tile to go.
 */
import { StyleSheet, View } from 'react-native';
import { memberPrice } from '../../../member-frame/data/merchants';
import { Button } from '../../../member-frame/kit';
import { Strip } from '../../../member-frame/kit/Strip';
import { Icon } from '../../../platform/Icon';
import { Touch } from '../../../platform/Touch';
import { c } from '../../../theme/tokens';
import type { Navigate } from '../../../utils/routes';
import { ItemTile } from '../parts/ItemTile';
import type { SavedCard } from './cards';

interface SavedItemsProps {
  items: readonly SavedCard[];
  /** In one row that moves sideways, not in two columns. */
  isRail: boolean;
  go: Navigate;
  onUnsave: (item: SavedCard) => void;
}

export function SavedItems({ items, isRail, go, onUnsave }: SavedItemsProps) {
  // Both layouts use the same tiles and differ in the wrapper's width: 168 in the strip, a share
  // of the row in the grid. Two tiles of 48.3% take up 96.6%, and `space-between` leaves the other
  // 3.4% as the gap.
  const tiles = items.map((item) => (
    <View key={item.key} style={isRail ? styles.narrow : styles.half}>
      <Tile item={item} go={go} onUnsave={() => onUnsave(item)} />
    </View>
  ));
  if (!isRail) return <View style={styles.grid}>{tiles}</View>;
  return <Strip gap={12}>{tiles}</Strip>;
}

interface TileProps {
  item: SavedCard;
  go: Navigate;
  onUnsave: () => void;
}

/**
 * Without an offer, the tile and its button share `open`. With one, the tile still opens the item,
 * while the button goes to the offer by `offer.id`.
 */
function Tile({ item, go, onUnsave }: TileProps) {
  const { name, merchantId, merchantName, itemId, offer } = item;
  const open = () => go('community-item', { itemId, merchantId });
  return (
    <ItemTile
      name={name}
      shop={merchantName}
      photoUrl={item.photoUrl}
      price={item}
      label={`${name} from ${merchantName}, KSh ${memberPrice({ item, offer })}`}
      onPress={open}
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
        <Button title="View" variant="secondary" onPress={open} />
      )}
    </ItemTile>
  );
}

const styles = StyleSheet.create({
  narrow: { width: 168 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between' },
  half: { width: '48.3%' },
  heart: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
});
