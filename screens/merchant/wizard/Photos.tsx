/*
 * Shows the newly picked photos, or the stored cover while there are none, or else an invitation
 * to add some. New photos replace the stored ones instead of joining them, so the first pick hides
 * the stored cover and switches the count below to the new photos alone. The list and its changes
 * belong to the `usePhotos` result that the parent passes in. Both buttons check the limit before
 * they open a picker.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '../../../api/media';
import { Button, Row } from '../../../member-frame/kit';
import { Icon } from '../../../platform/Icon';
import { Picture } from '../../../platform/Picture';
import { bvAlert } from '../../../services/alert';
import { c, radius, type } from '../../../theme/tokens';
import { MOST_PHOTOS, type usePhotos } from '../listing/usePhotos';

interface PhotosProps {
  picked: ReturnType<typeof usePhotos>;
  /** On the server, where new ones take its place. */
  cover?: string;
  /**
   * Serves the count while nothing new is picked. Of the stored photos, the cover alone is drawn.
   */
  storedCount: number;
}

export function Photos({ picked, cover, storedCount }: PhotosProps) {
  const { photos, busy, remove } = picked;
  // One new photo switches the whole view: with four stored and one picked, the count says 1, not
  // 5.
  const isNew = photos.length > 0;
  // Wraps a picker in the limit check and returns the press handler. At the limit the buttons
  // still react, so that the member is told why nothing opens. The alert spells the limit out in
  // words, so it has to change together with `MOST_PHOTOS`.
  const add = (pick: () => void) => () => {
    if (photos.length < MOST_PHOTOS) pick();
    else bvAlert('Five photos at most', 'Remove one to add another.');
  };
  // The cover label goes by position: when the first photo is removed, the next one takes the
  // label. When the last new photo is removed, the stored cover is shown again.
  return (
    <>
      <View style={styles.area}>
        {isNew || cover ? (
          <View style={styles.photos}>
            {!isNew && (
              <Picture
                source={mediaSource(cover)}
                accessibilityLabel="Current cover photo"
                style={styles.photo}
              />
            )}
            {photos.map((photo, at) => (
              <View key={photo.data.uri}>
                <Picture
                  source={photo.data}
                  accessibilityLabel={`Photo ${at + 1}`}
                  style={styles.photo}
                />
                {at === 0 && <Text style={styles.cover}>Cover</Text>}
                <Pressable
                  role="button"
                  aria-label={`Remove photo ${at + 1}`}
                  hitSlop={8}
                  onPress={() => remove(photo)}
                  style={styles.remove}
                >
                  <Icon name="close" size={16} color={c.white} />
                </Pressable>
              </View>
            ))}
          </View>
        ) : (
          <View style={styles.none}>
            <Icon name="camera-outline" size={30} color={c.green} />
            <Text style={type.h3}>Add photos</Text>
            <Text style={type.small}>{`JPG or PNG · Up to ${MOST_PHOTOS} photos`}</Text>
          </View>
        )}
        <Row style={styles.buttons}>
          <Button
            title="Take photo"
            variant="secondary"
            busy={busy}
            onPress={add(picked.take)}
            style={styles.button}
          />
          <Button
            title="Gallery"
            accessibilityLabel="Choose from gallery"
            variant="secondary"
            busy={busy}
            onPress={add(picked.choose)}
            style={styles.button}
          />
        </Row>
      </View>
      <Row style={styles.notes}>
        <Text style={type.small}>
          {`${isNew ? photos.length : storedCount} of ${MOST_PHOTOS} photos`}
        </Text>
        <Text style={styles.note}>
          {isNew && cover
            ? 'New photos replace the current ones'
            : 'The first photo will be the cover'}
        </Text>
      </Row>
    </>
  );
}

/**
 * The remove button hangs 8 outside the photo's right edge, which leaves 4 of the gap of 12 before
 * the next photo. Its radius of 14 is half its size, which makes it a circle.
 */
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
  photo: { width: 84, height: 84, borderRadius: radius.sm },
  cover: {
    position: 'absolute',
    bottom: 0,
    left: 0,
    right: 0,
    paddingVertical: 2,
    borderBottomLeftRadius: radius.sm,
    borderBottomRightRadius: radius.sm,
    fontSize: 12,
    fontWeight: '700',
    textAlign: 'center',
    color: c.white,
    backgroundColor: '#000000A0',
  },
  remove: {
    position: 'absolute',
    top: -8,
    right: -8,
    width: 28,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 14,
    backgroundColor: c.textSoft,
  },
  none: { alignItems: 'center', gap: 4, paddingVertical: 8 },
  buttons: { gap: 10 },
  button: { flex: 1 },
  notes: { flexWrap: 'wrap', justifyContent: 'space-between', columnGap: 10, marginVertical: 8 },
  note: { ...type.small, flexShrink: 1 },
});
