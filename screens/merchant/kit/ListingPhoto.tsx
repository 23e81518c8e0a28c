import type { StyleProp, ViewStyle } from 'react-native';
import { mediaSource } from '@/api/media';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { c, radius } from '@/theme/tokens';

interface ListingPhotoProps {
  /** On the server, or on this phone. */
  uri?: string;
  size: number;
  /** What a screen reader says. Without a label, it skips the photo. */
  label?: string;
  style?: StyleProp<ViewStyle>;
}

export function ListingPhoto({ uri, size, label, style }: ListingPhotoProps) {
  return (
    <Picture
      source={mediaSource(uri)}
      accessibilityLabel={uri && label}
      style={[{ width: size, height: size, borderRadius: radius.sm }, style]}
      fallback={<Icon name="image-outline" size={size / 3} color={c.muted} />}
    />
  );
}
