import { account } from '../api/account';
import { api } from '../api/backend';
import { callBody, fileState } from '../platform/callBody';
import type { CallBody } from '../platform/types';
import { FileContent } from '../utils/callBody';
import { messageOf } from '../utils/failure';
import { record, records } from '../utils/json';
import { pause } from '../utils/pause';
import { refusalOf } from '../utils/reply';
import type { Listener } from '../utils/store';
import { authStore } from './auth';
import { type UploadJob, uploadJobs } from './uploadJobs';

const LARGEST_MB = 200;
const MEGABYTE = 1_048_576;
const RETRY_MS = 2_000;
const DONE_MS = 3_000;
const FAILED = 'Upload failed';
const UNREADABLE = 'Could not read video file';

/** A failure that would come again however often the upload is tried. */
class Hopeless extends Error {}

/** Changes one job, in the queue too while it is still there. */
type Change = (changes: Partial<UploadJob>) => void;

/** Sends the videos of new clips in the background, one at a time. */
export class UploadManagerClass {
  readonly maxRetries = 2;
  private processing = false;

  get queue(): readonly UploadJob[] {
    return uploadJobs.get();
  }

  enqueue(clipId: number, videoUri: string, filename: string): void {
    if (this.queue.some((job) => job.clipId === clipId)) return;
    const owner = account.uid();
    const job: UploadJob = { clipId, videoUri, filename, status: 'queued', progress: 0, owner };
    uploadJobs.set([...this.queue, job]);
    void this.process();
  }

  /** Takes the job off the list; an upload under way goes on, unseen. */
  dismiss(clipId: number): void {
    uploadJobs.set(this.queue.filter((job) => job.clipId !== clipId));
  }

  subscribe(handler: Listener<readonly UploadJob[]>): () => void {
    return uploadJobs.subscribe(handler);
  }

  /** Works through what waits for the member of now; the jobs of others stay until they return. */
  async process(): Promise<void> {
    if (this.processing) return;
    this.processing = true;
    const next = () =>
      this.queue.find(({ status, owner }) => status === 'queued' && owner === account.uid());
    for (let job = next(); job; job = next()) await this.upload(job);
    this.processing = false;
  }

  private async upload(queued: UploadJob): Promise<void> {
    let job = queued;
    const change: Change = (changes) => {
      const before = job;
      job = { ...before, ...changes };
      if (this.queue.includes(before)) {
        uploadJobs.set(this.queue.map((other) => (other === before ? job : other)));
      }
    };
    for (let retries = 0; job.owner === account.uid(); retries += 1) {
      try {
        // The last answer may have been lost after 200 MB had arrived.
        if (retries === 0 || !(await hasArrived(job.clipId))) await this.attempt(job, change);
        change({ status: 'done', progress: 100, error: undefined });
        setTimeout(() => uploadJobs.set(this.queue.filter((other) => other !== job)), DONE_MS);
        return;
      } catch (error) {
        // Whoever signed out meanwhile goes on with it when they return.
        if (job.owner !== account.uid()) break;
        const reason = messageOf(error) || FAILED;
        if (error instanceof Hopeless || retries === this.maxRetries) {
          change({ status: 'failed', progress: 0, error: reason });
          return;
        }
        const retrying = `Retrying... (${retries + 1}/${this.maxRetries})`;
        change({ status: 'queued', progress: 0, error: retrying });
        await pause(RETRY_MS);
      }
    }
    change({ status: 'queued', progress: 0, error: undefined });
  }

  private async attempt(job: UploadJob, change: Change): Promise<void> {
    const { clipId, videoUri, filename, owner } = job;
    change({ status: 'reading', progress: 5 });
    const { exists, size } = await fileState(videoUri).catch(() => ({ exists: true, size: 0 }));
    if (!exists) throw new Hopeless('Video file not found');
    const sizeMB = Math.round((size / MEGABYTE) * 10) / 10;
    change({ sizeMB });
    if (sizeMB > LARGEST_MB) throw new Hopeless(`Video too large (${sizeMB} MB)`);
    change({ progress: 15 });
    // The file comes last: whoever reads the body knows by then what it is for.
    const params = { clip_id: clipId, filename, video_b64: new FileContent(videoUri) };
    const body = await callBody('clip', params).catch(() => {
      throw new Error(UNREADABLE);
    });
    try {
      if (body.fileSize === 0) throw new Hopeless(UNREADABLE);
      if (owner !== account.uid()) throw new Error(FAILED);
      await send(body, change);
    } finally {
      body.discard();
    }
  }
}

/** Without an answer to that either the clip is sent anew. */
async function hasArrived(clipId: number): Promise<boolean> {
  const reply = await api.read('/api/studio/my-clips', { limit: 50 }).catch(() => undefined);
  return records(record(reply).clips).some(({ id, video_url }) => id === clipId && video_url);
}

async function send(body: CallBody, change: Change): Promise<void> {
  let progress = 30;
  change({ status: 'uploading', progress });
  const ticker = setInterval(() => {
    progress += 5;
    if (progress <= 90) change({ progress });
  }, 1_000);
  try {
    const reply = await api.callWithFile('/api/studio/upload-video', body);
    if (!reply?.success) throw new Error(refusalOf(reply) || FAILED);
  } finally {
    clearInterval(ticker);
  }
}

export const uploadManager = new UploadManagerClass();

authStore.subscribe(() => void uploadManager.process());
