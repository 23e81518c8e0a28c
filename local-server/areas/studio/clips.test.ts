/** @jest-environment node */

import { bucketBalance } from '@/local-server/areas/diamonds';
import { type Ask, send, sessionOf, signInAs } from '@/local-server/testClient';
import { newServer } from '@/local-server/testServer';

/**
 * Sent as the cover of the first clip, whose stored file must then get a URL that ends in `.gif`.
 */
const PIXEL = 'R0lGODlhAQABAAAAACw=';
/** The maker of clip 3. */
const KEVIN = 103;
/**
 * The id behind `member`: the seeded clip 1 belongs to it, and `my-clips` returns that clip to
 * `member`.
 */
const WANJIKU = 11;
const POST = 'https://www.tiktok.com/@wanjiku/video/1';

/**
 * The tests rely on starting from the seeded state each time. The first one records `POST`, which
 * stays recorded after its clip is deleted, and the third one must still be able to send it for
 * clip 1.
 */
const { server, member, friend } = newServer('member', 'friend');

/**
 * Sends the request directly and doesn't check the reply, so a failed upload shows only when the
 * clip can't be published afterwards. The body must not be empty, because `saveVideo` refuses a
 * file of size 0. `resume` discards the reply's body, so that the connection isn't held open by
 * unread data.
 */
async function upload(clipId: unknown) {
  const params = { clip_id: clipId, filename: 'clip.mp4', video_b64: 'AAAA' };
  const token = await sessionOf(server, 'member');
  const reply = await send(server, '/api/studio/upload-video', JSON.stringify({ params }), token);
  reply.resume();
}

/**
 * Keeps the order of the feed, so index 0 is the clip that was published last.
 */
const feedOf = async (ask: Ask) =>
  ((await ask('/api/studio/feed', { limit: 20 })).clips as Record<string, unknown>[]).map(
    ({ id }) => id,
  );

test('a clip is saved, published, liked by others and deleted', async () => {
  const { clip_id, clip_name } = await member('/api/studio/save-clip', {
    topic_name: 'My shop',
    duration: 12,
    cover_b64: PIXEL,
  });
  expect(clip_name).toBe('My shop');
  // `publishClip` refuses a clip without a video and leaves it a draft, so the same call can
  // succeed after the upload.
  expect(await member('/api/studio/publish', { clip_id })).toMatchObject({ success: false });
  await upload(clip_id);
  // A draft gives others the same error as a missing clip, so the reply doesn't reveal that it
  // exists.
  expect(await friend('/api/studio/view', { clip_id })).toMatchObject({ error: 'not_found' });
  expect(await member('/api/studio/publish', { clip_id })).toEqual({ success: true });
  expect((await feedOf(friend))[0]).toBe(clip_id);
  await member('/api/studio/submit-proof', { clip_id, post_url: POST });
  expect(JSON.stringify(await member('/api/studio/feed'))).toContain(POST);
  expect(JSON.stringify(await friend('/api/studio/feed'))).not.toContain(POST);

  // The same call likes and unlikes. The third one leaves the like in place, which `likes: 1`
  // below depends on.
  for (const likes of [1, 0, 1]) {
    expect(await friend('/api/studio/like', { clip_id })).toMatchObject({ liked: !!likes, likes });
  }
  // Three requests give `views: 1` below: the friend counts once, and the maker doesn't count.
  for (const ask of [friend, friend, member]) await ask('/api/studio/view', { clip_id });
  await friend('/api/studio/save-clip-bookmark', { clip_id });
  await member('/api/studio/update-clip', { clip_id, caption: 'Open on Sunday' });
  expect(await member('/api/studio/my-clips')).toMatchObject({
    clips: [
      {
        id: clip_id,
        state: 'published',
        caption: 'Open on Sunday',
        duration: 12,
        views: 1,
        likes: 1,
        saves: 1,
        liked: false,
        cover_url: expect.stringMatching(/^\/media\/.+\.gif$/),
      },
      { id: 1 },
    ],
  });

  // The friend can see this published clip, but each of these steps needs its maker.
  for (const step of ['update-clip', 'publish', 'delete-clip', 'submit-proof']) {
    const params = { clip_id, post_url: POST };
    expect(await friend(`/api/studio/${step}`, params)).toMatchObject({ error: 'not_found' });
  }
  await member('/api/studio/delete-clip', { clip_id });
  expect(await feedOf(friend)).not.toContain(clip_id);
});

test('a block hides the clips of both members from each other', async () => {
  const clip_id = 3;
  expect(await feedOf(member)).toContain(clip_id);
  for (const [by, who] of [
    [KEVIN, WANJIKU],
    [WANJIKU, KEVIN],
  ] as const) {
    // Replaces the whole list, so each round tests a block in one direction only.
    server.world.state.chat.blocks = [{ by, who }];
    expect(await feedOf(member)).not.toContain(clip_id);
    expect(await member('/api/studio/view', { clip_id })).toMatchObject({ error: 'not_found' });
  }
  // The last block is still set here, but it doesn't concern the friend.
  expect(await feedOf(friend)).toContain(clip_id);
});

test('the link of a post is paid for once, and only if it leads to a post', async () => {
  const prove = (ask: Ask, clip_id: number, post_url: string) =>
    ask('/api/studio/submit-proof', { clip_id, post_url });
  const gold = () => bucketBalance(server.world, 11, 'promo');
  const before = gold();
  expect(await prove(member, 1, 'http://')).toMatchObject({ success: false });
  // The second one is sent after a lost reply.
  for (const _ of [1, 2]) expect(await prove(member, 1, POST)).toMatchObject({ success: true });
  // This is a different post, but clip 1 already has its proof.
  expect(await prove(member, 1, `${POST}2`)).toMatchObject({ error: 'already_sent' });
  // Clip 2 has no proof yet, so these are refused because of the post itself. Extra parameters
  // don't make it a new one.
  for (const link of [POST, `${POST}/?lang=sw`]) {
    expect(await prove(friend, 2, link)).toMatchObject({ error: 'already_sent' });
  }
  // Accepted when it is sent, and rejected only by the later check.
  await prove(friend, 2, 'https://example.com/1');
  // Exactly the time that the check takes, which is enough because `verifyProofs` skips only
  // proofs that are younger.
  server.world.state.aheadMs += 60_000;
  expect(await member('/api/studio/my-clips')).toMatchObject({
    clips: [{ verification_status: 'verified' }],
  });
  expect(await friend('/api/studio/my-clips')).toMatchObject({
    clips: [{ id: 2, verification_status: 'rejected' }],
  });
  // The proof disappears with the clip, but the link stays in `studio.posts`, so a new clip can't
  // earn Gold with it again.
  await member('/api/studio/delete-clip', { clip_id: 1 });
  const { clip_id } = await member('/api/studio/save-clip', {});
  expect(await prove(member, Number(clip_id), POST)).toMatchObject({ error: 'already_sent' });
  expect(gold()).toBe(before + 50);
});

test('the clips of a deleted account are deleted too', async () => {
  const newcomer = await signInAs(server, 'new');
  const { clip_id } = await newcomer('/api/studio/save-clip', {});
  const clip = server.world.state.studio.clips.find(({ id }) => id === clip_id);
  // Skips the upload. Without `publishedAt` the clip sorts last in the feed, but it still fits
  // within the limit of 20.
  Object.assign(clip ?? {}, { state: 'published' });
  expect(await feedOf(friend)).toContain(clip_id);
  const password = 'karibu2026';
  expect(await newcomer('/api/account/delete', { password })).toEqual({ success: true });
  expect(await feedOf(friend)).not.toContain(clip_id);
});
