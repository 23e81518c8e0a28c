/*
 * Shows one of the member's own clips with its state and counts, and lets them play, edit, post,
 * share or delete it. The card keeps no copy of the clip: after a post it reports the new state
 * through onChange, after a deletion it calls onDeleted, and it draws whatever clip the parent
 * passes next. Posting and deleting run through useAction, each with a check that reads the clips
 * again to learn whether the server has already done it. An upload belonging to the clip is
 * dropped only once the clip itself is gone.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { deleteClip, publishClip, readMyClips } from '@/member-frame/data/clips';
import { referralLink } from '@/member-frame/data/shareLinks';
import { Card } from '@/member-frame/kit';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { offerToShare } from '@/member-frame/kit/share';
import { useAction } from '@/member-frame/kit/useAction';
import { Icon, type IconName } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { bvAlert } from '@/services/alert';
import { uploadManager } from '@/services/videos/uploads';
import { colors } from '@/theme/colors';
import { minutesAndSeconds } from '@/utils/dates';
import { pluralize } from '@/utils/pluralize';
import type { Navigate } from '@/utils/routes';
import { ClipProof, type ClipProofProps } from './ClipProof';
import { ClipUpload } from './ClipUpload';

/**
 * Extends the props of ClipProof because the card passes all of its own on to it. The clip and
 * onChange come from there.
 */
interface ClipCardProps extends ClipProofProps {
  onDeleted: () => void;
  onNavigate: Navigate;
}

/**
 * Reads the member's whole list to find one clip. Undefined means that the list came back without
 * it, which the deletion check takes as deleted. A failed read rejects instead, so it doesn't look
 * like a deletion.
 */
const findClip = async (id: number) => (await readMyClips()).find((clip) => clip.id === id);

export function ClipCard(props: ClipCardProps) {
  const { clip, onChange, onDeleted, onNavigate } = props;
  const { id, duration } = clip;
  // Any other state gets the DRAFT badge. The Post button asks for exactly "draft", so a clip in
  // some third state shows the badge but can't be posted again.
  const isLive = clip.state === 'published';
  const title = clip.topic_name || clip.topic || 'Untitled';
  const playClip = () => onNavigate('studio-clip', { clip });

  // The result of publishClip is replaced by true, the same value that the check gives for a post
  // that got through. Both ways therefore end alike.
  const posting = useAction(() => publishClip(id).then(() => true), {
    alert: 'Error',
    failure: 'Could not publish',
    once: {
      name: `published clip ${id}`,
      describe: () => [`“${title}”`, 'published'],
      // A clip that is still a draft, or is no longer in the list, counts as nothing done. Any
      // other state means that the post has arrived.
      check: async () => {
        const state = (await findClip(id))?.state;
        // Some clips are reviewed first.
        return state && state !== 'draft' ? true : NOTHING_DONE;
      },
    },
    onDone: () => {
      onChange({ state: 'published' });
      bvAlert('Published!', 'Your clip is now live on the Creator Feed.');
    },
  });
  const dropUpload = () => uploadManager.drop(id).then(() => true);
  // The order matters: if deleteClip fails, dropUpload doesn't run, and a clip that still exists
  // keeps its upload.
  const deleting = useAction(() => deleteClip(id).then(dropUpload), {
    alert: 'Error',
    failure: 'Could not delete',
    once: {
      name: `deleted clip ${id}`,
      describe: () => [`“${title}”`, 'deleted'],
      // If the clip is gone, the deletion got through but the upload may have been left behind, so
      // it is dropped here too. If the clip is still there, the upload isn't touched.
      check: async () => ((await findClip(id)) ? NOTHING_DONE : dropUpload()),
      isQuiet: true,
    },
    onDone: onDeleted,
  });
  // Nothing is deleted until the member confirms. Cancel has no handler and just closes the
  // question.
  const askToDelete = () =>
    bvAlert('Delete Clip', 'Are you sure you want to delete this clip?', [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Delete', style: 'destructive', onPress: () => deleting.run() },
    ]);
  // Shares text only: the caption, or a default if it is empty, and the member's referral link.
  // The video isn't part of the message.
  const share = () => {
    const caption = clip.caption || 'Check out my Brivano clip!';
    void offerToShare({ message: `${caption}\n\nJoin Brivano: ${referralLink()}` });
  };
  const edit = () => onNavigate('studio-edit-clip', { clip, videoUri: clip.video_url });

  // The play sign, the badges and the length lie over the cover inside one Pressable, so a tap on
  // them plays the clip too. A duration of 0 shows no length. The upload row is there only while
  // the clip has no video_url.
  return (
    <Card>
      <Pressable role="button" aria-label={`Play ${title}`} onPress={playClip}>
        <Picture source={mediaSource(clip.cover_url)} style={styles.cover} />
        <View style={styles.sign}>
          <Icon name="play-circle" size={52} color="rgba(255,255,255,0.92)" />
        </View>
        <Text style={[styles.badge, styles.state, isLive ? styles.live : styles.draft]}>
          {isLive ? 'LIVE' : 'DRAFT'}
        </Text>
        {duration > 0 && (
          <Text style={[styles.badge, styles.length]}>{minutesAndSeconds(duration)}</Text>
        )}
      </Pressable>
      <Text numberOfLines={2} style={styles.title}>
        {title}
      </Text>
      <View style={styles.line}>
        <Text style={[styles.small, styles.created]}>{clip.created}</Text>
        <Text
          aria-label={pluralize(clip.views, 'view')}
          style={styles.small}
        >{`👁 ${clip.views}`}</Text>
        <Text
          aria-label={pluralize(clip.likes, 'like')}
          style={styles.small}
        >{`❤️ ${clip.likes}`}</Text>
      </View>
      {!clip.video_url && <ClipUpload clipId={id} />}
      <View style={styles.actions}>
        <Action icon="play-outline" label="Play" onPress={playClip} />
        <Action icon="create-outline" label="Edit" onPress={edit} />
        {clip.state === 'draft' && (
          <Action icon="rocket-outline" label="Post" busy={posting.busy} onPress={posting.run} />
        )}
        <Action icon="link-outline" label="Share" onPress={share} />
        <Action
          icon="trash-outline"
          label="Delete"
          color={colors.red}
          busy={deleting.busy}
          onPress={askToDelete}
        />
      </View>
      <ClipProof {...props} />
    </Card>
  );
}

