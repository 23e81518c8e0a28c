/*
 * Records the microphone with the browser's `MediaRecorder`, which reports no length, so a small
 * clock adds up the time between pauses. The whole sound arrives as one blob after the recorder
 * stops, and `stop` turns it into an object URL.
 */
import type { SoundRecorder } from './types';

const PREFERRED_TYPE = 'audio/mp4';

export async function startRecorder(): Promise<SoundRecorder> {
  const stream = await navigator.mediaDevices.getUserMedia({ audio: true });
  const mimeType = MediaRecorder.isTypeSupported(PREFERRED_TYPE) ? PREFERRED_TYPE : undefined;
  const recorder = new MediaRecorder(stream, { mimeType });
  /** The length before the last pause, and when the recording continued. */
  let earlierMs = 0;
  let resumedAt: number | undefined = Date.now();
  // With 5,000 ms before a pause and 2,000 ms since resuming, this gives 7,000.
  const lengthMs = () => earlierMs + (resumedAt === undefined ? 0 : Date.now() - resumedAt);
  const stopClock = () => {
    // Must run before `resumedAt` is cleared. A second call adds nothing, so pausing and then
    // stopping is fine.
    earlierMs = lengthMs();
    resumedAt = undefined;
  };
  // The browser stops the recorder itself when the microphone is unplugged.
  recorder.addEventListener('stop', stopClock);
  const sound = new Promise<Blob>((resolve) => {
    recorder.addEventListener('dataavailable', ({ data }) => resolve(data));
  });
  recorder.start();
  return {
    lengthMs,
    pause() {
      recorder.pause();
      stopClock();
    },
    resume() {
      recorder.resume();
      resumedAt = Date.now();
    },
    async stop() {
      // If the browser has already stopped the recorder, `sound` has its blob.
      if (recorder.state !== 'inactive') recorder.stop();
      const uri = URL.createObjectURL(await sound);
      for (const track of stream.getTracks()) track.stop();
      return uri;
    },
  };
}
