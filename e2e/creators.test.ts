import { join } from 'node:path';
import { potOf } from '../local-server/areas/wallet';
import { expect, onTop, test } from './app';

const PICTURE = join(__dirname, '../assets/icon.png');

test('a member follows a creator, proves a video once, and finds their earnings', async ({
  app,
  page,
  local,
}) => {
  const { state } = local.server.world;
  await app.signIn();
  const shown = onTop(page);

  await app.show('studio-profile');
  await shown.getByRole('button', { name: 'Leaderboard' }).click();
  await expect(shown.getByText('You · Wanjiku Kamau')).toBeVisible();
  await shown.getByRole('button', { name: 'Mary Atieno' }).click();
  const followers = shown.getByLabel(/^Followers: /);
  const before = Number((await followers.getAttribute('aria-label'))?.split(' ')[1]);
  await shown.getByRole('button', { name: /^Follow / }).click();
  await expect(shown.getByRole('button', { name: /^Following / })).toBeVisible();
  await expect(followers).toHaveAttribute('aria-label', `Followers: ${before + 1}`);
  await shown.getByRole('button', { name: 'Back' }).click();
  await expect(shown.getByRole('button', { name: 'Mary Atieno' })).toBeVisible();

  await app.show('submit-proof', { activityId: 7 });
  await shown.getByLabel('TikTok Video URL').fill('https://www.tiktok.com/@me/video/1');
  const picking = page.waitForEvent('filechooser');
  await shown.getByRole('button', { name: 'Select screenshot' }).click();
  await (await picking).setFiles(PICTURE);
  await expect(shown.getByText('Change')).toBeVisible();
  await app.loseAnswer('/api/creator-challenge/submit-proof');
  await shown.getByRole('button', { name: 'Submit Proof' }).click();
  await expect(shown.getByRole('alert')).toBeVisible();
  await shown.getByRole('button', { name: 'Submit Proof' }).click();
  await expect(shown.getByText('Proof Submitted!')).toBeVisible();
  expect(state.studio.proofs).toHaveLength(1);

  // What a tasker brings has to stand for two weeks.
  await app.show('creator-wallet');
  await expect(shown.getByLabel(/^Available: \$0\.00/)).toBeVisible();
  await app.local({ advanceMs: 15 * 86_400_000 });
  await app.show('studio-profile');
  await shown.getByRole('button', { name: /^Earnings summary/ }).click();
  const held = potOf(local.server.world, 11, 'creator') / 100;
  expect(held).toBeGreaterThan(0);
  await expect(shown.getByLabel(`Available: $${held.toFixed(2)}`)).toBeVisible();
});
