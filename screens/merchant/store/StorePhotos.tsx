/*
 * Shows a shop's photos as a wrapping row of tiles, followed by an add tile while there is room.
 * Stored photos come first and newly picked ones after them, and both count towards the same
 * limit. No state is kept here: dropping a stored photo is left to the parent, while new ones are
 * chosen and removed through `picked`.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '../../../api/media';
import { PhotoTile, type PickedPhotos } from '../../../member-frame/kit/portal';
import { Icon } from '../../../platform/Icon';
import { c, radius } from '../../../theme/tokens';
import { MOST_PHOTOS } from './details';

interface StorePhotosProps {
  /** Stored ones that stay. */
  kept: readonly string[];
  picked: PickedPhotos;
  /** While they are on their way. */
  disabled: boolean;
  /**
   * Gets the same string that stands in `kept`. The tile goes away once the parent passes a list
   * without it.
   */
  onDrop: (kept: string) => void;
}

export function StorePhotos({ kept, picked, disabled, onDrop }: StorePhotosProps) {
  const { photos, busy, choose, remove } = picked;
  // A picker at work blocks just the add tile, whereas `disabled` also takes the remove handlers
  // from the photos.
  const off = disabled || busy;
  return (
    <View style={styles.photos}>
      {kept.map((photo) => (
        <PhotoTile
          key={photo}
          label="Photo"
          source={mediaSource(photo)}
          onRemove={disabled ? undefined : () => onDrop(photo)}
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
      {kept.length + photos.length < MOST_PHOTOS && (
        <Pressable
          role="button"
          aria-label="Add photo"
          aria-busy={busy}
          disabled={off}
          onPress={choose}
          style={({ pressed }) => [styles.add, (pressed || off) && styles.dimmed]}
        >
          <Icon name="camera-outline" size={24} color={c.green} />
          <Text maxFontSizeMultiplier={1.3} style={styles.word}>
            Add
          </Text>
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  photos: { flexDirection: 'row', flexWrap: 'wrap', gap: 12, marginTop: 8, marginBottom: 12 },
  add: {
    width: 84,
    height: 84,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: c.green,
    borderRadius: radius.sm,
    backgroundColor: c.greenSoft,
  },
  dimmed: { opacity: 0.5 },
  word: { fontSize: 13, fontWeight: '700', color: c.green },
});
