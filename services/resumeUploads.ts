import { keptVideos } from './keptVideos';
import { leftOnPhone } from './leftOnPhone';

/** Goes on with what an earlier run could not send; the queue comes only when there is something. */
export async function resumeUploads(): Promise<void> {
  await leftOnPhone.read();
  if (!keptVideos().some(({ clipId, sent, refused }) => (clipId || sent) && !refused)) return;
  await (await import('./uploadQueue')).resume();
}
