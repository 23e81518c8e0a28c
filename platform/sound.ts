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
  const { createAudioPlayer, setAudioModeAsync } = await import('expo-audio');
  await setAudioModeAsync(MODE);
  const player = createAudioPlayer({ uri }, { updateInterval: 250 });
  const following = player.addListener(
    'playbackStatusUpdate',
    ({ currentTime, playing, didJustFinish }) =>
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
    release: () => {
      following.remove();
      player.remove();
    },
  };
}
