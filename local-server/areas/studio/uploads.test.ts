/*
 * Sends videos over real HTTP connections and compares SHA-256 digests of what was sent and what
 * came back, so no test has to keep a whole video. The tests share one server and its folder, and
 * their order matters: the check for leftover files expects at most one file, the video of clip 1,
 * so it must run before the last test stores one for clip 2.
 */
import { createHash, randomBytes } from 'node:crypto';
import { once } from 'node:events';
import { readdirSync } from 'node:fs';
import { type ClientRequest, type IncomingMessage, request } from 'node:http';
import { readBody } from '@/local-server/kernel/http';
import { sessionOf, signInAs } from '@/local-server/testClient';
import { oneServer } from '@/local-server/testServer';
import { FileContent, writeCallBody } from '@/utils/callBody';
import { record } from '@/utils/json';

const MEGABYTE = 1_048_576;
const UPLOAD = '/api/studio/upload-video';
const VIDEO = '/studio/clips/1/video';

const { server } = oneServer();
let token: string;

// `upload` and `download` use this token by default. Defaults are evaluated at each call, so they
// see the value set here.
beforeAll(async () => {
  token = await sessionOf(server, 'member');
});

/**
 * Returns the request still open; the caller has to write the body, if there is one, and end it.
 */
function openCall(path: string, method: string, session: string, headers = {}): ClientRequest {
  return request(server.url + path, {
    method,
    headers: { 'Content-Type': 'application/json', Authorization: `Bearer ${session}`, ...headers },
  });
}

/** Uploads a clip as the app does, with random bytes as its content. */
async function upload(
  size: number,
  clip_id = 1,
  session = token,
  cutAt = Number.POSITIVE_INFINITY,
) {
  const call = openCall(UPLOAD, 'POST', session);
  // Listens before anything is written, because the server may answer before the whole body was
  // sent.
  const firstResponse = once(call, 'response') as Promise<[IncomingMessage]>;
  // Stops Node from reporting an unhandled rejection if the connection breaks while nothing awaits
  // the promise. The await further down still throws.
  firstResponse.catch(() => undefined);
  const digest = createHash('sha256');
  const block = randomBytes(MEGABYTE);
  let sentBytes = 0;
  const read = async (length: number) => {
    // Copies the block, so that the number written into the piece doesn't change the block itself.
    // The last piece is shorter, and after it the pieces are empty: a size of 1,000 gives 1,000
    // bytes and then none.
    const piece = Buffer.from(block.subarray(0, Math.min(length, size - sentBytes)));
    // Make every piece different, so that mixed-up pieces are noticed.
    piece.write(String(sentBytes));
    digest.update(piece);
    sentBytes += piece.length;
    // Breaks the connection once more than `cutAt` bytes were read; the default of infinity never
    // does.
    if (sentBytes > cutAt) call.destroy();
    return piece.toString('base64');
  };
  const write = async (text: string) => {
    // Waits while the send buffer is full, which keeps memory low. An early answer or an error
    // ends the wait too, as 'drain' might then never come.
    if (!call.write(text)) await Promise.race([once(call, 'drain'), firstResponse]);
  };
  // Contains the key of the video field inside a string, to check that the server doesn't mistake
  // it for the start of the video.
  const filename = 'a "video_b64":"clip.mp4';
  const video_b64 = new FileContent('clip.mp4');
  await writeCallBody({ clip_id, filename, video_b64 }, () => read, write);
  call.end();
  const [response] = await firstResponse;
  const reply = record(JSON.parse((await readBody(response)).toString()));
  return { reply: record(reply.result), digest: digest.digest('hex') };
}

async function download(session = token, headers = {}) {
  const call = openCall(VIDEO, 'GET', session, headers).end();
  const [response] = (await once(call, 'response')) as [IncomingMessage];
  const digest = createHash('sha256');
  let size = 0;
  for await (const piece of response) {
    digest.update(piece);
    size += piece.length;
  }
  return { status: response.statusCode, size, digest: digest.digest('hex') };
}

test('a clip of 200 MB arrives unchanged, and takes little memory', async () => {
  const memory = () => process.memoryUsage().rss / MEGABYTE;
  const before = memory();
  let max = 0;
  // Samples the memory of the whole process every 20 ms, since a reading at the end would miss the
  // peak.
  const watch = setInterval(() => {
    max = Math.max(max, memory() - before);
  }, 20);
  const result = await upload(200 * MEGABYTE);
  clearInterval(watch);
  expect(result.reply).toEqual({ success: true, video_url: VIDEO });
  expect(await download()).toEqual({ status: 200, size: 200 * MEGABYTE, digest: result.digest });
  // Less than the 200 MB of the video, so holding all of it in memory at once would fail the test.
  expect(max).toBeLessThan(150);
});

test('a player gets the part that it asks for, but only if the member may see the clip', async () => {
  await upload(1_000);
  // Bytes 990 to 999 are the last 10 of 1,000. A start at 5,000 lies behind the end and gets 416.
  expect(await download(token, { Range: 'bytes=990-' })).toMatchObject({ status: 206, size: 10 });
  expect(await download(token, { Range: 'bytes=5000-' })).toMatchObject({ status: 416 });
  expect(await download(await sessionOf(server, 'friend'))).toMatchObject({ status: 404 });
  expect(await download('')).toMatchObject({ status: 401 });
});

test("an upload that is interrupted, empty or for somebody else's clip leaves no file", async () => {
  const firstUpload = await upload(1_000);
  // Cut off after about 10 of 50 MB, so the promise for the response rejects and `upload` throws.
  await expect(upload(50 * MEGABYTE, 1, token, 10 * MEGABYTE)).rejects.toThrow();
  expect((await upload(0)).reply).toMatchObject({ success: false });
  expect((await upload(1_000, 2)).reply).toMatchObject({ error: 'This clip was not found' });
  // After three failed uploads, the clip still has its earlier video.
  expect((await download()).digest).toBe(firstUpload.digest);
  // The server may notice the interruption a little later.
  while (readdirSync(server.world.folder).length > 1) await new Promise(setImmediate);
});

test("the list of a member's clips shows which videos have arrived", async () => {
  const ask = await signInAs(server, 'friend');
  const myClips = () => ask('/api/studio/my-clips', { limit: 50 });
  // The friend's clip has no video yet, which also shows that the refused upload to clip 2 above
  // left no trace on it.
  expect((await myClips()).clips).toEqual([
    expect.not.objectContaining({ video_url: expect.anything() }),
  ]);
  await upload(1_000, 2, await sessionOf(server, 'friend'));
  expect(await myClips()).toMatchObject({ clips: [{ id: 2, video_url: '/studio/clips/2/video' }] });
});
