/*
 * Lays out the shop's stored photos, then the newly picked ones, then a tile for adding more. It
 * holds no state: removing a stored photo goes to the parent through `onRemove`, while a picked
 * one is removed in `picker`. The add tile disappears once both kinds together reach MAX_PHOTOS,
 * so 4 stored and 2 picked leave no room.
 */
import { StyleSheet, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { AddPhotoTile, PhotoTile, type PickedPhotos } from '@/member-frame/kit/portal';
import { MAX_PHOTOS } from './details';

interface StorePhotosProps {
  /** The stored photos that stay. */
  storedPhotos: readonly string[];
  picker: PickedPhotos;
  /** While the photos are being saved. */
  disabled: boolean;
  onRemove: (photo: string) => void;
}

/**
 * During a save the tiles get no `onRemove`, so the photos can't change while they are being sent.
 */
export function StorePhotos({ storedPhotos, picker, disabled, onRemove }: StorePhotosProps) {
  const { photos, busy, choose, remove } = picker;
  return (
    <View style={styles.photos}>
      {storedPhotos.map((photo) => (
        <PhotoTile
          key={photo}
          label="Photo"
          source={mediaSource(photo)}
          onRemove={disabled ? undefined : () => onRemove(photo)}
        />
      ))}
      {photos.map((photo) => (
        <PhotoTile
          key={photo.data.uri}
          label="Photo"
          source={photo.data}
          onRemove={disabled ? undefined : () => remove(photo)}
        />
      ))}
      {storedPhotos.length + photos.length < MAX_PHOTOS && (
        <AddPhotoTile title="Add" busy={busy} disabled={disabled || busy} onPress={choose} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  photos: { flexDirection: 'row', flexWrap: 'wrap', gap: 12, marginTop: 8, marginBottom: 12 },
});
