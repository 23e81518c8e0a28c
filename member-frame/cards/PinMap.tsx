import { StyleSheet, View } from 'react-native';
import type { Position } from '../../platform/types';
import { bvAlert } from '../../services/alert';
import { c, radius } from '../../theme/tokens';
import { getCoords } from '../kit/location';
import { useAction } from '../kit/useAction';
import { DEFAULT_REGION, MerchantMap } from './MerchantMap';

interface PinMapProps {
  at: Position | undefined;
  name: string;
  onPin: (at: Position) => void;
}

/** A map on which the owner taps to place the shop. Opens at the pin. */
export const PinMap = ({ at, name, onPin }: PinMapProps) => (
  <View style={styles.map}>
    <MerchantMap
      merchants={at ? [{ id: 0, name, ...at, addressText: undefined }] : []}
      initialRegion={{ ...DEFAULT_REGION, ...at }}
      glyphFor={() => '📍'}
      onSelect={() => {}}
      onRegionChange={() => {}}
      onPick={onPin}
    />
  </View>
);

/** Places the shop at the phone's position. */
export const useMyPlace = (onPin: (at: Position) => void) =>
  useAction(async () => {
    const { coords } = await getCoords(true);
    if (coords) onPin(coords);
    else {
      bvAlert('Location unavailable', 'Allow location access, or tap the map to place the shop.');
    }
  });

export const pinText = (at: Position | undefined, none = 'Not pinned yet'): string =>
  at ? `Pinned at ${at.lat.toFixed(5)}, ${at.lng.toFixed(5)}` : none;

const styles = StyleSheet.create({
  map: { height: 260, overflow: 'hidden', borderRadius: radius.md, backgroundColor: c.chip },
});
