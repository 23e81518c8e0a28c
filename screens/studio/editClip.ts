import { findVideo, type KeptVideo, keepVideo } from '@/services/videos/keptVideos';
import { record, text } from '@/utils/json';
import type { StudioParams } from '@/utils/routes/studio';

/** The name of a recording without a topic. */
const UNTITLED = 'Free Record';

export const topicNameOf = (topic: unknown): string => text(record(topic).name) || UNTITLED;

const SAVING = 'clip from recording ';

/** The name of a recording in `inFlight` while it is being saved as a clip. */
export const savingName = (recordingId = 0): string => `${SAVING}${recordingId}`;

/** Whether any recording is being saved as a clip. */
export const isSavingClip = (namesInFlight: ReadonlySet<string>): boolean =>
  [...namesInFlight].some((name) => name.startsWith(SAVING));

/** Returns the editor's params for a new clip. */
function newClipParams(seconds: number, topic: unknown, videoUri = '') {
  const clip = { duration: seconds, topic_name: topicNameOf(topic) };
  return { clip, topic, videoUri, duration: seconds };
}

/** Returns the editor's params for a recording on this phone. */
export async function editorParamsOf(video: KeptVideo): Promise<StudioParams['studio-edit-clip']> {
  const videoUri = await findVideo(video);
  if (!videoUri) throw new Error('This recording is no longer on this phone.');
  return { ...newClipParams(video.seconds, video.topic, videoUri), recording: video.id };
}

/**
 * Stores a new recording or a chosen video on this phone, and returns the editor's params for it.
 */
export async function storeForEditing(uri: string, seconds: number, topic: unknown) {
  // Without room for a copy, the video can still be edited where it is.
  const video = uri && (await keepVideo(uri, { seconds, topic }).catch(() => undefined));
  return video ? editorParamsOf(video) : newClipParams(seconds, topic, uri);
}
