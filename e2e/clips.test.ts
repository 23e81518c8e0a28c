/*
 * Follows one video from the choice of a file to a post that is liked and whose proof is verified.
 * The upload fails at first, the page is closed, and a new page in the same browser context must
 * finish the work from the stored drafts. A second member then loads the published file, which
 * must no longer hold the place of the recording.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { answerAlert, expect, onTop, openPage, openScreen, pick, press, test } from './app';

const VIDEO = join(__dirname, '../local-server/areas/learning/files/car-wash.mp4');
/** The same video, as if a phone had added the place where it was recorded. */
const videoAt = (place: string) =>
  Buffer.from(readFileSync(VIDEO, 'latin1').replace('VideoHandler', place), 'latin1');

test('makes a clip of a chosen video although its upload was interrupted, and others can like it', async ({
  app,
  page,
  context,
}) => {
  await app.local({ plain: true });
  await app.signIn();
  // Only the upload of the video fails. The fault stays until the list of faults is set to an
  // empty one below.
  await app.local({ faults: [{ path: '/api/studio/upload-video', drop: true }] });
  await app.show('studio-record', { mode: 'upload' });
  // The place has 12 characters, as many as 'VideoHandler', which it replaces, so all positions in
  // the file stay valid. Reading and writing as latin1 maps each byte to one character and back,
  // so the rest of the video is unchanged.
  const buffer = videoAt('-1.292+36.82');
  await pick(page, 'Choose a file', { name: 'home.mp4', mimeType: 'video/mp4', buffer });
  await press(page, 'Text');
  await page.getByPlaceholder('Type your text...').fill('Rinse first');
  await press(page, 'Trim');
  await press(page, 'End -1s');

  // Browsers can't cut videos. The app says that the whole video will be saved, and asks first.
  const save = page.getByRole('button', { name: 'Save', exact: true });
  await save.click();
  await answerAlert(page, /The cut could not be made/, 'Cancel');
  await save.click();
  await answerAlert(page, /The cut could not be made/, 'Save whole recording');
  await answerAlert(page, /saved to your drafts/, 'OK');
  await expect(page.getByText('Upload failed')).toBeVisible();

  // The member closes the app, and opens it again when there is a connection.
  await page.close();
  await app.local({ faults: [] });
  // Pages of one context share their storage, so the drafts saved by the closed page are still
  // there.
  const newPage = await context.newPage();
  await openPage(newPage);
  await openScreen(newPage, 'studio-my-clips');
  const list = onTop(newPage);
  await expect(list.getByText('Drafts (2)')).toBeVisible();
  // Waits until neither message is left, which means that the drafts have been uploaded and can be
  // posted.
  await expect(list.getByText(/is still being uploaded|has not been uploaded yet/)).toHaveCount(0);
  await press(newPage, 'Post');
  await answerAlert(newPage, 'Published!', 'OK');
  await expect(list.getByText('LIVE')).toBeVisible();

  const friend = await app.phoneOf('friend');
  const feed = await friend.request.post('/api/studio/feed', { data: { params: {} } });
  const [newest] = (await feed.json()).result.clips;
  const video = await (await friend.request.get(newest.video_url)).body();
  // Compares every byte with the same video whose place is all zeros, again 12 characters long.
  // This shows that the place was blanked and nothing else was changed.
  expect(video.equals(videoAt('-0.000+00.00')), 'others don’t get the place').toBe(true);
  await openScreen(friend, 'studio-clip', { clip: newest });
  await expect(onTop(friend).getByText('Rinse first').first()).toBeVisible();
  await press(friend, 'Play');
  const player = friend.locator('video');
  // Playback starts some time after the press, so the position is polled. A position above zero
  // shows that the video really runs.
  await expect
    .poll(() => player.evaluate((one: HTMLVideoElement) => one.currentTime))
    .toBeGreaterThan(0);
  await press(friend, 'Like');
  await expect(friend.getByRole('button', { name: 'Liked' })).toBeVisible();

  await openScreen(newPage, 'studio-my-clips');
  await expect(list.getByLabel('1 like')).toBeVisible();
  await list.getByLabel('Link of your post').first().fill('https://www.tiktok.com/@me/video/1');
  await app.loseReply('/api/studio/submit-proof');
  await press(newPage, 'Submit Proof Link');
  await answerAlert(newPage, 'Proof Submitted!', 'OK');
  await expect(list.getByText('Under Review')).toBeVisible();
  // Moves the server's clock ahead by a minute, so the test needn't wait for the link to be
  // verified.
  await app.local({ advanceMs: 60_000 });
  await openScreen(newPage, 'studio-my-clips');
  await expect(list.getByText('Verified — Gold awarded')).toBeVisible();
});
