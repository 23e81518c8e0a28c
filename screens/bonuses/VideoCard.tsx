/*
 * Shows where one video stands and offers the next step: sending the post's link, or, once that is
 * approved, a screenshot of its views. The post and the views are reviewed separately, through
 * state and viewsState. The link form works on a draft owned by the parent; the screenshot goes
 * straight from the picker through a confirmation to the server. After either send, onSent lets
 * the parent reload, and the new states change what the card offers. If a reply is lost, findVideo
 * asks the server what arrived.
 */
import { StyleSheet, Text, View } from 'react-native';
import { type EarnVideo, earnApi } from '@/member-frame/data/earn';
import { Button, Card, Row } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { pickImage } from '@/member-frame/kit/media';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { Check } from '@/member-frame/kit/portal';
import { useAction } from '@/member-frame/kit/useAction';
import { Icon } from '@/platform/Icon';
import { bvAlert } from '@/services/alert';
import { c, type } from '@/theme/tokens';
import { kes } from '@/utils/currency';
import { lookUp } from '@/utils/lookUp';
import { toggleItem } from '@/utils/toggleItem';
import { RULES } from './rules';

export interface Draft {
  /**
   * Kept as typed, with any blanks around it; it is trimmed only for sending.
   */
  link: string;
  /** The rules that the member has confirmed. */
  ticked: readonly string[];
}

interface VideoCardProps {
  video: EarnVideo;
  /** What the member is typing. The form is open while this is defined. */
  draft: Draft | undefined;
  /**
   * Replaces the whole draft, so callers spread the old one to keep its other field. Passing
   * undefined closes the form.
   */
  onDraft: (draft: Draft | undefined) => void;
  onSent: () => void;
}

export function VideoCard({ video, draft, onDraft, onSent }: VideoCardProps) {
  const { state, viewsState, title, reason, earnedKes, postUrl } = video;
  // A first submission and one after a rejection are both allowed. In other states the form stays
  // hidden even if a draft still exists. Opening it after a rejection fills in the previous link
  // but no ticks, so the rules have to be confirmed again.
  const canSubmit = ['none', 'rejected'].includes(state);
  return (
    <Card style={styles.card}>
      <Row style={styles.head}>
        <Icon name="videocam-outline" size={24} color={c.muted} />
        <View style={styles.words}>
          <Text numberOfLines={1} style={type.h3}>
            {title || 'My video'}
          </Text>
          <Text
            style={[
              type.small,
              state === 'approved' && styles.good,
              state === 'rejected' && styles.bad,
            ]}
          >
            {standingOf(video)}
          </Text>
          {reason !== '' && <Text style={[type.small, styles.bad]}>{reason}</Text>}
        </View>
        {earnedKes > 0 && <Text style={[type.body, styles.good]}>{kes(earnedKes)}</Text>}
      </Row>
      {canSubmit && !draft && (
        <Button
          title={state === 'none' ? 'Submit this video' : 'Submit again'}
          variant="secondary"
          onPress={() => onDraft({ link: postUrl, ticked: [] })}
        />
      )}
      {canSubmit && draft && (
        <PostForm video={video} draft={draft} onDraft={onDraft} onSent={onSent} />
      )}
      {state === 'approved' && ['none', 'rejected'].includes(viewsState) && (
        <ViewsButton video={video} onSent={onSent} />
      )}
    </Card>
  );
}

const STATES: Readonly<Record<string, string>> = {
  none: 'Not submitted',
  submitted: 'Waiting for review',
  approved: 'Approved · KSh 50 paid',
  rejected: 'Not approved',
};

/**
 * Has no entry for 'none' or 'rejected', so those add nothing to the line; the button for a
 * screenshot appears instead once the post is approved.
 */
const VIEWS: Readonly<Record<string, string>> = {
  approved: 'KSh 50 more for 1,000 views',
  submitted: 'view count waiting for review',
};

/**
 * An approved post whose views are under review reads 'Approved · KSh 50 paid · view count waiting
 * for review'. States without an entry are left out, together with their separator.
 */
const standingOf = ({ state, viewsState }: EarnVideo) =>
  [lookUp(STATES, state), lookUp(VIEWS, viewsState)].filter(Boolean).join(' · ');

