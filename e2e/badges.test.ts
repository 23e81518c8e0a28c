/*
 * Buys, starts and passes a badge assessment while one reply to each of these calls is lost, and
 * then compares the balance in the server's state with the one from before. The page's clock is
 * installed before the sign-in, because `answerAll` moves it on.
 */
import { balanceOf } from '@/local-server/areas/diamonds';
import { answerAlert, expect, onTop, press, test } from './app';
import { answerAll } from './assessment';
import { WANJIKU } from './deeds';

const BADGE = { badgeId: 4, badgeName: 'Phone Smart' };

test('charges one fee for an assessment and awards its badge, even if each reply is lost once', async ({
  app,
  page,
  local,
}) => {
  const { world } = local.server;
  await app.local({ plain: true });
  // The clock of the phone is an hour slow, which must not shorten the time for a question.
  await page.clock.install({ time: Date.now() - 3_600_000 });
  await app.signIn();
  const { total } = balanceOf(world, WANJIKU);
  await app.show('badge-purchase', BADGE);
  await app.loseReply('/api/badge/purchase');
  await press(page, /^Pay 50 Coins/);
  await answerAlert(page, /You can now take the Phone Smart assessment/, 'Start Assessment');

  // Setting a new fault also fails the test if no call has met the previous one, so this confirms
  // that the purchase reply was really lost.
  await app.loseReply('/api/assessment/start');
  await press(page, 'Begin Assessment');
  await answerAlert(page, 'Connection lost. Check your internet and try again.', 'OK');
  await press(page, 'Begin Assessment');
  await app.loseReply('/api/assessment/submit');
  await answerAll(page, 'Tech');
  await expect(onTop(page).getByText('We don’t have your result yet')).toBeVisible();
  await app.reconnect();
  await press(page, 'Send again');
  await expect(onTop(page).getByText('Assessment Passed!')).toBeVisible();
  // A second charge for the repeated purchase would give `total - 100`.
  expect(balanceOf(world, WANJIKU).total).toBe(total - 50);
});
