import type { SoundRecorder } from './types';

const PREFERRED_TYPE = 'audio/mp4';

export async function startRecorder(): Promise<SoundRecorder> {
  const stream = await navigator.mediaDevices.getUserMedia({ audio: true });
  const mimeType = MediaRecorder.isTypeSupported(PREFERRED_TYPE) ? PREFERRED_TYPE : undefined;
  const recorder = new MediaRecorder(stream, { mimeType });
  /** The length before the last pause, and when the recording continued. */
  let before = 0;
  let since = Date.now();
  const lengthMs = () => before + (recorder.state === 'recording' ? Date.now() - since : 0);
  recorder.start();
  return {
    lengthMs,
    pause() {
      before = lengthMs();
      recorder.pause();
    },
    resume() {
      since = Date.now();
      recorder.resume();
    },
    async stop() {
      const sound = await new Promise<Blob>((done) => {
        recorder.addEventListener('dataavailable', ({ data }) => done(data));
        recorder.stop();
      });
      for (const track of stream.getTracks()) track.stop();
      return URL.createObjectURL(sound);
    },
  };
}
