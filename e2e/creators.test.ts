/*
 * Follows another member from the leaderboard, sends the proof of a video over a failing
 * connection, and looks at the earnings after the holding time. The page shows what the member
 * sees, while the state of the local server tells how many proofs exist and how much was earned.
 * The clock of the server moves only near the end, after the wallet was seen without available
 * money.
 */
import { join } from 'node:path';
import { potOf } from '@/local-server/areas/wallet';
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
  // Playwright looks up locators anew at each use, so this one also serves the pages opened later.
  const screen = onTop(page);

  await app.show('studio-profile');
  await press(page, 'Leaderboard');
  await expect(screen.getByText('You · wanjiku_kamau')).toBeVisible();
  await press(page, /mary_atieno/);
  const followers = screen.getByLabel(/^Followers: /);
  // The label has the form “Followers: 12”, so the part after the first space is the number. It
  // must be read before the press on the button, which changes it.
  const before = Number((await followers.getAttribute('aria-label'))?.split(' ')[1]);
  await press(page, /^Follow /);
  await expect(screen.getByRole('button', { name: /^Following / })).toBeVisible();
  await expect(followers).toHaveAttribute('aria-label', `Followers: ${before + 1}`);
  await press(page, 'Back');
  await expect(screen.getByRole('button', { name: 'mary_atieno' })).toBeVisible();

  await app.show('submit-proof', { activityId: 7 });
  await screen.getByLabel('TikTok Video URL').fill('https://www.tiktok.com/@me/video/1');
  await pick(page, 'Select screenshot', PICTURE);
  await expect(screen.getByText('Change')).toBeVisible();
  await app.loseReply('/api/creator-challenge/submit-proof');
  await press(page, 'Submit Proof');
  await expect(screen.getByRole('alert')).toBeVisible();
  await app.reconnect();
  // The server already has the proof from the first try. The page can’t know that, so it asks
  // first, and the server then answers that the proof was already sent.
  await press(page, 'Submit Proof');
  await answerAlert(page, 'Not confirmed yet', 'Go on anyway');
  await expect(screen.getByText(/proof was already sent/)).toBeVisible();
  expect(state.studio.proofs).toHaveLength(1);

  // Earnings from invited members are held for two weeks.
  await app.show('creator-wallet');
  await expect(screen.getByLabel(/^Available: \$0\.00/)).toBeVisible();
  // Fifteen days of 86,400,000 milliseconds are one day more than the two weeks.
  await app.local({ advanceMs: 15 * 86_400_000 });
  await app.show('studio-profile');
  await press(page, /^Earnings summary/);
  const earnings = potOf(local.server.world, 11, 'creator') / 100;
  // The wallet showed $0.00 earlier, so without this check, a page that never releases the
  // earnings could pass.
  expect(earnings).toBeGreaterThan(0);
  await expect(screen.getByLabel(`Available: $${earnings.toFixed(2)}`)).toBeVisible();
});
