import type { ComponentType } from 'react';
import { account } from '@/api/account';
import type { OnPiece, RecorderResult } from '@/modules/screen-recorder/types';
import { allowMicrophone } from '@/platform/microphone';
import { guardPage } from '@/platform/pageGuard';
import { allowCamera } from '@/platform/pickers';
import type { CameraPreviewProps } from '@/platform/types';
import { bvAlert } from '@/services/alert';
import type { Navigate } from '@/utils/routes';
import { type Readable, Store } from '@/utils/store';
import { growVideo } from './growingVideo';
import { keepVideo } from './keptVideos';

/** Records the phone's screen while the member uses the app. */

const MAX_SECONDS = 600;

export type CameraMode = 'full' | 'bubble' | 'off';
export type BubbleShape = 'square' | 'rectangle' | 'circle';

export interface RecordingState {
  isGlobalRecording: boolean;
  /** The panel shows Start. */
  recArmed: boolean;
  panelExpanded: boolean;
  /** Whether a video is being made. Without a recorder, only the clock runs. */
  filming: boolean;
  /** Whether the recording has sound. */
  micOn: boolean;
  cameraMode: CameraMode;
  /** `undefined` without a camera or the permission to use it. */
  Camera: ComponentType<CameraPreviewProps> | undefined;
  facing: CameraPreviewProps['facing'];
  bubbleSize: number;
  bubbleShape: BubbleShape;
  /** Where the bubble was dragged to, from its home corner. */
  bubbleX: number;
  bubbleY: number;
  /** What the recording is about, for the screen that opens when it ends. */
  topic: unknown;
  /** The member who is recording. */
  owner: number | undefined;
  startedAt: number | undefined;
}

const IDLE: RecordingState = {
  isGlobalRecording: false,
  recArmed: false,
  panelExpanded: false,
  filming: false,
  micOn: true,
  cameraMode: 'bubble',
  Camera: undefined,
  facing: 'front',
  bubbleSize: 170,
  bubbleShape: 'square',
  bubbleX: 0,
  bubbleY: 0,
  topic: undefined,
  owner: undefined,
  startedAt: undefined,
};

export const recording = new Store<RecordingState>(IDLE);

export function changeRecording(changes: Partial<RecordingState>): void {
  recording.set({ ...recording.get(), ...changes });
}

function clockMs({ startedAt = Date.now() }: RecordingState): number {
  return Math.min(Math.max(0, Date.now() - startedAt), MAX_SECONDS * 1_000);
}

/**
 * The clock in whole seconds, up to ten minutes. It reads the time instead of counting, as nothing
 * counts while the phone sleeps.
 */
export const globalSeconds: Readable<number> = {
  get: () => Math.floor(clockMs(recording.get()) / 1_000),
  subscribe(listener) {
    let timer: ReturnType<typeof setTimeout> | undefined;
    let lastSeconds: number | undefined;
    const update = () => {
      clearTimeout(timer);
      const ms = clockMs(recording.get());
      const seconds = Math.floor(ms / 1_000);
      if (seconds !== lastSeconds) {
        lastSeconds = seconds;
        listener(seconds);
      }
      const isRunning = recording.get().startedAt !== undefined && seconds < MAX_SECONDS;
      if (isRunning) timer = setTimeout(update, 1_000 - (ms % 1_000));
    };
    const unsubscribe = recording.subscribe(update);
    return () => {
      clearTimeout(timer);
      unsubscribe();
    };
  },
};

const loadRecorder = () => import('@/modules/screen-recorder');
const loadPreview = () => import('@/platform/camera');

/** The current recording, which is stored piece by piece. */
let growingVideo: ReturnType<typeof growVideo> | undefined;
/** The start or stop that is running now. */
let runningWork: Promise<void> | undefined;
/**
 * Counts how often the panel was closed. A start that is still waiting for permissions gives up if
 * the number has changed.
 */
let closeCount = 0;

/** Runs `work`, unless another start or stop is still running. */
async function runAlone(work: () => Promise<void>): Promise<void> {
  if (runningWork) return;
  runningWork = work();
  await runningWork.finally(() => {
    runningWork = undefined;
  });
}

/** Shows the floating panel, ready to start a recording about the topic. */
export function armRecorder(topic?: unknown): void {
  // A running recording keeps its panel and its topic.
  if (recording.get().isGlobalRecording) return;
  changeRecording({ recArmed: true, cameraMode: 'bubble', topic });
  // Loads the code before the member presses Start. Browsers only let a page record the screen
  // right after a tap, so there is no time to load it then.
  void Promise.allSettled([loadRecorder(), loadPreview()]);
}

/** Shows the panel on a page that has no topic. A topic that was chosen before stays. */
export function offerRecorder(): void {
  if (!recording.get().recArmed) armRecorder();
}

export const startRecording = (topic?: unknown): Promise<void> =>
  runAlone(() => beginRecording(topic));

