import { Pressable, StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import type { CommunityPerson } from '@/member-frame/data/people';
import { PhotoButton } from '@/member-frame/kit/PhotoButton';
import { Picture } from '@/platform/Picture';
import { c, radius, space } from '@/theme/tokens';

interface HeroProps {
  member: CommunityPerson;
  photos: readonly string[];
  shownIndex: number;
  onOpen: () => void;
  onBack: () => void;
  onMore: () => void;
}

/** The large photo at the top, which opens the gallery. */
export function Hero({ member, photos, shownIndex, onOpen, onBack, onMore }: HeroProps) {
  const { name, online, gallery } = member;
  return (
    <View>
      <Pressable role="button" aria-label={`Open ${name}'s photos`} onPress={onOpen}>
        <Picture
          source={mediaSource(photos[shownIndex])}
          style={styles.photo}
          fallback={
            <Text style={styles.initial}>{name.trim().charAt(0).toUpperCase() || '?'}</Text>
          }
        />
      </Pressable>
      <View style={[styles.line, styles.top]}>
        <PhotoButton icon="arrow-back" label="Go back" onPress={onBack} />
        <PhotoButton icon="ellipsis-horizontal" label="More options" onPress={onMore} />
      </View>
      <View style={[styles.line, styles.bottom]}>
        {typeof online === 'boolean' && (
          <View style={styles.pill}>
            <View style={[styles.dot, online && styles.online]} />
            <Text style={styles.pillLabel}>{online ? 'Online now' : 'Offline'}</Text>
          </View>
        )}
        {gallery.length > 0 && (
          <View style={[styles.pill, styles.counter]}>
            <Text style={styles.pillLabel}>{`${shownIndex + 1}/${gallery.length}`}</Text>
          </View>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  photo: { width: '100%', maxHeight: 400, aspectRatio: 213 / 190, backgroundColor: c.greenSoft },
  initial: { fontSize: 96, fontWeight: '800', color: c.green },
  line: {
    position: 'absolute',
    right: space.md,
    left: space.md,
    flexDirection: 'row',
    justifyContent: 'space-between',
    pointerEvents: 'box-none',
  },
  top: { top: 8 },
  bottom: { bottom: 10 },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 11,
    paddingVertical: 6,
    borderRadius: radius.pill,
    backgroundColor: 'rgba(0,0,0,0.55)',
  },
  counter: { marginLeft: 'auto' },
  pillLabel: { fontSize: 12, fontWeight: '700', color: c.white },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: '#B9C0CA' },
  online: { backgroundColor: '#2FD47E' },
});
