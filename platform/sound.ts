import type { AudioStatus } from 'expo-audio';
import { screenHolder } from './awake';
import type { PlayerControls, PlayerStatus } from './types';

export interface SoundStatus {
  /** The current position. */
  ms: number;
  playing: boolean;
  /** The sound has just ended. */
  finished: boolean;
}

export interface Sound {
  play: () => void;
  pause: () => void;
  toStart: () => Promise<void>;
  release: () => void;
}

/** All options are needed: the package's web version doesn't fill in missing ones. */
const MODE = {
  playsInSilentMode: true,
  shouldPlayInBackground: false,
  interruptionMode: 'mixWithOthers',
  allowsRecording: false,
  shouldRouteThroughEarpiece: false,
} as const;

/**
 * Opens a sound file on this phone. It also plays when the phone is muted, but not while another
 * app is open.
 */
export async function openSound(
  uri: string,
  onStatus: (status: SoundStatus) => void,
): Promise<Sound> {
  const { player, release } = await playerOf(uri, 250, ({ currentTime, playing, didJustFinish }) =>
    onStatus({
      ms: Math.round((currentTime || 0) * 1000),
      playing: Boolean(playing),
      finished: Boolean(didJustFinish),
    }),
  );
  return {
    play: () => player.play(),
    pause: () => player.pause(),
    toStart: () => player.seekTo(0),
    release,
  };
}

export interface Track extends PlayerControls {
  release: () => void;
}

/**
 * Like `openSound`, for long recordings: it reports twice a second, and can be played at other
 * speeds.
 */
export async function openTrack(
  uri: string,
  onStatus: (status: PlayerStatus) => void,
): Promise<Track> {
  const { player, release } = await playerOf(uri, 500, ({ currentTime, duration, playing }) =>
    onStatus({ seconds: currentTime || 0, duration: duration || 0, playing: Boolean(playing) }),
  );
  return {
    play: () => player.play(),
    pause: () => player.pause(),
    seekTo: (seconds) => void player.seekTo(seconds).catch(() => undefined),
    setRate: (rate) => {
      player.shouldCorrectPitch = true;
      player.setPlaybackRate(rate, 'high');
    },
    release,
  };
}

async function playerOf(
  uri: string,
  updateInterval: number,
  onStatus: (status: AudioStatus) => void,
) {
  const { createAudioPlayer, setAudioModeAsync } = await import('expo-audio');
  await setAudioModeAsync(MODE);
  const player = createAudioPlayer({ uri }, { updateInterval });
  hearRefusals(player as { media?: Playing });
  const holdScreen = screenHolder();
  const following = player.addListener('playbackStatusUpdate', (status) => {
    holdScreen(Boolean(status.playing));
    onStatus(status);
  });
  const release = () => {
    following.remove();
    holdScreen(false);
    // Both calls are needed: after `remove` alone, the sound would play on, and nothing could pause
    // it.
    player.remove();
    player.release();
  };
  return { player, release };
}

interface Playing {
  play: () => Promise<void>;
}

/**
 * In a browser, `play` rejects if the member leaves the page before the sound starts, and the
 * package doesn't catch that.
 */
function hearRefusals({ media }: { media?: Playing }): void {
  if (!media) return;
  const start = media.play.bind(media);
  media.play = () => start().catch(() => undefined);
}
