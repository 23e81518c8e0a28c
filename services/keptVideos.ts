import { account } from '../api/account';
import { dropFile, findFile, keepFile } from '../platform/keptFiles';
import { useStore } from '../utils/store';
import { leftOnPhone } from './leftOnPhone';

export interface SentClip {
  caption: string;
  topic_name: string;
  /** The member's newest clip until then. */
  newest: number;
  /** Which of the kept videos the clip gets: the recording itself, or what was made of it. */
  video: number | undefined;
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
  /** The recording that it was made of, which stays until there is a clip. */
  of?: number;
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

const nameOf = ({ id, owner }: KeptVideo) => leftOnPhone.nameOf(KIND + id, owner);

const videosIn = (all: ReturnType<typeof leftOnPhone.store.get>, owner?: number): KeptVideo[] =>
  leftOnPhone.own<KeptVideo>(KIND, all, owner).sort((a, b) => b.id - a.id);

/** Those of the signed-in member, the latest first. */
export const keptVideos = (): KeptVideo[] => videosIn(leftOnPhone.store.get());

export const useKeptVideos = (): KeptVideo[] => videosIn(useStore(leftOnPhone.store));

export const videoOf = (clipId: number): KeptVideo | undefined =>
  keptVideos().find((video) => video.clipId === clipId);

/** Recordings that were neither saved nor discarded. */
export const isUnsaved = ({ clipId, of }: KeptVideo): boolean => !clipId && !of;

type About = Pick<KeptVideo, 'seconds' | 'topic' | 'of'>;

export function newVideo(about: About & { from: string }, owner: number | undefined): KeptVideo {
  const id = Date.now();
  return { ...about, id, owner, file: `brivano_clip_${id}.mp4` };
}

export const noteVideo = (video: KeptVideo) => leftOnPhone.keep(nameOf(video), video);

export async function keepVideo(
  from: string,
  about: About,
  owner = account.uid(),
): Promise<KeptVideo> {
  const known = videosIn(leftOnPhone.store.get(), owner).find((video) => video.from === from);
  if (known) return known;
  const video = newVideo({ ...about, from }, owner);
  await keepFile(from, video.file);
  await noteVideo(video);
  return video;
}

/** Another tab may have changed it, or dropped it for good. */
export async function changeVideo(video: KeptVideo, changes: Partial<KeptVideo>): Promise<void> {
  const name = nameOf(video);
  await leftOnPhone.read();
  const now = leftOnPhone.store.get()[name] as KeptVideo | undefined;
  if (now) await leftOnPhone.keep(name, { ...now, ...changes });
}

/** From here on it belongs to a clip of the server, and waits to be sent. */
export const giveVideo = (video: KeptVideo, { id, name }: { id: number; name: string }) =>
  changeVideo(video, { clipId: id, filename: `${name}.mp4`, sent: undefined, of: undefined });

/** With what was made of it. */
export async function dropVideo(video: KeptVideo): Promise<void> {
  for (const one of [video, ...keptVideos().filter(({ of }) => of === video.id)]) {
    await leftOnPhone.keep(nameOf(one), undefined);
    await dropFile(one.file).catch(() => undefined);
  }
}

/** The video of a clip that is still on its way; empty when it isn't on this phone. */
export async function openVideoOf(clipId: number): Promise<string> {
  await leftOnPhone.read();
  const video = videoOf(clipId);
  return (video && (await openVideo(video))) ?? '';
}

/** The member wants no clip of it, unless another tab has made one since. */
export async function discardVideo({ id }: KeptVideo): Promise<void> {
  await leftOnPhone.read();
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
