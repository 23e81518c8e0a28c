/*
 * Runs the upload queue against a scripted server: `send` answers uploads, `list` answers the
 * check of which clips already have a video, and fake timers move through the waits. Files and
 * phone storage are replaced, but kept videos and their lookup by owner are the real code. The
 * first tests put uploads into the queue directly; the group about the video of a clip stores a
 * video first and usually lets `resumeUploads` find it. Queue and storage outlive a test, so the
 * hooks empty them.
 */
import { account } from '@/api/account';
import { api } from '@/api/backend';
import { pendingReply } from '@/api/fakeFetch';
import { TOO_LARGE } from '@/api/request';
import { createCallBody, readFileState } from '@/platform/callBody';
import { findFile } from '@/platform/keptFiles';
import { authStore } from '@/services/auth';
import { Unconfirmed } from '@/utils/failure';
import { pause } from '@/utils/pause';
import { changeVideo, dropVideo, isUnsaved, keepVideo, keptVideos } from './keptVideos';
import { resumeUploads } from './resumeUploads';
import { isShown, type UploadJob, uploadJobs } from './uploadJobs';
import { uploadManager } from './uploads';

jest.mock('@/platform/callBody');
// Finding a file succeeds for any name, so a kept video counts as present unless a test overrides
// this. `dropFile` must return a promise, because `dropVideo` calls `catch` on it.
jest.mock('@/platform/keptFiles', () => ({
  keepFile: jest.fn(),
  dropFile: jest.fn(async () => undefined),
  findFile: jest.fn(async (name: string) => `file:///${name}`),
}));
jest.mock('@/platform/storage', () => {
  const entries = new Map<string, string>();
  return {
    storage: {
      get: async (key: string) => entries.get(key) ?? null,
      set: async (key: string, value: string) => void entries.set(key, value),
    },
  };
});

const MEGABYTE = 1_048_576;
/**
 * A clip with a `video_url` counts as arrived; a clip listed without one still needs its video.
 */
const ARRIVED = { clips: [{ id: 1, video_url: '/studio/clips/1/video' }] };
const discard = jest.fn();
const send = jest.spyOn(api, 'callWithFile');
const list = jest.spyOn(api, 'read');
/**
 * The async form also lets promises settle, so `passTime(0)` runs whatever needs no waiting.
 */
const passTime = (ms: number) => jest.advanceTimersByTimeAsync(ms);
const jobs = () => uploadManager.queue;

function signIn(uid: number | undefined) {
  account.setMember(uid);
  const user = uid ? { uid, name: '', email: '', mustResetPassword: false } : undefined;
  authStore.set({ user, loading: false });
}

beforeEach(() => {
  jest.useFakeTimers();
  signIn(11);
  discard.mockClear();
  send.mockReset().mockResolvedValue({ success: true });
  list.mockReset().mockResolvedValue({ clips: [{ id: 1 }, { id: 2 }] });
  jest
    .mocked(readFileState)
    .mockReset()
    .mockResolvedValue({ exists: true, size: 4.26 * MEGABYTE });
  jest
    .mocked(createCallBody)
    .mockReset()
    .mockResolvedValue({ fileSize: 4, post: jest.fn(), discard });
});

afterEach(async () => {
  for (const { clipId } of jobs()) await uploadManager.drop(clipId);
  await passTime(60_000);
  jest.useRealTimers();
});

test('uploads two clips one after the other, and removes their cards', async () => {
  send.mockImplementation(async (_path, _body, options) => {
    options?.onProgress?.(40);
    await pause(20_000);
    return { success: true };
  });
  const states = new Set<string>();
  const stopListening = uploadManager.subscribe((list) => {
    for (const job of list) states.add(`${job.clipId} ${job.status} ${job.progress}`);
  });
  uploadManager.enqueue(1, 'file:///one', 'one.mp4');
  uploadManager.enqueue(2, 'file:///two', 'two.mp4');
  uploadManager.enqueue(1, 'file:///one', 'again.mp4');
  // Clip 1 needs 20 seconds. At 19 it is still uploading, and the repeated request for it has
  // added no third job. At 21 it is done and clip 2 has started; at 24 its card is gone.
  await passTime(19_000);
  expect(jobs()).toMatchObject([
    { clipId: 1, status: 'uploading', progress: 40, sizeMB: 4.3 },
    { clipId: 2, status: 'queued', progress: 0 },
  ]);
  await passTime(2_000);
  expect(jobs().map(({ status }) => status)).toEqual(['done', 'uploading']);
  await passTime(3_000);
  expect(jobs().map(({ clipId }) => clipId)).toEqual([2]);
  await passTime(30_000);
  expect(jobs()).toEqual([]);
  stopListening();
  expect([...states].filter((line) => line.startsWith('1'))).toEqual([
    '1 queued 0',
    '1 reading 0',
    '1 uploading 0',
    '1 uploading 40',
    '1 done 100',
  ]);
  expect(discard).toHaveBeenCalledTimes(2);
});

