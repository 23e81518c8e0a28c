/*
 * Lets an owner set a shop's position by tapping a map or using the phone's location. The position
 * belongs to the caller: both ways report a new one through `onPin`, and it comes back as
 * `position`, which `PinMap` shows as the only pin.
 */
import { StyleSheet, View } from 'react-native';
import { getCoords } from '@/member-frame/kit/location';
import { useAction } from '@/member-frame/kit/useAction';
import type { Position } from '@/platform/types';
import { bvAlert } from '@/services/alert';
import { c, radius } from '@/theme/tokens';
import { sameContent } from '@/utils/same';
import { DEFAULT_REGION, MerchantMap } from './MerchantMap';

interface PinMapProps {
  position: Position | undefined;
  name: string;
  onPin: (position: Position) => void;
}

/** A map on which the owner taps to place the shop. Opens at the pin. */
export const PinMap = ({ position, name, onPin }: PinMapProps) => (
  <View style={styles.map}>
    <MerchantMap
      merchants={position ? [{ id: 0, name, ...position, addressText: undefined }] : []}
      initialRegion={{ ...DEFAULT_REGION, ...position }}
      glyphFor={() => '📍'}
      onSelect={() => {}}
      onRegionChange={() => {}}
      onPick={onPin}
    />
  </View>
);

/** Places the shop at the phone's position, unless the owner has moved the pin meanwhile. */
export const usePinHere = (position: Position | undefined, onPin: PinMapProps['onPin']) =>
  useAction(async () => ({ oldPosition: position, coords: (await getCoords(true)).coords }), {
    onDone: ({ oldPosition, coords }) => {
      // `oldPosition` was captured when the action began, so this works only if `onDone` comes
      // from a later render and sees the newer `position`. Without the check, a slow location
      // result would overwrite a pin set by hand.
      if (!sameContent(position, oldPosition)) return;
      if (coords) onPin(coords);
      else {
        bvAlert('Location unavailable', 'Allow location access, or tap the map to place the shop.');
      }
    },
  });

/**
 * Always shows five decimals: -1.2921 becomes “-1.29210”.
 */
export const pinText = (position: Position | undefined, placeholder = 'Not pinned yet'): string =>
  position ? `Pinned at ${position.lat.toFixed(5)}, ${position.lng.toFixed(5)}` : placeholder;

/**
 * The map fills its parent, so this height is what gives it a size.
 */
const styles = StyleSheet.create({
  map: { height: 260, overflow: 'hidden', borderRadius: radius.md, backgroundColor: c.chip },
});
