import { account } from '@/api/account';
import { api } from '@/api/backend';
import { CONNECTION_LOST, lostReplyError, TOO_LARGE } from '@/api/request';
import { createCallBody, readFileState } from '@/platform/callBody';
import { inOneTab } from '@/platform/oneTab';
import type { CallBody } from '@/platform/types';
import { authStore } from '@/services/auth';
import { pageCache } from '@/services/pageCache';
import { FileContent } from '@/utils/callBody';
import { isPhoneFull, messageOf, NO_ROOM, NoReply, ReadFailed } from '@/utils/failure';
import { number, record, records, text, type Wire } from '@/utils/json';
import { pause } from '@/utils/pause';
import { Refused, requireReply, requireSuccess } from '@/utils/reply';
import type { Listener } from '@/utils/store';
import {
  changeVideo,
  dropVideo,
  findVideo,
  type KeptVideo,
  keptVideos,
  linkVideo,
  type SentClip,
  videoOf,
} from './keptVideos';
import { type UploadJob, uploadJobs } from './uploadJobs';

export const MAX_MB = 200;
const MEGABYTE = 1_048_576;
const RETRY_MS = 2_000;
const SHOW_DONE_MS = 3_000;
/**
 * How long an upload waits after the connection was lost and the quick retries failed too. From
 * then on, and after a restart, there are no more quick retries, and each wait is twice as long as
 * the last, as mobile data is expensive.
 */
const FIRST_WAIT_MS = 30_000;
/** Browsers don't wait at all if a timer is set for more than 24 days. */
const MAX_WAIT_MS = 24 * 3600_000;
/** How many of the member's clips are loaded to look for one. */
const MAX_LISTED = 50;
const FAILED = 'Upload failed';
const UNREADABLE = 'Could not read video file';

/** To one decimal. */
export const inMegabytes = (bytes: number): number => Math.round((bytes / MEGABYTE) * 10) / 10;

export const isTooLarge = (bytes: number): boolean => inMegabytes(bytes) > MAX_MB;

/** A failure that no retry can fix. */
class PermanentFailure extends Error {}

/** Changes one job, if it is still in the queue. */
type Change = (changes: Partial<UploadJob>) => void;

/** Sends the videos of new clips in the background, one at a time. */
class UploadManagerClass {
  readonly maxRetries = 2;
  private isProcessing = false;
  private lastId = 0;

  get queue(): readonly UploadJob[] {
    return uploadJobs.get();
  }

  enqueue(clipId: number, videoUri: string, filename: string, hasBeenSent = false): void {
    const existing = this.jobOf(clipId);
    if (existing && !existing.hidden) return;
    const owner = account.uid();
    this.lastId += 1;
    const details = { id: this.lastId, clipId, videoUri, filename, owner, hasBeenSent };
    const job: UploadJob = { ...details, status: 'queued', progress: 0 };
    uploadJobs.set([...this.queue.filter((other) => other !== existing), job]);
    void this.process();
  }

  /** Hides the upload's card. The upload itself continues. */
  dismiss(clipId: number): void {
    const job = this.jobOf(clipId);
    if (job) this.change(job.id, { hidden: true });
  }

  /** Uploads a video again when the member asks for it, even if the server refused it before. */
  async retry(clipId: number): Promise<void> {
    const video = videoOf(clipId);
    if (video?.refused) await changeVideo(video, { refused: undefined });
    const job = this.jobOf(clipId);
    if (!job) return this.resume();
    const status = job.status === 'failed' ? 'queued' : job.status;
    this.change(job.id, { status, hidden: false, error: undefined });
    await this.process();
  }

  /** Removes the upload and the stored video of a deleted clip. */
  async drop(clipId: number): Promise<void> {
    uploadJobs.set(this.queue.filter((job) => job.clipId !== clipId));
    const video = videoOf(clipId);
    if (video) await dropVideo(video);
  }

  /** Continues the signed-in member's uploads that failed or are from earlier runs. */
  async resume(): Promise<void> {
    const sessionNumber = account.sessionNumber();
    for (const recording of keptVideos()) await linkToClip(recording);
    for (const video of keptVideos()) {
      const { clipId, refused, filename = video.file } = video;
      if (!clipId || refused) continue;
      const job = this.jobOf(clipId);
      const uri = job ? undefined : await findVideo(video);
      if (account.sessionNumber() !== sessionNumber) return;
      if (job) this.continueUpload(job);
      else if (uri) this.enqueue(clipId, uri, filename, true);
    }
  }

