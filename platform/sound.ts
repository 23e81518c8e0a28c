import type { AudioStatus } from 'expo-audio';
import { screenHolder } from './awake';
import type { PlayerControls, PlayerStatus } from './types';

export interface SoundStatus {
  /** How far it has come. */
  ms: number;
  playing: boolean;
  /** It has just come to its end. */
  finished: boolean;
}

export interface Sound {
  play: () => void;
  pause: () => void;
  toStart: () => Promise<void>;
  release: () => void;
}

/** Whole, since a browser's form of the package takes no part of one. */
const MODE = {
  playsInSilentMode: true,
  shouldPlayInBackground: false,
  interruptionMode: 'mixWithOthers',
  allowsRecording: false,
  shouldRouteThroughEarpiece: false,
} as const;

/** Plays a sound file of this phone, also when the phone is silenced, but not behind other apps. */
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

/** The same for what is long: it reports twice a second, and can be listened to at other speeds. */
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
    // Android only forgets a player that is removed: it would go on playing, and not pause either.
    player.remove();
    player.release();
  };
  return { player, release };
}

interface Playing {
  play: () => Promise<void>;
}

/** A browser's start fails when the page is left before it; the package lets nobody hear of that. */
function hearRefusals({ media }: { media?: Playing }): void {
  if (!media) return;
  const start = media.play.bind(media);
  media.play = () => start().catch(() => undefined);
}
