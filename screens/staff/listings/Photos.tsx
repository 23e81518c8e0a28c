/*
 * Lays out the photos of a listing form as tiles, with a tile to add more. The picker passed in
 * owns the picked photos, and this component only shows them and calls its choose and remove.
 */
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { AddPhotoTile, MAX_PHOTOS, PhotoTile, type PickedPhotos } from '@/member-frame/kit/portal';
import { space, type } from '@/theme/tokens';

interface PhotosProps {
  picker: PickedPhotos;
  /** The cover photo that the listing already has. */
  cover: string | undefined;
}

/**
 * The first picked photo is marked as the cover, so removing it makes the next one the cover. The
 * listing's present cover shows only while nothing is picked, and has no remove handler because it
 * is not in the picker's list. The add tile goes away once MAX_PHOTOS are picked.
 */
export function Photos({ picker, cover }: PhotosProps) {
  const { photos, busy, choose, remove } = picker;
  return (
    <View style={styles.photos}>
      <Text style={type.h3}>Photos</Text>
      <View style={styles.row}>
        {photos.map((photo, index) => (
          <PhotoTile
            key={photo.data.uri}
            source={photo.data}
            label="Photo"
            isCover={index === 0}
            onRemove={() => remove(photo)}
          />
        ))}
        {photos.length === 0 && cover && (
          <PhotoTile source={mediaSource(cover)} label="Cover" isCover />
        )}
        {photos.length < MAX_PHOTOS && (
          <AddPhotoTile title="Add photo" busy={busy} onPress={() => void choose()} />
        )}
      </View>
      {cover && <Text style={type.small}>New photos replace the cover photo.</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  photos: { gap: 10, marginBottom: space.md },
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
});
