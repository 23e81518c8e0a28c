import { useEffect, useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '../../../api/media';
import {
  bookmarkClip,
  countView,
  setLiked,
  shortCount,
  toClip,
} from '../../../member-frame/data/clips';
import { Button, Screen } from '../../../member-frame/kit';
import { Disc } from '../../../member-frame/kit/Disc';
import { PhotoButton } from '../../../member-frame/kit/PhotoButton';
import { Older } from '../../../member-frame/kit/palette';
import { bvShare } from '../../../member-frame/kit/share';
import { useAction } from '../../../member-frame/kit/useAction';
import { Icon } from '../../../platform/Icon';
import { PUBLIC_WEB_ORIGIN } from '../../../platform/settings';
import type { PlayerControls } from '../../../platform/types';
import { VideoView } from '../../../platform/VideoView';
import { useAuth } from '../../../services/auth';
import { colors } from '../../../theme/colors';
import type { ScreenProps } from '../../../utils/routes';
import { useOwnCode } from '../ownCode';

type ClipPlayerProps = Pick<ScreenProps, 'onNavigate' | 'onBack' | 'params'>;

/** One clip over the whole screen, with its maker and what a viewer can do for it. */
export default function ClipPlayerScreen({ params, onNavigate, onBack }: ClipPlayerProps) {
  const clip = toClip(params.clip);
  const { id, user_id } = clip;
  const { user } = useAuth();
  const { code: ownCode } = useOwnCode();
  const code = clip.referral_code || ownCode;
  const isOwn = id > 0 && (user_id ? user_id === user?.uid : clip.is_mine !== false);
  const creator = clip.creator_name || user?.name || 'Creator';

  useEffect(() => {
    if (id) countView(id);
  }, [id]);

  const [like, setLike] = useState({ liked: clip.liked, likes: clip.likes });
  const liking = useAction(async () => setLike(await setLiked({ id, likes: like.likes }, true)), {
    alert: 'Error',
  });
  const [saved, setSaved] = useState(false);
  const saving = useAction(() => bookmarkClip(id), { alert: 'Error', done: () => setSaved(true) });

  const share = () => {
    const words = clip.caption || clip.topic_name || 'Check this out on Brivano!';
    const link = PUBLIC_WEB_ORIGIN + (ownCode && `?ref=${encodeURIComponent(ownCode)}`);
    void bvShare({ message: `${words}\n\n${link}` }).catch(() => {});
  };
  const figures = [
    { label: 'Views', value: shortCount(clip.views) },
    { label: 'Likes', value: shortCount(like.likes) },
    { label: 'Saves', value: shortCount(clip.saves) },
    { label: 'Taskers', value: String(clip.taskers), color: colors.greenVal },
  ];

  return (
    <Older>
      <Screen bodyStyle={styles.page}>
        <View style={styles.stage}>
          <Player videoUrl={clip.video_url} emoji={clip.emoji || '💸'} />
          <View style={styles.top}>
            <PhotoButton icon="arrow-back" label="Back" onPress={onBack} />
            {isOwn && (
              <PhotoButton
                icon="create-outline"
                label="Edit"
                onPress={() => onNavigate('studio-edit-clip', { clip, videoUri: clip.video_url })}
              />
            )}
          </View>
          <Text style={styles.mark}>{`brv · ${code}`}</Text>
          <View style={styles.words}>
            <Text numberOfLines={2} style={styles.title}>
              {clip.topic_name || clip.caption}
            </Text>
            {clip.caption !== '' && (
              <Text numberOfLines={3} style={styles.caption}>
                {clip.caption}
              </Text>
            )}
            <Text numberOfLines={1} style={styles.caption}>
              {clip.tags || '#brv'}
            </Text>
          </View>
        </View>

        <View style={styles.panel}>
          <View style={styles.row}>
            <Disc aria-hidden size={42} ground={colors.btnBg}>
              <Text allowFontScaling={false} style={styles.letter}>
                {[...(clip.creator_name || user?.name || 'U')][0]?.toUpperCase()}
              </Text>
            </Disc>
            <View style={styles.creator}>
              <Text numberOfLines={2} style={styles.name}>
                {code ? `${creator} · ${code}` : creator}
              </Text>
              <Text style={styles.small}>{`🎯 ${clip.taskers} taskers brought`}</Text>
            </View>
            <Button
              title="Follow"
              variant="secondary"
              onPress={() =>
                onNavigate('studio-public-profile', user_id ? { userId: user_id } : {})
              }
            />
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
              title={saved ? '✅' : '🔖'}
              accessibilityLabel={saved ? 'Saved' : 'Save'}
              variant={saved ? 'primary' : 'secondary'}
              disabled={!id}
              busy={saving.busy}
              onPress={() => !saved && void saving.run()}
            />
            <Button title="Share & earn" onPress={share} style={styles.share} />
          </View>
        </View>
      </Screen>
    </Older>
  );
}

function Player({ videoUrl, emoji }: { videoUrl: string; emoji: string }) {
  const player = useRef<PlayerControls>(null);
  const [playing, setPlaying] = useState(false);
  const [failed, setFailed] = useState(false);
  const source = mediaSource(videoUrl);

  function toggle(): void {
    if (!source) setPlaying(!playing);
    else if (playing) player.current?.pause();
    else player.current?.play();
  }

  return (
    <>
      <Text aria-hidden allowFontScaling={false} style={styles.emoji}>
        {emoji}
      </Text>
      {source && (
        <VideoView
          ref={player}
          {...source}
          loop
          onStatus={(status) => {
            setPlaying(status.playing);
            setFailed(status.failed);
          }}
        />
      )}
      <Pressable
        role="button"
        aria-label={playing ? 'Pause' : 'Play'}
        onPress={toggle}
        style={[styles.play, playing && styles.faint]}
      >
        <Icon name={playing ? 'pause' : 'play'} size={30} color="#FFFFFF" />
      </Pressable>
      {failed && <Text style={styles.failed}>This video could not be played.</Text>}
    </>
  );
}

const SHADOW = { textShadowColor: 'rgba(0,0,0,0.85)', textShadowRadius: 4 } as const;

const styles = StyleSheet.create({
  page: { padding: 0, paddingBottom: 0 },
  stage: {
    flexGrow: 1,
    minHeight: 340,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    backgroundColor: '#07130D',
  },
  emoji: { position: 'absolute', fontSize: 120, opacity: 0.4 },
  play: {
    width: 68,
    height: 68,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 34,
    backgroundColor: 'rgba(0,0,0,0.5)',
  },
  faint: { opacity: 0.35 },
  failed: { ...SHADOW, marginTop: 8, fontSize: 14, color: '#FFFFFF' },
  top: {
    position: 'absolute',
    top: 12,
    right: 12,
    left: 12,
    flexDirection: 'row',
    justifyContent: 'space-between',
    pointerEvents: 'box-none',
  },
  mark: {
    position: 'absolute',
    right: 12,
    bottom: 112,
    overflow: 'hidden',
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: 8,
    fontSize: 13,
    fontWeight: '800',
    color: '#FFFFFF',
    backgroundColor: 'rgba(0,0,0,0.55)',
  },
  words: { position: 'absolute', right: 16, bottom: 12, left: 16, pointerEvents: 'none' },
  title: { ...SHADOW, fontSize: 18, fontWeight: '800', color: '#FFFFFF' },
  caption: { ...SHADOW, marginTop: 2, fontSize: 14, color: '#FFFFFF' },
  panel: { gap: 14, padding: 16 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  letter: { fontSize: 18, fontWeight: '800', color: colors.btnInk },
  creator: { flex: 1, minWidth: 0 },
  name: { fontSize: 15, fontWeight: '700', color: colors.text1 },
  small: { fontSize: 13, color: colors.text2 },
  figure: { flex: 1, alignItems: 'center' },
  value: { fontSize: 18, fontWeight: '800' },
  share: { flex: 1 },
});
