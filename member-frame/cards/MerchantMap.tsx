import type { Merchant } from '@/member-frame/data/merchants';
import { Async } from '@/member-frame/kit/Async';
import { EmptyState } from '@/member-frame/kit/states';
import { useAsync } from '@/member-frame/kit/useAsync';
import { HAS_MAP } from '@/platform/settings';
import type { MapRegion, Position } from '@/platform/types';

export type { MapRegion };

/** The centre of Nairobi, used if no better place is known. */
export const DEFAULT_REGION: MapRegion = {
  lat: -1.2921,
  lng: 36.8219,
  latDelta: 0.08,
  lngDelta: 0.08,
};

type PinnedMerchant = Pick<Merchant, 'id' | 'name' | 'lat' | 'lng' | 'addressText'>;

interface MerchantMapProps<M extends PinnedMerchant> {
  merchants: readonly M[];
  selectedId?: number;
  onSelect: (id: number) => void;
  /** Called when the map has stopped moving. */
  onRegionChange: (region: MapRegion) => void;
  initialRegion: MapRegion;
  glyphFor?: (merchant: M) => string | undefined;
  /** Lets the member choose a place with a tap. */
  onPick?: (position: Position) => void;
}

const loadMap = async () => (await import('@/platform/Map')).default;

/** Shows shops on a map, or lets the member choose a place. Fills its parent. */
export function MerchantMap<M extends PinnedMerchant>(props: MerchantMapProps<M>) {
  const { merchants, selectedId, glyphFor } = props;
  const map = useAsync(async () => (HAS_MAP ? { MapView: await loadMap() } : undefined), []);
  if (!HAS_MAP) return <EmptyState icon="map-outline" title="No map on this phone" />;
  const pins = merchants.flatMap((merchant) => {
    const { id, name: title, lat, lng, addressText: text } = merchant;
    if (lat === undefined || lng === undefined) return [];
    const glyph = glyphFor?.(merchant);
    return { id, title, lat, lng, text, glyph, selected: id === selectedId };
  });
  return (
    <Async load={map}>
      {({ MapView }) => (
        <MapView
          pins={pins}
          region={props.initialRegion}
          onPin={props.onSelect}
          onRest={props.onRegionChange}
          onTap={props.onPick}
        />
      )}
    </Async>
  );
}
