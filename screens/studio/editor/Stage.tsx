/*
 * Shows the preview with the edit's text on top, and connects the player with the timeline. With a
 * video, the player decides: a press only asks it to play or pause, and its status then sets
 * `isPlaying` and `playhead`. A drag on the timeline goes the other way, through `onMove` to the
 * playhead and through `onSeek` to the player.
 */
import { useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { Icon } from '@/platform/Icon';
import type { PlayerControls } from '@/platform/types';
import { VideoView } from '@/platform/VideoView';
import { CodeNote } from '@/screens/studio/cards/CodeNote';
import { videoSource } from '@/screens/studio/clipVideo';
import { clock, type Edit } from './edit';
import { Timeline } from './Timeline';

interface StageProps {
  videoUri: string;
  label: string;
  length: number;
  code: string;
  edit: Edit;
  /** Leaves room for the open tool. */
  isSmall: boolean;
}

/** The video and its timeline. While the video plays, only they render. */
export function Stage({ videoUri, label, length, code, edit, isSmall }: StageProps) {
  // Null while no `VideoView` is mounted, so a seek without a video does nothing but is allowed.
  const player = useRef<PlayerControls>(null);
  const [isPlaying, setPlaying] = useState(false);
  const [playhead, setPlayhead] = useState(0);
  const [hasFailed, setFailed] = useState(false);
  const { height } = useWindowDimensions();
  const source = videoSource(videoUri);
  // After a failure, the stage behaves as if there were no video, and adds a note.
  const hasVideo = source && !hasFailed;

  // With a video, the state isn't set here, since the player may start late or not at all. Without
  // one, no status will ever come, so the press flips the state itself.
  function togglePlaying(): void {
    if (!hasVideo) setPlaying(!isPlaying);
    else if (isPlaying) player.current?.pause();
    else player.current?.play();
  }

  // In a window 800 high, the stage is 280 high, or 160 while a tool is open. Without a tool, the
  // limit of 420 applies from a window height of 1200.
  return (
    <>
      <Pressable
        role="button"
        aria-label={isPlaying ? 'Pause' : 'Play'}
        onPress={togglePlaying}
        style={[styles.stage, { height: Math.min(height * (isSmall ? 0.2 : 0.35), 420) }]}
      >
        {hasVideo && (
          <VideoView
            ref={player}
            {...source}
            onStatus={(status) => {
              // Also runs when the video stops by itself, which brings the play icon back.
              setPlaying(status.playing);
              // `length` is rounded, so the player can run slightly past it. With a length of 13,
              // a status of 13.6 seconds rounds to 14 and is cut to 13.
              setPlayhead(Math.min(Math.round(status.seconds), length));
              // Only switches on: a later status without a failure doesn't bring the player back.
              if (status.failed) setFailed(true);
            }}
          />
        )}
        {(!isPlaying || !hasVideo) && (
          <Icon name={isPlaying ? 'pause' : 'play'} size={56} color="rgba(255,255,255,0.85)" />
        )}
        {hasFailed && <Text style={styles.note}>This video could not be played here.</Text>}
        {edit.text !== '' && (
          <Text
            numberOfLines={isSmall ? 2 : 4}
            maxFontSizeMultiplier={1}
            style={[styles.overlay, isSmall && styles.lower]}
          >
            {edit.text}
          </Text>
        )}
        <View style={styles.line}>
          <Text
            numberOfLines={1}
            style={[styles.time, styles.clock]}
          >{`${clock(playhead)} / ${clock(length)}`}</Text>
          <Text numberOfLines={1} style={[styles.time, styles.label]}>
            {label}
          </Text>
        </View>
      </Pressable>
      <CodeNote code={code} />
      <Timeline
        length={length}
        edit={edit}
        playhead={playhead}
        onMove={setPlayhead}
        onSeek={(seconds) => player.current?.seekTo(seconds)}
      />
    </>
  );
}

/**
 * Keeps the white text readable on bright frames.
 */
const SHADOW = { textShadowColor: 'rgba(0,0,0,0.9)', textShadowRadius: 5 } as const;

/**
 * On a narrow screen, only `label` may shrink, so a long title is cut while the time stays whole.
 */
const styles = StyleSheet.create({
  stage: {
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    marginBottom: 10,
    borderRadius: 16,
    backgroundColor: '#07130D',
  },
  note: { marginTop: 6, fontSize: 13, color: '#FFFFFF' },
  overlay: {
    ...SHADOW,
    position: 'absolute',
    top: '40%',
    left: 12,
    right: 12,
    maxHeight: '50%',
    fontSize: 24,
    fontWeight: '800',
    textAlign: 'center',
    color: '#FFFFFF',
  },
  lower: { fontSize: 16 },
  line: {
    position: 'absolute',
    right: 12,
    bottom: 8,
    left: 12,
    flexDirection: 'row',
    justifyContent: 'space-between',
    gap: 12,
  },
  time: { ...SHADOW, fontSize: 13, fontWeight: '700', color: '#FFFFFF' },
  clock: { flexShrink: 0 },
  label: { flexShrink: 1 },
});
