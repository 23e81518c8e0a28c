import { keptVideos } from './keptVideos';
import { unanswered } from './unanswered';

/** Goes on with what an earlier run could not send; the queue comes only when there is something. */
export async function resumeUploads(): Promise<void> {
  await unanswered.read();
  if (!keptVideos().some(({ clipId, sent, refused }) => (clipId || sent) && !refused)) return;
  await (await import('./uploadQueue')).resume();
}