interface ActionProps {
  icon: IconName;
  label: string;
  color?: string;
  /**
   * Blocks presses and dims the button while its request runs, so a second tap can't start it
   * again. Play, Edit and Share leave it out because they don't wait for anything.
   */
  busy?: boolean;
  onPress: () => void;
}

/**
 * The press handler is wrapped so that onPress gets no arguments. Passed directly, posting.run
 * would receive the press event.
 */
function Action({ icon, label, color = colors.text1, busy = false, onPress }: ActionProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-disabled={busy}
      disabled={busy}
      onPress={() => onPress()}
      style={({ pressed }) => [styles.action, (pressed || busy) && styles.dim]}
    >
      <Icon name={icon} size={20} color={color} />
      <Text maxFontSizeMultiplier={1.2} style={[styles.small, { color }]}>
        {label}
      </Text>
    </Pressable>
  );
}

/**
 * The badge holds the look that the state and the length share, and the later styles add the
 * corner and the ground. The draft style must come after the badge, as it replaces the white text
 * colour. With flex 1 the actions share the row equally, whether Post is among them or not.
 */
const styles = StyleSheet.create({
  cover: { width: '100%', aspectRatio: 16 / 9, borderRadius: 12, backgroundColor: '#10291C' },
  sign: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  badge: {
    position: 'absolute',
    overflow: 'hidden',
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: 6,
    fontSize: 12,
    fontWeight: '800',
    color: '#FFFFFF',
  },
  state: { top: 8, left: 8 },
  live: { backgroundColor: colors.btnBg },
  draft: { color: colors.text1, backgroundColor: colors.gold },
  length: { right: 8, bottom: 8, backgroundColor: 'rgba(0,0,0,0.7)' },
  title: { marginTop: 10, fontSize: 16, fontWeight: '800', color: colors.text1 },
  line: { flexDirection: 'row', gap: 12, marginTop: 2, marginBottom: 10 },
  small: { fontSize: 13, color: colors.text2 },
  created: { flex: 1 },
  actions: { flexDirection: 'row' },
  action: { flex: 1, minHeight: 48, alignItems: 'center', justifyContent: 'center' },
  dim: { opacity: 0.5 },
});
