import { NO_EDITOR, videoEditor } from '@/modules/video-editor';
import type { EditResult } from '@/modules/video-editor/types';
import { dropFile, newFileUri } from '@/platform/keptFiles';
import { messageOf } from '@/utils/failure';

/** Times are in seconds. To skip a step, leave out its field. */
interface ProcessVideoOptions {
  inputUri: string;
  /** The part of the video to keep. Without both times, it stays whole. */
  trimStart?: number;
  trimEnd?: number;
  overlayText?: string;
  /** "Original" means no effect. */
  effect?: string;
  coverFrameTime?: number;
  referralCode?: string;
}

export interface ProcessVideoResult {
  /** False only if the processing could not start. */
  success: boolean;
  outputUri?: string;
  coverUri?: string;
  error?: string;
  /** The part that the member wanted to cut out is still in the video. */
  cutFailed?: boolean;
}

const fileFor = (suffix: string, type = 'mp4') =>
  newFileUri(`brivano_${suffix}_${Date.now()}.${type}`);

/** Makes a clip's video, step by step. A step that fails is skipped. */
export async function processVideo(options: ProcessVideoOptions): Promise<ProcessVideoResult> {
  const { inputUri, trimStart = 0, trimEnd = 0, effect = 'Original', coverFrameTime } = options;
  const isCut =
    options.trimStart !== undefined &&
    options.trimEnd !== undefined &&
    (trimStart > 0 || trimEnd > 0);
  const editor = videoEditor;
  if (!editor) return { success: false, error: NO_EDITOR, cutFailed: isCut };
  if (!inputUri) return { success: false, error: 'No input video' };
  let currentUri = inputUri;

  /**
   * Does one step, and returns whether it made a new file. That file then replaces the last one.
   */
  async function runStep(name: string, work: () => Promise<EditResult>): Promise<boolean> {
    try {
      const { success, outputUri, error } = await work();
      if (success && outputUri) {
        if (currentUri !== inputUri) await dropStepFile(currentUri);
        currentUri = outputUri;
        return true;
      }
      console.log(`[VideoEditor] ${name} failed:`, error);
    } catch (error) {
      console.log(`[VideoEditor] ${name} error:`, messageOf(error));
    }
    return false;
  }

  const cutFailed =
    isCut &&
    !(await runStep('Trim', async () =>
      editor.trimVideo(currentUri, await fileFor('trimmed'), trimStart * 1_000, trimEnd * 1_000),
    ));
  const code = options.referralCode?.trim() ?? '';
  const text = options.overlayText?.trim() ?? '';
  if (code || text) {
    const burnCode = async () => editor.burnCode(currentUri, await fileFor('coded'), code, text);
    if (await runStep('Burn', burnCode)) {
      console.log('[VideoEditor] Burned: code=%s text=%s', code, text);
    }
  }
  if (effect !== 'Original') {
    const applyEffect = async () => editor.applyEffect(currentUri, await fileFor('effect'), effect);
    if (await runStep('Effect', applyEffect)) console.log('[VideoEditor] Effect applied:', effect);
  }
  const coverUri =
    coverFrameTime === undefined ? undefined : await extractCover(currentUri, coverFrameTime);
  return { success: true, outputUri: currentUri, coverUri, cutFailed };
}

/** Deletes the file of an earlier step. Each is as large as the recording. */
const dropStepFile = (uri: string) => dropFile(uri.split('/').at(-1) ?? '').catch(() => undefined);

/** Returns a picture of the video at this time, as a file. Undefined if that isn't possible. */
export async function extractCover(videoUri: string, seconds = 0): Promise<string | undefined> {
  try {
    const coverFile = await fileFor('cover', 'jpg');
    const cover = await videoEditor?.extractCover(videoUri, coverFile, seconds * 1_000);
    return cover?.success ? cover.coverUri : undefined;
  } catch {
    return undefined;
  }
}

/** Returns the length in seconds and the size in pixels. What can't be read is 0. */
export async function getVideoInfo(uri: string) {
  const info = await videoEditor?.getVideoInfo(uri).catch(() => undefined);
  const { duration = 0, width = 0, height = 0 } = info ?? {};
  return { duration: duration / 1_000, width, height };
}
