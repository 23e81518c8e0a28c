import type { ReactNode } from 'react';
import { Image, Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { mediaSource } from '../../api/media';
import { Icon } from '../../platform/Icon';
import { Picture } from '../../platform/Picture';
import { c, radius } from '../../theme/tokens';
import type { EventPalette } from './palettes';

export type CardVariant = 'rail' | 'full';

interface CardFrameProps {
  /** All that the card says, for a screen reader. */
  label: string;
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** One button where it leads somewhere, else a plain card. */
export function CardFrame({ label, onPress, style, children }: CardFrameProps) {
  if (!onPress) {
    return (
      <View accessible aria-label={label} style={[styles.card, style]}>
        {children}
      </View>
    );
  }
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={onPress}
      style={({ pressed }) => [styles.card, style, pressed && styles.pressed]}
    >
      {children}
    </Pressable>
  );
}

interface CardPictureProps {
  photo?: number;
  photoUrl?: string;
  palette: EventPalette;
  height: number;
  iconSize: number;
  children?: ReactNode;
}

/** The picture of a card; the category's glyph stands in for a missing one. */
export function CardPicture(props: CardPictureProps) {
  const { photo, photoUrl, palette, height, iconSize, children } = props;
  return (
    <View style={{ height, backgroundColor: palette.tint }}>
      {photo ? (
        <Image source={photo} resizeMode="cover" style={styles.picture} />
      ) : (
        <Picture
          source={mediaSource(photoUrl)}
          style={[styles.picture, { backgroundColor: palette.tint }]}
          fallback={<Icon name={palette.icon} size={iconSize} color={palette.accent} />}
        />
      )}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.sm,
    backgroundColor: c.white,
  },
  pressed: { opacity: 0.88 },
  picture: { width: '100%', height: '100%' },
});
