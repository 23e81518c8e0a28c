import { account } from '@/api/account';
import { dropFile, findFile, keepFile } from '@/platform/keptFiles';
import { unfinishedWork } from '@/services/unfinishedWork';
import { useStore } from '@/utils/store';

export interface SentClip {
  caption: string;
  topic_name: string;
  /** The id of the member's newest clip before this one. */
  newest: number;
  /** The id of the kept video that the clip gets: the recording itself, or an edited one. */
  video: number | undefined;
}

/**
 * A video that the member made and the server doesn't have yet. It stays on this phone, for this
 * member only, until it is uploaded or discarded, as Android may end the app at any time.
 */
export interface KeptVideo {
  /** The time when it was added, which is different for each video. */
  id: number;
  /** The member who made it. */
  owner: number | undefined;
  /** The name of the video's file on this phone. */
  file: string;
  /** The URI that the recorder or the picker returned. */
  from: string;
  seconds: number;
  /** What it was recorded for. */
  topic?: unknown;
  /**
   * The id of the recording that this video was made from. That recording is kept until there is a
   * clip.
   */
  of?: number;
  /** The member's choices in the editor, for when they come back. */
  edit?: object;
  /** Stored before the clip is created, to find the clip if the reply is lost. */
  sent?: SentClip;
  /**
   * The clip that waits for this video. `undefined` if the recording was neither saved nor
   * discarded.
   */
  clipId?: number;
  filename?: string;
  /**
   * Why the server refused the video. It is then only sent again if the member asks. Earlier
   * versions stored `true`.
   */
  refused?: string | true;
  /**
   * How long the upload waits if the connection is lost while the video is sent, in milliseconds.
   * It grows with each attempt, also after a restart.
   */
  wait?: number;
}

const NAME_PREFIX = 'video ';

const nameOf = ({ id, owner }: KeptVideo) => unfinishedWork.nameOf(NAME_PREFIX + id, owner);

const videosIn = (
  entries: ReturnType<typeof unfinishedWork.store.get>,
  owner?: number,
): KeptVideo[] =>
  unfinishedWork.listOwn<KeptVideo>(NAME_PREFIX, entries, owner).sort((a, b) => b.id - a.id);

/** Returns the signed-in member's videos, newest first. */
export const keptVideos = (): KeptVideo[] => videosIn(unfinishedWork.store.get());

export const useKeptVideos = (): KeptVideo[] => videosIn(useStore(unfinishedWork.store));

export const videoOf = (clipId: number): KeptVideo | undefined =>
  keptVideos().find((video) => video.clipId === clipId);

/** Whether this is a recording that was neither saved nor discarded. */
export const isUnsaved = ({ clipId, of }: KeptVideo): boolean => !clipId && !of;

type VideoDetails = Pick<KeptVideo, 'seconds' | 'topic' | 'of'>;

export function newVideo(
  details: VideoDetails & { from: string },
  owner: number | undefined,
): KeptVideo {
  const id = Date.now();
  return { ...details, id, owner, file: `brivano_clip_${id}.mp4` };
}

export const storeVideo = (video: KeptVideo) => unfinishedWork.keep(nameOf(video), video);

export async function keepVideo(
  from: string,
  details: VideoDetails,
  owner = account.uid(),
): Promise<KeptVideo> {
  const existing = videosIn(unfinishedWork.store.get(), owner).find((video) => video.from === from);
  if (existing) return existing;
  const video = newVideo({ ...details, from }, owner);
  await keepFile(from, video.file);
  await storeVideo(video);
  return video;
}

/** Reads the stored video first, as another tab may have changed or deleted it. */
export async function changeVideo(video: KeptVideo, changes: Partial<KeptVideo>): Promise<void> {
  const name = nameOf(video);
  await unfinishedWork.read();
  const current = unfinishedWork.store.get()[name] as KeptVideo | undefined;
  if (current) await unfinishedWork.keep(name, { ...current, ...changes });
}

/** Links the video to its new clip. From now on it waits to be uploaded. */
export const linkVideo = (video: KeptVideo, { id, name }: { id: number; name: string }) =>
  changeVideo(video, { clipId: id, filename: `${name}.mp4`, sent: undefined, of: undefined });

/** Deletes the video and those that were made from it. */
export async function dropVideo(video: KeptVideo): Promise<void> {
  for (const version of [video, ...keptVideos().filter(({ of }) => of === video.id)]) {
    await unfinishedWork.keep(nameOf(version), undefined);
    await dropFile(version.file).catch(() => undefined);
  }
}

/** Returns the URI of a clip's video before it is uploaded. Empty if it isn't on this phone. */
export async function findClipVideo(clipId: number): Promise<string> {
  await unfinishedWork.read();
  const video = videoOf(clipId);
  return (video && (await findVideo(video))) ?? '';
}

/** Deletes a recording that the member doesn't want, unless another tab has made a clip of it. */
export async function discardVideo({ id }: KeptVideo): Promise<void> {
  await unfinishedWork.read();
  const video = keptVideos().find((one) => one.id === id);
  if (video && !video.clipId) await dropVideo(video);
}

/** Returns the URI of the video's file. If the file is gone, deletes the video from the list. */
export async function findVideo(video: KeptVideo): Promise<string | undefined> {
  try {
    const uri = await findFile(video.file);
    if (!uri) await dropVideo(video);
    return uri;
  } catch {
    return undefined;
  }
}
