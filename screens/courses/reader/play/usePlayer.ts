import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { PlayerControls, PlayerStatus } from '@/platform/types';
import { loadVideoPosition, saveVideoPosition } from '@/screens/courses/reader/positions';
import { minutesAndSeconds } from '@/utils/dates';

const PLAYBACK_SPEEDS = [0.75, 1, 1.25, 1.5, 2] as const;
const NORMAL_SPEED = 1;
const SKIP_SECONDS = 15;
/** This close to the end, "Play" starts again from the beginning. */
const AT_END_S = 0.5;

const NOT_OPEN: PlayerStatus = { seconds: 0, duration: 0, playing: false };

/** The controls that video and audio lessons share. Also stores the position on the phone. */
export function usePlayer(lessonId: number) {
  const controls = useRef<PlayerControls>(null);
  const [status, setStatus] = useState(NOT_OPEN);
  const [speedIndex, setSpeedIndex] = useState<number>(PLAYBACK_SPEEDS.indexOf(NORMAL_SPEED));
  const { seconds, duration, playing } = status;
  const speed = PLAYBACK_SPEEDS[speedIndex] ?? NORMAL_SPEED;

  function seek(to: number): void {
    const target = Math.min(Math.max(to, 0), duration);
    controls.current?.seekTo(target);
    setStatus((previous) => ({ ...previous, seconds: target }));
  }
  useStoredPosition(lessonId, status, seek);

  return {
    controls,
    ...status,
    speed,
    /** Call this with each status of the player. */
    setStatus,
    seek,
    skipBack: () => seek(seconds - SKIP_SECONDS),
    skipForward: () => seek(seconds + SKIP_SECONDS),
    togglePlaying() {
      if (playing) return controls.current?.pause();
      if (duration > 0 && seconds > duration - AT_END_S) seek(0);
      controls.current?.play();
    },
    changeSpeed() {
      const next = (speedIndex + 1) % PLAYBACK_SPEEDS.length;
      setSpeedIndex(next);
      controls.current?.setRate(PLAYBACK_SPEEDS[next] ?? NORMAL_SPEED);
    },
  };
}

export type Player = ReturnType<typeof usePlayer>;

/** Continues at the stored position. Only stores new positions after that. */
function useStoredPosition(
  lessonId: number,
  { seconds, duration }: PlayerStatus,
  seek: (seconds: number) => void,
): void {
  const [isRestored, setRestored] = useState(false);
  const savedSeconds = useRef(0);
  const restore = useEffectEvent((storedSeconds: number) => {
    if (storedSeconds > 0) seek(storedSeconds);
    savedSeconds.current = storedSeconds;
    setRestored(true);
  });
  const isLengthKnown = duration > 0;
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, as soon as its length is known
  useEffect(() => {
    let isCurrent = isLengthKnown && !isRestored;
    if (isCurrent) {
      loadVideoPosition(lessonId, duration).then((storedSeconds) => {
        if (isCurrent) restore(storedSeconds);
      });
    }
    return () => {
      isCurrent = false;
    };
  }, [lessonId, isLengthKnown]);
  useEffect(() => {
    if (!isRestored || duration <= 0 || Math.abs(seconds - savedSeconds.current) < 1) return;
    savedSeconds.current = seconds;
    saveVideoPosition(lessonId, seconds, duration);
  }, [lessonId, isRestored, seconds, duration]);
}

/** Returns "4:07" or "75:00", and "0:00" for invalid values. */
export const clock = (seconds: number): string =>
  minutesAndSeconds(Number.isFinite(seconds) && seconds > 0 ? Math.floor(seconds) : 0);

/** Returns a percentage from 0 to 100. */
export const playedPct = ({ seconds, duration }: PlayerStatus): number =>
  duration > 0 ? Math.min(100, (seconds / duration) * 100) : 0;
