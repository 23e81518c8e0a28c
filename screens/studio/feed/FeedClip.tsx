/*
 * Draws one clip of the creator feed, with its creator, cover, caption, code and a row of actions.
 * The card holds no like state of its own: it sends the change, then hands the answer to the
 * parent, which passes a new clip back down. Playing is offered if the clip has a video URL, and
 * sharing builds a message around the creator's referral code.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { type Clip, setLiked } from '@/member-frame/data/clips';
import { inviteLink } from '@/member-frame/data/shareLinks';
import { Card } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { MaybeButton } from '@/member-frame/kit/MaybeButton';
import { LetterDisc } from '@/member-frame/kit/mint/LetterDisc';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { offerToShare } from '@/member-frame/kit/share';
import { useAction } from '@/member-frame/kit/useAction';
import { Icon } from '@/platform/Icon';
import { WideCover } from '@/screens/studio/cards/WideCover';
import { colors, mintType } from '@/theme/colors';
import { formatWhole } from '@/utils/currency';

/**
 * Tiers whose pill gets the 'warn' tone. The match is exact and case-sensitive, so 'Boss' is
 * included while 'boss' would get 'good', as the 'Rookie' fallback does.
 */
const HIGH_TIERS: readonly string[] = ['Boss', 'Legend'];

interface FeedClipProps {
  clip: Clip;
  /**
   * Receives just the two like fields, ready to be merged into the parent's copy of the clip.
   */
  onLiked: (like: Pick<Clip, 'liked' | 'likes'>) => void;
  onOpen: () => void;
}

export function FeedClip({ clip, onLiked, onOpen }: FeedClipProps) {
  const { video_url, caption, referral_code, liked, likes, views } = clip;
  // `||` rather than `??`, because an empty name must fall back too. The same goes for the tier
  // and the topic below.
  const name = clip.creator_name || 'Creator';
  const tier = clip.tier || 'Rookie';
  // Dropping empty parts before joining avoids a dangling separator. No topic and a time of "2h"
  // give "Free record · 2h"; without a time it is just "Free record".
  const description = [clip.topic || 'Free record', clip.time_ago].filter(Boolean).join(' · ');
  // Asks for the opposite of the state on screen and waits for the answer before reporting it. If
  // setLiked rejects, onLiked is not called, so the heart and count stay as they were. The Like
  // action is disabled while this is busy, which keeps a second tap from sending the same change
  // again.
  const liking = useAction(async () => onLiked(await setLiked(clip, !liked)));
  return (
    <Card>
      <View style={styles.head}>
        <LetterDisc name={name} symbol="👤" color={colors.greenBg} />
        <View style={styles.words}>
          <Text numberOfLines={2} style={styles.name}>
            {name}
          </Text>
          <Text numberOfLines={2} style={styles.small}>
            {description}
          </Text>
        </View>
        <StatusPill dot={false} tone={HIGH_TIERS.includes(tier) ? 'warn' : 'good'} label={tier} />
      </View>
      <MaybeButton
        label={video_url ? `Play ${name}’s clip` : 'This clip was not uploaded'}
        onPress={video_url ? onOpen : undefined}
        pressedOpacity={0.8}
      >
        <WideCover clip={clip}>
          <View style={styles.over}>
            {video_url ? (
              <Disc size={54} background="rgba(0,0,0,0.55)">
                <Icon name="play" size={24} color="#FFFFFF" />
              </Disc>
            ) : (
              <Text style={styles.missing}>This clip was not uploaded</Text>
            )}
          </View>
        </WideCover>
      </MaybeButton>
      {caption !== '' && (
        <Text numberOfLines={3} style={styles.caption}>
          {caption}
        </Text>
      )}
      {referral_code !== '' && (
        <View style={styles.code}>
          <Text style={styles.small}>Referral code:</Text>
          <StatusPill dot={false} tone="good" label={referral_code} isCode />
        </View>
      )}
      <View style={styles.actions}>
        <Action
          label={liked ? 'Liked' : 'Like'}
          text={`${liked ? '❤️' : '🩶'} ${formatWhole(likes)}`}
          color={liked ? colors.red : undefined}
          busy={liking.busy}
          onPress={() => void liking.run()}
        />
        <Action label="Views" text={`👁 ${formatWhole(views)}`} onPress={onOpen} />
        <Action text="🔗 Share" onPress={() => shareClip(clip)} />
      </View>
    </Card>
  );
}

interface ActionProps {
  /** What the icon before the figure means. */
  label?: string;
  /**
   * Starts with an emoji. If a label is given, the figure must be the last word and contain no
   * space, because the spoken label is cut from it.
   */
  text: string;
  color?: string;
  busy?: boolean;
  onPress: () => void;
}

/**
 * A text button with a spoken name that leaves out the emoji: the label "Like" with the text "🩶
 * 12" is read as "Like, 12". Without a label, aria-label stays undefined and the visible text
 * serves as the name, as for Share.
 */
function Action({ label, text, color = colors.text2, busy, onPress }: ActionProps) {
  return (
    <Pressable
      role="button"
      aria-label={label && `${label}, ${text.split(' ').pop()}`}
      aria-busy={busy}
      disabled={busy}
      onPress={onPress}
      style={({ pressed }) => [styles.action, (pressed || busy) && styles.pressed]}
    >
      <Text style={[styles.actionText, { color }]}>{text}</Text>
    </Pressable>
  );
}

/** The link contains the creator's code, so that people who join through it count for them. */
function shareClip({ caption, referral_code }: Clip): void {
  const link = inviteLink(referral_code);
  const message = `Check out this Brivano clip!\n\n${caption}\n\nJoin with code: ${referral_code}\n${link}`;
  // The press handler does not wait for the share sheet, hence `void`.
  void offerToShare({ message });
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: 10, marginBottom: 12 },
  words: { flex: 1, minWidth: 0 },
  name: { fontSize: 15, fontWeight: '800', color: colors.text1 },
  small: mintType.small,
  over: {
    position: 'absolute',
    top: 0,
    right: 0,
    bottom: 0,
    left: 0,
    alignItems: 'center',
    justifyContent: 'center',
  },
  missing: { fontSize: 14, fontWeight: '600', color: colors.text2 },
  caption: { marginTop: 10, fontSize: 15, lineHeight: 21, color: colors.text1 },
  code: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8, marginTop: 10 },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 8, marginBottom: -8 },
  action: { minHeight: 44, minWidth: 64, justifyContent: 'center', paddingRight: 12 },
  pressed: { opacity: 0.5 },
  actionText: { fontSize: 15, fontWeight: '700' },
});
