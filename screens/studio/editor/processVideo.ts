import { videoEditor } from '../../../modules/video-editor';
import type { Edited } from '../../../modules/video-editor/types';
import { dropFile, newFile } from '../../../platform/keptFiles';
import { messageOf } from '../../../utils/failure';

const MISSING = 'Video editing available on mobile app only';

/** Times are in seconds; a field that isn't given leaves its step out. */
interface ProcessVideoOptions {
  inputUri: string;
  /** From where to where the video is kept: both, or it stays whole. */
  trimStart?: number;
  trimEnd?: number;
  overlayText?: string;
  /** "Original" means none. */
  effect?: string;
  coverFrameTime?: number;
  referralCode?: string;
}

export interface ProcessVideoResult {
  /** False only when nothing could begin. */
  success: boolean;
  outputUri?: string;
  coverUri?: string;
  error?: string;
  /** What was to be cut away is still in the video. */
  cutFailed?: boolean;
}

const named = (what: string, ending = 'mp4') => newFile(`brivano_${what}_${Date.now()}.${ending}`);

/** Makes the video of a clip, step by step; one that fails is passed over. */
export async function processVideo(options: ProcessVideoOptions): Promise<ProcessVideoResult> {
  const { inputUri, trimStart = 0, trimEnd = 0, effect = 'Original', coverFrameTime } = options;
  const isCut =
    options.trimStart !== undefined &&
    options.trimEnd !== undefined &&
    (trimStart > 0 || trimEnd > 0);
  const editor = videoEditor;
  if (!editor) return { success: false, error: MISSING, cutFailed: isCut };
  if (!inputUri) return { success: false, error: 'No input video' };
  let current = inputUri;

  /** Whether there is a new file, which then takes the place of the one before. */
  async function step(name: string, work: () => Promise<Edited>): Promise<boolean> {
    try {
      const { success, outputUri, error } = await work();
      if (success && outputUri) {
        if (current !== inputUri) await drop(current);
        current = outputUri;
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
    !(await step('Trim', async () =>
      editor.trimVideo(current, await named('trimmed'), trimStart * 1_000, trimEnd * 1_000),
    ));
  const code = options.referralCode?.trim() ?? '';
  const text = options.overlayText?.trim() ?? '';
  if (code || text) {
    const burn = async () => editor.burnCode(current, await named('coded'), code, text);
    if (await step('Burn', burn)) {
      console.log('[VideoEditor] Burned: code=%s text=%s', code, text);
    }
  }
  if (effect !== 'Original') {
    const apply = async () => editor.applyEffect(current, await named('effect'), effect);
    if (await step('Effect', apply)) console.log('[VideoEditor] Effect applied:', effect);
  }
  const coverUri =
    coverFrameTime === undefined ? undefined : await extractCover(current, coverFrameTime);
  return { success: true, outputUri: current, coverUri, cutFailed };
}

/** Each is as large as the recording. */
const drop = (uri: string) => dropFile(uri.split('/').at(-1) ?? '').catch(() => undefined);

/** A picture of the moment, in seconds, as a file; none when there is no way to take it. */
export async function extractCover(videoUri: string, seconds = 0): Promise<string | undefined> {
  try {
    const place = await named('cover', 'jpg');
    const cover = await videoEditor?.extractCover(videoUri, place, seconds * 1_000);
    return cover?.success ? cover.coverUri : undefined;
  } catch {
    return undefined;
  }
}

/** The length in seconds and the size in pixels; 0 for what can't be read. */
export async function getVideoInfo(uri: string) {
  const info = await videoEditor?.getVideoInfo(uri).catch(() => undefined);
  const { duration = 0, width = 0, height = 0 } = info ?? {};
  return { duration: duration / 1_000, width, height };
}
