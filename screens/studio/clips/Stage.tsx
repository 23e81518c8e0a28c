/*
 * Draws a clip's video as a stage, with the Back and Edit buttons and the clip's words laid over
 * it. Stage works out the address and the texts, and Player handles playback. Control runs in a
 * loop: a press calls the video view through a ref, and the view's status reports then set the
 * icon and the failure message.
 */
import { useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Clip } from '@/member-frame/data/clips';
import { Heading } from '@/member-frame/kit/Heading';
import { PhotoButton } from '@/member-frame/kit/PhotoButton';
import { Icon } from '@/platform/Icon';
import { LiveRegionText } from '@/platform/LiveRegion';
import type { PlayerControls } from '@/platform/types';
import { VideoView } from '@/platform/VideoView';
import { useClipVideo, videoSource } from '@/screens/studio/clipVideo';

interface StageProps {
  clip: Clip;
  /** The referral code that is shown on the clip. */
  code: string;
  onBack: () => void;
  /** Only for the clip's creator. */
  onEdit?: () => void;
}

/** The clip's video, with its text over it. */
export function Stage({ clip, code, onBack, onEdit }: StageProps) {
  const videoUri = useClipVideo(clip);
  // The topic's name comes first and the caption stands in for it. If both are empty, there is no
  // heading.
  const title = clip.topic_name || clip.caption;
  // Player comes first so that the buttons and words lie on top of it. The words ignore touches,
  // and the row of buttons takes them only on the buttons themselves, so the play button can still
  // be pressed beneath them.
  return (
    <View style={styles.stage}>
      <Player videoUri={videoUri} emoji={clip.emoji || '💸'} />
      <View style={styles.top}>
        <PhotoButton icon="arrow-back" label="Back" onPress={onBack} />
        {onEdit && <PhotoButton icon="create-outline" label="Edit" onPress={onEdit} />}
      </View>
      <View style={styles.words}>
        <Text style={styles.mark}>{`brv · ${code}`}</Text>
        {title !== '' && (
          <Heading level={1} numberOfLines={2} style={styles.title}>
            {title}
          </Heading>
        )}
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
  );
}

function Player({ videoUri, emoji }: { videoUri: string; emoji: string }) {
  const player = useRef<PlayerControls>(null);
  // Follows what the video view reports, not the press, so the icon doesn't say "Pause" before the
  // video really plays.
  const [isPlaying, setPlaying] = useState(false);
  const [hasFailed, setFailed] = useState(false);
  const source = videoSource(videoUri);

  function togglePlaying(): void {
    // Without a source no VideoView is mounted, so no status would ever report the failure. It is
    // set here instead, on the first press, and not as soon as the page opens.
    if (!source) setFailed(true);
    else if (isPlaying) player.current?.pause();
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
            // Each report replaces the earlier result, so the message goes away if a later status
            // is no longer a failure.
            setFailed(status.failed);
          }}
        />
      )}
      <Pressable
        role="button"
        aria-label={isPlaying ? 'Pause' : 'Play'}
        onPress={togglePlaying}
        style={[styles.play, isPlaying && styles.faint]}
      >
        <Icon name={isPlaying ? 'pause' : 'play'} size={30} color="#FFFFFF" />
      </Pressable>
      {hasFailed && (
        <LiveRegionText style={styles.failed}>This video could not be played.</LiveRegionText>
      )}
    </>
  );
}

/**
 * Spread into the texts that lie directly on the picture, to keep white letters readable on a
 * bright video. The code's label has a dark background of its own instead.
 */
const SHADOW = { textShadowColor: 'rgba(0,0,0,0.85)', textShadowRadius: 4 } as const;

const styles = StyleSheet.create({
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
    alignSelf: 'flex-end',
    overflow: 'hidden',
    marginBottom: 10,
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
});
