import type { SoundRecorder } from './types';

const PREFERRED_TYPE = 'audio/mp4';

export async function startRecorder(): Promise<SoundRecorder> {
  const stream = await navigator.mediaDevices.getUserMedia({ audio: true });
  const mimeType = MediaRecorder.isTypeSupported(PREFERRED_TYPE) ? PREFERRED_TYPE : undefined;
  const recorder = new MediaRecorder(stream, { mimeType });
  /** The length before the last pause, and when the recording continued. */
  let earlierMs = 0;
  let resumedAt = Date.now();
  const lengthMs = () => earlierMs + (recorder.state === 'recording' ? Date.now() - resumedAt : 0);
  recorder.start();
  return {
    lengthMs,
    pause() {
      earlierMs = lengthMs();
      recorder.pause();
    },
    resume() {
      resumedAt = Date.now();
      recorder.resume();
    },
    async stop() {
      const sound = await new Promise<Blob>((resolve) => {
        recorder.addEventListener('dataavailable', ({ data }) => resolve(data));
        recorder.stop();
      });
      for (const track of stream.getTracks()) track.stop();
      return URL.createObjectURL(sound);
    },
  };
}