  subscribe(handler: Listener<readonly UploadJob[]>): () => void {
    return uploadJobs.subscribe(handler);
  }

  /**
   * Uploads the signed-in member's videos one after another. Other members' videos wait until they
   * sign in again.
   */
  async process(): Promise<void> {
    if (this.isProcessing) return;
    this.isProcessing = true;
    const nextJob = () =>
      this.queue.find(({ status, owner }) => status === 'queued' && owner === account.uid());
    await inOneTab('uploads', async () => {
      for (let job = nextJob(); job; job = nextJob()) await this.upload(job);
      this.isProcessing = false;
    });
  }

  private jobOf(clipId: number): UploadJob | undefined {
    return this.queue.find((job) => job.clipId === clipId);
  }

  private has(id: number): boolean {
    return this.queue.some((job) => job.id === id);
  }

  /** Does nothing if the job has left the queue. */
  private change(id: number, changes: Partial<UploadJob>): void {
    const withChanges = (job: UploadJob) => (job.id === id ? { ...job, ...changes } : job);
    uploadJobs.set(this.queue.map(withChanges));
  }

  private async upload(job: UploadJob): Promise<void> {
    const { id, clipId, owner } = job;
    const change: Change = (changes) => this.change(id, changes);
    const firstRetry = job.hasBeenSent ? this.maxRetries : 0;
    for (let retries = firstRetry; owner === account.uid() && this.has(id); retries += 1) {
      try {
        // The video may have arrived although the last reply was lost. Checking first can save the
        // member up to 200 MB.
        const state = job.hasBeenSent || retries > 0 ? await readVideoState(clipId) : 'waits';
        if (state === 'gone') return this.releaseVideo(clipId);
        if (state === 'waits') await this.sendVideo(job, change);
        pageCache.clear();
        change({ status: 'done', progress: 100, error: undefined });
        setTimeout(() => uploadJobs.set(this.queue.filter((one) => one.id !== id)), SHOW_DONE_MS);
        const video = videoOf(clipId);
        if (video) await dropVideo(video);
        return;
      } catch (error) {
        // If the member has signed out meanwhile, the upload continues when they return.
        if (owner !== account.uid()) break;
        if (error instanceof PermanentFailure || retries === this.maxRetries) {
          this.handleFailure(job, error);
          return;
        }
        const retryText = `Retrying... (${retries + 1}/${this.maxRetries})`;
        change({ status: 'queued', progress: 0, error: retryText });
        await pause(RETRY_MS);
      }
    }
    change({ status: 'queued', progress: 0, error: undefined, hasBeenSent: true });
  }

  /**
   * Keeps the video of a clip that no longer exists, so that the member can make another clip of
   * it.
   */
  private async releaseVideo(clipId: number): Promise<void> {
    const video = videoOf(clipId);
    if (video) await changeVideo(video, { clipId: undefined });
    uploadJobs.set(this.queue.filter((job) => job.clipId !== clipId));
  }

  private handleFailure({ id, clipId, wait = FIRST_WAIT_MS }: UploadJob, error: unknown): void {
    const message = messageOf(error) || FAILED;
    const failedState = {
      status: 'failed',
      progress: 0,
      error: message,
      hasBeenSent: true,
    } as const;
    const video = videoOf(clipId);
    if (!isConnectionLost(error)) {
      this.change(id, { ...failedState, wait: undefined });
      const isRefused = error instanceof PermanentFailure || error instanceof Refused;
      if (video && isRefused) void changeVideo(video, { refused: message });
      return;
    }
    // Only sending the video costs much data, not asking whether it has arrived.
    const isSent = !(error instanceof ReadFailed);
    const pauseMs = isSent ? Math.max(wait, video?.wait ?? 0) : wait;
    const nextWait = { wait: 2 * pauseMs };
    this.change(id, { ...failedState, ...nextWait });
    if (video && isSent) void changeVideo(video, nextWait);
    setTimeout(() => this.continueUpload({ id, ...nextWait }), Math.min(pauseMs, MAX_WAIT_MS));
  }

