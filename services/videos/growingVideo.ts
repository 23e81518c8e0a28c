import { account } from '@/api/account';
import { appendToFile } from '@/platform/keptFiles';
import { changeVideo, dropVideo, type KeptVideo, newVideo, storeVideo } from './keptVideos';

/** The ids of recordings that are still running, so members can't continue with them yet. */
const growingIds = new Set<number>();

export const isGrowing = ({ id }: KeptVideo): boolean => growingIds.has(id);

/** Stores a recording piece by piece, so that it isn't lost if the member reloads the page. */
export function growVideo(topic: unknown) {
  const video = newVideo({ from: '', seconds: 0, topic }, account.uid());
  let pieceCount = 0;
  let writing = Promise.resolve();
  return {
    /** Called once a second. */
    add(piece: Blob): void {
      growingIds.add(video.id);
      const index = pieceCount;
      pieceCount += 1;
      writing = writing.then(async () => {
        await appendToFile(video.file, piece, index);
        await storeVideo({ ...video, seconds: pieceCount });
      });
      // `end` handles the error.
      writing.catch(() => undefined);
    },

    /**
     * Ends the recording. `uri` is the URI of the whole video. If it is empty, the pieces are
     * deleted.
     */
    async end(uri: string, seconds: number): Promise<void> {
      if (pieceCount === 0) return;
      const isComplete = await writing.then(
        () => uri !== '',
        () => false,
      );
      await (isComplete ? changeVideo(video, { from: uri, seconds }) : dropVideo(video));
      growingIds.delete(video.id);
    },
  };
}
