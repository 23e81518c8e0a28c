/*
 * Draws one poll as a card with two states, picked by the poll's own `choice`: voting buttons
 * while it is unset, result bars and a quiz button once it is set. The card holds no state, so a
 * vote goes up through `onVote` and the bars appear only when the parent passes the poll back with
 * a `choice`. Sharing works in both states.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import {
  type Choice,
  type Poll,
  pollLink,
  pollMessage,
  sharePoll,
  sharesOf,
} from '@/member-frame/data/polls';
import { Button, Card, Heading } from '@/member-frame/kit';
import { ShareIcon } from '@/member-frame/kit/ShareIcon';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { offerOnWhatsApp } from '@/member-frame/kit/share';
import { colors } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import { Options } from './Options';

interface PollCardProps {
  poll: Poll;
  onVote: (choice: Choice) => void;
  onPlay: () => void;
}

/** Shows a poll with two options, or its results after the member has voted. */
export function PollCard({ poll, onVote, onPlay }: PollCardProps) {
  // `choice` does two jobs: it switches the card to results, and it marks which bar is the
  // member's own. When `category` is empty, the header draws an empty View in its place, because
  // `space-between` would otherwise move the vote count to the left edge.
  const { question, a, b, votesA, votesB, category, choice } = poll;
  const shares = sharesOf(poll);
  return (
    <Card>
      <View style={styles.head}>
        {category ? <StatusPill dot={false} tone="good" label={category} /> : <View />}
        <Text style={styles.votes}>{pluralize(votesA + votesB, 'vote')}</Text>
      </View>
      <Heading style={styles.question}>{question}</Heading>
      {choice ? (
        <>
          <Bar label={a} percent={shares.a} color={colors.green} isOwn={choice === 'a'} />
          <Bar label={b} percent={shares.b} color={colors.purple} isOwn={choice === 'b'} />
          <Button title="Play a Free Quiz & Win Gold" variant="secondary" onPress={onPlay} />
        </>
      ) : (
        <Options a={a} b={b} onPress={onVote} />
      )}
      <View style={styles.sharing}>
        <ShareButton
          label="💬 WhatsApp"
          onPress={() => void offerOnWhatsApp(pollMessage(poll, pollLink(poll.id)))}
        />
        <ShareButton label="Share" withIcon onPress={() => void sharePoll(poll)} />
      </View>
    </Card>
  );
}

interface BarProps {
  label: string;
  /**
   * Goes unchanged into both the fill's width and the text, so it has to be a number from 0 to
   * 100: 62 gives a width of '62%' and the text "62%".
   */
  percent: number;
  color: string;
  isOwn: boolean;
}

/**
 * The fill comes before the label, so the text is painted on top of it. `accessible` makes the bar
 * a single element for screen readers, read for example as "Tea: 62%, your vote". Only the
 * member's own bar takes `color`, for its border and its faded fill; the other keeps the neutral
 * shades.
 */
function Bar({ label, percent, color, isOwn }: BarProps) {
  return (
    <View
      accessible
      aria-label={`${label}: ${percent}%${isOwn ? ', your vote' : ''}`}
      style={[styles.bar, isOwn && { borderColor: color }]}
    >
      <View
        style={[
          styles.fill,
          { width: `${percent}%`, backgroundColor: isOwn ? color : colors.bg3 },
          isOwn && styles.pale,
        ]}
      />
      <Text style={[styles.label, isOwn && styles.own]}>{`${label} — ${percent}%`}</Text>
    </View>
  );
}

interface ShareButtonProps {
  label: string;
  withIcon?: boolean;
  onPress: () => void;
}

function ShareButton({ label, withIcon, onPress }: ShareButtonProps) {
  return (
    <Pressable role="button" onPress={onPress} style={styles.share}>
      {withIcon && <ShareIcon size={14} color={colors.text2} />}
      <Text style={styles.shareLabel}>{label}</Text>
    </Pressable>
  );
}

/**
 * `fill` is pinned to the top, bottom and left, so only its width varies, and `overflow: 'hidden'`
 * on `bar` clips it to the rounded corners. `pale` belongs on the fill alone: opacity on the bar
 * would fade the label too.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  votes: { fontSize: 13, color: colors.text2 },
  question: {
    marginVertical: space.sm,
    fontSize: 18,
    fontWeight: '700',
    lineHeight: 25,
    color: colors.text1,
  },
  bar: {
    justifyContent: 'center',
    minHeight: 46,
    marginBottom: space.sm,
    paddingHorizontal: space.md,
    paddingVertical: 10,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.sm,
    overflow: 'hidden',
  },
  fill: { position: 'absolute', top: 0, bottom: 0, left: 0 },
  // Faint, so that the text on top stays readable.
  pale: { opacity: 0.25 },
  label: { fontSize: 15, lineHeight: 21, color: colors.text1 },
  own: { fontWeight: '800', color: colors.greenVal },
  sharing: { flexDirection: 'row', flexWrap: 'wrap', gap: space.lg, marginTop: space.sm },
  share: { flexDirection: 'row', alignItems: 'center', gap: 6, minHeight: 44 },
  shareLabel: { fontSize: 14, fontWeight: '600', color: colors.text2 },
});