test('retries twice, and then shows why the upload failed', async () => {
  send
    .mockRejectedValueOnce(new Error('Connection lost. Check your internet and try again.'))
    .mockResolvedValue({ success: false, error: 'This clip was deleted' });
  uploadManager.enqueue(1, 'file:///one', 'one.mp4');
  // Attempts run at 0, 2 and 4 seconds. The thrown error and the refusals in the later replies use
  // up the same two retries, and the last error is shown.
  await passTime(0);
  expect(jobs()[0]).toMatchObject({ status: 'queued', progress: 0, error: 'Retrying... (1/2)' });
  await passTime(2_000);
  expect(jobs()[0]).toMatchObject({ status: 'queued', error: 'Retrying... (2/2)' });
  await passTime(2_000);
  expect(jobs()[0]).toMatchObject({ status: 'failed', error: 'This clip was deleted' });
  expect(send).toHaveBeenCalledTimes(3);
  expect(discard).toHaveBeenCalledTimes(3);
  expect(jest.getTimerCount()).toBe(0);
});

test('does not send a clip again if it has arrived and only the reply was lost', async () => {
  send.mockRejectedValue(new Error('Connection lost. Check your internet and try again.'));
  // The first list has clip 1 without a video, so it is sent again. The second list shows its URL,
  // which turns the second lost reply into a success.
  list.mockResolvedValueOnce({ clips: [{ id: 1 }] }).mockResolvedValueOnce(ARRIVED);
  uploadManager.enqueue(1, 'file:///one', 'one.mp4');
  await passTime(4_000);
  expect(jobs()).toMatchObject([{ clipId: 1, status: 'done' }]);
  expect(send).toHaveBeenCalledTimes(2);
});

// The last column counts the uploads within four minutes. Without a usable list it is unknown
// whether the first one arrived, so it isn't repeated; a list that shows the clip still without a
// video allows further attempts.
test.each([
  ['the whole server fails', null, 1],
  ['the list of clips is refused', { success: false, error: 'Busy' }, 1],
  ['only uploads fail', { clips: [{ id: 1 }] }, 6],
])('while %s, does not use up the member’s data', async (_, listReply, uploadCount) => {
  send.mockRejectedValue(new Unconfirmed('The connection was lost.'));
  list.mockResolvedValue(listReply);
  uploadManager.enqueue(1, 'file:///one', 'one.mp4');
  await passTime(4 * 60_000);
  expect(send).toHaveBeenCalledTimes(uploadCount);
  list.mockResolvedValue(ARRIVED);
  await passTime(4 * 60_000);
  expect(jobs()).toEqual([]);
  expect(send).toHaveBeenCalledTimes(uploadCount);
});

test('sends a video only once if a proxy refuses it as too large', async () => {
  send.mockRejectedValue(new Error(TOO_LARGE));
  uploadManager.enqueue(1, 'file:///one', 'one.mp4');
  await passTime(3600_000);
  expect(jobs()).toMatchObject([{ status: 'failed', error: TOO_LARGE }]);
  expect(send).toHaveBeenCalledTimes(1);
});

test('does not send a video again if the reply was lost while the member signed out', async () => {
  send.mockImplementationOnce(async () => {
    // The member leaves while the request is open, so its outcome is unknown. After the return the
    // list is consulted before sending, and shows that the video is there.
    signIn(undefined);
    throw new Unconfirmed('The connection was lost.');
  });
  uploadManager.enqueue(1, 'file:///one', 'one.mp4');
  await passTime(0);
  list.mockResolvedValue(ARRIVED);
  signIn(11);
  await passTime(0);
  expect(jobs()).toMatchObject([{ clipId: 1, status: 'done' }]);
  expect(send).toHaveBeenCalledTimes(1);
});

