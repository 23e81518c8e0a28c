/*
 * Loads one creator's profile and shows it as the header above a two-column list of that creator's
 * clips. `readCreator` fetches and checks the reply, and `useLocalCopy` gives the screen a copy
 * that can change right after a follow. Such a change travels from the follow button through
 * `onFollowed` to `setFollowing`, and comes back to `Head` as a new `creator`. Pressing a tile
 * passes the whole clip on to the clip's own screen, so each clip must carry a user id by then.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { flag, listOf, numberFrom, recordOf, textFrom } from '@/api/fields';
import { mediaSource } from '@/api/media';
import { FollowButton } from '@/member-frame/cards/FollowButton';
import { type Clip, shortCount, toClip } from '@/member-frame/data/clips';
import { Heading, Row } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import { List } from '@/member-frame/kit/List';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { LetterDisc } from '@/member-frame/kit/mint/LetterDisc';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { Tabs } from '@/member-frame/kit/Tabs';
import { useCached } from '@/member-frame/kit/useCached';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { coverChip } from '@/screens/studio/cards/WideCover';
import { colors } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { toNumericId } from '@/utils/json';
import { refusalOf } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import type { StudioParams } from '@/utils/routes/studio';

/**
 * Maps the reply's field names to those used on this screen. A reply without an id, such as `{}`,
 * comes out with a falsy `id`, and `readCreator` relies on that to reject it.
 */
const toCreator = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  code: textFrom('referral_code'),
  tier: textFrom('tier', 'Rookie'),
  followingCount: numberFrom('following_count'),
  followerCount: numberFrom('follower_count'),
  likeCount: numberFrom('likes'),
  taskers: numberFrom('taskers'),
  isSelf: flag('is_self'),
  isFollowing: flag('is_following'),
  clips: listOf('clips', toClip),
});

/**
 * Derived from the mapper, so a field added there is part of the type without a second edit.
 */
type Creator = ReturnType<typeof toCreator>;

/** Returns a creator's profile. Without an id, it is the member's own. */
async function readCreator(userId: number): Promise<Creator> {
  // Zero is falsy, so it sends no `user_id` at all rather than `user_id: 0`.
  const reply = await api.read('/api/studio/creator-profile', userId ? { user_id: userId } : {});
  const creator = toCreator(reply);
  // Both a refusal and a reply without an id become a load error. Otherwise, `{}` would be shown
  // as a creator without a name, with a button to follow nobody.
  if (refusalOf(reply) !== undefined || !creator.id) throw new Error('Profile not found');
  // Without a `user_id`, the player would take the clip for the member's own.
  const clips = creator.clips.map((clip) => ({ ...clip, user_id: clip.user_id || creator.id }));
  // A clip that already names its user keeps that id, and a missing or zero one is replaced. Clip
  // 3 of creator 9 leaves here with `user_id: 9`.
  return { ...creator, clips };
}

interface Props extends Pick<ScreenProps, 'onNavigate' | 'onBack'> {
  params: StudioParams['studio-public-profile'];
}

/** A creator as others see them, with their clips. */
export default function PublicProfileScreen({ params, onNavigate: go, onBack }: Props) {
  // A result of 0 leads to the member's own profile, see `readCreator`.
  const userId = toNumericId(params.userId);
  // The name 'creator' is the same for every profile, so `userId` is listed as well to tell them
  // apart.
  const load = useCached('creator', () => readCreator(userId), [userId]);
  // Empty until the profile has loaded, hence the checks on `creator` below. With them, a failed
  // load shows neither a name nor a follow button.
  const [creator, changeCreator] = useLocalCopy(load.data);
  // Changes the flag and the count together, without loading the profile again: 41 followers
  // become 42 after a follow, and 41 again after an unfollow. It must be called once for each real
  // change, since a second call with the same value would count again. An empty copy stays empty.
  const setFollowing = (isFollowing: boolean) =>
    changeCreator(
      (previous) =>
        previous && {
          ...previous,
          isFollowing,
          followerCount: previous.followerCount + (isFollowing ? 1 : -1),
        },
    );
  return (
    <MintPage onBack={onBack} backLabel="‹ Back" scroll={false}>
      <List
        load={load}
        failure={{ text: toMemberText(load.error) }}
        rows={creator?.clips}
        keyOf={({ id }) => id}
        columns={2}
        header={creator && <Head creator={creator} onFollowed={setFollowing} />}
        empty={{ icon: 'camera-outline', title: 'No clips yet' }}
      >
        {(clip) => <ClipTile clip={clip} onPress={() => go('studio-clip', { clip })} />}
      </List>
    </MintPage>
  );
}

