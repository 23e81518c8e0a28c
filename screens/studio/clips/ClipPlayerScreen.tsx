/*
 * Shows one clip on its own page. The clip is built from the route's params by toClip, and its id
 * and user_id then decide whether a view is counted and which buttons appear. Likes and the saved
 * mark live in local state that starts from the clip and changes only after the server has
 * answered through useAction. Stage draws the video and its texts, while the panel below holds the
 * creator, the figures and the buttons.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { bookmarkClip, countView, setLiked, shortCount, toClip } from '@/member-frame/data/clips';
import { inviteLink } from '@/member-frame/data/shareLinks';
import { Button, Heading, Screen } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { Mint } from '@/member-frame/kit/palette';
import { offerToShare } from '@/member-frame/kit/share';
import { useAction } from '@/member-frame/kit/useAction';
import { useOwnCode } from '@/screens/studio/ownCode';
import { useAuth } from '@/services/auth';
import { colors, mintType } from '@/theme/colors';
import type { ScreenProps } from '@/utils/routes';
import { Stage } from './Stage';

type ClipPlayerProps = Pick<ScreenProps, 'onNavigate' | 'onBack' | 'params'>;

/** Plays a clip, with its creator and buttons to like, save and share it. */
export default function ClipPlayerScreen({ params, onNavigate, onBack }: ClipPlayerProps) {
  const clip = toClip(params.clip);
  const { id, user_id } = clip;
  const { user } = useAuth();
  const { code: ownCode } = useOwnCode();
  // A known user_id decides by itself: 12 is another's clip for the member with uid 11, whatever
  // is_mine says. Without one, only an explicit is_mine of false makes it another's, so a clip
  // with neither field counts as the member's own and can be edited.
  const isOthersClip = user_id ? user_id !== user?.uid : clip.is_mine === false;
  // The member's own code fills in only on their own clip. Another's clip without a referral code
  // gets an empty one, so that the viewer's code isn't shown as the creator's.
  const code = clip.referral_code || (isOthersClip ? '' : ownCode);
  const creator = clip.creator_name || user?.name || 'Creator';

  useEffect(() => {
    // Depends on the id alone, so a like or a save that renders the page again doesn't count
    // another view. A clip without an id is not counted.
    if (id) countView(id);
  }, [id]);

  // Flag and number are kept together because one reply replaces both.
  const [like, setLike] = useState({ liked: clip.liked, likes: clip.likes });
  // Sends the number shown now and then shows whatever comes back: a clip with 4 likes shows 9 if
  // the server answers 9. The button runs this only while the clip isn't liked, so a second press
  // can't take the like back.
  const liking = useAction(async () => setLike(await setLiked({ id, likes: like.likes }, true)), {
    alert: 'Error',
  });
  const [isSaved, setSaved] = useState(false);
  const saving = useAction(() => bookmarkClip(id), {
    alert: 'Error',
    // Set only after the bookmark succeeded, so a refused save leaves the Save button as it was.
    onDone: () => setSaved(true),
  });

  const share = () => {
    const caption = clip.caption || clip.topic_name || 'Check this out on Brivano!';
    // Uses the sharer's own code, not the code shown on the clip, so the invitation is the
    // sharer's even for another creator's clip.
    void offerToShare({ message: `${caption}\n\n${inviteLink(ownCode)}` });
  };
  // Likes come from the state above, not from the clip, so that the figure follows the server's
  // reply. Taskers are written in full, while the others are shortened, such as 1250 to 1.3K.
  const figures = [
    { label: 'Views', value: shortCount(clip.views) },
    { label: 'Likes', value: shortCount(like.likes) },
    { label: 'Saves', value: shortCount(clip.saves) },
    { label: 'Taskers', value: String(clip.taskers), color: colors.greenVal },
  ];

  return (
    <Mint>
      <Screen bodyStyle={styles.page}>
        <Stage
          clip={clip}
          code={code}
          onBack={onBack}
          onEdit={
            id > 0 && !isOthersClip
              ? () => onNavigate('studio-edit-clip', { clip, videoUri: clip.video_url })
              : undefined
          }
        />
        <View style={styles.panel}>
          <View style={styles.row}>
            <Disc aria-hidden size={42} background={colors.btnBg}>
              <Text allowFontScaling={false} style={styles.letter}>
                {[...(clip.creator_name || user?.name || 'U')][0]?.toUpperCase()}
              </Text>
            </Disc>
            <View style={styles.creator}>
              <Heading numberOfLines={2} style={styles.name}>
                {code ? `${creator} · ${code}` : creator}
              </Heading>
              <Text style={styles.small}>{`🎯 ${clip.taskers} taskers brought`}</Text>
            </View>
            {(user_id > 0 || !isOthersClip) && (
              <Button
                title="Follow"
                variant="secondary"
                onPress={() =>
                  onNavigate('studio-public-profile', user_id ? { userId: user_id } : {})
                }
              />
            )}
          </View>
          <View style={styles.row}>
            {figures.map(({ label, value, color = colors.text1 }) => (
              <View key={label} accessible aria-label={`${label}: ${value}`} style={styles.figure}>
                <Text style={[styles.value, { color }]}>{value}</Text>
                <Text style={styles.small}>{label}</Text>
              </View>
            ))}
          </View>
          <View style={styles.row}>
            <Button
              title={like.liked ? '❤️' : '❤'}
              accessibilityLabel={like.liked ? 'Liked' : 'Like'}
              variant="secondary"
              disabled={!id}
              busy={liking.busy}
              onPress={() => !like.liked && void liking.run()}
            />
            <Button
              title={isSaved ? '✅' : '🔖'}
              accessibilityLabel={isSaved ? 'Saved' : 'Save'}
              variant={isSaved ? 'primary' : 'secondary'}
              disabled={!id}
              busy={saving.busy}
              onPress={() => !isSaved && void saving.run()}
            />
            <Button title="Share & earn" onPress={share} style={styles.share} />
          </View>
        </View>
      </Screen>
    </Mint>
  );
}

const styles = StyleSheet.create({
  page: { padding: 0, paddingBottom: 0 },
  panel: { gap: 14, padding: 16 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  letter: { fontSize: 18, fontWeight: '800', color: colors.btnInk },
  creator: { flex: 1, minWidth: 0 },
  name: mintType.label,
  small: { fontSize: 13, color: colors.text2 },
  figure: { flex: 1, alignItems: 'center' },
  value: { fontSize: 18, fontWeight: '800' },
  share: { flex: 1 },
});
