/*
 * Shows the member's photos in a strip, each with a remove button, and ends with a tile for adding
 * one. The pictures come from `me`, while the actions and the shared busy flag come from
 * usePhotos, so the strip changes when its owner passes in an updated `me`. Removing goes through
 * a question first; adding starts at once.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import type { CommunityMe } from '@/member-frame/data/ownProfile';
import { Strip } from '@/member-frame/kit/Strip';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { Touch } from '@/platform/Touch';
import { bvAlert } from '@/services/alert';
import { c, radius } from '@/theme/tokens';
import type { usePhotos } from './usePhotos';

interface EditPhotosProps {
  /**
   * Undefined before the profile has loaded. The strip then holds only the add tile.
   */
  me: CommunityMe | undefined;
  photos: ReturnType<typeof usePhotos>;
  /** Whether the profile is still loading. */
  isLoading: boolean;
}

export function EditPhotos({ me, photos, isLoading }: EditPhotosProps) {
  // Only the add tile waits for loading too. The remove buttons check the busy flag and their own
  // photo id.
  const isOff = photos.busy || isLoading;
  const askToRemove = (id: number) =>
    bvAlert('Remove this photo?', 'It is deleted right away, even if you leave without saving.', [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Remove', style: 'destructive', onPress: () => photos.remove(id) },
    ]);
  return (
    <Strip gap={10}>
      {(me?.photos ?? []).map((photo, index) => {
        // photos and photoIds are matched by position: the second photo belongs to the second id.
        // A photo without an id can't be named to the server, so its remove button is disabled.
        const id = me?.photoIds?.[index];
        return (
          <View key={photo}>
            <Picture source={mediaSource(photo)} style={styles.photo} />
            <Touch
              role="button"
              aria-label={`Remove photo ${index + 1}`}
              disabled={photos.busy || id === undefined}
              hitSlop={9}
              onPress={() => id !== undefined && askToRemove(id)}
              style={styles.remove}
            >
              <Icon name="close" size={16} color={c.white} />
            </Touch>
          </View>
        );
      })}
      <Pressable
        role="button"
        aria-label="Add a photo"
        disabled={isOff}
        onPress={photos.add}
        style={[styles.photo, styles.add, isOff && styles.off]}
      >
        <Icon name="camera-outline" size={26} color={c.green} />
        <Text style={styles.addLabel}>{photos.busy ? 'Adding…' : 'Add Photo'}</Text>
      </Pressable>
    </Strip>
  );
}

/**
 * The remove button is 26 wide, and a hitSlop of 9 on both sides makes 44 to press. The add tile
 * reuses `photo`, so it is as large as the pictures.
 */
const styles = StyleSheet.create({
  photo: { width: 96, height: 122, borderRadius: radius.md },
  remove: {
    position: 'absolute',
    top: 6,
    right: 6,
    width: 26,
    height: 26,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 13,
    backgroundColor: 'rgba(0,0,0,0.65)',
  },
  add: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: c.green,
    backgroundColor: c.greenSoft,
  },
  off: { opacity: 0.5 },
  addLabel: { fontSize: 13, fontWeight: '700', color: c.greenDark },
});