async function beginRecording(topic: unknown): Promise<void> {
  const oldCloseCount = closeCount;
  const Camera = await loadCamera();
  const micOn = await allowMicrophone().catch(() => true);
  const video = growVideo(topic);
  const { status, error = 'The recorder did not start' } = await startRecorder(video.add);
  // A recorder that is already running refuses to start again, but continues.
  const filming = status === 'success' || (await isFilming());
  const { isGlobalRecording, recArmed, cameraMode } = recording.get();
  if (closeCount !== oldCloseCount) {
    // `closeRecorder` ends a recording that was already running, and opens its preview.
    if (filming && !isGlobalRecording) {
      await stopRecorder();
      await video.end('', 0);
    }
    return;
  }
  if (status === 'permission_denied') {
    if (filming) return;
    bvAlert(
      'Your screen is not being recorded',
      'No video is being made. Press Start again and allow Brivano to record your screen.',
    );
    return;
  }
  if (!filming) {
    bvAlert(
      'No video is being made',
      `${error}. The timer is running, but nothing is being recorded.`,
    );
  }
  if (status === 'success') growingVideo = video;
  guardPage('recording', filming);
  changeRecording({
    isGlobalRecording: true,
    recArmed: false,
    filming,
    micOn,
    Camera,
    // Keep what the member chose on the panel, so that the camera never films them unasked.
    cameraMode: recArmed ? cameraMode : 'bubble',
    bubbleX: 0,
    bubbleY: 0,
    topic,
    owner: account.uid(),
    startedAt: Date.now(),
  });
}

async function loadCamera(): Promise<RecordingState['Camera']> {
  try {
    return (await allowCamera()) ? (await loadPreview()).default : undefined;
  } catch {
    return undefined;
  }
}

async function startRecorder(onPiece: OnPiece): Promise<RecorderResult> {
  try {
    const result = await (await loadRecorder()).startRecording(true, onPiece);
    console.log('[ScreenRecorder] start result:', JSON.stringify(result));
    if (result.error) console.log('[ScreenRecorder] start error:', result.error);
    return result;
  } catch (error) {
    console.log('[ScreenRecorder] start exception:', error);
    return { status: 'error' };
  }
}

async function stopRecorder(): Promise<RecorderResult> {
  try {
    const result = await (await loadRecorder()).stopRecording();
    console.log('[ScreenRecorder] stop result:', JSON.stringify(result));
    return result;
  } catch (error) {
    console.log('[ScreenRecorder] stop error:', error);
    return { status: 'error' };
  }
}

async function isFilming(): Promise<boolean> {
  return loadRecorder()
    .then(({ isRecording }) => isRecording())
    .catch(() => false);
}

type VideoDetails = Parameters<typeof keepVideo>[1];

/** Ends the recording and returns the URI of the video. Empty if there is none. */
async function finishVideo(seconds: number): Promise<string> {
  const { status, outputURL } = await stopRecorder();
  const uri = (status === 'success' && outputURL) || '';
  const video = growingVideo;
  growingVideo = undefined;
  await video?.end(uri, seconds);
  guardPage('recording', false);
  return uri;
}

/**
 * Stores the video among the member's recordings if there is no preview, for instance because the
 * session has expired.
 */
async function keepForLater(
  uri: string,
  details: VideoDetails,
  owner: number | undefined,
): Promise<void> {
  if (!uri || !owner) return;
  await keepVideo(uri, details, owner).catch(() => undefined);
}

/** Ends the recording and opens its preview, if there is a video. */
export const stopRecording = (go: Navigate): Promise<void> => runAlone(() => endRecording(go));

async function endRecording(go: Navigate): Promise<void> {
  if (!recording.get().isGlobalRecording) return;
  const { topic, owner } = recording.get();
  const recordedSeconds = globalSeconds.get();
  const videoUri = await finishVideo(recordedSeconds);
  // The member has signed out, so there is no preview.
  if (!recording.get().isGlobalRecording) {
    return keepForLater(videoUri, { seconds: recordedSeconds, topic }, owner);
  }
  changeRecording({
    isGlobalRecording: false,
    recArmed: false,
    panelExpanded: false,
    startedAt: undefined,
  });
  if (videoUri) go('studio-record', { returnToPreview: true, recordedSeconds, topic, videoUri });
  else bvAlert('Nothing was recorded', 'No video was made, so there is nothing to edit.');
}

/** The panel's close button. */
export async function closeRecorder(go: Navigate): Promise<void> {
  closeCount += 1;
  changeRecording({ recArmed: false });
  await runningWork;
  await stopRecording(go);
}

/**
 * Ends the recording when the member signs out, so that it doesn't film the next member's screen.
 */
export function abandonRecording(): void {
  closeCount += 1;
  const { isGlobalRecording, topic, owner } = recording.get();
  const details = { seconds: globalSeconds.get(), topic };
  recording.set(IDLE);
  if (isGlobalRecording && !runningWork) {
    void finishVideo(details.seconds).then((uri) => keepForLater(uri, details, owner));
  }
}
