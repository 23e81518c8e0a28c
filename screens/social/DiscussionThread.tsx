/*
 * Shows one discussion as the list's header, with its replies as rows and a write field below. The
 * server's data goes through a local copy, so a new reply can appear at once, and then through
 * useLastDefined, so that the page outlives a reload that brings nothing. Votes go straight to the
 * API from the buttons, whereas a sent reply is added locally and followed by a reload.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { Button, Card, EmptyState, Heading, Row } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useCached } from '@/member-frame/kit/useCached';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import { WriteField } from '@/member-frame/kit/WriteField';
import { authStore } from '@/services/auth';
import { colors } from '@/theme/colors';
import { logAndThrow } from '@/utils/failure';
import { withoutGaps } from '@/utils/gaps';
import { toNumericId } from '@/utils/json';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { pluralize } from '@/utils/pluralize';
import { requireSuccess } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { readThread, type Thread, type ThreadReply } from './discussions/records';
import { Tag } from './discussions/Tag';
import { VoteButton } from './discussions/VoteButton';
import { useWriting } from './useWriting';

/**
 * Replies take these by position and start over after the fifth: the reply at index 5 gets colour
 * 5 % 5 = 0, the green of the first.
 */
const DOT_COLORS = [colors.green, colors.goldVal, colors.greenVal, colors.cyan, colors.coral];

interface Props extends Pick<ScreenProps, 'onNavigate' | 'onBack'> {
  threadId: unknown;
}

/** One discussion with its replies, and a place to write one. */
export default function DiscussionThreadScreen({ threadId, onNavigate, onBack }: Props) {
  const id = toNumericId(threadId);
  const load = useCached(
    'discussion',
    () => readThread(id).catch(logAndThrow('Thread load error:')),
    [id],
  );
  // Everything below reads this copy, not load.data, so a reply added in onDone shows before the
  // reload finishes.
  const [data, change] = useLocalCopy(load.data);
  // If a later reply has no discussion, the last one stays, with what the member is writing.
  const { thread, replies = [] } = useLastDefined(data ?? undefined) ?? {};
  // Its result is spread into the write field, which exists only while there is a thread to
  // answer.
  const writing = useWriting({
    subject: `discussion ${id}`,
    send: (text) => api.replyToDiscussion(id, text).then(requireSuccess),
    // A discussion that can't be found reads as having no replies, so the caller gets an array in
    // either case.
    read: async () => (await readThread(id))?.replies ?? [],
    knownIds: replies.map((reply) => reply.id),
    failure: 'Failed to post reply',
    // A missing text skips the local reply, but the reload still runs.
    onDone: (text) => {
      const { name: author = '' } = authStore.get().user ?? {};
      if (text) {
        // Stands in until the reload brings the stored reply. The clock time gives it a key of its
        // own, and votes and isBest start as for a reply nobody has rated.
        const reply = { id: Date.now(), author, text, votes: 0, isBest: false, mayBeOwn: true };
        // Without a loaded discussion there is nothing to append to, so the empty value is passed
        // through. Otherwise the object and its array are copied, not changed in place.
        change((previous) => previous && { ...previous, replies: [...previous.replies, reply] });
      }
      load.refresh();
    },
  });
  return (
    <MintPage
      title="Thread"
      onBack={onBack}
      scroll={false}
      footer={
        thread && (
          <WriteField
            label="Your reply"
            sendLabel="Post reply"
            placeholder="Write a reply..."
            maxLength={MAX_LENGTHS.comment}
            {...writing}
          />
        )
      }
    >
      <List
        load={load}
        rows={replies}
        keyOf={(reply) => reply.id}
        header={
          thread && (
            <Question
              thread={thread}
              replyCount={replies.length || thread.replyCount}
              onVote={() => api.voteDiscussion(id, undefined)}
              onNavigate={onNavigate}
            />
          )
        }
        empty={
          thread ? undefined : <EmptyState icon="help-circle-outline" title="Thread not found" />
        }
      >
        {(reply, index) => (
          <ReplyCard
            reply={reply}
            dotColor={DOT_COLORS[index % DOT_COLORS.length]}
            onVote={() => api.voteDiscussion(undefined, reply.id)}
          />
        )}
      </List>
    </MintPage>
  );
}

