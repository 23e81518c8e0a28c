import type { OnPiece, RecorderResult } from './types';

/** In the browser, screen capture replaces the phone's recorder. */

interface Recording {
  recorder: MediaRecorder;
  /** The whole video, once the recording has ended. */
  video: Promise<Blob>;
}

/** At this rate, ten minutes are still small enough to upload. */
const BITS_PER_SECOND = 2_500_000;

let currentRecording: Recording | undefined;

const MISSING: RecorderResult = { status: 'error', error: 'Not available on this platform' };

export async function startRecording(withMic = true, onPiece?: OnPiece): Promise<RecorderResult> {
  if (!navigator.mediaDevices?.getDisplayMedia) return MISSING;
  try {
    const options = { video: true, preferCurrentTab: true } as DisplayMediaStreamOptions;
    const stream = await navigator.mediaDevices.getDisplayMedia(options);
    const voice = withMic ? await openMicrophone() : [];
    void stopRecording();
    currentRecording = recordStream(new MediaStream([...stream.getTracks(), ...voice]), onPiece);
    return { status: 'success' };
  } catch (error) {
    const { name, message } = error as DOMException;
    return name === 'NotAllowedError'
      ? { status: 'permission_denied' }
      : { status: 'error', error: message };
  }
}

/** Without a microphone or the permission to use it, the video has no sound. */
async function openMicrophone(): Promise<MediaStreamTrack[]> {
  const stream = await navigator.mediaDevices.getUserMedia({ audio: true }).catch(() => undefined);
  return stream?.getTracks() ?? [];
}

function recordStream(stream: MediaStream, onPiece?: OnPiece): Recording {
  const recorder = new MediaRecorder(stream, { bitsPerSecond: BITS_PER_SECOND });
  const pieces: Blob[] = [];
  recorder.ondataavailable = ({ data }) => {
    pieces.push(data);
    onPiece?.(data);
  };
  const video = new Promise<Blob>((resolve) => {
    recorder.onstop = () => {
      for (const track of stream.getTracks()) track.stop();
      resolve(new Blob(pieces, { type: recorder.mimeType }));
    };
  });
  // If the member ends the capture in the browser's own bar, the microphone would otherwise go on.
  for (const track of stream.getVideoTracks()) track.onended = () => endRecorder(recorder);
  recorder.start(1_000);
  return { recorder, video };
}

function endRecorder(recorder: MediaRecorder): void {
  if (recorder.state !== 'inactive') recorder.stop();
}

/**
 * The member may already have stopped the capture in the browser's own bar. Then the video up to
 * that point counts.
 */
export async function stopRecording(): Promise<RecorderResult> {
  const recording = currentRecording;
  currentRecording = undefined;
  if (!recording) return { status: 'error', error: 'Nothing is being recorded' };
  endRecorder(recording.recorder);
  return { status: 'success', outputURL: URL.createObjectURL(await recording.video) };
}

export async function isRecording(): Promise<boolean> {
  return currentRecording?.recorder.state === 'recording';
}
