import { unfinishedWork } from '@/services/unfinishedWork';
import { keptVideos } from './keptVideos';

/** Continues the uploads of earlier runs. The upload code is only loaded if there are any. */
export async function resumeUploads(): Promise<void> {
  await unfinishedWork.read();
  if (!keptVideos().some(({ clipId, sent, refused }) => (clipId || sent) && !refused)) return;
  await (await import('./uploadsEntry')).resume();
}
