/*
 * Shows the community feed of the hub with filter chips, likes and follow buttons. Two versions of
 * the clips work together: the loaded ones decide which cards appear and in what order, and the
 * current ones supply what a card displays. Likes and follows are written to the current version
 * alone, so a tap updates a card without moving or removing it.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { FollowButton } from '@/member-frame/cards/FollowButton';
import { type Clip, setLiked } from '@/member-frame/data/clips';
import { Card, Heading } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { Loaded } from '@/member-frame/kit/Loaded';
import { LetterDisc } from '@/member-frame/kit/mint/LetterDisc';
import { pressedState } from '@/member-frame/kit/pressed';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useAction } from '@/member-frame/kit/useAction';
import { dayOf } from '@/screens/studio/cards/dayOf';
import { coverChip, WideCover } from '@/screens/studio/cards/WideCover';
import { colors, mintType } from '@/theme/colors';
import { radius } from '@/theme/tokens';
import { formatWhole } from '@/utils/currency';
import { EmptyCard } from './pieces';
import type { FeedFilter, ViewProps } from './views';

/**
 * The chips in display order. The keys must match the cases that clipsFor tells apart.
 */
const FILTERS: { key: FeedFilter; label: string }[] = [
  { key: 'newest', label: 'Newest' },
  { key: 'top', label: 'Top this week' },
  { key: 'following', label: 'Following' },
];

/** Filters the clips as they were loaded, so that no card disappears when the member taps it. */
export function clipsFor(filter: FeedFilter, clips: readonly Clip[]): readonly Clip[] {
  // Which clips count as top is decided by the is_top flag on the clip; this code only orders
  // them.
  if (filter === 'top') {
    // filter returns a new array, so the in-place sort leaves the loaded feed in its own order.
    // Likes of 5, 9 and 7 come out as 9, 7, 5, and clips with equal likes keep their loaded order.
    return clips.filter(({ is_top }) => is_top).sort((a, b) => b.likes - a.likes);
  }
  // Returns the loaded array itself, with no sorting here: 'newest' relies on the order in which
  // the feed arrived.
  if (filter === 'newest') return clips;
  // The remaining case, 'following', keeps the member's own clips next to those of followed
  // creators.
  return clips.filter(({ is_following, is_mine }) => is_following || is_mine);
}

export default function FeedView({ hub, selection, onChoose }: ViewProps) {
  // The pair holds the editable copy of the feed and its setter. The default covers the time when
  // the copy is still undefined.
  const [currentClips = [], change] = hub.currentFeed;
  // Takes a predicate instead of an id because the two uses differ in reach. A like changes the
  // one clip with that id, but a follow must change all clips of the same user_id, or another card
  // of that creator would still offer to follow them.
  const updateClips = (isMatch: (clip: Clip) => boolean, changes: Partial<Clip>) =>
    change((previous) => previous?.map((clip) => (isMatch(clip) ? { ...clip, ...changes } : clip)));
  return (
    <>
      <Chips
        value={selection.feed}
        options={FILTERS}
        onChange={(filter) => onChoose({ feed: filter })}
      />
      <Loaded load={hub.feed} failure="Could not load the feed.">
        {(clips) => {
          // Filters the loaded clips, then looks up the current version of each one by id.
          // Example: under 'Following', unfollowing a creator sets is_following to false in the
          // copy, but the loaded clip still says true, so the card stays and just its button
          // changes. Filtering the copy would make the card vanish under the member's finger.
          const matches = clipsFor(selection.feed, clips);
          // Reached for an empty feed and also for a filter that matches nothing, such as
          // 'Following' before the member follows someone.
          if (matches.length === 0) return <EmptyCard text="No feed content yet." />;
          return matches.map((clip) => (
            <FeedCard
              key={clip.id}
              clip={currentClips.find(({ id }) => id === clip.id) ?? clip}
              onLiked={(like) => updateClips(({ id }) => id === clip.id, like)}
              onFollowed={(is_following) =>
                updateClips(({ user_id }) => user_id === clip.user_id, { is_following })
              }
            />
          ));
        }}
      </Loaded>
      <Card>
        <Heading style={styles.title}>What gets a clip into the feed</Heading>
        <Text style={styles.text}>
          Clips are reviewed before they appear. Your code has to be readable on screen, the audio
          has to be yours, and anything promising guaranteed winnings is rejected -- that claim is
          not true and it is not something we will carry.
        </Text>
      </Card>
    </>
  );
}

interface FeedCardProps {
  clip: Clip;
  onLiked: (like: Pick<Clip, 'liked' | 'likes'>) => void;
  onFollowed: (isFollowing: boolean) => void;
}

