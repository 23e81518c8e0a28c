/*
 * Records sound through `expo-audio` and returns an object whose methods share one recorder, one
 * repeating timer and one hold on the screen. Recording is allowed in the audio mode before the
 * recorder is prepared. A failed start and `stop` both release the recorder and then switch the
 * mode back.
 */
import { record, text } from '@/utils/json';
import { createScreenHolder } from './awake';
import { dropCopy } from './fileCopy';
import type { SoundRecorder } from './types';

const PAUSE_AGAIN_MS = 100;

/** Starts recording sound. The app must already have the permission for the microphone. */
export async function startRecorder(): Promise<SoundRecorder> {
  const { AudioModule, RecordingPresets, setAudioModeAsync } = await import('expo-audio');
  const { extension, sampleRate, numberOfChannels, bitRate, android } =
    RecordingPresets.HIGH_QUALITY;
  // The options for Android are nested in the preset. Spreading them last puts them at the top
  // level, where they win over common ones of the same name.
  const common = { extension, sampleRate, numberOfChannels, bitRate, isMeteringEnabled: false };
  const recorder = new AudioModule.AudioRecorder({ ...common, ...android });
  await setAudioModeAsync({ allowsRecording: true, playsInSilentMode: true });
  try {
    await recorder.prepareToRecordAsync();
    recorder.record();
  } catch (error) {
    // The caller gets no object to stop after a failed start, so the cleanup has to happen here.
    recorder.release();
    await setAudioModeAsync({ allowsRecording: false, playsInSilentMode: true });
    throw error;
  }
  let pauseTimer: ReturnType<typeof setInterval> | undefined;
  const holdScreen = createScreenHolder();
  holdScreen(true);
  return {
    lengthMs: () => recorder.getStatus().durationMillis,
    pause() {
      recorder.pause();
      holdScreen(false);
      // Otherwise, Android continues the recording when the member comes back from another app.
      pauseTimer = setInterval(() => {
        if (recorder.isRecording) recorder.pause();
      }, PAUSE_AGAIN_MS);
    },
    resume() {
      // Must come before `record`, or the timer would pause the new recording within 100 ms.
      clearInterval(pauseTimer);
      recorder.record();
      holdScreen(true);
    },
    async stop() {
      clearInterval(pauseTimer);
      holdScreen(false);
      try {
        const uri = text(record(await recorder.stop()).url);
        if (uri) return uri;
        // Android couldn't finish the file, so no player could play it.
        await dropCopy(recorder.uri ?? '');
        throw new Error('Your phone may be full. Free some space and try again.');
      } finally {
        // Runs on success and on failure, and only after `dropCopy` has read `recorder.uri`.
        recorder.release();
        await setAudioModeAsync({ allowsRecording: false, playsInSilentMode: true });
      }
    },
  };
}
