/*
 * Shows the photos picked for a listing as removable tiles, with a button to add more. With
 * nothing picked, the tile of the listing's present cover stands in. The list, the busy flag and
 * both actions come from `picked`, so this component keeps no state of its own and redraws when
 * its parent passes a changed `picked`.
 */
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '../../../api/media';
import { MOST_PHOTOS, PhotoTile, type PickedPhotos } from '../../../member-frame/kit/portal';
import { Icon } from '../../../platform/Icon';
import { Touch } from '../../../platform/Touch';
import { c, radius, space, type } from '../../../theme/tokens';

interface PhotosProps {
  picked: PickedPhotos;
  /** The one that the listing has. */
  cover: string | undefined;
}

/**
 * Order matters here: the photo at place 0 is marked as the cover, so removing it passes the mark
 * to the next one. The old cover has no remove action and shows only while `photos` is empty. The
 * add button disappears once `photos.length` reaches MOST_PHOTOS, and is disabled while `busy`.
 */
export function Photos({ picked, cover }: PhotosProps) {
  const { photos, busy, choose, remove } = picked;
  return (
    <View style={styles.photos}>
      <Text style={type.h3}>Photos</Text>
      <View style={styles.row}>
        {photos.map((photo, place) => (
          <PhotoTile
            key={photo.data.uri}
            source={photo.data}
            label="Photo"
            isCover={place === 0}
            onRemove={() => remove(photo)}
          />
        ))}
        {photos.length === 0 && cover && (
          <PhotoTile source={mediaSource(cover)} label="Cover" isCover />
        )}
        {photos.length < MOST_PHOTOS && (
          <Touch
            role="button"
            aria-label="Add photo"
            disabled={busy}
            onPress={() => void choose()}
            style={styles.add}
          >
            <Icon name="camera-outline" size={24} color={c.green} />
            <Text style={styles.addLabel}>Add photo</Text>
          </Touch>
        )}
      </View>
      {cover && <Text style={type.small}>New photos replace the cover photo.</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  photos: { gap: 10, marginBottom: space.md },
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  add: {
    minWidth: 84,
    minHeight: 84,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    padding: 6,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: c.green,
    borderRadius: radius.sm,
    backgroundColor: c.greenSoft,
  },
  addLabel: { fontSize: 13, fontWeight: '600', textAlign: 'center', color: c.greenDark },
});
