import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import type { CommunityPerson } from '@/member-frame/data/people';
import { Heading } from '@/member-frame/kit/Heading';
import { usePictureHeight } from '@/member-frame/kit/metrics';
import { Picture } from '@/platform/Picture';
import { c, radius, space } from '@/theme/tokens';

const PREVIEW_COUNT = 4;

/** The member's photo, name and details, with small previews of more photos. */
export function InfoHero({ member }: { member: CommunityPerson }) {
  const { name, age, location, bio, photo, online, gallery } = member;
  const previews = gallery.slice(1, PREVIEW_COUNT);
  const moreCount = gallery.length - PREVIEW_COUNT;
  const height = usePictureHeight(260);
  return (
    <View style={[styles.hero, { height }]}>
      <Picture
        source={mediaSource(photo)}
        style={[StyleSheet.absoluteFill, styles.photo]}
        fallback={<Text style={styles.initial}>{name.trim().charAt(0).toUpperCase() || '?'}</Text>}
      />
      <View style={[StyleSheet.absoluteFill, styles.scrim]} />
      <View aria-hidden style={styles.peek}>
        {previews.map((url, index) => (
          <View key={url}>
            <Picture source={mediaSource(url)} style={styles.square} />
            {moreCount > 0 && index === previews.length - 1 && (
              <View style={[StyleSheet.absoluteFill, styles.more]}>
                <Text style={styles.moreLabel}>{`+${moreCount}`}</Text>
              </View>
            )}
          </View>
        ))}
      </View>
      <View style={styles.words}>
        <View style={styles.line}>
          <Heading numberOfLines={2} style={styles.name}>
            {name}
          </Heading>
          {online && <View style={styles.dot} />}
        </View>
        <Text style={styles.text}>{[age, location].filter(Boolean).join(' • ')}</Text>
        {bio ? <Text numberOfLines={2} style={styles.text}>{`“${bio}”`}</Text> : null}
      </View>
    </View>
  );
}

/** Keeps the text readable on a bright photo. */
const textOnPhoto = {
  color: c.white,
  textShadowColor: 'rgba(0,0,0,0.75)',
  textShadowOffset: { width: 0, height: 1 },
  textShadowRadius: 4,
} as const;

const styles = StyleSheet.create({
  hero: {
    marginTop: -space.lg,
    marginHorizontal: -space.lg,
    justifyContent: 'flex-end',
    overflow: 'hidden',
  },
  photo: { backgroundColor: c.green },
  initial: { marginBottom: 90, fontSize: 96, fontWeight: '800', color: c.white },
  scrim: { backgroundColor: 'rgba(0,0,0,0.45)' },
  peek: {
    position: 'absolute',
    top: space.md,
    right: space.lg,
    flexDirection: 'row',
    gap: 6,
  },
  square: { width: 46, height: 46, borderWidth: 2, borderColor: c.white, borderRadius: radius.sm },
  more: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.sm,
    backgroundColor: 'rgba(0,0,0,0.5)',
  },
  moreLabel: { fontSize: 14, fontWeight: '800', color: c.white },
  words: { gap: 3, padding: space.lg },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  name: { ...textOnPhoto, flexShrink: 1, fontSize: 26, fontWeight: '800' },
  dot: { width: 12, height: 12, borderRadius: 6, backgroundColor: '#2FD47E' },
  text: { ...textOnPhoto, fontSize: 14, lineHeight: 20 },
});
