import type { AudioStatus } from 'expo-audio';
import { createScreenHolder } from './awake';
import type { PlayerControls, PlayerStatus } from './types';

export interface SoundStatus {
  /** The current position. */
  positionMs: number;
  playing: boolean;
  /** The sound has just ended. */
  finished: boolean;
}

export interface Sound {
  play: () => void;
  pause: () => void;
  rewind: () => Promise<void>;
  release: () => void;
}

/** All options are needed: the package's web version doesn't fill in missing ones. */
const AUDIO_MODE = {
  playsInSilentMode: true,
  shouldPlayInBackground: false,
  interruptionMode: 'mixWithOthers',
  allowsRecording: false,
  shouldRouteThroughEarpiece: false,
} as const;

/**
 * Opens a sound file on this phone. It also plays when the phone is muted, but not while another
 * app is open. Calls `onFail` if the phone can't play the file, which it only notices later.
 */
export async function openSound(
  uri: string,
  onStatus: (status: SoundStatus) => void,
  onFail: () => void,
): Promise<Sound> {
  const { player, release } = await createPlayer(
    uri,
    250,
    ({ currentTime, playing, didJustFinish }) =>
      onStatus({
        positionMs: Math.round((currentTime || 0) * 1000),
        playing: Boolean(playing),
        finished: Boolean(didJustFinish),
      }),
    onFail,
  );
  return {
    play: () => player.play(),
    pause: () => player.pause(),
    rewind: () => player.seekTo(0),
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
  onFail: () => void,
): Promise<Track> {
  const { player, release } = await createPlayer(
    uri,
    500,
    ({ currentTime, duration, playing }) =>
      onStatus({ seconds: currentTime || 0, duration: duration || 0, playing: Boolean(playing) }),
    onFail,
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

async function createPlayer(
  uri: string,
  updateInterval: number,
  onStatus: (status: AudioStatus) => void,
  onFail: () => void,
) {
  const { createAudioPlayer, setAudioModeAsync } = await import('expo-audio');
  await setAudioModeAsync(AUDIO_MODE);
  const player = createAudioPlayer({ uri }, { updateInterval });
  catchRefusals(player as { media?: MediaElement }, () =>
    onStatus({ ...player.currentStatus, playing: false, didJustFinish: true }),
  );
  const holdScreen = createScreenHolder();
  const subscription = player.addListener('playbackStatusUpdate', (status) => {
    holdScreen(Boolean(status.playing));
    onStatus(status);
    if (status.error) onFail();
  });
  const release = () => {
    subscription.remove();
    holdScreen(false);
    // Both calls are needed: after `remove` alone, the sound would play on, and nothing could pause
    // it.
    player.remove();
    player.release();
  };
  return { player, release };
}

interface MediaElement {
  play: () => Promise<void>;
}

/**
 * In a browser, `play` rejects if the member leaves the page before the sound starts, and the
 * package doesn't catch that. Safari also refuses if the tap was more than 5 seconds ago. Another
 * tap can then start the sound.
 */
function catchRefusals({ media }: { media?: MediaElement }, onRefuse: () => void): void {
  if (!media) return;
  const play = media.play.bind(media);
  media.play = () =>
    play().catch((error: Error) => {
      if (error.name === 'NotAllowedError') onRefuse();
    });
}
