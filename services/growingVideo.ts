import { account } from '../api/account';
import { growFile } from '../platform/keptFiles';
import { changeVideo, dropVideo, type KeptVideo, newVideo, noteVideo } from './keptVideos';

/** Recordings of now: nothing to go on with yet. */
const growing = new Set<number>();

export const isGrowing = ({ id }: KeptVideo): boolean => growing.has(id);

/** Keeps a recording piece by piece, so that whoever loads the page again still has it. */
export function growVideo(topic: unknown) {
  const video = newVideo({ from: '', seconds: 0, topic }, account.uid());
  let pieces = 0;
  let kept = Promise.resolve();
  return {
    /** One a second. */
    add(piece: Blob): void {
      growing.add(video.id);
      const place = pieces;
      pieces += 1;
      kept = kept.then(async () => {
        await growFile(video.file, piece, place);
        await noteVideo({ ...video, seconds: pieces });
      });
      // The end asks for it.
      kept.catch(() => undefined);
    },

    /** Where the whole video is by now; without one nothing stays. */
    async end(from: string, seconds: number): Promise<void> {
      if (pieces === 0) return;
      const isWhole = await kept.then(
        () => from !== '',
        () => false,
      );
      await (isWhole ? changeVideo(video, { from, seconds }) : dropVideo(video));
      growing.delete(video.id);
    },
  };
}