// The columns are the file's state, the size of the request body and the error. 200.06 MB rounds
// to 200.1 and is over the limit. These failures end the job at once, before a request is made.
test.each([
  ['is gone', { exists: false, size: 0 }, 4, 'Video file not found'],
  ['is too large', { exists: true, size: 200.06 * MEGABYTE }, 4, 'Video too large (200.1 MB)'],
  ['is empty', { exists: true, size: 0 }, 0, 'Could not read video file'],
])('does not retry a file that %s', async (_, state, fileSize, error) => {
  jest.mocked(readFileState).mockResolvedValue(state);
  jest.mocked(createCallBody).mockResolvedValue({ fileSize, post: jest.fn(), discard });
  uploadManager.enqueue(1, 'file:///one', 'one.mp4');
  await passTime(0);
  expect(jobs()[0]).toMatchObject({ status: 'failed', error });
  expect(send).not.toHaveBeenCalled();
});

test('sends a file of exactly 200 MB, even if its size could not be checked first', async () => {
  // 200.04 rounds to 200.0 and passes. For the second file the size check fails, which leaves 0 as
  // the unknown size and doesn't prevent the upload.
  jest.mocked(readFileState).mockResolvedValueOnce({ exists: true, size: 200.04 * MEGABYTE });
  jest.mocked(readFileState).mockRejectedValueOnce(new Error('busy'));
  uploadManager.enqueue(1, 'file:///one', 'one.mp4');
  uploadManager.enqueue(2, 'file:///two', 'two.mp4');
  await passTime(0);
  expect(jobs()).toMatchObject([
    { status: 'done', sizeMB: 200 },
    { status: 'done', sizeMB: 0 },
  ]);
});

test('does not give a recording to the next member if it ends after they have signed in', async () => {
  signIn(12);
  const video = await keepVideo('file:///late.mp4', { seconds: 7 }, 11);
  expect(keptVideos()).toEqual([]);
  signIn(11);
  expect(keptVideos()).toEqual([video]);
  await dropVideo(video);
});

test('only runs an upload while its own member is signed in', async () => {
  const senders: (number | undefined)[] = [];
  send.mockImplementation(async () => {
    senders.push(account.uid());
    if (senders.length === 1) {
      // The first request signs its member out and fails. The job goes back to the queue instead
      // of failing, and lets the upload of member 12 pass before it continues for member 11.
      signIn(undefined);
      throw new Error('Session expired');
    }
    return { success: true };
  });
  uploadManager.enqueue(1, 'file:///one', 'one.mp4');
  await passTime(0);
  signIn(12);
  uploadManager.enqueue(2, 'file:///two', 'two.mp4');
  await passTime(10_000);
  expect(senders).toEqual([11, 12]);
  const waitingJob: Partial<UploadJob> = { clipId: 1, status: 'queued', progress: 0, owner: 11 };
  expect(jobs()).toMatchObject([waitingJob]);
  signIn(11);
  await passTime(10_000);
  expect(senders).toEqual([11, 12, 11]);
  expect(jobs()).toEqual([]);
});

