/*
 * Shows the photos of a listing and lets the merchant take or choose new ones. The picker passed
 * in owns the picked photos and the busy flag, so this component only reads them and calls back.
 * As soon as one new photo is picked, the tiles and the count switch from the stored photos to the
 * new ones.
 */
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { Button, Row } from '@/member-frame/kit';
import { MAX_PHOTOS, PhotoTile, type PickedPhotos } from '@/member-frame/kit/portal';
import { Icon } from '@/platform/Icon';
import { bvAlert } from '@/services/alert';
import { c, radius, type } from '@/theme/tokens';

interface PhotosProps {
  picker: PickedPhotos;
  /** The stored cover photo, which new photos replace. */
  cover?: string;
  /**
   * Used for the count only while no new photo is picked. With 3 stored and 1 picked, the line
   * counts 1, because the picked ones replace the rest.
   */
  storedCount: number;
}

export function Photos({ picker, cover, storedCount }: PhotosProps) {
  const { photos, busy, remove } = picker;
  const hasNewPhotos = photos.length > 0;
  // Wraps a picker call so that the limit is tested at the press, before the camera or gallery
  // opens. Only new photos count towards it: a listing whose stored photos reach the limit can
  // still be given a new set.
  const unlessFull = (pick: () => void) => () => {
    if (photos.length < MAX_PHOTOS) pick();
    else bvAlert('Five photos at most', 'Remove one to add another.');
  };
  // The cover is a matter of position, not a stored choice. When the first photo is removed, the
  // next one moves to index 0 and gets the cover mark and the label “Photo 1”.
  return (
    <>
      <View style={styles.area}>
        {hasNewPhotos || cover ? (
          <View style={styles.photos}>
            {!hasNewPhotos && <PhotoTile source={mediaSource(cover)} label="Current cover photo" />}
            {photos.map((photo, index) => (
              <PhotoTile
                key={photo.data.uri}
                source={photo.data}
                label={`Photo ${index + 1}`}
                isCover={index === 0}
                onRemove={() => remove(photo)}
              />
            ))}
          </View>
        ) : (
          <View style={styles.none}>
            <Icon name="camera-outline" size={30} color={c.green} />
            <Text style={type.h3}>Add photos</Text>
            <Text style={type.small}>{`JPG or PNG · Up to ${MAX_PHOTOS} photos`}</Text>
          </View>
        )}
        <Row style={styles.buttons}>
          <Button
            title="Take photo"
            variant="secondary"
            busy={busy}
            onPress={unlessFull(picker.take)}
            style={styles.button}
          />
          <Button
            title="Gallery"
            accessibilityLabel="Choose from gallery"
            variant="secondary"
            busy={busy}
            onPress={unlessFull(picker.choose)}
            style={styles.button}
          />
        </Row>
      </View>
      <Row style={styles.notes}>
        <Text style={type.small}>
          {`${hasNewPhotos ? photos.length : storedCount} of ${MAX_PHOTOS} photos`}
        </Text>
        <Text style={styles.note}>
          {hasNewPhotos && cover
            ? 'New photos replace the current ones'
            : 'The first photo will be the cover'}
        </Text>
      </Row>
    </>
  );
}

const styles = StyleSheet.create({
  area: {
    gap: 12,
    padding: 14,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: c.muted,
    borderRadius: radius.md,
    backgroundColor: c.white,
  },
  photos: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  none: { alignItems: 'center', gap: 4, paddingVertical: 8 },
  buttons: { gap: 10 },
  button: { flex: 1 },
  notes: { flexWrap: 'wrap', justifyContent: 'space-between', columnGap: 10, marginVertical: 8 },
  note: { ...type.small, flexShrink: 1 },
});
