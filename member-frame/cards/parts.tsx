/*
 * Provides the outer frame of a card and the picture area inside it. The picture comes from the
 * first source there is: an image of the app, then one from a web address, then the category's
 * icon on its tint. Both components leave further content to the caller through `children`.
 */
import type { ComponentProps, ReactNode } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { MaybeButton } from '@/member-frame/kit/MaybeButton';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { c, radius } from '@/theme/tokens';
import type { EventPalette } from './palettes';

export type CardVariant = 'rail' | 'full';

type CardFrameProps = Omit<ComponentProps<typeof MaybeButton>, 'pressedOpacity'>;

/**
 * The caller's style comes after the card's own and can override it, but the opacity while pressed
 * is the same for every card.
 */
export function CardFrame({ style, ...content }: CardFrameProps) {
  return <MaybeButton {...content} pressedOpacity={0.88} style={[styles.card, style]} />;
}

interface CardPictureProps {
  /**
   * The number that `require` gives for an image in the app. It wins over `photoUrl`.
   */
  photo?: number;
  photoUrl?: string;
  palette: EventPalette;
  height: number;
  iconSize: number;
  /**
   * Rendered after the picture, so anything placed absolutely lies on top of it.
   */
  children?: ReactNode;
}

/** The picture of a card, or the category's icon if there is none. */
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
  picture: { width: '100%', height: '100%' },
});