/**
 * One card of the feed. The corner next to the name shows "Your clip" on the member's own clip, a
 * follow button if the user id is above 0, and otherwise nothing, since there is no user to
 * follow.
 */
function FeedCard({ clip, onLiked, onFollowed }: FeedCardProps) {
  const { creator_name, is_mine, user_id, liked, likes, tier, description, kind } = clip;
  const name = creator_name || 'Creator';
  // The ready-made text in `when` wins, and the day of the creation date is used if that is empty.
  // If both come out empty, the line is left out.
  const timeText = clip.when || dayOf(clip.create_date);
  // Serves as both the visible text and the spoken name of the like button, so the two cannot
  // drift apart: "12 likes" becomes "13 liked" after a like.
  const label = `${formatWhole(likes)} ${liked ? 'liked' : 'likes'}`;
  // Reports the like only after setLiked has resolved with the new state and count. On a failure
  // onLiked is skipped and the button keeps its old look.
  const liking = useAction(async () => onLiked(await setLiked(clip, !liked)), { alert: 'Error' });
  return (
    <Card>
      <View style={styles.head}>
        <LetterDisc
          name={creator_name || 'U'}
          symbol={clip.initials}
          color={is_mine ? colors.greenVal : colors.text2}
        />
        <View style={styles.words}>
          <View style={styles.line}>
            <Text numberOfLines={2} style={styles.name}>
              {name}
            </Text>
            {tier !== '' && (
              <StatusPill
                dot={false}
                tone={tier === 'Gold' ? 'warn' : 'good'}
                label={tier.toUpperCase()}
              />
            )}
          </View>
          {timeText !== '' && <Text style={styles.small}>{timeText}</Text>}
        </View>
        {is_mine ? (
          <StatusPill dot={false} tone="good" label="Your clip" />
        ) : (
          user_id > 0 && (
            <FollowButton
              userId={user_id}
              name={name}
              isFollowing={clip.is_following}
              onChanged={onFollowed}
            />
          )
        )}
      </View>
      <View style={styles.area}>
        <WideCover
          clip={clip}
          fallback={<Text style={styles.text}>{clip.slot || 'Clip placeholder'}</Text>}
        >
          {kind !== '' && <Text style={[coverChip, styles.kind]}>{kind.toUpperCase()}</Text>}
        </WideCover>
      </View>
      <Text style={styles.title}>{clip.topic_name || clip.caption || 'Clip'}</Text>
      {description !== '' && (
        <Text numberOfLines={2} style={styles.text}>
          {description}
        </Text>
      )}
      <View style={styles.actions}>
        <Pressable
          role="button"
          aria-label={label}
          {...pressedState(liked)}
          aria-busy={liking.busy}
          disabled={liking.busy}
          onPress={() => liking.run()}
          style={[styles.like, liked && styles.liked, liking.busy && styles.busy]}
        >
          <Text style={[styles.strong, liked && styles.likedText]}>{label}</Text>
        </Pressable>
        <Text style={[styles.small, styles.words]}>{`${fmtNum(clip.views)} views`}</Text>
        {clip.referral_code !== '' && (
          <Text style={styles.small}>
            Code <Text style={styles.code}>{clip.referral_code}</Text>
          </Text>
        )}
      </View>
    </Card>
  );
}

/** Returns "999", "1.5k" or "2k". */
export const fmtNum = (count: number): string =>
  count < 1_000 ? String(count) : `${(count / 1_000).toFixed(1).replace(/\.0$/, '')}k`;

/**
 * `words` takes the free width in the head and also, on the view count, pushes the referral code
 * to the end of the actions row. minWidth 0 lets long text shrink instead of widening the row.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  words: { flex: 1, minWidth: 0 },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 6 },
  name: { flexShrink: 1, fontSize: 15, fontWeight: '800', color: colors.text1 },
  small: { fontSize: 13, color: colors.text2 },
  area: { marginVertical: 12 },
  kind: { top: 8, left: 8 },
  title: { marginBottom: 4, fontSize: 16, fontWeight: '800', color: colors.text1 },
  text: mintType.body,
  actions: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12, marginTop: 10 },
  like: {
    minHeight: 40,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.pill,
  },
  liked: { borderColor: colors.greenBorder, backgroundColor: colors.greenBg },
  busy: { opacity: 0.5 },
  strong: { fontSize: 14, fontWeight: '700', color: colors.text1 },
  likedText: { color: colors.greenVal },
  code: { fontWeight: '800', color: colors.greenVal },
});
