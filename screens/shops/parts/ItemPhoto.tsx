import { StyleSheet } from 'react-native';
import { mediaSource } from '@/api/media';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { c, radius } from '@/theme/tokens';

interface ItemPhotoProps {
  photoUrl?: string;
  height: number;
  /** The item's name. Leave it out if the photo is only decoration. */
  label?: string;
}

/** Shows the whole photo of an item, whatever its shape. */
export function ItemPhoto({ photoUrl, height, label }: ItemPhotoProps) {
  return (
    <Picture
      source={mediaSource(photoUrl)}
      fit="contain"
      accessibilityLabel={photoUrl && label}
      style={[styles.photo, { height }]}
      fallback={<Icon name="cube-outline" size={height / 4} color={c.muted} />}
    />
  );
}

const styles = StyleSheet.create({
  photo: { width: '100%', borderRadius: radius.sm, backgroundColor: c.surface },
});