  /** Continues a failed upload, unless it was tried again since. */
  private continueUpload({ id, wait }: Pick<UploadJob, 'id' | 'wait'>): void {
    const isSame = (job: UploadJob) => job.id === id && job.wait === wait;
    if (!this.queue.some((job) => isSame(job) && job.status === 'failed')) return;
    this.change(id, { status: 'queued', error: undefined });
    void this.process();
  }

  private async sendVideo(job: UploadJob, change: Change): Promise<void> {
    const { clipId, videoUri, filename, owner } = job;
    change({ status: 'reading' });
    const { exists, size } = await readFileState(videoUri).catch(() => ({ exists: true, size: 0 }));
    if (!exists) throw new PermanentFailure('Video file not found');
    const sizeMB = inMegabytes(size);
    change({ sizeMB });
    if (isTooLarge(size)) throw new PermanentFailure(`Video too large (${sizeMB} MB)`);
    // The file comes last, so that the server has read the clip's id before it.
    const params = { clip_id: clipId, filename, video_b64: new FileContent(videoUri) };
    const body = await createCallBody('clip', params).catch((error) => {
      throw new Error(isPhoneFull(error) ? NO_ROOM : UNREADABLE);
    });
    try {
      if (body.fileSize === 0) throw new PermanentFailure(UNREADABLE);
      if (owner !== account.uid()) throw new Error(FAILED);
      await uploadBody(body, change);
    } finally {
      body.discard();
    }
  }
}

const isConnectionLost = (error: unknown): boolean =>
  error instanceof NoReply || messageOf(error) === CONNECTION_LOST;

/** Asks the server whether the video has arrived. Throws if it doesn't say. */
async function readVideoState(clipId: number): Promise<'waits' | 'arrived' | 'gone'> {
  const clips = await readClips().catch(() => {
    // Otherwise, the app would think that the video was refused, not the list.
    throw lostReplyError(true);
  });
  const clip = clips.find(({ id }) => id === clipId);
  if (clip) return clip.video_url ? 'arrived' : 'waits';
  // If the list is full, the clip may exist without being in it.
  return clips.length < MAX_LISTED ? 'gone' : 'waits';
}

async function readClips(): Promise<Wire[]> {
  const { clips } = requireReply(
    record(await api.read('/api/studio/my-clips', { limit: MAX_LISTED })),
  );
  if (!Array.isArray(clips)) throw new ReadFailed();
  return records(clips);
}

/**
 * Finds a clip that was created although the reply was lost. It is a new clip with the same caption
 * and topic, for which no video was uploaded or is waiting.
 */
export async function findCreatedClip({ caption, topic_name, newest }: SentClip) {
  const match = (await readClips()).find(
    (clip) =>
      number(clip.id) > newest &&
      text(clip.caption).trim() === caption.trim() &&
      clip.topic_name === topic_name &&
      !clip.video_url &&
      !videoOf(number(clip.id)) &&
      !uploadJobs.get().some(({ clipId }) => clipId === clip.id),
  );
  return match && { id: number(match.id), name: text(match.name) || 'clip' };
}

/** Links a recording to its clip, if the app ended before the reply with the clip's id came. */
async function linkToClip(recording: KeptVideo): Promise<void> {
  const { clipId, sent } = recording;
  const video = keptVideos().find(({ id }) => id === sent?.video);
  if (clipId || !sent || !video) return;
  const clip = await findCreatedClip(sent).catch(() => undefined);
  if (!clip) return;
  await linkVideo(video, clip);
  if (video.id !== recording.id) await dropVideo(recording);
}

async function uploadBody(body: CallBody, change: Change): Promise<void> {
  change({ status: 'uploading' });
  const onProgress = (progress: number) => change({ progress });
  try {
    const reply = await api.callWithFile('/api/studio/upload-video', body, { onProgress });
    requireSuccess(reply, FAILED);
  } catch (error) {
    throw messageOf(error) === TOO_LARGE ? new PermanentFailure(TOO_LARGE) : error;
  }
}

export const uploadManager = new UploadManagerClass();

authStore.subscribe(() => void uploadManager.process());
