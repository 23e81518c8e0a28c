import { join } from 'node:path';
import { potOf } from '../local-server/areas/wallet';
import { answerAlert, expect, onTop, pick, press, test } from './app';

const PICTURE = join(__dirname, '../assets/icon.png');

test('follows a creator, accepts the proof of a video once, and shows the earnings', async ({
  app,
  page,
  local,
}) => {
  const { state } = local.server.world;
  await app.local({ plain: true });
  await app.signIn();
  const shown = onTop(page);

  await app.show('studio-profile');
  await press(page, 'Leaderboard');
  await expect(shown.getByText('You · wanjiku_kamau')).toBeVisible();
  await press(page, /mary_atieno/);
  const followers = shown.getByLabel(/^Followers: /);
  const before = Number((await followers.getAttribute('aria-label'))?.split(' ')[1]);
  await press(page, /^Follow /);
  await expect(shown.getByRole('button', { name: /^Following / })).toBeVisible();
  await expect(followers).toHaveAttribute('aria-label', `Followers: ${before + 1}`);
  await press(page, 'Back');
  await expect(shown.getByRole('button', { name: 'mary_atieno' })).toBeVisible();

  await app.show('submit-proof', { activityId: 7 });
  await shown.getByLabel('TikTok Video URL').fill('https://www.tiktok.com/@me/video/1');
  await pick(page, 'Select screenshot', PICTURE);
  await expect(shown.getByText('Change')).toBeVisible();
  await app.loseReply('/api/creator-challenge/submit-proof');
  await press(page, 'Submit Proof');
  await expect(shown.getByRole('alert')).toBeVisible();
  await app.reconnect();
  await press(page, 'Submit Proof');
  await answerAlert(page, 'Not confirmed yet', 'Go on anyway');
  await expect(shown.getByText(/proof was already sent/)).toBeVisible();
  expect(state.studio.proofs).toHaveLength(1);

  // Earnings from invited members are held for two weeks.
  await app.show('creator-wallet');
  await expect(shown.getByLabel(/^Available: \$0\.00/)).toBeVisible();
  await app.local({ advanceMs: 15 * 86_400_000 });
  await app.show('studio-profile');
  await press(page, /^Earnings summary/);
  const held = potOf(local.server.world, 11, 'creator') / 100;
  expect(held).toBeGreaterThan(0);
  await expect(shown.getByLabel(`Available: $${held.toFixed(2)}`)).toBeVisible();
});
