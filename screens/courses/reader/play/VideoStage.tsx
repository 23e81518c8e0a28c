/*
 * Plays a downloaded video and shows its progress and buttons. `VideoView` reports each status to
 * `onStatus`, which passes it on to `usePlayer`; the buttons call the player, which steers the
 * view through the `controls` ref. Notes lie on top of the view instead of replacing it, because
 * the view must be mounted to open the file and report at all.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { VideoStatus } from '@/platform/types';
import { VideoView } from '@/platform/VideoView';
import { c, radius, space } from '@/theme/tokens';
import { Frame, FrameNote } from './Frame';
import { PlayerButton } from './PlayerButton';
import { clock, type Player, playedPct, usePlayer } from './usePlayer';

interface VideoStageProps {
  uri: string;
  lessonId: number;
}

export function VideoStage({ uri, lessonId }: VideoStageProps) {
  const player = usePlayer(lessonId);
  const [problem, setProblem] = useState<string>();
  // Never goes back to false, so the opening note doesn't return when a later status isn't ready.
  const [isOpen, setOpen] = useState(false);

  // Keeps `ready`, `failed` and the reason out of the player's status. The last known duration has
  // to survive a 0, since `seek` limits its target to the duration and would jump to the start.
  function onStatus({ ready, failed, problem: reason, ...status }: VideoStatus): void {
    // While a player seeks, it reports a duration of 0 for a moment.
    player.setStatus((previous) => ({ ...status, duration: status.duration || previous.duration }));
    if (ready || status.duration > 0) setOpen(true);
    // A later failure without a reason keeps the earlier one, and the general text is only used if
    // there was none.
    if (failed)
      setProblem(
        (previous) => reason || previous || 'This video could not be played on this device.',
      );
  }

  return (
    <View style={styles.stage}>
      <Frame>
        <VideoView ref={player.controls} uri={uri} onStatus={onStatus} />
        {problem ? (
          <FrameNote icon="alert-circle-outline" title={problem} />
        ) : (
          !isOpen && <FrameNote title="Opening the video…" />
        )}
      </Frame>
      <Controls player={player} />
    </View>
  );
}

/**
 * The bar only shows progress and takes no touches; seeking is done with the skip buttons. At 150
 * of 600 seconds, it is filled to 25%.
 */
function Controls({ player }: { player: Player }) {
  const { seconds, duration, playing, speed } = player;
  const pct = playedPct(player);
  return (
    <>
      <View
        accessible
        role="progressbar"
        aria-label={`${clock(seconds)} of ${clock(duration)}`}
        aria-valuemin={0}
        aria-valuemax={100}
        aria-valuenow={Math.round(pct)}
        style={styles.track}
      >
        <View style={[styles.played, { width: `${pct}%` }]} />
      </View>
      <View style={styles.bar}>
        <Text style={styles.time}>{`${clock(seconds)} / ${clock(duration)}`}</Text>
        <PlayerButton label="Back 15 seconds" icon="play-back" onPress={player.skipBack} />
        <PlayerButton
          isMain
          label={playing ? 'Pause' : 'Play'}
          icon={playing ? 'pause' : 'play'}
          isOn={playing}
          onPress={player.togglePlaying}
        />
        <PlayerButton label="Forward 15 seconds" icon="play-forward" onPress={player.skipForward} />
        <PlayerButton
          label={`Playback speed ${speed} times`}
          text={`${speed}x`}
          onPress={player.changeSpeed}
        />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  stage: { marginBottom: space.md },
  track: {
    height: 5,
    marginTop: space.sm,
    borderRadius: radius.pill,
    overflow: 'hidden',
    backgroundColor: c.chip,
  },
  played: { height: 5, backgroundColor: c.green },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginTop: space.sm,
  },
  time: { minWidth: 82, fontSize: 13, fontVariant: ['tabular-nums'], color: c.muted },
});