interface HeadProps {
  creator: Creator;
  /**
   * Gets the new state rather than a signal to toggle, and the sign of the count's change depends
   * on it.
   */
  onFollowed: (isFollowing: boolean) => void;
}

/**
 * Keeps no copy of the follow state. The button shows what the parent's `creator` says, so the
 * button and the follower count can't disagree. Members get no follow button on their own profile.
 */
function Head({ creator, onFollowed }: HeadProps) {
  const { id, name, code, tier, isSelf, isFollowing } = creator;
  const [tab, setTab] = useState<'clips' | 'liked'>('clips');
  return (
    <>
      <Row style={styles.head}>
        <LetterDisc name={name || 'U'} color={colors.greenVal} size={72} />
        <View style={styles.words}>
          <Heading level={1} style={styles.code}>
            {code}
          </Heading>
          <StatusPill dot={false} tone="good" label={tier} />
          <Text style={styles.text}>{`ID: brv/${code}`}</Text>
        </View>
      </Row>
      <Figures
        figures={[
          { label: 'Following', value: shortCount(creator.followingCount) },
          { label: 'Followers', value: shortCount(creator.followerCount) },
          { label: 'Likes', value: shortCount(creator.likeCount) },
          { label: 'Taskers', value: creator.taskers, color: colors.greenVal },
        ]}
      />
      <Text style={styles.text}>Brivano creator — real plays, payouts. 💰</Text>
      <Text style={styles.text}>
        Play smart, get paid. Code <Text style={styles.strong}>{code}</Text>.
      </Text>
      {!isSelf && (
        <FollowButton
          userId={id}
          name={code}
          isFollowing={isFollowing}
          onChanged={onFollowed}
          style={styles.follow}
        />
      )}
      <View style={styles.tabs}>
        <Tabs
          value={tab}
          onChange={setTab}
          options={[
            { key: 'clips', label: 'Clips' },
            { key: 'liked', label: 'Liked' },
          ]}
        />
      </View>
    </>
  );
}

/**
 * The title is the topic, then the caption, then 'Clip'. A clip that only has the caption 'My
 * shop' is therefore titled 'My shop'.
 */
function ClipTile({ clip, onPress }: { clip: Clip; onPress: () => void }) {
  const title = clip.topic_name || clip.caption || 'Clip';
  // Shared by the label and the chip on the cover, so that both give the same number.
  const views = shortCount(clip.views);
  return (
    <Pressable
      role="button"
      aria-label={`${title}, ${views} views`}
      onPress={onPress}
      style={({ pressed }) => pressed && styles.pressed}
    >
      <Picture source={mediaSource(clip.cover_url)} style={styles.cover} />
      <View style={styles.sign}>
        <Icon name="play-circle" size={40} color="rgba(255,255,255,0.92)" />
      </View>
      <Text style={[coverChip, styles.views]}>{`▶ ${views}`}</Text>
      <Text numberOfLines={1} style={styles.title}>
        {title}
      </Text>
    </Pressable>
  );
}

/**
 * `sign` repeats the 3:4 shape of `cover`, which centres the play icon on the picture instead of
 * on the whole tile with its title. Change both ratios together.
 */
const styles = StyleSheet.create({
  head: { gap: 14, marginBottom: space.lg },
  words: { flex: 1, gap: 4 },
  code: { fontSize: 21, fontWeight: '800', color: colors.text1 },
  text: { fontSize: 14, lineHeight: 21, color: colors.text2 },
  strong: { fontWeight: '800', color: colors.greenVal },
  follow: { marginTop: space.md },
  tabs: { marginTop: space.lg },
  pressed: { opacity: 0.75 },
  cover: { width: '100%', aspectRatio: 3 / 4, borderRadius: radius.md, backgroundColor: '#10291C' },
  sign: {
    position: 'absolute',
    top: 0,
    right: 0,
    left: 0,
    aspectRatio: 3 / 4,
    alignItems: 'center',
    justifyContent: 'center',
  },
  views: { top: 8, left: 8 },
  title: {
    marginTop: 6,
    marginBottom: space.md,
    fontSize: 14,
    fontWeight: '600',
    color: colors.text1,
  },
});
