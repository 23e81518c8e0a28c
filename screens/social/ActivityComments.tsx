/*
 * Shows the comments on one activity and lets the member add another. Loaded comments pass through
 * a local copy, which the list renders, so a comment just sent can appear before the server's list
 * comes back. Sending goes through useWriting, whose result also supplies the props of the write
 * field; when it is done, the screen adds the comment locally, jumps to the end and reloads.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { MaybeButton } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import { List } from '@/member-frame/kit/List';
import { discColor, LetterDisc } from '@/member-frame/kit/mint/LetterDisc';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useCached } from '@/member-frame/kit/useCached';
import { useEndInView } from '@/member-frame/kit/useEndInView';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import { WriteField } from '@/member-frame/kit/WriteField';
import { authStore } from '@/services/auth';
import { colors } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { withoutGaps } from '@/utils/gaps';
import { toNumericId } from '@/utils/json';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { requireSuccess } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { type Comment, readComments } from './feed/feed';
import { useWriting } from './useWriting';

/** The comments on one activity, with the newest last. */
export default function ActivityCommentsScreen({
  params,
  onNavigate: go,
  onBack,
}: Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>) {
  // An unusable id is falsy here, and the loader then throws before any request, so the member
  // reads the message in the list's failure text.
  const id = toNumericId(params.activityId);
  const load = useCached('comments', async () => {
    if (!id) throw new Error('This activity is no longer available.');
    return readComments(id);
  }, [id]);
  // Changes made here stay local; load.data keeps what the server sent, and the known ids below
  // are taken from there, without any temporary ones.
  const [comments, changeComments] = useLocalCopy(load.data);
  const end = useEndInView(true);
  const writing = useWriting({
    subject: `activity ${id}`,
    // requireSuccess sits inside the promise, so a reply it rejects counts as a failed send and
    // not as a finished one.
    send: (text) => api.addComment(id, text).then(requireSuccess),
    read: () => readComments(id),
    knownIds: load.data?.map((comment) => comment.id) ?? [],
    failure: 'Could not send your comment',
    // The text can be missing. In that case no local comment is added, but the screen still
    // scrolls and reloads.
    onDone: (text) => {
      const { name = '' } = authStore.get().user ?? {};
      if (text) {
        const comment = { name, text, ago: 'just now', isMine: true, mayBeOwn: true };
        // The clock time serves as a temporary id, giving the row its own key until the reload. A
        // userId of 0 is falsy, so the row has no profile to open. The default empty array covers
        // a first comment with no earlier list.
        changeComments((previous = []) => [...previous, { ...comment, id: Date.now(), userId: 0 }]);
      }
      end.jumpToEnd();
      load.refresh();
    },
  });
  return (
    <MintPage
      title="Comments"
      onBack={onBack}
      scroll={false}
      footer={
        load.data && (
          <WriteField
            label="Your comment"
            sendLabel="Send"
            placeholder="Write a comment"
            maxLength={MAX_LENGTHS.comment}
            {...writing}
          />
        )
      }
    >
      <List
        load={load}
        rows={comments}
        keyOf={(comment) => comment.id}
        end={end}
        failure={{ text: toMemberText(load.error) }}
        empty={{ emoji: '💬', title: 'No comments yet', hint: 'Write the first one.' }}
      >
        {(comment, index) => (
          <CommentRow
            comment={comment}
            color={discColor(index)}
            onPress={
              comment.userId ? () => go('user-profile', { userId: comment.userId }) : undefined
            }
          />
        )}
      </List>
    </MintPage>
  );
}

interface CommentRowProps {
  comment: Comment;
  color: string;
  /**
   * Undefined for a comment without a user id, which leaves the row with nothing to open.
   */
  onPress: (() => void) | undefined;
}

function CommentRow({ comment, color, onPress }: CommentRowProps) {
  const { name, text, ago, isMine } = comment;
  // The member's own comments read “You” even when a name is present, and a blank name reads
  // “Member”. The disc still gets the raw name.
  const author = isMine ? 'You' : name || 'Member';
  // The label skips blank parts, so an own comment with no time reads “You. Hello” rather than
  // leaving a gap between two stops.
  return (
    <MaybeButton
      label={[author, ago, text].filter(Boolean).join('. ')}
      onPress={onPress}
      pressedOpacity={0.7}
      style={styles.comment}
    >
      <LetterDisc name={name} color={color} size={34} />
      <View style={styles.words}>
        <Text style={styles.name}>
          {author}
          {ago !== '' && <Text style={styles.ago}>{` · ${ago}`}</Text>}
        </Text>
        <Text style={styles.body}>{withoutGaps(text)}</Text>
      </View>
    </MaybeButton>
  );
}

const styles = StyleSheet.create({
  comment: {
    flexDirection: 'row',
    gap: 10,
    marginBottom: space.sm,
    padding: 12,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: colors.border,
    borderRadius: radius.md,
    backgroundColor: colors.bg1,
  },
  words: { flex: 1, minWidth: 0 },
  name: { fontSize: 14, fontWeight: '700', color: colors.text1 },
  ago: { fontWeight: '400', color: colors.text3 },
  body: { marginTop: 2, fontSize: 15, lineHeight: 21, color: colors.text1 },
});
