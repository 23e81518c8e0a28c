/*
 * Draws interests as wide banners that snap into place, with a row of dots that marks the current
 * one. `Banners` derives the snap distance, the current dot and the banner width from the same
 * step, so these must change together. It looks up a person with the interest to supply each
 * picture, and a press on a banner's button reports the interest's label to the caller.
 */
import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import type { CommunityInterest } from '@/member-frame/data/interests';
import type { CommunityPerson } from '@/member-frame/data/people';
import { useMetrics } from '@/member-frame/kit/metrics';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { c, colorNamed, radius } from '@/theme/tokens';

interface BannersProps {
  interests: CommunityInterest[];
  /** The people whose photos are shown on the banners. */
  people: CommunityPerson[];
  /**
   * Receives the interest's label, not its ID.
   */
  onChoose: (label: string) => void;
}

/** Shows a large picture for each interest, in a row that scrolls sideways. */
export function Banners({ interests, people, onChoose }: BannersProps) {
  // The negative margin below widens the row by a gutter on both sides, and the equal padding
  // brings the first banner back into line, so banners can scroll through the gutters.
  const { width, gutter, gap } = useMetrics();
  // Found by rounding the scroll offset divided by the step, so the dot changes halfway between
  // two banners. With a step of 370, an offset of 184 gives 0 and 186 gives 1.
  const [currentIndex, setCurrentIndex] = useState(0);
  // The distance from the start of one banner to the start of the next. A width of 390, a gutter
  // of 16 and a gap of 12 give 390 - 32 + 12 = 370, and each banner is 370 - 12 = 358 wide.
  const bannerStep = width - 2 * gutter + gap;
  // Must stay below the hooks, because React needs them to run in the same order when the list
  // changes from empty to filled.
  if (interests.length === 0) return null;
  return (
    <View>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        snapToInterval={bannerStep}
        decelerationRate="fast"
        scrollEventThrottle={100}
        onScroll={({ nativeEvent }) =>
          setCurrentIndex(Math.round(nativeEvent.contentOffset.x / bannerStep))
        }
        style={{ marginHorizontal: -gutter }}
        contentContainerStyle={{ gap, paddingHorizontal: gutter }}
      >
        {interests.map((interest) => (
          <Banner
            key={interest.id}
            interest={interest}
            person={people.find((one) => one.interests.includes(interest.label))}
            width={bannerStep - gap}
            onPress={() => onChoose(interest.label)}
          />
        ))}
      </ScrollView>
      <View aria-hidden style={styles.dots}>
        {interests.map(({ id }, index) => (
          <View key={id} style={[styles.dot, index === currentIndex && styles.current]} />
        ))}
      </View>
    </View>
  );
}

interface BannerProps {
  interest: CommunityInterest;
  /**
   * Undefined if none of the given people has the interest.
   */
  person: CommunityPerson | undefined;
  width: number;
  onPress: () => void;
}

/**
 * The order of the children matters: the picture and the dark layer fill the banner, and the texts
 * that follow are drawn on top. An interest without a known tint gets the soft green behind its
 * picture, and `trim` removes the space that an empty emoji would leave. Only the button reacts to
 * presses, not the whole banner.
 */
function Banner({ interest, person, width, onPress }: BannerProps) {
  const { label, emoji, tint, members } = interest;
  return (
    <View style={[styles.banner, { width }]}>
      <Picture
        // A profile picture is mostly a face, which would be huge here.
        source={mediaSource(person?.gallery[0] || person?.photo)}
        style={[styles.cover, { backgroundColor: colorNamed(tint) ?? c.greenSoft }]}
      />
      <View style={styles.scrim} />
      <Text numberOfLines={1} style={styles.kind}>
        {`${emoji} ${label.toUpperCase()}`.trim()}
      </Text>
      <Text numberOfLines={3} style={styles.title}>
        Find your{'\n'}
        {label} people
      </Text>
      <Text style={styles.count}>
        {members === 1
          ? '1 member shares this interest.'
          : `${members} members share this interest.`}
      </Text>
      <Pressable
        role="button"
        aria-label={`See the ${label} members`}
        onPress={onPress}
        style={({ pressed }) => [styles.button, pressed && styles.pressed]}
      >
        <Text style={styles.buttonLabel}>See members</Text>
        <Icon name="arrow-forward" size={15} color={c.greenDark} />
      </Pressable>
    </View>
  );
}

/**
 * `overflow` cuts the picture to the rounded corners, and the automatic margin moves the button to
 * the bottom when the texts don't fill the minimum height.
 */
const styles = StyleSheet.create({
  banner: { minHeight: 210, padding: 18, borderRadius: 18, overflow: 'hidden' },
  cover: { position: 'absolute', inset: 0 },
  scrim: { position: 'absolute', inset: 0, backgroundColor: 'rgba(0,56,35,0.68)' },
  kind: { fontSize: 12, fontWeight: '700', letterSpacing: 0.6, color: c.white },
  title: { marginTop: 8, fontSize: 25, lineHeight: 30, fontWeight: '800', color: c.white },
  count: { marginTop: 6, marginBottom: 14, fontSize: 13.5, color: c.white },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: 6,
    minHeight: 44,
    marginTop: 'auto',
    paddingHorizontal: 18,
    borderRadius: radius.pill,
    backgroundColor: c.white,
  },
  pressed: { opacity: 0.85 },
  buttonLabel: { fontSize: 14, fontWeight: '700', color: c.greenDark },
  dots: { flexDirection: 'row', justifyContent: 'center', gap: 6, marginTop: 10 },
  dot: { width: 7, height: 7, borderRadius: 4, backgroundColor: c.tintGrey },
  current: { width: 20, backgroundColor: c.green },
});
