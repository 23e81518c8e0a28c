import { account } from '../api/account';
import { dropFile, findFile, keepFile } from '../platform/keptFiles';
import { useStore } from '../utils/store';
import { unanswered } from './unanswered';

export interface SentClip {
  caption: string;
  topic_name: string;
  /** The member's newest clip until then. */
  newest: number;
  /** The clip gets the recording as it is. */
  whole: boolean;
}

/**
 * A video that the member made and the server doesn't have. It stays on this phone, for that member
 * alone, until it has arrived or the member discards it: phones end apps that wait.
 */
export interface KeptVideo {
  /** When it was taken in, which no two share. */
  id: number;
  /** Who made it. */
  owner: number | undefined;
  /** Its name on this phone. */
  file: string;
  /** Where the recorder or the picker had put it. */
  from: string;
  seconds: number;
  /** What it was recorded for. */
  topic?: unknown;
  /** What was chosen in the editor before the member left it. */
  edit?: object;
  /** Noted before it is sent: without an answer to that there may be a clip of it all the same. */
  sent?: SentClip;
  /** The clip that waits for it; none for a recording that was neither saved nor discarded. */
  clipId?: number;
  filename?: string;
  /** The server doesn't take it: only the member can send it again. */
  refused?: boolean;
}

const KIND = 'video ';

const nameOf = ({ id, owner }: KeptVideo) => unanswered.nameOf(KIND + id, owner);

const videosIn = (all: ReturnType<typeof unanswered.store.get>): KeptVideo[] =>
  Object.entries(all)
    .filter(([name, video]) => video && name.startsWith(unanswered.nameOf(KIND)))
    .map(([, video]) => video as KeptVideo)
    .sort((a, b) => b.id - a.id);

/** Those of the signed-in member, the latest first. */
export const keptVideos = (): KeptVideo[] => videosIn(unanswered.store.get());

export const useKeptVideos = (): KeptVideo[] => videosIn(useStore(unanswered.store));

export const videoOf = (clipId: number): KeptVideo | undefined =>
  keptVideos().find((video) => video.clipId === clipId);

export async function keepVideo(
  from: string,
  about: Pick<KeptVideo, 'seconds' | 'topic'>,
  owner = account.uid(),
): Promise<KeptVideo> {
  const known = keptVideos().find((video) => video.from === from);
  if (known) return known;
  const id = Date.now();
  const video = { ...about, id, owner, file: `brivano_clip_${id}.mp4`, from };
  await keepFile(from, video.file);
  await unanswered.keep(nameOf(video), video);
  return video;
}

/** Another tab may have changed it, or dropped it for good. */
export async function changeVideo(video: KeptVideo, changes: Partial<KeptVideo>): Promise<void> {
  const name = nameOf(video);
  await unanswered.read();
  const now = unanswered.store.get()[name] as KeptVideo | undefined;
  if (now) await unanswered.keep(name, { ...now, ...changes });
}

export async function dropVideo(video: KeptVideo): Promise<void> {
  await unanswered.keep(nameOf(video), undefined);
  await dropFile(video.file).catch(() => undefined);
}

/** The member wants no clip of it, unless another tab has made one since. */
export async function discardVideo({ id }: KeptVideo): Promise<void> {
  await unanswered.read();
  const video = keptVideos().find((one) => one.id === id);
  if (video && !video.clipId) await dropVideo(video);
}

/** Where it can be read in this run. What the phone has lost is offered no more. */
export async function openVideo(video: KeptVideo): Promise<string | undefined> {
  try {
    const uri = await findFile(video.file);
    if (!uri) await dropVideo(video);
    return uri;
  } catch {
    return undefined;
  }
}
