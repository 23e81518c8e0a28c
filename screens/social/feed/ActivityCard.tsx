/*
 * Draws one activity of the feed as a card: who did what, a score if there is one, and buttons to
 * like, comment and share. The card keeps no copy of the activity. A like goes to the server
 * first, and its result goes up through onChanged, so the heart and the count change once the
 * parent passes new props. The profile and the comments open through onNavigate.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Card, MaybeButton } from '@/member-frame/kit';
import { LetterDisc } from '@/member-frame/kit/mint/LetterDisc';
import { pressedState } from '@/member-frame/kit/pressed';
import { offerToShare } from '@/member-frame/kit/share';
import { useAction } from '@/member-frame/kit/useAction';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { formatCount } from '@/utils/currency';
import type { Navigate } from '@/utils/routes';
import { type Activity, setLike } from './feed';

interface ActivityCardProps {
  activity: Activity;
  color: string;
  onNavigate: Navigate;
  /**
   * Gets only the fields that changed, which for a like are isLiked and likes. The parent has to
   * merge them into its activity.
   */
  onChanged: (changes: Partial<Activity>) => void;
}

/** What a member has done, with its likes and comments. */
export function ActivityCard({ activity, color, onNavigate: go, onChanged }: ActivityCardProps) {
  // Some of these decide what is drawn. Without a userId the head has no onPress, as there is no
  // profile to open. A score of 0 is still shown and only undefined hides the line, while a payout
  // of 0 drops just the coins: 7 and 50 give "Score: 7/10 · +50 coins".
  const { id, userId, name, message, ago, score, payout, isLiked, likes, commentCount } = activity;
  // Asks for the opposite of the state shown. If `setLike` rejects, onChanged isn't called and the
  // card stays as it was.
  const liking = useAction(async () => onChanged(await setLike(id, !isLiked)));
  // Leaves out an empty message or time, so that no dot stands alone at either end.
  const line = [message, ago].filter(Boolean).join(' · ');
  const share = () => offerToShare({ message: `${name || 'A member'} on Brivano: ${message}` });
  return (
    <Card>
      <MaybeButton
        label={`${name || 'Member'}. ${line}`}
        onPress={userId ? () => go('user-profile', { userId }) : undefined}
        pressedOpacity={0.7}
        style={styles.head}
      >
        <LetterDisc name={name} color={color} />
        <View style={styles.words}>
          <Text style={styles.name}>{name || 'Member'}</Text>
          <Text style={styles.line}>{line}</Text>
        </View>
      </MaybeButton>
      {score !== undefined && (
        <Text style={styles.score}>
          {`Score: ${score}/10${payout ? ` · +${formatCount(payout)} coins` : ''}`}
        </Text>
      )}
      <View style={styles.actions}>
        <ActionButton
          label={`${isLiked ? '❤' : '🤍'} ${formatCount(likes)}`}
          spokenLabel={`Like, ${formatCount(likes)} so far`}
          pressed={isLiked}
          busy={liking.busy}
          onPress={() => liking.run()}
        />
        <ActionButton
          label={`💬 ${formatCount(commentCount)}`}
          spokenLabel={`Comments, ${formatCount(commentCount)}`}
          onPress={() => go('activity-comments', { activityId: id })}
        />
        <ActionButton
          label="Share"
          spokenLabel={`Share what ${name || 'this member'} did`}
          onPress={share}
        />
      </View>
    </Card>
  );
}

interface ActionButtonProps {
  label: string;
  /**
   * Replaces the label for screen readers, as the drawn one can be little more than a symbol and a
   * number.
   */
  spokenLabel: string;
  /**
   * Set for the like button only. The others leave it undefined, so they aren't presented as
   * toggles.
   */
  pressed?: boolean;
  busy?: boolean;
  onPress: () => void;
}

/**
 * While busy, the button is dimmed as if touched, but onPress stays attached. The callback has to
 * cope with a second press.
 */
function ActionButton({ label, spokenLabel, pressed, busy, onPress }: ActionButtonProps) {
  return (
    <Pressable
      role="button"
      aria-label={spokenLabel}
      {...pressedState(pressed)}
      aria-busy={busy}
      onPress={onPress}
      style={(touch) => [styles.act, (touch.pressed || busy) && styles.pressed]}
    >
      <Text style={[styles.actLabel, pressed && styles.liked]}>{label}</Text>
    </Pressable>
  );
}

/**
 * The buttons are 44 high to be easy to hit, and the negative bottom margin of their row takes
 * back some of the space this adds to the card.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  words: { flex: 1, minWidth: 0 },
  name: mintType.label,
  line: { ...mintType.body, marginTop: 1 },
  score: { marginTop: space.sm, fontSize: 14, fontWeight: '700', color: colors.greenVal },
  actions: { flexDirection: 'row', flexWrap: 'wrap', marginTop: 4, marginBottom: -8 },
  act: { minWidth: 64, minHeight: 44, justifyContent: 'center', paddingRight: space.lg },
  pressed: { opacity: 0.6 },
  actLabel: { fontSize: 14, fontWeight: '700', color: colors.text2 },
  liked: { color: colors.red },
});