function PostForm({ video, draft, onDraft, onSent }: VideoCardProps & { draft: Draft }) {
  const { clipId } = video;
  const { ticked: tickedRules } = draft;
  // The trimmed link is used for sending and for enabling the button, so a field with nothing but
  // spaces can't be sent. The field itself shows the untrimmed text, or a space would vanish as it
  // is typed.
  const link = draft.link.trim();
  // The name contains the clip id, which keeps sends for different videos apart. The draft's args
  // repeat what submit passes to run, in the same order, so the two must change together.
  const sending = useAction(earnApi.submitVideo, {
    alert: 'Not sent',
    once: {
      name: `video ${clipId}`,
      describe: (_, postUrl) => [`your video (${postUrl})`, 'sent for review'],
      // A state of 'rejected' does not count as arrived, because a video sent again was already
      // rejected before the send.
      check: () => findVideo(clipId, ({ state }) => hasArrived(state)),
    },
    draft: { args: [clipId, link], forget: () => onDraft(undefined) },
    onDone() {
      onSent();
      bvAlert('Sent for review', 'We will check it within 72 hours.');
    },
  });
  const submit = () => {
    // Comparing lengths is enough as long as ticked holds no rule twice, which toggling keeps up.
    // Rules are told apart by their text, so no two may be the same. The message below names their
    // number in words and has to follow a change to RULES.
    if (tickedRules.length === RULES.length) return void sending.run(clipId, link);
    bvAlert('Check every rule', 'Your video must meet all four to be paid.');
  };
  return (
    <>
      <Field
        label="Link to your post"
        unlabelled
        autoCapitalize="none"
        autoCorrect={false}
        keyboardType="url"
        maxLength={500}
        placeholder="Link to your post"
        editable={!sending.busy}
        value={draft.link}
        onChangeText={(text) => onDraft({ ...draft, link: text })}
        style={styles.field}
      />
      <View>
        {RULES.map((rule) => (
          <Check
            key={rule}
            isOn={tickedRules.includes(rule)}
            label={rule}
            onPress={() => onDraft({ ...draft, ticked: toggleItem(tickedRules, rule) })}
          />
        ))}
      </View>
      <Button
        title={sending.busy ? 'Sending…' : 'Send for review'}
        disabled={!link}
        busy={sending.busy}
        onPress={submit}
      />
    </>
  );
}

/**
 * Uses two actions in turn: picking gets the image and asks for confirmation, and sending starts
 * from the button in that alert. The alert is not awaited, so picking ends while the question is
 * still open; the button's busy state therefore follows sending.
 */
function ViewsButton({ video: { clipId }, onSent }: Pick<VideoCardProps, 'video' | 'onSent'>) {
  const sending = useAction(earnApi.submitViews, {
    alert: 'Not sent',
    once: {
      name: `views ${clipId}`,
      describe: () => ['your screenshot', 'sent for review'],
      check: () => findVideo(clipId, ({ viewsState }) => hasArrived(viewsState)),
    },
    onDone() {
      onSent();
      bvAlert('Sent for review', 'If it shows 1,000 views or more, you get KSh 50 more.');
    },
  });
  const picking = useAction(
    async () => {
      const image = await pickImage();
      // Closing the picker without an image ends here quietly, with no question and no error.
      if (!image) return;
      bvAlert('Send this screenshot?', 'Our team will look at it. You can’t take it back.', [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Send', onPress: () => sending.run(clipId, image.data) },
      ]);
    },
    { alert: 'Not sent' },
  );
  return (
    <Button
      title="Passed 1,000 views? Add a screenshot"
      icon="trending-up"
      variant="secondary"
      busy={sending.busy}
      onPress={() => void picking.run()}
    />
  );
}

/** Returns whether the server has what was sent. Staff may already have approved it. */
const hasArrived = (review: string): boolean => review === 'submitted' || review === 'approved';

/** Finds out, after a lost reply, whether the server has what was sent. */
async function findVideo(clipId: number, isSent: (video: EarnVideo) => boolean) {
  // Fetches afresh instead of using the video from props, which was loaded before the send. If
  // this request fails too, the error goes to the caller.
  const { videos } = await earnApi.get();
  const video = videos.find((one) => one.clipId === clipId);
  // There are three outcomes: the video if the send arrived, NOTHING_DONE if the video is there
  // but unchanged, and undefined if the video is no longer listed. The last is kept apart because
  // a missing video doesn't show that nothing was sent.
  return !video || isSent(video) ? video : NOTHING_DONE;
}

const styles = StyleSheet.create({
  card: { gap: 12 },
  head: { gap: 12 },
  words: { flex: 1, minWidth: 0, gap: 2 },
  good: { fontWeight: '700', color: c.greenDark },
  bad: { color: c.red },
  field: { marginTop: 0 },
});