describe('the video of a clip', () => {
  const LOST = new Error('Connection lost. Check your internet and try again.');
  const listClips = jest.fn();

  /** Starts the app again with a video from an earlier run. */
  async function keepVideoFor(clipId: number) {
    const video = await keepVideo(`file:///tmp/${clipId}`, { seconds: 9 });
    await changeVideo(video, { clipId, filename: 'clip.mp4' });
    // Ids come from the clock in milliseconds, so the next video needs a later one.
    await passTime(1);
  }

  beforeEach(() => {
    listClips.mockReturnValue([{ id: 1 }]);
    list.mockImplementation(async () => ({ clips: listClips() }));
  });
  afterEach(() => Promise.all(keptVideos().map(dropVideo)));

  test('is uploaded automatically after a lost connection, even without a card, and then deleted', async () => {
    await keepVideoFor(1);
    send.mockRejectedValue(LOST);
    await resumeUploads();
    await passTime(0);
    expect(jobs()).toMatchObject([{ status: 'failed', error: LOST.message }]);
    expect(send).toHaveBeenCalledTimes(1);
    uploadManager.dismiss(1);
    expect(jobs().filter(isShown)).toEqual([]);
    send.mockReset().mockResolvedValue({ success: true });
    // A resumed upload isn't repeated after two seconds like one from `enqueue`. It fails at once
    // and waits 30 seconds: still silent at 29, sent at 30. The closed card doesn't stop that
    // wait.
    await passTime(29_000);
    expect(send).not.toHaveBeenCalled();
    await passTime(1_000);
    expect(send).toHaveBeenCalledTimes(1);
    expect(keptVideos()).toEqual([]);
  });

  test('is sent once per start if uploads keep failing, but soon if there was no connection yet', async () => {
    await keepVideoFor(1);
    send.mockRejectedValue(LOST);
    const runFor = async (minutes: number) => {
      // An empty queue imitates a new start of the app, while the stored video keeps the `wait`
      // that has grown.
      uploadJobs.set([]);
      await resumeUploads();
      await passTime(minutes * 60_000);
    };
    // Four minutes of failures lengthen the wait beyond three minutes, so the next starts send
    // once and then stay silent.
    await runFor(4);
    for (const _ of ['second start', 'third start']) {
      send.mockClear();
      await runFor(3);
      expect(send).toHaveBeenCalledTimes(1);
    }
    // Here the list fails before anything is sent. That mustn't use the long wait, or one minute
    // would be too short for the upload.
    list.mockRejectedValueOnce(LOST);
    send.mockReset().mockResolvedValue({ success: true });
    await runFor(1);
    expect(send).toHaveBeenCalledTimes(1);
    expect(keptVideos()).toEqual([]);
  });

  test('is sent only once per start, however often that has failed', async () => {
    await keepVideoFor(1);
    send.mockRejectedValue(LOST);
    for (let starts = 1; starts <= 20; starts += 1) {
      uploadJobs.set([]);
      await resumeUploads();
      // 20 seconds are shorter than the first wait of 30, so only the one upload of each start is
      // counted: 3 after three starts.
      await passTime(20_000);
      expect(send).toHaveBeenCalledTimes(starts);
    }
  });

  test('is not uploaded again after a refusal because it lost the connection before', async () => {
    await keepVideoFor(1);
    send.mockRejectedValue(LOST);
    await resumeUploads();
    await passTime(4_000);
    send.mockReset().mockResolvedValue({ success: false, error: 'Not a video' });
    void uploadManager.retry(1);
    await passTime(4_000);
    expect(jobs()).toMatchObject([{ status: 'failed', error: 'Not a video' }]);
    send.mockClear();
    // The lost connection had planned another attempt; the refusal must cancel it.
    await passTime(3600_000);
    expect(send).not.toHaveBeenCalled();
  });

  test('is uploaded when the member comes back, however long it would still wait', async () => {
    await keepVideoFor(1);
    send.mockRejectedValue(LOST);
    await resumeUploads();
    // After five hours of failures the wait is longer than an hour. `resumeUploads` cuts it short,
    // although the queue wasn't emptied as for a new start.
    await passTime(5 * 3600_000);
    send.mockReset().mockResolvedValue({ success: true });
    await passTime(3600_000);
    expect(send).not.toHaveBeenCalled();
    await resumeUploads();
    await passTime(1_000);
    expect(send).toHaveBeenCalledTimes(1);
    expect(keptVideos()).toEqual([]);
  });

  // The last column is what stays on the phone: nothing if the clip has its video, or the video
  // without its link if the clip is gone.
  test.each([
    ['arrived although the reply was lost', [{ id: 1, video_url: '/video' }], []],
    ['has lost its clip', [], [expect.not.objectContaining({ clipId: 1 })]],
  ])('is not sent at the next start if it %s', async (_, clips, videos) => {
    await keepVideoFor(1);
    listClips.mockReturnValue(clips);
    await resumeUploads();
    await passTime(1_000);
    expect(send).not.toHaveBeenCalled();
    expect(keptVideos()).toEqual(videos);
  });

  test.each([
    ['as it was recorded', false],
    ['cut', true],
  ])('is linked to a clip that was saved just before the app closed: %s', async (_, isCut) => {
    const recording = await keepVideo('file:///tmp/9', { seconds: 9 });
    await passTime(1);
    // The cut video points to its recording with `of`, so only the recording counts as unsaved.
    // `sent` is stored with the recording in both cases, and names the video that the clip should
    // get.
    const cut = isCut && (await keepVideo('file:///cut', { seconds: 5, of: recording.id }));
    const { id, file } = cut || recording;
    const sent = { caption: ' Hello ', topic_name: 'My shop', newest: 4, video: id };
    await changeVideo(recording, { sent });
    expect(keptVideos().filter(isUnsaved)).toHaveLength(1);
    const clip = { caption: 'Hello', topic_name: 'My shop' };
    // Neither clip matches: 6 already has a video, and 4 isn't newer than `newest`. Clip 5 fits
    // both conditions, and its caption equals the stored one without the outer spaces.
    listClips.mockReturnValue([
      { ...clip, id: 6, video_url: '/video' },
      { ...clip, id: 4 },
    ]);
    await resumeUploads();
    expect(jobs()).toEqual([]);
    listClips.mockReturnValue([{ ...clip, id: 5 }]);
    await resumeUploads();
    expect(jobs()).toMatchObject([{ clipId: 5, videoUri: `file:///${file}` }]);
    await passTime(1_000);
    expect(send).toHaveBeenCalledTimes(1);
    expect(keptVideos()).toEqual([]);
  });

  test('becomes a recording again if its clip was deleted meanwhile', async () => {
    await keepVideoFor(1);
    // A refusal alone would be retried, but the list no longer has clip 1. So the job ends after
    // one request, and the video loses its link instead of being deleted.
    listClips.mockReturnValue([]);
    send.mockResolvedValue({ success: false, error: 'This clip was not found' });
    uploadManager.enqueue(1, 'file:///tmp/1', 'clip.mp4');
    await passTime(4_000);
    expect(jobs()).toEqual([]);
    expect(send).toHaveBeenCalledTimes(1);
    expect(keptVideos()).toEqual([expect.not.objectContaining({ clipId: 1 })]);
  });

  test('is removed from the list if the phone has lost the file', async () => {
    await keepVideoFor(1);
    // `findVideo` deletes the entry if no file is found; an error while looking would leave it.
    jest.mocked(findFile).mockResolvedValueOnce(undefined);
    await resumeUploads();
    await passTime(0);
    expect(send).not.toHaveBeenCalled();
    expect(keptVideos()).toEqual([]);
  });

  test('is no longer sent after the member has deleted the clip', async () => {
    await keepVideoFor(1);
    const reply = pendingReply<object>();
    send.mockReturnValue(reply.promise);
    await resumeUploads();
    await passTime(0);
    // The request is still open here. Its later refusal must neither start a retry nor bring the
    // deleted video back as a recording.
    await uploadManager.drop(1);
    reply.answer({ success: false, error: 'This clip was not found' });
    await passTime(4_000);
    expect(send).toHaveBeenCalledTimes(1);
    expect(keptVideos()).toEqual([]);
  });

  test('waits for its own member, and after a refusal until they ask for it', async () => {
    await keepVideoFor(1);
    signIn(12);
    await resumeUploads();
    expect(jobs()).toEqual([]);
    signIn(11);
    send.mockResolvedValue({ success: false, error: 'Not a video' });
    await resumeUploads();
    await passTime(4_000);
    expect(jobs()).toMatchObject([{ status: 'failed', error: 'Not a video' }]);
    // The stored reason keeps `resumeUploads` from picking the video up again, so it takes a call
    // of `retry` to send it once more.
    expect(keptVideos()).toMatchObject([{ refused: 'Not a video' }]);
    await passTime(3600_000);
    expect(send).toHaveBeenCalledTimes(1);
    send.mockResolvedValue({ success: true });
    await uploadManager.retry(1);
    expect(keptVideos()).toEqual([]);
  });
});

test('finishes an upload whose card was closed, and can send the clip again', async () => {
  const reply = pendingReply<object>();
  send.mockReturnValueOnce(reply.promise);
  uploadManager.enqueue(1, 'file:///one', 'one.mp4');
  await passTime(0);
  uploadManager.dismiss(1);
  // A second request for a clip is ignored while its card is visible, but here the card is closed,
  // so the new file is accepted. It is sent as well after the open request succeeds, and only its
  // job remains.
  uploadManager.enqueue(1, 'file:///one', 'better.mp4');
  reply.answer({ success: true });
  await passTime(0);
  expect(jobs()).toMatchObject([{ filename: 'better.mp4', status: 'done' }]);
  expect(send).toHaveBeenCalledTimes(2);
});
