/*
 * Draws the tile a member taps to add photos, and turns it into a progress sign while an upload
 * runs. It keeps no state: the caller passes the flag and the tap handler, and the flag picks the
 * spinner or the camera, the wording and whether a tap counts.
 */
import { ActivityIndicator, Pressable, StyleSheet, Text } from 'react-native';
import { Icon } from '@/platform/Icon';
import { c, radius, space } from '@/theme/tokens';

/**
 * While uploading is true the tile is disabled as well as dimmed, so a second tap can't call
 * onPress until the caller clears the flag.
 */
export function AddTile({ uploading, onPress }: { uploading: boolean; onPress: () => void }) {
  return (
    <Pressable
      role="button"
      aria-label="Add photos to this gallery"
      aria-busy={uploading}
      disabled={uploading}
      onPress={onPress}
      style={({ pressed }) => [styles.tile, (uploading || pressed) && styles.busy]}
    >
      {uploading ? (
        <ActivityIndicator color={c.green} />
      ) : (
        <Icon name="camera-outline" size={28} color={c.green} />
      )}
      <Text style={styles.words}>{uploading ? 'Uploading…' : 'Share the ones\nyou took.'}</Text>
      <Text style={styles.pill}>Add Photos</Text>
    </Pressable>
  );
}

/**
 * The pill is a Text, and on iOS its background follows the rounded corners only with overflow set
 * to hidden.
 */
const styles = StyleSheet.create({
  tile: {
    alignItems: 'center',
    gap: space.sm,
    marginBottom: space.md,
    paddingHorizontal: space.sm,
    paddingVertical: space.lg,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: c.green,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  busy: { opacity: 0.6 },
  words: { fontSize: 14, lineHeight: 19, textAlign: 'center', color: c.textSoft },
  pill: {
    paddingHorizontal: 14,
    paddingVertical: 7,
    borderRadius: 16,
    overflow: 'hidden',
    fontSize: 13,
    fontWeight: '700',
    color: c.white,
    backgroundColor: c.green,
  },
});