interface QuestionProps extends Pick<ScreenProps, 'onNavigate'> {
  thread: Thread;
  /**
   * The number of replies in hand, or the discussion's own count when there are none. With 3
   * loaded and a stored count of 2 it is 3, so a reply just added is counted too.
   */
  replyCount: number;
  /**
   * The vote call takes a discussion id and a reply id. The question passes the first and leaves
   * the second undefined; a reply does the opposite.
   */
  onVote: () => Promise<unknown>;
}

/**
 * Sits inside the list's header, so it scrolls away with the replies, and its last line serves as
 * their heading.
 */
function Question({ thread, replyCount, onVote, onNavigate }: QuestionProps) {
  // Author and time share one line. Blank parts are filtered out first, so a missing time leaves
  // no loose dot behind the name.
  const { tag, title, author, time, body, votes } = thread;
  return (
    <View style={styles.question}>
      <Tag tag={tag} />
      <Heading style={styles.title}>{title}</Heading>
      <Author dotColor={colors.text3} name={[author, time].filter(Boolean).join(' · ')} />
      <Text selectable style={styles.body}>
        {withoutGaps(body)}
      </Text>
      <VoteButton votes={votes} subject="this discussion" onVote={onVote} />
      <Row style={styles.links}>
        <Button
          title="🏊 Join a Pool"
          accessibilityLabel="Join a Pool"
          variant="secondary"
          style={styles.link}
          onPress={() => onNavigate('pools')}
        />
        <Button
          title="🏅 Tournaments"
          accessibilityLabel="Tournaments"
          variant="secondary"
          style={styles.link}
          onPress={() => onNavigate('tournament')}
        />
      </Row>
      <Heading style={styles.count}>{pluralize(replyCount, 'reply', 'replies')}</Heading>
    </View>
  );
}

interface ReplyCardProps {
  reply: ThreadReply;
  /**
   * May be undefined because it comes from an array index; the dot then simply has no background
   * colour.
   */
  dotColor: string | undefined;
  onVote: () => Promise<unknown>;
}

/**
 * A best answer differs in two ways, a green border and a label, so the mark does not depend on
 * colour alone.
 */
function ReplyCard({ reply, dotColor, onVote }: ReplyCardProps) {
  const { author, text, votes, isBest } = reply;
  return (
    <Card style={[styles.reply, isBest && styles.best]}>
      <Author dotColor={dotColor} name={author} />
      {isBest && <Text style={styles.bestLabel}>* Best answer</Text>}
      <Text selectable style={styles.body}>
        {withoutGaps(text)}
      </Text>
      <VoteButton votes={votes} subject={`the reply of ${author}`} onVote={onVote} />
    </Card>
  );
}

/**
 * Used for the question and the replies alike. The name may shrink and stops after two lines,
 * which keeps a long one inside the row beside the dot.
 */
function Author({ dotColor, name }: { dotColor: string | undefined; name: string }) {
  return (
    <Row style={styles.author}>
      <View style={[styles.dot, { backgroundColor: dotColor }]} />
      <Text numberOfLines={2} style={styles.name}>
        {name}
      </Text>
    </Row>
  );
}

const styles = StyleSheet.create({
  question: { gap: 10, marginBottom: 12 },
  title: { fontSize: 20, lineHeight: 27, fontWeight: '800', color: colors.text1 },
  body: { fontSize: 15, lineHeight: 22, color: colors.text1 },
  links: { flexWrap: 'wrap', gap: 8 },
  link: { flexGrow: 1 },
  count: {
    marginTop: 4,
    paddingTop: 14,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
    fontSize: 16,
    fontWeight: '800',
    color: colors.text1,
  },
  reply: { gap: 6 },
  best: { borderWidth: 1, borderColor: colors.greenBorder },
  bestLabel: { fontSize: 13, fontWeight: '700', color: colors.greenVal },
  author: { gap: 8 },
  dot: { width: 12, height: 12, borderRadius: 6 },
  name: { flexShrink: 1, fontSize: 14, fontWeight: '600', color: colors.text2 },
});
