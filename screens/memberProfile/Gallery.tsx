/*
 * Shows one photo of a member across the whole page, with the controls and a card about the member
 * on top. `useMember` loads the member from the route's id, and the gate stands in until that has
 * worked. The chosen photo is the page's own state: the route gives the first one, and the arrows
 * and the strip change it. On each render the choice is limited to the photos there are, and the
 * picture, the counter and the strip use the limited number.
 */
import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { nameAndAge } from '@/member-frame/data/people';
import { Gate } from '@/member-frame/kit/Gate';
import { Heading } from '@/member-frame/kit/Heading';
import { useIsLow } from '@/member-frame/kit/metrics';
import { PhotoButton } from '@/member-frame/kit/PhotoButton';
import { pressedState } from '@/member-frame/kit/pressed';
import { Icon, type IconName } from '@/platform/Icon';
import { LiveRegionText } from '@/platform/LiveRegion';
import { Picture } from '@/platform/Picture';
import { useMark } from '@/services/marks';
import { c, radius, space } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { Chips } from './Chips';
import { PhotoStrip } from './PhotoStrip';
import { photosOf, useMember } from './useMember';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack' | 'params'>;

/** A member's photos, one at a time. */
export default function CommunityGallery({ params, onNavigate, onBack }: Props) {
  const { member, error, retry, openingChat, togglingFollow } = useMember(params, onNavigate);
  // Decides whether the card offers Message and Follow. The photos of a blocked member can still
  // be paged through.
  const isBlocked = useMark('blocked', Number(params.id));
  // In a low window, the arrows would cover the Back button.
  const isLow = useIsLow();
  // The index from the route may be missing or no number, which gives 0. 2.7 becomes 2, and −3
  // becomes 0. It can still be too high, as the number of photos isn't known yet. It counts for
  // the first render only, so a later change of the param doesn't move the page.
  const [chosenIndex, setChosenIndex] = useState(
    Math.max(0, Math.trunc(Number(params.index)) || 0),
  );
  // All hooks have to stay above this return, or their order would change once the member is
  // there. An error wins over a member, and with neither the gate gets no error to show.
  if (error || !member) return <Gate error={error} onRetry={retry} onBack={onBack} dark />;

  // Follow runs with `false` on this page, so the button isn't changed ahead of the server's
  // answer as it is in the profile's bar.
  const { id, name, username, location, isFollowing } = member;
  const photos = photosOf(member);
  const count = photos.length;
  // With 4 photos, a choice of 9 shows the last one, index 3. Without photos, `count - 1` is −1
  // and the outer `max` makes it 0, where there is no source and the initial is there as the
  // fallback.
  const index = Math.max(0, Math.min(chosenIndex, count - 1));
  // Goes round at both ends: with 4 photos, back from 0 is (0 − 1 + 4) % 4 = 3, and on from 3 is 8
  // % 4 = 0. Adding `count` matters, as −1 % 4 stays −1 in JavaScript. Without photos the result
  // would be NaN, but the arrows are shown only if there are at least two. It starts from the
  // limited index, so a choice that was too high doesn't make a tap go unnoticed.
  const moveBy = (steps: number) => setChosenIndex((index + steps + count) % count);
  // Later elements lie on top of earlier ones: the photo, then the scrim that darkens it, then the
  // controls. The scrim takes no touches. The card shows the first four interests and doesn't say
  // how many more there are.
  return (
    <View style={styles.page}>
      <Picture
        source={mediaSource(photos[index])}
        accessibilityLabel={`${name}'s photo ${index + 1}`}
        style={[StyleSheet.absoluteFill, styles.photo]}
        fallback={<Text style={styles.initial}>{name.trim().charAt(0).toUpperCase() || '?'}</Text>}
      />
      <View style={[StyleSheet.absoluteFill, styles.scrim]} />
      <View style={[styles.top, isLow && styles.beside]}>
        <PhotoButton icon="arrow-back" label="Go back" onPress={onBack} />
        {count > 1 && (
          <LiveRegionText style={styles.counter}>{`${index + 1} / ${count}`}</LiveRegionText>
        )}
      </View>
      {count > 1 && (
        <View style={[styles.arrows, isLow && styles.atTop]}>
          <PhotoButton icon="chevron-back" label="Previous photo" onPress={() => moveBy(-1)} />
          <PhotoButton icon="chevron-forward" label="Next photo" onPress={() => moveBy(1)} />
        </View>
      )}
      <ScrollView style={styles.bottom} contentContainerStyle={styles.lines}>
        {location ? (
          <View style={styles.place}>
            <Icon name="location" size={14} color={c.white} />
            <Text numberOfLines={1} style={styles.placeName}>
              {location}
            </Text>
          </View>
        ) : null}
        <PhotoStrip photos={photos} shownIndex={index} onChoose={setChosenIndex} />
        <View style={styles.card}>
          <View style={styles.person}>
            <View style={styles.words}>
              <View style={styles.line}>
                <Heading level={1} numberOfLines={2} style={styles.name}>
                  {nameAndAge(member)}
                </Heading>
                {member.verified && <Icon name="checkmark-circle" size={17} color={c.green} />}
              </View>
              {username ? (
                <Text numberOfLines={1} style={styles.username}>
                  {username}
                </Text>
              ) : null}
            </View>
            {!isBlocked && (
              <>
                <Pressable
                  role="button"
                  aria-label={`Message ${name}`}
                  onPress={() => void openingChat.run()}
                  style={styles.message}
                >
                  <Icon name="chatbubble-ellipses" size={17} color={c.white} />
                  <Text style={styles.messageLabel}>Message</Text>
                </Pressable>
                <Pressable
                  role="button"
                  aria-label={`${isFollowing ? 'Unfollow' : 'Follow'} ${name}`}
                  {...pressedState(isFollowing)}
                  onPress={() => void togglingFollow.run(false)}
                  style={[styles.follow, isFollowing && styles.following]}
                >
                  <Icon
                    name={isFollowing ? 'checkmark' : 'person-add'}
                    size={19}
                    color={isFollowing ? c.green : c.text}
                  />
                </Pressable>
              </>
            )}
          </View>
          <Chips labels={member.interests.slice(0, 4)} />
          <Tabs onLeave={() => onNavigate('community-member', { id })} />
        </View>
      </ScrollView>
    </View>
  );
}

