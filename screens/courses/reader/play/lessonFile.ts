/*
 * Gets a lesson's media file, from the phone if a complete copy is there, or else from the server.
 * `useLessonFile` wraps `getLessonFile` for components. Calls for the same file name share one
 * promise until it settles; after that, the next call looks at the phone again.
 */
import { api } from '@/api/backend';
import type { Lesson } from '@/member-frame/data/courses';
import { useAsync } from '@/member-frame/kit/useAsync';
import { dropLessonFile, findLessonFile, saveLessonFile } from '@/platform/lessonFiles';
import { messageOf } from '@/utils/failure';

type Kind = 'video' | 'audio';

type LessonMedia = Pick<Lesson, 'id' | 'mediaUrl' | 'fileSize'>;

/** Running downloads, by file name. A lesson that is closed and opened again uses the same one. */
const downloads = new Map<string, Promise<string>>();

/** Returns the lesson's file on this phone. Downloads it if it isn't complete. */
export function useLessonFile(lesson: Lesson, extension: string, kind: Kind) {
  const { id, mediaUrl, fileSize } = lesson;
  return useAsync(
    () => getLessonFile({ id, mediaUrl, fileSize }, extension, kind),
    [id, mediaUrl, fileSize, extension, kind],
    { neverAgain: true },
  );
}

export function getLessonFile(lesson: LessonMedia, extension: string, kind: Kind): Promise<string> {
  const name = `lesson-${Math.trunc(lesson.id)}.${extension}`;
  // Nothing is awaited between this lookup and the `set` below, so two calls can't both start a
  // download.
  const runningDownload = downloads.get(name);
  if (runningDownload) return runningDownload;
  const download = downloadFile(name, lesson, kind)
    .catch((error: unknown) => {
      throw new Error(messageOf(error) || 'The lesson could not be downloaded.');
    })
    .finally(() => downloads.delete(name));
  downloads.set(name, download);
  return download;
}

async function downloadFile(name: string, { mediaUrl = '', fileSize }: LessonMedia, kind: Kind) {
  const existing = await findLessonFile(name);
  if (existing && existing.size === fileSize) return existing.uri;
  if (existing) await dropLessonFile(name);
  try {
    const file = await api.saveFile(mediaUrl, (source) => saveLessonFile(name, source, fileSize));
    const { mimetype, size, uri } = file;
    // A missing type and the general `octet-stream` are accepted. A `text/html` page is not.
    if (mimetype && !new RegExp(`${kind}|octet-stream`, 'i').test(mimetype)) {
      throw new Error('The file the server sent is not the lesson.');
    }
    if (fileSize && size !== fileSize) {
      throw new Error(
        `The lesson did not arrive intact (expected ${fileSize} bytes, got ${size}).`,
      );
    }
    return uri;
  } catch (error) {
    // Without this, a wrong file of the expected size would pass as complete next time. A failure
    // to delete is ignored, so that the caller gets the first error.
    await dropLessonFile(name).catch(() => undefined);
    throw error;
  }
}
