/*
 * Shows a listing's photos in a strip, or a placeholder box if there are none. Missing and
 * repeated addresses are dropped first, so callers can pass a cover and a gallery that overlap.
 */
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { Strip } from '@/member-frame/kit/Strip';
import { Picture } from '@/platform/Picture';
import { c, radius, space, type } from '@/theme/tokens';

export function PhotoStrip({ photos }: { photos: readonly (string | undefined)[] }) {
  // A Set keeps the first of equal entries in their order, so ['a', undefined, 'a', 'b'] becomes
  // ['a', 'b'], labelled Photo 1 and Photo 2. The photo is also the React key below, which has to
  // be unique.
  const uniquePhotos = [...new Set(photos)].filter((photo) => photo !== undefined);
  if (uniquePhotos.length === 0) {
    return (
      <View style={[styles.photo, styles.none]}>
        <Text style={type.small}>No photo yet</Text>
      </View>
    );
  }
  return (
    <Strip style={styles.strip} gap={10}>
      {uniquePhotos.map((photo, index) => (
        <Picture
          key={photo}
          source={mediaSource(photo)}
          accessibilityLabel={`Photo ${index + 1}`}
          style={styles.photo}
        />
      ))}
    </Strip>
  );
}

const styles = StyleSheet.create({
  strip: { marginBottom: space.md },
  photo: { width: 200, height: 150, borderRadius: radius.md, backgroundColor: c.chip },
  none: {
    width: '100%',
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: space.md,
  },
});
