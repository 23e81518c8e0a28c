import { account } from '../api/account';
import { appendToFile } from '../platform/keptFiles';
import { changeVideo, dropVideo, type KeptVideo, newVideo, storeVideo } from './keptVideos';

/** The ids of recordings that are still running, so members can't continue with them yet. */
const growing = new Set<number>();

export const isGrowing = ({ id }: KeptVideo): boolean => growing.has(id);

/** Stores a recording piece by piece, so that it isn't lost if the member reloads the page. */
export function growVideo(topic: unknown) {
  const video = newVideo({ from: '', seconds: 0, topic }, account.uid());
  let pieces = 0;
  let writing = Promise.resolve();
  return {
    /** Called once a second. */
    add(piece: Blob): void {
      growing.add(video.id);
      const place = pieces;
      pieces += 1;
      writing = writing.then(async () => {
        await appendToFile(video.file, piece, place);
        await storeVideo({ ...video, seconds: pieces });
      });
      // `end` handles the error.
      writing.catch(() => undefined);
    },

    /**
     * Ends the recording. `from` is the URI of the whole video. If it is empty, the pieces are
     * deleted.
     */
    async end(from: string, seconds: number): Promise<void> {
      if (pieces === 0) return;
      const isWhole = await writing.then(
        () => from !== '',
        () => false,
      );
      await (isWhole ? changeVideo(video, { from, seconds }) : dropVideo(video));
      growing.delete(video.id);
    },
  };
}
