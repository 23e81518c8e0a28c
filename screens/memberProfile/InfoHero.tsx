import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '../../api/media';
import type { CommunityPerson } from '../../member-frame/data/people';
import { Heading } from '../../member-frame/kit/Heading';
import { usePictureHeight } from '../../member-frame/kit/metrics';
import { Picture } from '../../platform/Picture';
import { c, radius, space } from '../../theme/tokens';

const PEEK = 4;

/** The member's photo, name and details, with small previews of more photos. */
export function InfoHero({ member }: { member: CommunityPerson }) {
  const { name, age, location, bio, photo, online, gallery } = member;
  const peek = gallery.slice(1, PEEK);
  const more = gallery.length - PEEK;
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
        {peek.map((url, index) => (
          <View key={url}>
            <Picture source={mediaSource(url)} style={styles.square} />
            {more > 0 && index === peek.length - 1 && (
              <View style={[StyleSheet.absoluteFill, styles.more]}>
                <Text style={styles.moreLabel}>{`+${more}`}</Text>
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
const onPhoto = {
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
  name: { ...onPhoto, flexShrink: 1, fontSize: 26, fontWeight: '800' },
  dot: { width: 12, height: 12, borderRadius: 6, backgroundColor: '#2FD47E' },
  text: { ...onPhoto, fontSize: 14, lineHeight: 20 },
});