/**
 * `Tabs` finds the current tab by the label "Photos", so that text must be changed in both places.
 */
const TABS: { label: string; icon: IconName }[] = [
  { label: 'Profile', icon: 'person-outline' },
  { label: 'Photos', icon: 'images' },
  { label: 'Interests', icon: 'heart-outline' },
  { label: 'Badges', icon: 'ribbon-outline' },
];

/** All tabs except the photos open the member's page. */
function Tabs({ onLeave }: { onLeave: () => void }) {
  // The three other tabs share one handler, which gets no hint of the tab that was pressed. The
  // member's page therefore opens in the same way for each.
  return (
    <View role="tablist" style={styles.tabs}>
      {TABS.map(({ label, icon }) => {
        const isCurrent = label === 'Photos';
        // The current tab has no handler, so pressing it does nothing. Its mark is drawn on the
        // other tabs too, without a colour, so that icons and labels stay at the same height.
        return (
          <Pressable
            key={label}
            role="tab"
            aria-selected={isCurrent}
            onPress={isCurrent ? undefined : onLeave}
            style={styles.tab}
          >
            <Icon name={icon} size={20} color={isCurrent ? c.green : c.muted} />
            <Text numberOfLines={1} style={[styles.tabLabel, isCurrent && styles.here]}>
              {label}
            </Text>
            <View style={[styles.mark, isCurrent && styles.marked]} />
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * The column is laid out from both ends: `marginTop: 'auto'` pushes the bottom part down, and the
 * arrows fill the space above it up to half the page. Their container is mostly empty, so
 * `box-none` lets touches between the buttons through. In a low window, `beside` puts the counter
 * next to the Back button and `atTop` moves the arrows to the other corner. Both override the
 * style before them in the array, so that order matters.
 */
const styles = StyleSheet.create({
  page: { flex: 1, overflow: 'hidden', backgroundColor: '#0B0D0C' },
  photo: { backgroundColor: '#0B0D0C' },
  initial: { fontSize: 120, fontWeight: '800', color: c.white },
  scrim: { backgroundColor: 'rgba(0,0,0,0.3)', pointerEvents: 'none' },
  top: { position: 'absolute', top: 8, left: space.md, gap: 26 },
  beside: { position: 'relative', flexDirection: 'row', alignItems: 'center', gap: space.md },
  counter: { fontSize: 15, fontWeight: '700', color: c.white },
  arrows: {
    // In the middle of the page if there is room, or else just above the bottom part.
    flex: 1,
    maxHeight: '50%',
    flexDirection: 'row',
    alignItems: 'flex-end',
    justifyContent: 'space-between',
    paddingHorizontal: space.md,
    pointerEvents: 'box-none',
  },
  atTop: { position: 'absolute', top: 8, right: 0, gap: space.md },
  bottom: { flexGrow: 0, marginTop: 'auto' },
  lines: { paddingTop: 10, gap: 10 },
  place: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: 5,
    maxWidth: '90%',
    marginLeft: space.lg,
    paddingHorizontal: 11,
    paddingVertical: 6,
    borderRadius: radius.pill,
    backgroundColor: 'rgba(0,0,0,0.55)',
  },
  placeName: { flexShrink: 1, fontSize: 12.5, fontWeight: '700', color: c.white },
  card: {
    gap: 12,
    paddingTop: space.md,
    paddingHorizontal: space.lg,
    paddingBottom: 10,
    borderTopLeftRadius: radius.lg,
    borderTopRightRadius: radius.lg,
    backgroundColor: c.white,
  },
  person: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  words: { flex: 1 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  name: { flexShrink: 1, fontSize: 18, lineHeight: 22, fontWeight: '800', color: c.text },
  username: { fontSize: 13, color: c.muted },
  message: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 44,
    paddingHorizontal: 14,
    borderRadius: radius.pill,
    backgroundColor: c.green,
  },
  messageLabel: { fontSize: 14, fontWeight: '700', color: c.white },
  follow: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
    backgroundColor: c.chip,
  },
  following: { backgroundColor: c.greenSoft },
  tabs: { flexDirection: 'row' },
  tab: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 3, minHeight: 48 },
  tabLabel: { fontSize: 12, color: c.muted },
  here: { fontWeight: '800', color: c.green },
  mark: { width: 22, height: 3, borderRadius: 2 },
  marked: { backgroundColor: c.green },
});
