import { StyleSheet } from 'react-native';
import { mediaSource } from '@/api/media';
import { Icon, type IconName } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { c, radius } from '@/theme/tokens';

interface ThumbProps {
  photoUrl: string | undefined;
  /** Shown if there is no photo. */
  icon?: IconName;
  size?: number;
}

/** The photo of a merchant or a listing in a row. */
export function Thumb({ photoUrl, icon = 'storefront-outline', size = 64 }: ThumbProps) {
  return (
    <Picture
      source={mediaSource(photoUrl)}
      style={[styles.photo, { width: size, height: size }]}
      fallback={<Icon name={icon} size={size * 0.4} color={c.green} />}
    />
  );
}

const styles = StyleSheet.create({
  photo: { borderRadius: radius.sm, backgroundColor: c.greenSoft },
});
