/*
 * Draws one gallery photo with its optional caption, a like button with the count, and the
 * optional name beside it. The tile holds no state: a tap only calls onLike, and the heart and the
 * number change when the caller passes an updated photo.
 */
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import type { EventPhoto } from '@/member-frame/data/eventPhotos';
import { pressedState } from '@/member-frame/kit/pressed';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { Touch } from '@/platform/Touch';
import { c, radius, space, type } from '@/theme/tokens';

interface PhotoTileProps {
  photo: EventPhoto;
  /**
   * The picture's height alone; its width is 100% of the parent. Wall passes 1.18 or 0.88 times
   * its column width, so a column of 160 gives about 189 or 141.
   */
  height: number;
  /** The like is being saved. */
  busy: boolean;
  onLike: () => void;
}

export function PhotoTile({ photo, height, busy, onLike }: PhotoTileProps) {
  // Without a caption the picture is still announced, as "Photo", and no text row is drawn.
  const { url, caption, by, likes, likedByMe } = photo;
  // Shared by the heart and the number, so the two can't show different states.
  const ink = likedByMe ? c.red : c.muted;
  return (
    <View style={styles.tile}>
      <Picture
        source={mediaSource(url)}
        accessibilityLabel={caption || 'Photo'}
        style={[styles.photo, { height }]}
      />
      {caption ? (
        <Text numberOfLines={2} style={styles.caption}>
          {caption}
        </Text>
      ) : null}
      <View style={styles.foot}>
        <Touch
          role="button"
          aria-label={likedByMe ? 'Unlike this photo' : 'Like this photo'}
          {...pressedState(likedByMe)}
          disabled={busy}
          hitSlop={8}
          onPress={onLike}
          style={styles.like}
        >
          <Icon name={likedByMe ? 'heart' : 'heart-outline'} size={18} color={ink} />
          <Text style={[styles.likes, { color: ink }]}>{likes}</Text>
        </Touch>
        {by ? (
          <Text numberOfLines={1} style={styles.by}>
            {by}
          </Text>
        ) : null}
      </View>
    </View>
  );
}

/**
 * The name takes the rest of the row with flex 1, so a long one is cut off instead of pushing the
 * like button aside.
 */
const styles = StyleSheet.create({
  tile: { gap: 5, marginBottom: space.md },
  photo: { width: '100%', borderRadius: radius.md },
  caption: { fontSize: 13, lineHeight: 18, color: c.text },
  foot: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  like: { flexDirection: 'row', alignItems: 'center', gap: 4, minHeight: 30 },
  likes: { fontSize: 13, fontWeight: '700' },
  by: { ...type.tiny, flex: 1, textAlign: 'right' },
});
